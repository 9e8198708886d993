/*
 * Draws a button from an IContent, which supplies the picture, its size, the countdown and the
 * action for a click, so that packs and the weekend event can share one kind of button. Setup must
 * run before the first click, because OpenScreen passes the click on to the content. The countdown
 * gets functions rather than values, and so reads the current time left whenever it calls them.
 */
using Game.Assets;
using Game.Managers;
using Game.UI.Common;
using Game.UI.Events;
using Game.UI.Shop;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameEvents.ThEvent;
using Shared.IAP;

namespace Game.UI.Main;

/// <summary>The button for an offer with a time limit: a pack of the day or the weekend event. Disappears when the time is over.</summary>
public sealed class EventButton : FeatureButton, IContentSetup<EventButton.IContent>, IIndexSetup
{
    [SceneField] private Image _eventImage = null!;

    /// <summary>The scale of the sprite, relative to the size that its content asks for.</summary>
    [SceneField] private float _spriteScale = 1;

    private IContent _content = null!;

    public interface IContent
    {
        CooldownView.Content CooldownContent { get; }
        Sprite? Sprite { get; }
        float SpriteSize { get; }

        /// <summary>Opens the screen of the pack or event.</summary>
        Task HandleClick();
    }

    /// <summary>
    /// Replaces the base rule, so this button reacts even while Popup.IsButtonsHidden is set.
    /// </summary>
    protected override bool CanOpen => true;

    public void Setup(IContent content)
    {
        _content = content;
        _eventImage.Show(content.Sprite);
        _eventImage.Rect.SetSize(new(content.SpriteSize * _spriteScale));
        Object.Get<CooldownView>()!.Setup(content.CooldownContent.SetZeroTimeHandler(Hide));
    }

    public void SetupName(string prefix, int index) { }

    protected override Task OpenScreen() => _content.HandleClick();

    public sealed class PackContent(IapItem item) : IContent
    {
        private readonly ActivePack _pack = new(item.Model);

        public bool IsOnOffer => _pack.IsOnOffer;

        public CooldownView.Content CooldownContent =>
            new CooldownView.Content().SetTimeFunction(GetRemainingTime).SetProgressFunction(GetProgress);

        public Sprite? Sprite => item.Model.GetToken().Item!.Icon.Load();
        public float SpriteSize => 210;

        public Task HandleClick() => StarterPackPopup.TryOpen(item, force: true);

        /// <summary>
        /// A pack that is no longer on offer reports zero, even if the PurchaseManager still has
        /// time left.
        /// </summary>
        private TimeSpan GetRemainingTime() => _pack.IsOnOffer ? GameManager.GameArea.PurchaseManager.RemainingTime : TimeSpan.Zero;
        /// <summary>
        /// Progress is measured against one day: with 18 hours left it is 1 - 0.75 = 0.25, and at
        /// zero it is 1.
        /// </summary>
        private float GetProgress() => 1 - (float)GetRemainingTime().TotalDays;
    }

    public sealed class ThEventContent : IContent
    {
        public CooldownView.Content CooldownContent =>
            new CooldownView.Content().SetTimeFunction(() => Event.RemainingTime).SetProgressFunction(() => Event.TimeProgress);

        /// <summary>
        /// Shows the last chest in the list, or no sprite if the list is empty.
        /// </summary>
        public Sprite? Sprite => Event.GetChestInfos().LastOrDefault()?.Chest.Icon.Load();
        public float SpriteSize => 170;

        private static ThEventManager Event => GameManager.GameArea.ThEventManager;

        public Task HandleClick() => ThEventPopup.TryOpen(false, force: true);
    }
}
