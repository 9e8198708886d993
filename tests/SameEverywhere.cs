using System.Globalization;
using System.Runtime.CompilerServices;

/// <summary>Every machine passes the tests in one language and time zone, and so do the programs that they start.</summary>
internal static class SameEverywhere
{
    [ModuleInitializer]
    internal static void Settle()
    {
        Environment.SetEnvironmentVariable("LC_ALL", "C.UTF-8");
        Environment.SetEnvironmentVariable("TZ", "UTC");
        TimeZoneInfo.ClearCachedData();
        CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = CultureInfo.InvariantCulture;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
    }
}
