using Shared.Models;

namespace Shared.App.Features.Config;

public interface IConfigFeature
{
    /// <summary>Returns a version of the design data, which is downloaded if the device doesn't have it.</summary>
    Task<IModelDatabase> GetModel(string configUrl, string modelVersion);
}
