using Game.Managers;
using Game.UI;
using Moxa.Engine;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Actors;

/// <summary>Gives the scripts access to the game.</summary>
public static partial class ScenarioExtensions
{
    public const string UiManagerSlot = "_ui_manager";

    public static void Setup(this IScenarioContext context, GameManager gameManager) =>
        context.Storage.SetValue(UiManagerSlot, gameManager.UI);

    public static UIManager GetUiManager(this IScenarioContext context) => context.GetValue<UIManager>(UiManagerSlot);

    /// <summary>Whether no popup covers the actor, except the one that the actor belongs to.</summary>
    public static bool IsUncovered(this IScenarioContext context, string actor) =>
        context.GetUiManager().FindCover() is not { } cover || context.GetValueOrDefault<SceneObject>(actor)?.InParents<Popup>() == cover;
}
