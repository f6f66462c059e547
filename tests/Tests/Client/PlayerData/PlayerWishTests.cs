/*
 * Drives the player's settings through UiaData.Instance, with dialogs answered by WaitFor, whose
 * number picks the button: 0 agrees and 1 declines in the cases here. Results are compared on both
 * sides, in the client's own state and in what the running server answers. The system's
 * notification functions are static delegates, so the tests replace them and Dispose puts them
 * back. Time is moved through BrennikTimeOffset instead of waiting.
 */
using System.Text.Json.Nodes;
using Quorlane.BackendService;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

/// <summary>Tests the player's own settings and texts, and what the player sees of other players.</summary>
public sealed class PlayerWishTests : GameDataTest
{
    readonly Func<bool?> system = SystemNotices.AreShown;
    readonly Action settings = SystemNotices.OpenSettings;

    public PlayerWishTests()
    {
        // Leaves a note instead of opening the real settings of the system. TakeNotes later shows
        // whether they would have opened.
        SystemNotices.OpenSettings = () => AddNote("settings");
        Frames();
    }

    public override void Dispose()
    {
        SystemNotices.AreShown = system;
        SystemNotices.OpenSettings = settings;
        base.Dispose();
    }

    static UiaData Online => UiaData.Instance;

    /// <summary>
    /// Asks the server itself, since the flag in UiaData could change without ever being sent.
    /// </summary>
    bool ServerKnows()
    {
        var status = Online.sk.GetPushNotificationStatus();
        Frames();
        return status.Value["accepted"].AsBool;
    }

    [Fact]
    public void Answers_that_cannot_be_read_keep_nobody_at_the_title()
    {
        // The section gets a number under "1", which the client cannot read. The check at the
        // title must still resolve and report the trouble as a single error.
        var saved = Online.sk.SavePlayerDataIgnoreResourceCheck(new Dictionary<string, JsonNode> { [SkConst.PD_CS_PLAYER_ENQUETE] = new JsonObject { ["1"] = 5 } }, []);
        Assert.True(WaitFor(saved, 0).IsResolved);
        Assert.True(WaitFor(Online.CheckPlayerStatusForBootstrap(false), 0).IsResolved);
        Assert.Single(TakeErrors());
    }

    [Theory]
    [InlineData(0, true, true, "")]
    [InlineData(0, false, true, "settings")]
    [InlineData(0, null, true, "")]
    [InlineData(1, false, false, "")]
    public void A_new_player_is_asked_about_notices(int answer, bool? isShown, bool isWanted, string opened)
    {
        SystemNotices.AreShown = () => isShown;
        WaitFor(Online.ConfirmAndSetPushNotification(), answer);
        // The settings open if the player agrees and the system is known to hide notices. An
        // unknown state (null) does not open them, and neither does a refusal. The last value
        // checks that the lock is released.
        Assert.Equal((isWanted, isWanted, opened, false), (UiaData.IsPushAccepted, ServerKnows(), TakeNotes(), Online.IsLocked));
    }

    [Fact]
    public void The_system_matters_only_to_whoever_wants_notices()
    {
        SystemNotices.AreShown = () => false;
        WaitFor(Online.TogglePushNotification(), 0);
        Assert.Equal((true, true, "settings"), (UiaData.IsPushAccepted, ServerKnows(), TakeNotes()));
        WaitFor(Online.TogglePushNotification(), 0);
        Assert.Equal((false, false, ""), (UiaData.IsPushAccepted, ServerKnows(), TakeNotes()));
    }

    [Theory]
    [InlineData("ランタンが好きです。", true)]
    [InlineData("運営です。", false)]
    [InlineData("<b>", false)]
    public void What_others_read_is_looked_at_first(string text, bool isFine)
    {
        string before = Online.Player.PublicData.ProfileText;
        Assert.Equal(isFine, WaitFor(Online.SetProfileText(text), 0).IsResolved);
        Assert.Equal(isFine ? text : before, Online.Player.PublicData.ProfileText);
    }

    /// <summary>Writing a profile is also a mission. If the text cannot be saved, the mission must not count either.</summary>
    [Fact]
    public void What_cannot_be_kept_has_not_been_said()
    {
        const string Text = "ランタンが好きです。";
        string before = Situation();
        // The hook refuses a request once the new text is already in the local record. Earlier
        // requests, such as the check of the text, still pass, so it is the saving that fails and
        // the local change must be taken back.
        Requests.Running!.TestHook = _ =>
        {
            if (Online.Player.PublicData.ProfileText == Text) throw new RefusedException("UNSUPPORTED_API_CALLED");
        };
        Assert.False(WaitFor(Online.SetProfileText(Text), 0).IsResolved);
        Requests.Running!.TestHook = null;
        Assert.Equal(before, Situation());

        // The written save of the core holds the progress of missions, so comparing it with the
        // text shows both were undone.
        static string Situation() => $"{Online.Player.PublicData.ProfileText} {EntryPoints.Core.Save.Write()}";
    }

    [Fact]
    public void Nobody_is_found_by_a_number_that_nobody_has()
    {
        var found = Online.GetPlayerData(7);
        Frames(40);
        Assert.Equal(BrennikErrorId.PLAYER_ID_NOT_FOUND, ((SkError)found.Error!).GetErrorId());
        Assert.Equal("見つかりませんでした", Scenes.FindComponent<CommonDialog>()!.m_textTitleText.Text);
    }

    [Theory]
    [InlineData("10:15:40", 3600, "11:00:00")]
    [InlineData("10:15:40", 600, "10:25:00")]
    [InlineData("10:55:40", 600, "11:00:00")]
    public void Lists_grow_old_at_full_minutes_or_hours(string fetched, int seconds, string end)
    {
        // From 10:15:40, 600 seconds lead to 10:25:40, cut to 10:25:00. An hour would lead to
        // 11:15:40, but the full hour at 11:00:00 comes first. The clock is set five seconds
        // before that end and then five seconds after it, which leaves room for the cut fraction
        // and the test's own running time.
        var now = GameData.GetNow();
        var at = now.Date.Add(TimeSpan.Parse(fetched));
        Online.BrennikTimeOffset += (int)(now.Date.Add(TimeSpan.Parse(end)) - now).TotalSeconds - 5;
        Assert.False(UiaData.IsExpired(at, seconds));
        Online.BrennikTimeOffset += 10;
        Assert.True(UiaData.IsExpired(at, seconds));
    }
}
