using Shared.GameArea.Commands;
using Shared.Tutorial;

namespace ServerTests;

public class GameServerTests
{
    [Fact]
    public async Task A_new_player_gets_a_town_that_both_sides_agree_on()
    {
        using var server = await TestServer.Start();
        using var device = new TestDevice(server, "Lucky");
        var game = await device.Start();
        Assert.Equal(2, game.Context.Player.GameArea.LastSequenceNumber);
        Assert.Equal([typeof(UpdateGameArea), typeof(AreaLoaded)], game.Context.GetPendingCommands().Select(c => c.GetType()));
        Assert.NotEmpty(game.Context.Player.GameArea.Buildings);

        game.Update(new ViewState.Mark("hello"));
        await game.Sync();
        Assert.Empty(game.Context.GetPendingCommands());
    }
}
