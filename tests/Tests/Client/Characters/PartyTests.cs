/*
 * Follows characters through parties, the selection list, the details window and the bulk edit
 * dialog. The constructor leaves the player with one party of two, so a test knows who is free and
 * adds others itself. Tests change the core or press a button, run frames until the screen is
 * unlocked, and then compare tiles, header and party data. The properties Tiles, Header and Second
 * look things up at each use, because lists are rebuilt while a test runs and an old reference
 * could show outdated data.
 */
using Quorlane.BackendService;
using Quorlane.Client;
using Quorlane.Client.Backend;
using Quorlane.Client.Characters;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Rules;
using GameData = Quorlane.Client.GameData;
using static Quorlane.Client.Ui.Thumbnails.CharacterThumbnail.DisableStateType;

namespace Quorlane.Tests;

/// <summary>Tests which characters are in which party, and which leave the player for good.</summary>
public sealed class PartyTests : GameTest
{
    /// <summary>
    /// Its length gives MembersOf the number of places in a party; the zeros themselves are not
    /// read there.
    /// </summary>
    static readonly int[] nobody = [0, 0, 0];

    static GameData Data => GameData.Instance;
    static PartyUnit Second => Data.GetPartyUnit(1)!;

    /// <summary>Begins with a party of two members. The player has no other characters.</summary>
    public PartyTests()
    {
        EnterHub();
        // The third member must leave and the warehouse must be refreshed before the deletion,
        // because the deletion picks those whose unit id is 0, that is, those in no party.
        Data.GetPartyUnit(0)!.SetRemovePartyCharacter(2);
        Data.UpdatePartyWarehouse(false);
        Data.DeleteWarehouseCharcter([.. Data.GetPartyWarehouse().Where(who => who.GetUnitId() == 0).Select(who => (uint)who.GetUniqueId())]);
    }

    [Fact]
    public void Whoever_comes_first_leads_until_they_leave()
    {
        var one = Data.GetPartyWarehouse()[0];
        int other = Data.GetPartyWarehouse().First(who => !who.Equals(one)).GetUniqueId();
        // The party starts empty and its third place is filled first, so the leader is at place 2
        // and not at place 0.
        Second.SetPartyCharcter(2, one.GetUniqueId());
        Assert.Equal(2, Second.LeaderNum);
        Second.SetPartyCharcter(0, other);
        Second.ExchangePartyCharacter(0, 1);
        // The other character entered at place 0 and the exchange moved them to place 1. Place 0
        // is therefore empty, and the first character still stands at place 2.
        Assert.Equal([0, other, one.GetUniqueId()], MembersOf(Second));
        Second.SetRemovePartyCharacter(2);
        // Read the party again from the game core. It must have the same members as the screens.
        Second.UpdateFromNative();
        Assert.Equal(1, Second.GetMenberCount());
    }

    /// <param name="place">The place that the player fills. The first one has a member, and the last one is free.</param>
    [Theory]
    [InlineData(0, new[] { None, None })]
    [InlineData(2, new[] { Organization, Organization })]
    public void Members_change_places_but_nobody_stands_in_two(int place, CharacterThumbnail.DisableStateType[] expected)
    {
        // Empty places come back as 0 and are dropped, which leaves the ids of the two members.
        int[] members = [.. MembersOf(Data.GetPartyUnit(0)!).Where(id => id > 0)];
        // Opens the list for one place of the first party. At place 0, which is taken, members
        // stay selectable because they can swap; at place 2, which is free, both are shown as
        // already in the party.
        GroundMain.Instance!.OnOpenCharcterSelectPartyEditMode(0, place, dg.dungeon.Index.NONE);
        FramesUntil(() => GroundMain.Instance.CurrentFrame?.Name == "CharcterSelectBaseBorad" && Tiles.Length > 0 && !ScreenLocker.IsLocked);
        // Lock a member while the list is open. The list is then built again, and must still be right.
        Data.SetCharacterLockStatus((uint)members[0], true);
        // The lock has to be saved and the screen released before the list is told to rebuild, as
        // happens when the player returns from the details.
        UiaData.Instance.SaveGameDataJSONtoServer();
        FramesUntil(() => !ScreenLocker.IsLocked);
        Scenes.FindComponent<CharcterSelect>()!.OnUpDateCharacterSelectFromCharacterModal();
        FramesUntil(() => Tiles.Length > 0);
        // Looks at the members' tiles after the rebuild, so the new lock must not have changed
        // whether they can be chosen.
        Assert.Equal(expected, Tiles.Where(tile => members.Contains(tile.PartyStatus!.GetUniqueId())).Select(tile => tile.DisableState));
        // A character cannot join if the party already contains the same person. It can only take that person's place.
        Assert.All(Tiles.Where(tile => !members.Contains(tile.PartyStatus!.GetUniqueId())), tile =>
            Assert.Equal(place == 0 && IsLike(tile, members[0]) ? None : Unknown, tile.DisableState));
    }

    /// <summary>After the player has locked a character, the game reads all characters again while the list is open.</summary>
    [Fact]
    public void Who_has_a_twin_in_the_party_stays_out_of_it_after_somebody_was_locked()
    {
        // This character and the minato received below count as the same person, so they may not
        // stand in one party together.
        var first = Data.GetPartyWarehouse()[0];
        EntryPoints.Core.Player.Receive(new(RewardSort.Character, "minato"));
        Data.UpdatePartyWarehouse(false);
        GroundMain.Instance!.OnOpenCharcterSelectPartyEditMode(0, 1, dg.dungeon.Index.NONE);
        FramesUntil(() => GroundMain.Instance.CurrentFrame?.Name == "CharcterSelectBaseBorad" && Tiles.Length > 0 && !ScreenLocker.IsLocked);
        Data.SetCharacterLockStatus((uint)first.GetUniqueId(), true);
        UiaData.Instance.SaveGameDataJSONtoServer();
        FramesUntil(() => !ScreenLocker.IsLocked);
        Scenes.FindComponent<CharcterSelect>()!.OnUpDateCharacterSelectFromCharacterModal();
        FramesUntil(() => Tiles.Length > 0);
        // Both tiles are like the first character, since a character is also like itself. The id
        // sorts that one out, and Single then demands exactly one twin.
        Assert.Equal(Unknown, Tiles.Single(tile => IsLike(tile, first.GetUniqueId()) && tile.PartyStatus!.GetUniqueId() != first.GetUniqueId()).DisableState);
    }

    /// <summary>The header, the list and the details each have their own copy of the character's data.</summary>
    /// <param name="looksAtArmour">Whether the player opens the list of items from the details, and comes back.</param>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void Who_is_locked_in_the_detail_looks_locked_everywhere(bool isHeldInHeader, bool looksAtArmour)
    {
        GroundMain.Instance!.OnOpenCharcterSelectPartyEditMode(0, 0, dg.dungeon.Index.NONE);
        FramesUntil(() => GroundMain.Instance.CurrentFrame?.Name == "CharcterSelectBaseBorad" && Tiles.Length > 0 && !ScreenLocker.IsLocked);
        // Locks the character in the first round and unlocks them in the second, so a copy that is
        // stuck in either state is noticed.
        foreach (bool isLocked in (bool[])[true, false])
        {
            var inHeader = Scenes.FindComponent<CharacterSelectStatusHeader>()!.Thumbnail;
            // The details open from the header or from the list, depending on the row. Both must
            // show the new state whichever one was held.
            var held = isHeldInHeader ? inHeader : InList();
            held.OnOpenModalCharacter(held.PartyStatus!, null);
            FramesUntil(() => GroundCharacterDetailBase.IsOpen && !ScreenLocker.IsLocked);
            if (looksAtArmour) LookAtArmour();
            Scenes.FindComponent<GroundCharacterDetailBase>()!.Portrait.OnLockClick();
            FramesUntil(() => !ScreenLocker.IsLocked);
            Scenes.FindComponent<GroundCharacterDetailBase>()!.OnButtonBack();
            FramesUntil(() => !GroundCharacterDetailBase.IsOpen && !ScreenLocker.IsLocked && Tiles.Length > 0);
            Frames(10);
            // Reads the header's own data but the visible mark in the list, so the two copies are
            // checked separately against the expected state.
            Assert.Equal((isLocked, isLocked), (inHeader.PartyStatus!.Lock, InList().Object.Find("LockMark")!.Active));

            // Searches again by id at each call, because closing the details can replace the
            // tiles.
            CharacterThumbnail InList() => Tiles.Single(tile => tile.PartyStatus!.GetUniqueId() == inHeader.PartyStatus!.GetUniqueId());
        }
    }

    /// <summary>
    /// Goes from the details to the item list and back. The last wait requires both the character
    /// list and the details window, since the caller goes on to press the lock in the details.
    /// </summary>
    static void LookAtArmour()
    {
        Scenes.FindComponent<GroundCharacterDetailBase>()!.OpenItemSelectWindow(1, Data.GetPartyWarehouse()[0].GetUniqueId());
        FramesUntil(() => GroundMain.Instance!.CurrentFrame?.Name == "GroundItemList" && !ScreenLocker.IsLocked);
        GroundMain.Back();
        FramesUntil(() => GroundMain.Instance!.CurrentFrame?.Name == "CharcterSelectBaseBorad" && GroundCharacterDetailBase.IsOpen && !ScreenLocker.IsLocked);
    }

    [Fact]
    public void Who_is_refused_a_place_hears_why_and_can_choose_again()
    {
        EntryPoints.Core.Player.Receive(new(RewardSort.Character, "haruka"));
        GroundMain.Instance!.OnOpenCharcterSelectPartyEditMode(0, 2, dg.dungeon.Index.NONE);
        FramesUntil(() => GroundMain.Instance.CurrentFrame?.Name == "CharcterSelectBaseBorad" && Tiles.Length > 0 && !ScreenLocker.IsLocked);
        // Place 2 is free, so both members are marked as being in the party. The newly received
        // character is the one tile left with the state None.
        Tiles.Single(tile => tile.DisableState == None).OnClick.Invoke();
        // The party goes away after the choice but before the confirmation, so the list still
        // offers what the core will refuse.
        EntryPoints.Core.Player.Parties.All[0].Status = Const.PartyUnitPlayingStatus.Delivery;
        Scenes.FindComponent<CharacterSelectStatusHeader>()!.OnExcuteClick();
        FramesUntil(() => ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked);
        // The refusal must leave the player on the same list, with the place still empty, so that
        // another choice is possible.
        Assert.Equal("CharcterSelectBaseBorad", GroundMain.Instance.CurrentFrame!.Name);
        Assert.Equal(0, Data.GetPartyUnit(0)!.GetMemberUniqueId(2));
    }

    [Fact]
    public void What_has_become_of_a_party_is_told_even_if_the_server_cannot_keep_it()
    {
        GroundMain.SetFrame("menu/CharcterPartyEdit");
        FramesUntil(() => GroundMain.Instance!.CurrentFrame?.Name == "CharcterPartyEdit" && !ScreenLocker.IsLocked);
        GroundMain.Instance!.CurrentFrame!.Get<GroundCharcterPartyEdit>()!.OnClickTogeterOrganization();
        FramesUntil(() => Scenes.FindComponent<DialogPartyBulkEdit>() != null && !ScreenLocker.IsLocked);
        // Set once the dialog is open, so that loading the screen is not disturbed and the failure
        // hits the request which the choice causes.
        Requests.Running!.TestHook = _ => throw new RefusedException(nameof(BrennikErrorId.UNSUPPORTED_API_CALLED));
        Scenes.FindComponent<DialogPartyBulkEdit>()!.Choose(DialogPartyBulkEdit.RemoveMembers);
        Answer(0);
        FramesUntil(() => Dialogs.Any());
        // The removal stands although the request was refused: the client's party is empty, and a
        // message has still been shown.
        Assert.Equal(0, Data.GetPartyUnitCurrent()!.GetMenberCount());
    }

    /// <summary>
    /// The expected texts say, in order: nobody is left, there is nothing to take off, the removed
    /// equipment is in the warehouse, it does not fit into the warehouse, and all is well as it is.
    /// </summary>
    [Theory]
    [InlineData("strongest members", "all are away", "だれも残っていません")]
    [InlineData("no equipment", "all are away", "外すものがありません")]
    [InlineData("no equipment", "", "外した装備は、倉庫にあります")]
    [InlineData("no equipment", "the warehouse is full", "倉庫に入りきりません")]
    [InlineData("strongest equipment", "", "このままで大丈夫です")]
    public void What_is_said_is_what_was_done(string wish, string hindrance, string expected)
    {
        var player = EntryPoints.Core.Player;
        var parties = player.Parties.All;
        // A copy, so that the last check compares with the members from before the dialog even if
        // the party's own array is changed.
        int[] members = [.. parties[0].Members];
        if (hindrance == "all are away")
        {
            // The same members are put into the second party and sent into a dungeon, which makes
            // them away while they are still listed in the first party.
            parties[1].Members = [.. members];
            parties[1].Status = Const.PartyUnitPlayingStatus.InDungeonPlay;
        }
        while (hindrance == "the warehouse is full" && player.FreeRoomForItems > 0) player.Receive(new(RewardSort.Item, "FOOD_RICE_1"));
        // The core was changed directly above, so the client's copy has to be refreshed before the
        // screen reads it.
        Data.UpdatePartyWarehouse(false);
        GroundMain.SetFrame("menu/CharcterPartyEdit");
        FramesUntil(() => GroundMain.Instance!.CurrentFrame?.Name == "CharcterPartyEdit" && !ScreenLocker.IsLocked);
        var screen = GroundMain.Instance!.CurrentFrame!.Get<GroundCharcterPartyEdit>()!;
        if (wish == "strongest members") screen.OnClickTogeterOrganization();
        else screen.OnClickTogeterEquipment();
        FramesUntil(() => Scenes.FindComponent<DialogPartyBulkEdit>() != null && !ScreenLocker.IsLocked);
        Scenes.FindComponent<DialogPartyBulkEdit>()!.Choose(wish switch
        {
            "strongest members" => DialogPartyBulkEdit.StrongestMembers,
            "no equipment" => DialogPartyBulkEdit.RemoveAllEquipment,
            _ => DialogPartyBulkEdit.StrongestEquipment,
        });
        FramesUntil(() => Dialogs.Any());
        // Title and main text are joined, so the expected words may stand in either of them.
        Assert.Contains(expected, $"{Dialogs.Last().m_textTitleText.Text} {Dialogs.Last().m_textMainText.Text}");
        // None of these wishes may change who is in the first party, not even the one for the
        // strongest members, since there nobody is available.
        Assert.Equal(members, parties[0].Members);
    }

    [Fact]
    public void Who_has_left_hospital_looks_well_everywhere()
    {
        int first = Data.GetPartyUnit(0)!.GetMemberUniqueId(0);
        // Time is counted in Unix seconds, so 1 lies long in the past. The character still appears
        // in bed until the player releases them, which the first check relies on.
        EntryPoints.Core.Player.Characters.Find(first)!.HospitalUntil = 1;
        GroundMain.Instance!.OnOpenCharcterSelectPartyEditMode(0, 0, dg.dungeon.Index.NONE);
        FramesUntil(() => GroundMain.Instance.CurrentFrame?.Name == "CharcterSelectBaseBorad" && Tiles.Length > 0 && !ScreenLocker.IsLocked);
        Assert.Equal((true, true), (Header.HospitalizationMark.Active, LiesInBed()));
        Header.OnLeaveHospitalClick();
        FramesUntil(() => Dialogs.Any() && !ScreenLocker.IsLocked && Tiles.Length > 0);
        // The header and the list must both be free of the hospital mark without the screen being
        // opened again.
        Assert.Equal((false, false), (Header.HospitalizationMark.Active, LiesInBed()));

        bool LiesInBed() => Tiles.Single(tile => tile.PartyStatus!.GetUniqueId() == first).Status.HasFlag(CharacterThumbnail.Stat.Hospital);
    }

    static CharacterSelectStatusHeader Header => Scenes.FindComponent<CharacterSelectStatusHeader>()!;

    [Theory]
    [InlineData("haruka", CharacterTie.None)]
    [InlineData("minato", CharacterTie.Party)]
    public void Screens_and_the_game_core_agree_on_who_can_leave(string code, CharacterTie expected)
    {
        var player = EntryPoints.Core.Player;
        // The minato of the second row is already in the party, so a new character is received
        // just for the row without a tie.
        if (expected == CharacterTie.None) player.Receive(new(RewardSort.Character, code));
        var who = player.Characters.Last(character => character.Code == code);
        Assert.Equal(expected, Data.GetTie(who.Id));
        who.HospitalUntil = 1;
        // Hospital takes precedence: it replaces None in the first row and Party in the second.
        Assert.Equal(CharacterTie.Hospital, Data.GetTie(who.Id));
    }

    /// <summary>
    /// Level 1 without further progress has nothing to warn about, level 2 already counts, and
    /// several reasons are reported together as combined flags.
    /// </summary>
    [Theory]
    [InlineData(1, false, 0, "")]
    [InlineData(2, false, 0, "LEVEL")]
    [InlineData(1, true, 3, "OVER_LIMIT, RANK")]
    public void What_is_of_value_is_asked_about_twice(int level, bool isBroken, int rank, string expected)
    {
        var who = new PartyStatus();
        who.SetDebugStatus(level, locked: false, isBroken, rank);
        Assert.Equal(expected == "" ? "NONE" : expected, $"{CharcterSelect.CheckPartyState(who)}");
        // The text has one line more than there are reasons. "OVER_LIMIT, RANK" gives 2 + 1 = 3
        // lines; an empty expectation splits into one empty word, which is not counted, and gives
        // 1.
        Assert.Equal(expected.Split(", ").Count(word => word != "") + 1, CharcterSelect.GetSellCheckText(CharcterSelect.CheckPartyState(who)).Split('\n').Length);
    }

    /// <summary>
    /// Skips entries that have no object or thumbnail yet, so the result is empty while the list is
    /// being built. It throws if there is no CharcterSelect, which is why a wait for the screen
    /// checks the frame's name first.
    /// </summary>
    static CharacterThumbnail[] Tiles => [.. Scenes.FindComponent<CharcterSelect>()!.ListController.Items
        .Select(item => item.Obj?.Find("CharacterThumbnail")?.Get<CharacterThumbnail>()).OfType<CharacterThumbnail>()];

    /// <summary>
    /// Compares the kind of creature and not the id, so two separately received characters of one
    /// kind are alike.
    /// </summary>
    static bool IsLike(CharacterThumbnail tile, int id) =>
        tile.PartyStatus!.DegenerateCreatureIndex == Data.GetPartyStatusFromUniqueId(id)!.DegenerateCreatureIndex;

    /// <summary>
    /// Returns one id for each of the three places in order. A negative id becomes 0, so empty
    /// places look the same however the party reports them.
    /// </summary>
    static int[] MembersOf(PartyUnit unit) => [.. nobody.Select((_, place) => Math.Max(0, unit.GetMemberUniqueId(place)))];
}
