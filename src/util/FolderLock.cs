namespace Util;

/// <summary>Lets only one program at a time use a folder, as two would overwrite each other's files.</summary>
public static class FolderLock
{
    /// <returns>Dispose of it to release the folder. The system does that, too, when the program ends or crashes.</returns>
    /// <exception cref="FolderTakenException">Another program is using the folder.</exception>
    /// <exception cref="FolderUnusableException">The folder can't be created, or nothing can be written there.</exception>
    public static IDisposable Take(string folder)
    {
        CheckAccess(folder);
        try { return new FileStream(Path.Combine(folder, ".lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
        catch (IOException e) { throw new FolderTakenException(folder, e); }
        catch (UnauthorizedAccessException e) { throw new FolderUnusableException(folder, e); }
    }

    /// <exception cref="FolderUnusableException">The folder can't be created, or nothing can be written there.</exception>
    public static void CheckAccess(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            File.Create(Path.Combine(folder, Path.GetRandomFileName()), 1, FileOptions.DeleteOnClose).Dispose();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { throw new FolderUnusableException(folder, e); }
    }
}

public sealed class FolderTakenException(string folder, Exception cause)
    : IOException($"Another program is at work in {folder}. Close it, or choose another folder with --data.", cause);

public sealed class FolderUnusableException(string folder, Exception cause)
    : IOException($"{folder} {Reason(folder, cause)}. Choose another with --data.", cause)
{
    private const int FullOnUnix = 28, FullOnWindows = unchecked((int)0x80070070);

    private static string Reason(string folder, Exception cause) =>
        File.Exists(folder) ? "is a file, not a folder"
        : cause.HResult is FullOnUnix or FullOnWindows ? "is on a full disk"
        : "can't be written to";
}

public sealed class FileUnreadableException(string file, Exception cause)
    : IOException($"{file} can't be read. Give yourself access to it, or choose another folder with --data.", cause);
