using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.GameArea.Buildings;

namespace Game.Gameboard;

/// <summary>Tints the building that is moved: green where there is room for it, red where there is none.</summary>
public sealed class HighlightBuilding : Component
{
    /// <summary>
    /// How pale a building is made before it is tinted red, where there is no room for it: red alone would be lost on a red roof.
    /// </summary>
    private const float RefusedWash = 0.85f;

    private static readonly int _interactiveLayer = Layers.Number("Interactive");
    private static readonly int _buildingOverlayLayer = Layers.Number("BuildingOverlay");
    private static readonly ShaderProperty _tintId = new("_Tint");
    private static readonly ShaderProperty _washId = new("_Wash");
    private static readonly ShaderProperty _aheadId = new("_Ahead");

    /// <summary>The tinted copy of each material. All buildings share them, as only one is moved at a time.</summary>
    private static readonly Dictionary<int, Material> _buildingHighlightMaterials = [];

    private readonly List<Renderer> _renderers = [];
    private readonly List<Material> _originalMaterials = [];
    private BuildingInteraction _interaction = null!;
    private Routine? _colorAnimation;
    private bool _isHighlighting;

    private GridMesh Grid => _interaction.Area.GridMesh;

    public void Begin(bool edit)
    {
        BuildingsLogger.Debug($"Begin({edit})");
        if (_isHighlighting) return;
        _isHighlighting = true;
        Object.CollectInChildren(_renderers);
        foreach (var renderer in _renderers)
        {
            var original = renderer.SharedMaterial;
            _originalMaterials.Add(original);
            renderer.SharedMaterial = GetHighlightMaterial(original);
            renderer.SharedMaterial.Set(_tintId, Color.White);
        }
        Transform.ChangeLayersRecursively(_buildingOverlayLayer);
        UpdateGrid();
        _colorAnimation = Run(UpdateColors(edit));
    }

    /// <summary>Marks the cells that the building covers now.</summary>
    public void UpdateGrid() => Grid.ShowHighlight(_interaction.EditGridBounds, _interaction.Building.Item.IsMovable);

    public void Finish()
    {
        if (!_isHighlighting) return;
        _isHighlighting = false;
        for (var i = 0; i < _renderers.Count; i++) _renderers[i].SharedMaterial = _originalMaterials[i];
        _renderers.Clear();
        _originalMaterials.Clear();
        Transform.ChangeLayersRecursively(_interactiveLayer);
        Grid.HideHighlight();
        _colorAnimation?.Stop();
        BuildingsLogger.Debug("Finish()");
    }

    protected override void OnCreated() => _interaction = Object.Get<BuildingInteraction>()!;

    private static Material GetHighlightMaterial(Material original)
    {
        if (_buildingHighlightMaterials.TryGetValue(original.Id, out var copy)) return copy;
        copy = original.Copy();
        copy.Name += "_Instance";
        // The moved building is drawn over everything that stands in front of it, such as the town hall.
        copy.Set(_aheadId, 0.5f);
        return _buildingHighlightMaterials[original.Id] = copy;
    }

    private IEnumerator<Wait> UpdateColors(bool edit)
    {
        var settings = _interaction.Area.BuildingSettings;
        for (var (timer, direction) = (0f, 1); ;)
        {
            var part = timer / settings.AnimationSpeed;
            var isRefused = edit && !_interaction.IsPositionFree;
            var color = isRefused ? settings.OccupiedColor : settings.UnoccupiedColor;
            foreach (var renderer in _renderers)
            {
                renderer.SharedMaterial.Set(_tintId, Color.Lerp(Color.White, color.WithAlpha(1), part));
                renderer.SharedMaterial.Set(_washId, isRefused ? RefusedWash : 0);
            }
            Grid.Highlight.UpdateColors(part, edit);
            timer = Math.Clamp(timer + World.Clock.Delta * direction, 0, settings.AnimationSpeed);
            if (timer == 0 || timer == settings.AnimationSpeed) direction = -direction;
            yield return Wait.FrameEnd;
        }
    }
}
