using Game.Analytics;
using Game.Gameboard;
using Game.Managers;
using Game.UI;
using Game.UI.CatsUi;
using Game.UI.Settings;
using Game.UI.Shop;
using Game.UI.TreasureHunting;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.App;
using Shared.Platform.Execution;
using Shared.Platform.Messages;
using Shared.Platform.Scenarios;

namespace Game.App;

/// <summary>The running game: it starts the managers, loads the town, and syncs with the server twice a minute.</summary>
public sealed class MainState(World world, IAppEntry app, ITypedMessageDispatcher messageDispatcher, TimeSpan syncInterval)
    : IStateFactory<IState>
{
    public const string BootstrapScene = "Bootstrap";
    public const string GameScene = "GameManager";
    public const string MoxaScene = "Moxa";

    /// <summary>Popups whose files take a frame or more to load. They are loaded behind the loading screen, where nobody notices.</summary>
    private static readonly Type[] _largePopups =
        [typeof(ShopPopup), typeof(CatViewPopup), typeof(CatopediaPopup), typeof(ThSelectTeamPopup), typeof(SettingsPopup)];

    public async Task<IState> Enter()
    {
        var scene = await world.Scenes.Load(GameScene, additive: true);
        var root = scene.Roots.First(o => o.Name == GameScene);
        // Keep the managers in the first scene, which stays loaded while other scenes come and go.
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
        foreach (var popup in _largePopups) await gameManager.UI.GetPopupAsync(UIManager.Layers.Ui, popup);
        var scene = await gameManager.Scenes.LoadAsync(MoxaScene, loadAdditive: true, makeActive: true);
        var town = scene.FindObjectOfTypeInScene<GameAreaObject>(includeInactive: true)!;
        town.Setup(gameManager.Context.Player.GameArea);
        gameManager.Cameras.SetMainCamera(Camera.Main(gameManager.World));
        gameManager.SetGameAreaObject(town);
        // Begin with the camera on the darkness that can be lifted next: its popup shows what the player still needs for that.
        if (town.GameArea.ExpansionManager.Current?.GetDarknessObject() is { } darkness)
            gameManager.Cameras.BringIntoSight(darkness.Object.GetInteractableTransform(out _).Position);
    }
}
