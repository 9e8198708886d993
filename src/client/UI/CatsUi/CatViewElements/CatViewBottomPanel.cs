using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.CatsUi.CatViewElements;

/// <summary>The ways out of a cat's card, and the arrows to the other cats, if there are any.</summary>
public sealed class CatViewBottomPanel : UiComponent
{
    [SceneField] private SceneObject _nextCatButton = null!;
    [SceneField] private SceneObject _previousCatButton = null!;

    public void Setup(CatStatus.Content content)
    {
        var hasCompany = GameManager.GameArea.Cats.Any(cat => cat != content.Cat);
        _nextCatButton.SetActive(hasCompany);
        _previousCatButton.SetActive(hasCompany);
    }
}
