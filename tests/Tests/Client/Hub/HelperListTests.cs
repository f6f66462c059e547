using Quorlane.Client.Backend;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore.Data;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

/// <summary>Choosing who comes along on a run.</summary>
public sealed class HelperListTests : GameTest
{
    const dg.dungeon.Index Place = (dg.dungeon.Index)Const.DungeonIndex.D11001;

    public HelperListTests() => EnterHub();

    /// <summary>The screen and its rows are used again, whoever they have shown before.</summary>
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

    [Theory]
    [InlineData("D13007", true)]
    [InlineData("D13009", false)]
    public void Somebody_is_chosen_at_once_unless_helpers_may_not_go(string dungeon, bool isChosen)
    {
        Go($"menu/MapFriendSelect?Dungeon={MasterTables.Shared.Key<dg.dungeon.Index>(dungeon)}");
        Assert.Equal(isChosen, Scenes.FindComponent<GroundMapFriendSelect>()!.RemoveFriendButton.Active);
    }

    /// <summary>Others have their turn first.</summary>
    [Fact]
    public void Who_has_just_helped_is_not_offered_again()
    {
        SkData.MeetOthers();
        var helper = Offered()[0];
        DungeonEntering.EnterDungeon(Place, 0, helper, -1, usePortal: false, new());
        FramesUntil(() => GameData.Instance.dungeon != null);
        Assert.DoesNotContain(Offered(), player => player.PlayerId == helper.PlayerId);
        // The player's own party is away, but not those who would come along with the next one.
        Assert.DoesNotContain(Offered(), player => player.PartyStatus.IsSearch());
    }

    /// <summary>Whoever follows a link may come to the list from anywhere, and finds others there.</summary>
    [Theory]
    [InlineData("qel:///menu/ShopList", true, true)]
    [InlineData("qel:///menu/ShopList", false, false)]
    [InlineData("qel://web?id=URL_OF_NOTHING", true, false)]
    [InlineData("qel://browser?url=file:///etc/passwd", true, false)]
    [InlineData("other:///menu/ShopList", true, false)]
    public void Links_of_pages_lead_to_screens_of_the_hub(string link, bool hasHub, bool leads)
    {
        SkData.MeetOthers();
        Assert.NotEmpty(Offered());
        Assert.Equal((leads, leads), (UiaData.Instance.OpenFromWebViewMessage(link, hasHub), UiaData.Instance.CacheHelper.Count == 0));
        if (leads) FramesUntil(() => GroundMain.Instance is { CurrentFrame.Name: "ShopList" });
    }

    static List<UiaOtherPlayer> Offered()
    {
        const int MostPlayersLevel = 20;
        var search = UiaData.Instance.GetHelper(MostPlayersLevel, Place);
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
