namespace Shared.Utilities;

/// <summary>Compares versions of two to four numbers. Null is older than any version, and 1.2 is older than 1.2.0.</summary>
public static class VersionUtils
{
    public static int Compare(string? version1, string? version2) => (version1, version2) switch
    {
        (null, null) => 0,
        (null, _) => -1,
        (_, null) => 1,
        _ => Version.Parse(version1).CompareTo(Version.Parse(version2)),
    };

    public static string? PickGreater(string? version1, string? version2) => Compare(version1, version2) < 0 ? version2 : version1;
}
