namespace Moxa.Engine.Loading;

/// <summary>A type that scene and settings files write as a text, such as the name of a group of sounds.</summary>
public interface ISceneValue
{
    /// <exception cref="FormatException">The text can't be read; the message says what to write.</exception>
    static abstract object Read(string text, World world);
}
