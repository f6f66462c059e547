namespace Quorlane.Client.Assets.Delivery;

/// <summary>Checks quickly whether files must be downloaded, without reading their content.</summary>
public static class SkAssetSimpleCheck
{
    /// <summary>Returns whether the server has newer files, or whether any local file is unchecked, missing or of the wrong size.</summary>
    public static bool IsDownloadRequired(bool withVoices)
    {
        var info = SkAssetInfo.Instance;
        if (info.IsCheckNecessary) return true;
        if (!info.GetLocalAssetList().Files.Exists(IsMissing)) return false;
        SkAssetInfo.RequireFullCheck();
        return true;

        bool IsMissing(ListedFile file)
        {
            bool isWanted = withVoices || !file.IsVoice;
            return isWanted && !SkAssetInfo.DownloadedFiles.Has(file) && !SkAssetInfo.IsInstalled(file);
        }
    }
}
