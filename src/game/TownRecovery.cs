using Game.App;
using Game.Integrations.Accounts;
using Game.Managers;
using Game.Protobuf;
using Moxa.Engine.Storage;
using Moxa.Server;
using Shared.Platform.Logger;
using Shared.Player;

namespace Moxa;

/// <summary>
/// Offline, the town is saved twice: in the server's store and among the preferences. Before the client reads either, a damaged copy
/// is replaced by the other.
/// </summary>
public sealed class TownRecovery(GameServer server, Preferences preferences)
{
    public async Task Run()
    {
        var id = preferences.Get(Bootstrap.PlayerIdKey);
        if (server.IsClaimed(id) && preferences.Get(Bootstrap.PlayerSourceKey) == "")
        {
            AskToSignIn();
            return;
        }

        if (id == "") id = Bootstrap.NewPlayerId();
        var outcome = await server.Recover(id, Read(GameFeatureCacheItem.Player), Read(GameFeatureCacheItem.State)).ConfigureAwait(false);
        if (outcome == Recovery.Unknown && server.FindLastPlayed() is { } last)
        {
            if (server.HasAccount(last))
            {
                AskToSignIn();
                return;
            }
            // The unsent commands on the device may belong to another town.
            preferences.Delete(GameFeatureCacheItem.State);
            id = last;
            outcome = await server.Recover(id, null, null).ConfigureAwait(false);
        }

        if (outcome is Recovery.Stored or Recovery.StoredWithoutUnsent) GoOn(id, keepUnsent: outcome == Recovery.Stored);
        else if (outcome == Recovery.Lost || server.HasLostStore || preferences.Has(GameFeatureCache.LastVersionKey)) GiveUp();
    }

    private void GoOn(string id, bool keepUnsent)
    {
        preferences.Set(Bootstrap.PlayerIdKey, id);
        // A new store knows no accounts, and refuses a client that names one.
        if (!server.HasAccount(id)) preferences.Delete(Bootstrap.PlayerSourceKey);
        // Damage to the device's copy can go unnoticed, but the stored copy has a checksum. So the client starts from the stored one.
        preferences.Delete(GameFeatureCacheItem.Player);
        if (!keepUnsent) preferences.Delete(GameFeatureCacheItem.State);
    }

    /// <summary>The town is undamaged, but belongs to an account: the player has to sign in.</summary>
    private void AskToSignIn()
    {
        BeginAnew();
        SignInReminder.Request(preferences);
    }

    private void GiveUp()
    {
        preferences.KeepCopy();
        preferences.Set(SaveWarnings.TownLostKey, 1);
        BeginAnew();
    }

    private void BeginAnew()
    {
        preferences.Set(Bootstrap.PlayerIdKey, Bootstrap.NewPlayerId());
        preferences.Delete(Bootstrap.PlayerSourceKey);
        preferences.Delete(GameFeatureCache.LastVersionKey);
        foreach (var item in Enum.GetValues<GameFeatureCacheItem>()) preferences.Delete(item);
    }

    /// <summary>Reads an item, even of an older version. Returns a damaged one empty, which the server treats as unreadable.</summary>
    private SavedBlob? Read(GameFeatureCacheItem item)
    {
        if (preferences.GetString(item) is not { Length: > 0 } text) return null;
        try { return ProtoSerializer.Instance.DeserializeFromString<SavedBlob>(text); }
        catch (Exception e)
        {
            Log.Error(new InvalidDataException($"The device's {item} can't be read.", e));
            return new SavedBlob();
        }
    }
}
