/*
 * Draws a portrait from a Content in one of three states. Setup first switches the parts on or off
 * and then fills those that the state needs: a level for a summoned cat, a token bar for one with
 * tokens or an offer, and neither for an unknown one. As each call with content sets all these
 * switches again, a portrait can be reused for another cat.
 */
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>A cat's portrait: with its level when it lives in town, grey and with its tokens while it is still to be summoned.</summary>
public sealed partial class CatStatus : UiPanel<Popup>, IContentSetup<CatStatus.Content>, IIndexSetup
{
    [SceneField] private SceneObject _canSummonEffect = null!;
    [SceneField] private Image? _catBackgroundImage;
    [SceneField] private Image? _catBackgroundShadow;
    [SceneField] private Image _catImage = null!;
    [SceneField] private Image _levelImage = null!;
    [SceneField] private Label _levelLabel = null!;
    [SceneField] private Slider _tokenSlider = null!;
    [SceneField] private Label _tokenLabel = null!;

    public void Setup(Content? content)
    {
        if (content is null)
        {
            Hide();
            return;
        }
        Show();
        _canSummonEffect.SetActive(content.CanBeSummoned);
        _catBackgroundImage?.Show(content.CatBackgroundIcon);
        // Only a cat that is known but not summoned gets a grey background.
        _catBackgroundImage?.Material = content.IsUnknown ? null : content.GetGrayMaterial();
        _catBackgroundShadow?.Enabled = content.IsSummoned;
        _catImage.Object.SetActive(!content.IsUnknown);
        _levelImage.Object.SetActive(content.IsSummoned);
        _tokenSlider.Object.SetActive(!content.IsSummoned && !content.IsUnknown);
        // An unknown cat is finished here. The rest needs the model for the icon and the price.
        if (content is not { IsUnknown: false, Model: { } model }) return;

        _catImage.Show(model.Icon);
        _catImage.Material = content.GetGrayMaterial();
        if (content.Cat is { } cat)
        {
            _levelImage.Show(content.UiRaritySettings.LevelBackgroundIcon);
            _levelLabel.Text = cat.Level.Value.ToPlainText();
            return;
        }
        _tokenSlider.Value = content.TokenProgress;
        _tokenSlider.Fill?.Object.Get<Image>()?.Show(content.UiRaritySettings.TokenProgressIcon);
        // The label isn't capped, unlike the bar: 12 tokens at a price of 10 read 12/10 while the
        // bar stays at 1.
        _tokenLabel.Text = $"{content.InventoryTokens}/{model.Purchase.Amount}";
    }

    public void SetupName(string prefix, int index) => Object.Name = $"{prefix}_{index}";
}
