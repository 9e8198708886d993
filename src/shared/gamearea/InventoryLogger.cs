using System.Diagnostics;
using Shared.Platform.Logger;

namespace Shared.GameArea;

/// <summary>What happens in the inventory. Its debug lines only exist in a build that defines TRACE_INVENTORY.</summary>
internal static class InventoryLogger
{
    [Conditional("TRACE_INVENTORY")]
    public static void LogMessage<T>(string message) => Log.Debug<T>(message);
}
