using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Analytics;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

/// <summary>Everything that the server keeps for the player.</summary>
public sealed partial class UiaData : SingletonComponent<UiaData>
{
    const string PushKey = "PUSH_NOTIFICATION_ACCEPTED", VoiceKey = "PREFS_KEY_VOICE_DOWNLOAD_CONFIRM", PlayerKey = "Player",
        StaminaKey = "Player.stamina", EnqueteKey = "player_enquete";

    [Pending]
    public UiaPlayer Player { get; } = new();

    public UiaUtilPlayLog PlayLog { get; } = new();

    [Pending]
    public UiaCachePaymentProduct PaymentProducts { get; } = new();

    /// <summary>By how many seconds the server's clock is ahead.</summary>
    [Pending]
    public int BrennikTimeOffset { get; set; }

    /// <summary>The player wants to hear from the game while it is closed.</summary>
    public static bool IsPushAccepted => KeyValueStore.Shared.GetInt(PushKey) == 1;

    [Pending]
    public Promise TogglePushNotification()
    {
        KeyValueStore.Shared.Set(PushKey, IsPushAccepted ? 0 : 1);
        return Promise.Resolved();
    }

    /// <summary>Voices come with the game, and are there until the player does without them.</summary>
    public static bool IsVoiceDownload => KeyValueStore.Shared.GetString(VoiceKey) != "false";

    public static void SetVoiceDownloadState(bool wanted)
    {
        KeyValueStore.Shared.Set(VoiceKey, wanted ? "true" : "false");
        KeyValueStore.Shared.Save();
    }

    /// <summary>Has the next start look again for what is to be downloaded.</summary>
    [Pending]
    public static void SetNextForceCheckDownloadRescources() { }

    /// <summary>Until there is a server, the device keeps the player's data.</summary>
    [Pending]
    public Promise SaveGameDataJSONtoServer()
    {
        KeyValueStore.Shared.Set(PlayerKey, GameData.ReadJSON(KorvoConst.MsgJSON.ReadGameDataJSONString, 0, "The player's data"));
        KeyValueStore.Shared.Set(StaminaKey, SkJson.Write(Player.Stamina).ToJsonString());
        KeyValueStore.Shared.Save(isGood: true);
        return Promise.Resolved();
    }

    /// <summary>Saves the player's answers alone.</summary>
    [Pending]
    public Promise SaveEnquete()
    {
        KeyValueStore.Shared.Set(EnqueteKey, SkJson.Write(Player.PlayerEnquete).ToJsonString());
        KeyValueStore.Shared.Save();
        return Promise.Resolved();
    }

    /// <summary>Takes over the player's data, if need be from its good copy, or begins it for a new player. False when there is some that this game cannot read.</summary>
    [Pending]
    public bool LoadGameData()
    {
        while (!TakeGameData())
            if (KeyValueStore.Shared.IsUnreadable || !KeyValueStore.Shared.TakeCopy()) return false;
        Player.Begin(ReadFullStamina());
        Restore(StaminaKey, saved => Player.PlayerMain.Stamina = SkJson.Read<UiaPlayer.CStamina>(saved));
        Restore(EnqueteKey, saved => Player.PlayerEnquete = SkJson.Read<UiaPlayer.CPlayerEnquete>(saved));
        GameOption.Instance.Refresh();
        return true;
    }

    /// <summary>The player does without data that cannot be read. It stays on the disk under other names.</summary>
    public void BeginAnew()
    {
        KeyValueStore.Shared.BeginAnew();
        LoadGameData();
    }

    static bool TakeGameData()
    {
        string data = KeyValueStore.Shared.GetString(PlayerKey);
        if (KeyValueStore.Shared.IsUnreadable) return false;
        return data == "" ? GameData.Send(KorvoConst.MsgV8.InitializeGameData, 0) == 0 : MakesSense(data);
    }

    /// <summary>
    /// Gives it to the game core. Everybody has characters and a level; some damage shows only when they are asked for, and what a newer game wrote is not
    /// there at all.
    /// </summary>
    static bool MakesSense(string data)
    {
        try
        {
            return GameData.Send(KorvoConst.MsgJSON.WriteGameDataJSONString, 0, data) == 0
                && GameData.Instance.GetPartyWarehouseUsefulSize().incount[0] > 0 && ReadFullStamina() > 0;
        }
        catch (Exception damage)
        {
            DebugSystem.PrintError($"The player's data makes no sense: {damage.Message}");
            return false;
        }
    }

    static int ReadFullStamina() => GameData.Read<KorvoUserLevelParameter>(KorvoConst.MsgV8.ReadUserLevel, 185).stamina;

    /// <summary>Damage to such small things keeps nobody from playing.</summary>
    static void Restore(string key, Action<JsonNode> take)
    {
        try
        {
            if (KeyValueStore.Shared.GetString(key) is { Length: > 0 } text && JsonNode.Parse(text) is { } saved) take(saved);
        }
        catch (Exception damage) when (damage is JsonException or InvalidOperationException or FormatException or ArgumentException)
        {
            DebugSystem.Warning($"\"{key}\" is damaged and begins anew: {damage.Message}");
        }
    }

    [Pending]
    public void ShutdownResources() { }

    /// <summary>Tells the game core which event points have been spent.</summary>
    [Pending]
    public void SendUsedEventPointToNative() { }

    /// <summary>Fails when the player's request for rescue is no longer open.</summary>
    [Pending]
    public Promise CheckRescueCancel() => Promise.Resolved();

    [Pending]
    public Promise RescueGiveUp() => Promise.Resolved();

    /// <param name="isItemConsume">The character leaves early, for an item.</param>
    [Pending]
    public Promise RecoverCharacterFromHospitalization(int xid, bool isItemConsume)
    {
        GameData.Instance.RecoveryFromHospitalization(xid, 0, 0);
        return SaveGameDataJSONtoServer();
    }

    /// <summary>Uses up an item for a whole bar of stamina. Fails when there would be too much of it.</summary>
    [Pending]
    public Promise StaminaRecoverByHomeItem(dg.item.Index itemIndex)
    {
        var stamina = Player.Stamina;
        if (stamina.GetCurrent() + stamina.Max > UiaPlayer.CStamina.Limit)
        {
            Tell(MESSAGE_MD_COMMON.SHOP_FANCTION_STAMINA_FULL__WARNING_DIALOG);
            return Promise.Rejected<int>(new InvalidOperationException("There would be too much stamina."));
        }
        GameData.Instance.DeleteHomeItem([new() { index = (uint)itemIndex, count = 1 }]);
        stamina.AddStamina(stamina.Max);
        SaveGameDataJSONtoServer();
        SoundSystem.Instance.PlaySe("SE_ST_HEAL_HARA");
        return Tell(MESSAGE_MD_COMMON.MAP_DUNGEON_LIST_DETAILS__DIALOG_STAMINA_FULL);

        static Promise<int> Tell(MESSAGE_MD_COMMON notice) => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(notice));
    }

    /// <summary>Offers ways to make room for items, or for characters.</summary>
    [Pending]
    public Promise<int> DialogLimitOverItem(MESSAGE_MD_COMMON mmc, params KorvoXStringTag[] tags) =>
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(mmc, tags));
    [Pending]
    public Promise<int> DialogLimitOverCharacter(MESSAGE_MD_COMMON mmc, params KorvoXStringTag[] tags) => DialogLimitOverItem(mmc, tags);
}
