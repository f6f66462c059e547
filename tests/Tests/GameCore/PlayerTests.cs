/*
 * Changes and reads the player's data through the messages of the client, and compares the answers
 * with what the game should then hold. Most requests go through `Send`, and `List` builds on it to
 * read arrays of records. Where a message can't show or prepare something, the tests reach for the
 * player in `EntryPoints.Core` directly. That core is shared state, so the constructor starts a
 * new game before a test does anything else. The tests on saving compare whole JSON strings, which
 * also shows changes that nobody asked for.
 */
using Quorlane.Client.Native;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Tests the player's data, as the client reads and changes it.</summary>
public sealed class PlayerTests : CoreTest
{
    /// <summary>
    /// xUnit creates the class anew for each test case, so each one begins with a new player. The
    /// expected sums of money count from the 500 that this player owns.
    /// </summary>
    public PlayerTests() => Bind.KorvoCall_EdiAPI_V8(MsgV8.InitializeGameData, here, 1);

    /// <summary>
    /// The meaning of the result depends on the message: a result code where 0 is success, the
    /// number of records that were read, or the amount by which something grew.
    /// </summary>
    static int Send(MsgV8 message, object? load = null, int p0 = 0, int p1 = 0, int p2 = 0) => Bind.KorvoCall_EdiAPI_V8(message, here, load, p0, p1, p2);

    /// <summary>
    /// The message fills the array from the front and returns how many records it wrote, and the
    /// rest is cut off. A count below 0 or above `room` makes the range throw, so it can't go
    /// unnoticed.
    /// </summary>
    static T[] List<T>(MsgV8 message, int about = 0, int room = Const.GameData.ItemWarehouseMax) where T : class
    {
        var records = new T[room];
        return records[..Send(message, records, about)];
    }

    /// <summary>
    /// Each use sends the message again, so two uses can differ if something was changed between
    /// them.
    /// </summary>
    static KorvoPartySelectMarker[] Roster => List<KorvoPartySelectMarker>(MsgV8.ReadPartyWarehouseAll, room: Const.GameData.PartyWarehouseUsingMax);
    static KorvoItemSelectMarker[] Warehouse => List<KorvoItemSelectMarker>(MsgV8.ReadItemWarehouseAll);
    /// <summary>
    /// Entry 0 is the one in which the tests look for the weapon.
    /// </summary>
    static KorvoItemSelectMarker[] GearOf(uint character) => List<KorvoItemSelectMarker>(MsgV8.ReadPartyItemEquip, (int)character, 3);
    static string Name(char[] name) => KorvoV8.GetStringByKorvoCharArray(name);

    /// <summary>
    /// Slot 0 is the money that a new player has 500 of. Slot 1 is a second sum, which the test of
    /// the recipes checks separately.
    /// </summary>
    static int Money(int slot = 0)
    {
        var money = new KorvoMoneyParameter();
        Send(MsgV8.ReadMoney, money, slot);
        return money.value;
    }

    [Fact]
    public void A_new_player_has_a_party_with_weapons_and_food()
    {
        Assert.Equal(["ミナト", "アカリ"], Roster.Select(character => Name(character.name)));
        var party = List<KorvoPartyUnitMarker>(MsgV8.ReadPartyUnitAll, room: 16);
        // All 16 parties are returned, even those without members.
        Assert.Equal(16, party.Length);
        // A party has four places here, and 0 marks an empty one.
        Assert.Equal([Roster[0].XID, Roster[1].XID, 0u, 0u], party[0].xid);
        // The bitmap 1 has bit 0 alone set, and party 0 is the one in which this character stands.
        Assert.Equal((1, 1), (Roster[0].level, Roster[0].unitIndexBitmap));
        Assert.True(Roster[0].pAttackS > 0, "The weapon does not help.");
        Assert.Equal("弁守のランタン", Name(GearOf(Roster[0].XID)[0].name));
        Assert.Contains(Warehouse, item => Name(item.name) == "おにぎり");
        // What somebody wears must not appear in the warehouse list as well.
        Assert.DoesNotContain(Warehouse, item => item.xid == GearOf(Roster[0].XID)[0].xid);
        Assert.Equal(500, Money());
    }

    /// <summary>
    /// The option gives the least grade that is locked on arrival: with 2, FOOD_RICE_2 is kept and
    /// FOOD_RICE_1 is not. The last case shows that 0 locks nothing, instead of letting everything
    /// pass.
    /// </summary>
    [Theory]
    [InlineData(Const.GameOptionIndex.FavoriteCharacter, 4, RewardSort.Character, "ririka sen", "ririka")]
    [InlineData(Const.GameOptionIndex.FavoriteItem, 2, RewardSort.Item, "FOOD_RICE_1 FOOD_RICE_2", "FOOD_RICE_2")]
    [InlineData(Const.GameOptionIndex.FavoriteItem, 0, RewardSort.Item, "FOOD_RICE_1 FOOD_RICE_2", "")]
    public void What_is_new_and_good_enough_becomes_a_favourite(Const.GameOptionIndex option, uint least, RewardSort sort, string gifts, string kept)
    {
        var player = EntryPoints.Core.Player;
        EntryPoints.Core.Options.Value.Write(option, least);
        foreach (string code in gifts.Split(' ')) player.Receive(new(sort, code));
        // This looks at all that the player owns, not just at the gifts, so a lock on something
        // from the start of the game would also fail.
        Assert.Equal(kept, string.Join(' ',
            player.Characters.Where(one => one.IsLocked).Select(one => one.Code).Concat(player.Items.Where(one => one.IsLocked).Select(one => one.Code))));
    }

    /// <summary>Changes many things that the client can change. Then saves the data for the server, and loads it again.</summary>
    [Fact]
    public void What_was_changed_is_there_after_loading()
    {
        // The ids are kept in variables because the roster is read anew at each use.
        uint minato = Roster[0].XID;
        uint akari = Roster[1].XID;
        var party = new KorvoWritePartyUnitParameter();
        party.xid[0] = akari;
        // Party 3 is empty in a new game, so its new member can be told apart from the starting
        // state.
        Assert.Equal(0, Send(MsgV8.WritePartyUnit, party, 3));
        Send(MsgV8.WriteLastDungeonPartyUnit, null, 3);
        Assert.Equal(0, Send(MsgV8.ModifyItemEquip, new KorvoItemEquipParameter { partyXID = minato, method = ItemEquipMethod.RightHand }));
        Assert.Equal(0, Send(MsgV8.ModifyItemLockStatus, new uint[] { Warehouse[0].xid }, 1));
        Assert.Equal(0, Send(MsgV8.ModifyPartyWarehouseLockStatus, new uint[] { akari }, 1));
        Send(MsgV8.WriteItemBagSet, new[] { new KorvoItemBagSetElementParameter { xid = Warehouse[1].xid, index = Warehouse[1].index, nouseFlag = 1 } }, 7);
        Send(MsgV8.AddMoney, new KorvoMoneyParameter(), 0, 250);
        Send(MsgV8.ModifyDungeonBookState, null, Const.DungeonIndex.D11001, 3, ModifyDungeonBookStateMethod.StarPoint);
        Send(MsgV8.ModifyWorldAreaBookState, new KorvoWorldAreaBookState { userParameter = 5 }, Const.WorldAreaIndex.GAKUEN);

        // `Answers` is lazy and reads the current state, so its lines must be copied into an array
        // before the game is reset.
        string[] before = [.. Answers()];
        string saved = Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here);
        // The saved text may hold nothing but printable ASCII, so a line break or an unescaped
        // Japanese letter fails here.
        Assert.All(saved, letter => Assert.True(letter is >= ' ' and <= '~'));
        // Without this reset, the comparison after loading would also succeed if loading did
        // nothing. The next line proves that the reset really changed the answers.
        Send(MsgV8.InitializeGameData, null, 1);
        Assert.NotEqual(before, Answers());
        Assert.Equal(0, Bind.KorvoCall_EdiAPI_JSON(MsgJSON.WriteGameDataJSONString, here, saved));
        Assert.Equal(before, Answers());
        // Saving once more must give the same string, which also covers data that `Answers`
        // doesn't ask for.
        Assert.Equal(saved, Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here));

        // Collects the changed data just as the client sees it, through messages alone. A change
        // that the test above makes should have its value here, or its loss would show at most in
        // the JSON.
        static IEnumerable<string> Answers()
        {
            foreach (var character in Roster)
                yield return $"{Name(character.name)} {character.lockStatus} {character.unitIndexBitmap} {character.pAttackS} {GearOf(character.XID)[0].xid}";
            foreach (var item in Warehouse) yield return $"{item.xid} {Name(item.name)} {item.count} {item.lockStatus}";
            foreach (var packed in List<KorvoItemBagSetElementParameter>(MsgV8.ReadItemBagSet, 7, 60))
                yield return $"{packed.xid} {packed.index} {packed.nouseFlag}";
            var dungeon = new KorvoDungeonTotalState();
            var area = new KorvoWorldAreaBookState();
            Send(MsgV8.ReadDungeonTotalState, dungeon, Const.DungeonIndex.D11001);
            Send(MsgV8.ReadWorldAreaBookState, area, Const.WorldAreaIndex.GAKUEN);
            yield return $"{Money()} {dungeon.bookStateStarPoint} {area.userParameter} {Send(MsgV8.ReadLastDungeonPartyUnit)}";
        }
    }

    [Fact]
    public void Places_without_a_character_are_empty()
    {
        var party = new KorvoWritePartyUnitParameter();
        party.xid[0] = Roster[0].XID;
        // The largest uint is a second way to name nobody. It must be stored as 0, like the places
        // that were never filled.
        party.xid[1] = uint.MaxValue;
        Assert.Equal(0, Send(MsgV8.WritePartyUnit, party, 3));
        Assert.Equal([(int)Roster[0].XID, 0, 0], EntryPoints.Core.Player.Parties.All[3].Members);
    }

    [Fact]
    public void What_is_impossible_is_refused_and_changes_nothing()
    {
        uint minato = Roster[0].XID;
        uint akari = Roster[1].XID;
        uint lantern = GearOf(minato)[0].xid;
        // The whole saved state is compared at the end, so a refused request that changed
        // something halfway would be found.
        string before = Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here);

        // The refused requests are, in order: Minato's own lantern for Akari, an unknown
        // character, method 3 without an item, the same character twice in a party, and party 16,
        // although the last one is 15.
        Assert.NotEqual(0, Send(MsgV8.ModifyItemEquip, new KorvoItemEquipParameter { partyXID = akari, itemXID = lantern }));
        Assert.NotEqual(0, Send(MsgV8.ModifyItemEquip, new KorvoItemEquipParameter { partyXID = 99, itemXID = lantern }));
        Assert.NotEqual(0, Send(MsgV8.ModifyItemEquip, new KorvoItemEquipParameter { partyXID = minato, method = 3 }));
        Assert.NotEqual(0, Send(MsgV8.WritePartyUnit, new KorvoWritePartyUnitParameter { xid = { [0] = minato, [1] = minato } }, 1));
        Assert.NotEqual(0, Send(MsgV8.WritePartyUnit, new KorvoWritePartyUnitParameter(), 16));
        // The result isn't checked here. The comparison of the JSON shows that both characters are
        // still there.
        Send(MsgV8.DeletePartyWarehouse, new uint[] { minato, akari, 99 }, 1);
        // The second step needs the first one, which nobody has learnt yet. A name that isn't in
        // the table gets the same answer.
        Assert.Equal((int)Const.ResultCode.ClassLevelError_MissingPedigreeChart, Learn("fighter_2"));
        Assert.Equal((int)Const.ResultCode.ClassLevelError_MissingPedigreeChart, Learn("nobody"));
        Assert.Equal(before, Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here));
    }

    [Theory]
    [InlineData("haruka", "PRIEST_ARMS_01_00 ARMOR_01_00")]
    // If the player already has this character, or if it only exists to teach others, it brings no equipment.
    [InlineData("haruka haruka", "")]
    [InlineData("practice_3", "")]
    public void Nobody_joins_with_bare_hands(string friends, string gear)
    {
        var player = EntryPoints.Core.Player;
        foreach (string code in friends.Split(' ')) player.Receive(new(RewardSort.Character, code));
        // The newest character is the last in the list. An id of 0 in the gear is an empty place
        // and has no item to look up.
        Assert.Equal(gear, string.Join(' ', player.Characters.Last().Gear.Where(id => id != 0).Select(id => player.Items.Find(id)!.Code)));
    }

    /// <summary>
    /// The message takes the key of the step in the table, so the name is translated first.
    /// </summary>
    static int Learn(string node) =>
        Send(MsgV8.ModifyClassLevel, new KorvoClassLevelResult(), (int)(MasterTables.Shared.Key<xd.ClassLevel.Index>(node)));

    [Fact]
    public void A_class_learns_for_money_and_materials()
    {
        Assert.Equal(0, Learn("fighter_1"));
        // The first step costs 200 of the 500.
        Assert.Equal(300, Money());
        // This is the step that is refused for its missing predecessor in a new game. Now that the
        // first is learnt, the check gets as far as the materials.
        Assert.Equal((int)Const.ResultCode.ClassLevelError_LessMaterial, Learn("fighter_2"));
        // The bitmap 2 has bit 1 alone set, so the refused second step has left no mark.
        Assert.Equal(2u, Roster[1].classLevelBitmap);
    }

    /// <summary>
    /// A told level of 0 leaves the choice to the gift: 30 for the one who teaches, 1 for the
    /// other. A told level such as 5 wins over that.
    /// </summary>
    [Theory]
    [InlineData("practice_3", 0, 30)]
    [InlineData("practice_3", 5, 5)]
    [InlineData("haruka", 0, 1)]
    public void Only_those_who_teach_come_at_their_highest_level_by_themselves(string who, int told, int expected) =>
        Assert.Equal(expected, Gift.Of(dg.reward.RewardType.REWARD_TYPE_CREATURE, MasterTables.Shared.Key<dg.creature.Index>(who), 1, told)!.Level);

    [Fact]
    public void A_step_of_a_class_can_be_locked_or_bring_a_recipe_alone()
    {
        // The step is built by hand with a class and a recipe, but without a price or materials,
        // so that nothing else can stop it.
        var step = new xd.ClassLevel.DataInfo { classIndex = (uint)dg.xclass.Index.FIGHTER, recipeIndex = MasterTables.Shared.Key<xd.SynthItemRecipe.Index>("FIGHTER_ARMS_03_00") };
        step.SetBitIndex(31);
        // The same step is tried hidden and then open. The hidden try must come first, because
        // afterwards the step is learnt.
        step.SetHidden(true);
        Assert.Equal(Const.ResultCode.ClassLevelError_MissingPedigreeChart, new ClassLesson(EntryPoints.Core.Player, step).Execute());
        step.SetHidden(false);
        Assert.Equal(Const.ResultCode.NoError, new ClassLesson(EntryPoints.Core.Player, step).Execute());
        Assert.Contains("FIGHTER_ARMS_03_00", EntryPoints.Core.Player.Purse.Recipes);
    }

    [Theory]
    [InlineData(MsgV8.IncreasePartyWarehouseUsefulSize, MsgV8.ReadPartyWarehouseUsefulSize, "PARTY_INC_10", 100)]
    [InlineData(MsgV8.IncreaseItemWarehouseUsefulSize, MsgV8.ReadItemWarehouseUsefulSize, "ITEM_INC_10", 300)]
    public void Room_grows_by_rewards_up_to_a_limit(MsgV8 increase, MsgV8 read, string reward, int first)
    {
        int key = (int)MasterTables.Shared.Key<dg.reward.Index>(reward);
        // A reward of money is no room, so the message must return 0 and leave the size as it was.
        Assert.Equal(0, Send(increase, null, Const.RewardIndex.TUTORIAL_CRAFT_MONEY));
        Assert.Equal(first, Size().nowsize);
        // The message returns by how much the room grew. If it returns 10, `size` goes from 100 to
        // 110, and the size that is read must agree. At the limit it returns 0, which ends the
        // loop.
        for (int size = first; Send(increase, null, key) is var more and > 0;) Assert.Equal(size += more, Size().nowsize);
        Assert.Equal(Size().playingUsefulMaxSize, Size().nowsize);

        KorvoUsefulSizeParameter Size()
        {
            var size = new KorvoUsefulSizeParameter();
            Send(read, size);
            return size;
        }
    }

    [Fact]
    public void A_recipe_makes_its_item_when_all_is_there()
    {
        var purse = EntryPoints.Core.Player.Purse;
        int recipe = Const.RecipeIndex.GUARDIAN_ARMS_02_00;
        // Each stage supplies just what the last error asked for: first the recipe, then the
        // materials, then the money. The order matters, because an earlier lack hides the later
        // ones.
        Assert.Equal((int)Const.ResultCode.SynthItemError_LockRecipe, Make(MsgV8.ExecuteSynthItem).result);
        Send(MsgV8.GiftRewardByIndex, new KorvoGiftRewardResult(), Const.RewardIndex.TUTORIAL_CREATE_RECIPE);
        Assert.Equal((int)Const.ResultCode.SynthItemError_LessMaterial, Make(MsgV8.CheckSynthItem).result);
        foreach (int gift in new[] { Const.RewardIndex.TUTORIAL_CREATE_MATERIAL, Const.RewardIndex.TUTORIAL_CREATE_GARAKUTA })
            Send(MsgV8.GiftRewardByIndex, new KorvoGiftRewardResult(), gift);
        Assert.Equal((int)Const.ResultCode.SynthItemError_ShortMoney, Make(MsgV8.ExecuteSynthItem).result);
        Send(MsgV8.GiftRewardByIndex, new KorvoGiftRewardResult(), Const.RewardIndex.TUTORIAL_CREATE_MONEY);

        // The materials are copied into a string, since `purse` shows the current state and would
        // otherwise be compared with itself.
        string before = string.Join(' ', purse.Materials);
        // Checking must succeed without making anything, so it returns no item, and doing it twice
        // uses up nothing.
        Assert.Equal((0, 0u), (Make(MsgV8.CheckSynthItem).result, Make(MsgV8.CheckSynthItem).itemXID));
        Assert.Equal(before, string.Join(' ', purse.Materials));
        var made = Make(MsgV8.ExecuteSynthItem);
        Assert.Contains(Warehouse, item => item.xid == made.itemXID && Name(item.name) == "門番の大盾");
        // The gifts are exactly enough: the second sum of money and both materials end at 0.
        Assert.Equal((700, 0, 0, 0), (Money(), Money(1), purse.Materials["ELEMENT_STEEL"], purse.Materials["ELEMENT_GEAR"]));

        KorvoSynthItemResult Make(MsgV8 message)
        {
            var result = new KorvoSynthItemResult();
            // The code is given twice, as the return value and in the record, and both must agree.
            Assert.Equal(Send(message, result, recipe), result.result);
            return result;
        }
    }

    [Fact]
    public void Lists_never_exceed_what_the_client_can_hold()
    {
        var player = EntryPoints.Core.Player;
        // The lists are filled directly, past the rules for rewards. The ids start at 1000 and
        // 5000 to stay clear of those that the new player already uses.
        for (int id = 1000; player.Items.Count < Const.GameData.ItemGlobalMax; id++) player.Items.Add(new() { Id = id, Code = "STONE_PEBBLE" });
        for (int id = 5000; player.Characters.Count < Const.GameData.PartyWarehouseUsingMax; id++) player.Characters.Add(new() { Id = id, Code = "polka" });
        Assert.Equal(Const.GameData.PartyWarehouseUsingMax, Roster.Length);
        Assert.Equal(Const.GameData.ItemWarehouseMax, Warehouse.Length);
        uint index = Warehouse[0].index;
        // 80 entries are written, but reading them with room for 60 must give
        // `ItemBagSetElementMax`.
        Send(MsgV8.WriteItemBagSet, Enumerable.Range(0, 80).Select(_ => new KorvoItemBagSetElementParameter { index = index }).ToArray(), 0);
        Assert.Equal(Const.GameData.ItemBagSetElementMax, List<KorvoItemBagSetElementParameter>(MsgV8.ReadItemBagSet, 0, 60).Length);
    }

    /// <summary>The server's data has changed since the copy was made. So after loading the copy, the game must send all of it to the server.</summary>
    [Fact]
    public void A_copy_on_the_device_brings_everything_back()
    {
        string folder = Directory.CreateTempSubdirectory("copy").FullName;
        try
        {
            // No folder is set yet, so there is nowhere to save the copy and the message must
            // fail.
            Assert.NotEqual(0, Copy(MsgJSON.SaveGameDataJSONtoFile));
            EntryPoints.Core.Folder = folder;
            // Now the folder exists but holds no copy. Loading must fail with a single error that
            // names the file, and the money must stay as it was.
            Assert.NotEqual(0, Copy(MsgJSON.LoadGameDataJSONfromFile));
            Assert.Contains("player.json", Assert.Single(TakeErrors()));
            Assert.Equal(500, Money());
            Assert.Equal(0, Copy(MsgJSON.SaveGameDataJSONtoFile));
            // The copy holds 500, and the game now has 750, so loading the copy makes a visible
            // difference.
            Send(MsgV8.AddMoney, new KorvoMoneyParameter(), 0, 250);
            // This plays a finished save to the server, after which the new money no longer counts
            // as changed. Without it, the last check would succeed because of `AddMoney`, whether
            // or not loading marks anything.
            EntryPoints.Core.Save.Changed.ToList().ForEach(section => section.ReadForServer());
            EntryPoints.Core.Save.MarkSaved();
            Assert.Equal(0, Copy(MsgJSON.LoadGameDataJSONfromFile));
            Assert.Equal(500, Money());
            Assert.Contains(EntryPoints.Core.Save.Changed, section => section.Name == "moneystorage");
        }
        finally { Directory.Delete(folder, recursive: true); }

        static int Copy(MsgJSON message) => Bind.KorvoCall_EdiAPI_JSON(message, here);
    }
}
