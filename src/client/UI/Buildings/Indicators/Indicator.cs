/*
 * Draws what a building's state wants to show above it. BuildingsIndicatorPopup first passes the
 * whole list of contents to the Setup of each indicator, which keeps the one of its own type.
 * Then, in every frame, it passes the single content to show, or null, to UpdateVisibility. The
 * indicator that holds this content turns on and draws it, while the others turn off.
 */
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Buildings.Indicators;

/// <summary>Draws one kind of <see cref="IndicatorContent"/>.</summary>
public abstract class Indicator : UiPanel<BuildingsIndicatorPopup>
{
    /// <summary>Stores the first of the contents that this indicator can draw.</summary>
    public abstract void Setup(IEnumerable<IndicatorContent> contents);

    /// <param name="actual">The content that the building shows now, or null.</param>
    public abstract void UpdateVisibility(IndicatorContent? actual);
}

/// <summary>
/// Ties an indicator to one type of content, so that a subclass adds only its own drawing.
/// </summary>
public abstract class Indicator<TContent> : Indicator where TContent : IndicatorContent
{
    /// <summary>
    /// Null before Setup, and also after it if the building has no content of this type. For the
    /// museum, whose list is empty, it is null in every indicator.
    /// </summary>
    protected TContent? Content { get; private set; }

    public override void Setup(IEnumerable<IndicatorContent> contents) => Content = contents.OfType<TContent>().FirstOrDefault();

    public override void UpdateVisibility(IndicatorContent? actual)
    {
        // Compares references, so it must be the very object from Setup. If a finished product
        // comes before a construction, the extraction indicator matches and the upgrade indicator
        // hides. The null check keeps an indicator without content from matching a null actual.
        var isShown = Content is not null && Content == actual;
        Object.SetActive(isShown);
        if (isShown) Draw(Content!);
    }

    public void HandleClick() => Content?.HandleClick?.Invoke();

    /// <summary>
    /// Empty by default, because a mark has nothing to update beyond being on or off.
    /// </summary>
    protected virtual void Draw(TContent content) { }
}

/// <summary>The bar of a construction, and the check mark when it is done.</summary>
public sealed class UpgradeProgressIndicator : Indicator<UpgradeProgressIndicatorContent>
{
    [SceneField] private SceneObject _progress = null!;
    [SceneField] private Slider _slider = null!;
    [SceneField] private TimerLabel _time = null!;
    [SceneField] private SceneObject _complete = null!;

    public override void Setup(IEnumerable<IndicatorContent> contents)
    {
        base.Setup(contents);
        // The label gets the timer once here, while Draw updates the bar in every frame.
        if (Content is not null) _time.Setup(Content.State.Timer);
    }

    protected override void Draw(UpgradeProgressIndicatorContent content)
    {
        _complete.SetActive(content.IsCompleted);
        _progress.SetActive(!content.IsCompleted);
        _slider.Value = content.Progress;
    }
}

/// <summary>Shows what a building has made, and how full its store is. Below that stands the remaining time of an upgrade.</summary>
public sealed class ExtractionProgressIndicator : Indicator<ExtractionProgressIndicatorContent>
{
    [SceneField] private Slider _slider = null!;
    [SceneField] private SceneObject _complete = null!;
    [SceneField] private Image _resourceImage = null!;
    [SceneField] private SceneObject _construction = null!;
    [SceneField] private SceneObject _constructionProgress = null!;
    [SceneField] private SceneObject _constructionComplete = null!;
    [SceneField] private TimerLabel _constructionTime = null!;

    public override void Setup(IEnumerable<IndicatorContent> contents)
    {
        base.Setup(contents);
        if (Content is not null) _constructionTime.Setup(Content.State.Timer);
        _resourceImage.Show(Content?.ResourceSprite);
    }

    protected override void Draw(ExtractionProgressIndicatorContent content)
    {
        _complete.SetActive(content.IsCompleted);
        _slider.Value = content.Progress;
        _construction.SetActive(content.State.IsUnderConstruction);
        // The remaining time and the check mark exclude each other, as both follow
        // IsConstructionCompleted.
        _constructionProgress.SetActive(!content.State.IsConstructionCompleted);
        _constructionComplete.SetActive(content.State.IsConstructionCompleted);
    }
}

/// <summary>
/// Needs no code of its own: the type argument alone selects the content that it reacts to.
/// </summary>
public sealed class RedMarkIndicator : Indicator<RedMarkIndicatorContent>;

public sealed class GreenMarkIndicator : Indicator<GreenMarkIndicatorContent>;

public sealed class RewardIndicator : Indicator<RewardIndicatorContent>;
