/*
 * Fills one entry of a cat picker and reports a click on it. Setup stores the cat and the
 * callback, then writes the level, header, picture and button state. OnChooseCat later passes the
 * whole view to that callback, which can read the chosen cat from Cat.
 */
using Game.Localization;
using Game.UI.Common;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;

namespace Game.UI.CatsUi;

/// <summary>A cat to choose, with its level and the name that the player has given it.</summary>
public sealed class UICatItemView : UiPanel<Popup>
{
    [SceneField] private bool _showTraits = true;
    [SceneField] private bool _showLevel = true;
    [SceneField] private SceneObject _lockImage = null!;
    [SceneField] private RectTransform _traitContent = null!;
    [SceneField] private Image _catImage = null!;

    /// <summary>Shown while the slot has no cat.</summary>
    [SceneField] private SceneObject _defaultContent = null!;
    [SceneField] private SceneObject _advancedContent = null!;
    [SceneField] private UILevel _level = null!;
    [SceneField] private Label _header = null!;

    private Action<UICatItemView>? _onClick;

    public Cat? Cat { get; private set; }

    public void Setup(Cat? cat, Action<UICatItemView>? onClick, bool buttonInteractible)
    {
        (Cat, _onClick) = (cat, onClick);
        if (cat is null) return;
        // Reads the cat from the property, so Cat must be assigned before this call.
        SetHeader();
        Object.Get<Selectable>()!.Interactable = buttonInteractible;
        Busy(false);
        _level.Setup(cat.Level.Value);
        ShowLevel(_showLevel);
        // Each Setup with a cat applies both scene flags again, which undoes earlier calls of
        // ShowLevel and ShowTraits.
        ShowTraits(_showTraits);
        _defaultContent.SetActive(false);
        _advancedContent.SetActive(true);
        _catImage.Show(cat.Data.Icon);
        _traitContent.DestroyAllChildren();
    }

    /// <summary>
    /// Needs a cat, because it dereferences Cat. It touches nothing but the header, so it can run
    /// again without a full Setup.
    /// </summary>
    public void SetHeader()
    {
        var isNamed = !string.IsNullOrEmpty(Cat!.Name);
        _header.Object.SetActive(isNamed);
        if (isNamed)
        {
            // The player's own name is plain text without a text id, so the LText goes before the
            // name is written.
            _header.Object.Get<LText>()?.Destroy();
            _header.Text = Cat.Name!;
        }
        else _header.Say(Cat.Data.TitleID);
    }

    /// <summary>
    /// Setup clears this mark, so call it after Setup to show an entry as busy.
    /// </summary>
    public void Busy(bool busy) => _lockImage.SetActive(busy);
    public void ShowLevel(bool show) => _level.Object.SetActive(show);
    public void ShowTraits(bool show) => _traitContent.Object.SetActive(show);
    public void SetLevelColor(Color color) => _level.SetStarColor(color);
    public void OnChooseCat() => _onClick?.Invoke(this);
}
