/*
 * Checks how LocalAccounts matches names and passwords that contain hard spaces, on a temporary
 * folder that is deleted after each test. One test signs in to accounts from a prepared file, the
 * other creates its account by signing in for the first time.
 */
using Game.Integrations.Accounts;
using Shared.App.Model;

namespace ClientTests;

public sealed class LocalAccountsTests : IDisposable
{
    // From a version in which names and passwords with a hard space (U+00A0) differed from those with a space.
    private const string OldAccounts = """
        {
          "ma\u00A0wick": {"Salt":"f9dw/ZgsPQxXega1kxXCCA==","Iterations":600000,"KeysHash":"+VxbKv6lX/2Lwd+KUdYgGkrI2WQNDpgYFfjdRGNaaV8="},
          "old tom": {"Salt":"c2l4dGVlbiBieXRlcyA6KQ==","Iterations":1000,"KeysHash":"/j0+O8Yu+Uv53gxpssH+4KWeTiw1AUrWeti2hogN1V8="},
          "old\u00A0tom": {"Salt":"c2l4dGVlbiBieXRlcyA6KQ==","Iterations":1000,"KeysHash":"zAjQ+44iMgAg+VudCZF5zY3LOdC5b7AY+rPdFOY5yF4="}
        }
        """;

    private readonly string _folder = Directory.CreateTempSubdirectory("moxa-accounts-").FullName;
    private readonly LocalAccounts _accounts;

    public LocalAccountsTests() => _accounts = new(_folder);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// "Ma Wick" finds the account with the hard space because there is none with a plain space.
    /// "Old Tom" has both, so the exact name wins, and "sardine", the password of the other one,
    /// gives null.
    /// </summary>
    [Theory]
    [InlineData("Ma\u00A0Wick", "se\u00A0cret", "ma\u00A0wick")]
    [InlineData("Ma Wick", "se\u00A0cret", "ma\u00A0wick")]
    [InlineData("Old Tom", "tuna", "old tom")]
    [InlineData("Old\u00A0Tom", "sardine", "old\u00A0tom")]
    [InlineData("Old Tom", "sardine", null)]
    public async Task Old_accounts_open_with_the_name_and_password_that_created_them(string name, string password, string? id)
    {
        // The file is written after LocalAccounts was constructed, so its content has to be read
        // at the sign-in.
        File.WriteAllText(Path.Combine(_folder, LocalAccounts.FileName), OldAccounts);
        Assert.Equal(id, await SignIn(name, password));
    }

    [Fact]
    public async Task A_hard_space_counts_as_a_space()
    {
        var id = await SignIn("Ma\u00A0Wick", "se\u00A0cret");
        Assert.NotNull(id);
        Assert.True(_accounts.IsKnown("Ma Wick"));
        Assert.Equal((id, id), (await SignIn("Ma Wick", "se cret"), await SignIn("Ma\u00A0Wick", "se\u00A0cret")));
    }

    private async Task<string?> SignIn(string name, string password) =>
        (await _accounts.TrySignIn(PlayerAccount.Facebook, name, password))?.UserId;
}
