namespace Shared.App;

/// <summary>The deployments there are; from 4 on each team member has one of their own.</summary>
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
    /// The environment named by APPLICATION_ENV, else by the name of the user, so that a developer's machine picks its own.
    /// </summary>
    public static AppEnvironmentName Detect() => Parse(Environment.GetEnvironmentVariable("APPLICATION_ENV") ?? Environment.UserName);

    public static AppEnvironmentName Parse(string env) => Enum.TryParse<AppEnvironmentName>(env, ignoreCase: true, out var name)
        ? name
        : throw new ArgumentException($"Unknown application environment {env}");

    public static bool IsDevelopment(AppEnvironmentName environmentName) => (uint)environmentName > 1;
    public static string Definition(AppEnvironmentName env) => env.ToString().ToUpperInvariant();
}
