namespace Shared.App.Features.Config;

/// <summary>Knows the address of each version of the design data.</summary>
public interface IResourceProviderScheme
{
    string VersionUrl(string version);
}

/// <summary>Appends the version to a base address.</summary>
public class ResourceUrlScheme(string url) : IResourceProviderScheme
{
    public string VersionUrl(string version) => url + version;
}

/// <summary>Where the packages of each environment are published.</summary>
/// <param name="productionHost">Serves production and testing.</param>
/// <param name="developmentHost">Serves all others, each under its own name.</param>
public sealed class ModelResourceScheme(AppEnvironmentName environment, string productionHost, string developmentHost)
    : ResourceUrlScheme(AppEnvironments.IsDevelopment(environment)
        ? $"https://{developmentHost}/model/{AppEnvironments.Definition(environment)}-"
        : $"https://{productionHost}/model/");
