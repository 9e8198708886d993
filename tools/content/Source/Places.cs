/*
 * Reads JSON files and tells where their values were written. Read marks only the root with the
 * file's name; Of goes up to that root and adds the token's own line. Copies filled by Template
 * hang under other roots, so the Origin attached to them is asked first.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Moxa.Content.Source;

/// <summary>Knows in which file and line each JSON value was written, even for the copies that an "each" makes.</summary>
public static class Places
{
    private sealed record FileName(string Name);

    public static JToken Read(string path, string shownAs)
    {
        // Dates stay text, so "2027-01-01" keeps its written form, and fractions are read as
        // decimals.
        using var reader = new JsonTextReader(File.OpenText(path)) { DateParseHandling = DateParseHandling.None, FloatParseHandling = FloatParseHandling.Decimal };
        try
        {
            var root = JToken.ReadFrom(reader,
                new JsonLoadSettings { DuplicatePropertyNameHandling = DuplicatePropertyNameHandling.Error });
            // Thrown as a reader error so that the catch below adds the line.
            if (reader.Read() && reader.TokenType != JsonToken.Comment) throw new JsonReaderException("the file goes on after its end.");
            root.AddAnnotation(new FileName(shownAs));
            return root;
        }
        catch (JsonReaderException e)
        {
            throw new ContentException(new Place(shownAs, reader.LineNumber), e.Message);
        }
    }

    public static Place Of(JToken token) =>
        token.Annotation<Origin>()?.Written ?? new Place(token.Root.Annotation<FileName>()?.Name ?? "?", ((IJsonLineInfo)token).LineNumber);

    public static Origin Origin(JToken token) => token.Annotation<Origin>() ?? new Origin(Of(token), null);
}
