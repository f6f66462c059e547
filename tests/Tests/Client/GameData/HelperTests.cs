/*
 * Checks how a character passes between players as JSON text. A text is written for a character in
 * Roster or for a made-up one, and WritePrivateRoomFromPcJSON builds a guest from it that can be
 * compared with its source. WriteSukettoFromPcJSON puts the same kind of text into a party as its
 * helper, who then goes through a dungeon run. The tests change the player's state through Data,
 * so the order of calls within a test matters.
 */
using Quorlane.Client;
using Quorlane.Client.Native;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Tests characters that players lend each other. They are sent as texts.</summary>
public sealed class HelperTests : GameDataTest
{
    /// <summary>
    /// A valid text to start from. Impossible_characters_stay_outside replaces pieces such as
    /// "Level":3 by exact match, so a change of spacing or values here must be repeated in its
    /// InlineData.
    /// </summary>
    const string Rival = """
        {
            "Character": {"Code":"igni","Experience":3000,"Breaks":1,"Rank":2},
            "Gear": [{"Code":"DRAGONIC_ARMS_01_00","Level":3},null,null], "ClassLevels": 1
        }
        """;

    const dg.dungeon.Index D11001 = (dg.dungeon.Index)DungeonIndex.D11001;

    static uint Key(Type index, string code) => MasterTables.Shared.Key(index, code)!.Value;

    [Fact]
    public void A_lent_character_looks_the_same_everywhere()
    {
        var own = Roster[1];
        Assert.Equal(Roster[0].GetUniqueId(), Data.ReadTransferSuketto());
        // The result is 0 on success, so an id that is not in the roster must give something else.
        Assert.NotEqual(0, Data.WriteTransferSuketto(77));
        Assert.Equal(0, Data.WriteTransferSuketto(own.GetUniqueId()));
        // The id 0 picks the character chosen just before, so both reads must give the same text.
        string text = Data.ReadFriendSpecialPartyWarehouseToJSON(0);
        Assert.Equal(text, Data.ReadFriendSpecialPartyWarehouseToJSON(own.GetUniqueId()));
        Data.UpdatePartyWarehouse(true);
        Assert.Equal([false, true], Roster.Select(status => status.IsCharaPublic));

        var guest = Data.WritePrivateRoomFromPcJSON(text);
        Assert.True(guest.Guest);
        Assert.Equal(Looks(own), Looks(guest));
        Assert.Equal(Looks(own), Looks(Data.ReadPrivateRoom2()));

        // A tuple is compared by its values even as an object, so two separate PartyStatus objects
        // can count as equal. The first item slot must be filled, or this throws.
        static object Looks(PartyStatus status) =>
            (status.Name, status.GetLevel(), status.GetMaxHp(), status.GetAllPhysicalAttack(), status.GetItemObjectArray()[0]!.Id);
    }

    /// <summary>
    /// A single argument is the whole text; two are a piece of Rival and its replacement. Some rows
    /// use codes that exist but do not fit: slime is a monster, and WIZARD_ARMS_01_00 is refused
    /// for igni although ririka can carry it.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{}")]
    [InlineData("igni", "nobody")]
    [InlineData("igni", "slime")]
    [InlineData("3000", "-1")]
    [InlineData("\"Breaks\":1", "\"Breaks\":9")]
    [InlineData("\"Rank\":2", "\"Rank\":6")]
    [InlineData("DRAGONIC_ARMS", "WIZARD_ARMS")]
    [InlineData("\"Level\":3", "\"Level\":999")]
    [InlineData(",null,null]", ",null]")]
    [InlineData("null,null", "null,{\"Code\":\"nothing\"}")]
    public void Impossible_characters_stay_outside(string part, string? instead = null)
    {
        string text = instead == null ? part : Rival.Replace(part, instead);
        // If the piece no longer occurs in Rival, the text stays valid. This check then fails
        // first and points to the cause.
        Assert.NotEqual(Rival, text);
        Assert.Throws<InvalidOperationException>(() => Data.WritePrivateRoomFromPcJSON(text));
        Assert.Throws<InvalidOperationException>(() => Data.WriteSukettoFromPcJSON(text, 0));
        // A refused text must leave the party without a helper.
        Assert.Null(Player.Parties.All[0].Helper);
    }

    [Fact]
    public void A_made_up_character_is_as_strong_as_its_level()
    {
        uint index = Key(typeof(dg.creature.Index), "ririka");
        var values = Data.GetCreatureDataInfoSpecificLevel(12, (int)index, 0);
        // The armour comes first here, but the guest must have the weapon in slot 0, the armour in
        // slot 1 and nothing in slot 2.
        KorvoCreateItemParameter[] items =
        [
            new() { index = Key(typeof(dg.item.Index), "ARMOR_01_00"), level = 1, count = 1 },
            new() { index = Key(typeof(dg.item.Index), "WIZARD_ARMS_01_00"), level = 1, count = 1 },
        ];
        string made = Data.CreateTemporaryPartyToPcJSON(new() { index = index, level = 12, hp = -1, rarityOffset = -1 }, items);
        var guest = Data.WritePrivateRoomFromPcJSON(made);
        Assert.Equal((12, values.hp, values.sAttack), (guest.GetLevel(), guest.GetPureMaxHp(), guest.GetSkillAttack()));
        Assert.Equal([items[1].index, items[0].index, 0u], guest.GetItemObjectArray().Select(item => (uint)(item?.Id ?? 0)));
        Assert.Throws<InvalidOperationException>(() => Data.CreateTemporaryPartyToPcJSON(new() { index = 99999 }, []));
    }

    [Fact]
    public void A_helper_comes_along_for_one_run()
    {
        Data.WriteSukettoFromPcJSON(Rival, 0);
        Data.WriteFriendUserName("タロウ", 4711, 0, ForeignerMode.Friend, 0);
        // The helper and the friend's name are written to party 0 first, because this refresh is
        // what the reads of the party unit below rely on.
        Data.UpdatePartyUnit(0);
        int helper = Data.GetPartyUnit(0)!.GuestUniqueId;
        Assert.True(Data.IsSuketto(helper));
        Assert.Equal(helper, Data.GetPartyUnitGuest3rd(0)!.GetMemberUniqueId(2));
        Assert.Equal("イグニ・カザン", Data.GetPartyStatusFromUniqueId(helper)!.Name);

        Assert.Equal(ResultCode.NoError, Data.EnterDungeon(D11001, 0, "0123456789abcdef0123", 5, 1, false, false, false));
        var member = new PartyStatus();
        // The name and experience come from Rival, the user name from WriteFriendUserName, so both
        // writes must have reached the dungeon.
        member.readFromKorvoCreatureAttrParameterOnDungeon(Data.GetCreatureAttrParameterInDungeon(helper));
        Assert.Equal(("イグニ・カザン", "タロウ", 3000), (member.Name, member.UserName, member.GetExperience()));
        var run = EntryPoints.Core.Runs.Play!.Run;
        Assert.True(run.Party.IsHelper(run.Party.Find(helper)!));

        run.End(Rules.Outcome.Escape);
        Send(MsgV8.ExitDungeon);
        var view = new KorvoDungeonResultViewParameter();
        Send(MsgV8.ReadDungeonResultView, view);
        Assert.Equal((4711, 0), (view.sukettoId0, view.sukettoId1));
        // The party unit is refreshed again before it is read, and 0 then means that the helper
        // has left after the run.
        Data.UpdatePartyUnit(0);
        Assert.Equal(0, Data.GetPartyUnit(0)!.GuestUniqueId);

        // The call fills in the object passed as load, which is why the caller can read view
        // afterwards.
        static void Send(MsgV8 message, object? load = null) => Bind.KorvoCall_EdiAPI_V8(message, here, load);
    }

    [Fact]
    public void The_game_lends_guests_where_players_are_few()
    {
        // Check every guest here. The list below leaves out guests with a mistake, so it would not show them.
        var guests = MasterTables.Shared.Rows<xd.AdministerGuest.DataInfo>().ToArray();
        // Each guest is turned into text and read back, so a guest that breaks the rules for lent
        // characters throws and fails the test.
        foreach (var guest in guests) Data.WritePrivateRoomFromPcJSON(Adventurer.Of(guest).Write());
        for (int level = 1; level <= 30; level++)
            Assert.True(Data.GetAdministerGuestList((dg.dungeon.Index)1856880367, level).Count >= 10, $"There are too few guests for level {level}.");

        Data.SetEmergencySukettoForTutorialError();
        Assert.Equal("リリカ", Player.Parties.All[0].Helper!.Species.Name);

        // Single also checks that there is exactly one such guest at level 1; the same dungeon
        // offers none at level 30.
        var special = Data.GetAdministerGuestList(D11001, 1).Single();
        Assert.Empty(Data.GetAdministerGuestList(D11001, 30));
        Assert.True(special is { IsAdministerNPC: true, AdministerNPCCountDayLimit: 3 });
        // The state is written before the restart and read after it, so it must survive in what
        // was saved.
        Data.WriteAdministerGuestState(new() { xid = special.PlayerId, value = 2, time = 1_800_000_000 });
        Restart();
        var state = Data.ReadAdministerGuestState(special.PlayerId);
        Assert.Equal((2, 1_800_000_000), (state.value, state.time));
    }
}
