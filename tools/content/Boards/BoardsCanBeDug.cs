/*
 * Generates every plan of the board book with the seeds from 0 up and lets Digger play each board.
 * Digger's count of rests is ignored: what matters is whether an InvalidOperationException comes
 * out, whose message becomes the problem.
 */
using Moxa.Content.Checks;

namespace Moxa.Content.Boards;

/// <summary>Plays every possible board with many seeds, and reports at most one problem for each kind of board.</summary>
public sealed class BoardsCanBeDug : ISlowCheck
{
    private const int Seeds = 1000;

    public IEnumerable<Problem> Find(Contents contents) => Find(contents, Seeds);

    public static List<Problem> Find(Contents contents, int seeds)
    {
        var book = BoardBook.Of(contents);
        // The plans run in parallel, and AsOrdered keeps the problems in the order of the book.
        // OfType drops the nulls of plans that passed.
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
                    return contents.Design.Find(plan.Wave.Name)!.Wrong($"{board.Name}: {e.Message}");
                }
            }
            return null;
        }).OfType<Problem>()];
    }
}
