using Game.Managers;
using Game.UI.Common;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.GameArea.Items;

namespace Game.UI.CatsUi;

/// <summary>
/// Presents the tokens that have arrived, cat by cat, and opens the summon when they complete a cat. The player can't close it, so
/// it is short: however many tokens and cats there are, it ends within <see cref="LongestTime"/>.
/// </summary>
[Popup(nameof(TokenPopup), PopupPriority.Urgent, false, IsNeverDropped = true)]
public sealed class TokenPopup : Popup
{
    private const float LongestTime = 4.3f;
    private const float LightsDownTime = 0.25f;

    /// <summary>The summon may have to wait in the queue of popups, but the screen must not stay dark for longer than this.</summary>
    private static readonly TimeSpan _longestDark = TimeSpan.FromSeconds(1.5);

    [SceneField] private TokenItem _itemTemplate = null!;

    private readonly Queue<ItemAmount> _tokens = [];

    [SceneField] public RectTransform TokenContent { get; private set; } = null!;

    // Times are in seconds, and the heights of jumps in canvas units.
    [SceneField] public float DelayAfterBook { get; private set; } = 0.5f;
    [SceneField] public float DelayTimeMin { get; private set; } = 0.5f;
    [SceneField] public float DelayTimeMax { get; private set; } = 1;
    [SceneField] public float FlyTimeMin { get; private set; } = 0.5f;
    [SceneField] public float FlyTimeMax { get; private set; } = 1.5f;
    [SceneField] public int JumpCount { get; private set; } = 1;
    [SceneField] public float JumpPowerMin { get; private set; } = 1;
    [SceneField] public float JumpPowerMax { get; private set; } = 10;
    [SceneField] public float StartScale { get; private set; } = 0.5f;
    [SceneField] public float MiddleScale { get; private set; } = 0.5f;
    [SceneField] public float FinishScale { get; private set; } = 0.5f;

    /// <summary>A token reaches its <see cref="MiddleScale"/> after this percentage of its flight.</summary>
    [SceneField] public int StartScaleTime { get; private set; } = 30;

    /// <summary>The factor for all times. Below 1 when there are tokens of many cats.</summary>
    public float TimeScale { get; private set; } = 1;

    public static void TryOpen(IEnumerable<ItemAmount> tokens)
    {
        Show([.. tokens]).HandleErrors();

        static async Task Show(ItemAmount[] tokens)
        {
            var ui = GameManager.Instance.UI;
            // Don't force this request while another forced one waits, such as that for PickWarehousePopup: the other would be discarded.
            var popup = await ui.AddPopup<TokenPopup>(UIManager.Layers.Ui, force: !ui.Queue.HasForced);
            popup._tokens.Clear();
            foreach (var token in tokens.Where(IsCatToken)) popup._tokens.Enqueue(token);
            popup.Open();
        }
    }

    public override void OnBackButton() { }

    public void ShowNextItem()
    {
        if (!_tokens.TryDequeue(out var gained))
        {
            SimpleClose();
            return;
        }
        TokenContent.DestroyAllChildren();
        var item = _itemTemplate.Object.Copy(TokenContent.Object);
        item.Name = nameof(TokenItem);
        item.SetActive(true);
        item.Get<TokenItem>()!.Setup(this, GameManager.GameArea.GetCatModel(gained.Item!)!, gained);
    }

    /// <summary>Opens the summon of a cat. Tokens that are still queued aren't presented, but the player has them all the same.</summary>
    public async Task OpenCatView(CatStatus.Content catStatus)
    {
        // Fade to black, so that the town doesn't flash up before the summon opens. Without a free bed, there is a dialog and no summon.
        var isSummon = catStatus.Model!.HasFreeBed();
        if (isSummon) await HudPanel.FadeIn(LightsDownTime);
        await Close();
        var card = CatViewPopup.TryToOpen(catStatus);
        if (!isSummon) return;
        await Task.WhenAny(card, Task.Delay(_longestDark, World.Clock));
        await HudPanel.FadeOut();
    }

    protected override void OnOpen(bool isReopening)
    {
        var timeForOne = TokenItem.OwnTime + DelayAfterBook + FlyTimeMax;
        TimeScale = Math.Min(1, LongestTime / (Math.Max(1, _tokens.Count) * timeForOne));
        ShowNextItem();
    }

    protected override void OnClosed()
    {
        base.OnClosed();
        TokenContent.DestroyAllChildren();
    }

    private static bool IsCatToken(ItemAmount gained) =>
        gained is { Amount: > 0, Item: { } item } && GameManager.GameArea.GetCatModel(item) is not null;
}
