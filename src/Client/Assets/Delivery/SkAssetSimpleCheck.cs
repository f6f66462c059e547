namespace Quorlane.Client.Assets.Delivery;

/// <summary>Checks whether files must be downloaded, without reading their content.</summary>
public static class SkAssetSimpleCheck
{
    /// <summary>Returns whether the server has newer files, or the files here are unchecked, missing or of the wrong size.</summary>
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
