using Quorlane.BackendService;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.GameCore.Data;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

/// <summary>Tests what the game updates when the player comes home.</summary>
public sealed class HomeRefreshTests : GameDataTest
{
    const int Day = 24 * 60 * 60;

    static UiaData Online => UiaData.Instance;

    static void ComeHome()
    {
        WaitForSuccess(Online.DataUpdateForHome2());
        Assert.False(Online.IsLocked);
    }

    public HomeRefreshTests()
    {
        GameOption.CreateInstance();
        Frames();
        Online.Player.Begin(30, 1, "名なし");
        ComeHome();
    }

    public override void Dispose()
    {
        GameOption.DeleteInstance();
        base.Dispose();
    }

    [Theory]
    [InlineData(-290, false)]
    [InlineData(-301, true)]
    [InlineData(-Day, true)]
    [InlineData(0, false)]
    public void The_server_is_asked_after_some_minutes(int last, bool isAsked)
    {
        // Skip this case right after midnight, because the last update would then be on the day before.
        if (last == -290 && GameData.GetNow().AddSeconds(last).Day != GameData.GetNow().Day) return;
        Assert.True(Online.IsHomeTransferred);
        Online.SetLastDataUpdateForHome(GameData.GetNow().AddSeconds(last));
        ComeHome();
        Assert.Equal(isAsked, Online.IsHomeTransferred);
        ComeHome();
        Assert.False(Online.IsHomeTransferred);
        Online.ResetLastDataUpdateForHome();
        ComeHome();
        Assert.True(Online.IsHomeTransferred);
    }

    /// <summary>Before this point in the story, the player can do nothing at the tower. So the board must not announce it.</summary>
    [Fact]
    public void The_story_tells_of_the_tower_before_the_board_does()
    {
        GameOption.Instance.SetUiUnlock(GameOption.UiUnlock.DungeonEvent, true);
        Assert.Empty(Towers());
        Player.Progress.RecordOf(ClientKeys.StoryCodeOf(Const.BabelDrama.CHECK_DUNGEON_INDEX)!).Clears = 1;
        Assert.Single(Towers());

        static IEnumerable<UiaCacheHomeBanner.CHomeBanner> Towers()
        {
            Online.CacheHomeBanner.SetHomeBanner();
            return Online.CacheHomeBanner.HomeBanner.Where(banner => banner.Banner.Contains("TOWER"));
        }
    }

    [Fact]
    public void Newcomers_are_welcomed_before_the_boards_tell_them_of_what_is_not_open_yet()
    {
        const string Later = "banner/Bingo banner/Wanted banner/Shop_Daily banner/Lottery_Stars";
        Assert.Equal($"banner/Welcome {Later}", Told());
        GameOption.Instance.UiUnlockFlag = 0;
        Assert.Equal("banner/Welcome", Told());

        static string Told()
        {
            Online.CacheHomeBanner.Initialize();
            var told = Online.CacheHomeBanner.HomeBanner.Concat(Online.CacheHomeBanner.GachaHomeBanner).Select(banner => banner.Banner);
            return string.Join(' ', told.Where(name => $"banner/Welcome {Later}".Contains(name)));
        }
    }

    [Fact]
    public void Whoever_is_well_again_leaves_hospital_at_once()
    {
        var patient = Player.Characters.First();
        patient.HospitalUntil = (int)SkUtil.ToUnixTime(GameData.GetNow()) + 100;
        Data.UpdatePartyWarehouse(true);
        ComeHome();
        Assert.Equal((false, true), (Online.IsHomeTransferred, patient.HospitalUntil > 0));
        patient.HospitalUntil -= 200;
        Data.UpdatePartyWarehouse(true);
        ComeHome();
        Assert.Equal((true, 0), (Online.IsHomeTransferred, patient.HospitalUntil));
    }

    /// <summary>The clock was ahead once, so the last login seems to be in the future. Today must still count as a new day.</summary>
    [Fact]
    public void Today_counts_also_for_whoever_has_been_here_tomorrow()
    {
        Player.Days.LastLogin = GameData.GetNowQelTime() + (1 << 10);
        int before = Player.Days.Logins;
        Online.ResetLastDataUpdateForHome();
        ComeHome();
        ComeHome();
        Assert.Equal(before + 1, Player.Days.Logins);
    }

    [Fact]
    public void A_new_day_pays_for_the_help_of_the_last_one()
    {
        Online.Player.Restructure.AddGuestPoint(new() { IntVal1 = 10 });
        Online.Player.Restructure.ResetLastPointDate();
        Online.SetDayChanged(true);
        Online.ResetLastDataUpdateForHome();
        ComeHome();
        Assert.Equal((true, 10, false, false), (Online.IsTakeRestructurePoint, Online.Player.Restructure.TodayPoint, Online.GetDayChanged(), Online.CheckDayChangeForHome()));
        Assert.Contains("\"today_guest_point\":10", Requests.Running!.Answer("LoadPlayerData", """{"names":["restructure"]}""").Body);
    }

    /// <summary>The game tells the player about the failure, and continues with the old data.</summary>
    [Fact]
    public void A_refresh_that_fails_is_not_tried_again_at_once()
    {
        Online.ResetLastDataUpdateForHome();
        Requests.Running!.TestHook = _ => throw new RefusedException("UNSUPPORTED_API_CALLED");
        Assert.Equal((false, false), (WaitFor(Online.DataUpdateForHome2()).IsResolved, Online.CheckTimeoutForHome()));
    }
}
