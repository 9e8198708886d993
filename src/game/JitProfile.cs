using System.Runtime;

namespace Moxa;

/// <summary>
/// Lets another core compile the code that the last session used, before this session needs it. Compiling is a quarter of the start's work.
/// The runtime writes the profile when the program ends.
/// </summary>
internal static class JitProfile
{
    private const string FileName = "jit.profile";

    public static void Start(string dataFolder)
    {
        ProfileOptimization.SetProfileRoot(dataFolder);
        ProfileOptimization.StartProfile(FileName);
        // The profile has been read by now. If it is so damaged that the runtime crashes, the next start works without it.
        try { File.Delete(Path.Combine(dataFolder, FileName)); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }      // A folder has this name: no profile then.
    }
}
