using Moxa.Engine.Drawing;
using Moxa.Engine.Loading;

namespace Game.Assets;

/// <summary>
/// The pictures, colours and effects that screens use for things that have only a name in the rules, such as a cat's rarity.
/// </summary>
public sealed record UiSettings : ISettings
{
    private static readonly Lazy<Material> _grayscaleMaterial = new(() => new(Shader.Find("Ui/Gray")));

    /// <summary>The template for the layers that contain the popups.</summary>
    public required Template Layer { get; init; }

    public CatRaritySettings CatRaritySettings { get; init; } = new();
    public CatSkillSettings CatSkillSettings { get; init; } = new();
    public CatMoodSettings CatMoodSettings { get; init; } = new();
    public SummonSettings SummonSettings { get; init; } = new();
    public DialogueIconSettings DialogueIconSettings { get; init; } = new();
    public HudSettings HudSettings { get; init; } = new();
    public PanelsSettings PanelsSettings { get; init; } = new();
    public BuildingActionButtonsPopupSettings BuildingActionButtonsSettings { get; init; } = new();
    public BuildingPointerIndicatorSettings PointerIndicatorSettings { get; init; } = new();
    public FxSettingsUI FxSettings { get; init; } = new();

    /// <summary>The material for pictures of things that the player can't have yet; null for all others.</summary>
    public static Material? GetGrayscaleMaterial(bool grayscale) => grayscale ? _grayscaleMaterial.Value : null;
}

public sealed record FxSettingsUI
{
    /// <summary>The effect at a place where something was found.</summary>
    public Template? FindFX { get; init; }

    /// <summary>The effect when an expansion is unlocked and its darkness disappears.</summary>
    public Template? DarknessLiftFX { get; init; }
}
