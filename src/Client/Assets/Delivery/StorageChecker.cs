namespace Quorlane.Client.Assets.Delivery;

public static class StorageChecker
{
    /// <summary>
    /// Returns the free space on the player's disk in megabytes. If it cannot be determined, returns the maximum value, so that the download is tried.
    /// </summary>
    public static long GetFreeStorageSize()
    {
        try { return new DriveInfo(Path.GetFullPath(Storage.Folder)).AvailableFreeSpace / (1024 * 1024); }
        catch (Exception problem) when (Storage.IsProblem(problem) || problem is ArgumentException) { return long.MaxValue; }
    }
}
