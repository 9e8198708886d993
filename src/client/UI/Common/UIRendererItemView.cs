using System.Numerics;
using Game.Assets;
using Game.Assets.NormalMapManager;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Cats;
using Shared.Models;
using Shared.Platform.Logger;

namespace Game.UI.Common;

/// <summary>
/// Shows an animated 3D model on a screen: a camera renders a copy of the model on a <see cref="PreviewStage"/> into a texture.
/// </summary>
public class UIRendererItemView : UiComponent
{
    /// <summary>If the animation moves the copy further sideways than this, the copy is put back in the middle.</summary>
    private const float LargestDrift = 1;

    [SceneField] private Template _stageTemplate = new(nameof(PreviewStage));
    [SceneField] private Vector3 _modelPosition;
    [SceneField] private float _modelScale = 1;

    /// <summary>
    /// The image that shows the texture. If it is set, the view itself calls <see cref="Initialize"/> whenever the image's size changes.
    /// </summary>
    [SceneField] private Image? _picture;

    private PreviewStage? _stage;
    private SceneObject? _previewModel;
    private Texture? _texture;
    private bool _isPermanent;

    [SceneField] public Vector3 ModelRotation { get; private set; } = new(0, 145, 0);

    public CatData? Model { get; private set; }
    public Animator? Animator => _previewModel?.Get<Animator>();
    public Camera RenderCamera => Stage.Camera;

    /// <summary>The transform of the model's copy. Turn it to turn the model.</summary>
    public Transform? Anchor => _previewModel?.Transform;

    /// <summary>The stage is created on first use, and is only active while the view is active.</summary>
    public PreviewStage Stage => _stage ??= CreateStage();

    public Transform? GetPreviewModel() => Anchor;

    /// <param name="permanent">If false, the texture is released when the view is disabled, and has to be created again.</param>
    public virtual Texture Initialize(int width, int height, bool permanent = false)
    {
        if (_texture is not null) Log.Error("Render texture is not discarded");
        _texture?.Release();
        _isPermanent = permanent;
        return _texture = Film(RenderCamera, _picture, width, height);
    }

    public void Setup(Model? model)
    {
        FreeModel();
        Model = model as CatData;
        if (Model is not null) Show(Model.Prefab, Model.PreviewScaleX100 / 100f);
        else Log.Error($"Model '{model?.Name}' is not valid model.");
    }

    public virtual void FreeModel()
    {
        if (_previewModel is null) return;
        GameManager.Instance?.PoolManager?.Put(_previewModel);
        (Model, _previewModel) = (null, null);
    }

    protected static Texture Film(Camera camera, Image? picture, int width, int height)
    {
        var texture = new Texture(camera.Object.Name, width, height);
        (camera.Target, camera.Enabled) = (texture, true);
        picture?.Show(new Sprite(texture.Name, texture, new(0, 0, width, height), new(width, height)));
        return texture;
    }

    protected virtual void ReleaseTextures()
    {
        _texture?.Release();
        _texture = null;
        _picture?.Show(null);
        // Without a texture a camera would draw over the whole window.
        if (_stage is not null) (RenderCamera.Target, RenderCamera.Enabled) = (null, false);
    }

    protected override void OnEnabled() => _stage?.Object.SetActive(true);

    protected override void OnLateFrame(float seconds)
    {
        if (_previewModel?.Transform is { } copy && Math.Abs(copy.LocalPosition.X) > LargestDrift) copy.LocalPosition = Vector3.Zero;
        if (_picture is not null && _stage is not null) FitTexture(Vector2.Round(_picture.Rect.Size * World.Canvases.Scale));
    }

    protected override void OnDisabled()
    {
        if (!_isPermanent) ReleaseTextures();
        if (_stage is { IsAlive: true }) _stage.Object.SetActive(false);
    }

    protected override void OnDestroyed()
    {
        ReleaseTextures();
        FreeModel();
        _stage?.Object.Destroy();
    }

    private void FitTexture(Vector2 pixels)
    {
        if (pixels.X < 1 || pixels.Y < 1 || (_texture?.Width == pixels.X && _texture.Height == pixels.Y)) return;
        ReleaseTextures();
        Initialize((int)pixels.X, (int)pixels.Y);
    }

    private PreviewStage CreateStage()
    {
        var stage = _stageTemplate.Object.Copy();
        World.Scenes.Keep(stage);
        stage.SetActive(IsRunning);
        return stage.Get<PreviewStage>()!;
    }

    private void Show(AssetRef asset, float scale)
    {
        var pool = GameManager.Instance.PoolManager;
        _previewModel = pool.HasPoolCollection(asset.Path ?? "") ? pool.Get(asset.Path!)
            : asset.Load() is SceneObject template ? pool.Get(template)
            : null;
        if (_previewModel?.Transform is not { } copy)
        {
            Log.Error($"Preview model '{asset.Path}' is null.");
            return;
        }
        copy.SetParent(Stage.Anchor);
        (copy.LocalPosition, copy.LocalEuler, copy.LocalScale) = (_modelPosition, ModelRotation, new(_modelScale * scale));
        _previewModel.SetActive(true);
        // Adds the normal maps to the materials. Cats in the town do this, too, but the first cat is shown here before it is in the town.
        _previewModel.Add<MaterialInitializeProcess>();
    }
}
