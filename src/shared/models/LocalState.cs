using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Cats;
using Util;

namespace Shared.Models;

/// <summary>What a player's device keeps for itself: where the cats are, and what the server hasn't confirmed yet.</summary>
[ProtoContract(41)]
public class LocalState
{
    [ProtoMember(1)] private List<CatLocalState> _catLocalStates = [];
    [ProtoMember(3, WriteAlways = true)] public bool AllowPushNotifications { get; set; } = true;
    [ProtoMember(4)] public int NotificationsCounter { get; set; }
    [ProtoMember(5)] public List<Command> PendingCommands { get; private set; } = [];

    private readonly Dictionary<UnitRef<Cat>, CatLocalState> _lookup = [];

    /// <summary>No cat has ever been shown.</summary>
    public bool IsEmpty() => _lookup.Count == 0;

    /// <summary>Where the cat is and what it does. One that was never shown is at home.</summary>
    public CatLocalState GetLocalState(Cat cat)
    {
        if (_lookup.TryGetValue(cat, out var state)) return state;
        state = new CatLocalState { Unit = cat, IsHome = true, Behaviour = new(cat.Data, Luck.Dice.Next()) };
        _catLocalStates.Add(state);
        return _lookup[cat] = state;
    }

    [ProtoDeserialized]
    private void Initialize()
    {
        foreach (var state in _catLocalStates) _lookup[state.Unit] = state;
    }
}
