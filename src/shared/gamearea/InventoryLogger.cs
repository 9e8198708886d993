using System.Diagnostics;
using Shared.Platform.Logger;

namespace Shared.GameArea;

/// <summary>Logs changes to the inventory. Debug lines only exist in builds that define TRACE_INVENTORY.</summary>
internal static class InventoryLogger
{
    [Conditional("TRACE_INVENTORY")]
    public static void LogMessage<T>(string message) => Log.Debug<T>(message);
}
