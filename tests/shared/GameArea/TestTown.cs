using Shared.Game;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Commands;
using Shared.GameArea.Items;
using Shared.Models;
using Shared.Player;
using SharedTests.Design;

namespace SharedTests.GameArea;

/// <summary>A town that begins on 1 January 2024. The test moves its clock.</summary>
public sealed class TestTown
{
    public static readonly DateTime Start = new(2024, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public TestTown(DateTime? start = null, SampleDesign? design = null)
    {
        Design = design ?? new();
        Context = new PlayerContext(new DesignModels(Design.Data), null, null, start ?? Start);
    }

    public SampleDesign Design { get; }
    public PlayerContext Context { get; private set; }
    public GameAreaState Area => Context.Player.GameArea;
    public DateTime Time => Area.CurrentTime;

    /// <summary>
    /// Runs a command here, and again on a copy of the town that was just loaded, as a server does. Where the two differ, a command depends
    /// on state that isn't saved.
    /// </summary>
    public void Run(Command command)
    {
        (Context.Models as DesignModels)?.Include(command);     // A test may buy an item that its design data doesn't sell.
        var copy = new PlayerContext(Context.Models, Context.ExportPlayer(), null, default);
        var same = Numbered(command).Pack().Unpack(copy.ProtoContext);
        RunHere(command);
        new CommandExecutor(copy).ExecuteServerBatch([same]);
        Assert.True(Context.ExportPlayer().Data.AsSpan().SequenceEqual(copy.ExportPlayer().Data),
            $"{command} has another result in a town that was saved and loaded.");
    }

    /// <summary>Runs a command only here, not on a saved copy, for towns that contain something which can't be saved.</summary>
    public void RunHere(Command command) =>
        Assert.True(new CommandExecutor(Context).ExecuteClientCommand(Numbered(command)), $"{command} was refused.");

    /// <summary>Summons a cat, and builds it a house of its own.</summary>
    public Cat Summon(CatData cat)
    {
        Area.Inventory.AddItem(cat.Purchase, ItemSourceType.Admin, null);
        var summon = new Cat.Summon(cat, Area.Buildings.AddBuilding(Design.CatHouse, default));
        Run(summon);
        return summon.Cat;
    }

    /// <summary>
    /// Upgrades the town hall to level 2. This doubles the hall's daily reward, and the coins, food and materials in all other rewards
    /// except long-term ones.
    /// </summary>
    public void RaiseTownHall()
    {
        var hall = Area.Buildings.TownHall!;
        Run(new BuildingState.Upgrade(hall));
        Pass(TimeSpan.FromHours(1));
        Run(new BuildingState.Finish(hall));
    }

    /// <summary>Saves and loads the town, with newer design data if given.</summary>
    public void Reload(IModelDatabase? models = null) =>
        Context = new PlayerContext(models ?? Context.Models, Context.ExportPlayer(), Context.ExportLocalState(), default);

    public void Pass(TimeSpan time) => Run(new UpdateGameArea(time));

    private Command Numbered(Command command)
    {
        (command.SequenceNumber, command.GameAreaTime) = (Area.LastSequenceNumber + 1, Time);
        return command;
    }
}
