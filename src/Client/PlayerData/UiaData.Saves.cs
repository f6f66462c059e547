using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Native;

namespace Quorlane.Client.PlayerData;

// The player's data is in the game core and in the player's record. The server has both in named sections, of which it gets what has changed.
public sealed partial class UiaData
{
    /// <summary>How often a save was asked for, and up to which of them the server has everything.</summary>
    int asked, kept;

    /// <summary>Presents that the player has, while the server does not know of it yet.</summary>
    public HashSet<long> Receipts { get; } = [];

    /// <summary>For tries that leave no trace, until everything comes from the server again. Only plain saves heed it.</summary>
    [NotAuthored] public bool DoNotSavePlayerData { get; set; }

    /// <summary>The playing game ended within a sequence of calls, which may have changed what is not paid yet.</summary>
    bool wasBrokenOff;

    /// <summary>Gets everything from the server, in place of what the game has. Fails, and changes nothing, when it does not fit.</summary>
    public Promise Init1() => _WithRetry(_LoadPlayerData);

    /// <summary>To be called after whatever the player would miss. One save serves all who ask while another is under way.</summary>
    public Promise SaveGameDataJSONtoServer()
    {
        int mine = ++asked;
        return _WithRetry(async () =>
        {
            if (mine > kept) await _SavePlayerData();
        });
    }

    /// <summary>For what is done already, whether it can be saved now or not. If not, the player has heard of it, and the next save takes it along.</summary>
    public async Routine KeepWhatIsDone() => await SaveGameDataJSONtoServer().WithScreenLock().Settled();

    /// <summary>
    /// For small things that change in a run: it goes on where it was cut off, and so should they. One try is enough, because a run goes on also where
    /// nothing can be saved.
    /// </summary>
    public void KeepInRun() => _waitUntilUnlock(() => _SavePlayerData()).Catch(_ => { });

    public async Routine _LoadPlayerData()
    {
        var player = (await sk.GetPlayerDataAll())["player"];
        if (SkUtil.GetPlayerDataVersion(player) == SkConst.PLAYER_DATA_VERSION) Take(player.Serialize());
        Player.SetPlayer(player);
        ForgetLotteries();
        Receipts.Clear();
        DoNotSavePlayerData = wasBrokenOff = false;
        GameData.Current?.InitializeParameter();
        // A run that has vanished from the disk has brought its party home, and nobody waits any more.
        if (!Player.RescueRequest.IsNone && GameData.Current?.GetRescuePartyIndex() < 0) Player.RescueRequest.Cancel(resetHospitalization: true);
        // One after the other, so that the player hears only once of a server that does not answer.
        await _LoadVirtualCurrenty();
        await _CheckFriendLimit();
        await _GetAageZone();
        if (Player.IsRegisterd) await _AdjustFriendLimit();
    }

    /// <param name="inventoryIds">Presents that are received with it.</param>
    public async Routine _SavePlayerData(IReadOnlyList<long>? inventoryIds = null)
    {
        Receipts.UnionWith(inventoryIds ?? []);
        if (DoNotSavePlayerData || Player.DataStatus == UiaPlayer.PlayerDataStatus.UNKNOWN) return;
        long[] told = [.. Receipts];
        var reply = await Send(sections => sk.SavePlayerData(sections, told), allowEmpty: told.Length == 0);
        if (!SkUtil.HasErrorDetail(reply)) Receipts.ExceptWith(told);
    }

    /// <summary>Saves in one request with something else: both happen, or neither.</summary>
    /// <param name="request">Sends the sections that have changed. There is at least one, unless none are allowed.</param>
    /// <returns>The reply; one that holds nothing when there was nothing to send.</returns>
    public async Routine<SkJsonNode> _SaveWith(Func<IReadOnlyDictionary<string, JsonNode>, Promise<SkJsonNode>> request, bool allowEmpty = false)
    {
        // Only a plain save can tell that presents were received, and their goods must not go without it.
        if (Receipts.Count > 0) await _SavePlayerData();
        return await Send(request, allowEmpty);
    }

    async Routine<SkJsonNode> Send(Func<IReadOnlyDictionary<string, JsonNode>, Promise<SkJsonNode>> request, bool allowEmpty)
    {
        int upTo = asked;
        var (native, own) = await ReadChanges();
        var all = Join(native, own);
        // A request must name some section; this one tells the server what it has already.
        if (all.Count == 0 && !allowEmpty) all.Add("player_main", SkJson.Write(Player.PlayerMain));
        var reply = all.Count > 0 ? await request(all) : new SkJsonNode();
        // An error that the caller accepts: nothing of the request has happened.
        if (SkUtil.HasErrorDetail(reply)) return reply;
        Player.SetVirtualCurrency(reply);
        Player.MarkUploaded(own);
        await NaData.Instance.MarkSuccessGameDataJSON();
        kept = Math.Max(kept, upTo);
        GameData.Current?.TakeChanges(native.Keys);
        return reply;
    }

    /// <summary>What the server does not surely have. When the game itself cannot tell, the player hears of it as of any other save that fails.</summary>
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
    /// Whatever differs, as nobody asks for a save after small things. Nobody waits for the reply any more, but the service ends only when it has done
    /// this. At the title, the player's data has not come yet.
    /// </summary>
    void SaveWhatIsLeft()
    {
        if (wasBrokenOff && asked == kept && Receipts.Count == 0 || DoNotSavePlayerData || !Player.IsRegisterd) return;
        var native = new NaReadGameDataJSONStringEx();
        native.Exec();
        sk.SavePlayerData(Join(native.Sections, Player.ToKeyValueDict()), [.. Receipts]);
        SkData.KeepCopy();
    }

    /// <param name="native">From the game core, each with its name in front.</param>
    static Dictionary<string, JsonNode> Join(Dictionary<string, string> native, Dictionary<string, JsonNode> own)
    {
        var all = new Dictionary<string, JsonNode>(own);
        foreach (var (name, json) in JsonNode.Parse($"{{{string.Join(',', native.Values)}}}")!.AsObject()) all.TryAdd(name, json!);
        return all;
    }
}
