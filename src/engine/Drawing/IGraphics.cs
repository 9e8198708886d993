namespace Moxa.Engine.Drawing;

/// <summary>Draws a world. A world runs without one, too, and then nothing is drawn.</summary>
public interface IGraphics
{
    /// <summary>A picture will be shown soon: its file can be read in advance.</summary>
    void Prepare(Texture picture);

    /// <summary>Plain meshes will be drawn with this shader: it can be compiled in advance.</summary>
    void Prepare(Shader shader) { }

    /// <summary>Draws at once what a camera sees into its target, whether or not it is switched on.</summary>
    void Draw(Camera camera);

    /// <summary>
    /// Draws a picture over the whole of another. The material's shader finds it as "_MainTex"; without a material it is copied.
    /// </summary>
    void Paint(Texture from, Texture onto, Material? material = null);
}

/// <summary>A component beside a camera that changes each picture the camera draws into a texture.</summary>
public interface IPictureEffect
{
    void Apply(IGraphics graphics, Texture from, Texture onto);
}
