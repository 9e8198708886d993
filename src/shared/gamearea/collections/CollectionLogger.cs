using System.Diagnostics;
using Shared.Platform.Logger;

namespace Shared.GameArea.Collections;

/// <summary>What happens to collections. Its debug lines only exist in a build that defines TRACE_COLLECTIONS.</summary>
internal static class CollectionLogger
{
    public static void Error(Exception exception) => Log.Error(exception);

    [Conditional("TRACE_COLLECTIONS")]
    public static void Debug(string message) => Log.Debug<Collection>(message);
}
