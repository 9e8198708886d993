using Shared.App.Features.Config;
using Shared.Models;
using Shared.Platform.Service;
using Util;

namespace Game.App;

/// <summary>Keeps the design data on the device, a file a version, so that each is downloaded once.</summary>
public sealed class ConfigFeature : IConfigFeature
{
    // Design data without a version is in development, and downloaded each time.
    private const string Unversioned = "0.0.0.0";

    private readonly string _modelCachePath;

    public ConfigFeature(string modelCachePath)
    {
        Directory.CreateDirectory(modelCachePath);
        _modelCachePath = modelCachePath;
    }

    /// <exception cref="ServiceException.UnavailableConnection">
    /// The download has failed. The player reads that nothing is lost, and may try again.
    /// </exception>
    public async Task<IModelDatabase> GetModel(string configUrl, string modelVersion)
    {
        try
        {
            if (modelVersion != Unversioned && GetCachedModel(modelVersion) is { } cached) return cached;
            return await MainThreadQueue.Receive(Download(configUrl, modelVersion));
        }
        catch (Exception e)
        {
            throw new ServiceException.UnavailableConnection($"The design data '{modelVersion}' can't be had: {e.Message}");
        }
    }

    /// <summary>The design data that is on the device, or nothing. A file that can't be read is deleted.</summary>
    public IModelDatabase? GetCachedModel(string version)
    {
        if (version == "" || GetModelCachePath(version) is var path && !File.Exists(path)) return null;
        if (Read(File.ReadAllBytes(path)) is { } model) return model;
        File.Delete(path);
        return null;
    }

    /// <exception cref="InvalidDataException">The version, which comes from outside, is no plain file name.</exception>
    public string GetModelCachePath(string version) =>
        version.Length > 0 && version.All(c => char.IsAsciiLetterOrDigit(c) || c is '.' or '-' or '_') && version.Trim('.') != ""
            ? Path.Combine(_modelCachePath, version)
            : throw new InvalidDataException($"'{version}' is no version of the design data.");

    private async Task<IModelDatabase> Download(string configUrl, string version)
    {
        var path = GetModelCachePath(version);
        var package = await new ResourceProvider(configUrl).LoadResource(version).ConfigureAwait(false);
        // A page that says "not found" is no design data: kept, it would be read at every start.
        var model = Read(package) ?? throw new InvalidDataException($"{configUrl}{version} is something else.");
        AtomicFile.Write(path, stream => stream.Write(package));
        return model;
    }

    private static ModelDatabase? Read(byte[] package) =>
        ModelDatabase.FromCheckedBytes(package) is { ModelVersion: not null } model ? model : null;
}
