using Game.App.Scenarios.Actors;
using Game.TreasureHunting;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.Assets;

namespace Game.UI.TreasureHunting.ThHud;

/// <summary>Shows the board's messages one after the other, and the previews that hang over its tiles.</summary>
public sealed class FlyingInfoPanel : UiPanel<ThHudPopup>
{
    private const double SecondsBetweenMessages = 0.3;

    private readonly Queue<TextParams> _messageQueue = [];
    private readonly Dictionary<int, PreviewItem> _previewLookup = [];

    [SceneField] private SceneObject _messageStartPosition = null!;

    /// <summary>The parent of everything that is shown over tiles.</summary>
    [SceneField] private SceneObject _pinned = null!;
    [SceneField] private FlyingTextPanel _textTemplate = null!;
    [SceneField] private FlyingTextPanel _heldTextTemplate = null!;
    [SceneField] private FlyingItemAmountPanel _itemAmountTemplate = null!;
    [SceneField] private PreviewItem _previewTemplate = null!;

    private FlyingPanel? _lastPanel;
    private FlyingTextPanel? _lastTextMessage;
    private double _blockedUntil;

    /// <summary>Whether the last message stays on the screen, because the tutorial explains it.</summary>
    public static bool HoldLastTextMessage { get; set; }
    public static bool HoldItemAmountMessage { get; set; }

    /// <summary>Queues a message. Ignores the anchor, because messages have their own place on the screen.</summary>
    public void AddInfo(Transform? anchor, TextParams textParams) => _messageQueue.Enqueue(textParams);

    /// <summary>Lets an amount rise from a place of the board.</summary>
    public void AddInfo(Transform anchor, Sprite sprite, long amount)
    {
        var panel = Make(_itemAmountTemplate, _pinned);
        panel.Setup(anchor, sprite, amount, static () => HoldItemAmountMessage);
        panel.CalculateOffset(_lastPanel);
        _lastPanel = panel;
    }

    public void AddPreview(Tile tile)
    {
        if (!_previewLookup.TryGetValue(tile.Index, out var preview))
        {
            _previewLookup[tile.Index] = preview = Make(_previewTemplate, _pinned);
            preview.Transform.SetAsFirstSibling();
        }
        preview.Setup(tile);
    }

    public void RemovePreview(Tile tile)
    {
        if (_previewLookup.Remove(tile.Index, out var preview)) preview.Object.Destroy();
    }

    protected override void OnFrame(float seconds)
    {
        if (World.Clock.Time >= _blockedUntil && _messageQueue.TryDequeue(out var message)) ShowMessage(message);
        else if (!HoldLastTextMessage) LetLastMessageGo();
    }

    protected override void OnDisabled()
    {
        _previewLookup.Clear();
        _messageQueue.Clear();
        (_lastPanel, _lastTextMessage) = (null, null);
        _messageStartPosition.Transform.DestroyAllChildren();
        _pinned.Transform.DestroyAllChildren();
    }

    private static T Make<T>(T template, SceneObject parent) where T : Component
    {
        var copy = template.Object.Copy(parent);
        copy.SetActive(true);
        return copy.Get<T>()!;
    }

    private void ShowMessage(TextParams message)
    {
        _blockedUntil = World.Clock.Time + SecondsBetweenMessages;
        // The story finds held messages by name, and all have the same one. Disable the old message's actor, so that it finds the new one.
        if (_lastTextMessage is { IsAlive: true }) ScenarioActor.DisableActor(_lastTextMessage.Object);
        LetLastMessageGo();
        _lastTextMessage = Make(HoldLastTextMessage ? _heldTextTemplate : _textTemplate, _messageStartPosition);
        _lastTextMessage.Setup(message, HoldLastTextMessage);
    }

    private void LetLastMessageGo()
    {
        _lastTextMessage?.MayRemove();
        _lastTextMessage = null;
    }
}
