using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Native;

namespace Quorlane.Client.PlayerData;

// Saves the player's data on the server. The data consists of named sections: those of the game core, and those of <see cref="Player"/>. Only sections that
// have changed are sent.
public sealed partial class UiaData
{
    /// <summary>How many saves callers have wanted so far. So each wanted save has a number, from 1 on.</summary>
    int lastWantedSave;
    /// <summary>The number of the last wanted save whose changes are on the server. Several wanted saves can be finished by a single one.</summary>
    int lastFinishedSave;

    /// <summary>
    /// The ids of presents that the player has received. The next save reports them, because the server does not know yet that they were received.
    /// </summary>
    public HashSet<long> Receipts { get; } = [];

    /// <summary>
    /// Whether normal saves do nothing, so that a tutorial can change the player's data temporarily. Loading the data resets this to false. Saves that are part
    /// of another request still work.
    /// </summary>
    [NotAuthored] public bool DoNotSavePlayerData { get; set; }

    /// <summary>
    /// Whether the game returned to the title while a sequence of server calls was running. If so, the data may contain changes that the player has not paid
    /// for.
    /// </summary>
    bool wereCallsInterrupted;

    /// <summary>
    /// Replaces all of the player's data by the data on the server. If the server's data is damaged, the promise is rejected and nothing changes.
    /// </summary>
    public Promise Init1() => _WithRetry(_LoadPlayerData);

    /// <summary>
    /// Saves all changes. Must be called after each important change. If several callers wait at the same time, a single save serves them all.
    /// </summary>
    public Promise SaveGameDataJSONtoServer()
    {
        lastWantedSave++;
        int thisSave = lastWantedSave;
        return _WithRetry(async () =>
        {
            // While this save was waiting, another one may already have included its changes.
            if (thisSave > lastFinishedSave) await _SavePlayerData();
        });
    }

    /// <summary>
    /// Saves changes that have already been made and are not undone if the save fails. In that case, the player is told, and the next save includes them.
    /// </summary>
    public async Routine SaveFinishedChanges() => await SaveGameDataJSONtoServer().WithScreenLock().Settled();

    /// <summary>
    /// Saves small changes during a run, so that they are not lost if the game is interrupted. Errors are ignored, because the run can continue without a save.
    /// </summary>
    public void SaveDuringRun() => _waitUntilUnlock(() => _SavePlayerData()).Catch(_ => { });

    public async Routine _LoadPlayerData()
    {
        var player = (await sk.GetPlayerDataAll())["player"];
        // Only load data in the format of this game. A new player has no data yet, and data of another version of the game cannot be read. SetPlayer notices
        // both, and sets Player.DataStatus.
        bool isReadable = SkUtil.GetPlayerDataVersion(player) == SkConst.PLAYER_DATA_VERSION;
        if (isReadable) LoadIntoGameCore(player.Serialize());
        Player.SetPlayer(player);
        // Reset everything that belonged to the old data.
        ForgetLotteries();
        Receipts.Clear();
        DoNotSavePlayerData = false;
        wereCallsInterrupted = false;
        GameData.Current?.InitializeParameter();
        // Delete the request for rescue if no party is waiting for one. This happens if the file of the party's run has been lost.
        if (!Player.RescueRequest.IsNone && GameData.Current?.GetRescuePartyIndex() < 0) Player.RescueRequest.Cancel(resetHospitalization: true);
        // Send these requests one after the other. If the server does not answer, the player then sees only one error.
        await _LoadVirtualCurrenty();
        await _CheckFriendLimit();
        // The age zone is the range of the player's age.
        await _GetAageZone();
        if (Player.IsRegisterd) await _AdjustFriendLimit();
    }

    /// <summary>Saves the sections that have changed. The caller must hold the lock for server calls.</summary>
    /// <param name="inventoryIds">The ids of presents that the player receives with this save.</param>
    public async Routine _SavePlayerData(IReadOnlyList<long>? inventoryIds = null)
    {
        Receipts.UnionWith(inventoryIds ?? []);
        if (DoNotSavePlayerData || Player.DataStatus == UiaPlayer.PlayerDataStatus.UNKNOWN) return;
        long[] receivedPresents = [.. Receipts];
        var reply = await SaveChanges(sections => sk.SavePlayerData(sections, receivedPresents), allowEmpty: receivedPresents.Length == 0);
        if (!SkUtil.HasErrorDetail(reply)) Receipts.ExceptWith(receivedPresents);
    }

    /// <summary>Sends a request that also saves the changed sections. Either all of it succeeds, or nothing.</summary>
    /// <param name="send">Sends the request with the given sections.</param>
    /// <param name="allowEmpty">What to do if no section has changed: send nothing (true), or send the request with an unchanged section (false).</param>
    /// <returns>The server's reply; an empty one if nothing was sent.</returns>
    public async Routine<SkJsonNode> _SaveWith(Func<IReadOnlyDictionary<string, JsonNode>, Promise<SkJsonNode>> send, bool allowEmpty = false)
    {
        // The request below cannot report received presents. Report them in a separate save first, or the player could receive them twice.
        if (Receipts.Count > 0) await _SavePlayerData();
        return await SaveChanges(send, allowEmpty);
    }

    async Routine<SkJsonNode> SaveChanges(Func<IReadOnlyDictionary<string, JsonNode>, Promise<SkJsonNode>> send, bool allowEmpty)
    {
        // This save includes all changes until now. If a caller wants another save while this one is running, its changes can be missing here.
        int includedSave = lastWantedSave;
        var (coreSections, recordSections) = await ReadChangedSections();
        var sections = Join(coreSections, recordSections);
        // If allowEmpty is false, the request must be sent in any case. It needs at least one section, so add one that has not changed.
        if (sections.Count == 0 && !allowEmpty) sections.Add("player_main", SkJson.Write(Player.PlayerMain));
        var reply = sections.Count > 0 ? await send(sections) : new SkJsonNode();
        // The server has refused the request, and nothing was saved. Return the reply, because the caller handles this error.
        if (SkUtil.HasErrorDetail(reply)) return reply;
        Player.SetVirtualCurrency(reply);
        // Mark the sections as saved, so that the next save does not send them again.
        Player.MarkUploaded(recordSections);
        await NaData.Instance.MarkSuccessGameDataJSON();
        lastFinishedSave = Math.Max(lastFinishedSave, includedSave);
        GameData.Current?.ReadChangedSections(coreSections.Keys);
        return reply;
    }

    /// <summary>
    /// Returns the sections that have changed since the last save. If they cannot be read, shows an error, returns to the title and throws the exception.
    /// </summary>
    async Routine<(Dictionary<string, string> OfGameCore, Dictionary<string, JsonNode> OfRecord)> ReadChangedSections()
    {
        // The game core has some of the player's data, and the client has the rest in its record of the player. Both methods only return changed sections.
        try { return (await NaData.Instance.ReadGameDataJSONStringEx(), Player.ToKeyValueDict()); }
        catch (Exception problem) when (problem is not OperationCanceledException)
        {
            await ToBootstrap(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", problem.Message));
            throw;
        }
    }

    /// <summary>
    /// Saves all changes that are not saved yet when the program ends. Does not wait for the end of the save, because the server finishes it before it closes.
    /// Does nothing at the title, where no data is loaded yet.
    /// </summary>
    void SaveRemainingChanges()
    {
        if (DoNotSavePlayerData || !Player.IsRegisterd) return;
        // After interrupted server calls, the data may contain a purchase that was not paid. So do not save it without need, but only if a save was requested,
        // or if the server does not know yet that presents were received (Receipts).
        bool isSaveDue = lastWantedSave != lastFinishedSave || Receipts.Count > 0;
        if (wereCallsInterrupted && !isSaveDue) return;
        // Read the changed sections of the game core.
        var native = new NaReadGameDataJSONStringEx();
        native.Exec();
        sk.SavePlayerData(Join(native.Sections, Player.ToKeyValueDict()), [.. Receipts]);
        SkData.SaveBackup();
    }

    /// <summary>Returns the sections of the game core and of the player's record in one dictionary.</summary>
    /// <param name="native">The sections of the game core, each as a text that begins with the section's name.</param>
    static Dictionary<string, JsonNode> Join(Dictionary<string, string> native, Dictionary<string, JsonNode> own)
    {
        var all = new Dictionary<string, JsonNode>(own);
        var nativeSections = JsonNode.Parse($"{{{string.Join(',', native.Values)}}}")!.AsObject();
        foreach (var (name, json) in nativeSections) all.TryAdd(name, json!);
        return all;
    }
}
