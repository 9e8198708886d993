using Game.Localization;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;

namespace Game.UI.Shop;

/// <summary>A skill's icon and name, as a cell of a list.</summary>
public sealed class SpSkillView : UiComponent, IContentSetup<CatSkillData>, IIndexSetup
{
    [SceneField] private Image _image = null!;
    [SceneField] private LText _label = null!;

    public void Setup(CatSkillData content)
    {
        _image.Show(content.Icon);
        _label.ChangeTextId(content.TitleID);
    }

    public void SetupName(string prefix, int index) { }
}
