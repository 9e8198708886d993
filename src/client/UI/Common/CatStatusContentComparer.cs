/*
 * Sorts cat contents in two stages. BaseComparer.Compare first puts both into a group and lets the
 * group decide; only within the same group does it call one of the virtual methods, which the
 * private subclasses override to change the order. The criteria are chained with ??, so a null
 * from one passes the decision to the next, and the name comes last.
 */
using Game.Localization;
using Shared.GameArea.Cats;

namespace Game.UI.Common;

/// <summary>The orders in which screens list cats.</summary>
public static class CatStatusContentComparer
{
    public enum SortingMode { Default, Level, Rarity, Name }

    public static BaseComparer DefaultComparer { get; } = new ByRarity();
    public static BaseComparer RarityComparer => DefaultComparer;
    public static BaseComparer LevelComparer { get; } = new ByLevel();
    public static BaseComparer NameComparer { get; } = new ByName();

    public static BaseComparer GetComparer(SortingMode mode) => mode switch
    {
        SortingMode.Level => LevelComparer,
        SortingMode.Rarity => RarityComparer,
        SortingMode.Name => NameComparer,
        _ => DefaultComparer,
    };

    /// <summary>All sort orders begin with the same groups, summoned cats first. They only differ within the groups.</summary>
    public abstract class BaseComparer : IComparer<CatStatus.Content>
    {
        /// <summary>
        /// The order of declaration is the order on the screen, because Compare subtracts these
        /// values.
        /// </summary>
        private enum Group { Summoned, OnOffer, CanBeSummoned, Known, Unknown }

        /// <summary>
        /// Neither argument may be null. Two unknown cats count as equal.
        /// </summary>
        public int Compare(CatStatus.Content? x, CatStatus.Content? y)
        {
            var group = GroupOf(x!);
            if (group != GroupOf(y!)) return group - GroupOf(y!);
            return group switch
            {
                Group.Summoned => CompareCat(x!.Cat!, y!.Cat!),
                Group.OnOffer or Group.CanBeSummoned => CompareModel(x!.Model!, y!.Model!),
                Group.Known => CompareContent(x!, y!),
                _ => 0,
            };
        }

        protected virtual int CompareContent(CatStatus.Content f, CatStatus.Content s) => CompareModel(f.Model!, s.Model!);
        /// <summary>
        /// CompareContent and CompareCat end up here unless overridden, so one override can change
        /// several groups.
        /// </summary>
        protected virtual int CompareModel(CatData f, CatData s) => Rarity(f, s) ?? Name(f, s);
        protected virtual int CompareCat(Cat f, Cat s) => CompareModel(f.Data, s.Data);

        // These criteria return null for a tie, so that the next one decides.
        protected static int? Rarity(CatData f, CatData s) => f.Rarity.Id == s.Rarity.Id ? null : s.Rarity.Id - f.Rarity.Id;
        /// <summary>
        /// The higher level comes first: levels 7 and 4 give 4 - 7 = -3, which puts the first cat
        /// in front.
        /// </summary>
        protected static int? Level(Cat f, Cat s) => f.Level.Value == s.Level.Value ? null : s.Level.Value - f.Level.Value;

        /// <summary>
        /// Compares the translated titles by character code, so the order depends on the language.
        /// </summary>
        protected static int Name(CatData f, CatData s) =>
            string.CompareOrdinal(LocalizationManager.Instance.Get(f.TitleID), LocalizationManager.Instance.Get(s.TitleID));

        /// <summary>
        /// The order of the cases matters: a cat on offer also has CanBeSummoned set, so the offer
        /// must be tested first.
        /// </summary>
        private static Group GroupOf(CatStatus.Content content) => content switch
        {
            { IsSummoned: true } => Group.Summoned,
            { HasOffer: true } => Group.OnOffer,
            { CanBeSummoned: true } => Group.CanBeSummoned,
            { IsUnknown: false } => Group.Known,
            _ => Group.Unknown,
        };
    }

    private sealed class ByRarity : BaseComparer
    {
        private const float ProgressTie = 0.03f;

        protected override int CompareContent(CatStatus.Content f, CatStatus.Content s) =>
            Rarity(f.Model!, s.Model!) ?? Progress(s.TokenProgress - f.TokenProgress) ?? Name(f.Model!, s.Model!);

        protected override int CompareCat(Cat f, Cat s) => Rarity(f.Data, s.Data) ?? Level(f, s) ?? Name(f.Data, s.Data);

        /// <summary>
        /// Takes the second cat's progress minus the first's. 0.50 against 0.52 is a tie and the
        /// name decides; 0.50 against 0.60 gives 1, so the cat with more progress comes first.
        /// </summary>
        private static int? Progress(float lead) => Math.Abs(lead) < ProgressTie ? null : Math.Sign(lead);
    }

    private sealed class ByLevel : BaseComparer
    {
        /// <summary>
        /// Only summoned cats have a level; the other groups keep the inherited order by rarity and
        /// name.
        /// </summary>
        protected override int CompareCat(Cat f, Cat s) => Level(f, s) ?? CompareModel(f.Data, s.Data);
    }

    private sealed class ByName : BaseComparer
    {
        protected override int CompareModel(CatData f, CatData s) => Name(f, s);
    }
}
