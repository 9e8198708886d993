/*
 * Both Setup overloads reduce their reward to an item, a text and a flag for certainty, and Show
 * does the rest. A certain reward gets the background and, for a token, the cat's picture; a
 * possible one gets neither.
 */
using Game.Assets;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;

namespace Game.UI.Common;

/// <summary>One reward with its amount, or with the bounds that its amount will lie between.</summary>
public class RequestRewardItem : UiComponent, IContentSetup<ItemAmount>, IContentSetup<PossibleItemAmount>, IIndexSetup
{
    [SceneField] private Image? _background;
    [SceneField] private ItemIcon _icon = null!;
    [SceneField] private Label _count = null!;

    public void Setup(ItemAmount resource) => Show(resource.Item, resource.Amount.FormatCounterText(), isCertain: true);

    public void Setup(PossibleItemAmount resource) =>
        Show(resource.Item, Describe(resource.MinAmount, resource.MaxAmount), isCertain: false);

    public void SetupName(string prefix, int index) => Object.Name = $"{prefix}_{index}";

    public void HideContentButBackground()
    {
        _background?.Enabled = true;
        SetContentActive(false);
    }

    /// <summary>
    /// A bound of zero is left out: 0 and 5 give "5", while 2 and 5 give "2-5".
    /// </summary>
    private static string Describe(int min, int max) =>
        min == 0 ? max.FormatCounterText()
        : max == 0 ? min.FormatCounterText()
        : $"{min.FormatCounterText()}-{max.FormatCounterText()}";

    private void Show(Item? item, string count, bool isCertain)
    {
        _background?.Enabled = isCertain;
        // Brings back what HideContentButBackground may have hidden in this cell.
        SetContentActive(true);
        _count.Text = count;
        if (item is not { ItemCategory: ItemCategory.Token })
        {
            _icon.Show(item);
            return;
        }
        var cat = GameManager.GameArea.Config.GetCatByToken(item);
        // The rarity's circle lies behind and the cat in front. If the reward is only possible,
        // the front layer stays empty, so the cat isn't revealed.
        _icon.Show(cat?.Rarity.CircleIcon.Load(), isCertain ? cat?.Icon.Load() : null);
    }

    private void SetContentActive(bool isActive)
    {
        _icon.Object.SetActive(isActive);
        _count.Object.SetActive(isActive);
    }
}
