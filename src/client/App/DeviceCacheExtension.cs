using System.Globalization;
using Game.Protobuf;
using Moxa.Engine.Storage;

namespace Game.App;

/// <summary>The parts of a game that are kept on the device. Their names are also the keys in the preferences.</summary>
public enum GameFeatureCacheItem
{
    ModelVersion = 0,
    Player = 1,
    State = 2,
}

/// <summary>Stores the parts of a game in the preferences, each with an optional expiry date.</summary>
public static class DeviceCacheExtension
{
    public static string TtlKey(this GameFeatureCacheItem item) => item + "_ttl";

    extension(Preferences preferences)
    {
        public string GetString(GameFeatureCacheItem item) => preferences.Get(item.ToString());
        public void SetString(GameFeatureCacheItem item, string value) => preferences.Set(item.ToString(), value);

        /// <summary>The stored object, or null if there is none or it has expired.</summary>
        public T? Get<T>(GameFeatureCacheItem item, DateTime now) where T : class
        {
            if (preferences.Expired(item, now)) preferences.Delete(item);
            return preferences.GetString(item) is { Length: > 0 } text ? ProtoSerializer.Instance.DeserializeFromString<T>(text) : null;
        }

        public void Set<T>(GameFeatureCacheItem item, T value) where T : class =>
            preferences.SetString(item, ProtoSerializer.Instance.SerializeAsString(value));

        /// <summary>
        /// The time (UTC) at which the item expires; the default date if it never does. An item with a damaged date has already expired.
        /// </summary>
        public DateTime GetExpireDate(GameFeatureCacheItem item)
        {
            if (preferences.Get(item.TtlKey()) is not { Length: > 0 } text) return default;
            try { return DateTime.FromBinary(long.Parse(text, CultureInfo.InvariantCulture)); }
            catch (Exception e) when (e is FormatException or OverflowException or ArgumentException) { return DateTime.UnixEpoch; }
        }

        public void SetTtl(GameFeatureCacheItem item, TimeSpan lifetime, DateTime now) =>
            preferences.Set(item.TtlKey(), (now + lifetime).ToBinary().ToString(CultureInfo.InvariantCulture));

        public bool Expired(GameFeatureCacheItem item, DateTime now) =>
            preferences.GetExpireDate(item) is var end && end != default && now > end;

        public void Delete(GameFeatureCacheItem item)
        {
            preferences.Delete(item.ToString());
            preferences.Delete(item.TtlKey());
            preferences.Save();
        }
    }
}
