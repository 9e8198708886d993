namespace Moxa.Engine.Drawing;

/// <summary>What shows a world. A world without one lives on all the same, only nobody sees it.</summary>
public interface IGraphics
{
    /// <summary>Hears of a picture that will be shown soon, and may begin to read it.</summary>
    void Prepare(Texture picture);

    /// <summary>Hears of a shader that plain meshes will be drawn with, and may compile it.</summary>
    void Prepare(Shader shader) { }

    /// <summary>Draws at once what a camera sees into its target, whether or not it is switched on.</summary>
    void Draw(Camera camera);

    /// <summary>
    /// Paints a whole picture through a material, which finds the other one as "_MainTex". Without a material it is copied.
    /// </summary>
    void Paint(Texture from, Texture onto, Material? material = null);
}

/// <summary>A component beside a camera that changes each picture the camera draws into a texture.</summary>
public interface IPictureEffect
{
    void Apply(IGraphics graphics, Texture from, Texture onto);
}
