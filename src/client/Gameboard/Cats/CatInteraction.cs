using Game.Sound;

namespace Game.Gameboard.Cats;

/// <summary>A tap on a cat: it answers, and the camera follows it. Another tap opens its card.</summary>
public sealed class CatInteraction : InteractionBase
{
    private CatObject? _catObject;

    protected override bool OnClick()
    {
        _catObject ??= Object.GetCatObject()!;
        var area = _catObject.Area;
        // While a building is placed, a cat under the pointer mustn't end that.
        if (area.EditableBuilding is not null) return true;
        if (!area.IsCatSelected(_catObject)) SoundManager.Instance?.PlayClipGroup(SoundGeneralHolder.Instance?.CatMeow, Transform);
        area.TryToFollowCat(_catObject);
        return true;
    }
}
