namespace Shared.GameArea.Cats;

/// <summary>A cat's relation to the player, from 0 to 100. It decreases over time.</summary>
public sealed class PlayerRelation
{
    private const int Most = 100;
    private const int FeedChange = 20;

    private readonly Cat _cat;
    private int _relation;
    private DateTime _startLosingRelationTime;

    public PlayerRelation(Cat cat)
    {
        _cat = cat;
        Change(Config.StartCatRelationValue);
    }

    public int Value => Math.Max(0, _relation - Lost);

    /// <summary>The points that the relation has lost since its last change.</summary>
    public int Lost => Config.CatRelationDecreaseSpeedSec is not 0 and var speed
        ? (int)_cat.GameArea.GetSecondsSince(_startLosingRelationTime) / speed
        : 0;

    public float Progress => Math.Clamp(Value / (float)Most, 0, 1);

    private FeaturesData Config => _cat.GameArea.Config.FeaturesConfig;

    /// <summary>Raises the relation after feeding, but only up to a limit.</summary>
    public void ApplyFeed()
    {
        var most = Config.MaxFeedCatRelationValue;
        if (Value <= most) Change(Math.Min(most, Value + FeedChange));
    }

    /// <returns>The new relation.</returns>
    public int ApplyChange(int relationChange) => Change(Math.Min(Most, Value + relationChange));

    private int Change(int relation)
    {
        _startLosingRelationTime = _cat.GameArea.CurrentTime;
        return _relation = relation;
    }
}
