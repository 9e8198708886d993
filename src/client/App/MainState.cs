using Game.Analytics;
using Game.Gameboard;
using Game.Managers;
using Game.UI;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.App;
using Shared.Platform.Execution;
using Shared.Platform.Messages;
using Shared.Platform.Scenarios;

namespace Game.App;

/// <summary>The game is played: its managers are up, the town stands, and the server hears of it twice a minute.</summary>
public sealed class MainState(World world, IAppEntry app, ITypedMessageDispatcher messageDispatcher, TimeSpan syncInterval) : IStateFactory<IState>
{
    public const string BootstrapScene = "Bootstrap";
    public const string GameScene = "GameManager";
    public const string MoxaScene = "Moxa";

    public async Task<IState> Enter()
    {
        var scene = await world.Scenes.Load(GameScene, additive: true);
        var root = scene.Roots.First(o => o.Name == GameScene);
        SceneSet.Move(root, world.Scenes.Find(BootstrapScene)!);
        world.Scenes.Unload(scene);

        LoadingScreen.Show(world, animate: false);
        var gameManager = root.Get<GameManager>()!;
        var processor = await gameManager.InitGame(app, messageDispatcher);
        await SetupScene(gameManager);
        AnalyticsTracker.Listen(processor.Context.Dispatcher);

        var (isLoaded, handleStart) = Scenario.CreateCallback();
        LoadingScreen.LoadingComplete(handleStart);
        await isLoaded;
        return States.Merge(processor, States.Schedule(processor.Sync, syncInterval, world.Clock));
    }

    private static async Task SetupScene(GameManager gameManager)
    {
        new PreviewInitializer(gameManager).Preload();
        await gameManager.UI.InitializeHudPanel();
        var scene = await gameManager.Scenes.LoadAsync(MoxaScene, loadAdditive: true, makeActive: true);
        var town = scene.FindObjectOfTypeInScene<GameAreaObject>(includeInactive: true)!;
        town.Setup(gameManager.Context.Player.GameArea);
        gameManager.Cameras.SetMainCamera(Camera.Main(gameManager.World));
        gameManager.SetGameAreaObject(town);
    }
}
