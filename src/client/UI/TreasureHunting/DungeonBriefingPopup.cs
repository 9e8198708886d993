/*
 * Presents the dungeon's current token and best result, and leads on to the choice of a team.
 * Opening starts a countdown that calls SetupInfo again when it reaches zero, so an open popup
 * moves on to the next token by itself.
 */
using Game.Managers;
using Game.UI.Common;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.TreasureHunting;

/// <summary>The cat of the week: how many of its tokens the dungeon has brought, the best run, and the time until the next cat.</summary>
[Popup(nameof(DungeonBriefingPopup), PopupPriority.Common, blockedByTutorial: false)]
public sealed class DungeonBriefingPopup : Popup
{
    [SceneField] private CooldownView _cooldownView = null!;
    [SceneField] private ResourceView _tokensView = null!;
    [SceneField] private Label _bestDungeonResultLabel = null!;

    public static async Task<DungeonBriefingPopup> TryOpen(bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<DungeonBriefingPopup>(UIManager.Layers.Ui, force);
        popup.Open();
        return popup;
    }

    public static void TryOpenVoid(bool force) => _ = TryOpen(force).HandleErrors();

    public override void DebugOpen() => Open();

    public async Task HandleRecruitTeam()
    {
        await Close();
        await ThSelectTeamPopup.TryOpen(GameManager.GameArea.ThDungeon, force: true);
    }

    protected override void OnOpen(bool isReopening)
    {
        var dungeon = GameManager.GameArea.ThDungeon;
        // The function reads the remaining time anew at each call, so the countdown can follow the
        // next period after a change of token.
        _cooldownView.Setup(new CooldownView.Content().SetTimeFunction(() => dungeon.NextTokenRemainingTime).SetZeroTimeHandler(SetupInfo));
        SetupInfo();
    }

    private void SetupInfo()
    {
        var dungeon = GameManager.GameArea.ThDungeon;
        // Without a current token amount, the view keeps what it showed before.
        if (dungeon.CurrentTokenAmount is { } tokens) _tokensView.Setup(new ResourceView.Content(tokens));
        _bestDungeonResultLabel.Text = $"{dungeon.BestDungeonResultForToken}";
    }
}
