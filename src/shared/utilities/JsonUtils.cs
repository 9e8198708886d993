using JsonDiffPatchDotNet;

namespace Shared.Utilities;

/// <summary>What differs between two JSON texts, as a delta that can be applied again.</summary>
public static class JsonUtils
{
    private static readonly JsonDiffPatch _patches =
        new(new Options { ArrayDiff = ArrayDiffMode.Efficient, TextDiff = TextDiffMode.Efficient });

    // Shows the whole of a changed text, which is easier to read.
    private static readonly JsonDiffPatch _comparisons =
        new(new Options { ArrayDiff = ArrayDiffMode.Efficient, TextDiff = TextDiffMode.Simple });

    public static string? Diff(string left, string right) => _patches.Diff(left, right);
    public static string Patch(string left, string? patch) => _patches.Patch(left, patch);
    public static string? Compare(string left, string right) => _comparisons.Diff(left, right);
}
