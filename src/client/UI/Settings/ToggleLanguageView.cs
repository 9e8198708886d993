using Game.Localization;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Settings;

/// <summary>One language in the list, with a check mark if it is the current one. Its name is written in the language itself.</summary>
public sealed class ToggleLanguageView : UiSelectable, IContentSetup<string>
{
    [SceneField] private LText _name = null!;
    [SceneField] private SceneObject? _onImage = null;

    public string LangId { get; private set; } = "";

    public void Setup(string content)
    {
        LangId = content;
        _name.ChangeTextId("set.lang." + content);
    }

    public override void SetState(SelectableState state)
    {
        base.SetState(state);
        _onImage?.SetActive(IsOn);
    }
}
