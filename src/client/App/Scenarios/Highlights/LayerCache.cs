using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.App.Scenarios.Highlights;

/// <summary>Moves an object and everything below it to the layer "Tutorial", and each part back to its own layer.</summary>
internal sealed class LayerCache(SceneObject target)
{
    /// <summary>An object with this tag stays dim; its children don't.</summary>
    public const string SkipTag = "SkipTutorProjector";

    public static readonly int TutorialLayer = Layers.Number("Tutorial");

    private readonly Dictionary<SceneObject, int> _layerCaches = [];

    /// <summary>A repeated move to the tutorial's layer includes children that were added or changed their layer since.</summary>
    public void ChangeLayer(bool toTutor)
    {
        if (!toTutor && _layerCaches.Count == 0) return;
        if (target.IsAlive) Take(target, parentLayer: 0);
        if (toTutor) return;
        foreach (var (part, layer) in _layerCaches) part.Layer = layer;
        _layerCaches.Clear();
    }

    private void Take(SceneObject part, int parentLayer)
    {
        // Particles stay dim: the highlight's rim would turn them into solid spots.
        if (part.Get<Particles>() is not null)
        {
            if (part.Layer == TutorialLayer) part.Layer = parentLayer;
        }
        else if (part.Tag != SkipTag)
        {
            if (part.Layer != TutorialLayer) _layerCaches[part] = part.Layer;
            // This part was created during the highlight, such as a building's next skin, and has copied its parent's layer.
            else _layerCaches.TryAdd(part, parentLayer);
            part.Layer = TutorialLayer;
        }
        foreach (var child in part.Transform.Children) Take(child.Object, _layerCaches.GetValueOrDefault(part, part.Layer));
    }
}
