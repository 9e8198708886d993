namespace Shared.App;

/// <summary>The environments to which the game can be deployed. Those from 4 on each belong to one developer.</summary>
public enum AppEnvironmentName
{
    Production = 0,
    Testing = 1,
    Offline = 2,
    Moxa = 3,
    Development4 = 4,
    Development5 = 5,
    Development6 = 6,
    Development7 = 7,
    Development8 = 8,
}

public static class AppEnvironments
{
    /// <summary>
    /// Returns the environment that APPLICATION_ENV names, or else the one with the user's name, so that each developer gets their own.
    /// </summary>
    public static AppEnvironmentName Detect() => Parse(Environment.GetEnvironmentVariable("APPLICATION_ENV") ?? Environment.UserName);

    public static AppEnvironmentName Parse(string env) => Enum.TryParse<AppEnvironmentName>(env, ignoreCase: true, out var name)
        ? name
        : throw new ArgumentException($"Unknown application environment {env}");

    public static bool IsDevelopment(AppEnvironmentName environmentName) => (uint)environmentName > 1;
    public static string Definition(AppEnvironmentName env) => env.ToString().ToUpperInvariant();
}
