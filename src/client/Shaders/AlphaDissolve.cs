using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Games.Shaders;

/// <summary>Lets an object fade from its outline inwards, or from its middle. Its material needs the shader "Game/Dissolve".</summary>
public sealed class AlphaDissolve : Component
{
    private static readonly ShaderProperty _insideAlpha = new("_InsideAlpha"), _outsideAlpha = new("_OutsideAlpha"),
        _insideSmoothness = new("_InsideSmoothness"), _outsideSmoothness = new("_OutsideSmoothness"),
        _srcFactor = new("_SrcFactor"), _dstFactor = new("_DstFactor");

    private Material? _material;
    private (bool, float, float, float, float)? _applied;

    /// <summary>Whether the object only adds its light to what is behind it, and hides nothing.</summary>
    [SceneField] public bool Blending { get; set; }

    /// <summary>How opaque the object is where its surface faces the camera, and along its outline.</summary>
    [SceneField] public float InsideAlpha { get; set; } = 1;
    [SceneField] public float OutsideAlpha { get; set; }

    /// <summary>How far the transition between the two alphas reaches towards the middle, and towards the outline, from 0 to 1.</summary>
    [SceneField] public float InsideSmoothness { get; set; }
    [SceneField] public float OutsideSmoothness { get; set; }

    protected override void OnStarted() => _material = Object.Get<Renderer>()?.Material;

    protected override void OnFrame(float seconds)
    {
        var wanted = (Blending, InsideAlpha, OutsideAlpha, InsideSmoothness, OutsideSmoothness);
        if (_material is null || wanted == _applied) return;
        _material.Set(_insideAlpha, InsideAlpha);
        _material.Set(_outsideAlpha, OutsideAlpha);
        _material.Set(_insideSmoothness, InsideSmoothness);
        _material.Set(_outsideSmoothness, OutsideSmoothness);
        // Blend factors by their numbers: 5 is the source's alpha, 1 is the constant 1, and 10 is 1 minus the source's alpha.
        _material.Set(_srcFactor, 5f);
        _material.Set(_dstFactor, Blending ? 1f : 10f);
        _applied = wanted;
    }
}
