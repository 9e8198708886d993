/*
 * Checks that reading a saved player fills the objects of a live one and doesn't replace them. The
 * test object wraps a ModelProtoContext and notes each reference that the reader sets or clears.
 */
using Game.Protobuf;
using Shared.GameArea;
using Shared.Models;
using Shared.Player;
using SharedTests.GameArea;

namespace SharedTests.Game;

public sealed class PlayerStateTests : IProtoContext
{
    private readonly TestTown _town = new();
    private readonly ModelProtoContext _context;
    private readonly List<(string Key, object? Value)> _registered = [];

    public PlayerStateTests() => _context = new(_town.Context.Models);

    [Fact]
    public void A_saved_game_is_read_into_the_live_one()
    {
        var live = new PlayerState(_town.Context);
        var area = live.GameArea;
        // Set on the inner context directly, so _registered holds only what the reader does by
        // itself.
        _context.SetReference(nameof(GameAreaState), area);
        ProtoSerializer.Instance.Deserialize(ProtoSerializer.Instance.Serialize(_town.Context.Player), live, this);

        Assert.Same(area, live.GameArea);
        Assert.Same(area, live.Profile.GameArea);
        Assert.NotEmpty(area.Buildings);
        Assert.All(area.Buildings, building => Assert.Same(building, area.GetUnit<IGameAreaUnit>(building.Id)));
        // References are cleared in the reverse order of their setting, the area inside of the
        // player. Even the area set by hand above is gone afterwards.
        Assert.Equal([(nameof(PlayerState), live), (nameof(GameAreaState), area), (nameof(GameAreaState), null), (nameof(PlayerState), null)], _registered);
        _context.GetReference<PlayerState>(typeof(PlayerState), nameof(PlayerState), Assert.Null);
        _context.GetReference<GameAreaState>(typeof(GameAreaState), nameof(GameAreaState), Assert.Null);
    }

    void IProtoContext.GetReference<T>(Type type, string key, Action<T?> setter) where T : class =>
        _context.GetReference(type, key, setter);

    void IProtoContext.SetReference(string key, object? value)
    {
        _registered.Add((key, value));
        _context.SetReference(key, value);
    }
}
