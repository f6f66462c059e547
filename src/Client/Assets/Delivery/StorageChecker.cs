namespace Quorlane.Client.Assets.Delivery;

public static class StorageChecker
{
    /// <summary>How many megabytes more the player's disk takes. Where nobody knows, trying is the only way to find out.</summary>
    public static long GetFreeStorageSize()
    {
        try { return new DriveInfo(Path.GetFullPath(Storage.Folder)).AvailableFreeSpace / (1024 * 1024); }
        catch (Exception problem) when (Storage.IsProblem(problem) || problem is ArgumentException) { return long.MaxValue; }
    }
}
