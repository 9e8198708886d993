/*
 * Runs one popup in two forms, chosen by _showStartInfo, which has to be set before Open because
 * OnOpen picks the view and its texts by it. OnOpen then locks the popup and starts a wait. When
 * the wait ends, AllowSkip unlocks it and lets the hint pulse, and HandleSkip fades the content
 * out and closes the popup. _labelAnimation holds first the wait and then the pulse, so killing it
 * stops whichever is running.
 */
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.TreasureHunting;

/// <summary>The splash before each room of the dungeon, and the one after the run. A tap dismisses it, after a short wait.</summary>
[Popup(nameof(DungeonInfoPopup))]
public sealed class DungeonInfoPopup : Popup
{
    private const float HideTime = 0.5f, PulseTime = 0.5f, PaleAlpha = 0.3f;

    [SceneField] private SceneObject _startView = null!;
    [SceneField] private Label _dungeonCounterLabel = null!;
    [SceneField] private Label _levelLabel = null!;
    [SceneField] private LText _goldChestHintLabel = null!;
    [SceneField] private SceneObject _goldChestEffect = null!;
    [SceneField] private Color _fontColor = Color.White;
    [SceneField] private Color _underlayColor = Color.Parse("#6F6F6F");
    [SceneField] private Color _fontGoldColor = Color.Parse("#FFEB04");
    [SceneField] private Color _underlayGoldColor = Color.Parse("#F18E00");

    [SceneField] private SceneObject _finishView = null!;
    [SceneField] private Label _dungeonResultLabel = null!;
    [SceneField] private ResourceView _tokensView = null!;

    [SceneField] private CanvasGroup _content = null!;
    [SceneField] private LText _tapToContinue = null!;
    [SceneField] private float _firstRunCooldown = 5;
    [SceneField] private float _nextRunCooldown = 1;

    /// <summary>
    /// The two flags are separate, so the first finish screen still gets the long wait after
    /// several start screens. They last as long as this popup object.
    /// </summary>
    private bool _isFirstStartRun = true;
    private bool _isFirstFinishRun = true;
    private bool _isSkipable;
    private bool _showStartInfo;
    private Tween? _labelAnimation;

    public static Task<DungeonInfoPopup> TryOpenForStart() => TryOpen(showStartInfo: true);
    public static Task<DungeonInfoPopup> TryOpenForFinish() => TryOpen(showStartInfo: false);

    public override void DebugOpen()
    {
        _showStartInfo = true;
        Open();
    }

    /// <summary>
    /// Taps during the wait are ignored. Clearing _isSkipable at once keeps a second tap from
    /// starting another fade and another close.
    /// </summary>
    public void HandleSkip()
    {
        if (!_isSkipable) return;
        _isSkipable = false;
        if (_showStartInfo) _isFirstStartRun = false;
        else _isFirstFinishRun = false;
        World.Tweens.Run(progress => _content.Alpha = 1 - progress, HideTime).On(this).OnComplete(SimpleClose);
    }

    /// <summary>
    /// Left empty so that the back button can't bypass the wait.
    /// </summary>
    public override void OnBackButton() { }

    protected override void OnOpen(bool isReopening)
    {
        // HandleSkip leaves the alpha at 0, so a reopened popup would be invisible without this.
        _content.Alpha = 1;
        _startView.SetActive(_showStartInfo);
        _finishView.SetActive(!_showStartInfo);
        if (_showStartInfo) SetupForStart();
        else SetupForFinish();
        SetupTapToContinue();
    }

    /// <summary>
    /// The pulse repeats without end, so it has to be stopped here.
    /// </summary>
    protected override void OnDisabled() => _labelAnimation?.Kill();

    private static async Task<DungeonInfoPopup> TryOpen(bool showStartInfo)
    {
        var popup = await GameManager.Instance.UI.AddPopup<DungeonInfoPopup>(UIManager.Layers.Treasure);
        popup._showStartInfo = showStartInfo;
        popup.Open();
        return popup;
    }

    private void SetupForStart()
    {
        var dungeon = GameManager.GameArea.ThDungeon;
        // Zero means that the coming room has the gold chest, which selects the gold colours, the
        // other hint and the effect.
        var levelsToGold = dungeon.GetLevelsToNextGoldChest();
        var hasGoldChest = levelsToGold == 0;
        SetTextColor(_levelLabel, hasGoldChest);
        SetTextColor(_dungeonCounterLabel, hasGoldChest);
        // The result doesn't count the coming room yet: with a result of 4, the start screen says
        // 5. The finish screen shows the result as it is.
        _dungeonCounterLabel.Text = $"{dungeon.DungeonResult + 1}";
        var hint = hasGoldChest ? "dungeon.startScreen_2.descr" : "dungeon.startScreen_1.descr";
        _goldChestHintLabel.SetTextParams(TextParams.Format(hint, "0", levelsToGold));
        _goldChestEffect.SetActive(hasGoldChest);
    }

    private void SetTextColor(Label text, bool hasGoldChest) =>
        (text.Color, text.UnderlayColor) = hasGoldChest ? (_fontGoldColor, _underlayGoldColor) : (_fontColor, _underlayColor);

    private void SetupForFinish()
    {
        _dungeonResultLabel.Text = $"{GameManager.GameArea.ThDungeon.DungeonResult}";
        _tokensView.Setup(new ResourceView.Content(GameManager.Instance.TreasureHuntingGame.Backpack.GetTokensForDungeon()));
    }

    private void SetupTapToContinue()
    {
        _isSkipable = false;
        var isFirst = _showStartInfo ? _isFirstStartRun : _isFirstFinishRun;
        _tapToContinue.ChangeTextId(isFirst ? "dungeon.tap_1" : "dungeon.tap_2");
        SetHintAlpha(0);
        _labelAnimation?.Kill();
        // This sequence has no steps but the wait: by default 5 seconds the first time and 1
        // second later. The hint stays at alpha 0 until then.
        _labelAnimation = World.Tweens.Sequence().Wait(isFirst ? _firstRunCooldown : _nextRunCooldown).On(this).OnComplete(AllowSkip);
    }

    private void AllowSkip()
    {
        _isSkipable = true;
        // The alpha goes from 0.3 to 1 and back, half a second each way, so one pulse takes a
        // second.
        _labelAnimation = World.Tweens.Sequence().Append(FadeHint(PaleAlpha, 1)).Append(FadeHint(1, PaleAlpha)).Repeat().On(this);
    }

    private Tween FadeHint(float from, float to) => World.Tweens.Run(progress => SetHintAlpha(float.Lerp(from, to, progress)), PulseTime);

    /// <summary>
    /// Only the alpha changes, and the text keeps its own colour.
    /// </summary>
    private void SetHintAlpha(float alpha) => _tapToContinue.SetColor(_tapToContinue.Script!.Color.WithAlpha(alpha));
}
