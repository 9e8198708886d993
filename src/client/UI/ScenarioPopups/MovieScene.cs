using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.ScenarioPopups;

/// <summary>
/// One scene of the intro: a picture that is slowly zoomed in, a line of text, and perhaps a second picture that replaces the first.
/// </summary>
public sealed class MovieScene : UiComponent
{
    /// <summary>Seconds.</summary>
    private const float FadeTime = 0.9f, LineFadeTime = 0.4f, ChangeTime = 0.25f, ReadingTime = 3;
    private const float ZoomPerSecond = 0.012f;

    [SceneField] private Image _picture = null!;
    /// <summary>The second picture, which replaces the first towards the end of the scene. Null for none.</summary>
    [SceneField] private Image? _laterPicture = null;
    [SceneField] private CanvasGroup _line = null!;
    /// <summary>
    /// Seconds for which the previous scene has already zoomed in on the same view. This scene's zoom goes on from there.
    /// </summary>
    [SceneField] private float _zoomedBefore = 0;

    /// <param name="time">Seconds since this scene began; negative before.</param>
    public void Show(float time, float duration, bool isLast)
    {
        var isOver = !isLast && time >= duration + FadeTime;
        if (isOver) ReleasePictures();
        else if (time > -ReadingTime) PreparePictures();
        Object.SetActive(time >= 0 && !isOver);
        if (!Object.ActiveSelf) return;
        Object.Get<CanvasGroup>()!.Alpha = Ramp(time, FadeTime);
        _line.Alpha = Ramp(time - FadeTime / 2, LineFadeTime) * Ramp(duration - time, LineFadeTime);
        _laterPicture?.Color = _laterPicture.Color.WithAlpha(Ramp(time - duration * 0.6f, ChangeTime));
        // However wide or high the window is, the picture fills it.
        var stretch = World.Canvases.Size / _picture.Rect.Size;
        var fill = Math.Max(stretch.X, stretch.Y);
        _picture.Rect.LocalScale = new(new Vector2(fill * (1 + (time + _zoomedBefore) * ZoomPerSecond)), 1);
    }

    /// <summary>Frees the pictures' textures, which are large and only seen once.</summary>
    public void ReleasePictures()
    {
        _picture.Sprite?.Texture.Release();
        _laterPicture?.Sprite?.Texture.Release();
    }

    private void PreparePictures()
    {
        if (_picture.Sprite is { } first) World.Graphics?.Prepare(first.Texture);
        if (_laterPicture?.Sprite is { } later) World.Graphics?.Prepare(later.Texture);
    }

    private static float Ramp(float time, float length) => Math.Clamp(time / length, 0, 1);
}
