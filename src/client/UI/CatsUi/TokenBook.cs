using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;

namespace Game.UI.CatsUi;

/// <summary>A small Catopedia that opens to catch tokens. The object's position is the book's spine.</summary>
public sealed class TokenBook : UiComponent
{
    /// <summary>The cover, which turns about the spine. From half-way on, its inside is shown as the left page.</summary>
    [SceneField] private RectTransform _cover = null!;
    [SceneField] private SceneObject _outside = null!;
    [SceneField] private SceneObject _inside = null!;

    private Tween? _bump;

    public void Open(float seconds) => World.Tweens.Run(Show, seconds).On(this);

    public void Close(float seconds, Action closed) => World.Tweens.Run(part => Show(1 - part), seconds).On(this).OnComplete(closed);

    public void Catch()
    {
        if (_bump is not { IsRunning: true }) _bump = Rect.PunchScale(new(0.1f), 0.15f, swings: 1);
    }

    protected override void OnEnabled() => Show(0);

    private void Show(float openness)
    {
        _cover.LocalEuler = new(0, 180 * openness, 0);
        _outside.SetActive(openness < 0.5f);
        _inside.SetActive(openness >= 0.5f);
        // A closed book is half as wide, so it is shifted to stay in the middle.
        Rect.Shift = new(-_cover.Size.X / 2 * (1 - openness), 0);
    }
}
