using System.Text.Json;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Downloads changed content files. The game keeps using the old ones until all steps have succeeded.</summary>
public sealed class Deliveries(UiaData server)
{
    /// <summary>Downloads all content files that are new, changed or damaged. If this fails, the game keeps its files.</summary>
    public async Routine DownloadChanges()
    {
        bool withVoices = UiaData.IsVoiceDownload;
        try
        {
            if (!SkAssetSimpleCheck.IsDownloadRequired(withVoices)) return;
            var list = await new SkAssetListCheck(server.sk, SkAssetInfo.EAssetID.BASIC, SkAssetInfo.EAssetID.VOICE).Exec();
            var missing = new SkAssetDifference(await FindExistingFiles(), list.Files, withVoices);
            if (missing.ChangedFiles.Count > 0 && !await Download(list.BaseUrl, missing)) return;
            // Without a revision, the list may lack files that were downloaded earlier, and using it would delete them.
            bool isListComplete = list.Revision != "";
            if (isListComplete || Bundles.Delivered.Count == 0) TestAndUse(list);
        }
        catch (Exception problem) when (IsProblem(problem))
        {
            DebugSystem.Warning($"New files cannot be downloaded or used: {problem.Message}");
            await server.DialogNotice(BRENNIK_DIALOG_MSG_ASSET_DOWNLOAD_ERROR);
        }
    }

    /// <summary>
    /// Downloads and unpacks archives of content files. Errors are only logged, because <see cref="DownloadChanges"/> then downloads the files one by one.
    /// </summary>
    public async Routine DownloadPacks(IReadOnlyList<string> packIds)
    {
        string[] missingPacks = SkAssetPackInfo.Instance.GetDownloadablePackIds(packIds);
        if (missingPacks.Length == 0) return;
        // Packs are only a faster way to get many files. If the game already has all current files, it needs no pack.
        if (!SkAssetInfo.Instance.IsCheckNecessary) return;
        var list = (await server.sk.GetAssetList(SkAssetPackInfo.GetAssetName())).As<FileList>();
        var archives = SkAssetPackInfo.GetFilteredPackFileList(missingPacks, list);
        if (archives.Length == 0 || list.BaseUrl is not { } downloadAddress) return;
        var archiveStore = new AssetStore(SkAssetPackInfo.GetLocalPackDir());
        try
        {
            int neededMegabytes = SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.STORAGE_SIZE_WARNING_MB_FOR_TAR);
            if (!await HasRoom(neededMegabytes, BRENNIK_DIALOG_MSG_STORAGE_SIZE_WARNING_MB_FOR_TAR)) return;
            await DownloadAndUnpack(archives, downloadAddress, archiveStore);
            SkAssetPackInfo.Instance.Store(missingPacks, list.Revision);
        }
        catch (Exception problem) when (IsProblem(problem))
        {
            DebugSystem.Warning($"Archives cannot be downloaded or unpacked, so their files are fetched one by one: {problem.Message}");
        }
        DeleteArchives(archiveStore);
    }

    async Routine DownloadAndUnpack(ListedFile[] archives, string downloadAddress, AssetStore archiveStore)
    {
        server.ProcState = UiaData.EProcState.FILE_DOWNLOAD;
        await new SkAssetDownload(downloadAddress, archives, archiveStore).Exec();
        await new SkAssetExtract([.. archives.Select(archive => archiveStore.PathOf(archive.HashValue))], SkAssetInfo.DownloadedFiles).Exec();
    }

    static void DeleteArchives(AssetStore archiveStore)
    {
        try { SkUtil.DeleteDir(archiveStore.Folder); }
        catch (Exception problem) when (Storage.IsProblem(problem)) { DebugSystem.Warning($"Archives that are no longer needed cannot be deleted: {problem.Message}"); }
    }

    /// <summary>Deletes all downloaded files. The game then uses only the installed files.</summary>
    public static async Routine Delete()
    {
        // First delete the list of downloaded files. Without this list, the game returns to its installed files.
        SkAssetInfo.Instance.ResetForOsAssetDelete();
        UpdateFilesInUse();
        await Task.Run(DeleteDownloadFolders);
        // The list of packs is gone, so from now on, all packs count as not downloaded.
        SkAssetPackInfo.Instance.Reset();
    }

    static void DeleteDownloadFolders()
    {
        string listOfPacks = SkAssetPackInfo.GetAssetListFileName();
        SkUtil.DeleteFile(listOfPacks);
        if (!Directory.Exists(SkAssetInfo.GetDownloadDirPath())) return;
        string folderOfFiles = SkAssetInfo.GetAssetName(), folderOfPacks = SkAssetPackInfo.GetAssetName();
        // Also delete what is left of interrupted deletions: SkUtil.DeleteDir adds a number to a folder's name before it deletes the folder.
        foreach (string name in (string[])[folderOfFiles, folderOfPacks])
            foreach (string folder in Directory.GetDirectories(SkAssetInfo.GetDownloadDirPath(), name + "*")) SkUtil.DeleteDir(folder);
    }

    /// <summary>Returns the existing content files. Reads them all if their checksums are unknown or a full check was requested.</summary>
    static async Routine<List<ListedFile>> FindExistingFiles()
    {
        var filesOnSavedList = SkAssetInfo.GetSavedAssetList();
        // The revision is empty if all files must be read again, for example because one is missing.
        bool areChecksumsKnown = filesOnSavedList.Count > 0 && SkAssetInfo.Instance.Revision != "";
        if (areChecksumsKnown)
        {
            var installedFiles = SkAssetInfo.GetOwnAssetList();
            // The name of a downloaded file is the checksum that it had on the server.
            var downloadedFiles = SkAssetInfo.DownloadedFiles.Names.Select(checksum => ListedFile.Of(name: checksum, sum: checksum));
            return [.. filesOnSavedList, .. installedFiles, .. downloadedFiles];
        }
        return await ReadExistingFiles();
    }

    /// <summary>Returns the existing content files with newly calculated checksums, and deletes damaged downloads.</summary>
    static async Routine<List<ListedFile>> ReadExistingFiles()
    {
        var store = SkAssetInfo.DownloadedFiles;
        // Check reads all files and calculates their checksums.
        var filesWithChecksums = await new SkAssetHashCalc(SkAssetInfo.GetExistingAssetFiles()).Check();
        // A downloaded file is damaged if the checksum of its content is not its name.
        string[] damagedFiles = [.. store.Names.Except(filesWithChecksums.Select(file => file.HashValue))];
        foreach (string name in damagedFiles) SkUtil.DeleteFile(store.PathOf(name));
        // The deleted files are still on this list. Because of their wrong checksums, they do not count as existing files.
        return [.. filesWithChecksums];
    }

    /// <summary>Downloads the missing files, if there is enough space on the disk.</summary>
    /// <returns>False if the server names no address for downloads, or if the player declines.</returns>
    async Routine<bool> Download(string? baseUrl, SkAssetDifference missing)
    {
        if (baseUrl == null)
        {
            // Tell the player to install the game again. There are no downloads, so the missing file should have come with the game.
            await server.DialogNotice(BRENNIK_DIALOG_MSG_ASSET_LOCAL_ERROR, ("msg", missing.ChangedFiles[0].Name));
            return false;
        }
        if (!await HasRoom(SkUtil.ToMegabyte(missing.TotalSize), BRENNIK_DIALOG_MSG_STORAGE_SIZE_WARNING_MB_FOR_DL)) return false;
        server.ProcState = UiaData.EProcState.FILE_DOWNLOAD;
        await new SkAssetDownload(baseUrl, missing.ChangedFiles, SkAssetInfo.DownloadedFiles).Exec();
        return true;
    }

    /// <summary>Returns whether to continue with a download. If the disk has too little free space, the player decides.</summary>
    async Routine<bool> HasRoom(int neededMegabytes, MESSAGE_MD_BOOTSTRAP question)
    {
        long freeMegabytes = StorageChecker.GetFreeStorageSize();
        if (freeMegabytes >= neededMegabytes) return true;
        int answer = await server.DialogConfirm(question, ("requreMb", neededMegabytes), ("freeMb", (int)freeMegabytes));
        return answer == 0;
    }

    /// <summary>Uses the new files if the game can read them. If it cannot, throws and keeps the old ones.</summary>
    static void TestAndUse(FileList list)
    {
        var downloaded = SkAssetInfo.FindDelivered(list.Files);
        bool hasNewFiles = downloaded.Values.Except(Bundles.Delivered.Values).Any();
        // A single error is enough to refuse the new files.
        if (hasNewFiles && ContentCheck.FindErrors(downloaded) is [var problem, ..])
        {
            SkAssetInfo.Instance.MarkAsUnusable(list.Revision);
            throw new InvalidDataException(problem);
        }
        SkAssetInfo.Instance.Store(list);
        UpdateFilesInUse();
        var store = SkAssetInfo.DownloadedFiles;
        string[] unlistedFiles = [.. store.Names.Except(list.Files.Select(file => file.HashValue))];
        foreach (string name in unlistedFiles) SkUtil.DeleteFile(store.PathOf(name));
    }

    /// <summary>Lets the game use the downloaded files that are on the saved list. For all other files, it uses the installed versions.</summary>
    static void UpdateFilesInUse()
    {
        bool hadDownloads = Bundles.Delivered.Count > 0;
        SkAssetInfo.UseDelivered();
        if (hadDownloads || Bundles.Delivered.Count > 0) LiveContent.Reload();
    }

    static bool IsProblem(Exception error) => Storage.IsProblem(error) || error is InvalidDataException or JsonException;
}
