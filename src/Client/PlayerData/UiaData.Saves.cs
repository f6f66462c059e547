using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Native;

namespace Quorlane.Client.PlayerData;

// Saves the player's data on the server. The data consists of named sections: those of the game core, and those of <see cref="Player"/>. Only sections that
// have changed are sent.
public sealed partial class UiaData
{
    /// <summary>The number of the last request for a save. Requests are numbered from 1.</summary>
    int lastSaveRequest;
    /// <summary>The number of the last request whose changes are saved. One save can serve several requests.</summary>
    int lastServedRequest;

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
        lastSaveRequest++;
        int ownRequest = lastSaveRequest;
        return _WithRetry(async () =>
        {
            // While this request was waiting, another save may already have included its changes.
            if (ownRequest > lastServedRequest) await _SavePlayerData();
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
        if (SkUtil.GetPlayerDataVersion(player) == SkConst.PLAYER_DATA_VERSION) LoadIntoGameCore(player.Serialize());
        Player.SetPlayer(player);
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
        var reply = await Send(sections => sk.SavePlayerData(sections, receivedPresents), allowEmpty: receivedPresents.Length == 0);
        if (!SkUtil.HasErrorDetail(reply)) Receipts.ExceptWith(receivedPresents);
    }

    /// <summary>Saves the changed sections together with another request. Either both succeed, or neither does.</summary>
    /// <param name="request">Sends the request with the changed sections. There is always at least one section, unless allowEmpty is true.</param>
    /// <returns>The server's reply; an empty one if there was nothing to send.</returns>
    public async Routine<SkJsonNode> _SaveWith(Func<IReadOnlyDictionary<string, JsonNode>, Promise<SkJsonNode>> request, bool allowEmpty = false)
    {
        // The request below cannot report received presents. Report them in a separate save first, or the player could receive them twice.
        if (Receipts.Count > 0) await _SavePlayerData();
        return await Send(request, allowEmpty);
    }

    async Routine<SkJsonNode> Send(Func<IReadOnlyDictionary<string, JsonNode>, Promise<SkJsonNode>> request, bool allowEmpty)
    {
        // This save serves all requests until now. Later requests need another save, because their changes can be missing from this one.
        int servedRequest = lastSaveRequest;
        var (coreSections, recordSections) = await ReadChanges();
        var sections = Join(coreSections, recordSections);
        // Add a section that has not changed, because the request needs at least one.
        if (sections.Count == 0 && !allowEmpty) sections.Add("player_main", SkJson.Write(Player.PlayerMain));
        var reply = sections.Count > 0 ? await request(sections) : new SkJsonNode();
        // The server has refused the request, and nothing was saved. Return the reply, because the caller handles this error.
        if (SkUtil.HasErrorDetail(reply)) return reply;
        Player.SetVirtualCurrency(reply);
        Player.MarkUploaded(recordSections);
        await NaData.Instance.MarkSuccessGameDataJSON();
        lastServedRequest = Math.Max(lastServedRequest, servedRequest);
        GameData.Current?.ReadChangedSections(coreSections.Keys);
        return reply;
    }

    /// <summary>
    /// Returns the sections that have changed. If they cannot be read, shows an error, returns to the title and throws the exception.
    /// </summary>
    async Routine<(Dictionary<string, string> Native, Dictionary<string, JsonNode> Own)> ReadChanges()
    {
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
        bool isSaveDue = lastSaveRequest != lastServedRequest || Receipts.Count > 0;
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
