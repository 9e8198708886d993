namespace Shared.Game;

public static class ContextException
{
    /// <summary>The design data with which the device's game was saved can't be found.</summary>
    public sealed class CachedModelNotFount(string modelVersion) : Exception(modelVersion);
}
