using System.Numerics;
using Game.Sound;
using Game.UI.Common;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Util;

namespace Game.UI.CatsUi;

/// <summary>
/// Presents the new tokens of one cat: its card appears, its bar fills, and then the tokens fly into a book or the summon opens.
/// </summary>
public sealed class TokenItem : UiComponent
{
    /// <summary>
    /// The longest time in seconds that the tokens of one cat take, without the delays and flight times of <see cref="TokenPopup"/>.
    /// </summary>
    public const float OwnTime = ArriveTime + FillTime + RestTime + LongestStream + BookTime;

    private const float ArriveTime = 0.4f, FillTime = 0.5f, RestTime = 0.3f, BookTime = 0.3f, SummonTime = 0.7f;

    /// <summary>The longest time between the start of the first token and that of the last.</summary>
    private const float LongestStream = 0.6f;

    [SceneField] private CatopediaItem _catopediaItem = null!;
    [SceneField] private SceneObject _summonVfx = null!;
    [SceneField] private ClaimItem _claimTemplate = null!;
    [SceneField] private Slider _tokenProgress = null!;
    [SceneField] private Label _tokensCount = null!;
    [SceneField] private Label _gainedCount = null!;
    [SceneField] private ItemIcon _gainedIcon = null!;
    [SceneField] private TokenBook _bookAnimator = null!;

    /// <summary>The parent of the card, the bar and the number of new tokens, which appear together.</summary>
    [SceneField] private RectTransform _sheet = null!;

    private long _finishedCount;
    private bool _completesCat;

    public CatData CatData { get; private set; } = null!;
    public ItemAmount ItemAmount { get; private set; } = null!;
    public TokenPopup TokenPopup { get; private set; } = null!;

    /// <summary>Where the tokens fly to.</summary>
    public Vector3 FinishPoint => _bookAnimator.Transform.Position;

    private Tweens Tweens => World.Tweens;

    public void Setup(TokenPopup popup, CatData cat, ItemAmount amount)
    {
        (TokenPopup, CatData, ItemAmount) = (popup, cat, amount);
        var status = cat.GetCatStatusInfo();
        var (total, before) = (status.InventoryTokens, Math.Max(0, status.InventoryTokens - amount.Amount));
        _completesCat = !status.IsSummoned && total >= cat.Purchase.Amount;
        _bookAnimator.Object.SetActive(!_completesCat);
        _catopediaItem.Setup(status);
        _gainedIcon.Show(amount.Item);
        _gainedCount.Text = $"+{amount.Amount}";
        _tokensCount.Text = $"{before}/{total}";
        _tokenProgress.Max = status.IsSummoned ? total : cat.Purchase.Amount;
        _tokenProgress.Value = before;

        Play(SoundGeneralHolder.Instance?.CatTokenAdd);
        if (total == amount.Amount) Play(SoundGeneralHolder.Instance?.CatTokenNewCat);
        _sheet.LocalScale = new(0.4f);
        Tweens.Sequence()
            .Append(_sheet.ScaleTo(Vector3.One, Seconds(ArriveTime)).Ease(Ease.OutBack))
            .Call(UpdateCounters)
            .Wait(Seconds(FillTime + RestTime))
            .Call(FinishAnimations)
            .On(this);
    }

    public void UpdateCounters()
    {
        var start = _tokenProgress.Value;
        Tweens.Run(Fill, Seconds(FillTime)).Ease(Ease.InCubic).On(this)
            .OnComplete(() => _tokenProgress.Rect.PunchScale(new(0.15f), Seconds(RestTime)));

        void Fill(float part)
        {
            var count = start + ItemAmount.Amount * part;
            _tokenProgress.Value = count;
            _tokensCount.Text = $"{(long)count}/{(long)_tokenProgress.Max}";
        }
    }

    public void FinishAnimations()
    {
        var finish = Tweens.Sequence();
        finish.On(this);
        if (_completesCat)
        {
            _summonVfx.SetActive(true);
            finish.Append(_sheet.PunchScale(new(0.12f), SummonTime))
                .Call(() => TokenPopup.OpenCatView(CatData.GetCatStatusInfo()).HandleErrors());
            return;
        }
        _bookAnimator.Open(Seconds(BookTime));
        finish.Wait(Seconds(TokenPopup.DelayAfterBook));
        for (var i = 0; i < ItemAmount.Amount; i++)
        {
            var index = i;
            var delay = Luck.Between(TokenPopup.DelayTimeMin, TokenPopup.DelayTimeMax);
            finish.Call(() => SendToken(index));
            if (TokenPopup.DelayTimeMax > 0) finish.Wait(Seconds(Math.Min(delay, LongestStream / ItemAmount.Amount)));
        }
    }

    /// <summary>Called when a token has landed. After the last one the book closes, and the next cat follows.</summary>
    public void DestroySelf()
    {
        _bookAnimator.Catch();
        if (++_finishedCount == ItemAmount.Amount) _bookAnimator.Close(Seconds(BookTime), TokenPopup.ShowNextItem);
    }

    private float Seconds(float usual) => usual * TokenPopup.TimeScale;

    private void SendToken(int index)
    {
        var token = _claimTemplate.Object.Copy(TokenPopup.TokenContent.Object);
        token.SetActive(true);
        token.Transform.Position = _gainedIcon.Transform.Position;
        token.Get<ClaimItem>()!.Setup(this, index, DestroySelf);
    }

    private void Play(AudioClipGroup? sound) => SoundManager.Instance?.PlayClipGroup(sound, Transform);
}
