using Shared.App.Features.Config;
using Shared.Models;
using Shared.Platform.Service;
using Util;

namespace Game.App;

/// <summary>Caches the design data on the device, one file per version, so that each version is downloaded only once.</summary>
public sealed class ConfigFeature : IConfigFeature
{
    // Design data with this version is still in development, so it is downloaded every time.
    private const string Unversioned = "0.0.0.0";

    private readonly string _modelCachePath;

    public ConfigFeature(string modelCachePath)
    {
        Directory.CreateDirectory(modelCachePath);
        _modelCachePath = modelCachePath;
    }

    /// <exception cref="ServiceException.UnavailableConnection">
    /// The download failed. The player is told that nothing is lost and can try again.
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

    /// <summary>The cached design data, or null. A file that can't be read is deleted.</summary>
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
        // Check the data before it is cached: the server may have answered with a "not found" page.
        var model = Read(package) ?? throw new InvalidDataException($"{configUrl}{version} is something else.");
        AtomicFile.Write(path, stream => stream.Write(package));
        return model;
    }

    private static ModelDatabase? Read(byte[] package) =>
        ModelDatabase.FromCheckedBytes(package) is { ModelVersion: not null } model ? model : null;
}
