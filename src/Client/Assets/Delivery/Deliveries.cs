using System.Text.Json;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>
/// Downloads content files that have changed on the server. New files are saved beside the old ones and tested together, and the game uses them only
/// after their list is saved. If anything fails before, the game continues with its old files.
/// </summary>
public sealed class Deliveries(UiaData server)
{
    /// <summary>Downloads all files that are new, changed or damaged. If this fails, the player is told and the game keeps its files.</summary>
    public async Routine Bring()
    {
        bool withVoices = UiaData.IsVoiceDownload;
        try
        {
            if (!SkAssetSimpleCheck.IsDownloadRequired(withVoices)) return;
            var list = await new SkAssetListCheck(server.sk, SkAssetInfo.EAssetID.BASIC, SkAssetInfo.EAssetID.VOICE).Exec();
            var missing = new SkAssetDifference(await FindFiles(), list.Files, withVoices);
            if (missing.ChangedFiles is [var first, ..] && !await Fetch(list.BaseUrl, first, missing)) return;
            // A list without a revision means that the server cannot reach the source of new files now. Keep the downloaded files then.
            if (list.Revision != "" || Bundles.Delivered.Count == 0) Take(list);
        }
        catch (Exception problem) when (IsProblem(problem))
        {
            DebugSystem.Warning($"New files cannot be downloaded or used: {problem.Message}");
            await server.DialogNotice(BRENNIK_DIALOG_MSG_ASSET_DOWNLOAD_ERROR);
        }
    }

    /// <summary>
    /// Downloads archives that contain many files each. Errors are only logged, because <see cref="Bring"/> downloads missing files one by one
    /// afterwards.
    /// </summary>
    public async Routine BringPacks(IReadOnlyList<string> packIds)
    {
        string[] wanted = SkAssetPackInfo.Instance.GetDownloadablePackIds(packIds);
        if (wanted.Length == 0 || !SkAssetInfo.Instance.IsCheckNecessary) return;
        var list = (await server.sk.GetAssetList(SkAssetPackInfo.GetAssetName())).As<FileList>();
        var archives = SkAssetPackInfo.GetFilteredPackFileList(wanted, list);
        if (archives.Length == 0 || list.BaseUrl == null) return;
        var store = new AssetStore(SkAssetPackInfo.GetLocalPackDir());
        try
        {
            int needed = SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.STORAGE_SIZE_WARNING_MB_FOR_TAR);
            if (!await HasRoom(needed, BRENNIK_DIALOG_MSG_STORAGE_SIZE_WARNING_MB_FOR_TAR)) return;
            server.ProcState = UiaData.EProcState.FILE_DOWNLOAD;
            await new SkAssetDownload(list.BaseUrl, archives, store).Exec();
            await new SkAssetExtract([.. archives.Select(archive => store.PathOf(archive.HashValue))], SkAssetInfo.Delivered).Exec();
            SkAssetPackInfo.Instance.Store(wanted, list.Revision);
        }
        catch (Exception problem) when (IsProblem(problem)) { DebugSystem.Warning($"Archives cannot be downloaded or unpacked, so their files are fetched one by one: {problem.Message}"); }
        try { SkUtil.DeleteDir(store.Folder); }
        catch (Exception problem) when (Storage.IsProblem(problem)) { DebugSystem.Warning($"Archives that are no longer needed cannot be deleted: {problem.Message}"); }
    }

    /// <summary>Deletes all downloaded files. The game then uses only the installed files.</summary>
    public static async Routine Delete()
    {
        SkAssetInfo.Instance.ResetForOsAssetDelete();
        UseWhatIsThere();
        await Task.Run(() =>
        {
            SkUtil.DeleteFile(SkAssetPackInfo.GetAssetListFileName());
            if (!Directory.Exists(SkAssetInfo.GetDownloadDirPath())) return;
            // Also delete folders with a longer name. An earlier deletion that was interrupted has left them behind.
            foreach (string name in (string[])[SkAssetInfo.GetAssetName(), SkAssetPackInfo.GetAssetName()])
                foreach (string folder in Directory.GetDirectories(SkAssetInfo.GetDownloadDirPath(), name + "*")) SkUtil.DeleteDir(folder);
        });
        SkAssetPackInfo.Instance.Reset();
    }

    /// <summary>
    /// Returns the existing files. They are all read and their checksums calculated, unless this has been done since the game was installed.
    /// Downloaded files that were damaged since then are deleted.
    /// </summary>
    static async Routine<List<ListedFile>> FindFiles()
    {
        var here = SkAssetInfo.GetSavedAssetList();
        var store = SkAssetInfo.Delivered;
        if (here.Count > 0 && SkAssetInfo.Instance.Revision != "") return [.. here, .. SkAssetInfo.GetOwnAssetList(), .. store.Names.Select(name => ListedFile.Of(name, name))];
        var found = await new SkAssetHashCalc(SkAssetInfo.GetExistingAssetFiles()).Check();
        foreach (string damaged in store.Names.Except(found.Select(file => file.HashValue)).ToArray()) SkUtil.DeleteFile(store.PathOf(damaged));
        return [.. found];
    }

    /// <summary>Downloads missing files.</summary>
    /// <returns>False if the download is impossible or the player declined it.</returns>
    async Routine<bool> Fetch(string? baseUrl, ListedFile first, SkAssetDifference missing)
    {
        if (baseUrl == null)
        {
            // Without an address nothing can be downloaded, and the missing file is one of the installed files. Tell the player to install the game again.
            await server.DialogNotice(BRENNIK_DIALOG_MSG_ASSET_LOCAL_ERROR, ("msg", first.Name));
            return false;
        }
        if (!await HasRoom(SkUtil.ToMegabyte(missing.TotalSize), BRENNIK_DIALOG_MSG_STORAGE_SIZE_WARNING_MB_FOR_DL)) return false;
        server.ProcState = UiaData.EProcState.FILE_DOWNLOAD;
        await new SkAssetDownload(baseUrl, missing.ChangedFiles, SkAssetInfo.Delivered).Exec();
        return true;
    }

    /// <summary>Returns whether the disk has enough free space. If not, the player decides whether to continue.</summary>
    /// <param name="needed">The space in megabytes.</param>
    async Routine<bool> HasRoom(int needed, MESSAGE_MD_BOOTSTRAP question)
    {
        long free = StorageChecker.GetFreeStorageSize();
        return free >= needed || await server.DialogConfirm(question, ("requreMb", needed), ("freeMb", (int)free)) == 0;
    }

    /// <summary>
    /// Checks that the game can read the new files, and begins to use them. Then deletes downloaded files that are no longer on the list.
    /// </summary>
    static void Take(FileList list)
    {
        var newer = SkAssetInfo.FindDelivered(list.Files);
        if (newer.Values.Except(Bundles.Delivered.Values).Any() && ContentCheck.Try(newer) is [var problem, ..])
        {
            SkAssetInfo.Instance.Refuse(list.Revision);
            throw new InvalidDataException(problem);
        }
        SkAssetInfo.Instance.Store(list);
        UseWhatIsThere();
        var store = SkAssetInfo.Delivered;
        foreach (string name in store.Names.Except(list.Files.Select(file => file.HashValue)).ToArray()) SkUtil.DeleteFile(store.PathOf(name));
    }

    static void UseWhatIsThere()
    {
        var before = Bundles.Delivered;
        SkAssetInfo.UseDelivered();
        if (before.Count + Bundles.Delivered.Count > 0) LiveContent.Reload();
    }

    static bool IsProblem(Exception error) => Storage.IsProblem(error) || error is InvalidDataException or JsonException;
}
