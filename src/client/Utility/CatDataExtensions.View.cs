using Game.Gameboard.Cats;
using Game.Managers;
using Shared.GameArea.Cats;

namespace Game.Utility;

public static partial class CatDataExtensions
{
    /// <summary>The cat's object in the town; null before the cat is summoned.</summary>
    public static CatObject? GetCatObject(this CatData catModel) =>
        GameManager.Instance.GameAreaObject.Cats.FirstOrDefault(cat => cat.Unit.Data == catModel);
}
