namespace Moxa.Engine.Loading;

/// <summary>A kind of value that scene and settings files write as a text, such as the name of a group of sounds.</summary>
public interface ISceneValue
{
    /// <exception cref="FormatException">The text means no such value; the message says what would.</exception>
    static abstract object Read(string text, World world);
}
