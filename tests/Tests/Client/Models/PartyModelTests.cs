/*
 * Tests parties, characters and the roster with records that the tests make up themselves. The
 * constructor answers the requests for the parties and for the creature kinds, and a test then
 * changes those records or replaces an answer. After that it reads, either through
 * Data.Initialize, which TellRoster calls too, or by filling a single PartyStatus or PartyUnit.
 * The order matters: records and answers must be ready before the read that uses them.
 */
using Quorlane.Client;
using static Quorlane.Records.Const;
using static Quorlane.Records.Const.PartyUnitPlayingStatus;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

public sealed class PartyModelTests : ModelTest
{
    /// <summary>
    /// Party n stands at index n, and the 16 parties match the 16 bits of unitIndexBitmap. The
    /// answer hands out this same array, so a change made before a read reaches the client. xUnit
    /// makes a new test object for each case, so no change is carried over.
    /// </summary>
    readonly KorvoPartyUnitMarker[] units = [.. Enumerable.Range(0, 16).Select(number =>
        new KorvoPartyUnitMarker { unitIndex = (byte)number, status = (byte)OnGround })];

    public PartyModelTests()
    {
        TellAll(MsgV8.ReadPartyUnitAll, units);
        // Gives all kinds the rarity 3, on which the expected rarities of several tests rest.
        Tell(MsgV8.ReadCreatureDataInfoLite, index => new KorvoCreatureDataInfoLite { index = (uint)index, rarity = 3 });
    }

    /// <summary>Lets the player have characters of the given kinds, with the numbers 1, 2, 3 and so on.</summary>
    void TellRoster(params int[] kinds)
    {
        var roster = kinds.Select((kind, i) => new KorvoPartySelectMarker { index = (uint)kind, XID = (uint)i + 1, level = 5, maxLevel = 5 }).ToArray();
        TellAll(MsgV8.ReadPartyWarehouseAll, roster);
        // Turns the number back into a kind: with the kinds 7 and 8, number 2 gives kinds[1],
        // which is 8. A number outside the roster would throw here.
        Tell(MsgV8.ReadCreatureAttrOnGroundLite, xid => new KorvoCreatureAttrParameterOnGroundLite { XID = (uint)xid, index = (uint)kinds[xid - 1] });
        // Comes last, because it reads the roster that the answers above provide.
        Data.Initialize();
    }

    /// <summary>
    /// Each text lists parties as number:status. The lowest party that is not on the ground
    /// decides: party 3 is passed over for party 5, and party 2 wins over party 7. Unknown is
    /// reported as the status but does not count as being away.
    /// </summary>
    [Theory]
    [InlineData("", OnGround, false)]
    [InlineData("3:OnGround 5:Delivery", Delivery, true)]
    [InlineData("2:Request 7:SuspendResq", Request, true)]
    [InlineData("15:InDungeonResq", InDungeonResq, true)]
    [InlineData("4:Unknown", Unknown, false)]
    public void A_character_is_where_its_first_party_away_is(string parties, PartyUnitPlayingStatus expected, bool away)
    {
        ushort bits = 0;
        foreach (string[] party in parties.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(party => party.Split(':')))
        {
            // Bit n stands for party n, so the parties 2 and 7 give 0x84.
            bits |= (ushort)(1 << int.Parse(party[0]));
            units[int.Parse(party[0])].status = (byte)Enum.Parse<PartyUnitPlayingStatus>(party[1]);
        }
        // The bitmap tells just which parties the character belongs to. Their statuses come from
        // Data, so they must be set before this read.
        Data.Initialize();
        var status = new PartyStatus();
        status.ReadBaseParameterLite(new() { index = 1, XID = 1, unitIndexBitmap = bits });
        Assert.Equal((expected, away), (status.GetPlayingStatus(), status.IsSearch()));
    }

    /// <summary>
    /// The leader is kept as a place, not as a person: when the places 0 and 1 are exchanged,
    /// leader 0 stays 0 and is now somebody else. In the first case the leader's place 1 is empty,
    /// and place 0 leads instead.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 2, 0)]
    [InlineData(0, 0, 1, 0)]
    [InlineData(2, 1, 2, 2)]
    public void Members_change_places_and_the_place_of_the_leader_stays(int leader, int one, int other, int expected)
    {
        units[4].xid[one] = 10;
        units[4].xid[other] = 20;
        var unit = new PartyUnit(4) { LeaderNum = leader };
        unit.ExchangePartyMember(one, other);
        Assert.Equal((20, 10, 2, expected), (unit.GetMemberUniqueId(one), unit.GetMemberUniqueId(other), unit.GetMenberCount(), unit.LeaderNum));
    }

    [Fact]
    public void Parties_find_their_members_in_the_roster()
    {
        // Number 2 is in the roster, 0 is a free place, and 9 is a number that the roster does not
        // have.
        units[1].xid[0] = 2;
        units[1].xid[1] = 0;
        units[1].xid[2] = 9;
        TellRoster(7, 8);
        var unit = Data.GetPartyUnit(1)!;
        var members = unit.GetMemberPartyList(true);
        // Number 2 is the second character, of kind 8. Neither the free place nor the unknown
        // number 9 yields a kind, so the rest is 0.
        Assert.Equal([8, 0, 0], members.GetPartyCreatureIndexList().Select(kind => (int)kind));
        // The party hands out the roster's own object, not a copy, so a change to one shows in the
        // other.
        Assert.Same(Data.GetPartyWarehouse()[1], members[0]);
        Assert.Single(unit.GetMemberEnablePartyList(false));
        Assert.True(unit.IsMemberNotAppliedHospital());
        Assert.False(unit.GetMemberPlayingStatusAllDungeon());

        var nobody = Data.GetPartyUnit(0)!;
        // A party without members: the question about all of them is true for nobody, so true here
        // does not mean that somebody is in a dungeon.
        Assert.Equal((false, true), (nobody.IsMemberNotAppliedHospital(), nobody.GetMemberPlayingStatusAllDungeon()));
    }

    [Fact]
    public void A_party_is_written_with_free_places_as_0()
    {
        uint[] written = [];
        // Keeps what the client sends: the party's number first, then the numbers in its four
        // places.
        Answers[MsgV8.WritePartyUnit] = (in GameCore.Message message) =>
        {
            written = [(uint)message.Argument0, .. message.Read<KorvoWritePartyUnitParameter>().xid];
            return 0;
        };
        units[3].xid[0] = 5;
        var unit = new PartyUnit(3);
        // The client marks a free place with -1, while the record for the core must hold 0 there.
        unit.SetMemberUniqueId(1, -1);
        unit.SetMemberUniqueId(2, 6);
        unit.FeedbackToNative();
        // Party 3 keeps the 5 that it was read with, -1 has become 0, 6 is new, and the untouched
        // last place stays 0.
        Assert.Equal([3, 5, 0, 6, 0], written);
    }

    [Fact]
    public void The_roster_always_knows_kinds_and_how_many_there_are()
    {
        TellRoster(7, 8, 7, 7);
        var roster = Data.GetPartyWarehouse();
        // Numbers 1, 3 and 4 are of kind 7, which makes three. The name is still empty, although
        // kind and rarity are known already.
        Assert.Equal((4, "", 3, 3), (roster.Count, roster[0].Name, roster[0].GetRarity(), roster[0].GetHaveCount(roster)));

        var clone = roster.CloneWarehouse();
        roster.UpdateFromNativeCharacterSelect(PartyStatus.EXTRACT_TYPE.LITE);
        // The count is taken from the list that is passed in, so the clone answers for itself even
        // after the roster was read again.
        Assert.Equal((3, 1, 3), (roster[0].GetHaveCount(roster), roster[1].GetHaveCount(roster), roster[0].GetHaveCount(clone)));
        // The first character of each kind stays: number 1 for kind 7 and number 2 for kind 8.
        Assert.Equal([1, 2], roster.EraseDuplicateIndexList().ConvertUniqueIdList());
        Assert.Equal((3, 100), (roster[0].GetRarity(), roster[0].GetMaxBelly()));
    }

    [Fact]
    public void Lists_compare_their_characters_with_the_last_dungeon()
    {
        // Replaces the constructor's answer. A kind's terrain equals its number, so character 2,
        // of kind 2, fits the dungeon's terrain 2.
        Tell(MsgV8.ReadCreatureDataInfoLite, index => Species(terrain: index));
        Tell(MsgV8.ReadDungeonDataInfo, index => new dg.dungeon.DataInfo { Index = (uint)index, Terrain = 2 });
        TellRoster(1, 2);
        // The added empty status has the number -1, which would show up in the text if it were
        // taken for a match.
        PartyList list = [.. Data.GetPartyWarehouse(), new()];
        Assert.Equal("", Matching());
        list.AllReadStatus((dg.dungeon.Index)5);
        Assert.Equal("2", Matching());
        // Terrain 9 belongs to neither character, so the match found afterwards has to come from
        // the call with NONE.
        foreach (var status in list) status.SetMatchDungeon((dg.terrain.Index)9);
        list.AllSetMatchDungeon(dg.dungeon.Index.NONE);
        Assert.Equal("2", Matching());

        string Matching() => string.Join(' ', list.Where(status => status.IsBestMatchDungeon).Select(status => status.GetUniqueId()));
    }

    /// <summary>
    /// Awaking needs an evolutionIndex, no retrogressIndex and a row without FLAGS_DUMMY. The
    /// second case has all of this, and the two after it each break one condition. The accessory is
    /// open at rarity 5 in spite of these, but not in the case with rarity 4.
    /// </summary>
    [Theory]
    [InlineData(4, 0, 0, false, false, false)]
    [InlineData(5, 20, 0, false, true, true)]
    [InlineData(5, 20, 20, false, true, false)]
    [InlineData(5, 20, 0, true, true, false)]
    public void A_creature_that_nobody_owns_comes_from_its_row(byte rarity, int evolution, int before, bool stillToCome, bool accessory, bool awakes)
    {
        Tell(MsgV8.ReadCreatureDataInfoLite, _ =>
            new KorvoCreatureDataInfoLite { rarity = rarity, evolutionIndex = (uint)evolution, retrogressIndex = (uint)before });
        Tell(MsgV8.ReadCreatureDataInfo, index => new dg.creature.DataInfo { Flags = stillToCome ? (uint)dg.creature.Flags.FLAGS_DUMMY : 0 });
        // The hit points come from the level that the client sends, so 120 proves that level 12
        // arrived.
        Answers[MsgV8.ReadCreatureProduct] = (in GameCore.Message message) =>
            message.Answer(new KorvoCreatureProductResult { hp = (short)(message.Read<KorvoCreatureProductParameter>().level * 10), rarity = rarity });
        Tell(MsgV8.ReadProbabilityValue, _ =>
        {
            var limits = new KorvoProbabilityValue();
            // Entry n holds n * 10, which makes the highest level 40 for rarity 4 and 50 for
            // rarity 5.
            for (int i = 0; i < 8; i++) limits.intValue[i] = i * 10;
            return limits;
        });
        var status = new PartyStatus();
        // Before any read there is no character: both numbers are -1 and it is not enabled, yet
        // Reward is true already.
        Assert.Equal((-1, -1, false, true), (status.GetUniqueId(), status.GetClassNameId(), status.IsCharacterEnable(), status.Reward));
        status.ReadBaseParameter((dg.creature.Index)3, 12);
        Assert.Equal((12, rarity * 10, 120, accessory, awakes),
            (status.GetLevel(), status.GetMaxLevel(), status.GetMaxHp(), status.IsEnableEquipAccessoryFlag, status.IsAwakePossible()));
        Assert.True(status.Reward && status.IsCharacterEnable() && !status.IsMaxLevel());
        // A copy cannot awake, even in the case where the status it was made from can.
        Assert.False(status.Copy().IsAwakePossible());
    }

    /// <summary>
    /// The lock status is a set of bits: 1 locks the character, and 16 makes IsCharaPublic true. 17
    /// has both.
    /// </summary>
    [Theory]
    [InlineData(0, false, false)]
    [InlineData(1, true, false)]
    [InlineData(16, false, true)]
    [InlineData(17, true, true)]
    public void Locks_and_values_come_with_the_record(byte lockStatus, bool locked, bool shown)
    {
        Tell(MsgV8.ReadCreatureAttrOnGroundLite, xid => new KorvoCreatureAttrParameterOnGroundLite
        {
            XID = (uint)xid, index = 4, HpP = 50, HpS = 7, pAttackP = 3, pAttackS = 4, rarityOffset = 2, synthRank = 5,
            lockStatus = lockStatus, leaveHospitalTime = 1000,
        });
        var status = new PartyStatus();
        status.readStatusByUniqueIdOfBase(12);
        Assert.Equal((locked, shown), (status.Lock, status.IsCharaPublic));
        // The values are sums: 50 + 7 hit points, of which GetPureMaxHp leaves out the 7, an
        // attack of 3 + 4, and the kind's rarity 3 plus the offset 2.
        Assert.Equal((50, 57, 7, 5, 5), (status.GetPureMaxHp(), status.GetMaxHp(), status.GetAllPhysicalAttack(), status.GetRarity(), status.Rank));
        // A character whose time has run out is still in hospital, so both are true together.
        Assert.Equal((true, true, true), (status.LimitBreak, status.IsInHospital(), status.IsLeaveHospitalTimeExpired()));
    }

    [Fact]
    public void Equipment_of_the_own_terrain_fits_best()
    {
        Tell(MsgV8.ReadCreatureDataInfoLite, _ => Species(terrain: 3));
        Tell(MsgV8.ReadItemDataInfoLite, index => new KorvoItemDataInfoLite { index = (uint)index, kind = (byte)index });
        Tell(MsgV8.ReadItemDataInfo, _ => new dg.item.DataInfo { GfxEquipSymbol = 70, GfxShieldSymbol = 80 });
        // A weapon of terrain 1, an empty row, and a ring of terrain 3, which is the terrain of
        // the creature.
        KorvoItemSelectMarker[] items = [Wear(1, 1), Wear(0, 0), Wear(32, 3)];
        // Reads the variable at each request, so the later changes to items[0] arrive with the
        // next read.
        Answers[MsgV8.ReadPartyItemEquip] = (in GameCore.Message message) => message.AnswerList(items);

        // For the player's own characters, the terrain of a ring does not count.
        var status = new PartyStatus();
        status.readStatusByUniqueIdOfBase(1);
        Assert.Equal((70u, 80u, false), (status.ItemEquipWeaponSymbol, status.ItemEquipShieldSymbol, status.IsBestMatchEquip));
        Assert.Null(status.GetItemObjectArray()[1]);
        items[0].awakeTZ = 3;
        status.readStatusByUniqueIdOfBase(1);
        Assert.True(status.IsBestMatchEquip && status.GetItemObjectArray()[0]!.IsBestMatchEquip);

        // Now the ring alone has the creature's terrain, and for a guest that is enough.
        items[0].awakeTZ = 1;
        status.ReadBaseParameterGuest(new() { index = 1 }, items);
        Assert.Equal((true, true, false), (status.Guest, status.IsBestMatchEquip, status.Reward));
        // The empty row gives an item object here, whereas for the player's own character it gave
        // null.
        Assert.Equal([false, false, true], status.GetItemObjectArray().Select(item => item!.IsBestMatchEquip));

        static KorvoItemSelectMarker Wear(byte kind, byte terrain) => new() { index = kind, xid = kind, kind = kind, awakeTZ = terrain };
    }

    static KorvoCreatureDataInfoLite Species(int terrain)
    {
        var species = new KorvoCreatureDataInfoLite();
        species.terrain[0] = (byte)terrain;
        return species;
    }
}
