using Moxa.Engine.Animation;
using Moxa.Engine.Ui;

namespace Game.UI.Main;

/// <summary>
/// Fades the feature buttons out towards the edges of the window, and in again. They stay active, so that their badges keep listening.
/// </summary>
public sealed class HudButtonGroup : UiComponent
{
    private const float Time = 0.2f, HiddenScale = 1.12f;

    private CanvasGroup _group = null!;

    public bool IsShown { get; set; } = true;

    protected override void OnCreated() => _group = Object.GetOrAdd<CanvasGroup>();

    protected override void OnFrame(float seconds)
    {
        _group.TakesHits = IsShown;
        var way = Math.Clamp(_group.Alpha + (IsShown ? seconds : -seconds) / Time, 0, 1);
        if (way == _group.Alpha) return;
        _group.Alpha = way;
        Rect.LocalScale = new(float.Lerp(HiddenScale, 1, Ease.OutCubic(way)));
    }
}
