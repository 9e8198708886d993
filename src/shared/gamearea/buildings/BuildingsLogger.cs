using System.Diagnostics;
using Shared.Platform.Logger;

namespace Shared.GameArea.Buildings;

/// <summary>Logs what happens to buildings. Debug lines only exist in builds that define TRACE_BUILDINGS.</summary>
public static class BuildingsLogger
{
    public static void Error(Exception exception) => Log.Error(exception);

    [Conditional("TRACE_BUILDINGS")]
    public static void Debug(string message) => Log.Debug<Building>(message);
}
