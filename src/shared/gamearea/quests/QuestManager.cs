using Game.Protobuf;
using Shared.Utilities;

namespace Shared.GameArea.Quests;

[ProtoContract(67)]
public class QuestManager
{
    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private List<Quest> _quests = [];
    [ProtoMember(2)] private Rand _localRand;

    [ProtoDeserialized]
    private void Initialize()
    {
    }
}
