/*
 * Builds a town of 60 buildings and 35 units once before a benchmark's many calls, which then all
 * work on that same town without a reset. Update times the recalculation alone, as the baseline.
 * The other two benchmarks send a command through Run, so their distance from the baseline shows
 * what handling the command costs.
 */
using BenchmarkDotNet.Attributes;
using Shared.Game;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Commands;
using Shared.Player;
using SharedTests.Design;

namespace RulesBenchmarks;

/// <summary>The cost of a command in a grown town, compared with the town's own update, which every change needs.</summary>
[MemoryDiagnoser]
public class Commands
{
    private const int Buildings = 60;
    private const int Cats = 35;

    private PlayerContext _context = null!;
    private CommandExecutor _executor = null!;
    private Building _farm = null!;

    private GameAreaState Area => _context.Player.GameArea;

    [GlobalSetup]
    public void Build()
    {
        var design = new SampleDesign();
        _context = new PlayerContext(new DesignModels(design.Data), null, null, new DateTime(2024, 1, 1, 0, 0, 0, DateTimeKind.Utc));
        _executor = new CommandExecutor(_context);
        while (Area.Buildings.Count < Buildings) Area.Buildings.AddBuilding(design.Farm, default);
        for (var i = 0; i < Cats; i++) _ = new Resident(Area);
        // Taken after the loop, because index 0 exists only once the town has an extraction
        // building.
        _farm = Area.Buildings.Extractions[0];
    }

    [Benchmark(Baseline = true, Description = "the town's update alone")]
    public void Update() => Area.UpdateState();

    [Benchmark(Description = "a building moves: checked, run, updated, told to all")]
    public void Command() => Run(new Building.Manipulate(_farm, new(1, 1), GridRotation.Rotate90));

    [Benchmark(Description = "a second passes")]
    public void Second() => Run(new UpdateGameArea(TimeSpan.FromSeconds(1)));

    /// <summary>
    /// Reads the last sequence number and the time from the town on each call, since earlier calls
    /// may have moved both on.
    /// </summary>
    private void Run(Command command)
    {
        (command.SequenceNumber, command.GameAreaTime) = (Area.LastSequenceNumber + 1, Area.CurrentTime);
        // A refused command would skip the work to be measured, so it stops the benchmark.
        if (!_executor.ExecuteClientCommand(command)) throw new InvalidOperationException($"{command} was refused.");
    }

    private sealed class Resident(GameAreaState area) : GameAreaUnit(area);
}
