using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.Ui.Sorting;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.PlayerData;

// How a player enters the game: with data from the server, with data that an older game has left in the settings, or as a new player.
public sealed partial class UiaData
{
    // The settings in which older games saved all of the player's data.
    const string OldPlayer = "Player", OldStamina = "Player.stamina", OldEnquete = "player_enquete";

    /// <summary>The setting with the number of the player who last played on this device.</summary>
    const string KnownPlayer = "PLAYER_ID";

    /// <summary>The name for players of older games, which did not ask for a name.</summary>
    static string FirstName => Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DEFAULT_PLAYER_NAME);

    static KeyValueStore Settings => KeyValueStore.Shared;

    /// <summary>Checks whether the server can read its data. If the data is damaged, restores the last good copy.</summary>
    /// <returns>A text that asks the player how to continue; null if there is no problem.</returns>
    public async Routine<MESSAGE_MD_COMMON?> Reach()
    {
        if (IsBrennikDummy) return null;
        string problem = await SkData.Opened;
        bool canCopyHelp = problem is "Damaged" or "Foreign";
        if (canCopyHelp && await TellOfCopy(SkData.ReplaceByBackup(triesRepair: true))) problem = await SkData.Opened;
        return problem switch { "" => null, "ReadOnly" => SAVE_READ_ONLY, _ => SAVE_UNREADABLE };
    }

    /// <summary>
    /// Loads the player's data, or starts the data of a new player. If existing data cannot be read, never starts new data without asking.
    /// </summary>
    /// <returns>A text that asks the player how to continue; null if there is no problem.</returns>
    public async Routine<MESSAGE_MD_COMMON?> Enter()
    {
        if (await Reach() is { } problem) return problem;
        // Find out who plays. The title has usually done so already, unless other data was opened since then.
        if (identifiedIn != SkData.Opened) await CheckPlayerStatusForBootstrap(false);
        try { await Init1(); }
        catch (JsonException damage)
        {
            DebugSystem.PrintError($"The player's data does not fit: {damage.Message}");
            return await TellOfCopy(await SkData.RestoreFromBackup()) ? await Enter() : SAVE_UNREADABLE;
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
            else if (KnowsOtherPlayer) return await TellOfCopy(SkData.ReplaceByBackup(triesRepair: false)) ? await Enter() : SAVE_MISSING;
            else await CreatePlayerData("", "");
        }
        RememberPlayer();
        SkData.SaveBackup();
        GameOption.Instance.Refresh();
        return null;
    }

    /// <summary>If data was restored from the last good copy, tells the player so. Returns the parameter unchanged.</summary>
    async Routine<bool> TellOfCopy(bool hasCopy)
    {
        if (hasCopy) await _Dialog(Words.Of(SAVE_FROM_COPY));
        return hasCopy;
    }

    /// <summary>Opens the settings and the server's data again, because the player may have repaired the files.</summary>
    public void LookAgain()
    {
        Settings.Reload();
        SkData.Open();
    }

    /// <summary>Starts without the data that cannot be read or found. The old files stay on the disk under other names.</summary>
    public void BeginAnew()
    {
        bool isInSettings = Settings.IsUnreadable;
        if (isInSettings) Settings.BeginAnew();
        // Forget the player first. If the game were killed after the next steps, the next start would otherwise look for the old player in the good
        // copy.
        ForgetPlayer();
        if (isInSettings) return;
        if (SkData.Opened.Result != "") SkData.SetAside();
        else
        {
            // Only copy the data, because other profiles still use it.
            SkData.SavePermanentCopy();
            sk.ClearDeviceLoginData();
            identifiedIn = null;
        }
    }

    /// <summary>Starts the data of a new player. Throws an exception if the player already has data.</summary>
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

    /// <summary>Moves the data of an older game from the settings to the server. The settings keep the data until the server has saved it.</summary>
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

    /// <summary>Removes the player's number and choices from the settings, because another player may play here from now on.</summary>
    static void ForgetPlayer()
    {
        string[] choices =
        [
            GameData.BagKey, GroundMapMain.DungeonDifficulty, GroundMapMain.DispatchDifficulty, GroundMapRescueList.RescueMode, StandIns.Chosen,
            CommonDialogBabelRule.Key, .. SortOption.Keys,
        ];
        foreach (string key in (string[])[KnownPlayer, .. choices]) Settings.Remove(key);
        Settings.Save();
    }

    /// <summary>Whether another player has last played on this device.</summary>
    bool KnowsOtherPlayer
    {
        get
        {
            int knownPlayer = Settings.GetInt(KnownPlayer);
            return knownPlayer != 0 && knownPlayer != Player.PlayerId;
        }
    }

    void RememberPlayer()
    {
        // Do not remember players whose data is only in memory, because their data is gone when the program ends.
        if (SkData.File == SkData.Memory) return;
        // Replace damaged settings without asking the player, because they contain nothing important.
        if (Settings.IsDamaged) Settings.BeginAnew();
        if (Settings.IsUnreadable) return;
        bool isUpToDate = Settings.GetInt(KnownPlayer) == Player.PlayerId && !Settings.Has(OldPlayer);
        if (isUpToDate) return;
        // If another player was remembered, the game ended while this account was being moved here. Its runs are on the old device, so the next start
        // ends them.
        if (KnowsOtherPlayer) Boot.Bootstrap.SaveDungeonResetFlag(true);
        foreach (string key in (string[])[OldPlayer, OldStamina, OldEnquete]) Settings.Remove(key);
        Settings.Set(KnownPlayer, Player.PlayerId);
        Settings.Save(isGood: true);
    }

    /// <summary>
    /// Gives the data of an older game to the game core. If the data is damaged, tries the good copy of the settings. Returns false if there is data
    /// that this game cannot read.
    /// </summary>
    static bool TakeOldData()
    {
        while (true)
        {
            // Read the data before the check, because only reading shows whether the settings can be read.
            string data = Settings.GetString(OldPlayer);
            if (Settings.IsUnreadable) return false;
            if (data == "" || TryGiveToGameCore(data)) return true;
            if (!Settings.TakeCopy()) return false;
        }
    }

    static bool TryGiveToGameCore(string data)
    {
        try
        {
            GiveToGameCore(data);
            return true;
        }
        catch (Exception problem) when (problem is JsonException or NotSupportedException) { return false; }
    }

    /// <summary>Gives the player's data to the game core. Throws an exception if the data is damaged or comes from a newer game.</summary>
    static void GiveToGameCore(string data)
    {
        switch (GameData.WriteGameDataJSONString(data))
        {
            case Const.ResultCode.JSONTextOfNewerGame: throw new NotSupportedException("The player's data is from a newer game.");
            case Const.ResultCode.NoError when MakesSense(): return;
            default: throw new JsonException("The game core cannot read the player's data.");
        }
    }

    /// <summary>
    /// Returns whether the loaded data has at least one character and a valid level, as every player's data does. Some damage only shows when these
    /// values are read.
    /// </summary>
    static bool MakesSense()
    {
        try { return GameData.Instance.GetPartyWarehouseUsefulSize().incount[0] > 0 && NaData.Instance.ReadUserLevel().stamina > 0; }
        catch (Exception damage)
        {
            DebugSystem.PrintError($"The player's data makes no sense: {damage.Message}");
            return false;
        }
    }

    /// <summary>Reads a small part of an older game's data. If this part is damaged, the player continues without it.</summary>
    static void Restore<T>(string key, Action<T> take) where T : new()
    {
        try { take(SkJson.Read<T>(JsonNode.Parse(Settings.GetString(key, "null")))); }
        catch (Exception damage) when (damage is JsonException or InvalidOperationException or FormatException or ArgumentException)
        {
            DebugSystem.Warning($"The setting \"{key}\" is damaged and was reset: {damage.Message}");
        }
    }
}
