using Moxa.Engine;
using Moxa.Engine.Ui;
using ChestInfo = Shared.GameEvents.ThEvent.ThEventManager.ChestInfo;

namespace Game.UI.Events.ThEventElements;

/// <summary>One step of the event's bar, with its chest. The last step also has the final chest, at the bar's end.</summary>
public sealed class ThProgressItemView : UiComponent, IContentSetup<ChestInfo[]>
{
    /// <summary>Places the first chest, which is on this slider's handle. The slider is as long as the event's whole bar.</summary>
    [SceneField] private Slider _slider = null!;
    [SceneField] private ThChestView _firstChest = null!;
    [SceneField] private ThChestView _secondChest = null!;

    public void Setup(ChestInfo[] content)
    {
        var (first, second) = (content[0], content.ElementAtOrDefault(1));
        _slider.Value = first.Progress;
        _firstChest.Setup(first, isGlowing: first.CanBeCollected);
        // The final chest glows as soon as it is the only one left.
        _secondChest.Setup(second, isGlowing: first.IsCollected && second is { IsCollected: false });
    }

    public bool HasChestWithIndex(int index) => _firstChest.Info?.Index == index || _secondChest.Info?.Index == index;

    /// <returns>The object from which the reward flies.</returns>
    public Task<SceneObject> PlayChestAnimation(int index) => (_firstChest.Info?.Index == index ? _firstChest : _secondChest).PlayOpening();
}
