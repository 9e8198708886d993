using System.Numerics;
using Game.Assets;
using Game.Managers;
using Game.TreasureHunting;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Items;

namespace Game.UI.TreasureHunting.ThHud;

/// <summary>
/// Counts the parts of one target that the player has to find. A part counts when its icon has landed here, not when it is dug up.
/// </summary>
public sealed class GoalView : UiComponent, IContentSetup<ThTarget>, IIndexSetup, IFlyingItemConsumer
{
    [SceneField] private Image _goalsImage = null!;
    [SceneField] private Label _goalCounter = null!;
    [SceneField] private SceneObject _goalsDone = null!;

    /// <summary>The coloured background of the picture, which fills up as parts are found.</summary>
    [SceneField] private Image _light = null!;

    private ThTarget _target = null!;
    private TextParams _description;
    private long _itemsFound;
    private Tween? _hop;

    public Sprite? ResourceSprite => _goalsImage.Sprite;
    public RectTransform LandTransform => _goalsImage.Rect;

    /// <summary>
    /// Whether found parts are enlarged before they fly here. Not in a dungeon, whose door and chests can be seen on the board anyway.
    /// </summary>
    public bool EnlargesItems => !GameManager.Instance.TreasureHuntingGame.DataProvider.IsDungeonMode;

    public void Setup(ThTarget content)
    {
        (_target, _itemsFound) = (content, content.Found);
        _description = TextParams.Format(content.Item.DescriptionID.Key, "value", content.Count);
        _goalsImage.Sprite = content.Item.Icon.Load();
        Refresh();
    }

    // Keeps the template's name, because the story finds the goal by that name.
    public void SetupName(string prefix, int index) => Object.Name = prefix;

    public bool IsConsumerFor(Item item) => _target.Item == item;

    public void ShowTooltip()
    {
        if (_description.IsEmpty) return;
        // Placed beside the goals, because the tooltip would otherwise hide their counts.
        HudPanel.ShowTooltip(new TooltipContent().SetWidth(400).AddMessage(_description)
            .SetPreferablePosition(PreferablePosition.Right).KeepClear(Object.Parent!));
    }

    public void PrepareAmount(long amount) { }
    public void Animate(float dt) { }

    public void ConsumePartialAmount(long amount)
    {
        _itemsFound += amount;
        Refresh();
        _hop?.Kill(complete: true);
        _hop = _goalsImage.Transform.PunchScale(new Vector3(0.5f), 0.5f);
    }

    private void Refresh()
    {
        var isDone = _itemsFound == _target.Count;
        _goalsDone.SetActive(isDone);
        _goalCounter.Object.SetActive(!isDone);
        _goalCounter.Text = $"{_itemsFound}/{_target.Count}";
        _light.Fill = (float)_itemsFound / _target.Count;
    }
}
