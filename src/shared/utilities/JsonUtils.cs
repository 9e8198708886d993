using JsonDiffPatchDotNet;

namespace Shared.Utilities;

/// <summary>Compares two JSON texts. The difference can also be applied as a patch.</summary>
public static class JsonUtils
{
    private static readonly JsonDiffPatch _patches =
        new(new Options { ArrayDiff = ArrayDiffMode.Efficient, TextDiff = TextDiffMode.Efficient });

    // These differences contain both versions of a changed text completely, which is easier to read.
    private static readonly JsonDiffPatch _comparisons =
        new(new Options { ArrayDiff = ArrayDiffMode.Efficient, TextDiff = TextDiffMode.Simple });

    public static string? Diff(string left, string right) => _patches.Diff(left, right);
    public static string Patch(string left, string? patch) => _patches.Patch(left, patch);
    public static string? Compare(string left, string right) => _comparisons.Diff(left, right);
}
