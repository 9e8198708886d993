using Game.Protobuf;
using Shared.Assets;
using Shared.Game.Commands;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.Requirements;

namespace Shared.GameArea.Cats;

/// <summary>The level of a cat. The player raises it by feeding the cat.</summary>
[ProtoContract(124)]
public sealed class Level
{
    public Level()
    {
    }

    public Level(Cat cat)
    {
        _unitRef = cat;
        _current = cat.Data.Rarity.StartLevel;
    }

    [ProtoMember(1)] private UnitRef<Cat> _unitRef;
    [ProtoMember(2)] private CatLevelData _current;

    public int Value => _current.Level;
    public bool IsMaxLevelReached => _current.Next is null;

    /// <summary>Whether the requirements for the next level are met. Doesn't check whether the player can pay for it.</summary>
    public bool IsNextLevelOpen => _current.Next is { } next && Cat.GameArea.CheckRequirements(next.Requirements);

    public long MaxEnergy => _current.MaxEnergy;
    public long RestoreEnergyPerHour => _current.RestoreEnergyPerHour;

    /// <summary>The price of the next level. Empty at the last level.</summary>
    public IReadOnlyItemArray FeedCost
    {
        get
        {
            if (_current.Next is not { } next) return new ItemArray();
            var cost = new ItemArray(next.Cost);
            if (_current.AddCost is not { Item: { } item } extra) return cost;

            // A token in this design data stands for the cat's own token.
            cost.SafeMerge(new ItemAmount(item.ItemCategory == ItemCategory.Token ? Cat.Data.Purchase.Item : item, extra.Amount));
            if (_current.ClassItemAmount > 0)
                cost.SafeMerge(new ItemAmount(Cat.Skills.GetUnlockedSkills().FirstOrDefault()?.Model.ClassItem, _current.ClassItemAmount));
            return cost;
        }
    }

    private Cat Cat => _unitRef.Unit;

    public bool CanFeed(RequirementResult? result = null)
    {
        if (_current.Next is { } next) return Cat.GameArea.CheckRequirements(next.Requirements, FeedCost, result);
        result?.AddMessage(TextParams.Format("Max level reached"));
        return false;
    }

    /// <summary>Returns the bonus that the cat gives the town, depending on its profession and level.</summary>
    public int GetCityBonus() => _current.GetBonus(Cat.Data.Profession);

    /// <summary>Puts a cat on the start level if its level isn't in the design data any more.</summary>
    [ProtoDeserialized]
    private void Initialize() => _current ??= Cat.Data?.Rarity.StartLevel!;

    /// <summary>Raises a cat to its next level by feeding it, and restores its energy.</summary>
    [ProtoContract(174)]
    [ProtoInclude(152)]
    public class Upgrade : Command
    {
        public Upgrade()
        {
        }

        public Upgrade(Cat cat) => _unitId = cat.Id;

        [ProtoMember(1)] private long _unitId;

        public Cat Cat { get; private set; }
        public Level Level => Cat.Level;
        public ItemArray? Reward { get; private set; }
        public IReadOnlyList<Skill> UnlockedSkills { get; private set; }

        protected override bool Check()
        {
            Cat = GameArea.Cats.GetCat(_unitId) ?? throw new InvalidOperationException($"Failed to get cat for id ({_unitId})");
            return Level.CanFeed();
        }

        protected override void Execute()
        {
            GameArea.Inventory.RemoveItems(Level.FeedCost, ItemSourceType.UpgradeCatLevel, Cat.Name);
            Level._current = Level._current.Next!;
            Reward = Level._current.Reward?.Generate(GameArea, RewardType.Daily);
            if (Reward is not null) Reward = GameArea.Inventory.AddItems(Reward, ItemSourceType.UpgradeCatLevel, Cat.Name);
            Cat.Energy.SetEnergy(Cat.Energy.Total);
            Cat.PlayerRelation.ApplyFeed();
            UnlockedSkills = Cat.Skills.TryUnlock();
            GameArea.CalculateBonuses();
        }
    }
}
