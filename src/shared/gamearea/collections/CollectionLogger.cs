using System.Diagnostics;
using Shared.Platform.Logger;

namespace Shared.GameArea.Collections;

/// <summary>Logs what happens to collections. Debug lines only exist in builds that define TRACE_COLLECTIONS.</summary>
internal static class CollectionLogger
{
    public static void Error(Exception exception) => Log.Error(exception);

    [Conditional("TRACE_COLLECTIONS")]
    public static void Debug(string message) => Log.Debug<Collection>(message);
}
