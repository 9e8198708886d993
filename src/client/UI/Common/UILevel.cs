using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>A level in a star, with a sign that says whether the level is high enough.</summary>
public sealed class UILevel : UiComponent
{
    [SceneField] public Label Level { get; private set; } = null!;
    [SceneField] public SceneObject Deny { get; private set; } = null!;
    [SceneField] public SceneObject Success { get; private set; } = null!;

    public void Setup(int level) => Level.Text = level.ToPlainText();

    public void SetSuccess(bool success)
    {
        Success.SetActive(success);
        Deny.SetActive(!success);
    }

    public void HideChields()
    {
        Success.SetActive(false);
        Deny.SetActive(false);
    }

    public void SetStarColor(Color color) => Object.Get<Image>()!.Color = color;
}
