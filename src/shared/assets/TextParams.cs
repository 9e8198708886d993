using System.Text;
using Shared.GameArea.Items;

namespace Shared.Assets;

/// <summary>A text's key, with the values for its placeholders. The client turns it into a text in the player's language.</summary>
public readonly struct TextParams
{
    public TextParams(string? textID, IReadOnlyDictionary<string, object?>? parameters = null)
    {
        TextID = textID;
        Params = parameters;
    }

    public static TextParams Empty => default;

    public string? TextID { get; }
    public IReadOnlyDictionary<string, object?>? Params { get; }
    public bool IsEmpty => string.IsNullOrEmpty(TextID);

    public static TextParams Format(string? textID) => new(textID, null);

    public static TextParams Format(string? textID, IReadOnlyDictionary<string, object?>? parameters) => new(textID, parameters);

    public static TextParams Format(string? textID, string param1, object? value1) =>
        new(textID, new Dictionary<string, object?> { { param1, value1 } });

    public static TextParams Format(string? textID, string param1, object? value1, string param2, object? value2) =>
        new(textID, new Dictionary<string, object?> { { param1, value1 }, { param2, value2 } });

    /// <summary>Creates a text with the list of items, each with its icon, as the parameter "0".</summary>
    public static TextParams Format(string? textID, IReadOnlyItemArray items) =>
        Format(textID, "0",
            string.Join(", ", items.Select(item => $"<sprite=\"Currencies\" name=\"{item.Item?.Icon.Path}\"> {item.Amount}")));

    public override string ToString()
    {
        var text = new StringBuilder("TextID:").Append(IsEmpty ? "None" : TextID).Append(", Params:");
        return (Params is null ? text.Append("None") : text.AppendJoin(";", Params.Select(param => $"'{param.Key}={param.Value}'"))).ToString();
    }
}
