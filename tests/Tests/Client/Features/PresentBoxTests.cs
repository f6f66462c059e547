using Microsoft.Data.Sqlite;
using Quorlane.BackendService;
using Quorlane.Client.Features.Presents;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.Rules;

namespace Quorlane.Tests;

/// <summary>Tests how presents go from the server to the player: exactly once, and only if there is room for them.</summary>
public sealed class PresentBoxTests : GameDataTest
{
    const string Items = "FOOD_LUNCH POTION_HEAL_1";

    static UiaData Online => UiaData.Instance;
    static UiaCacheInventory Box => Online.CacheInventory;

    /// <summary>Begins on a day on which the school gives no additional presents.</summary>
    public PresentBoxTests() : base("2026-12-23")
    {
        Frames();
        Online.Player.Begin(30, 1, "名なし");
        Done(Online.SaveGameDataJSONtoServer());
        Done(Online.GetPresentList(1, 30));
    }

    /// <summary>Shows frames until the promise is settled, and closes all notices. Returns the number of notices.</summary>
    static int WaitAndCloseNotices(Promise promise)
    {
        var notices = new HashSet<CommonDialog>();
        for (int i = 0, quiet = 0; i < 600 && quiet < 10; i++)
        {
            Frames();
            quiet = promise.IsSettled ? quiet + 1 : 0;
            if (!ScreenLocker.IsOpenCommonDialog) continue;
            var notice = Scenes.FindComponent<CommonDialog>()!;
            if (notices.Add(notice)) notice.Close(0);
            quiet = 0;
        }
        Assert.True(promise.IsSettled);
        Assert.False(Online.IsLocked || ScreenLocker.IsLockedOrModal);
        return notices.Count;
    }

    static void Done(Promise promise)
    {
        WaitAndCloseNotices(promise);
        Assert.True(promise.IsResolved, $"{promise.Error}");
    }

    static string PresentsLeft()
    {
        Done(Online.GetPresentList(1, 30));
        return string.Join(' ', Box.Records.Select(present => Quorlane.GameCore.Data.MasterTables.Shared.Of<dg.item.DataInfo>().CodeOf(present.GetIndex()) ?? "other").Order());
    }

    static int Potions => Player.Items.Where(item => item.Code == "POTION_HEAL_1").Sum(item => Math.Max(1, item.Count));

    /// <summary>Lets a single request fail: the one with the given number, counted from now on.</summary>
    static void FailRequest(int request, Exception failure) => Requests.Running!.TestHook = place =>
    {
        if (place != "within") return;
        request--;
        if (request == 0) throw failure;
    };

    [Fact]
    public void All_presents_are_received_together()
    {
        int potions = Potions;
        var presents = Box.Records.ToArray();
        Assert.Equal($"{presents.Length}", Box.GetPresentBatchCount());
        Assert.Equal(0, WaitAndCloseNotices(Online.ReceivePresent(presents)));
        Assert.Equal(("", "", potions + 3, presents.Length), (PresentsLeft(), Box.GetPresentBatchCount(), Potions, Online.GetReceivedHistory().Count));
        Assert.True(Online.Player.GetVestrel()!.Total > 0);
        // The player may still see these presents on an older page. A notice must then say that they are gone.
        Assert.Equal(1, WaitAndCloseNotices(Online.ReceivePresent(presents)));
        Assert.Equal(potions + 3, Potions);
    }

    [Fact]
    public void What_has_no_room_stays_and_the_player_hears_why()
    {
        while (Player.FreeRoomForItems > 0) Player.Receive(new(RewardSort.Item, "FOOD_RICE_1"));
        Assert.Equal(1, WaitAndCloseNotices(Online.ReceivePresent([.. Box.Records])));
        Assert.Equal(Items, PresentsLeft());
        Assert.Equal(1, WaitAndCloseNotices(Online.ReceivePresent([Box.Records[0]])));
        Assert.Equal(Items, PresentsLeft());
        foreach (var item in Player.Items.Where(item => item.Code == "FOOD_RICE_1").ToArray()) Player.Items.Remove(item);
        Assert.Equal(0, WaitAndCloseNotices(Online.ReceivePresent([.. Box.Records])));
        Assert.Equal("", PresentsLeft());
    }

    [Fact]
    public void Whoever_takes_one_present_after_the_other_stays_at_their_place()
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        var low = new SceneObject("Low", canvas);
        low.Rect!.Size = new(720, 600);
        var window = Layouts.Create("menu/PresentBoxBase", low)!.Get<PresentBoxWindow>()!;
        window.OnStartFrame(new());
        Done(window.Run(window.OnLoadFrame(new())).AsPromise());
        Frames();
        Assert.Equal(0, window.PresentBoxScrool.Offset.Y, 0.1f);
        window.PresentBoxScrool.Offset = new(0, 50);
        window.OnClickGetItemButton(Box.Records[1]);
        WaitAndCloseNotices(Promise.Resolved());
        Frames(60);
        Assert.Single(Online.GetReceivedHistory());
        Assert.Equal(50, window.PresentBoxScrool.Offset.Y, 0.1f);
        window.OnSetHistoryBoxTab();
        Assert.Equal(0, window.PresentBoxScrool.Offset.Y, 0.1f);
    }

    /// <param name="request">Which request fails: 1 asks for the presents, and 2 saves them.</param>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, true)]
    [InlineData(2, false)]
    public void A_failing_server_gives_nothing_twice(int request, bool mayPass)
    {
        int potions = Potions;
        var presents = Box.Records.ToArray();
        FailRequest(request, mayPass ? new SqliteException("busy", 5) : new RefusedException("UNSUPPORTED_API_CALLED"));
        Assert.Equal(1, WaitAndCloseNotices(Online.ReceivePresent(presents)));
        Requests.Running!.TestHook = null;
        if (request == 1)
        {
            Assert.Equal(potions, Potions);
            WaitAndCloseNotices(Online.ReceivePresent(presents));
        }
        // The server may still offer the presents, but the box must not show them.
        Assert.Equal("", PresentsLeft());
        // The next save of any data must tell the server that the presents were received.
        Done(Online._WithRetry(() => Online._SaveWith(sections => Online.sk.SetFriendsLimitAndSave(sections, 9))).Then(_ => Promise.Resolved()));
        Assert.Equal(("", potions + 3), (PresentsLeft(), Potions));
    }

    [Theory]
    [InlineData(-1, 2)]
    [InlineData(0, 0)]
    // According to the server, the last visit was tomorrow, because the clock was ahead.
    [InlineData(1, 2)]
    public void The_first_visit_of_a_day_brings_something(int lastVisit, int day)
    {
        Requests.Running!.Answer("IncrementLoginCount", """{"ids":[1]}""", time: Fate.UtcNow.AddDays(lastVisit));
        Online.CacheLoginBonusSpecial.Clear();
        Done(Online._WithRetry(Online.ReceiveLoginBonus));
        Assert.Equal(day, Online.CacheLoginBonusNormal?.TodayCount ?? 0);
        Assert.Equal(day, Online.CacheLoginBonusNormal?.GetTodayBonus()?.Id ?? 0);
        Online.CacheLoginBonusNormal = null;
        Done(Online._WithRetry(Online.ReceiveLoginBonus));
        Assert.Null(Online.CacheLoginBonusNormal);
    }
}
