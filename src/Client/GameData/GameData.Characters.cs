using Quorlane.Client.Graphics;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    const int Sell = 1;

    /// <summary>The bits that are set in the ids of all helpers. The last 4 bits are the index of the party that the helper belongs to.</summary>
    const int HelperMark = 0x7FFFFFF0;

    public PartyWarehouse GetPartyWarehouse() => partyWarehouse_;
    public void UpDatePartyWarehouseChracterSelect(PartyStatus.EXTRACT_TYPE type) => partyWarehouse_.UpdateFromNativeCharacterSelect(type);

    /// <summary>Returns a character; null for ids below 1. If the roster does not have it, reads its values from the game core.</summary>
    public PartyStatus? GetPartyStatusFromUniqueId(int uniqueId)
    {
        if (uniqueId < 1) return null;
        if (partyWarehouse_.Find(status => status.GetUniqueId() == uniqueId) is { } known) return known;
        var other = new PartyStatus();
        other.ReadBaseParameterDungeon(Read<KorvoPartySelectMarker>(MsgV8.ReadPartyWarehouseByXID, callSite: 3323, uniqueId));
        return other;
    }

    public KorvoPartySelectMarker[] GetPartySelectMarkers() =>
        ReadList<KorvoPartySelectMarker>(MsgV8.ReadPartyWarehouseAll, callSite: 172, Const.GameData.PartyWarehouseUsingMax);

    /// <summary>Removes characters from the player's roster for good. The player gets no money for them.</summary>
    public void DeleteWarehouseCharcter(uint[] uniqueIdArray) => DeleteWarehouseCharcterCore(uniqueIdArray, option: 0);
    /// <summary>Sells characters from the player's roster.</summary>
    public void SellWareHouseCharacter(uint[] uniqueIdArray) => DeleteWarehouseCharcterCore(uniqueIdArray, Sell);

    public void DeleteWarehouseCharcterCore(uint[] uniqueIdArray, int option)
    {
        Send(MsgV8.DeletePartyWarehouse, callSite: 17114, uniqueIdArray, option);
        UpdatePartyWarehouse(false);
    }

    /// <summary>Removes a character from the player's data, but not from the roster in memory.</summary>
    public void DeletePartyWarehouse(int uniqueId, bool noMoney) =>
        Send(MsgV8.DeletePartyWarehouse, callSite: 3001, new[] { (uint)uniqueId }, noMoney ? 0 : Sell);

    /// <summary>Returns why the player cannot give a character away now, for example because it is in hospital; None if he can.</summary>
    public CharacterTie GetTie(int uniqueId)
    {
        var asked = new[] { new KorvoPartyOnGroundResult { xid = (uint)uniqueId } };
        Send(MsgV8.CheckPartyOnGround, callSite: 17126, asked);
        return (CharacterTie)asked[0].onGroundMode;
    }

    /// <summary>Returns whether the player can sell the character or use it up.</summary>
    public bool CanBeGivenAway(int uniqueId) => GetTie(uniqueId) == CharacterTie.None && GetPartyStatusFromUniqueId(uniqueId) is { Lock: false };

    public int GetCharacterPrice(int uniqueId) => Send(MsgV8.ReadCreaturePrice, callSite: 17115, uniqueId);
    public void SetCharacterLockStatus(uint xid, bool lockEnable) =>
        Send(MsgV8.ModifyPartyWarehouseLockStatus, callSite: 122222276, new[] { xid }, lockEnable ? 1 : 0);

    public KorvoUsefulSizeParameter GetPartyWarehouseUsefulSize() => Read<KorvoUsefulSizeParameter>(MsgV8.ReadPartyWarehouseUsefulSize, callSite: 17123);
    public int IncreasePartyWarehouseUsefulSize(dg.reward.Index rewardIndex) => Send(MsgV8.IncreasePartyWarehouseUsefulSize, callSite: 17125, (int)rewardIndex);
    public bool IsFullSizeMemberWarehouse() => IsFull(GetPartyWarehouseUsefulSize());

    /// <summary>Returns the kinds of characters that belong to no party.</summary>
    public List<dg.creature.Index> GetNotPartyEnrolledCharacterList(Func<PartyStatus, bool>? fits = null) =>
        [.. partyWarehouse_.Where(status => status.GetUnitId() == 0 && fits?.Invoke(status) != false).Select(status => status.GetCreatureIndex()).Distinct()];

    public dg.creature.DataInfo ReadCreatureDataInfo(dg.creature.Index creatureIndex) =>
        ReadOrFail<dg.creature.DataInfo>(MsgV8.ReadCreatureDataInfo, callSite: 143, (int)creatureIndex);
    public KorvoCreatureDataInfoLite ReadCreatureDataInfoLite(dg.creature.Index creatureIndex) =>
        ReadOrFail<KorvoCreatureDataInfoLite>(MsgV8.ReadCreatureDataInfoLite, callSite: 431, (int)creatureIndex);
    public xd.PartyExplanation.DataInfo GetPartyExplanationDataInfo(dg.creature.Index index) =>
        Read<xd.PartyExplanation.DataInfo>(MsgV8.ReadPartyExplanationDataInfo, callSite: 92911, (int)index);

    public KorvoCreatureAttrParameterOnGround GetCreatureAttrParameterOnGround(int uniqueId) =>
        Read<KorvoCreatureAttrParameterOnGround>(MsgV8.ReadCreatureAttrOnGround, callSite: 173, uniqueId);
    public KorvoCreatureAttrParameterOnGroundLite GetCreatureAttrParameterOnGroundLite(int uniqueId) =>
        Read<KorvoCreatureAttrParameterOnGroundLite>(MsgV8.ReadCreatureAttrOnGroundLite, callSite: 17311, uniqueId);

    /// <summary>Returns the values that a kind of character has at the given level.</summary>
    public KorvoCreatureProductResult GetCreatureDataInfoSpecificLevel(int level, int index, int rarityOffSet)
    {
        var question = new KorvoCreatureProductParameter { level = (short)level, index = (uint)index, rarityOffset = (byte)rarityOffSet };
        return Ask<KorvoCreatureProductResult>(MsgV8.ReadCreatureProduct, callSite: 90284, question);
    }

    /// <summary>Returns the name of a character, followed by the same name in kana, which tells how to pronounce it.</summary>
    public string[] GetPartyExplanationName(dg.creature.Index index)
    {
        // The callSite only tells the game core which code has sent the message.
        var record = Read<KorvoPartyExplanationName>(MsgV8.ReadPartyExplanationName, callSite: 142232, (int)index);
        string name = KorvoV8.GetStringByKorvoNameArray(record.name0, record.name1, record.name2);
        string nameInKana = KorvoV8.GetStringByKorvoNameArray(record.kana0, record.kana1, record.kana2);
        return [name, nameInKana];
    }

    public string GetCharacterOnePictureNameFromInDungeonParam(KorvoCreatureAttrParameterInDungeon dungeonParam) =>
        GraphicsSystem.Instance.GetFileNameFromNativeDatabase(
            ReadCreatureDataInfo((dg.creature.Index)dungeonParam.index).GfxSymbol, GraphicsSystem.DatabaseGetFileType.CHARACTER_ONPICTURE);

    /// <summary>Returns whether the character is the helper of a party.</summary>
    public bool IsSuketto(int xid) => (xid & HelperMark) == HelperMark;
}
