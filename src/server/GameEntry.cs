using System.Collections.Concurrent;
using Microsoft.Data.Sqlite;
using Shared.App;
using Shared.App.Features.Game.Model;
using Shared.App.Features.Game.Model.Rpc;
using Shared.App.Model;
using Shared.App.Model.Rpc;
using Shared.App.Rpc;
using Shared.Platform.Logger;
using Shared.Platform.Service;
using Token = Shared.Platform.Service.ServiceToken<string?, Shared.App.Rpc.RpcHandshake, string?>;

namespace Moxa.Server;

/// <summary>Finds out which player a connection belongs to, and answers the connection's calls.</summary>
internal sealed class GameEntry(PlayerStore store, GameKeeper games, ServerOptions options) : IServiceEntry<string?, RpcHandshake, string?>
{
    private const int LongestId = 100;

    /// <summary>For each player, the connection over which the game is being played.</summary>
    private readonly ConcurrentDictionary<string, IClient> _playing = new();

    /// <returns>A token whose user is the player's id, or null for an account without a game. The token's context is the account.</returns>
    public async Task<Token> Authenticate(RpcHandshake handshake)
    {
        if ((handshake.Credentials ?? handshake.Progress?.Source) is { } credentials)
        {
            var account = await SignIn(credentials).ConfigureAwait(false);
            var player = store.FindByAccount(account);
            if (handshake.Credentials is not null) return new Token(player, handshake, account);
            if (player is null) throw new AppException.InvalidHandshake(handshake);
            store.Claim(account);
            return new Token(player, handshake, account);
        }
        if (handshake.Progress?.PlayerId is not { Length: > 0 and <= LongestId } id || store.IsClaimed(id))
        {
            throw new AppException.InvalidHandshake(handshake);
        }
        return new Token(id, handshake, null);
    }

    public IServiceRouter Extend(IClient client, Token token)
    {
        // A connection whose handshake names only an account reads the account's game, and doesn't play.
        if (token is { User: { } player, Hello.Progress: not null }) Welcome(player, client);
        client.Resume();
        return new Router(this, client, token.User);
    }

    /// <summary>
    /// Ends the game on the device that played it until now. With two devices, the commands that move the clock would make their copies
    /// differ.
    /// </summary>
    private void Welcome(string player, IClient client)
    {
        IClient? earlier = null;
        _playing.AddOrUpdate(player, client, (_, other) =>
        {
            earlier = other;
            return client;
        });
        _ = earlier?.Emit(new RpcFarewell());
    }

    private int SizeOf(string player) => store.SizeOf(player);

    private async Task<string> SignIn(PlayerCredentials credentials)
    {
        var provider = options.SignIn ?? throw new NotSupportedException("This server knows no accounts.");
        return $"{credentials.Account} {await provider.Authenticate(credentials).ConfigureAwait(false)}";
    }

    private async Task Answer(string? player, object call, IResponse reply)
    {
        if (player is null)
        {
            if (call is not GetStateCall) throw new AppException.UnknownMessage(call);
            reply.Reply(new ContextState().Wrap());
            return;
        }
        switch (call)
        {
            case GetStateCall:
                reply.Reply((await games.GetState(player).ConfigureAwait(false)).Wrap());
                break;
            case CheckInboxCall:
                reply.Reply((await games.GetInbox(player).ConfigureAwait(false)).Wrap());
                break;
            case ExecuteBatchCall execute:
                await games.Execute(player, execute.CommandBatch).ConfigureAwait(false);
                reply.ReplyVoid();
                break;
            case PrepareBatchCall prepare:
                await games.Prepare(player, prepare.CommandBatch).ConfigureAwait(false);
                reply.ReplyVoid();
                break;
            case MoveToCall move:
                var owner = await SignIn(move.ObsoletePlayer).ConfigureAwait(false);
                await games.Keep(player).ConfigureAwait(false);
                store.Link(player, owner);
                reply.ReplyString(player);
                break;
            case ReplaceWithCall replace:
                var account = await SignIn(replace.ActualPlayer).ConfigureAwait(false);
                reply.ReplyString(store.FindByAccount(account) ?? throw new InvalidOperationException("This account has no game."));
                break;
            default:
                throw new AppException.UnknownMessage(call);
        }
    }

    private sealed class Router(GameEntry entry, IClient client, string? player) : IServiceRouter
    {
        public int StateSize => player is null ? 0 : entry.SizeOf(player);
        public void ProcessCall(object call, IResponse reply) => _ = Process(call, reply);

        public void ProcessDisconnection()
        {
            if (player is not null) entry._playing.TryRemove(new(player, client));
        }

        private async Task Process(object call, IResponse reply)
        {
            try
            {
                await entry.Answer(player, call, reply).ConfigureAwait(false);
            }
            catch (Exception e)
                when (e is UnreadableGameException || e.GetBaseException() is SqliteException or IOException or ObjectDisposedException)
            {
                // This failure is the server's fault, so disconnect the client instead of answering with an error. After an error, the
                // client would discard the player's unsent progress; after a disconnection, it keeps the progress and reconnects.
                // An ObjectDisposedException only means that the server is stopping.
                if (e.GetBaseException() is not ObjectDisposedException) Log.Error(e);
                client.Dispose();
            }
            catch (Exception e)
            {
                reply.ReplyError(e);
            }
        }
    }
}
