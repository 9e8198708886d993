namespace Shared.Game;

public static class ContextException
{
    /// <summary>A game on the device was saved with design data of a version that isn't there.</summary>
    public sealed class CachedModelNotFount(string modelVersion) : Exception(modelVersion);
}
