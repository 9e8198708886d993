using Game.App;
using Game.Integrations.Accounts;
using Util;

namespace Moxa;

/// <summary>The files in the data folder that the game can't do without.</summary>
internal static class SavedFiles
{
    /// <summary>
    /// Throws if a saved file can't be read. Otherwise, the game would treat the file as missing, and overwrite it later.
    /// </summary>
    /// <exception cref="FileUnreadableException">A file can't be read. It may belong to another user, or be a folder.</exception>
    /// <exception cref="FolderUnusableException">A folder can't be used. It may be a file.</exception>
    public static void Check(string dataFolder, string preferences)
    {
        foreach (var name in (string[])[preferences, Vault.FileName, LocalAccounts.FileName]) CheckFile(Path.Combine(dataFolder, name));
        foreach (var name in (string[])[AppConfig.ModelCacheFolder, LocalServer.FolderName])
        {
            var folder = Path.Combine(dataFolder, name);
            if (!Path.Exists(folder)) continue;
            FolderLock.CheckAccess(folder);
            foreach (var file in Directory.EnumerateFiles(folder)) CheckFile(file);
        }
    }

    private static void CheckFile(string path)
    {
        if (!Path.Exists(path)) return;
        try { new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite).Dispose(); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { throw new FileUnreadableException(path, e); }
    }
}
