using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Shop;

/// <summary>The shop's tabs, and the sizes between which they grow and shrink.</summary>
public sealed class ShopToggleGroup : UiToggleGroup
{
    private IReadOnlyList<UiSelectable>? _tabs;

    [SceneField] public float MinToggleWidth { get; private set; } = 120;
    [SceneField] public float DefaultToggleWidth { get; private set; } = 380;
    [SceneField] public float MinToggleHeight { get; private set; } = 110;
    [SceneField] public float MaxToggleHeight { get; private set; } = 120;

    /// <summary>The room for the label in a tab of the default width.</summary>
    [SceneField] public float MinLabelWidth { get; private set; } = 240;
    [SceneField] public float AnimationDuration { get; private set; } = 0.3f;

    /// <summary>
    /// Selects a tab. Returns quickly if the tab is selected already, because this is called again and again while the strip scrolls.
    /// </summary>
    public void Select(int index)
    {
        if (!(_tabs ??= Toggles)[index].IsOn) NotifyToggle(index);
    }
}
