using Game.App;

namespace ClientTests;

public sealed partial class TestTown
{
    /// <summary>How often each mark of the story has been set, in the order in which they came.</summary>
    public OrderedDictionary<string, int> Marks => new(Area.View.Marks.Select(mark => KeyValuePair.Create(mark.Name, mark.Count)));

    /// <summary>A played town with the story switched on. The player has seen all introductions except the named ones.</summary>
    public static TestTown Introducing(int days, params string[] marks)
    {
        var town = Settled(days);
        string[] introductions =
        [
            "Features_Dungeon", "Minigames_GuidanceCat", "Minigames_Pick",
            "CatSummon_Moon", "CatSummon_Monk", "CatSummon_Bat", "CatSummon_Elf",
        ];
        foreach (var seen in introductions.Except(marks)) town.Game.Mark(seen);
        town.HasStory = true;
        town.Restart();
        town.Run(seconds: 1);
        return town;
    }

    /// <summary>Restarts, and gives the server what a test has changed without a command.</summary>
    public void RestartAsItIs()
    {
        var game = Game.Context.ExportPlayer();
        BeforeStart = (server, preferences) => Task.Run(() => server.Restore(preferences.Get(Bootstrap.PlayerIdKey), game)).Wait();
        Restart();
        BeforeStart = null;
    }

    /// <summary>Lets time pass in two long frames: much faster than <see cref="Run"/>, when there is nothing to do but wait.</summary>
    public void Pass(float seconds)
    {
        for (var frame = 0; frame < 2; frame++) World.Step(seconds / 2);
        CheckErrors();
    }

    /// <summary>The opacity of the rim around the highlighted parts of screens, from 0, when there is none, to 1.</summary>
    public double HighlightOpacity()
    {
        World.Canvases.Draw();
        var (picture, strongest) = (World.Canvases.Picture, 0u);
        foreach (var batch in picture.Batches)
        {
            if (batch.Material?.Name != "Ui/HighlightRim") continue;
            foreach (var index in picture.Indices.Slice(batch.FirstIndex, batch.IndexCount))
                strongest = Math.Max(strongest, picture.Vertices[index].Color >> 24);
        }
        return strongest / 255.0;
    }
}
