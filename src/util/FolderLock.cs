namespace Util;

/// <summary>Lets one program at a time work in a folder: two would write over what the other has just written.</summary>
public static class FolderLock
{
    /// <returns>Gives the folder back when it is disposed of; the end of the program does so, too, however sudden.</returns>
    /// <exception cref="FolderTakenException">Another program works there.</exception>
    public static IDisposable Take(string folder)
    {
        Directory.CreateDirectory(folder);
        try { return new FileStream(Path.Combine(folder, ".lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
        catch (IOException e) { throw new FolderTakenException(folder, e); }
    }
}

public sealed class FolderTakenException(string folder, Exception cause)
    : IOException($"Another program is at work in {folder}. Close it, or choose another folder with --data.", cause);
