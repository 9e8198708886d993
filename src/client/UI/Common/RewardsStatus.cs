using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.Common;

/// <summary>A strip of rewards, one cell each.</summary>
public sealed class RewardsStatus : UiComponent
{
    public void Setup(IEnumerable<ItemAmount> rewards) => Object.Get<ItemsScrollView>()!.Setup<ItemAmount, RequestRewardItem>(rewards);
}
