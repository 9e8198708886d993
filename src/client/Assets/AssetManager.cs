using Game.Managers;
using Game.Rendering;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Loading;
using Moxa.Engine.Ui.Text;

namespace Game.Assets;

/// <summary>
/// Loads an asset by its path: a picture, a sound, a font, or a template to copy. Looks in the reference table first, and then in the
/// requested bundle or, if there is no such bundle, in the game's own content.
/// </summary>
public sealed class AssetManager(GameManager gameManager) : ManagerBase
{
    private readonly World _world = gameManager.World;
    private readonly AssetReferencesAsset? _assetReferences =
        gameManager.World.Resources.Load<AssetReferencesAsset>(gameManager.Settings.AssetReferencesPath);
    private readonly Dictionary<string, SceneObject?> _templates = new(StringComparer.OrdinalIgnoreCase);
    private AssetBundleManager? _assetBundles;
    private SceneObject? _templatesRoot;

    public static bool UseNormalMap => SetQualitySettings.Instance?.IsBumpEnabled == true;

    public object? Load(string? path, Type? assetType = null) => Load(path, null, assetType);

    /// <param name="bundleId">If this bundle exists, the game's own content isn't searched.</param>
    public object? Load(string? path, string? bundleId, Type? assetType)
    {
        if (string.IsNullOrEmpty(path)) return null;
        if (FindReference(path) is { } referred) return referred;
        if (!string.IsNullOrEmpty(bundleId) && _assetBundles?.GetAssetBundle(bundleId) is { } bundle) return bundle.Load(path, assetType);
        try { return LoadResource(path, assetType); }
        catch (Exception e) { throw new InvalidOperationException($"Could not load resource: {path}", e); }
    }

    public T? Load<T>(string? path, string? bundleId = null) where T : class => Load(path, bundleId, typeof(T)) switch
    {
        null => null,
        T asset => asset,
        var other => throw new InvalidCastException($"Failed to cast asset \"{path}\" from {other.GetType().Name} to {typeof(T).Name}."),
    };

    /// <summary>
    /// Loads an asset. If its type is given and isn't a picture, font or template, the file is first read in the background. Bundles are
    /// never searched.
    /// </summary>
    public async Task<object?> LoadAsync(string? path, Type? assetType = null)
    {
        if (string.IsNullOrEmpty(path)) return null;
        if (FindReference(path) is { } referred) return referred;
        if (IsFile(assetType)) return await _world.Resources.LoadAsync(path, assetType!);
        await Task.Yield();
        return LoadResource(path, assetType);
    }

    public async Task<T?> LoadAsync<T>(string? path, string? bundleId = null) where T : class =>
        await LoadAsync(path, bundleId, typeof(T)) switch
        {
            null => null,
            T asset => asset,
            var other => throw new InvalidCastException($"Failed to cast asset '{path}' from {other.GetType().Name} to {typeof(T).Name}."),
        };

    /// <inheritdoc cref="LoadAsync(string, Type)"/>
    public Task<object?> LoadAsync(string? path, string? bundleId, Type? assetType) => LoadAsync(path, assetType);

    /// <summary>Unloads an asset. The next request loads it again.</summary>
    public void Unload(object asset) => _world.Resources.Unload(asset);

    protected override void OnInitialize()
    {
        _assetBundles = new(_world.Resources);
        _assetBundles.LoadAssetBundle(AssetBundleManager.TexturesBundleId);
        if (UseNormalMap) _assetBundles.LoadAssetBundle(AssetBundleManager.NormalMapBundleId);
    }

    protected override void OnRelease()
    {
        _assetBundles?.Shutdown();
        _assetBundles = null;
        _templatesRoot?.Destroy();
    }

    private static bool IsFile(Type? type) =>
        type is not null && type != typeof(Sprite) && type != typeof(Font) && type != typeof(SceneObject);

    private object? FindReference(string path) => _assetReferences?.TryGetAsset(path, out var asset) == true ? asset : null;

    private object? LoadResource(string path, Type? type)
    {
        if (type == typeof(Sprite)) return _world.Canvases.Theme.FindSprite(path);
        if (type == typeof(Font)) return _world.Canvases.Theme.Font(path);
        if (type == typeof(SceneObject)) return FindTemplate(path);
        return type is null ? FindTemplate(path) ?? _world.Resources.Load<object>(path) : _world.Resources.Load(path, type);
    }

    /// <summary>
    /// The object that a file in content/scenes describes, or else one that just shows the model of that name. It is inactive, and only its
    /// copies are activated.
    /// </summary>
    private SceneObject? FindTemplate(string name)
    {
        if (_templates.TryGetValue(name, out var template)) return template;
        if (SceneFile.Find($"scenes/{char.ToUpperInvariant(name[0])}{name[1..]}") is { } file)
            template = _world.Loader.Create(file, GetTemplatesRoot());
        else if (Template.IsModel(name))
        {
            template = _world.Create(name, GetTemplatesRoot());
            template.Add(new ModelRenderer { Model = name, IsMoving = true });
        }
        return _templates[name] = template;
    }

    private SceneObject GetTemplatesRoot()
    {
        if (_templatesRoot is not null) return _templatesRoot;
        _templatesRoot = _world.Create("Templates");
        _templatesRoot.SetActive(false);
        _world.Scenes.Keep(_templatesRoot);
        return _templatesRoot;
    }
}
