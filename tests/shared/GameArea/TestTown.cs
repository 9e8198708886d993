using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Commands;
using Shared.Models;
using Shared.Player;
using SharedTests.Design;

namespace SharedTests.GameArea;

/// <summary>A town that begins on 1 January 2024 and whose clock the test turns.</summary>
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

    public void Run(Command command)
    {
        Assert.True(command.Check(Context), $"{command} was refused.");
        command.Execute(Context);
        Area.UpdateState();
        Context.Dispatcher.Dispatch(command);
    }

    /// <summary>Saves the town and goes on with what was saved, on newer design data if there is some.</summary>
    public void Reload(IModelDatabase? models = null) =>
        Context = new PlayerContext(models ?? Context.Models, Context.ExportPlayer(), Context.ExportLocalState(), default);

    public void Pass(TimeSpan time) => Run(new UpdateGameArea(time));
}
