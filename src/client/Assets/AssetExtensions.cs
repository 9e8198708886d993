using Game.Managers;
using Moxa.Engine.Drawing;
using Shared.Assets;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Game.Assets;

/// <summary>Loads the assets that the design data refers to.</summary>
public static class AssetExtensions
{
    private static AssetManager Assets => GameManager.Instance.Assets;

    /// <summary>
    /// Loads the asset. If it doesn't exist, loads the asset with the bundle's name, which serves as a default for the whole bundle.
    /// </summary>
    public static object? Load(this AssetRef asset) => Assets.Load(asset.Path) ?? Assets.Load(asset.BundleId);
    public static T? Load<T>(this AssetRef asset) where T : class => Assets.Load<T>(asset.Path);
    public static async Task<object?> LoadAsync(this AssetRef asset) =>
        await Assets.LoadAsync(asset.Path) ?? await Assets.LoadAsync(asset.BundleId);
    public static Task<T?> LoadAsync<T>(this AssetRef asset) where T : class => Assets.LoadAsync<T>(asset.Path);

    public static Sprite? Load(this SpriteRef sprite) => Assets.Load<Sprite>(sprite.Path);
    public static Task<Sprite?> LoadAsync(this SpriteRef sprite) => Assets.LoadAsync<Sprite>(sprite.Path);

    /// <summary>The picture of the building at its current level.</summary>
    public static SpriteRef GetPicture(this Building building) => building.Item.GetPicture(building.State.Level);

    /// <summary>
    /// The picture of a building at a level. If the looks change at level 4, the picture from there on is called "FishPond4".
    /// </summary>
    public static SpriteRef GetPicture(this BuildingItem item, int level)
    {
        for (; level > 1; level--)
            if (new SpriteRef(item.Icon.Path + level) is var look && look.Load() is not null) return look;
        return item.Icon;
    }
}
