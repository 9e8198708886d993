using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Cats;
using Util;

namespace Shared.Models;

/// <summary>
/// The state that only the player's device stores: where the cats are, and the commands that the server hasn't confirmed yet.
/// </summary>
[ProtoContract(41)]
public class LocalState
{
    [ProtoMember(1)] private List<CatLocalState> _catLocalStates = [];
    [ProtoMember(3, WriteAlways = true)] public bool AllowPushNotifications { get; set; } = true;
    [ProtoMember(4)] public int NotificationsCounter { get; set; }
    [ProtoMember(5)] public List<Command> PendingCommands { get; private set; } = [];

    private readonly Dictionary<UnitRef<Cat>, CatLocalState> _lookup = [];

    /// <summary>Whether no cat has ever been shown.</summary>
    public bool IsEmpty() => _lookup.Count == 0;

    /// <summary>Returns the cat's position and action. A cat that was never shown is at home.</summary>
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
