namespace Quorlane.Client.Assets.Delivery;

public static class StorageChecker
{
    /// <summary>Returns the free disk space in megabytes; the maximum value if it is unknown, so that the download is tried.</summary>
    public static long GetFreeStorageSize()
    {
        try { return new DriveInfo(Path.GetFullPath(Storage.Folder)).AvailableFreeSpace / (1024 * 1024); }
        catch (Exception problem) when (Storage.IsProblem(problem) || problem is ArgumentException) { return long.MaxValue; }
    }
}
