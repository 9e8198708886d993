using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;
using Shared.GameArea.Quests;
using Util;

namespace Game.UI.Quests;

/// <summary>
/// One quest: the cat that asks, the task, the progress and the reward, with a button to go there or to claim the reward.
/// </summary>
public sealed class QuestPanel : UiPanel<QuestsPopup>, IContentSetup<Quest>
{
    /// <summary>If the row is narrower than this, the cat's picture is hidden to leave more room for the text.</summary>
    private const float LeastWidthWithGiver = 900;

    [SceneField] private LText _description = null!;
    [SceneField] private SceneObject _progress = null!, _done = null!, _giverFrame = null!;
    [SceneField] private Slider _bar = null!;
    [SceneField] private Label _counter = null!;
    [SceneField] private Button _claimButton = null!, _gotoButton = null!;
    [SceneField] private RewardsStatus _rewards = null!;
    [SceneField] private Image _giver = null!;
    [SceneField] private Sprite? _normalBackground = null, _completedBackground = null;
    [SceneField] private Color _normalColor = new(1, 0, 0), _completedColor = new(0, 1, 0);

    public Quest Quest { get; private set; } = null!;

    /// <summary>The preference that stores which cat asks. Its key is just the quest's name.</summary>
    private string GiverKey => Quest.Data.Name;

    public void Setup(Quest content)
    {
        Quest = content;
        var isCompleted = content.IsCompleted;
        _giver.Show(FindGiver()?.Icon ?? default);
        _description.SetTextParams(content.GetDescription());
        _description.SetColor(isCompleted ? _completedColor : _normalColor);
        _progress.SetActive(!isCompleted && content.Target > 1);
        _bar.Value = content.Progress;
        _counter.Text = $"{content.Value}/{content.Target}";
        Object.Get<Image>()!.Sprite = isCompleted ? _completedBackground : _normalBackground;
        _done.SetActive(isCompleted);
        _claimButton.Object.SetActive(isCompleted);
        _gotoButton.Object.SetActive(!isCompleted);
        _rewards.Setup(content.GetReward());
    }

    public void HandleClaimButtonClick()
    {
        // Read the key now, because after the claim this row shows another quest.
        var giverKey = GiverKey;
        if (!Popup.HandleClaimButton(Quest, _claimButton.Transform)) return;
        World.Preferences.Delete(giverKey);
        World.Preferences.Save();
    }

    public Task HandleGotoButtonClick() => Popup.HandleGotoButton(Quest);

    protected override void OnLateFrame(float seconds) => _giverFrame.SetActive(Rect.Size.X >= LeastWidthWithGiver);

    private CatData? FindGiver()
    {
        var cats = GameManager.GameArea.Cats.Select(cat => cat.Data).ToList();
        if (World.Preferences.Get(GiverKey) == "" && cats.Count > 0)
        {
            World.Preferences.Set(GiverKey, cats[Luck.Dice.Next(cats.Count)].Name);
            World.Preferences.Save();
        }
        return cats.Find(cat => cat.Name == World.Preferences.Get(GiverKey));
    }
}
