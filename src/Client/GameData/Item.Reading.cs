using Quorlane.Client.Features.Missions;
using Quorlane.Client.Graphics;
using static Quorlane.Client.Graphics.GraphicsSystem.DatabaseGetFileType;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class Item
{
    /// <summary>What a home item's row has here for a title.</summary>
    const byte TitleKind = 2;

    /// <summary>An item as all of its kind are, which nobody owns.</summary>
    public static Item FromIndex(int index)
    {
        var item = new Item();
        item.ReadBaseParameterByIndex(index);
        return item;
    }

    public void UpdateFromNative(dg.item.Index index) => ReadBaseParameterByIndex((int)index);

    /// <summary>Reads a kind of item.</summary>
    public void ReadBaseParameterByIndex(int index)
    {
        ReadMaster((uint)index, 205);
        (OwnerXid, Lock) = (0, false);
        (awakeTerrainIndex_, ClassIndex, AwakeSkillIndex) = (default, default, default);
        if (IsConsumable) return;
        var values = GameData.Instance.GetItemProductParameterDefault(Id);
        SetValues(values.pAttack, values.sAttack, values.defense, values.xDefense);
    }

    /// <summary>Reads what a kind of item is like when it has been awakened.</summary>
    public void ReadAwakeBaseParameterByIndex(int index)
    {
        ReadBaseParameterByIndex(index);
        UpperLevel = 1;
    }

    /// <summary>Takes over an entry of the warehouse or of a character's equipment. An empty one changes nothing.</summary>
    public void ReadBaseParameter(KorvoItemSelectMarker marker)
    {
        if (marker.index == 0) return;
        ReadMaster(marker.index, 204);
        ReadOwned(marker.xid, marker.kind, marker.name, marker.level, marker.maxLevel, marker.upperLevel, marker.awakeTZ, marker.upperSkill,
            marker.xclass, marker.lockStatus);
        (Count, Price) = (marker.count, marker.pricePlayerSell);
        SetValues(marker.pAttackPoint, marker.sAttackPoint, marker.defensePoint, marker.xDefensePoint);
    }

    /// <summary>Reads an item that the player owns. One that is not there changes nothing.</summary>
    public void ReadBaseParameterByXid(int xid)
    {
        var item = GameData.Instance.GetItemDetailParameter(xid);
        if (item.index == 0) return;
        ReadMaster(item.index, 205);
        ReadOwned((uint)xid, item.kind, item.name, item.level, item.maxLevel, item.upperLevel, item.awakeTZ, item.upperSkill, item.xclass, item.lockStatus);
        Count = item.count;
        SetValues(item.pAttackPoint, item.sAttackPoint, item.defensePoint, item.xDefensePoint);
    }

    /// <summary>The player may have enhanced or locked it. What only the warehouse knows of it stays.</summary>
    public void ReadAgain()
    {
        var (owner, worn, count) = (OwnerXid, EquipFlags, Count);
        ReadBaseParameterByXid((int)XId);
        (OwnerXid, EquipFlags) = (owner, worn);
        if (!IsCrystal) Count = count;
    }

    /// <summary>Reads what shows of an item in a character's hands.</summary>
    public void ReadBaseParameterLiteByXid(int xid)
    {
        var item = GameData.Read<KorvoItemAttrParameter>(MsgV8.ReadItemAttr, 1294, xid);
        ReadMaster(item.index, 205);
        ReadOwned((uint)xid, item.kind, item.name, item.level, item.maxLevel, item.upperLevel, item.tz, item.upperSkill, item.xclass, item.lockStatus);
        Price = item.pricePlayerSell;
        if (IsConsumable) return;
        var values = GameData.Read<KorvoItemAttackAndDefenseParameter>(MsgV8.ReadItemAttackAndDefense, 2235, xid);
        SetValues(values.pAttackPoint, values.sAttackPoint, values.defensePoint, values.xDefensePoint);
    }

    /// <summary>Shows what the item would be like if it were awakened.</summary>
    public void ReadAwakeBaseParameterByUniqueId(int uniqueId, dg.terrain.Index terrainIndex, bool upperLevel)
    {
        var awake = GameData.Instance.GetCheckAwakeItemInfo(uniqueId, terrainIndex);
        SetValues(awake.newPAttack, awake.newSAttack, awake.newDefense, awake.newXDefense);
        awakeTerrainIndex_ = (dg.terrain.Index)awake.newTz;
        if (upperLevel) UpperLevel = 1;
    }

    /// <summary>Shows a title in the place of an item.</summary>
    public void ReadBaseParameterByXTitleIndex(uint index, int no)
    {
        info_ = new() { homeItemKind = TitleKind };
        (Id, UniqueId) = ((dg.item.Index)Const.ItemIndex.TITLE_UI_01, index);
        var title = GameData.Read<xd.XTitle.DataInfo>(MsgV8.ReadXTitleDataInfo, 1981, (int)index);
        Name = title.Name;
        TextName = new XString.ID((MESSAGE_MD_DATABASE_XTITLE_NAME)title.thumbnailNameId).GetString();
        Desc = new XString.ID((MESSAGE_MD_DATABASE_XTITLE_NAME)title.explaId).GetString();
        Thumbnail = Words.Plain(new((MESSAGE_MD_DATABASE_XTITLE_NAME)title.thumbnailId));
        ReadPictures(title.gfxIconSymbol);
        (LevelEnable, Lock, OwnerXid) = (false, false, 0);
        (Level, SortNameId, SortId) = (title.GetLevel(), title.GetSortId(), no);
    }

    void ReadMaster(uint index, int from)
    {
        info_ = GameData.Read<KorvoItemDataInfoLite>(MsgV8.ReadItemDataInfoLite, from, (int)index);
        (Id, crystalClassification_) = ((dg.item.Index)index, null);
        Name = GameData.Instance.GetItemName((MESSAGE_MD_DATABASE_ITEM_NAME)info_.messageId);
        Desc = GameData.Instance.GetItemDesc((MESSAGE_MD_DATABASE_ITEM_EXPLANATION)info_.messageId);
        TextName = KorvoV8.GetStringByKorvoCharArray(GameData.Read<KorvoExplanationString>(MsgV8.ReadItemIconName, 1203, (int)index).str);
        Thumbnail = GameData.Instance.ConvertKorvoString(info_.thumbnailId);
        ReadPictures(info_.gfxIconSymbol);
        (Rarity, Flags, LevelEnable) = (info_.rarity, info_.flags, info_.levelEnable != 0);
        (SortId, BookNum, SortNameId) = (info_.sortId[0], info_.sortId[3], info_.sortIdForName);
        DefaultSkillIndexArray = [.. info_.lapis.Select(skill => (dg.skill.Index)skill)];
    }

    void ReadPictures(uint symbol)
    {
        IconImage = GraphicsSystem.Instance.GetFileNameFromNativeDatabase(symbol, ITEM_2D_LIST_ICON);
        OnePictureImage = GraphicsSystem.Instance.GetFileNameFromNativeDatabase(symbol, ITEM_2D_ONE_PICTURE);
    }

    void ReadOwned(uint xid, byte kind, char[] name, int level, int maxLevel, int upperLevel, byte terrain, uint upperSkill, byte xclass, byte lockStatus)
    {
        // Each crystal has a name of its own, without the icon that it may begin with.
        if (kind == (byte)dg.item.kind.Index.RECIPE) Name = KorvoV8.GetStringByKorvoCharArray(name, name[0] >> 8 == 0xF7 ? 1 : 0);
        (XId, UniqueId, OwnerXid, Lock) = (xid, xid, 0, lockStatus != 0);
        (Level, maxLevel_, UpperLevel) = (level, maxLevel, upperLevel);
        (awakeTerrainIndex_, AwakeSkillIndex, ClassIndex) = ((dg.terrain.Index)terrain, (dg.skill.Index)upperSkill, (dg.xclass.Index)xclass);
    }

    void SetValues(int physicsAttack, int skillAttack, int defence, int skillDefence) =>
        (PhysicsAttack, SkillAttack, Defence, SkillDefence) = (physicsAttack, skillAttack, defence, skillDefence);
}
