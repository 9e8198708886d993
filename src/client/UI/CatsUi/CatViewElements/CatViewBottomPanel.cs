using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.CatsUi.CatViewElements;

/// <summary>The buttons at the bottom of a cat's card. The arrows to other cats are hidden if the town has only this cat.</summary>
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
