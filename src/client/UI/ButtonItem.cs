using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI;

/// <summary>A button for one answer of a dialog: a click runs the callback and destroys the dialog.</summary>
public sealed class ButtonItem : UiPanel<Popup>
{
    private Action? _callback;
    private SceneObject? _parent;

    public void Setup(SceneObject parent, TextId textId, Action? callback)
    {
        (_parent, _callback) = (parent, callback);
        Object.InChildren<Label>(inactive: true)!.Say(textId);
        Show();
    }

    public void OnClick()
    {
        _callback?.Invoke();
        _parent?.Destroy();
    }
}
