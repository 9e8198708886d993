using Game.Sound;

namespace Game.Gameboard.Cats;

/// <summary>Handles taps on a cat: after the first, the camera follows the cat, and after the next, the cat's card opens.</summary>
public sealed class CatInteraction : InteractionBase
{
    private CatObject? _catObject;

    protected override bool OnClick()
    {
        _catObject ??= Object.GetCatObject()!;
        var area = _catObject.Area;
        // Ignore the tap while a building is placed: a cat under the pointer mustn't end the placing.
        if (area.EditableBuilding is not null) return true;
        if (!area.IsCatSelected(_catObject)) SoundManager.Instance?.PlayClipGroup(SoundGeneralHolder.Instance?.CatMeow, Transform);
        area.TryToFollowCat(_catObject);
        return true;
    }
}
