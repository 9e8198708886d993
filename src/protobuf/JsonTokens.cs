using System.Text;
using System.Text.Json;

namespace Game.Protobuf;

public enum JsonToken
{
    None,
    StartObject,
    StartArray,
    PropertyName,
    Integer,
    Float,
    String,
    Boolean,
    Null,
    EndObject,
    EndArray,
}

/// <summary>Reads JSON token by token. Text that is cut off ends without an error; text after the end of the value is never read.</summary>
public sealed class JsonTokens
{
    private readonly byte[] _text;
    private int _position;
    private JsonReaderState _state = new(new JsonReaderOptions { MaxDepth = 1000 });

    // The reader can't tell that a number at the very end is complete unless something follows it.
    public JsonTokens(string json) => _text = Encoding.UTF8.GetBytes(json + "\n");

    public JsonToken TokenType { get; private set; }

    /// <summary>A property name or string, a number as <c>long</c> or <c>double</c>, a <c>bool</c>, or null.</summary>
    public object? Value { get; private set; }

    /// <summary>Steps to the next token; false at the end.</summary>
    public bool Read()
    {
        var reader = new Utf8JsonReader(_text.AsSpan(_position), isFinalBlock: false, _state);
        if (!reader.Read())
        {
            (TokenType, Value) = (JsonToken.None, null);
            return false;
        }
        _position += (int)reader.BytesConsumed;
        _state = reader.CurrentState;
        (TokenType, Value) = reader.TokenType switch
        {
            JsonTokenType.StartObject => (JsonToken.StartObject, null),
            JsonTokenType.EndObject => (JsonToken.EndObject, null),
            JsonTokenType.StartArray => (JsonToken.StartArray, null),
            JsonTokenType.EndArray => (JsonToken.EndArray, null),
            JsonTokenType.PropertyName => (JsonToken.PropertyName, reader.GetString()),
            JsonTokenType.String => (JsonToken.String, reader.GetString()),
            JsonTokenType.Number when reader.TryGetInt64(out var number) => (JsonToken.Integer, number),
            JsonTokenType.Number => (JsonToken.Float, reader.GetDouble()),
            JsonTokenType.True or JsonTokenType.False => (JsonToken.Boolean, reader.GetBoolean()),
            _ => (JsonToken.Null, (object?)null),
        };
        return true;
    }
}
