namespace Moxa.Engine.Drawing;

/// <summary>The sun: it shines along its +z on everything. Its colour is one of the values that all shaders know.</summary>
public sealed class Light : Component;
