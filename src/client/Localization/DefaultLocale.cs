using Moxa.Engine;

namespace Game.Localization;

public static class DefaultLocale
{
    /// <summary>The language of the machine, such as "en" or "en-GB".</summary>
    public static string GetDefaultLanguage(World world) => world.Application.Locale;
}
