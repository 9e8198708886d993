/*
 * Collects a star rating and sends the player on by its height. Every opening starts without a
 * rating, a star click sets one through SetRating, and both OnContinueClick and OnFeedbackClick
 * stop at CheckRating until there is one. The written feedback is a second state of the same
 * popup, which OnWriteClick switches on.
 */
using Game.App;
using Game.Assets;
using Game.Integrations;
using Game.Managers;
using Game.UI.Bubbles;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.Player.Feedback;

namespace Game.UI.Settings;

/// <summary>Asks for one to five stars. Few lead to the support desk, many to the store.</summary>
[Popup(nameof(RateUsPopup), PopupPriority.Low, blockedByTutorial: true)]
public sealed class RateUsPopup : Popup
{
    [SceneField] private SceneObject _defaultState = null!, _feedbackState = null!;
    [SceneField] private InputField _inputField = null!;

    /// <summary>The highlight of each star is the first child of the star's parent.</summary>
    [SceneField] private List<Button> _stars = [];

    /// <summary>The highest rating that counts as low.</summary>
    [SceneField] private int _minStarCount = 3;

    /// <summary>
    /// 0 means that no star is chosen yet; otherwise the number of the chosen star, counted from 1.
    /// </summary>
    private int _rating;

    public static async Task<RateUsPopup> TryOpen(bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<RateUsPopup>(UIManager.Layers.Ui, force);
        popup.Open();
        return popup;
    }

    public static void TryOpenVoid(bool force) => _ = TryOpen(force).HandleErrors();

    public override void DebugOpen()
    {
        Open();
        SetRating(4);
    }

    public void OnStarClick(Button star)
    {
        // The list counts from 0, so the third star gives 3. A button that isn't in the list gives
        // -1 + 1 = 0, which is no rating.
        SetRating(_stars.IndexOf(star) + 1);
        star.Transform.PunchScale(new(0.25f, 0.25f, 0), seconds: 0.3f);
    }

    public async Task OnContinueClick()
    {
        if (!CheckRating()) return;
        // With a limit of 3, ratings 1 to 3 are low, and 4 and 5 are not. A low rating sends no
        // update on this path; OnFeedbackClick sends one for any rating.
        var isLow = _rating <= _minStarCount;
        if (!isLow) GameManager.Instance.StateProcessor.Update(new GameRating.Update(_rating, ""));
        await Close();
        if (isLow) SupportDesk.Instance?.OpenConversation();
        else WebAddresses.Show(World, WebAddresses.Of(World).StorePage, "ui.rateus.thanks.header", "ui.rateus.thanks");
    }

    public void OnWriteClick()
    {
        ShowFeedback(true);
        World.Pointers.Select(_inputField.Object);
    }

    public void OnFeedbackClick()
    {
        if (!CheckRating()) return;
        GameManager.Instance.StateProcessor.Update(new GameRating.Update(_rating, _inputField.Text));
        Close();
    }

    public void OnLaterClick() => Close();

    protected override void OnOpen(bool isReopening)
    {
        _inputField.Text = "";
        ShowFeedback(false);
        SetRating(0);
    }

    private void ShowFeedback(bool isShown)
    {
        _defaultState.SetActive(!isShown);
        _feedbackState.SetActive(isShown);
    }

    private void SetRating(int rating)
    {
        _rating = rating;
        foreach (var (index, star) in _stars.Index())
        {
            var image = star.Object.Get<Image>()!;
            var isSelected = index < rating;
            (image.Material, image.Color) = (UiSettings.GetGrayscaleMaterial(!isSelected), Color.White.WithAlpha(isSelected ? 1 : 0.45f));
            // Only the last selected star gets the highlight: a rating of 4 colours indexes 0 to 3
            // but highlights index 3 alone, and 0 highlights none.
            star.Transform.Parent!.Children[0].Object.SetActive(index + 1 == rating);
        }
    }

    private bool CheckRating()
    {
        if (_rating == 0) FlyingTextPopup.OpenPopup(TextParams.Format("ui.rateus.select.star"));
        return _rating > 0;
    }
}
