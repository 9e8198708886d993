namespace Moxa.Server;

/// <summary>
/// The last free space on a public server's disk. New and very large towns can't use it, so that all other towns can still be saved.
/// </summary>
internal sealed class DiskReserve(ServerOptions options)
{
    /// <summary>How much of the reserve is left, from 1 (all) to 0 (the disk is full).</summary>
    public double Left
    {
        get
        {
            if (!options.IsPublic) return 1;
            try
            {
                var disk = new DriveInfo(Path.GetFullPath(options.DataFolder));
                var size = options.DiskReserve ?? Math.Min(1L << 30, disk.TotalSize / 10);
                return size > 0 ? Math.Min(1, (double)disk.AvailableFreeSpace / size) : 1;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
            {
                return 1;       // Some folders, such as shared ones on Windows, don't report their free space.
            }
        }
    }
}
