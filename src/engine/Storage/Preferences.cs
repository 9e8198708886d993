using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using Shared.Platform.Logger;
using Util;

namespace Moxa.Engine.Storage;

/// <summary>
/// Small values that are kept between two runs of the program, by their keys. Changes are written in the background, soon after they are
/// made. Changes that come during a write are written together after it.
/// </summary>
public sealed class Preferences : IDisposable
{
    // Base64 texts are long, and the default encoder escapes some of their characters. A file of our own doesn't need that.
    private static readonly JsonWriterOptions _plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, Indented = true };

    private readonly string? _path;
    private readonly Lock _lock = new();
    private readonly Dictionary<string, string> _values = [];
    private Task _writing = Task.CompletedTask;
    private bool _isChanged;
    private bool _isWriting;

    /// <summary>Without a path the values are kept only in memory.</summary>
    public Preferences(string? path = null)
    {
        _path = path;
        if (path is null || !File.Exists(path)) return;
        try { _values = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(path)) ?? []; }
        catch (JsonException e)
        {
            // The player goes on with new settings. The damaged file is kept beside them.
            WasReplaced = true;
            var aside = DamagedFile.NameFor(path);
            File.Move(path, aside);
            Log.Error(new InvalidDataException($"The preferences in {path} can't be read. They were moved to {aside}.", e));
        }
    }

    /// <summary>Whether the file was damaged, so that the preferences began empty.</summary>
    public bool WasReplaced { get; }

    /// <summary>Whether the last write failed. The changes are still in memory, and each <see cref="Save"/> tries again.</summary>
    public bool IsWriteFailing { get; private set; }

    /// <summary>Copies the file as it is now, before damaged values in it are thrown away.</summary>
    public void KeepCopy()
    {
        if (File.Exists(_path)) File.Copy(_path, DamagedFile.NameFor(_path));
    }

    public bool Has(string key)
    {
        lock (_lock) return _values.ContainsKey(key);
    }

    public string Get(string key, string missing = "")
    {
        lock (_lock) return _values.GetValueOrDefault(key, missing);
    }

    public int Get(string key, int missing) =>
        int.TryParse(Get(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : missing;

    public float Get(string key, float missing) =>
        float.TryParse(Get(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : missing;

    public void Set(string key, string value)
    {
        lock (_lock)
        {
            _values[key] = value;
            _isChanged = true;
        }
    }

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    public void Set(string key, float value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Delete(string key)
    {
        lock (_lock) _isChanged |= _values.Remove(key);
    }

    /// <summary>Writes changes in the background. The world also calls this once a second.</summary>
    public void Save()
    {
        lock (_lock)
        {
            // A write that is still running continues with the new changes afterwards.
            if (!_isChanged || _isWriting || _path is null) return;
            _isWriting = true;
            _writing = Task.Run(WriteChanges);
        }
    }

    /// <summary>Returns when everything is on the disk.</summary>
    public void Dispose()
    {
        _writing.Wait();
        Save();
        _writing.Wait();
    }

    private void WriteChanges()
    {
        for (; ; )
        {
            KeyValuePair<string, string>[] values;
            lock (_lock)
            {
                _isWriting = _isChanged;
                if (!_isChanged) return;
                _isChanged = false;
                values = [.. _values];
            }
            try { AtomicFile.Write(_path!, stream => Write(stream, values)); }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                if (!IsWriteFailing) Log.Error(new IOException($"The preferences couldn't be written to {_path}.", e));
                lock (_lock) (_isWriting, _isChanged, IsWriteFailing) = (false, true, true);
                return;
            }
            IsWriteFailing = false;
        }
    }

    private static void Write(Stream stream, KeyValuePair<string, string>[] values)
    {
        using var json = new Utf8JsonWriter(stream, _plain);
        json.WriteStartObject();
        foreach (var (key, value) in values) json.WriteString(key, value);
        json.WriteEndObject();
    }
}
