/*
 * Checks the warehouse through numbered messages, the way in which items are removed, packed into
 * a party's bag, offered for a slot and marked as finds. The constructor adds a sword, an armour
 * and a ring under fixed ids, which the requests then name. Send passes each message on and
 * returns one number, which is either a result code or the count of rows written into the given
 * array.
 */
using Quorlane.Client.Native;
using Quorlane.GameCore;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Tests where the player's items are, and which characters can use them.</summary>
public sealed class WarehouseTests : GameDataTest
{
    const int Sword = 2000, Armor = 2001, Ring = 2002;

    public WarehouseTests()
    {
        Player.Items.Add(new() { Id = Sword, Code = "FIGHTER_ARMS_02_00" });
        Player.Items.Add(new() { Id = Armor, Code = "ARMOR_02_00" });
        Player.Items.Add(new() { Id = Ring, Code = "RING_HP_1" });
    }

    /// <summary>
    /// The meaning of p0 and p1 depends on the message: a sale flag, a party's index, a character's
    /// id or a class, for example.
    /// </summary>
    static int Send(MsgV8 message, object? load = null, int p0 = 0, int p1 = 0) => Bind.KorvoCall_EdiAPI_V8(message, here, load, p0, p1);
    static OwnedCharacter Akari => Player.Characters.First(character => character.Code == "akari");

    /// <summary>
    /// The delegates run inside the test and hinder one item only. The other items of the request
    /// could go, which shows that a request is refused as a whole.
    /// </summary>
    public static TheoryData<string, Action, uint[], int, ResultCode> Removals => new()
    {
        { "thrown away", () => { }, [Sword, Armor], 0, ResultCode.NoError },
        { "sold", () => { }, [Sword, Armor], 1, ResultCode.NoError },
        { "locked", () => Data.SetItemCheckStatus(Armor, true), [Sword, Armor], 0, ResultCode.ItemBreakError_LostItem },
        { "worn", () => Player.Wear(Akari, Player.Items.Find(Sword)!), [Sword, Armor], 1, ResultCode.ItemBreakError_LostItem },
        { "unknown", () => { }, [Sword, Armor, 77], 0, ResultCode.ItemBreakError_LostItem },
    };

    /// <summary>If one of the items cannot be removed, the game core refuses the request and keeps all of them.</summary>
    [Theory, MemberData(nameof(Removals))]
    public void Things_are_thrown_away_or_sold(string _, Action hinder, uint[] ids, int isSale, ResultCode code)
    {
        hinder();
        int money = Player.Purse.Money[0];
        string before = Saved;
        Assert.Equal((int)code, Send(MsgV8.DeleteCheckItemWarehouse, ids, isSale));
        Assert.Equal(before, Saved);
        Assert.Equal((int)code, Send(MsgV8.DeleteItemWarehouse, ids, isSale));
        // Both items are gone or both are still there; a count of one would mean that half of the
        // request was carried out.
        Assert.Equal(code == ResultCode.NoError ? 0 : 2, Player.Items.Count(item => item.Id is Sword or Armor));
        Assert.Equal(isSale != 0 && code == ResultCode.NoError, Player.Purse.Money[0] > money);
    }

    [Fact]
    public void A_party_packs_and_unpacks()
    {
        int potion = Player.Items.First(item => item.Code == "POTION_HEAL_1").Id, food = Player.Items.First(item => item.Code == "FOOD_RICE_1").Id;
        Player.Wear(Akari, Player.Items.Find(Sword)!);
        // Unlike a removal, packing succeeds and leaves out what does not fit: the unknown id 77,
        // the sword that Akari wears and the second mention of the potion. Potion and food remain,
        // in the order of the request.
        Assert.Equal(0, Send(MsgV8.MoveItemWarehouseToPartyUnit, new uint[] { (uint)potion, 77, Sword, (uint)food, (uint)potion }, 2));
        Assert.Equal($"{potion} {food}", Bag());
        Restart();
        Assert.Equal(0, Send(MsgV8.RestoreItemWarehouseFromPartyUnit, new[] { (uint)potion }, 2));
        Assert.Equal($"{food}", Bag());
        // While the party is in a dungeon, its bag is closed in both directions, so the food stays
        // where it is.
        Player.Parties.All[2].Status = PartyUnitPlayingStatus.InDungeonPlay;
        Assert.NotEqual(0, Send(MsgV8.RestoreItemWarehouseFromPartyUnit, new[] { (uint)food }, 2));
        Assert.NotEqual(0, Send(MsgV8.MoveItemWarehouseToPartyUnit, new[] { (uint)potion }, 2));
        Assert.Equal($"{food}", Bag());

        static string Bag()
        {
            var items = new KorvoItemSelectMarker[60];
            // The call runs before the array is read, and its return value tells how many of the
            // 60 places are filled.
            return string.Join(' ', items.Take(Send(MsgV8.ReadPartyUnitBagAll, items, 2)).Select(item => item.xid));
        }
    }

    /// <summary>The list of items for a slot must not contain the item that the character already wears there.</summary>
    [Fact]
    public void Somebody_can_wear_what_suits_the_class()
    {
        Assert.Equal([Sword], Choice(ItemEquipMethod.RightHand));
        Player.Wear(Akari, Player.Items.Find(Sword)!);
        Assert.DoesNotContain(Sword, Choice(ItemEquipMethod.RightHand));
        // The ring suits the class, but the accessory slot is still closed. The list stays empty
        // and the check refuses until the character has enough breaks, which two are.
        Assert.Empty(Choice(ItemEquipMethod.Accessory));
        Assert.NotEqual(0, Send(MsgV8.CheckAccessoryEquip, null, Akari.Id));
        Akari.Breaks = 2;
        Assert.Equal([Ring], Choice(ItemEquipMethod.Accessory));
        Assert.Equal(0, Send(MsgV8.CheckAccessoryEquip, null, Akari.Id));

        // This asks about the class alone: a fighter may use a ring, whatever the state of the
        // slot. Zero means yes.
        Assert.Equal([true, true, true, false, false], new[] { dg.item.kind.Index.FIGHTER_ARMS, dg.item.kind.Index.ARMOR, dg.item.kind.Index.RING,
            dg.item.kind.Index.GUNNER_ARMS, dg.item.kind.Index.POTION }
            .Select(kind => Send(MsgV8.CheckClassEquipItemKind, null, (int)dg.xclass.Index.FIGHTER, (int)kind) == 0));

        static int[] Choice(int place)
        {
            var items = new KorvoItemEquipEnableListParameter[1500];
            return [.. items.Take(Send(MsgV8.ReadItemEquipEnableList, items, Akari.Id, place)).Select(item => (int)item.itemXID)];
        }
    }

    [Fact]
    public void Finds_are_marked_until_the_player_has_looked()
    {
        // Set directly and then restarted, so the flag below comes from the save.
        Player.Items.Find(Armor)!.IsTakenOut = true;
        Restart();
        Assert.NotEqual(0u, Data.GetItemAttrParam(Armor).flag & ItemFlag.TakeoutFlag);
        Send(MsgV8.ClearItemTakeoutFlag, new[] { (uint)Armor });
        Assert.Equal(0u, Data.GetItemAttrParam(Armor).flag & ItemFlag.TakeoutFlag);
    }
}
