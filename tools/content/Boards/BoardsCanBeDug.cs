using Moxa.Content.Checks;
using Moxa.Content.Source;

namespace Moxa.Content.Boards;

/// <summary>Plays every board that there can be, with many seeds, and says what is wrong once for each kind of board.</summary>
public sealed class BoardsCanBeDug : ISlowCheck
{
    private const int Seeds = 1000;

    public IEnumerable<Problem> Find(Contents contents) => Find(contents.Design, Seeds);

    public static List<Problem> Find(Design design, int seeds)
    {
        var book = BoardBook.Of(design);
        return [.. book.Plans.AsParallel().AsOrdered().Select(plan =>
        {
            for (var seed = 0; seed < seeds; seed++)
            {
                var board = plan with { Seed = seed };
                try
                {
                    Digger.Dig(board.Generate(), book.EnergyFor(board));
                }
                catch (InvalidOperationException e)
                {
                    return design.Find(plan.Wave.Name)!.Wrong($"{board.Name}: {e.Message}");
                }
            }
            return null;
        }).OfType<Problem>()];
    }
}
