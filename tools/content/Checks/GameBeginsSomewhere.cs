using Shared.GameArea;

namespace Moxa.Content.Checks;

/// <summary>The game reaches all its data from one record, which it knows by name.</summary>
public sealed class GameBeginsSomewhere : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        var roots = contents.Design.All<GameAreaData>().ToList();
        if (roots is not [var game])
            yield return new(new(new("design", 1), null),
                $"there are {roots.Count} records of {nameof(GameAreaData)}; the game begins with one.");
        else if (game.Name != nameof(GameAreaData))
            yield return game.Wrong($"the game looks for it under the name {nameof(GameAreaData)}.");
    }
}
