using Game.Protobuf;
using Shared.Platform.Messages;
using Shared.TreasureHunting;

namespace Shared.GameArea.Area;

/// <summary>All expansions. Treasure hunts collect items for one of them at a time.</summary>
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

    /// <summary>The expansion for which treasure hunts collect items: the first locked one after an unlocked one.</summary>
    public Expansion? Current => _expansions.Find(expansion => expansion is { IsUnlocked: false, Previous.IsUnlocked: true });

    public Expansion? GetExpansion(ExpansionData model) => _expansions.Find(expansion => expansion.Data == model);
    public Expansion? GetExpansionById(int id) => _expansions.Find(expansion => expansion.Data.ExpansionId == id);

    public void HandleMessage(TreasureHuntingManager.FinishGame message)
    {
        if (message.IsSucceeded) Current?.ConsumeItems(message.UnlocksAmount);
    }

    /// <summary>Adds expansions that are new in the design data, and removes those that aren't in it any more.</summary>
    [ProtoDeserialized]
    private void Initialize()
    {
        _expansions.DestroyAll(expansion => expansion.Data is null);
        foreach (var data in GameArea.Config.Expansions)
            if (GetExpansion(data) is null) _expansions.Add(new(GameArea, data));
        GameArea.Dispatcher.AddListener(this);
    }
}
