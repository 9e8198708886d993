using System.Globalization;
using System.Net;
using System.Runtime.CompilerServices;

/// <summary>The tests, and the programs that they start, run in the same language and time zone on every machine.</summary>
internal static class SameEverywhere
{
    [ModuleInitializer]
    internal static void Settle()
    {
        Environment.SetEnvironmentVariable("LC_ALL", "C.UTF-8");
        Environment.SetEnvironmentVariable("TZ", "UTC");
        TimeZoneInfo.ClearCachedData();
        HttpClient.DefaultProxy = new WebProxy();       // No proxy, because all servers of the tests are on this machine.
        CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = CultureInfo.InvariantCulture;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
    }
}
