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
        byte terrain = (byte)(Tables.Key<dg.terrain.Index>(item.AwakeTerrain));
        var state = new ItemState
        {
            XID = (uint)item.Id, index = row.Index, count = (short)item.Count, level = (short)item.Level,
            maxLevel = (short)(type.IsEquipment ? item.Limit : 1),
            pricePlayerBuy = (int)row.Price[0] * item.Count, pricePlayerSell = (int)row.Price[1] * item.Count,
            flag = FlagsOf(item), lockStatus = (byte)(item.IsLocked ? 1 : 0), kind = row.Kind,
            xclass = (byte)(Tables.Rows<dg.xclass.DataInfo>().FirstOrDefault(calling => calling.Arms == row.Kind)?.Index ?? 0),
            originalTZ = row.Terrain, awakeTZ = terrain, tz = terrain, effectiveTZ = terrain != 0 ? terrain : row.Terrain,
            upperSkill = Tables.Key<dg.skill.Index>(item.AwakeSkill), upperLevel = (byte)ItemAwakening.LevelOf(item),
        };
        (state.pAttackPoint, state.defensePoint, state.sAttackPoint, state.xDefensePoint) = Points(type, ItemAwakening.LevelAtHome(item));
        (state.pAttackPurePoint, state.defensePurePoint, state.sAttackPurePoint, state.xDefensePurePoint) = Points(type, item.Level);
        KorvoV8.SetStringToKorvoCharArray(type.Name, state.name);
        KorvoV8.SetStringToKorvoCharArray(type.Name, state.iconName);
        return state;
    }

    static uint FlagsOf(OwnedItem item) =>
        (uint)(ItemFlag.NameIdentified | (item.IsLocked ? ItemFlag.LockStatus : 0) | (item.IsTakenOut ? ItemFlag.TakeoutFlag : 0));

    static (short Attack, short Defense, short Magic, short Spirit) Points(ItemType type, int level) =>
        ((short)Strength.Of(type, Stat.Attack, level), (short)Strength.Of(type, Stat.Defense, level), (short)Strength.Of(type, Stat.Magic, level),
            (short)Strength.Of(type, Stat.Spirit, level));

    static T Told<T>(OwnedItem? item) where T : class, IKorvo, new() => StateOf(item) is { } state ? ICopiesTo<T>.Copy(state, new T()) : new T();

    public int ReadItemWarehouse(in Message message) => message.Answer(Told<KorvoItemSelectMarker>(Player.Items.Find(message.P0)));
    public int ReadItemDetail(in Message message) => message.Answer(Told<KorvoItemDetailParameter>(Player.Items.Find(message.P0)));
    public int ReadItemAttackAndDefense(in Message message) =>
        message.Answer(Told<KorvoItemAttackAndDefenseParameter>(Player.Items.Find(message.P0)));

    /// <summary>Returns the values of an item. The result is 1, or 0 if there is no such item.</summary>
    public int ReadItemAttr(in Message message)
    {
        var item = Player.Items.Find(message.P0);
        message.Answer(Told<KorvoItemAttrParameter>(item));
        return item != null ? 1 : 0;
    }

    public int ReadItemWarehouseAll(in Message message) => message.AnswerList([.. Player.Stored.Select(StateOf).OfType<ItemState>()
        .Take(Const.GameData.ItemWarehouseMax).Select(state => state.CopyTo(new KorvoItemSelectMarker()))]);

    public int ReadItemWarehouseUsefulSize(in Message message) =>
        AnswerRoom(message, Player.Stored.Count(), RoomForItems, Const.GameData.ItemWarehousePlayingMax, Const.GameData.ItemWarehouseMax);

    int RoomForItems => Player.RoomForItems;

    public int IncreaseItemWarehouseUsefulSize(in Message message)
    {
        int more = Math.Min(RoomIn(message.P0, Reward.Type.ITEM_WAREHOUSE_INCREASE), Const.GameData.ItemWarehousePlayingMax - RoomForItems);
        Player.Purse.MoreItems += more;
        return more;
    }

    public int ModifyItemLockStatus(in Message message)
    {
        foreach (uint id in message.Words)
            if (Player.Items.Find((int)id) is { } item) item.IsLocked = message.P0 != 0;
        return 0;
    }

    public int DeleteCheckItemWarehouse(in Message message) => Throw(message, isCheck: true);
    public int DeleteItemWarehouse(in Message message) => Throw(message, isCheck: false);

    /// <summary>Removes items. If P0 is not 0, the player gets money and materials for them. If one of the items cannot go, all of them stay.</summary>
    int Throw(in Message message, bool isCheck)
    {
        bool isSale = message.P0 != 0;
        var items = message.Words.Distinct().Select(id => new Breaking(Player, (int)id)).ToArray();
        var refusal = items.Select(item => item.Check())
            .FirstOrDefault(code => code == Const.ResultCode.ItemBreakError_LostItem || isSale && code != 0);
        if (refusal != 0 || isCheck) return (int)refusal;
        foreach (var item in items)
            if (isSale) item.Execute();
            else item.ThrowAway();
        return 0;
    }

    /// <summary>Marks items from dungeons as seen.</summary>
    public int ClearItemTakeoutFlag(in Message message)
    {
        foreach (uint id in message.Words)
            if (Player.Items.Find((int)id) is { } item) item.IsTakenOut = false;
        return 0;
    }

    public int ReadItemProduct(in Message message)
    {
        var asked = message.Read<KorvoItemProductParameter>();
        var answer = new KorvoItemProductResult();
        if (Tables.Of<dg.item.DataInfo>().CodeOf(asked.itemIndex) is { } code && GameTables.Shared.Items.Find(code) is { } type)
        {
            var item = new OwnedItem
            {
                Level = asked.itemLevel, AwakeTerrain = Tables.Of<dg.terrain.DataInfo>().CodeOf(asked.itemTZ) ?? "",
                AwakeSkill = Tables.Of<dg.skill.DataInfo>().CodeOf(asked.itemUpperSkill) ?? "",
            };
            var terrain = GameTables.Shared.Terrains.Find(Tables.Of<dg.terrain.DataInfo>().CodeOf(asked.dungeonTZ) ?? "");
            (answer.pAttack, answer.defense, answer.sAttack, answer.xDefense) = Points(type, ItemAwakening.LevelIn(terrain, item));
            (answer.pAttackPure, answer.defensePure, answer.sAttackPure, answer.xDefensePure) = Points(type, asked.itemLevel);
        }
        return message.Answer(answer);
    }

    // Gear.

    public int ReadPartyItemEquip(in Message message) => message.AnswerList(Player.Find(message.P0) is { } adventurer
        ? Array.ConvertAll(adventurer.Gear, Told<KorvoItemSelectMarker>)
        : ABS_UTIL.NewArray<KorvoItemSelectMarker>(Const.GameData.ItemEquipMax));

    public int ReadItemEquipXIDList(in Message message) => message.AnswerList(
        [.. from character in Player.Characters
            from worn in character.Gear.Index()
            let item = Player.Items.Find(worn.Item)
            where item != null
            select new KorvoItemEquipXIDParameter
            {
                ownerXID = (uint)character.Id, XID = (uint)item.Id, itemflag = FlagsOf(item), method = (byte)worn.Index,
            }]);

    /// <summary>Lists the items that a character could wear at a place instead of the present one. It includes items that are away with another character.</summary>
    public int ReadItemEquipEnableList(in Message message)
    {
        int place = message.P1;
        if (Player.Find(message.P0) is not { } adventurer) return message.AnswerList<KorvoItemEquipEnableListParameter>([]);
        return message.AnswerList([.. Player.Items
            .Where(item => Player.PlaceOf(item) == place && adventurer.CanWear(item) && !adventurer.Gear.Contains(item))
            .Take(Const.GameData.ItemWarehouseMax)
            .Select(item => new KorvoItemEquipEnableListParameter { method = place, itemXID = (uint)item.Id })]);
    }

    /// <summary>Lets a character wear an item. If no item is given, the character takes off the item at the given place.</summary>
    public int ModifyItemEquip(in Message message)
    {
        var wish = message.Read<KorvoItemEquipParameter>();
        if (Player.Characters.Find((int)wish.partyXID) is not { } character || Player.IsAway(character)) return InvalidIndex;
        if (wish.itemXID == 0)
        {
            if ((uint)wish.method >= character.Gear.Length) return InvalidIndex;
            character.Gear[wish.method] = 0;
            return 0;
        }
        if (Player.Items.Find((int)wish.itemXID) is not { } item || Player.IsAway(item) || Player.With(character)?.CanWear(item) != true) return InvalidIndex;
        Player.Wear(character, item);
        return 0;
    }

    public int CheckAccessoryEquip(in Message message) => Player.Find(message.P0) is { CanWearRings: true } ? 0 : InvalidIndex;

    /// <summary>Returns 0 if a class can wear items of a kind, and -1 otherwise.</summary>
    public int CheckClassEquipItemKind(in Message message)
    {
        var calling = Tables.Row<dg.xclass.DataInfo>((uint)message.P0);
        var kind = (dg.item.kind.Index)message.P1;
        return calling != null && (calling.Arms == (uint)kind || kind is dg.item.kind.Index.ARMOR or dg.item.kind.Index.RING) ? 0 : InvalidIndex;
    }

    /// <summary>Returns a character's values as they would be if it wore the item.</summary>
    public int CheckItemEquip(in Message message)
    {
        var wish = message.Read<KorvoItemEquipParameter>();
        if (Player.Characters.Find((int)wish.partyXID) is not { } character || Player.With(character) is not { } adventurer
            || Player.Items.Find((int)wish.itemXID) is not { } item || !adventurer.CanWear(item))
        {
            message.Answer(new KorvoCreatureAttrParameterOnGround());
            return InvalidIndex;
        }
        return message.Answer(Told<KorvoCreatureAttrParameterOnGround>(adventurer.Trying(item)));
    }

    // Bags.

    public int ReadItemBagSet(in Message message) => message.AnswerList((uint)message.P0 >= Player.Bags.All.Length ? []
        : Player.Bags.All[message.P0].ConvertAll(packed => new KorvoItemBagSetElementParameter
        {
            index = Tables.Key<dg.item.Index>(packed.Code), xid = (uint)packed.Id, nouseFlag = (byte)(packed.IsKept ? 1 : 0),
        }).ToArray());

    public int WriteItemBagSet(in Message message)
    {
        if ((uint)message.P0 >= Player.Bags.All.Length) return InvalidIndex;
        Player.Bags.All[message.P0] = [.. from packed in message.ReadList<KorvoItemBagSetElementParameter>().Take(Const.GameData.ItemBagSetElementMax)
                                          let code = Tables.Of<dg.item.DataInfo>().CodeOf(packed!.index)
                                          where code != null
                                          select new PackedItem((int)packed.xid, code, packed.nouseFlag != 0)];
        return 0;
    }
}
