namespace Shared.Models;

/// <summary>What can go wrong with a package of design data.</summary>
public enum ModelError
{
    SerializationFailed = 0,
    DeserializationFailed = 1,
}
