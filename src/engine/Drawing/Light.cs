namespace Moxa.Engine.Drawing;

/// <summary>
/// The sun: it shines on everything along the +z axis of its object. Its colour is set in <see cref="World.ShaderGlobals"/>.
/// </summary>
public sealed class Light : Component;
