using Shared.Models;

namespace Shared.App.Features.Config;

public interface IConfigFeature
{
    /// <summary>The design data of a version: what the device has of it, else downloaded.</summary>
    Task<IModelDatabase> GetModel(string configUrl, string modelVersion);
}
