using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

/// <summary>Sends requests to the game core, and keeps the parties, characters, items and bags that were last read from it.</summary>
public sealed partial class GameData : Singleton<GameData>
{
    public const int MAX_PARTY_UNIT = 16, MAX_BAG_PRESET = 8;

    const int Unknown = -1;
    internal const string BagKey = "SavedCurrentBagNo";
    const string FirstQualityKey = "InitialGraphicLevel";

    readonly PartyUnit[] aPartyUnit = new PartyUnit[MAX_PARTY_UNIT];
    readonly PartyWarehouse partyWarehouse_ = [];
    readonly ItemWarehouse itemWarehosue_ = [];
    readonly ItemBagSet[] itemBagSet_ = [.. Enumerable.Range(0, MAX_BAG_PRESET).Select(number => new ItemBagSet { Index = number })];

    int currentPrisetNo_ = Unknown, currentBagNo_ = Unknown;

    /// <summary>The names of the bags. Bags that the player has not named have a default name.</summary>
    public string[] presetBagName { get; } = new string[MAX_BAG_PRESET];

    /// <summary>The index of the party that was chosen before the current one.</summary>
    public int oldPrisetNo { get; private set; } = Unknown;

    /// <summary>The index of the party that the player has chosen. The game core saves it.</summary>
    public int currentPrisetNo
    {
        get
        {
            if (currentPrisetNo_ >= 0) return currentPrisetNo_;
            int last = ReadLastDungeonPartyUnit();
            if (last < 0) return last;
            oldPrisetNo = last;
            currentPrisetNo_ = last;
            return last;
        }
        set
        {
            oldPrisetNo = currentPrisetNo_;
            if (value == currentPrisetNo_) return;
            WriteLastDungeonPartyUnit(value);
            currentPrisetNo_ = value;
        }
    }

    /// <summary>The index of the bag that the player has chosen. It is saved on this device.</summary>
    public int currentBagNo
    {
        get
        {
            if (currentBagNo_ >= 0) return currentBagNo_;
            int stored = KeyValueStore.Shared.GetInt(BagKey);
            currentBagNo_ = stored is >= 0 and < MAX_BAG_PRESET ? stored : 0;
            return currentBagNo_;
        }
        set
        {
            if (value == currentBagNo_) return;
            KeyValueStore.Shared.Set(BagKey, value);
            currentBagNo_ = value;
        }
    }

    /// <summary>Reads the data that all screens need. Called once, after all other managers have been created.</summary>
    public void Initialize()
    {
        for (int unitId = 0; unitId < MAX_PARTY_UNIT; unitId++) aPartyUnit[unitId] = new(unitId);
        ApplyFirstQuality();
        SetSleepDisable(false);
        InitializeParameter();
        InitWorldCache();
    }

    /// <summary>Tells the game core how the program was started.</summary>
    public void WriteNativeBoot(KorvoNativeBootParameter boot) => Send(MsgV8.WriteNativeBoot, callSite: 188, boot);

    /// <summary>Loads the player's saved data into the game core.</summary>
    public static Const.ResultCode WriteGameDataJSONString(string data) => (Const.ResultCode)Send(MsgJSON.WriteGameDataJSONString, callSite: 0, data);

    /// <summary>Reads the player's parties, characters, bags and options again from the game core.</summary>
    public void InitializeParameter()
    {
        UpdatePartyWarehouse(false);
        UpdatePartyUnitAll();
        UpdateItemBagSet();
        _ResetTopLeftParameter();
        GameOption.Current?.Refresh();
    }

    /// <summary>Reads only the changed sections of the player's data again, because the open screen may be editing the others.</summary>
    /// <param name="changed">The names of the changed sections of the player's data.</param>
    public void UpdateCopiesOf(IReadOnlyCollection<string> changed)
    {
        // Read the characters again if one of these sections has changed, because character objects contain copies of their data.
        string[] shownInCharacters = ["partywarehouse", "itemwarehouse", "dungeonbook", "partyunit"];
        if (shownInCharacters.Any(HasChanged)) partyWarehouse_.UpdateAgain();
        if (HasChanged("partyunit")) UpdatePartyUnitAll();
        if (HasChanged("itembagset")) UpdateItemBagSet();
        // Let the header of the hub read money and similar values again.
        _ResetTopLeftParameter();

        bool HasChanged(string section) => changed.Any(name => name.StartsWith(section));
    }

    public void UpdatePartyWarehouse(bool detail) => partyWarehouse_.UpdateFromNative(detail);

    public void UpdatePartyUnitAll()
    {
        for (int unitId = 0; unitId < MAX_PARTY_UNIT; unitId++) UpdatePartyUnit(unitId);
    }

    public void UpdateItemBagSet()
    {
        for (int number = 0; number < MAX_BAG_PRESET; number++)
        {
            UpdateBagName(number);
            itemBagSet_[number].UpdateBagSetFromNative();
        }
    }

    public void UpdateBagName(int number) => itemBagSet_[number].Name = presetBagName[number] = UiaData.Instance.Player.PlayerItemBag.GetName(number);

    public void RefreshWarehouse() => itemWarehosue_.UpdateFromNative();

    /// <summary>Tells the game core that the player is back in the hub.</summary>
    public void CleanupGameDataOnGround() => Send(MsgV8.CleanupGameDataOnGround, callSite: 1000, GetNowQelTime());

    public int ReadLastDungeonPartyUnit() => Send(MsgV8.ReadLastDungeonPartyUnit, callSite: 43012);
    public void WriteLastDungeonPartyUnit(int n) => Send(MsgV8.WriteLastDungeonPartyUnit, callSite: 43013, n);
    public void ClearOldPrisetFlg() => oldPrisetNo = currentPrisetNo_;

    /// <summary>Applies the graphics quality that was chosen at the first start. The setting contains the quality plus 1.</summary>
    static void ApplyFirstQuality()
    {
        int level = KeyValueStore.Shared.GetInt(FirstQualityKey);
        if (level <= 0) return;
        GameOption.Instance.GeneralQuality = level - 1;
        KeyValueStore.Shared.Set(FirstQualityKey, -1);
        KeyValueStore.Shared.Save();
    }
}
