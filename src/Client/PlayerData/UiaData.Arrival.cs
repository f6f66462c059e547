using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.Ui.Sorting;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.PlayerData;

// How a player enters the game: with data from the server, with data of an older version, or as a new player.
public sealed partial class UiaData
{
    // The keys in the settings under which older versions of the game saved all of the player's data.
    const string OldVersionPlayerKey = "Player", OldVersionStaminaKey = "Player.stamina", OldVersionEnqueteKey = "player_enquete";

    /// <summary>The key in the settings for the id of the player who last played on this device.</summary>
    const string LastPlayerKey = "PLAYER_ID";

    /// <summary>The name for players whose data comes from older versions, which did not ask for a name.</summary>
    static string OldPlayerName => Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DEFAULT_PLAYER_NAME);

    static KeyValueStore Settings => KeyValueStore.Shared;

    /// <summary>Checks whether the server's data file can be read. If the file is damaged, restores its backup.</summary>
    /// <returns>The text with which the caller asks the player what to do about a problem; null if there is no problem.</returns>
    public async Routine<MESSAGE_MD_COMMON?> CheckServerData()
    {
        if (IsBrennikDummy) return null;
        string problem = await SkData.Opened;
        bool canBackupHelp = problem is "Damaged" or "Foreign";
        if (canBackupHelp && await TellIfRestored(SkData.ReplaceByBackup(triesRepair: true))) problem = await SkData.Opened;
        return problem switch { "" => null, "ReadOnly" => SAVE_READ_ONLY, _ => SAVE_UNREADABLE };
    }

    /// <summary>Loads the player's data, or creates it if the player is new.</summary>
    /// <returns>The text with which the caller asks the player what to do about a problem; null if there is no problem.</returns>
    public async Routine<MESSAGE_MD_COMMON?> LoadOrCreateData()
    {
        if (await CheckServerData() is { } problem) return problem;
        // Identify the player, unless the title has already done so and no other data file was opened since then.
        if (dataFileOfPlayer != SkData.Opened) await CheckPlayerStatusForBootstrap(checkSnsDataLinkage: false);
        // Init1 loads the player's data from the server.
        try { await Init1(); }
        catch (JsonException damage)
        {
            DebugSystem.PrintError($"The player's data does not fit: {damage.Message}");
            return await LoadIfRestored(await SkData.RestoreFromBackup(), SAVE_UNREADABLE);
        }
        catch (NotSupportedException) { return SAVE_UNREADABLE; }
        bool hasOtherFormatVersion = Player.DataStatus == UiaPlayer.PlayerDataStatus.UNKNOWN;
        if (hasOtherFormatVersion) return SAVE_UNREADABLE;
        if (!Player.IsRegisterd) return await CreateMissingData();
        FinishLoading();
        return null;
    }

    /// <summary>Creates the player's data, because the server has none. Uses the data of an older version of the game if there is any.</summary>
    /// <returns>The text with which the caller asks the player what to do about a problem; null if there is no problem.</returns>
    async Routine<MESSAGE_MD_COMMON?> CreateMissingData()
    {
        MESSAGE_MD_COMMON? noProblem = null;
        bool isWithoutServer = IsBrennikDummy;
        if (isWithoutServer)
        {
            // Without a server, each start of the game begins with a new player.
            await CreatePlayerData(defaultName: "", profileText: "");
            GameOption.Instance.Refresh();
            return noProblem;
        }
        bool isDataOfOldVersionReadable = LoadDataOfOldVersion();
        if (!isDataOfOldVersionReadable) return SAVE_UNREADABLE;
        bool hasDataOfOldVersion = Settings.Has(OldVersionPlayerKey);
        // The settings contain the id of the last player. If the server now has another id, it has lost his data. The backup may still have it.
        bool hasServerLostPlayer = !hasDataOfOldVersion && DoSettingsNameOtherPlayer;
        if (hasServerLostPlayer)
        {
            bool wasRestored = SkData.ReplaceByBackup(triesRepair: false);
            return await LoadIfRestored(wasRestored, problem: SAVE_MISSING);
        }
        if (hasDataOfOldVersion) await MoveDataOfOldVersionToServer();
        else await CreatePlayerData(defaultName: "", profileText: "");
        FinishLoading();
        return noProblem;
    }

    void FinishLoading()
    {
        SavePlayerInSettings();
        SkData.SaveBackup();
        GameOption.Instance.Refresh();
    }

    /// <summary>If the data was restored from the backup, tells the player and loads it. Otherwise returns the problem.</summary>
    async Routine<MESSAGE_MD_COMMON?> LoadIfRestored(bool wasRestored, MESSAGE_MD_COMMON problem) =>
        await TellIfRestored(wasRestored) ? await LoadOrCreateData() : problem;

    /// <summary>If wasRestored is true, tells the player that the data was restored from the backup. Returns wasRestored.</summary>
    async Routine<bool> TellIfRestored(bool wasRestored)
    {
        if (wasRestored) await _Dialog(Words.Of(SAVE_FROM_COPY));
        return wasRestored;
    }

    /// <summary>Opens the settings file and the server's data file again, because the player may have repaired them.</summary>
    public void ReopenFiles()
    {
        Settings.Reload();
        SkData.Open();
    }

    /// <summary>Starts with new data, because the old data cannot be read or found. The old files stay on the disk under other names.</summary>
    public void StartWithNewData()
    {
        if (Settings.IsUnreadable)
        {
            // Replace only the settings file, which cannot be read. The server's data is in another file, and may be intact.
            Settings.BeginAnew();
            Settings.Save();
            return;
        }
        // Remove the player's id from the settings before his data. If only the id were left, the next start would restore the old data.
        RemovePlayerFromSettings();
        string errorOfServerData = SkData.Opened.Result;
        bool isServerDataReadable = errorOfServerData == "";
        if (isServerDataReadable) RemovePlayerFromServerData();
        else SkData.StartNewDatabase();
    }

    /// <summary>Removes only this player, because the file also contains the players of other user profiles.</summary>
    void RemovePlayerFromServerData()
    {
        SkData.SavePermanentCopy();
        sk.ClearDeviceLoginData();
        // Make LoadOrCreateData identify the player again.
        dataFileOfPlayer = null;
    }

    /// <summary>Creates the data of a new player. Throws an exception if the player already has data.</summary>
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

    /// <summary>Moves the data of an older version of the game to the server. The data stays in the settings until the server has saved it.</summary>
    async Routine MoveDataOfOldVersionToServer()
    {
        Player.Begin(NaData.Instance.ReadUserLevel().stamina, userName: OldPlayerName);
        ReadOldSetting<UiaPlayer.CStamina>(OldVersionStaminaKey, stamina => Player.PlayerMain.Stamina = stamina);
        ReadOldSetting<UiaPlayer.CPlayerEnquete>(OldVersionEnqueteKey, answers => Player.PlayerEnquete = answers);
        // Make the next save contain all sections, because the server has none of them yet.
        NaData.Instance.ClearGameDataJSONDiffCache();
        await SaveEnquete();
        await _WithRetry(_AdjustFriendLimit);
        await SaveGameDataJSONtoServer();
    }

    /// <summary>Removes the player's id and personal choices from the settings, because another player may use this device from now on.</summary>
    static void RemovePlayerFromSettings()
    {
        string[] choices =
        [
            GameData.BagKey, GroundMapMain.DungeonDifficulty, GroundMapMain.DispatchDifficulty, GroundMapRescueList.SortOrderKey, StandIns.Chosen,
            CommonDialogBabelRule.Key, .. SortOption.Keys,
        ];
        foreach (string key in (string[])[LastPlayerKey, .. choices]) Settings.Remove(key);
        Settings.Save();
    }

    /// <summary>Whether the settings contain the id of another player, who has last played on this device.</summary>
    bool DoSettingsNameOtherPlayer
    {
        get
        {
            int knownPlayer = Settings.GetInt(LastPlayerKey);
            return knownPlayer != 0 && knownPlayer != Player.PlayerId;
        }
    }

    void SavePlayerInSettings()
    {
        // Save nothing about a player whose data is only in memory, because this data is lost when the program ends.
        if (SkData.File == SkData.Memory) return;
        // Replace damaged settings without asking the player, because they contain nothing important.
        if (Settings.IsDamaged) Settings.BeginAnew();
        // Leave the settings as they are if they cannot be read now. Another program may only be using the file for a moment.
        if (Settings.IsUnreadable) return;
        bool isUpToDate = Settings.GetInt(LastPlayerKey) == Player.PlayerId && !Settings.Has(OldVersionPlayerKey);
        if (!isUpToDate) ReplacePlayerInSettings();
    }

    void ReplacePlayerInSettings()
    {
        // If the settings still name another player, the game was closed while this player's account was being moved to this device.
        bool wasMoveInterrupted = DoSettingsNameOtherPlayer;
        // The files of his runs are still on his old device, so these runs cannot continue here.
        if (wasMoveInterrupted) GiveUpRunsAtNextStart();
        string[] keysOfOldVersion = [OldVersionPlayerKey, OldVersionStaminaKey, OldVersionEnqueteKey];
        foreach (string key in keysOfOldVersion) Settings.Remove(key);
        Settings.Set(LastPlayerKey, Player.PlayerId);
        // The player's data could be loaded, so these settings are good and also replace their backup.
        Settings.Save(updatesBackup: true);
    }

    /// <summary>Makes the next start of the game give up all runs, because their files are still on the player's old device.</summary>
    static void GiveUpRunsAtNextStart() => Boot.Bootstrap.SaveDungeonResetFlag(true);

    /// <summary>Loads the data of an older version of the game, if there is any. Returns false if it cannot be read, not even from the backup.</summary>
    static bool LoadDataOfOldVersion()
    {
        while (true)
        {
            // Read the data first, because IsUnreadable is only set when the settings are read.
            string data = Settings.GetString(OldVersionPlayerKey);
            if (Settings.IsUnreadable) return false;
            if (data == "" || TryLoadIntoGameCore(data)) return true;
            // Try again with the backup of the settings.
            if (!Settings.UseBackup()) return false;
        }
    }

    static bool TryLoadIntoGameCore(string data)
    {
        try
        {
            LoadIntoGameCore(data);
            return true;
        }
        catch (Exception problem) when (problem is JsonException or NotSupportedException) { return false; }
    }

    /// <summary>Loads the player's data into the game core. Throws an exception if it is damaged or too new.</summary>
    static void LoadIntoGameCore(string data)
    {
        switch (GameData.WriteGameDataJSONString(data))
        {
            case Const.ResultCode.JSONTextOfNewerGame: throw new NotSupportedException("The player's data is from a newer game.");
            case Const.ResultCode.NoError when IsPlausible(): return;
            default: throw new JsonException("The game core cannot read the player's data.");
        }
    }

    /// <summary>Returns whether the data in the game core makes sense. The game core also loads some damaged data, and then fails later.</summary>
    static bool IsPlausible()
    {
        try
        {
            // The number at index 0 is how many characters the player has.
            bool hasCharacters = GameData.Instance.GetPartyWarehouseUsefulSize().incount[0] > 0;
            // A maximum stamina of 0 shows that the player's level is invalid.
            return hasCharacters && NaData.Instance.ReadUserLevel().stamina > 0;
        }
        catch (Exception damage)
        {
            DebugSystem.PrintError($"The player's data makes no sense: {damage.Message}");
            return false;
        }
    }

    /// <summary>Reads one setting of an older version. If the setting is damaged, the player continues without it.</summary>
    static void ReadOldSetting<T>(string key, Action<T> take) where T : new()
    {
        try { take(SkJson.Read<T>(JsonNode.Parse(Settings.GetString(key, "null")))); }
        catch (Exception damage) when (damage is JsonException or InvalidOperationException or FormatException or ArgumentException)
        {
            DebugSystem.Warning($"The setting \"{key}\" is damaged and was reset: {damage.Message}");
        }
    }
}
