using Game.Protobuf;
using Shared.Utilities;

namespace Shared.GameArea.Quests;

[ProtoContract(67)]
public class QuestManager
{
    public QuestManager()
    {
    }

    public QuestManager(GameAreaState gameArea) => GameArea = gameArea;

    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private List<Quest> _quests = [];
    [ProtoMember(2)] private Rand _localRand;

    public Quest? GetQuest(QuestData questData) => _quests.Find(quest => quest.Data == questData);

    [ProtoDeserialized]
    private void Initialize()
    {
    }
}
