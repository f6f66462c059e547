using System.Text.Json;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>
/// Brings what the server has changed in the game's files. It comes beside what is there, is tried whole, and counts from the moment on in which its list is
/// written. Whatever fails before leaves the game as it was, and the player goes on with that.
/// </summary>
public sealed class Deliveries(UiaData server)
{
    /// <summary>Brings all files up to date, or finds out that they are whole.</summary>
    public async Routine Bring()
    {
        bool withVoices = UiaData.IsVoiceDownload;
        try
        {
            if (!SkAssetSimpleCheck.IsDownloadRequired(withVoices)) return;
            var list = await new SkAssetListCheck(server.sk, SkAssetInfo.EAssetID.BASIC, SkAssetInfo.EAssetID.VOICE).Exec();
            var missing = new SkAssetDifference(await FindFiles(), list.Files, withVoices);
            if (missing.ChangedFiles is [var first, ..] && !await Fetch(list.BaseUrl, first, missing)) return;
            // While nobody tells what is newest, the game keeps what it has.
            if (list.Revision != "" || Bundles.Delivered.Count == 0) Take(list);
        }
        catch (Exception problem) when (IsProblem(problem))
        {
            DebugSystem.Warning($"New files cannot be downloaded or used: {problem.Message}");
            await server.DialogNotice(BRENNIK_DIALOG_MSG_ASSET_DOWNLOAD_ERROR);
        }
    }

    /// <summary>Fetches files that come together. Without them all come one by one, so that nobody need hear of a failure.</summary>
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

    /// <summary>Goes back to what came with the game.</summary>
    public static async Routine Delete()
    {
        SkAssetInfo.Instance.ResetForOsAssetDelete();
        UseWhatIsThere();
        await Task.Run(() =>
        {
            SkUtil.DeleteFile(SkAssetPackInfo.GetAssetListFileName());
            if (!Directory.Exists(SkAssetInfo.GetDownloadDirPath())) return;
            // A deletion that was broken off has left its folder under a longer name.
            foreach (string name in (string[])[SkAssetInfo.GetAssetName(), SkAssetPackInfo.GetAssetName()])
                foreach (string folder in Directory.GetDirectories(SkAssetInfo.GetDownloadDirPath(), name + "*")) SkUtil.DeleteDir(folder);
        });
        SkAssetPackInfo.Instance.Reset();
    }

    /// <summary>All files are read, unless somebody has done so since the game came. What was delivered and has suffered since then goes.</summary>
    static async Routine<List<ListedFile>> FindFiles()
    {
        var here = SkAssetInfo.GetSavedAssetList();
        var store = SkAssetInfo.Delivered;
        if (here.Count > 0 && SkAssetInfo.Instance.Revision != "") return [.. here, .. SkAssetInfo.GetOwnAssetList(), .. store.Names.Select(name => ListedFile.Of(name, name))];
        var found = await new SkAssetHashCalc(SkAssetInfo.GetExistingAssetFiles()).Check();
        foreach (string damaged in store.Names.Except(found.Select(file => file.HashValue)).ToArray()) SkUtil.DeleteFile(store.PathOf(damaged));
        return [.. found];
    }

    /// <returns>False when the game stays as it is.</returns>
    async Routine<bool> Fetch(string? baseUrl, ListedFile first, SkAssetDifference missing)
    {
        if (baseUrl == null)
        {
            // Nothing newer is wanted, but what came with the game.
            await server.DialogNotice(BRENNIK_DIALOG_MSG_ASSET_LOCAL_ERROR, ("msg", first.Name));
            return false;
        }
        if (!await HasRoom(SkUtil.ToMegabyte(missing.TotalSize), BRENNIK_DIALOG_MSG_STORAGE_SIZE_WARNING_MB_FOR_DL)) return false;
        server.ProcState = UiaData.EProcState.FILE_DOWNLOAD;
        await new SkAssetDownload(baseUrl, missing.ChangedFiles, SkAssetInfo.Delivered).Exec();
        return true;
    }

    /// <summary>The player decides when it may not be enough.</summary>
    async Routine<bool> HasRoom(int needed, MESSAGE_MD_BOOTSTRAP question)
    {
        long free = StorageChecker.GetFreeStorageSize();
        return free >= needed || await server.DialogConfirm(question, ("requreMb", needed), ("freeMb", (int)free)) == 0;
    }

    /// <summary>Reads everything as the game would with the new files, and then begins to use them.</summary>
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
