using Game.App;
using Game.Managers;
using Game.Protobuf;
using Moxa.Engine.Storage;
using Moxa.Server;
using Shared.Platform.Logger;
using Shared.Player;

namespace Moxa;

/// <summary>
/// Who plays alone has the town twice: in the server's store and among the preferences. Before the client reads either, the copy that
/// is whole mends the other.
/// </summary>
public sealed class TownRescue(GameServer server, Preferences preferences)
{
    public async Task Run()
    {
        var id = preferences.Get(Bootstrap.PlayerIdKey);
        var outcome = id == "" ? Recovery.Unknown : await Recover(id).ConfigureAwait(false);
        if (outcome == Recovery.Unknown && server.FindLastPlayed() is { } last)
        {
            id = last;
            outcome = await Recover(id).ConfigureAwait(false);
        }

        if (outcome is Recovery.Stored or Recovery.StoredWithoutUnsent) GoOn(id, keepUnsent: outcome == Recovery.Stored);
        else if (outcome == Recovery.Lost || server.HasLostStore || preferences.Has(GameFeatureCache.LastVersionKey)) BeginAnew();
    }

    private Task<Recovery> Recover(string id) => server.Recover(id, Read(GameFeatureCacheItem.Player), Read(GameFeatureCacheItem.State));

    private void GoOn(string id, bool keepUnsent)
    {
        preferences.Set(Bootstrap.PlayerIdKey, id);
        // A store that was made anew knows no account, and would turn away who names one.
        if (!server.HasAccount(id)) preferences.Delete(Bootstrap.PlayerSourceKey);
        // Damage to the device's copy may not show, while the stored one has a checksum: the client starts from that.
        preferences.Delete(GameFeatureCacheItem.Player);
        if (!keepUnsent) preferences.Delete(GameFeatureCacheItem.State);
    }

    private void BeginAnew()
    {
        preferences.KeepCopy();
        preferences.Set(Bootstrap.PlayerIdKey, Bootstrap.NewPlayerId());
        preferences.Delete(Bootstrap.PlayerSourceKey);
        preferences.Delete(GameFeatureCache.LastVersionKey);
        preferences.Set(SaveWarnings.TownLostKey, 1);
        foreach (var item in Enum.GetValues<GameFeatureCacheItem>()) preferences.Delete(item);
    }

    /// <summary>However old it is. What can't be read comes back empty, which no game can be made of.</summary>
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
