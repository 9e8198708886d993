using Game.Managers;
using Game.UI;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Actors;

/// <summary>Gives the scripts access to the game.</summary>
public static partial class ScenarioExtensions
{
    public const string UiManagerSlot = "_ui_manager";

    public static void Setup(this IScenarioContext context, GameManager gameManager) =>
        context.Storage.SetValue(UiManagerSlot, gameManager.UI);

    public static UIManager GetUiManager(this IScenarioContext context) => context.GetValue<UIManager>(UiManagerSlot);
}
