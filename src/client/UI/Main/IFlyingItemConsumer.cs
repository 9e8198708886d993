using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.Main;

/// <summary>
/// A target for flying rewards, such as a counter. Learns the amount when the icons take off, and shows it piece by piece as they land.
/// </summary>
public interface IFlyingItemConsumer
{
    /// <summary>Shown by a flying icon that carries no item of its own.</summary>
    Sprite? ResourceSprite { get; }
    RectTransform LandTransform { get; }

    /// <summary>Whether items are shown enlarged for a moment before they fly here, because they are rare.</summary>
    bool EnlargesItems => false;

    /// <summary>Called when an icon has landed, with the icon's share of the amount.</summary>
    void ConsumePartialAmount(long amount);

    /// <summary>
    /// Called with the whole amount when its icons take off. The inventory contains the amount already. A popup that holds a reward back
    /// also calls this, and calls it again with the negative amount when it lets the reward go.
    /// </summary>
    void PrepareAmount(long amount);

    void Animate(float dt);
}
