/*
 * Checks the player's characters through the client's GameData while setting up and inspecting the
 * core's Player directly. It covers strength from lessons, bonds and shared skills, the
 * recommended parties and gear, saving and loading, voices and the picture books. Most tests
 * receive characters or items as rewards, call one method of Data and compare the core's parties
 * or gear afterwards. Join puts a new character into party 1, which is also the party Enter sends
 * into a dungeon unless told otherwise, so the two are used in that order.
 */
using Quorlane.Client;
using Quorlane.Client.Native;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;
using GameData = Quorlane.Client.GameData;
using Stat = Quorlane.Rules.Stat;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Tests what makes the player's characters strong, at home and in dungeons.</summary>
public sealed class CharacterTests : GameDataTest
{
    /// <summary>
    /// An unknown code gives null here, and Value then throws, so a misspelt code stops the test
    /// instead of passing as index 0.
    /// </summary>
    static uint Key(Type index, string code) => MasterTables.Shared.Key(index, code)!.Value;

    static PartyStatus Read(OwnedCharacter character)
    {
        var status = new PartyStatus();
        status.readStatusByUniqueId(character.Id, PartyStatus.EXTRACT_TYPE.DETAIL);
        return status;
    }

    /// <summary>
    /// Takes the first place of party 1 from whoever held it and leaves the other two places as
    /// they are.
    /// </summary>
    static OwnedCharacter Join(string code)
    {
        var joined = (OwnedCharacter)Player.Receive(new(RewardSort.Character, code))!;
        Player.Parties.All[1].Members[0] = joined.Id;
        return joined;
    }

    static string? SkillName(dg.skill.Index skill) => MasterTables.Shared.Of<dg.skill.DataInfo>().CodeOf((uint)skill);

    /// <summary>
    /// The rows build on each other: fighter_1 raises health from 61 to 66, fighter_2 raises attack
    /// from 15 to 17 and fighter_3 from 17 to 20. Rank 5 without lessons changes the bond skill and
    /// gives 69 and 16.
    /// </summary>
    [Theory]
    [InlineData("", 0, "bond_front_0", 61, 15)]
    [InlineData("fighter_1", 0, "bond_front_0", 66, 15)]
    [InlineData("fighter_1 fighter_2", 0, "bond_front_0", 66, 17)]
    [InlineData("fighter_1 fighter_2 fighter_3", 0, "bond_front_0", 66, 20)]
    [InlineData("", 5, "bond_front_5", 69, 16)]
    public void What_characters_learn_makes_them_stronger_everywhere(string lessons, int rank, string bond, int hp, int attack)
    {
        // Money and materials are plentiful so that no lesson is refused for its price; a result
        // of 0 means that the lesson was learnt.
        Player.Purse.Money[0] = 99999;
        foreach (string material in new[] { "ELEMENT_GEAR", "ELEMENT_GLASS", "ELEMENT_STEEL", "CRYSTAL_RED" }) Player.Purse.Materials[material] = 99;
        foreach (string lesson in lessons.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            Assert.Equal(0, Data.ModifyClassLevel((xd.ClassLevel.Index)Key(typeof(xd.ClassLevel.Index), lesson)).result);
        var akari = Join("akari");
        akari.Rank = rank;
        var status = Read(akari);
        Assert.Equal((bond, hp, attack), (SkillName(status.RankSkillIndex), status.GetMaxHp(), status.GetAllPhysicalAttack()));
        Assert.Equal(lessons.Split(' ', StringSplitOptions.RemoveEmptyEntries).Length, Data.GetClassRankAll(dg.xclass.Index.FIGHTER, 0));

        // The run works out its own values for the member, and they must equal those shown at
        // home.
        var member = Enter("D12001").Find(akari.Id)!;
        Assert.Equal((hp, attack), (member.MaxHp, member[Stat.Attack]));
    }

    [Fact]
    public void Those_who_share_a_skill_are_stronger_together()
    {
        var sen = Join("sen");
        var yato = Join("yato");
        Assert.Equal("read_wind", SkillName(Read(sen).GetResonanceSkillIndex()));
        Player.Parties.All[1].Members = [sen.Id, 0, 0];
        int alone = Enter("D12001").Find(sen.Id)![Stat.Luck];
        // The first run left this party in a dungeon. It has to be on the ground again before it
        // can set out with yato.
        Player.Parties.All[1].Status = PartyUnitPlayingStatus.OnGround;
        Player.Parties.All[1].Members = [sen.Id, yato.Id, 0];
        Assert.True(Enter("D12001").Find(sen.Id)![Stat.Luck] > alone);
    }

    [Theory]
    [InlineData("", "gantetsu yurine_awake haruka", "")]
    [InlineData("D11010", "gantetsu yurine_awake rivet", "")]
    [InlineData("D12005", "gantetsu akari haruka", "")]
    [InlineData("D12006", "yurine_awake", "")]
    [InlineData("D11010", "gantetsu yurine_awake haruka", "rivet in hospital; minato away")]
    public void Recommended_parties_fit_the_dungeon(string dungeon, string members, string hindrances)
    {
        // yurine comes twice and once awake, yet no expected party holds more than one of them,
        // because they count as the same person.
        foreach (string code in new[] { "haruka", "yurine", "yurine_awake", "yurine", "rivet", "gantetsu" }) Player.Receive(new(RewardSort.Character, code));
        if (hindrances != "")
        {
            // The time 1 is long past, but it is enough to keep rivet out until discharged: in
            // D11010 haruka takes the place that rivet has without hindrances. The text in
            // hindrances is only tested for being empty.
            Player.Characters.First(character => character.Code == "rivet").HospitalUntil = 1;
            Player.Parties.All[0].Members = [Player.Characters.First().Id, 0, 0];
            Player.Parties.All[0].Status = PartyUnitPlayingStatus.Delivery;
        }
        Data.SetupPartyUnitRecommended(2, dungeon == "" ? 0 : (dg.dungeon.Index)Key(typeof(dg.dungeon.Index), dungeon));
        var chosen = Player.Parties.All[2].Members.Select(Player.Find).OfType<Adventurer>();
        Assert.Equal(members, string.Join(' ', chosen.Select(member => member.Species.Code)));
    }

    /// <summary>The tower requires weapons and armour of a certain level. The new characters are stronger, but what they wear has a lower level.</summary>
    [Fact]
    public void Whoever_can_dress_for_a_dungeon_goes_there_before_others_who_are_stronger()
    {
        // Only gear that somebody wears now is raised to level 5, so the newcomers received next
        // arrive with gear of a lower level.
        foreach (var item in Player.Items.Where(item => Player.WearerOf(item.Id) != null)) item.Level = 5;
        foreach (string code in new[] { "yurine_awake", "rivet", "gantetsu" }) Player.Receive(new(RewardSort.Character, code, 1, 20));
        var dungeon = (dg.dungeon.Index)Key(typeof(dg.dungeon.Index), "D13007");
        int[] first = [.. Player.Characters.Select(character => character.Id).Take(2)];
        Data.SetupPartyUnitRecommended(2, dungeon);
        Data.SetupEquipItemRecommended(2, dungeon);
        // The party is sorted because only its members matter here, not their places. The check
        // after it confirms that the gear put on them really opens the dungeon.
        Assert.Equal(first, Player.Parties.All[2].Members.Where(id => id != 0).Order());
        Assert.Equal(0, Data.IsEnterDungeonByJCost(dungeon, 2, hasGuest: false).resultCode);
    }

    /// <param name="free">How many characters are well and not in any party.</param>
    [Theory, InlineData(3, 0), InlineData(2, 1), InlineData(0, 3)]
    public void Another_party_lends_its_members_only_when_too_few_are_free(int free, int lent)
    {
        int[] strong = Array.ConvertAll(["gantetsu", "yurine_awake", "rivet"], (string code) => Player.Receive(new(RewardSort.Character, code))!.Id);
        foreach (string code in new[] { "polka", "sen", "yato" }) Player.Receive(new(RewardSort.Character, code));
        // Spares the first few who are not among the strong ones and sends the rest to hospital.
        // With two spared, the third member has to come from party 0; with three spared, nobody is
        // borrowed although the strong ones would be better.
        foreach (var other in Player.Characters.Where(character => !strong.Contains(character.Id)).Skip(free)) other.HospitalUntil = 1;
        Player.Parties.All[0].Members = [.. strong];
        Data.SetupPartyUnitRecommended(1, 0);
        int[] chosen = Player.Parties.All[1].Members;
        Assert.Equal((3, lent), (chosen.Count(id => id != 0), chosen.Intersect(strong).Count()));
    }

    [Fact]
    public void Where_nobody_can_go_everybody_keeps_their_place()
    {
        foreach (var character in Player.Characters) character.HospitalUntil = 1;
        // A copy, so that a change made inside the same array would still be noticed.
        int[] before = [.. Player.Parties.All[0].Members];
        Assert.Equal(ResultCode.EnterDungeonError_MemberAbsence, Data.SetupPartyUnitRecommended(0, 0));
        Assert.Equal(before, Player.Parties.All[0].Members);
    }

    [Fact]
    public void After_a_restart_everybody_is_as_before()
    {
        var sen = Join("sen_awake");
        sen.Experience = 9000;
        sen.Breaks = 1;
        sen.Rank = 2;
        sen.HospitalUntil = 1_900_000_000;
        sen.IsLocked = true;
        Player.Progress.ClassLevels[(int)dg.xclass.Index.GUNNER] = 0b110;
        Data.WriteTransferSuketto(sen.Id);
        Data.WriteSukettoFromPcJSON(Data.ReadFriendSpecialPartyWarehouseToJSON(0), 1);
        string before = Told();
        // Makes sure that the save really contains the new character before two readings are
        // compared.
        Assert.Contains("sen_awake", EntryPoints.Core.Save.Write());

        Restart();
        Assert.Equal(before, Told());

        static string Told()
        {
            // The client keeps its own copy of the player's data. Without reading it afresh, the
            // second text would come from what was cached before the restart and would match even
            // if nothing had been loaded.
            Data.InitializeParameter();
            Data.UpdatePartyWarehouse(true);
            var values = Roster.Select(status => $"{status.Name} {status.GetLevel()} {status.GetMaxHp()} {status.GetAllPhysicalAttack()} {status.GetRarity()} "
                + $"{status.Rank} {status.Lock} {status.IsCharaPublic} {status.IsInHospital()} {status.GetUnitId()} {List(status.GetItemXidArray())}");
            return $"{string.Join('\n', values)}\n{List(Data.ReadPartyUnitAll().SelectMany(unit => unit.xid))}";
        }

        static string List<T>(IEnumerable<T> parts) => string.Join(' ', parts);
    }

    [Fact]
    public void Every_character_has_a_voice()
    {
        foreach (var index in Data.ReadCreatureIndexList(2))
        {
            // Single fails both when a character has no bank and when two banks share its name.
            // The voices below are a sample of four kinds, each of which must be found by its
            // symbol text among the bank's sounds.
            var bank = SoundBanks.All.Single(bank => bank.Name == SoundSystem.ConvertBankName(index));
            var voices = Data.GetVoiceSetDataInfo((dg.voice.set.Index)Data.ReadCreatureDataInfo(index).VoiceSet)!;
            foreach (uint voice in new[] { voices.AttackVoice[0], voices.EnterDungeonVoice[0], voices.AddPartyVoice[1], voices.GachaVoice })
            {
                var symbol = new XAscii.ID(AsciiChannel.Sound, Data.GetSoundDataInfo((dg.sound.Index)voice)!.SymbolId);
                Assert.Contains(Bind.KorvoCall_XAsciiGetString(symbol), bank.Sounds);
            }
        }
    }

    /// <summary>
    /// The party's first member is minato, so another minato, awake or not, is the same person
    /// again. A refusal empties nothing and fills nothing: party 3 stays at three zeros and does
    /// not keep the valid first member either.
    /// </summary>
    [Theory]
    [InlineData("sen", true)]
    [InlineData("minato", false)]
    [InlineData("minato_awake", false)]
    [InlineData("practice_3", false)]
    public void A_party_takes_nobody_twice_and_no_mere_teachers(string code, bool isWelcome)
    {
        int first = Player.Parties.All[0].Members[0], other = ((OwnedCharacter)Player.Receive(new(RewardSort.Character, code))!).Id;
        Data.SetPartyUnitData(3, new() { xid = { [0] = (uint)first, [1] = (uint)other } });
        Assert.Equal(isWelcome ? [first, other, 0] : [0, 0, 0], Player.Parties.All[3].Members);
    }

    [Fact]
    public void Recommended_gear_is_the_best_that_nobody_else_needs()
    {
        var minato = Player.Characters.First();
        var akari = Player.Characters.Last();
        foreach (string code in new[] { "FIGHTER_ARMS_01_00", "ARMOR_02_00", "ARMOR_03_00", "ARMOR_01_00", "RING_POWER_1" })
            Player.Receive(new(RewardSort.Item, code));
        // Last picks the copy just received, which at level 3 becomes the best weapon for akari.
        Player.Items.Last(item => item.Code == "FIGHTER_ARMS_01_00").Level = 3;
        var other = Join("haruka");
        // haruka wears the best armour and is not in party 0, so it must not be taken away. minato
        // gets ARMOR_02_00 instead, and akari has to be content with ARMOR_01_00.
        other.Gear[1] = Player.Items.First(item => item.Code == "ARMOR_03_00").Id;
        Assert.Equal(0, Data.SetupEquipItemRecommended(0, 0));
        Assert.Equal("QUELLAN_ARMS_01_00 1, ARMOR_02_00 1", Worn(minato));
        Assert.Equal("FIGHTER_ARMS_01_00 3, ARMOR_01_00 1", Worn(akari));
        Assert.Equal("PRIEST_ARMS_01_00 1, ARMOR_03_00 1", Worn(other));
        Data.SetupEquipItemRecommended(0, (dg.dungeon.Index)Key(typeof(dg.dungeon.Index), "D12006"));
        // The terms of D12006 leave both without gear, so Worn gives two empty texts and only the
        // separator remains.
        Assert.Equal(", ", Worn(minato) + ", " + Worn(akari));
        Player.Parties.All[0].Status = PartyUnitPlayingStatus.InDungeonPlay;
        Assert.Equal((int)ResultCode.EquipItemRecommendedError_InDungeonUnit, Data.SetupEquipItemRecommended(0, 0));
        // akari is also in party 0, which is now in a dungeon, and so stays without gear, while
        // haruka is dressed as before.
        Player.Parties.All[1].Members = [akari.Id, other.Id, 0];
        Data.SetupEquipItemRecommended(1, 0);
        Assert.Equal(("", "PRIEST_ARMS_01_00 1, ARMOR_03_00 1"), (Worn(akari), Worn(other)));
    }

    /// <summary>Putting on equipment makes room, even if the warehouse is already too full. Only equipment that is taken off needs room.</summary>
    [Fact]
    public void Only_what_is_laid_down_has_to_find_room()
    {
        var minato = Player.Characters.First();
        string before = Worn(minato);
        while (Player.FreeRoomForItems > 0) Player.Receive(new(RewardSort.Item, "FOOD_RICE_1"));
        // For D12006 the gear would have to come off, as nothing worn is allowed there, and a full
        // warehouse cannot take it. The refusal must come before anything is changed.
        Assert.Equal((int)ResultCode.EquipItemRecommendedError_ItemWarehouseFull,
            Data.SetupEquipItemRecommended(0, (dg.dungeon.Index)Key(typeof(dg.dungeon.Index), "D12006")));
        Assert.Equal(before, Worn(minato));
        // Emptying the gear lays the worn items into the warehouse without asking for room, which
        // pushes the free room below zero.
        foreach (var friend in Player.Characters) Array.Clear(friend.Gear);
        Assert.True(Player.FreeRoomForItems < 0);
        // The tuple is evaluated from left to right, so Worn sees the gear after it has been put
        // on.
        Assert.Equal((0, before), (Data.SetupEquipItemRecommended(0, 0), Worn(minato)));
    }

    /// <summary>The tower requires weapons and armour of a certain level. Equipment that meets this must come before better equipment that does not.</summary>
    [Fact]
    public void Recommended_gear_meets_all_terms_of_a_dungeon()
    {
        foreach (string code in new[] { "QUELLAN_ARMS_03_00", "QUELLAN_ARMS_01_00", "ARMOR_03_00", "ARMOR_01_00" }) Player.Receive(new(RewardSort.Item, code));
        // Raises the plain 01_00 gear to level 5 and leaves the better 03_00 gear below it, so
        // quality and the required level point to different items.
        foreach (var item in Player.Items.Where(item => item.Code.EndsWith("01_00"))) item.Level = 5;
        Data.SetupEquipItemRecommended(0, (dg.dungeon.Index)Key(typeof(dg.dungeon.Index), "D13007"));
        Assert.Equal("QUELLAN_ARMS_01_00 5, ARMOR_01_00 5", Worn(Player.Characters.First()));
    }

    /// <summary>
    /// Empty slots drop out, so a character without gear gives an empty text.
    /// </summary>
    static string Worn(OwnedCharacter character) =>
        string.Join(", ", character.Gear.Select(Player.Items.Find).OfType<OwnedItem>().Select(item => $"{item.Code} {item.Level}"));

    /// <summary>The bits that describe an entry in a picture book.</summary>
    const uint Met = 0x01000000, Won = 0x02000000, New = GameData.NEW_BALLOON_MASK;

    [Fact]
    public void Books_tell_whom_the_player_met()
    {
        // The three stand for three histories: the slime is beaten, the bat only strikes the hero,
        // and the rat never appears.
        dg.creature.Index[] monsters = [.. new[] { "slime", "bat", "rat" }.Select(code => (dg.creature.Index)Key(typeof(dg.creature.Index), code))];
        Assert.Equal([0, 0, 0], Data.ReadCreatureBookState(monsters));
        for (int visit = 1; visit <= 2; visit++)
        {
            Enter("D11001", 0);
            var run = EntryPoints.Core.Runs.Play!.Run;
            var hero = run.Party.Leader;
            Foe("slime").Hurt(999, hero);
            hero.Hurt(1, Foe("bat"));
            run.End(Outcome.Escape);
            Bind.KorvoCall_EdiAPI_V8(MsgV8.ExitDungeon, here);
            // The low bits count the victories. The slime gives 1 with Won and New after the first
            // visit, and 2 with Won after the second, because its New flag is cleared in between.
            // The bat's flag is never cleared and stays.
            Assert.Equal([(uint)visit | Won | (visit == 1 ? New : 0), Met | New, 0], Data.ReadCreatureBookState(monsters));
            Data.ClearCreatureBookNewIconFlag(monsters[0]);

            Being Foe(string code)
            {
                var cell = run.Floor.FindNear(hero.At, cell => run.Floor.BeingAt(cell) == null, 9)!.Value;
                return run.Spawn(run.Tables.Species[code], 1, cell)!;
            }
        }
        Assert.Contains(monsters[0], Data.ReadCreatureIndexList(1));
        Assert.DoesNotContain(monsters[0], Data.ReadCreatureIndexList(2));

        var akari = (dg.creature.Index)Key(typeof(dg.creature.Index), "akari");
        var sen = (dg.creature.Index)Key(typeof(dg.creature.Index), "sen");
        // akari belongs to the player and gives flags. sen does not, and the answer is then the
        // character's own index.
        Assert.Equal([Won | New, (uint)sen], Data.ReadPartyBookState([akari, sen]));
        Assert.True(Data.IsNewPartyMember((uint)sen));
        Data.ClearPartyBookNewIconFlag(akari);
        Assert.Equal(Won, Data.ReadPartyBookState([akari])[0]);
    }

    static Party Enter(string dungeon, short unit = 1)
    {
        Data.EnterDungeon((dg.dungeon.Index)Key(typeof(dg.dungeon.Index), dungeon), unit, "0123456789abcdef0123", 5, 1, false, false, false);
        return EntryPoints.Core.Runs.Play!.Run.Party;
    }
}
