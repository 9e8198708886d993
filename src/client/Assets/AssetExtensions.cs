using Game.Managers;
using Moxa.Engine.Drawing;
using Shared.Assets;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Game.Assets;

/// <summary>Loads what the design data refers to.</summary>
public static class AssetExtensions
{
    private static AssetManager Assets => GameManager.Instance.Assets;

    /// <summary>Falls back to the asset named after the bundle, which serves everything in it without an asset of its own.</summary>
    public static object? Load(this AssetRef asset) => Assets.Load(asset.Path) ?? Assets.Load(asset.BundleId);
    public static T? Load<T>(this AssetRef asset) where T : class => Assets.Load<T>(asset.Path);
    public static async Task<object?> LoadAsync(this AssetRef asset) =>
        await Assets.LoadAsync(asset.Path) ?? await Assets.LoadAsync(asset.BundleId);
    public static Task<T?> LoadAsync<T>(this AssetRef asset) where T : class => Assets.LoadAsync<T>(asset.Path);

    public static Sprite? Load(this SpriteRef sprite) => Assets.Load<Sprite>(sprite.Path);
    public static Task<Sprite?> LoadAsync(this SpriteRef sprite) => Assets.LoadAsync<Sprite>(sprite.Path);

    /// <summary>The building as it looks now.</summary>
    public static SpriteRef GetPicture(this Building building) => building.Item.GetPicture(building.State.Level);

    /// <summary>The building as it looks at a level. Each later look has a picture named after its first level, such as "FishPond4".</summary>
    public static SpriteRef GetPicture(this BuildingItem item, int level)
    {
        for (; level > 1; level--)
            if (new SpriteRef(item.Icon.Path + level) is var look && look.Load() is not null) return look;
        return item.Icon;
    }
}
