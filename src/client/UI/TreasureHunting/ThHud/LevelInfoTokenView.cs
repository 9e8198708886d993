/*
 * Shows the old token count while icons are in flight, and reads the new one from the backpack
 * when the announced amount has landed.
 */
using Game.Managers;
using Game.UI.Common;
using Game.UI.Main;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.TreasureHunting.ThHud;

/// <summary>Counts the tokens of the week that a dungeon run has brought.</summary>
public sealed class LevelInfoTokenView : ResourceView, IFlyingItemConsumer
{
    private long _flyingAmount;

    public Sprite? ResourceSprite => Info?.ResourceSprite;
    public RectTransform LandTransform => Rect;

    public void Setup() => Setup(new Content(GameManager.Instance.TreasureHuntingGame.Backpack.GetTokensForDungeon()));

    public void PrepareAmount(long amount) => _flyingAmount = amount;
    public void Animate(float dt) { }

    public void ConsumePartialAmount(long amount)
    {
        // With 5 announced, landings of 2 and 3 leave 3 and then 0, so only the second reloads the
        // count. A surplus is clamped to 0.
        _flyingAmount = Math.Max(0, _flyingAmount - amount);
        if (_flyingAmount == 0) Setup();
    }
}
