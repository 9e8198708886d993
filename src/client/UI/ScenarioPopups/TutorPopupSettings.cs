using System.Numerics;
using Shared.Assets;
using Shared.Platform.Scenarios;

namespace Game.UI.ScenarioPopups;

/// <summary>What one speech bubble says, where it stands and how it ends.</summary>
/// <param name="ButtonText">The key of its button's text; empty when a click anywhere ends it; none when the player can't end it.</param>
/// <param name="Trigger">Ends the bubble when it ends.</param>
/// <param name="Radius">The gap between the target and the bubble.</param>
public readonly record struct TutorPopupSettings(
    TutorialPosition Anchor, TextParams ContentText, string? ButtonText, IScenarioStep? Trigger = null, Vector2 Offset = default,
    float Radius = 0);
