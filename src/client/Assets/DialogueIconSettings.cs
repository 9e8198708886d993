using Moxa.Engine.Drawing;

namespace Game.Assets;

/// <summary>The portraits of the speakers that are not among the cats.</summary>
public sealed record DialogueIconSettings
{
    public Sprite? GiftBoxIcon { get; init; }
    public Sprite? EvilEyesIcon { get; init; }
}
