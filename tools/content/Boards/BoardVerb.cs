using System.Globalization;

namespace Moxa.Content.Boards;

/// <summary>The command "content board", which draws any board as text.</summary>
public static class BoardVerb
{
    /// <param name="options">"--seed", "--wave" and "--level", each with its value.</param>
    /// <returns>The board as text; null when there is no such board.</returns>
    public static string? Run(Contents contents, IEnumerable<string> options)
    {
        var values = new Dictionary<string, string> { ["--seed"] = "0", ["--wave"] = "0", ["--level"] = "1" };
        foreach (var option in options.Chunk(2))
        {
            if (option is not [var name, var value] || !values.ContainsKey(name)) return null;
            values[name] = value;
        }
        if (!long.TryParse(values["--seed"], CultureInfo.InvariantCulture, out var seed)) return null;

        var book = BoardBook.Of(contents);
        if (book.Find(values["--wave"], values["--level"]) is not { } found) return null;
        var plan = found with { Seed = seed };
        var (board, energy) = (plan.Generate(), book.EnergyFor(plan));
        return $"{plan.Name}\n{BoardPicture.Draw(board)}\n\nThe smallest team, with {energy} energy, has to rest {Digger.Dig(board, energy)} times.";
    }
}
