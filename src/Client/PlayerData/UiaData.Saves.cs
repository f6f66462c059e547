using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Native;

namespace Quorlane.Client.PlayerData;

// Saves the player's data on the server. It consists of named sections, of which only changed ones are sent.
public sealed partial class UiaData
{
    /// <summary>The number of the last save that was requested. The requested saves are numbered from 1 on.</summary>
    int lastRequestedSave;
    /// <summary>The number of the last requested save whose changes are on the server. One upload can complete several requested saves.</summary>
    int lastCompletedSave;

    /// <summary>The ids of received presents, which the next save reports to the server.</summary>
    public HashSet<long> Receipts { get; } = [];

    /// <summary>Whether normal saves do nothing, because a lesson is not over yet, or the payment for a change has failed.</summary>
    [NotAuthored] public bool DoNotSavePlayerData { get; set; }

    /// <summary>Whether the game returned to the title while calls to the server were running. The data may then contain unpaid purchases.</summary>
    bool wereCallsInterrupted;

    /// <summary>Loads the player's data from the server. If the server's data is damaged, the promise is rejected.</summary>
    public Promise Init1() => _WithRetry(_LoadPlayerData);

    /// <summary>Saves all changes. Must be called after each important change. One save can serve several waiting callers.</summary>
    public Promise SaveGameDataJSONtoServer()
    {
        lastRequestedSave++;
        int thisSave = lastRequestedSave;
        return _WithRetry(async () =>
        {
            // While this save was waiting, another one may already have included its changes.
            if (thisSave > lastCompletedSave) await _SavePlayerData();
        });
    }

    /// <summary>Saves all changes. If the server refuses, the changes stay in the game, and the next save includes them.</summary>
    public async Routine SaveFinishedChanges() => await SaveGameDataJSONtoServer().WithScreenLock().Settled();

    /// <summary>Saves small changes during a run. Errors are ignored, because the run can continue without a save.</summary>
    public void SaveDuringRun() => _waitUntilUnlock(() => _SavePlayerData()).Catch(_ => { });

    public async Routine _LoadPlayerData()
    {
        var player = (await sk.GetPlayerDataAll())["player"];
        // The game core can only read data of the current version. The data of a new player is still empty and has no version.
        bool hasCurrentVersion = SkUtil.GetPlayerDataVersion(player) == SkConst.PLAYER_DATA_VERSION;
        if (hasCurrentVersion) LoadIntoGameCore(player.Serialize());
        Player.SetPlayer(player);
        ForgetStateOfOldData();
        GameData.Current?.InitializeParameter();
        // Delete the request for rescue if no party is waiting any more (index below 0). The file of its run may have been lost.
        if (!Player.RescueRequest.IsNone && GameData.Current?.GetRescuePartyIndex() < 0) Player.RescueRequest.Cancel(resetHospitalization: true);
        // Send these requests one after the other. If the server does not answer, the player then sees only one error.
        await _LoadVirtualCurrenty();
        await _CheckFriendLimit();
        // "AageZone" is the age group of the player.
        await _GetAageZone();
        if (Player.IsRegisterd) await _AdjustFriendLimit();
    }

    void ForgetStateOfOldData()
    {
        ForgetLotteries();
        Receipts.Clear();
        DoNotSavePlayerData = false;
        wereCallsInterrupted = false;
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
    /// <param name="allowEmpty">True to send no request if no section has changed. False to send a request in any case.</param>
    /// <returns>The server's reply; an empty one if nothing was sent.</returns>
    public async Routine<SkJsonNode> _SaveWith(Func<IReadOnlyDictionary<string, JsonNode>, Promise<SkJsonNode>> send, bool allowEmpty = false)
    {
        // First tell the server which presents the player has received, because the request below does not. Otherwise, he could get them twice.
        if (Receipts.Count > 0) await _SavePlayerData();
        return await SaveChanges(send, allowEmpty);
    }

    async Routine<SkJsonNode> SaveChanges(Func<IReadOnlyDictionary<string, JsonNode>, Promise<SkJsonNode>> send, bool allowEmpty)
    {
        // Note which requested saves this upload completes. It may lack changes that are made while it is running.
        int lastIncludedSave = lastRequestedSave;
        var (coreSections, recordSections) = await ReadChangedSections();
        var sections = Join(coreSections, recordSections);
        // Add an unchanged section if there is no changed one, because no request is sent without sections.
        if (sections.Count == 0 && !allowEmpty) sections.Add("player_main", SkJson.Write(Player.PlayerMain));
        var reply = sections.Count > 0 ? await send(sections) : new SkJsonNode();
        bool wasRefused = SkUtil.HasErrorDetail(reply);
        if (wasRefused) return reply;
        Player.SetVirtualCurrency(reply);
        // Mark the sections as saved, so that the next save only contains later changes.
        Player.MarkUploaded(recordSections);
        await NaData.Instance.MarkSuccessGameDataJSON();
        lastCompletedSave = Math.Max(lastCompletedSave, lastIncludedSave);
        // Update the client's copies of the characters, parties and bags that have changed in the game core.
        GameData.Current?.UpdateCopiesOf(coreSections.Keys);
        return reply;
    }

    /// <summary>Returns the sections that have changed since the last save. If they cannot be read, returns to the title.</summary>
    async Routine<(Dictionary<string, string> OfGameCore, Dictionary<string, JsonNode> OfRecord)> ReadChangedSections()
    {
        // Read the sections of the game core, and those of the client. Each of the two has a part of the player's data.
        try { return (await NaData.Instance.ReadGameDataJSONStringEx(), Player.ToKeyValueDict()); }
        catch (Exception problem) when (problem is not OperationCanceledException)
        {
            await ToBootstrap(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", problem.Message));
            throw;
        }
    }

    /// <summary>Saves all remaining changes when the program ends. Does not wait for the reply, because the server finishes the save.</summary>
    void SaveRemainingChanges()
    {
        if (DoNotSavePlayerData || !Player.IsRegisterd) return;
        bool isRequestedSaveMissing = lastRequestedSave != lastCompletedSave;
        bool hasUnreportedPresents = Receipts.Count > 0;
        bool isSaveNecessary = isRequestedSaveMissing || hasUnreportedPresents;
        // If requests to the server were interrupted, save only if necessary, because the data may contain a purchase that was not paid.
        if (wereCallsInterrupted && !isSaveNecessary) return;
        var gameCoreData = new NaReadGameDataJSONStringEx();
        gameCoreData.Exec();
        sk.SavePlayerData(Join(gameCoreData.Sections, Player.ToKeyValueDict()), [.. Receipts]);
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
