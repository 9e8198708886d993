using Game.Managers;
using Game.UI;
using Game.UI.Common;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Util;

namespace Game.Ads;

/// <summary>A cat offers a video ad. The popup shows the reward for watching.</summary>
[Popup(nameof(AdvertisementPopup), PopupPriority.Common, blockedByTutorial: false)]
public sealed class AdvertisementPopup : Popup
{
    /// <param name="HandleFinish">Called with the items that the player got, or with null when the video wasn't watched to its end.</param>
    public sealed record Content(AdsToken AdsToken, IAdsBooker AdsBooker, Sprite? Speaker, Action<IReadOnlyItemArray?>? HandleFinish);

    [SceneField] private Image _speakerImage = null!;
    [SceneField] private Image _rewardImage = null!;
    [SceneField] private Label _rewardAmount = null!;

    private Content _content = null!;

    public static async Task<AdvertisementPopup> Open(Content content, bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<AdvertisementPopup>(UIManager.Layers.Ui, force);
        popup._content = content;
        popup.Open();
        return popup;
    }

    public void HandleWatch() => Watch(_content).HandleErrors();

    protected override void OnOpen(bool isReopening)
    {
        _speakerImage.Show(_content.Speaker);
        var reward = _content.AdsToken.Reward?.GetGuarantee(GameManager.GameArea, RewardType.Daily).FirstOrDefault();
        _rewardImage.Show(reward?.Item?.Icon ?? default);
        _rewardAmount.Text = $"+{reward?.Amount ?? 0}";
    }

    private async Task Watch(Content content)
    {
        SimpleClose();
        content.HandleFinish.TryInvoke(await content.AdsBooker.ShowVideo(content.AdsToken));
    }
}
