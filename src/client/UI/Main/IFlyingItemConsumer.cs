using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.Main;

/// <summary>Where rewards fly to. It holds an announced amount back, and shows it piece by piece as the icons land.</summary>
public interface IFlyingItemConsumer
{
    /// <summary>Shown by a flying icon that carries no item of its own.</summary>
    Sprite? ResourceSprite { get; }
    RectTransform LandTransform { get; }

    /// <summary>Whether items are shown enlarged for a moment before they fly here, because they are rare.</summary>
    bool EnlargesItems => false;

    /// <summary>An icon that carried this much has landed.</summary>
    void ConsumePartialAmount(long amount);

    /// <summary>This much is about to fly here. The inventory has it already.</summary>
    void PrepareAmount(long amount);

    void Animate(float dt);
}
