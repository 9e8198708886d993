namespace Shared.Assets;

/// <summary>Marks a method that animations call by its name.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class AnimEventAttribute : Attribute;
