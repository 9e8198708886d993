using Moxa.Engine.Ui;

namespace Game.UI.TreasureHunting.ThHud;

public sealed class THSpiderSenseIndicator : UiComponent
{
    public enum GoalDistance { FarAway, Nearby, Close }
}
