namespace Shared.Models;

/// <summary>The ways in which loading or saving a package of design data can fail.</summary>
public enum ModelError
{
    SerializationFailed = 0,
    DeserializationFailed = 1,
}
