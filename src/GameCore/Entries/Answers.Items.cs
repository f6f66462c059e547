using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

// Answers messages about the player's items, the gear of characters, and prepared bags.
sealed partial class Answers
{
    static ItemState? StateOf(OwnedItem? item)
    {
        if (item == null || GameTables.Shared.Items.Find(item.Code) is not { } type) return null;
        var row = Tables.Row<dg.item.DataInfo>(item.Code);
        var classForWeapon = Tables.Rows<dg.xclass.DataInfo>().FirstOrDefault(characterClass => characterClass.Arms == row.Kind);
        var state = new ItemState
        {
            XID = (uint)item.Id, index = row.Index, count = (short)item.Count, level = (short)item.Level,
            maxLevel = (short)(type.IsEquipment ? item.Limit : 1),
            pricePlayerBuy = (int)row.Price[0] * item.Count, pricePlayerSell = (int)row.Price[1] * item.Count,
            flag = FlagsOf(item), lockStatus = (byte)(item.IsLocked ? 1 : 0), kind = row.Kind,
            // The class that uses such weapons; 0 for items that are no weapons.
            xclass = (byte)(classForWeapon?.Index ?? 0),
        };
        WriteAwakening(item, terrainFromTable: row.Terrain, state);
        WriteAddedAttributes(item, type, state);
        // Write the same text into both fields: the name of the item, and the name that the client can show with its icon.
        KorvoV8.SetStringToKorvoCharArray(type.Name, state.name);
        KorvoV8.SetStringToKorvoCharArray(type.Name, state.iconName);
        return state;
    }

    /// <summary>Writes how much an item adds to the attributes of its wearer.</summary>
    static void WriteAddedAttributes(OwnedItem item, ItemType type, ItemState to)
    {
        // An awakened item counts as some levels higher in its own terrain.
        int levelInTerrain = ItemAwakening.LevelInAwakeTerrain(item);
        to.pAttackPoint = PointsAdded(type, Stat.Attack, levelInTerrain);
        to.defensePoint = PointsAdded(type, Stat.Defense, levelInTerrain);
        to.sAttackPoint = PointsAdded(type, Stat.Magic, levelInTerrain);
        to.xDefensePoint = PointsAdded(type, Stat.Spirit, levelInTerrain);
        // "Pure" values ignore the extra levels from the terrain.
        to.pAttackPurePoint = PointsAdded(type, Stat.Attack, item.Level);
        to.defensePurePoint = PointsAdded(type, Stat.Defense, item.Level);
        to.sAttackPurePoint = PointsAdded(type, Stat.Magic, item.Level);
        to.xDefensePurePoint = PointsAdded(type, Stat.Spirit, item.Level);
    }

    /// <summary>Writes the terrain in which an item is strongest, and what the item has gained by awakening.</summary>
    static void WriteAwakening(OwnedItem item, byte terrainFromTable, ItemState to)
    {
        byte awakeTerrain = (byte)Tables.Key<dg.terrain.Index>(item.AwakeTerrain);
        bool isAwakened = awakeTerrain != 0;
        // The client calls terrains "TZ". An item belongs to the terrain from its table, until it awakens for another one.
        to.originalTZ = terrainFromTable;
        to.effectiveTZ = isAwakened ? awakeTerrain : terrainFromTable;
        // Some records of the client call the terrain of the awakening "awakeTZ", and others only "tz".
        to.awakeTZ = awakeTerrain;
        to.tz = awakeTerrain;
        // "Upper" stands for what the awakening has added.
        to.upperSkill = Tables.Key<dg.skill.Index>(item.AwakeSkill);
        to.upperLevel = (byte)ItemAwakening.AwakeningLevelOf(item);
    }

    static uint FlagsOf(OwnedItem item)
    {
        var flags = ItemFlag.NameIdentified;
        if (item.IsLocked) flags |= ItemFlag.LockStatus;
        if (item.IsTakenOut) flags |= ItemFlag.TakeoutFlag;
        return (uint)flags;
    }

    /// <summary>Returns how much an item of this type and level adds to one attribute of its wearer.</summary>
    static short PointsAdded(ItemType type, Stat attribute, int level) => (short)Strength.Of(type, attribute, level);

    static T RecordOf<T>(OwnedItem? item) where T : class, IKorvo, new() => StateOf(item) is { } state ? ICopiesTo<T>.Copy(state, new T()) : new T();

    public int ReadItemWarehouse(in Message message) => message.Answer(RecordOf<KorvoItemSelectMarker>(Player.Items.Find(message.Argument0)));
    public int ReadItemDetail(in Message message) => message.Answer(RecordOf<KorvoItemDetailParameter>(Player.Items.Find(message.Argument0)));
    public int ReadItemAttackAndDefense(in Message message) =>
        message.Answer(RecordOf<KorvoItemAttackAndDefenseParameter>(Player.Items.Find(message.Argument0)));

    /// <summary>Answers with the values of an item. Returns 1, or 0 if there is no such item.</summary>
    public int ReadItemAttr(in Message message)
    {
        var item = Player.Items.Find(message.Argument0);
        message.Answer(RecordOf<KorvoItemAttrParameter>(item));
        return item != null ? 1 : 0;
    }

    public int ReadItemWarehouseAll(in Message message) => message.AnswerList([.. Player.Stored.Select(StateOf).OfType<ItemState>()
        .Take(Const.GameData.ItemWarehouseMax).Select(state => state.CopyTo(new KorvoItemSelectMarker()))]);

    public int ReadItemWarehouseUsefulSize(in Message message) =>
        AnswerRoom(message, Player.Stored.Count(), RoomForItems, Const.GameData.ItemWarehousePlayingMax, Const.GameData.ItemWarehouseMax);

    int RoomForItems => Player.RoomForItems;

    public int IncreaseItemWarehouseUsefulSize(in Message message)
    {
        int rewarded = RoomIn(message.Argument0, Reward.Type.ITEM_WAREHOUSE_INCREASE);
        int added = Math.Min(rewarded, Const.GameData.ItemWarehousePlayingMax - RoomForItems);
        Player.Purse.MoreItems += added;
        return added;
    }

    public int ModifyItemLockStatus(in Message message)
    {
        bool isLocked = message.Argument0 != 0;
        foreach (uint id in message.Words)
            if (Player.Items.Find((int)id) is { } item) item.IsLocked = isLocked;
        return 0;
    }

    public int DeleteCheckItemWarehouse(in Message message) => RemoveItems(message, isCheck: true);
    public int DeleteItemWarehouse(in Message message) => RemoveItems(message, isCheck: false);

    /// <summary>Removes items, or only checks whether this is possible. If Argument0 is not 0, the player gets money and materials.</summary>
    int RemoveItems(in Message message, bool isCheck)
    {
        bool isSale = message.Argument0 != 0;
        // Execute gives the player money and materials for a removed item, and ThrowAway gives him nothing.
        var removals = message.Words.Distinct().Select(id => new Breaking(Player, (int)id)).ToArray();
        var refusal = removals.Select(removal => removal.Check()).FirstOrDefault(code => IsRefusal(code, isSale));
        if (refusal != Const.ResultCode.NoError || isCheck) return (int)refusal;
        foreach (var removal in removals)
            if (isSale) removal.Execute();
            else removal.ThrowAway();
        return 0;
    }

    static bool IsRefusal(Const.ResultCode code, bool isSale)
    {
        // A sale is refused for any error, for example if there is no room for the materials that the player gets.
        if (isSale) return code != Const.ResultCode.NoError;
        // Refuse only LostItem, which means that the item is missing, locked or in use. The other errors only matter for a sale.
        return code == Const.ResultCode.ItemBreakError_LostItem;
    }

    /// <summary>Marks items that were found in dungeons as seen.</summary>
    public int ClearItemTakeoutFlag(in Message message)
    {
        foreach (uint id in message.Words)
            if (Player.Items.Find((int)id) is { } item) item.IsTakenOut = false;
        return 0;
    }

    /// <summary>Answers with what an item adds to its wearer's attributes, with and without the levels that it gains in the dungeon's terrain.</summary>
    public int ReadItemProduct(in Message message)
    {
        var request = message.Read<KorvoItemProductParameter>();
        var answer = new KorvoItemProductResult();
        string? code = Tables.Of<dg.item.DataInfo>().CodeOf(request.itemIndex);
        if (code == null || GameTables.Shared.Items.Find(code) is not { } type) return message.Answer(answer);
        var dungeonTerrain = GameTables.Shared.Terrains.Find(Tables.Of<dg.terrain.DataInfo>().CodeOf(request.dungeonTZ) ?? "");
        // An item counts as some levels higher in a dungeon whose terrain suits it.
        int levelInDungeon = ItemAwakening.LevelIn(dungeonTerrain, ItemIn(request));
        // The answer tells how much the item adds to attack, defence, magic ("sAttack") and spirit ("xDefense") of its wearer.
        answer.pAttack = PointsAdded(type, Stat.Attack, levelInDungeon);
        answer.defense = PointsAdded(type, Stat.Defense, levelInDungeon);
        answer.sAttack = PointsAdded(type, Stat.Magic, levelInDungeon);
        answer.xDefense = PointsAdded(type, Stat.Spirit, levelInDungeon);
        // "Pure" values ignore the extra levels from the terrain.
        answer.pAttackPure = PointsAdded(type, Stat.Attack, request.itemLevel);
        answer.defensePure = PointsAdded(type, Stat.Defense, request.itemLevel);
        answer.sAttackPure = PointsAdded(type, Stat.Magic, request.itemLevel);
        answer.xDefensePure = PointsAdded(type, Stat.Spirit, request.itemLevel);
        return message.Answer(answer);
    }

    /// <summary>Creates an item from the values in a request, because the player may not own such an item.</summary>
    static OwnedItem ItemIn(KorvoItemProductParameter request) => new()
    {
        Level = request.itemLevel,
        // The client calls a terrain "TZ".
        AwakeTerrain = Tables.Of<dg.terrain.DataInfo>().CodeOf(request.itemTZ) ?? "",
        // The "upper skill" is the skill that an item gains by awakening.
        AwakeSkill = Tables.Of<dg.skill.DataInfo>().CodeOf(request.itemUpperSkill) ?? "",
    };

    // Gear.

    public int ReadPartyItemEquip(in Message message)
    {
        var adventurer = Player.Find(message.Argument0);
        // Without such a character, answer with an empty record for each equipment slot.
        if (adventurer == null) return message.AnswerList(ABS_UTIL.NewArray<KorvoItemSelectMarker>(Const.GameData.ItemEquipMax));
        return message.AnswerList(Array.ConvertAll(adventurer.Gear, RecordOf<KorvoItemSelectMarker>));
    }

    public int ReadItemEquipXIDList(in Message message)
    {
        var records = new List<KorvoItemEquipXIDParameter>();
        foreach (var character in Player.Characters)
            foreach (var (place, id) in character.Gear.Index())
            {
                if (Player.Items.Find(id) is not { } item) continue;
                // The client's word for an equipment slot is "method".
                records.Add(new() { ownerXID = (uint)character.Id, XID = (uint)item.Id, itemflag = FlagsOf(item), method = (byte)place });
            }
        return message.AnswerList([.. records]);
    }

    /// <summary>Lists the items that a character could wear in a slot instead of its own, also those that others wear.</summary>
    public int ReadItemEquipEnableList(in Message message)
    {
        int slot = message.Argument1;
        if (Player.Find(message.Argument0) is not { } adventurer) return message.AnswerList<KorvoItemEquipEnableListParameter>([]);
        var wearable = Player.Items.Where(item => Player.PlaceOf(item) == slot && adventurer.CanWear(item) && !adventurer.Gear.Contains(item));
        return message.AnswerList([.. wearable.Take(Const.GameData.ItemWarehouseMax)
            .Select(item => new KorvoItemEquipEnableListParameter { method = slot, itemXID = (uint)item.Id })]);
    }

    /// <summary>Lets a character wear an item. If no item is given, the character takes off the item in the given equipment slot.</summary>
    public int ModifyItemEquip(in Message message)
    {
        var request = message.Read<KorvoItemEquipParameter>();
        if (Player.Characters.Find((int)request.partyXID) is not { } character || Player.IsAway(character)) return InvalidIndex;
        bool takesOff = request.itemXID == 0;
        if (takesOff)
        {
            // The client's word for an equipment slot is "method". Slot 0 is the right hand.
            int slot = request.method;
            if ((uint)slot >= character.Gear.Length) return InvalidIndex;
            character.Gear[slot] = 0;
            return 0;
        }
        if (Player.Items.Find((int)request.itemXID) is not { } item || Player.IsAway(item)) return InvalidIndex;
        bool canWear = Player.AdventurerOf(character)?.CanWear(item) == true;
        if (!canWear) return InvalidIndex;
        Player.Wear(character, item);
        return 0;
    }

    public int CheckAccessoryEquip(in Message message) => Player.Find(message.Argument0) is { CanWearRings: true } ? 0 : InvalidIndex;

    /// <summary>Returns 0 if a class can wear items of a kind, and -1 otherwise.</summary>
    public int CheckClassEquipItemKind(in Message message)
    {
        if (Tables.Row<dg.xclass.DataInfo>((uint)message.Argument0) is not { } characterClass) return InvalidIndex;
        var kind = (dg.item.kind.Index)message.Argument1;
        bool isForAll = kind is dg.item.kind.Index.ARMOR or dg.item.kind.Index.RING;
        return isForAll || characterClass.Arms == (uint)kind ? 0 : InvalidIndex;
    }

    /// <summary>Answers with the values that a character would have if it wore an item.</summary>
    public int CheckItemEquip(in Message message)
    {
        var request = message.Read<KorvoItemEquipParameter>();
        var character = Player.Characters.Find((int)request.partyXID);
        var adventurer = character != null ? Player.AdventurerOf(character) : null;
        var item = Player.Items.Find((int)request.itemXID);
        if (adventurer != null && item != null && adventurer.CanWear(item))
            return message.Answer(RecordOf<KorvoCreatureAttrParameterOnGround>(adventurer.Wearing(item)));
        message.Answer(new KorvoCreatureAttrParameterOnGround());
        return InvalidIndex;
    }

    // Bags.

    public int ReadItemBagSet(in Message message)
    {
        var bag = Player.Bags.All.ElementAtOrDefault(message.Argument0) ?? [];
        return message.AnswerList([.. bag.Select(packed => new KorvoItemBagSetElementParameter
        {
            index = Tables.Key<dg.item.Index>(packed.Code), xid = (uint)packed.Id, nouseFlag = (byte)(packed.IsKept ? 1 : 0),
        })]);
    }

    public int WriteItemBagSet(in Message message)
    {
        int bagIndex = message.Argument0;
        if ((uint)bagIndex >= Player.Bags.All.Length) return InvalidIndex;
        var bag = new List<PackedItem>();
        foreach (var element in message.ReadList<KorvoItemBagSetElementParameter>().Take(Const.GameData.ItemBagSetElementMax))
        {
            if (Tables.Of<dg.item.DataInfo>().CodeOf(element!.index) is not { } code) continue;
            // Companions must not use this item on their own.
            bool isKept = element.nouseFlag != 0;
            bag.Add(new((int)element.xid, code, isKept));
        }
        Player.Bags.All[bagIndex] = bag;
        return 0;
    }
}
