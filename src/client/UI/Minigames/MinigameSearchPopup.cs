using Game.Assets;
using Game.Gameboard.Minigames;
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;

namespace Game.UI.Minigames;

/// <summary>Shows what a cat asks the player to find. Things that the cat has lost are grey outlines until the player finds them.</summary>
[Popup(nameof(MinigameSearchPopup), PopupPriority.Common, false)]
public sealed class MinigameSearchPopup : Popup, IFlyingItemConsumer
{
    /// <param name="Item">The item that the cat has lost; only for <see cref="PopupType.Hog"/>.</param>
    /// <param name="ReplacementText">The key of the target's title.</param>
    public sealed record Content(
        Content.PopupType Type, Item? Item, SpriteRef TargetSprite, TextId TextId, string? ReplacementText, int TargetsCount)
    {
        public enum PopupType { Hog, Cat, Building }

        /// <summary>The cat that speaks.</summary>
        public CatData CatData { get; init; } = null!;
        /// <summary>What the close button does.</summary>
        public Action? CloseAction { get; init; }
    }

    private const string OutlinePostfix = "_Outline";

    [SceneField] private CatItem _catItem = null!;
    [SceneField] private LText _text = null!;
    /// <summary>Explains what the player has to do.</summary>
    [SceneField] private LText _hint = null!;
    [SceneField] private RectTransform _hogBubble = null!;
    [SceneField] private SceneObject _slotTemplate = null!;
    [SceneField] private SceneObject _catBubble = null!;
    [SceneField] private Image _catImage = null!;
    [SceneField] private SceneObject _buildingBubble = null!;
    [SceneField] private Image _buildingImage = null!;

    private readonly List<Image> _slots = [];
    private Content _content = null!;
    private int _foundCount, _arrivedCount;
    private bool _isReadyForClose;

    public Sprite? ResourceSprite { get; private set; }

    /// <summary>The outline that the next thing to land will fill.</summary>
    public RectTransform LandTransform => _arrivedCount < _slots.Count ? _slots[_arrivedCount].Rect : _hogBubble;

    public static async Task<MinigameSearchPopup> TryOpen(Content content, bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<MinigameSearchPopup>(UIManager.Layers.Ui, force);
        popup._content = content;
        popup.Open();
        return popup;
    }

    /// <summary>Called when the player has found one of the lost things.</summary>
    public void IncreaseHogCounter(SceneObject sender)
    {
        if (_foundCount >= _slots.Count) return;
        _foundCount++;
        HudPanel.AddFlyingItems(new ItemArray(new ItemAmount(_content.Item, 1)), sender, this);
    }

    /// <summary>Closes the popup when the search has ended. After a success, the popup waits for things that are still flying.</summary>
    public void CloseRequest(bool success)
    {
        if (!success || _isReadyForClose || _arrivedCount == _foundCount) SimpleClose();
    }

    public void OnCloseClick()
    {
        _isReadyForClose = true;
        _content.CloseAction?.Invoke();
    }

    public void PrepareAmount(long amount) { }
    public void Animate(float dt) { }

    public void ConsumePartialAmount(long amount)
    {
        // Ignore an item that comes from an earlier search, which the player gave up.
        if (_arrivedCount >= _foundCount) return;
        var slot = _slots[_arrivedCount++];
        SetFound(slot, true);
        slot.Transform.PunchScale(new(0.3f), 0.3f);
        if (_arrivedCount == _slots.Count) SimpleClose();
    }

    protected override void OnOpen(bool isReopening)
    {
        (_isReadyForClose, _foundCount, _arrivedCount) = (false, 0, 0);
        _slots.Clear();
        var type = _content.Type;
        var (parameter, hint) = type switch
        {
            Content.PopupType.Hog => (MinigameText.IdThing, "mg.hint.hog"),
            Content.PopupType.Cat => (MinigameText.IdCat, "mg.hint.cat"),
            Content.PopupType.Building => (MinigameText.IdBuilding, "mg.hint.building"),
            _ => throw new ArgumentOutOfRangeException(null, type, "There is no such search."),
        };
        _text.SetTextParams(TextParams.Format(_content.TextId, parameter, _content.ReplacementText));
        _hint.ChangeTextId(hint);
        _catItem.Setup(_content.CatData, true, false);
        _hogBubble.Object.SetActive(type == Content.PopupType.Hog);
        _catBubble.SetActive(type == Content.PopupType.Cat);
        _buildingBubble.SetActive(type == Content.PopupType.Building);
        if (type == Content.PopupType.Hog) SetupSlots();
        else (type == Content.PopupType.Cat ? _catImage : _buildingImage).Show(_content.TargetSprite);
    }

    private static void SetFound(Image slot, bool isFound) =>
        (slot.Material, slot.Color) = (UiSettings.GetGrayscaleMaterial(!isFound), Color.White.WithAlpha(isFound ? 1 : 0.55f));

    private void SetupSlots()
    {
        var icon = _content.Item!.Icon;
        ResourceSprite = World.Canvases.Theme.FindSprite(icon.Path + OutlinePostfix) ?? icon.Load();
        _hogBubble.SetupItems(_content.TargetsCount, _slotTemplate, (cell, _) =>
        {
            var slot = cell.Get<Image>()!;
            slot.Show(ResourceSprite);
            SetFound(slot, false);
            _slots.Add(slot);
        });
    }
}
