using Game.Sound;
using Moxa.Engine;
using Moxa.Engine.Input;

namespace Game.Gameboard.Cats;

/// <summary>A tap on a cat: it answers, and the camera follows it. Another tap lets it go.</summary>
public sealed class CatInteraction : Component, IPointerClick
{
    private CatObject? _catObject;

    public void PointerClick(PointerEvent e) => OnClick();

    public bool OnClick()
    {
        _catObject ??= Object.GetCatObject()!;
        var area = _catObject.Area;
        if (!area.IsCatSelected(_catObject) && SoundGeneralHolder.Instance is { } sounds) SoundManager.Instance?.PlayClipGroup(sounds.CatMeow, Transform);
        area.TryToFollowCat(_catObject);
        return true;
    }
}
