using System.Numerics;
using Shared.Assets;
using Shared.Platform.Scenarios;

namespace Game.UI.ScenarioPopups;

/// <summary>What one speech bubble says, where it stands and how it ends.</summary>
/// <param name="ButtonText">The key of the button's text. Empty: any click closes the bubble. Null: the player can't close it.</param>
/// <param name="Trigger">The bubble closes when this step ends.</param>
/// <param name="Radius">The gap between the target and the bubble.</param>
public readonly record struct TutorPopupSettings(
    TutorialPosition Anchor, TextParams ContentText, string? ButtonText, IScenarioStep? Trigger = null, Vector2 Offset = default,
    float Radius = 0);
