using Shared.GameArea.Cats;

namespace Moxa.Content.Checks;

/// <summary>Every list of a cat's actions has to include Walk, and may only contain actions that a cat can choose by itself.</summary>
public sealed class HabitsIncludeWalking : ICheck
{
    private static readonly string[] _choosable =
    [
        nameof(CatAction.Walk), nameof(CatAction.Sleep), nameof(CatAction.Dig), nameof(CatAction.Rest), nameof(CatAction.Sit),
        nameof(CatAction.Run), nameof(CatAction.FastRun),
    ];

    public IEnumerable<Problem> Find(Contents contents) =>
        from habits in contents.Design.All<CatBehaviourData>()
        let actions = habits.Many(nameof(CatBehaviourData.Actions)).Select(action => action.Text(nameof(CatActionData.Action))).ToList()
        where !actions.Contains(nameof(CatAction.Walk)) || actions.Except(_choosable).Any()
        select habits.Wrong($"they need Walk, and may hold {string.Join(", ", _choosable[1..])}.");
}
