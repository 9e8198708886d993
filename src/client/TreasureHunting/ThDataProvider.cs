using Game.Assets;
using Game.Gameboard;
using Game.Managers;
using Game.Rendering;
using Game.TreasureHunting.Decoration;
using Game.UI.TreasureHunting;
using Moxa.Engine.Drawing;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.TreasureHunting;
using Shared.TreasureHunting.Boards;
using Shared.Utilities;

namespace Game.TreasureHunting;

public enum ThGameMode { Generic = 0, Dungeon = 1 }

/// <summary>The data of the current hunt or dungeon room, as its start command has delivered it.</summary>
public sealed class ThDataProvider
{
    private Cat[] _cats = [];

    public ThGameMode Mode { get; private set; }

    /// <summary>Set from the start command until the finish command.</summary>
    public Map Map { get; private set; } = null!;

    /// <summary>Whether the player wants to go on to the next room of the dungeon.</summary>
    public bool RunNextDungeon { get; set; }

    /// <summary>Whether the player has been told that this game is won.</summary>
    public bool TargetGoalShown { get; set; }

    /// <summary>The lighting of this dungeon room. Null for a hunt.</summary>
    public RenderSettings? RenderSetting { get; private set; }

    public bool IsDungeonMode => Mode == ThGameMode.Dungeon;
    public bool IsGenericMode => Mode == ThGameMode.Generic;
    public TreasureHuntingGameSettings Settings =>
        IsDungeonMode ? GameManager.GameSettings.DungeonSettings : GameManager.GameSettings.ThSettings;

    public ThEnergyPopup.Mode EnergyPopupMode => IsDungeonMode ? ThEnergyPopup.Mode.Dungeon : ThEnergyPopup.Mode.TreasureHunting;

    public IReadOnlyList<Cat> Cats => _cats;
    public IEnumerable<CatData> CatModels => _cats.Select(cat => cat.Data);
    public IEnumerable<Skill> CatSkills => _cats.SelectMany(cat => cat.Skills.GetUnlockedSkills());
    public CatData? RandomCat => _cats.RandomOrDefault()?.Data;
    public Sprite? SpeakerSprite => RandomCat?.Icon.Load();

    /// <summary>Whether there is a team, and all its cats have left the town.</summary>
    public bool CanStartGame => _cats.Length > 0 && !Array.Exists(_cats, static cat => cat.GetObject() is { Object.ActiveSelf: true });

    public long MaxEnergyAtStart => IsDungeonMode ? Dungeon.Config.Energy : _cats.Sum(cat => cat.Energy.Total);
    public long EnergyAtStart => IsDungeonMode ? Dungeon.Energy : _cats.Sum(cat => cat.Energy.Value);

    /// <summary>The items from the earlier rooms of a dungeon run. Null for a hunt.</summary>
    public IEnumerable<ItemAmount>? InitialBackpackItems => IsDungeonMode ? Dungeon.GatheredResources : null;

    /// <summary>The number of this room in its run, or of this hunt. Both count from 1, and lost hunts don't count.</summary>
    public int GamesPlayed => (IsDungeonMode ? Dungeon.DungeonResult : GameManager.GameArea.TreasureHunting.GamesPlayed) + 1;

    private static ThDungeonManager Dungeon => GameManager.GameArea.ThDungeon;

    public void Set(ThGameMode mode, Map map, IEnumerable<Cat> cats) => (Mode, Map, _cats) = (mode, map, [.. cats]);

    public void Clear()
    {
        Set(ThGameMode.Generic, null!, []);
        RunNextDungeon = TargetGoalShown = false;
    }

    public Decorator GetDecorator(TileMap tileMap) => IsDungeonMode ? new DungeonDecorator(tileMap, this) : new ThDecorator(tileMap, this);

    public void SetRandomRenderSettings()
    {
        RenderSetting = Settings.RenderSettings.RandomOrDefault();
        if (RenderSetting is null) return;
        RenderSetting.ResetOverrideLight();
        ShaderManager.Find(GameManager.Instance.World)?.OverrideRenderSettings = RenderSetting;
    }

    public void RestoreRenderSettings()
    {
        ShaderManager.Find(GameManager.Instance.World)?.OverrideRenderSettings = null;
        RenderSetting?.ResetOverrideLight();
        RenderSetting = null;
    }
}
