using Game.Protobuf;
using Shared.Platform.Messages;
using Shared.TreasureHunting;

namespace Shared.GameArea.Area;

/// <summary>All parts of the land. Treasure hunts gather for one at a time.</summary>
[ProtoContract(200)]
public sealed class ExpansionManager : ITypedMessageListener<TreasureHuntingManager.FinishGame>
{
    public ExpansionManager()
    {
    }

    public ExpansionManager(GameAreaState gameArea)
    {
        GameArea = gameArea;
        Initialize();
    }

    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private List<Expansion> _expansions = [];

    public IReadOnlyList<Expansion> Expansions => _expansions;

    /// <summary>The first locked part.</summary>
    public Expansion? Current => _expansions.Find(expansion => expansion is { IsUnlocked: false, Previous.IsUnlocked: true });

    public Expansion? GetExpansion(ExpansionData model) => _expansions.Find(expansion => expansion.Data == model);
    public Expansion? GetExpansionById(int id) => _expansions.Find(expansion => expansion.Data.ExpansionId == id);

    public void HandleMessage(TreasureHuntingManager.FinishGame message)
    {
        if (message.IsSucceeded) Current?.ConsumeItems(message.UnlocksAmount);
    }

    /// <summary>Brings the parts in line with the design data: some are new to an old town, some have gone.</summary>
    [ProtoDeserialized]
    private void Initialize()
    {
        _expansions.DestroyAll(expansion => expansion.Data is null);
        foreach (var data in GameArea.Config.Expansions)
            if (GetExpansion(data) is null) _expansions.Add(new(GameArea, data));
        GameArea.Dispatcher.AddListener(this);
    }
}
