using Game.Assets;
using Game.Localization;
using Game.UI.Common;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.CatsUi;

/// <summary>A cat's card in a list: its portrait on the colour of its rarity, its name, and a badge when it can be fed.</summary>
public abstract class CatCard : UiPanel<Popup>, IContentSetup<CatStatus.Content>, IIndexSetup
{
    [SceneField] private Image _backgroundImage = null!;
    [SceneField] private LText _catNameLabel = null!;
    [SceneField] private CatStatus _catStatus = null!;
    [SceneField] private UiNotificationCounter _notification = null!;

    /// <summary>Shown for an unknown cat.</summary>
    [SceneField] private SceneObject _unknownCat = null!;

    /// <summary>Only seen on a cat that lives in town.</summary>
    [SceneField] private SceneObject _summonedEffect = null!;
    [SceneField] private Sprite? _paper;
    [SceneField] private Sprite? _lockedPaper;

    public CatStatus.Content Content { get; private set; } = null!;

    protected UiSelectable Button => Object.Get<UiSelectable>()!;

    /// <summary>The rarity that gives the card its background.</summary>
    protected virtual RaritySettings Ground => Content.UiRaritySettings;

    public virtual void Setup(CatStatus.Content content)
    {
        Content = content;
        Button.SetNormalSprite((content.IsSummoned || content.CanBeSummoned ? _paper : _lockedPaper)!);
        _backgroundImage.Show(Ground.HouseCollectionCardBackground);
        _summonedEffect.SetActive(content.IsSummoned);
        _unknownCat.SetActive(content.IsUnknown);
        _catNameLabel.ChangeTextId(content.IsUnknown ? "ui.chc.l.unknown" : content.Model!.TitleID);
        _catStatus.Setup(content);
        _notification.ShowUpgradeNotification(content.CanBeUpgrade);
    }

    public override void Refresh() => Setup(Content.Model!.GetCatStatusInfo());

    public abstract void SetupName(string prefix, int index);
    public abstract Task HandleClick();

    /// <summary>Shows a hint after a click on a cat that can't be summoned yet.</summary>
    public static void AskForTokens() => HudPanel.ShowTooltip("ui.adv.desc.locked");
}
