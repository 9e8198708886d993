using Game.UI.Dialogs;
using Moxa.Engine;
using Moxa.Engine.Loading;

namespace Game.App;

/// <summary>The game's pages on the web, as far as it has any.</summary>
public sealed record WebAddresses : ISettings
{
    public string StorePage { get; set; } = "";
    public string Privacy { get; set; } = "";
    public string TermsOfService { get; set; } = "";

    public bool HasStorePage => Application.IsWebAddress(StorePage);

    public static WebAddresses Of(World world) => world.Resources.Load<WebAddresses>("settings/Addresses")!;

    public static void ShowPrivacy(World world) => Show(world, Of(world).Privacy, "ui.consent.privacy", "ui.consent.privacy.text");
    public static void ShowTermsOfService(World world) =>
        Show(world, Of(world).TermsOfService, "ui.consent.terms", "ui.consent.terms.text");

    /// <summary>Opens the page, or shows the game's own text if there is no page.</summary>
    public static void Show(World world, string address, string titleKey, string textKey)
    {
        if (Application.IsWebAddress(address)) world.Application.OpenPage(address);
        else MessageBox.ShowNotice(world, titleKey, textKey);
    }
}
