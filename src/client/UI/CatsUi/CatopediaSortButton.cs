using Game.Localization;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using static Game.UI.Common.CatStatusContentComparer;

namespace Game.UI.CatsUi;

/// <summary>Shows how the cats are sorted, and opens the list of sort orders.</summary>
public sealed class CatopediaSortButton : UiComponent
{
    [SceneField] private LText _caption = null!;
    [SceneField] private CatopediaSortContent _dropDown = null!;

    private Action<SortingMode>? _callback;

    public void Setup(Action<SortingMode> action)
    {
        _callback = action;
        _dropDown.Object.SetActive(false);
    }

    public void DropDown() => _dropDown.Object.SetActive(true);

    /// <inheritdoc cref="Popup.PutAway"/>
    public bool PutAway()
    {
        var isOpen = _dropDown.Object.ActiveSelf;
        _dropDown.Object.SetActive(false);
        return isOpen;
    }

    public void OnContentClick(Button entry)
    {
        var item = entry.Object.InChildren<CatopediaFilterItem>()!;
        _caption.ChangeTextId(item.Text.TextId);
        _callback?.Invoke(item.Mode);
    }
}

/// <summary>
/// The list of sort orders. Any click closes it, after the clicked entry has handled the click. The second half of a double click leaves
/// the list open, because the first half may have opened it.
/// </summary>
public sealed class CatopediaSortContent : UiComponent
{
    private bool _hasJustOpened;

    protected override void OnEnabled() => _hasJustOpened = true;

    protected override void OnLateFrame(float seconds)
    {
        var isClicked = World.Input.WasReleased(MouseButton.Left) && !World.Pointers.Current.IsSecondTap;
        if (!_hasJustOpened && isClicked) Object.SetActive(false);
        _hasJustOpened = false;
    }
}

/// <summary>One entry in the list of sort orders, on the label with the order's name.</summary>
public sealed class CatopediaFilterItem : UiComponent
{
    [SceneField] public SortingMode Mode { get; private set; }

    public LText Text => Object.Get<LText>()!;
}
