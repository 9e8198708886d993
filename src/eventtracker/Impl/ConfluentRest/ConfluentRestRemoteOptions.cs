namespace Orvanta.EventTracker.Impl.ConfluentRest;

/// <summary>The names of the two members that every record has.</summary>
public sealed record ConfluentRestScheme(string TimestampField, string EventNameField)
{
    public static ConfluentRestScheme Common { get; } = new("timestamp", "event_name");
}

public interface IConfluentRestRemoteOptions
{
    string Url { get; }

    /// <summary>The complete value of the HTTP header "Authorization". Empty if the header isn't sent.</summary>
    string Authorization { get; }
    ConfluentRestScheme Scheme { get; }
}

public readonly struct ConfluentRestRemoteOptions(string topic, string auth, ConfluentRestScheme? scheme, string host, bool secure)
    : IConfluentRestRemoteOptions
{
    public string Url { get; } = $"{(secure ? "https" : "http")}://{host}/topics/{topic}";
    public string Authorization { get; } = auth;
    public ConfluentRestScheme Scheme { get; } = scheme ?? ConfluentRestScheme.Common;
}
