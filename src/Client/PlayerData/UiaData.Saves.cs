using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Native;

namespace Quorlane.Client.PlayerData;

// Saves of the player's data. The data consists of named sections, in the game core and in the player's record. The server gets the sections that
// have changed.
public sealed partial class UiaData
{
    // The number of saves that were requested, and how many of these requests the last successful save included.
    int requestedSaves, completedSaves;

    /// <summary>The numbers of presents that the player has received, but that the server still has as unreceived.</summary>
    public HashSet<long> Receipts { get; } = [];

    /// <summary>
    /// Whether saves do nothing, so that the player can try something without consequences, as in a lesson. The next time that the data is loaded
    /// sets this to false. Saves together with another request still work.
    /// </summary>
    [NotAuthored] public bool DoNotSavePlayerData { get; set; }

    /// <summary>Whether the player left the game during a sequence of calls. The data may then contain changes that are not paid yet.</summary>
    bool wasBrokenOff;

    /// <summary>
    /// Loads all data from the server, in place of the present data. If the server's data is damaged, the promise is rejected and nothing changes.
    /// </summary>
    public Promise Init1() => _WithRetry(_LoadPlayerData);

    /// <summary>
    /// Saves all changes. Must be called after each change that the player would miss. If several callers wait for a save, one save is enough for
    /// all.
    /// </summary>
    public Promise SaveGameDataJSONtoServer()
    {
        requestedSaves++;
        int ownRequest = requestedSaves;
        return _WithRetry(async () =>
        {
            if (ownRequest > completedSaves) await _SavePlayerData();
        });
    }

    /// <summary>Saves a step that has already taken place. If the save fails, the player is told, and the next save includes the step.</summary>
    public async Routine KeepWhatIsDone() => await SaveGameDataJSONtoServer().WithScreenLock().Settled();

    /// <summary>
    /// Saves small changes during a run, so that they are still there if the game is interrupted. Errors are ignored, because the run can continue
    /// without a save.
    /// </summary>
    public void KeepInRun() => _waitUntilUnlock(() => _SavePlayerData()).Catch(_ => { });

    public async Routine _LoadPlayerData()
    {
        var player = (await sk.GetPlayerDataAll())["player"];
        if (SkUtil.GetPlayerDataVersion(player) == SkConst.PLAYER_DATA_VERSION) GiveToGameCore(player.Serialize());
        Player.SetPlayer(player);
        ForgetLotteries();
        Receipts.Clear();
        DoNotSavePlayerData = false;
        wasBrokenOff = false;
        GameData.Current?.InitializeParameter();
        // Delete the request for rescue if no party waits any more. This happens when the file of the party's run has been lost.
        if (!Player.RescueRequest.IsNone && GameData.Current?.GetRescuePartyIndex() < 0) Player.RescueRequest.Cancel(resetHospitalization: true);
        // Send these requests one after the other. If the server does not answer, the player then sees only one error.
        await _LoadVirtualCurrenty();
        await _CheckFriendLimit();
        await _GetAageZone();
        if (Player.IsRegisterd) await _AdjustFriendLimit();
    }

    /// <summary>Saves the sections that have changed. The caller must hold the lock.</summary>
    /// <param name="inventoryIds">The numbers of presents that the player receives with this save.</param>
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
        // Save received presents first, because only a plain save can report them. Without this report, the server would still have presents whose
        // contents are already saved.
        if (Receipts.Count > 0) await _SavePlayerData();
        return await Send(request, allowEmpty);
    }

    async Routine<SkJsonNode> Send(Func<IReadOnlyDictionary<string, JsonNode>, Promise<SkJsonNode>> request, bool allowEmpty)
    {
        int includedRequests = requestedSaves;
        var (coreSections, recordSections) = await ReadChanges();
        var sections = Join(coreSections, recordSections);
        // Add a section that has not changed, because the request needs at least one.
        if (sections.Count == 0 && !allowEmpty) sections.Add("player_main", SkJson.Write(Player.PlayerMain));
        var reply = sections.Count > 0 ? await request(sections) : new SkJsonNode();
        // Stop if the server has refused the request and the caller accepts this error. Nothing was saved.
        if (SkUtil.HasErrorDetail(reply)) return reply;
        Player.SetVirtualCurrency(reply);
        Player.MarkUploaded(recordSections);
        await NaData.Instance.MarkSuccessGameDataJSON();
        completedSaves = Math.Max(completedSaves, includedRequests);
        GameData.Current?.TakeChanges(coreSections.Keys);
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
    /// Saves all remaining changes when the program ends, because small changes are not saved at once. The service finishes the save before it
    /// closes. Does nothing at the title, where no data is loaded yet.
    /// </summary>
    void SaveWhatIsLeft()
    {
        if (DoNotSavePlayerData || !Player.IsRegisterd) return;
        // After an interrupted sequence, only save if a save was still due. All other changes may be unpaid.
        bool isSaveDue = requestedSaves != completedSaves || Receipts.Count > 0;
        if (wasBrokenOff && !isSaveDue) return;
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
