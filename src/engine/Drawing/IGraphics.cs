namespace Moxa.Engine.Drawing;

/// <summary>Draws a world. A world without graphics runs, too, but draws nothing.</summary>
public interface IGraphics
{
    /// <summary>A picture will be shown soon: its file can be read in advance.</summary>
    void Prepare(Texture picture);

    /// <summary>Plain meshes will be drawn with this shader: it can be compiled in advance.</summary>
    void Prepare(Shader shader) { }

    /// <summary>Draws what a camera sees into the camera's target at once, even if the camera is disabled.</summary>
    void Draw(Camera camera);

    /// <summary>
    /// Draws a texture over the whole of another one. The material's shader reads the first texture as
    /// "_MainTex"; without a material, it is copied.
    /// </summary>
    void Paint(Texture from, Texture onto, Material? material = null);
}

/// <summary>A component on a camera's object that changes each picture the camera draws into a texture.</summary>
public interface IPictureEffect
{
    void Apply(IGraphics graphics, Texture from, Texture onto);
}
