using Game.Protobuf;
using Shared.GameArea.Buildings;
using Shared.Platform.Logger;

namespace Shared.GameArea.Cats;

/// <summary>A cat in the town. Removed if the design data doesn't contain it any more.</summary>
[ProtoContract(204)]
[ProtoInclude(130)]
public sealed partial class Cat : GameAreaUnit, IBonusCalculator
{
    public Cat()
    {
    }

    public Cat(GameAreaState gameArea, CatData data, Building catHouse) : base(gameArea)
    {
        _house = catHouse;
        Data = data;
        Energy = new(this);
        Level = new(this);
        Skills = new(this);         // Created after the level, which decides which skills the cat has mastered.
        Activity = CatActivity.AI;
        Initialize();
    }

    [ProtoMember(1)] public CatData Data { get; private set; }

    /// <summary>The name that the player has given the cat. Null if there is none.</summary>
    [ProtoMember(2)] public string? Name { get; private set; }
    [ProtoMember(3)] public CatActivity Activity { get; private set; }
    [ProtoMember(4)] public Energy Energy { get; private set; }
    [ProtoMember(5)] public Level Level { get; private set; }
    [ProtoMember(6)] public Skills Skills { get; private set; }
    [ProtoMember(8)] private UnitRef<Building> _house;

    /// <summary>The cat's relation to the player. Not saved: it starts from the beginning after each loading.</summary>
    public PlayerRelation PlayerRelation { get; private set; }

    public CatActivity PreviousActivity { get; private set; }

    public Building? House => _house.GetUnitOrDefault();
    public Minigame.Minigame? CurrentMinigame => GameArea.Minigames.FindByCat(this);
    public bool IsInTreasureHunting => Activity == CatActivity.TreasureHunting;

    /// <summary>Whether the cat is away, so that the town doesn't show it.</summary>
    public bool IsHidden => IsInTreasureHunting;

    public void ChangeActivity(CatActivity activity)
    {
        if (activity == Activity || activity == CatActivity.None || Activity == CatActivity.None)
        {
            Log.Error($"Wrong attempt to change cat ({Data.Name}) activity state ({Activity}) => ({activity}).");
            return;
        }
        PreviousActivity = Activity;
        Activity = activity;
    }

    public void CalculateBonus() => Energy.CalculateBonus();

    [ProtoDeserialized]
    private void Initialize() => PlayerRelation = new(this);
}
