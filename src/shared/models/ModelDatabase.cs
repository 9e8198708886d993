using Game.Protobuf;
using Shared.Platform.Logger;
using Shared.Utilities;
using Util;

namespace Shared.Models;

/// <summary>The design data of one version, read from a package. Afterwards any number of games may share it.</summary>
/// <remarks>Loading never fails: a record that can't be read is logged, and references to it are null.</remarks>
public sealed class ModelDatabase : IModelDatabase, IProtoContext
{
    private readonly Dictionary<string, Model?> _models = [];

    /// <summary>The references to records that aren't read yet.</summary>
    private readonly Dictionary<string, List<Action<Model?>>> _modelCallbacks = [];

    private ModelDatabase(Func<ModelPackage> read)
    {
        try
        {
            var package = read();
            foreach (var entry in package.Data) Load(entry);
            foreach (var name in _modelCallbacks.Keys) Log.Error($"{name} model instance is not loaded");
            ModelVersion = package.Version;
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }

    public string? ModelVersion { get; }

    public static ModelDatabase FromBytes(byte[] bytes) => new(() => ProtoSerializer.Instance.Deserialize<ModelPackage>(bytes));

    /// <param name="bytes">A completed task. If it failed, its exception is thrown.</param>
    public static ModelDatabase FromBytes(Task<byte[]> bytes) => FromBytes(bytes.GetAwaiter().GetResult());

    /// <summary>
    /// Loads a package only if its records match its hash. Without this check, a record with one wrong byte in its type name would be left
    /// out, and the others would be used.
    /// </summary>
    public static ModelDatabase FromCheckedBytes(byte[] bytes) => new(() =>
    {
        var package = ProtoSerializer.Instance.Deserialize<ModelPackage>(bytes);
        var isWhole = package.Hash == Convert.ToHexString(ModelPackage.ComputeHash(package.Data));
        return isWhole ? package : throw new InvalidDataException("The design data doesn't match its hash.");
    });

    public static ModelDatabase FromStream(Stream stream) => new(() => ProtoSerializer.Instance.Deserialize<ModelPackage>(stream));

    public T? GetModel<T>(string name) where T : class
    {
        ArgumentNullException.ThrowIfNull(name);
        return _models.TryGetValue(name, out var model) ? (T?)model : throw new InvalidOperationException($"Model {name} not loaded!");
    }

    public void GetModel<T>(string key, Action<T?> setter) where T : class
    {
        if (_models.TryGetValue(key, out var model)) setter((T?)model);
        else if (ModelVersion is null) _modelCallbacks.AddToList(key, late => setter((T?)late));
    }

    public void GetReference<T>(Type type, string key, Action<T?> setter) where T : class
    {
        if (!type.IsAssignableTo(typeof(Model))) throw new KeyNotFoundException($"Failed to get reference: {key}");
        GetModel(key, setter);
    }

    public void SetReference(string key, object? value) => throw new NotSupportedException("Setting references is not supported!");

    private void Load(ModelData entry)
    {
        try
        {
            var serializer = ProtoSerializer.Instance;
            var model = (Model)serializer.Deserialize(entry.Data, null, serializer.ResolveType(entry.Type), this)!;
            _models.Add(model.Name, model);
            Arrive(model.Name, model);
        }
        catch (Exception e)
        {
            Log.Error($"Unable to find {entry.Name}: {e}");
            if (_models.TryAdd(entry.Name, null)) Arrive(entry.Name, null);
        }
    }

    private void Arrive(string name, Model? model)
    {
        if (!_modelCallbacks.Remove(name, out var callbacks)) return;
        foreach (var callback in callbacks) callback.TryInvoke(model);
    }
}
