using System.Text.Json;
using Shared.Platform.Logger;

namespace Util;

/// <summary>A small file that holds one value as JSON.</summary>
public static class JsonFile
{
    /// <returns>Returns a new value when the file is missing or damaged. A damaged file is logged, and kept under another name.</returns>
    public static T ReadOrNew<T>(string path) where T : new()
    {
        if (!File.Exists(path)) return new();
        try { return JsonSerializer.Deserialize<T>(File.ReadAllBytes(path)) ?? new(); }
        catch (JsonException e)
        {
            var aside = DamagedFile.NameFor(path);
            File.Move(path, aside);
            Log.Error(new InvalidDataException($"{path} can't be read. It is kept as {aside}.", e));
            return new();
        }
    }
}
