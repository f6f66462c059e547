using Quorlane.Client.Features.Missions;
using Quorlane.Client.Graphics;
using static Quorlane.Client.Graphics.GraphicsSystem.DatabaseGetFileType;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class Item
{
    /// <summary>The value of homeItemKind for titles.</summary>
    const byte TitleKind = 2;

    /// <summary>Values for the callSite of ReadValuesOfKind. They only tell the game core which code reads the table row.</summary>
    const int ListCallSite = 204, SingleItemCallSite = 205;

    /// <summary>The upper byte of all characters that the game's font draws as icons.</summary>
    const int IconBlock = 0xF7;

    /// <summary>Returns an item of this kind that belongs to no player, with the values that all new items of the kind have.</summary>
    public static Item FromIndex(int index)
    {
        var item = new Item();
        item.ReadBaseParameterByIndex(index);
        return item;
    }

    public void UpdateFromNative(dg.item.Index index) => ReadBaseParameterByIndex((int)index);

    /// <summary>Fills this object with the values that all new items of a kind have.</summary>
    public void ReadBaseParameterByIndex(int index)
    {
        ReadValuesOfKind((uint)index);
        // Reset the values that only the items of players have.
        OwnerXid = 0;
        Lock = false;
        awakeTerrainIndex_ = default;
        ClassIndex = default;
        AwakeSkillIndex = default;
        if (IsConsumable) return;
        var values = GameData.Instance.GetItemProductParameterDefault(Id);
        SetCombatValues(physicsAttack: values.pAttack, skillAttack: values.sAttack, defence: values.defense, skillDefence: values.xDefense);
    }

    /// <summary>Fills this object with the values that all new items of a kind have, but sets the awakening level to 1.</summary>
    public void ReadAwakeBaseParameterByIndex(int index)
    {
        ReadBaseParameterByIndex(index);
        UpperLevel = 1;
    }

    /// <summary>Fills this object from an entry of the warehouse or of a character's equipment. An empty entry changes nothing.</summary>
    public void ReadBaseParameter(KorvoItemSelectMarker marker)
    {
        if (marker.index == 0) return;
        // The callSite only tells the game core which code reads the table row.
        ReadValuesOfKind(marker.index, callSite: ListCallSite);
        SetOwnValues(marker.xid, marker.kind, marker.name, marker.level, marker.maxLevel, awakeningLevel: marker.upperLevel,
            terrainFromAwakening: marker.awakeTZ, skillFromAwakening: marker.upperSkill, weaponClass: marker.xclass, marker.lockStatus);
        Count = marker.count;
        Price = marker.pricePlayerSell;
        SetCombatValues(physicsAttack: marker.pAttackPoint, skillAttack: marker.sAttackPoint, defence: marker.defensePoint, skillDefence: marker.xDefensePoint);
    }

    /// <summary>Fills this object from an item that the player owns. If the player does not have the item, nothing changes.</summary>
    public void ReadBaseParameterByXid(int xid)
    {
        var item = GameData.Instance.GetItemDetailParameter(xid);
        if (item.index == 0) return;
        ReadValuesOfKind(item.index);
        SetOwnValues((uint)xid, item.kind, item.name, item.level, item.maxLevel, awakeningLevel: item.upperLevel,
            terrainFromAwakening: item.awakeTZ, skillFromAwakening: item.upperSkill, weaponClass: item.xclass, item.lockStatus);
        Count = item.count;
        SetCombatValues(physicsAttack: item.pAttackPoint, skillAttack: item.sAttackPoint, defence: item.defensePoint, skillDefence: item.xDefensePoint);
    }

    /// <summary>Reads the item's values again, because the player may have improved or locked it.</summary>
    public void ReadAgain()
    {
        // Keep the values that only the warehouse knows, because reading the item resets them.
        uint owner = OwnerXid;
        uint worn = EquipFlags;
        int count = Count;
        ReadBaseParameterByXid((int)XId);
        OwnerXid = owner;
        EquipFlags = worn;
        // Restore the count, which ReadBaseParameterByXid has replaced. The count of a crystal is its level, so keep the new one.
        if (!IsCrystal) Count = count;
    }

    /// <summary>Fills this object with an item that a character wears. Unlike <see cref="ReadBaseParameterByXid"/>, does not read the count.</summary>
    public void ReadBaseParameterLiteByXid(int xid)
    {
        // The xid is the id of one of the player's items. The callSite only tells the game core which code has sent the message.
        var item = GameData.Read<KorvoItemAttrParameter>(MsgV8.ReadItemAttr, callSite: 1294, xid);
        ReadValuesOfKind(item.index);
        SetOwnValues((uint)xid, item.kind, item.name, item.level, item.maxLevel, awakeningLevel: item.upperLevel,
            terrainFromAwakening: item.tz, skillFromAwakening: item.upperSkill, weaponClass: item.xclass, item.lockStatus);
        Price = item.pricePlayerSell;
        if (IsConsumable) return;
        var values = GameData.Read<KorvoItemAttackAndDefenseParameter>(MsgV8.ReadItemAttackAndDefense, callSite: 2235, xid);
        SetCombatValues(physicsAttack: values.pAttackPoint, skillAttack: values.sAttackPoint, defence: values.defensePoint, skillDefence: values.xDefensePoint);
    }

    /// <summary>Fills this object with the values that the item would have after awakening for a terrain.</summary>
    public void ReadAwakeBaseParameterByUniqueId(int uniqueId, dg.terrain.Index terrainIndex, bool upperLevel)
    {
        var awake = GameData.Instance.GetCheckAwakeItemInfo(uniqueId, terrainIndex);
        SetCombatValues(physicsAttack: awake.newPAttack, skillAttack: awake.newSAttack, defence: awake.newDefense, skillDefence: awake.newXDefense);
        awakeTerrainIndex_ = (dg.terrain.Index)awake.newTz;
        if (upperLevel) UpperLevel = 1;
    }

    /// <summary>Fills this object with a title, so that lists can show titles like items.</summary>
    /// <param name="positionInList">The position of the title in sorted lists.</param>
    public void ReadBaseParameterByXTitleIndex(uint index, int positionInList)
    {
        info_ = new() { homeItemKind = TitleKind };
        // All titles have the same item index. Their unique ids tell them apart.
        Id = (dg.item.Index)Const.ItemIndex.TITLE_UI_01;
        UniqueId = index;
        // The callSite only tells the game core which code has sent the message.
        var title = GameData.Read<xd.XTitle.DataInfo>(MsgV8.ReadXTitleDataInfo, callSite: 1981, (int)index);
        ReadTextsOfTitle(title);
        ReadPictures(title.gfxIconSymbol);
        LevelEnable = false;
        Lock = false;
        OwnerXid = 0;
        Level = title.GetLevel();
        // Lists of titles are sorted by one of these two values, depending on what the player has chosen.
        SortNameId = title.GetSortId();
        SortId = positionInList;
    }

    void ReadTextsOfTitle(xd.XTitle.DataInfo title)
    {
        Name = title.Name;
        // The table with the names of the titles also contains all their other texts.
        string nameOnIcon = new XString.ID((MESSAGE_MD_DATABASE_XTITLE_NAME)title.thumbnailNameId).GetString();
        TextName = nameOnIcon;
        Desc = new XString.ID((MESSAGE_MD_DATABASE_XTITLE_NAME)title.explaId).GetString();
        // Read the file name of the title's picture with Words.Plain, which returns texts that players do not see.
        string pictureName = Words.Plain(new((MESSAGE_MD_DATABASE_XTITLE_NAME)title.thumbnailId));
        Thumbnail = pictureName;
    }

    /// <summary>Reads the values that all items of a kind have from the kind's table row.</summary>
    void ReadValuesOfKind(uint index, int callSite = SingleItemCallSite)
    {
        const int InLists = 0, InBook = 3;
        // Each callSite is a fixed number that only tells the game core which code has sent the message.
        info_ = GameData.Read<KorvoItemDataInfoLite>(MsgV8.ReadItemDataInfoLite, callSite, (int)index);
        Id = (dg.item.Index)index;
        crystalClassification_ = null;
        Name = GameData.Instance.GetItemName((MESSAGE_MD_DATABASE_ITEM_NAME)info_.messageId);
        Desc = GameData.Instance.GetItemDesc((MESSAGE_MD_DATABASE_ITEM_EXPLANATION)info_.messageId);
        var nameOnIcon = GameData.Read<KorvoExplanationString>(MsgV8.ReadItemIconName, callSite: 1203, (int)index);
        TextName = KorvoV8.GetStringByKorvoCharArray(nameOnIcon.str);
        Thumbnail = GameData.Instance.ConvertKorvoString(info_.thumbnailId);
        ReadPictures(info_.gfxIconSymbol);
        Rarity = info_.rarity;
        Flags = info_.flags;
        LevelEnable = info_.levelEnable != 0;
        SortId = info_.sortId[InLists];
        BookNum = info_.sortId[InBook];
        SortNameId = info_.sortIdForName;
        // "Lapis" stands for the skills that all items of this kind have.
        DefaultSkillIndexArray = [.. info_.lapis.Select(skill => (dg.skill.Index)skill)];
    }

    void ReadPictures(uint symbol)
    {
        IconImage = GraphicsSystem.Instance.GetFileNameFromNativeDatabase(symbol, ITEM_2D_LIST_ICON);
        OnePictureImage = GraphicsSystem.Instance.GetFileNameFromNativeDatabase(symbol, ITEM_2D_ONE_PICTURE);
    }

    void SetOwnValues(uint xid, byte kind, char[] name, int level, int maxLevel, int awakeningLevel,
        byte terrainFromAwakening, uint skillFromAwakening, byte weaponClass, byte lockStatus)
    {
        // Crystals (RECIPE) have names of their own. Leave out the icon character that such a name can begin with.
        if (kind == (byte)dg.item.kind.Index.RECIPE)
        {
            bool beginsWithIcon = name[0] >> 8 == IconBlock;
            Name = KorvoV8.GetStringByKorvoCharArray(name, beginsWithIcon ? 1 : 0);
        }
        XId = xid;
        UniqueId = xid;
        OwnerXid = 0;
        Lock = lockStatus != 0;
        Level = level;
        maxLevel_ = maxLevel;
        UpperLevel = awakeningLevel;
        awakeTerrainIndex_ = (dg.terrain.Index)terrainFromAwakening;
        AwakeSkillIndex = (dg.skill.Index)skillFromAwakening;
        ClassIndex = (dg.xclass.Index)weaponClass;
    }

    void SetCombatValues(int physicsAttack, int skillAttack, int defence, int skillDefence)
    {
        PhysicsAttack = physicsAttack;
        SkillAttack = skillAttack;
        Defence = defence;
        SkillDefence = skillDefence;
    }
}
