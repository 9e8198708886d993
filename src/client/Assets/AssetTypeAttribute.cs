using System.Reflection;

namespace Game.Assets;

/// <summary>Says what kind of asset the path in a field leads to.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AssetTypeAttribute(Type assetType) : Attribute
{
    public Type AssetType => assetType;

    public static Type? GetAssetType(FieldInfo field) => field.GetCustomAttributes<AssetTypeAttribute>().FirstOrDefault()?.AssetType;
}
