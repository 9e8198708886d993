/*
 * Samples of the account popups, filled with made-up choices so that no real sign-in is needed.
 */
using Game.Integrations.Accounts;
using Game.Managers;
using Game.UI.Settings;
using Shared.App.Model;

namespace Moxa.Content.Pictures.Samples;

internal static class AccountSamples
{
    /// <summary>
    /// Both sides of the choice are the running game itself, so the two towns look the same. Built
    /// anew at each use, and only possible once GameManager.Instance exists.
    /// </summary>
    private static ChooseProgressPopup.Content TwoTowns =>
        new(GameManager.Instance, null, GameManager.Instance, new("wick", PlayerAccount.Facebook, keys: null));

    [Sample<AccountPopup>]
    private static Task Empty() =>
        AccountPopup.Ask(new LocalAccounts(GameManager.Instance.World.Application.DataFolder), PlayerAccount.Facebook);

    [Sample<ChooseProgressPopup>]
    private static Task SameTown() => ChooseProgressPopup.TryOpen(TwoTowns, force: true);

    [Sample<ConfirmChoicePopup>]
    private static Task AccountTown() => ConfirmChoicePopup.TryOpen(TwoTowns, force: true);
}
