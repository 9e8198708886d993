using System.Diagnostics;
using Shared.Platform.Logger;

namespace Shared.GameArea.Buildings;

/// <summary>What happens around buildings. Its debug lines only exist in a build that defines TRACE_BUILDINGS.</summary>
public static class BuildingsLogger
{
    public static void Error(Exception exception) => Log.Error(exception);

    [Conditional("TRACE_BUILDINGS")]
    public static void Debug(string message) => Log.Debug<Building>(message);
}
