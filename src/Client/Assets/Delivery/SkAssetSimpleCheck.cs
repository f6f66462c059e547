namespace Quorlane.Client.Assets.Delivery;

/// <summary>Finds out without reading any file whether there is something to do.</summary>
public static class SkAssetSimpleCheck
{
    /// <summary>The server has other files, nobody has looked at those here, or one of them is gone.</summary>
    public static bool IsDownloadRequired(bool withVoices)
    {
        var info = SkAssetInfo.Instance;
        if (info.IsCheckNecessary) return true;
        if (info.GetLocalAssetList().Files.TrueForAll(file => !withVoices && file.IsVoice || SkAssetInfo.Delivered.Has(file) || IsOwn(file))) return false;
        SkAssetInfo.Distrust();
        return true;
    }

    static bool IsOwn(ListedFile file) => new FileInfo(Path.Combine(Bundles.Folder, file.Name)) is { Exists: true } found && found.Length == file.Size;
}
