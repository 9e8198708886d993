using System.Text.Json;
using Shared.Platform.Logger;

namespace Util;

/// <summary>A small file that holds one value as JSON.</summary>
public static class JsonFile
{
    /// <returns>A new value when there is no such file, or a damaged one. That is reported, and kept under another name.</returns>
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
