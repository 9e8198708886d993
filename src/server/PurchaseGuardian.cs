using Shared.Game;
using Shared.GameArea.Items;
using Shared.IAP;
using Shared.Platform.Execution;

namespace Moxa.Server;

/// <summary>Grants each purchase exactly once.</summary>
internal sealed class PurchaseGuardian(PlayerTokens tokens, IPayments? payments) : ICommandGuardian<PurchaseProductCommand>
{
    public string Sign(PurchaseProductCommand command) => $"{Prefix(command.ProductId)}{CountGranted(tokens, command.ProductId)}";

    public async Task CheckSign(PurchaseProductCommand command, string origin)
    {
        var paid = payments is null ? 0 : await payments.CountPaid(origin, command.ProductId).ConfigureAwait(false);
        if (paid == 0) throw new RefusedCommandException(command, "nobody has paid for it");

        // The store repeats a delivery that it thinks has failed. This error tells the client that the player already has the purchase.
        if (CountGranted(tokens, command.ProductId) >= paid) throw new ExecGuaranteeException.DuplicateRequest();
    }

    public static int CountGranted(PlayerTokens tokens, string productId) => tokens.CountDone(Prefix(productId));

    private static string Prefix(string productId) => $"purchase {productId} ";
}

/// <summary>One player's tokens; they are stored with the player's game, so that both change or neither.</summary>
internal sealed class PlayerTokens(Dictionary<string, bool> tokens) : IExecGuaranteeStorage
{
    public int CountDone(string prefix) => tokens.Count(token => token.Value && token.Key.StartsWith(prefix, StringComparison.Ordinal));

    /// <summary>
    /// Adds the token of an approved command. Until the command has run, the same token can be added again, because the client may have
    /// stopped after the approval.
    /// </summary>
    public Task AddTask(string token, string origin, string details)
    {
        if (tokens.GetValueOrDefault(token)) throw new ExecGuaranteeException.DuplicateRequest();
        tokens[token] = false;
        return Task.CompletedTask;
    }

    public Task<IExecGuaranteeArgs> HoldTask(string token)
    {
        if (!tokens.TryGetValue(token, out var done)) throw new ExecGuaranteeException.UnknownToken(token);
        if (done) throw new ExecGuaranteeException.DuplicateRequest();
        return Task.FromResult<IExecGuaranteeArgs>(new Hold(tokens, token));
    }

    private sealed class Hold(Dictionary<string, bool> tokens, string token) : IExecGuaranteeArgs
    {
        public Task Erase(bool forget)
        {
            tokens[token] = true;
            return Task.CompletedTask;
        }

        public Task Release() => Task.CompletedTask;
    }
}
