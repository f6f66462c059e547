using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.Ui.Sorting;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.PlayerData;

// How somebody comes into the game: from the server, with data that an older game left in the settings, or as a new player.
public sealed partial class UiaData
{
    /// <summary>Where older games kept everything.</summary>
    const string OldPlayer = "Player", OldStamina = "Player.stamina", OldEnquete = "player_enquete";

    /// <summary>By this a device knows that its player has been here before.</summary>
    const string KnownPlayer = "PLAYER_ID";

    /// <summary>Older games asked nobody for a name.</summary>
    static string FirstName => Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DEFAULT_PLAYER_NAME);

    static KeyValueStore Settings => KeyValueStore.Shared;

    /// <summary>Finds out whether the server has its data.</summary>
    /// <returns>What the player must decide first; none when all is well.</returns>
    public async Routine<MESSAGE_MD_COMMON?> Reach()
    {
        if (IsBrennikDummy) return null;
        string problem = await SkData.Opened;
        if (problem is "Damaged" or "Foreign" && await GoesOn(SkData.TakeCopy(mends: true))) problem = await SkData.Opened;
        return problem switch { "" => null, "ReadOnly" => SAVE_READ_ONLY, _ => SAVE_UNREADABLE };
    }

    /// <summary>Nobody begins anew over data that only cannot be read now.</summary>
    /// <returns>What the player must decide first; none when all is well.</returns>
    public async Routine<MESSAGE_MD_COMMON?> Enter()
    {
        if (await Reach() is { } problem) return problem;
        // The title has asked already, unless other data was opened since.
        if (foundIn != SkData.Opened) await CheckPlayerStatusForBootstrap(false);
        try { await Init1(); }
        catch (JsonException damage)
        {
            DebugSystem.PrintError($"The player's data does not fit: {damage.Message}");
            return await GoesOn(await SkData.GoBack()) ? await Enter() : SAVE_UNREADABLE;
        }
        catch (NotSupportedException) { return SAVE_UNREADABLE; }
        if (Player.DataStatus == UiaPlayer.PlayerDataStatus.UNKNOWN) return SAVE_UNREADABLE;
        if (!Player.IsRegisterd)
        {
            if (IsBrennikDummy)
            {
                await CreatePlayerData("", "");
                GameOption.Instance.Refresh();
                return null;
            }
            if (!TakeOldData()) return SAVE_UNREADABLE;
            if (Settings.Has(OldPlayer)) await MoveOldData();
            else if (Settings.GetInt(KnownPlayer) is not 0 and var known && known != Player.PlayerId)
                return await GoesOn(SkData.TakeCopy(mends: false)) ? await Enter() : SAVE_MISSING;
            else await CreatePlayerData("", "");
        }
        RememberPlayer();
        SkData.KeepCopy();
        GameOption.Instance.Refresh();
        return null;
    }

    /// <summary>Tells the player when something has come from the good copy.</summary>
    async Routine<bool> GoesOn(bool hasCopy)
    {
        if (hasCopy) await _Dialog(Words.Of(SAVE_FROM_COPY));
        return hasCopy;
    }

    /// <summary>Somebody may have put right what could not be read.</summary>
    public void LookAgain()
    {
        Settings.Reload();
        SkData.Open();
    }

    /// <summary>The player does without data that cannot be read or found. What there is of it stays on the disk under other names.</summary>
    public void BeginAnew()
    {
        bool isInSettings = Settings.IsUnreadable;
        if (isInSettings) Settings.BeginAnew();
        // First, or a game that is killed in between would look for them in the good copy.
        ForgetPlayer();
        if (isInSettings) return;
        if (SkData.Opened.Result != "") SkData.SetAside();
        else
        {
            // Other profiles go on with the same data.
            SkData.CopyAside();
            sk.ClearDeviceLoginData();
            foundIn = null;
        }
    }

    /// <summary>Begins a new player's data, never over that of somebody else.</summary>
    public Promise CreatePlayerData(string defaultName, string profileText) => _waitUntilUnlock(async () =>
    {
        if (Player.DataStatus != UiaPlayer.PlayerDataStatus.EMPTY) throw new InvalidOperationException("This player has data already.");
        int friends = (await sk.GetFriendsLimit())["friend_limit"].AsInt;
        await NaData.Instance.NaInitializeGameData();
        var level = NaData.Instance.ReadUserLevel();
        Player.Begin(level.stamina, level.level, defaultName, profileText);
        Player.Friend.Limit = (await sk.SetFriendsLimit(Math.Max(level.friendCount, friends)))["friend_limit"].AsInt;
        await _SavePlayerData();
    });

    /// <summary>The settings keep it until the server surely has it.</summary>
    async Routine MoveOldData()
    {
        Player.Begin(NaData.Instance.ReadUserLevel().stamina, userName: FirstName);
        Restore<UiaPlayer.CStamina>(OldStamina, stamina => Player.PlayerMain.Stamina = stamina);
        Restore<UiaPlayer.CPlayerEnquete>(OldEnquete, answers => Player.PlayerEnquete = answers);
        NaData.Instance.ClearGameDataJSONDiffCache();
        await SaveEnquete();
        await _WithRetry(_AdjustFriendLimit);
        await SaveGameDataJSONtoServer();
    }

    /// <summary>Somebody else may play here from now on, who misses nobody, and goes by no choice of the one before.</summary>
    static void ForgetPlayer()
    {
        string[] choices =
            [GameData.BagKey, GroundMapMain.DungeonDifficulty, GroundMapMain.DispatchDifficulty, GroundMapRescueList.RescueMode, StandIns.Chosen, CommonDialogBabelRule.Key, .. SortOption.Keys];
        foreach (string key in (string[])[KnownPlayer, .. choices]) Settings.Remove(key);
        Settings.Save();
    }

    void RememberPlayer()
    {
        // What the server cannot keep is gone after this play.
        if (SkData.File == SkData.Memory) return;
        // Settings alone are no reason to ask.
        if (Settings.IsDamaged) Settings.BeginAnew();
        if (Settings.IsUnreadable || Settings.GetInt(KnownPlayer) == Player.PlayerId && !Settings.Has(OldPlayer)) return;
        // The game ended in the moment in which the account came here, and its runs are elsewhere.
        if (Settings.GetInt(KnownPlayer) is not 0 and var before && before != Player.PlayerId) Boot.Bootstrap.SaveDungeonResetFlag(true);
        foreach (string old in (string[])[OldPlayer, OldStamina, OldEnquete]) Settings.Remove(old);
        Settings.Set(KnownPlayer, Player.PlayerId);
        Settings.Save(isGood: true);
    }

    /// <summary>Gives it to the game core, if need be from its good copy. False when there is some that this game cannot read.</summary>
    static bool TakeOldData()
    {
        while (Settings.IsUnreadable || Settings.GetString(OldPlayer) is { Length: > 0 } data && !Takes(data))
            if (Settings.IsUnreadable || !Settings.TakeCopy()) return false;
        return !Settings.IsUnreadable;
    }

    static bool Takes(string data)
    {
        try
        {
            Take(data);
            return true;
        }
        catch (Exception problem) when (problem is JsonException or NotSupportedException) { return false; }
    }

    /// <summary>Gives the player's data to the game core. Fails when it is damaged, or from a newer game.</summary>
    static void Take(string data)
    {
        switch (GameData.WriteGameDataJSONString(data))
        {
            case Const.ResultCode.JSONTextOfNewerGame: throw new NotSupportedException("The player's data is from a newer game.");
            case Const.ResultCode.NoError when MakesSense(): return;
            default: throw new JsonException("The game core cannot read the player's data.");
        }
    }

    /// <summary>Everybody has characters and a level. Some damage shows only when they are asked for.</summary>
    static bool MakesSense()
    {
        try { return GameData.Instance.GetPartyWarehouseUsefulSize().incount[0] > 0 && NaData.Instance.ReadUserLevel().stamina > 0; }
        catch (Exception damage)
        {
            DebugSystem.PrintError($"The player's data makes no sense: {damage.Message}");
            return false;
        }
    }

    /// <summary>Damage to such small things keeps nobody from playing.</summary>
    static void Restore<T>(string key, Action<T> take) where T : new()
    {
        try { take(SkJson.Read<T>(JsonNode.Parse(Settings.GetString(key, "null")))); }
        catch (Exception damage) when (damage is JsonException or InvalidOperationException or FormatException or ArgumentException)
        {
            DebugSystem.Warning($"The setting \"{key}\" is damaged and was reset: {damage.Message}");
        }
    }
}
