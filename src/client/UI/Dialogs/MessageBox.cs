using Game.App;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Loading;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.Dialogs;

/// <summary>
/// A dialog for moments when the other screens may not exist or are being destroyed. It needs nothing but its widget, and closes when one
/// of its buttons is pressed.
/// </summary>
public sealed class MessageBox : Component
{
    /// <summary>A button's text, and its action if it has one. Every button also closes the box.</summary>
    public readonly record struct MessageBoxButton(TextId Name, Action? Action);

    /// <param name="Title"><see cref="TextId.None"/> for a box without a title.</param>
    /// <param name="IsModal">Whether all behind the box is dimmed and out of reach.</param>
    public sealed record Content(TextId Title, TextId Description, bool IsModal, params MessageBoxButton[] Buttons)
    {
        /// <summary>Whether Escape does the same as the first button.</summary>
        public bool CanEscape { get; init; }
    }

    [SceneField] private Image _background = null!;
    [SceneField] private Label _title = null!;
    [SceneField] private Label _description = null!;
    [SceneField] private SceneObject _buttons = null!;
    [SceneField] private ButtonItem _button = null!;

    /// <summary>The template for all buttons but the last one, which is the main button.</summary>
    [SceneField] private ButtonItem _sideButton = null!;

    private Content? _content;

    /// <summary>Whether a box is open. The screens behind it then ignore Escape.</summary>
    public static bool IsShown(World world) => world.Active<MessageBox>().Count > 0;

    public static MessageBox Instantiate(World world, Content content)
    {
        var box = world.Loader.Create(SceneFile.Content("ui/popups/MessageBox")).Get<MessageBox>()!;
        box.Open(content);
        return box;
    }

    /// <summary>Shows a text with a close button, in front of everything else.</summary>
    public static void ShowNotice(World world, string titleKey, string textKey)
    {
        var button = new MessageBoxButton(TextId.Parse("ui.notice.close"), null);
        Instantiate(world, new(TextId.Parse(titleKey), TextId.Parse(textKey), IsModal: true, button) { CanEscape = true });
    }

    /// <summary>Says that the server requires a newer version of the game.</summary>
    public static Content GetForceUpdateContent(World world) =>
        new(TextId.Parse("ui.forceupdate.header"), TextId.Parse("ui.forceupdate.description"), IsModal: true,
            new MessageBoxButton(TextId.Parse("ui.forceupdate.button"), () =>
            {
                Bootstrap.OpenMarket(world);
                Bootstrap.Quit(world);
            }));

    /// <summary>Says that the server can't be reached.</summary>
    public static Content GetSyncContent(Action restartAction) =>
        new(TextId.Parse("ui.sync.header"), TextId.Parse("ui.sync.description"), IsModal: true,
            new MessageBoxButton(TextId.Parse("ui.sync.button"), restartAction));

    /// <summary>Says that the game can't start, because it can't save anything.</summary>
    public static Content GetDiskContent(World world) =>
        new(TextId.Parse("ui.save.failed.header"), TextId.Parse("ui.save.failed.start"), IsModal: true,
            new MessageBoxButton(TextId.Parse("exit.quit"), () => Bootstrap.Quit(world)));

    /// <summary>Says that something went wrong, for all errors without a message of their own.</summary>
    public static Content GetDefaultContent(Action restartAction) =>
        new(TextId.None, TextId.Parse("error.bootstrap.exception"), IsModal: true,
            new MessageBoxButton(TextId.Parse("error.bootstrap.reloadButton"), restartAction));

    /// <summary>Says that the town is being played on another device. This box has no buttons.</summary>
    public static Content GetDisableContent() =>
        new(TextId.Parse("ui.stop.header"), TextId.Parse("ui.stop.description"), IsModal: true);

    protected override void OnFrame(float seconds)
    {
        if (_content is not { CanEscape: true } || !World.Input.WasReleased(Key.Escape)) return;
        Object.Destroy();
        _content.Buttons[0].Action?.Invoke();
    }

    private void Open(Content content)
    {
        _background.Object.SetActive(content.IsModal);
        _title.Say(content.Title);
        _description.Say(content.Description);
        _content = content;
        foreach (var button in content.Buttons)
        {
            var made = (button == content.Buttons[^1] ? _button : _sideButton).Object.Copy(_buttons);
            made.Name = button.Name.ToString();
            made.Get<ButtonItem>()!.Setup(Object, button.Name, button.Action);
        }
    }
}
