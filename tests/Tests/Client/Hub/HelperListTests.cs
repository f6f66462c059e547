using Quorlane.BackendService;
using Quorlane.Client.Backend;
using Quorlane.Client.Characters;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

/// <summary>Tests the screen on which the player chooses a helper for a run.</summary>
public sealed class HelperListTests : GameTest
{
    const dg.dungeon.Index Place = (dg.dungeon.Index)Const.DungeonIndex.D11001;

    public HelperListTests() => EnterHub();

    /// <summary>The screen and its rows are used again, and may have shown other helpers before.</summary>
    [Fact]
    public void Whoever_comes_again_finds_one_row_for_each_helper()
    {
        for (int visit = 0; visit < 2; visit++)
        {
            Go($"menu/MapFriendSelect?Dungeon={Const.DungeonIndex.D11001}");
            var list = Scenes.FindComponent<GroundMapFriendSelect>()!.ScrollList;
            var rows = list.Items.Select(item => item.Obj).OfType<SceneObject>().ToHashSet();
            Assert.NotEmpty(rows);
            Assert.Equal(rows, list.ScrollView.Content.Children.Where(row => row.Active).ToHashSet());
            Go("menu/MapMain");
        }
    }

    [Fact]
    public void A_helper_can_still_be_left_behind_before_the_party_sets_out()
    {
        Go($"menu/MapFriendSelect?Dungeon={Const.DungeonIndex.D11001}");
        Scenes.FindComponent<GroundMapFriendSelect>()!.OnNextButtonClick();
        Settle();
        var ready = Scenes.FindComponent<GroundMapDungeon>()!;
        Assert.True(ready.CharacterThumbnails[^1].Object.Active);
        ready.RemoveFriendButton.Get<Button>()!.Click.Invoke();
        Assert.False(ready.CharacterThumbnails[^1].Object.Active || ready.RemoveFriendButton.Active);
    }

    /// <summary>
    /// If a player has too few jewels for stamina, the game leads to a shop, which also sells boost items. The last screen before the run must show
    /// what was bought there.
    /// </summary>
    [Fact]
    public void What_makes_a_run_more_rewarding_can_be_bought_on_the_last_screen_before_it()
    {
        const int Owned = 2, Bought = 3;
        GameData.Instance.SetHomeItem((uint)Const.ItemIndex.GAKUEN_EXP_POTION_01, 1);
        Go($"menu/MapFriendSelect?Dungeon={Const.DungeonIndex.D11001}");
        Scenes.FindComponent<GroundMapFriendSelect>()!.OnNextButtonClick();
        Settle();
        Scenes.FindComponent<GroundMapDungeon>()!.OnBoostItemClick(Owned);
        Go("menu/ShopList");
        GameData.Instance.SetHomeItem((uint)Const.ItemIndex.CHARA_EXP_POTION_01, 1);
        GroundMain.Back();
        Settle();
        var boosts = Scenes.FindComponent<GroundMapDungeon>()!.BoostItemThumbnails;
        Assert.Equal((true, false), (boosts[Owned].Selected, boosts[Bought].Disable));
    }

    [Theory]
    [InlineData("D13007", true)]
    [InlineData("D13009", false)]
    public void Somebody_is_chosen_at_once_unless_helpers_may_not_go(string dungeon, bool isChosen)
    {
        Go($"menu/MapFriendSelect?Dungeon={MasterTables.Shared.Key<dg.dungeon.Index>(dungeon)}");
        Assert.Equal(isChosen, Scenes.FindComponent<GroundMapFriendSelect>()!.RemoveFriendButton.Active);
    }

    /// <summary>Players can wait until their characters are well, and need not pay for this. A tap on a helper's face must choose the row.</summary>
    [Fact]
    public void Whoever_waits_until_friends_are_well_can_go_on()
    {
        const int Minutes = 20;
        foreach (var friend in EntryPoints.Core.Player.Characters) friend.HospitalUntil = (int)new DateTimeOffset(Fate.UtcNow).AddMinutes(Minutes).ToUnixTimeSeconds();
        GroundMain.SetFrame($"menu/MapFriendSelect?Dungeon={Const.DungeonIndex.D11001}");
        AnswerMessage("仲間が、みんな休んでいます");
        int notes = GameData.Instance.GetDischargeOneCount();
        UiaData.Instance.BrennikTimeOffset += Minutes * 60 + 1;
        Requests.Running!.Clock = () => Fate.UtcNow.AddSeconds(Minutes * 60 + 1);
        FramesUntil(() => GameData.Instance.GetHospitalizationPartyStatus().Count == 0);
        var screen = Scenes.FindComponent<GroundMapFriendSelect>()!;
        screen.OnRemoveFriendClick();
        screen.ScrollList.Items[0].Obj!.Get<HelperRow>()!.Player!.CharacterThumbnail.Get<Button>()!.Click.Invoke();
        Assert.True(screen.RemoveFriendButton.Active);
        screen.OnNextButtonClick();
        FramesUntil(() => GroundMain.Instance!.CurrentFrame!.Name == "MapDungeon");
        Assert.Equal(notes, GameData.Instance.GetDischargeOneCount());
    }

    [Fact]
    public void Those_who_are_well_can_form_another_party()
    {
        var player = EntryPoints.Core.Player;
        var leader = player.Characters.First();
        leader.HospitalUntil = int.MaxValue;
        foreach (var party in player.Parties.All.Take(GroundCharcterPartyEdit.c_PartyPresetMax)) party.Members = [leader.Id, 0, 0];
        player.Receive(new(Rules.RewardSort.Character, "polka", 1, 1));
        GroundMain.SetFrame($"menu/MapFriendSelect?Dungeon={Const.DungeonIndex.D11001}");
        AnswerMessage("出かけられるパーティがありません", 0);
        FramesUntil(() => GroundMain.Instance!.CurrentFrame!.Name == "CharcterPartyEdit");
    }

    static void AnswerMessage(string title, int answer = 1)
    {
        FramesUntil(() => Dialogs.Any() && !ScreenLocker.IsLocked);
        Assert.Equal(title, Dialogs.Last().m_textTitleText.Text);
        Answer(answer);
    }

    /// <summary>After a helper has been on a run, other helpers have their turn first.</summary>
    [Fact]
    public void Who_has_just_helped_is_not_offered_again()
    {
        SkData.LetOthersCatchUp();
        var helper = OfferedHelpers()[0];
        DungeonEntering.EnterDungeon(Place, 0, helper, -1, usePortal: false, new());
        FramesUntil(() => GameData.Instance.dungeon != null);
        Assert.DoesNotContain(OfferedHelpers(), player => player.PlayerId == helper.PlayerId);
        // The player's own party is away now. But the list must not show the helpers for the next party as away.
        Assert.DoesNotContain(OfferedHelpers(), player => player.PartyStatus.IsSearch());
    }

    /// <summary>After following a link, the player can come back to the list from any screen. So the list must be loaded again then.</summary>
    [Theory]
    [InlineData("qel:///menu/ShopList", true, true)]
    [InlineData("qel:///menu/ShopList", false, false)]
    [InlineData("qel://web?id=URL_OF_NOTHING", true, false)]
    [InlineData("qel://browser?url=file:///etc/passwd", true, false)]
    [InlineData("other:///menu/ShopList", true, false)]
    public void Links_of_pages_lead_to_screens_of_the_hub(string link, bool hasHub, bool leads)
    {
        SkData.LetOthersCatchUp();
        Assert.NotEmpty(OfferedHelpers());
        Assert.Equal((leads, leads), (UiaData.Instance.OpenFromWebViewMessage(link, hasHub), UiaData.Instance.CacheHelper.Count == 0));
        if (leads) FramesUntil(() => GroundMain.Instance is { CurrentFrame.Name: "ShopList" });
    }

    static List<UiaOtherPlayer> OfferedHelpers()
    {
        const int MaxPlayersLevel = 20;
        var search = UiaData.Instance.GetHelper(MaxPlayersLevel, Place);
        FramesUntil(() => search.IsResolved);
        return UiaData.Instance.CacheHelper;
    }

    static void Go(string address)
    {
        GroundMain.SetFrame(address);
        Settle();
    }

    static void Settle()
    {
        Frames(10);
        FramesUntil(() => GroundMain.Instance!.GetTransitionInfo() == null && !ScreenLocker.IsLocked);
        Frames(5);
    }
}
