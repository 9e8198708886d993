/*
 * Shows one message at a time from a Content record, whose optional parts decide which controls
 * are visible. TryOpen stores the record and opens the popup, and OnOpen then sets up each control
 * from it, so nothing of an earlier message remains. The picture is loaded in the background and
 * appears later than the rest. Either answer goes through Choose, which closes the popup before it
 * runs the answer's action.
 */
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Items;

namespace Game.UI.Dialogs;

/// <summary>A message from the server with up to two answers, and perhaps a picture and a reward.</summary>
[Popup(nameof(ServerMessagePopup), PopupPriority.Common, blockedByTutorial: true)]
public sealed class ServerMessagePopup : Popup
{
    /// <summary>Either the key of a text in the game, or a text that came with its own translations.</summary>
    public readonly record struct Text(TextId Id, IReadOnlyDictionary<string, string>? Table = null)
    {
        /// <summary>
        /// Lets callers pass a plain text key where a Text is expected. Such a text has no table,
        /// so Show looks it up by its id.
        /// </summary>
        public static implicit operator Text(string key) => new(TextId.Parse(key));
    }

    /// <param name="Action">What happens when the popup has closed, if anything.</param>
    public sealed record Answer(Text Label, Func<Task>? Action = null);

    public sealed record Content(Text Header, Text Message)
    {
        /// <summary>
        /// A null answer hides its button, and if both are null the whole row of buttons goes.
        /// </summary>
        public Answer? GreenButton { get; init; }
        public Answer? YellowButton { get; init; }
        public IReadOnlyList<ItemAmount>? Items { get; init; }
        public string? ImageUrl { get; init; }
        public bool HasCloseButton { get; init; }
    }

    [SceneField] private Label _header = null!;
    [SceneField] private Label _message = null!;
    [SceneField] private Image _image = null!;
    [SceneField] private ItemsScrollView _items = null!;
    [SceneField] private SceneObject _buttons = null!;
    [SceneField] private Button _closeButton = null!;
    [SceneField] private Button _greenButton = null!;
    [SceneField] private Button _yellowButton = null!;

    private Content _content = null!;

    public static async Task<ServerMessagePopup> TryOpen(Content content)
    {
        var popup = await GameManager.Instance.UI.AddPopup<ServerMessagePopup>(UIManager.Layers.Ui);
        // OnOpen reads the content, so it has to be set before Open.
        popup._content = content;
        popup.Open();
        return popup;
    }

    public static void TryOpenVoid(Content content) => _ = TryOpen(content).HandleErrors();

    public void HandleGreenButton() => Choose(_content.GreenButton).HandleErrors();
    public void HandleYellowButton() => Choose(_content.YellowButton).HandleErrors();

    /// <summary>Does nothing, because the player has to answer.</summary>
    public override void OnBackButton() { }

    protected override void OnOpen(bool isReopening)
    {
        Show(_header, _content.Header);
        Show(_message, _content.Message);
        _closeButton.Object.SetActive(_content.HasCloseButton);
        _buttons.SetActive(_content.GreenButton is not null || _content.YellowButton is not null);
        Show(_greenButton, _content.GreenButton);
        Show(_yellowButton, _content.YellowButton);
        ShowItems(_content.Items ?? []);
        // Not awaited, so that the message can be read while the picture loads. Failures end up in
        // HandleErrors.
        ShowImage(_content.ImageUrl).HandleErrors();
    }

    private static void Show(Button button, Answer? answer)
    {
        button.Object.SetActive(answer is not null);
        if (answer is not null) Show(button.Object.Get<ControlLook>()!.Label!, answer.Label);
    }

    private static void Show(Label label, Text text)
    {
        // Prefers the player's language and falls back to the default one, so a table with only
        // the default language still shows something. The result is null if the table is missing
        // or has neither.
        var written = text.Table?.GetValueOrDefault(LocalizationManager.CurrentLanguage ?? "")
            ?? text.Table?.GetValueOrDefault(LocalizationManager.DefaultLanguage);
        // An id wins over a table if a text has both. With neither, the label is hidden.
        label.Object.SetActive(text.Id.HasValue || written is not null);
        if (text.Id.HasValue) label.Say(text.Id);
        else if (written is not null)
        {
            // Without this, the next change of language would bring back the text of an earlier message.
            label.Object.Get<LText>()?.Destroy();
            label.Text = written;
        }
    }

    private void ShowItems(IReadOnlyList<ItemAmount> items)
    {
        _items.Object.SetActive(items.Count > 0);
        Transform.UpdateLayout();
        _items.Setup<ResourceView.Content, ResourceView>(items.Select(item => new ResourceView.Content(item)));
    }

    private async Task ShowImage(string? url)
    {
        // Hidden first, so that the picture of an earlier message isn't seen during loading, or
        // left there if this message has no picture or its loading fails.
        _image.Object.SetActive(false);
        if (string.IsNullOrEmpty(url) || await WebPicture.Load(url) is not { } picture) return;
        // By now the popup may show another message.
        if (_content.ImageUrl != url) return;
        // The rectangle covers the whole picture: one of 640 by 480 gives 0, 0, 640, 480.
        _image.Sprite = new Sprite(url, picture, new(0, 0, picture.Width, picture.Height), new(picture.Width, picture.Height));
        _image.Object.SetActive(true);
    }

    private async Task Choose(Answer? answer)
    {
        // Closing comes first, so an action that opens another popup doesn't have to compete with
        // this one. An answer without an action only closes.
        await Close();
        if (answer?.Action is { } action) await action();
    }
}
