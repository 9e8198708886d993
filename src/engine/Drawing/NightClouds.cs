using System.Numerics;

namespace Moxa.Engine.Drawing;

/// <summary>The clouds over a land, as thick as the darkness of each <see cref="Mist"/> below them.</summary>
public sealed class NightClouds : Renderer
{
    private static readonly Lazy<Shader> _shader = new(() => Shader.Find("Game/NightClouds"));

    public NightClouds() => CastsShadow = false;

    /// <summary>Half the width of the inner area, where the clouds are smaller because they are seen from close by.</summary>
    [SceneField] public float Near { get; set; } = 75;

    /// <summary>How far the clouds reach to each side.</summary>
    [SceneField] public float Far { get; set; } = 165;

    protected override Shader UsualShader => _shader.Value;
}
