namespace Util;

/// <summary>Writes a file so that it contains either its complete old or its complete new content, even after a crash.</summary>
public static class AtomicFile
{
    /// <param name="isPrivate">Whether to hide the file from the machine's other users. Has no effect on Windows.</param>
    public static void Write(string path, Action<Stream> write, bool isPrivate = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var draft = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.ReadWrite, Share = FileShare.None };
        if (isPrivate && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var stream = new FileStream(draft, options))
        {
            write(stream);
            stream.Flush(flushToDisk: true);
        }
        File.Move(draft, path, overwrite: true);
    }
}
