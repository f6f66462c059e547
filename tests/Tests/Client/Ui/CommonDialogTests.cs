/*
 * Opens common dialogs from the real system bundle and follows them from request to answer. `Open`
 * returns a promise that is settled either with the number of the answer or with an error. Along
 * the way the dialog holds locks in `ScreenLocker`, so the tests also check that the count returns
 * to 0, whether the dialog closes normally or fails. The constructor makes the bundle and the
 * locker ready first, because opening a dialog needs both.
 */
using Quorlane.Client.Assets;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Tests;

public sealed class CommonDialogTests : EngineTest
{
    public CommonDialogTests()
    {
        UiSetup.Prepare();
        ResourceCache.CreateInstance(true);
        ResourceCache.AddLoadedResource(new ResourceCache.AssetBundleResource("system", Bundles.Load("system")));
        ScreenLocker.CreateInstance(true);
    }

    static CommonDialog Shown => Scenes.FindComponent<CommonDialog>()!;

    [Theory]
    [InlineData("title\na\nb", "title", "a\nb", true)]
    [InlineData("title\r\na", "title", "\na", true)]
    [InlineData("only this", "CommonDialog", "only this", false)]
    public void The_first_of_several_lines_is_the_title(string message, string title, string main, bool hasTitle)
    {
        // The text is cut at the first line break, and "\r" counts as one. So "title\r\na" leaves
        // "\na" as the main text. A message of one line hides the title object and leaves the
        // label's own text in it.
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, message);
        Assert.Equal((title, main, hasTitle), (Shown.m_textTitleText.Text, Shown.m_textMainText.Text, Shown.m_objectTitle!.Active));
    }

    /// <summary>
    /// A dialog that opens by itself must ignore touches at first. Otherwise a tap that was meant for the screen below could close the dialog unread.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Only_what_opens_by_itself_takes_no_touches_at_first(bool comesUnasked)
    {
        CommonDialog.Open(new() { ComesUnasked = comesUnasked }, "news");
        // After 10 frames the lock must still hold, and after 70 it must be gone.
        Frames(10);
        Assert.Equal(comesUnasked, ScreenLocker.IsLocked);
        Frames(60);
        Assert.False(ScreenLocker.IsLocked);
    }

    [Fact]
    public void A_dialog_that_cannot_be_made_is_told_and_locks_nothing()
    {
        var option = new CommonDialog.Option { PrefabName = "System/NoSuchDialog" };
        // Both ways of opening report a missing prefab through the promise and do not throw at the
        // caller.
        var answers = new[] { CommonDialog.Open(option, ""), CommonDialog.OpenFriendRequest(option, "", new UiaOtherPlayer(new()), false) };
        Assert.All(answers, answer => Assert.IsType<InvalidDataException>(answer.Error));
        Assert.Equal(0, ScreenLocker.Instance.lockCount_);
    }

    [Fact]
    public void Content_that_cannot_be_filled_fails_the_request_and_leaves_nothing()
    {
        // The rank dialog gets a string where it expects something else, so filling it fails after
        // it has been made. The error settles the request and is also logged once, and
        // `TakeErrors` collects it.
        var answer = CommonDialog.Open(new() { PrefabName = "System/DialogRankUpResult", CustomParam = "no ranks" }, "");
        Frames(1);
        Assert.IsType<InvalidCastException>(answer.Error);
        Assert.Single(TakeErrors());
        Assert.Equal((0, false, null), (ScreenLocker.Instance.lockCount_, ScreenLocker.IsModaled, Scenes.FindComponent<CommonDialog>()));
    }

    [Fact]
    public void The_first_answer_closes_a_dialog_and_leaves_others_open()
    {
        var friend = CommonDialog.OpenFriendRequest(new() { PrefabName = "System/CommonDialogFriendRequest" }, "friend", new UiaOtherPlayer(new()), true);
        Frames(3);
        // The dialog is kept here because `Shown` searches the scene, and a second dialog is about
        // to open.
        var friendDialog = Shown;
        var notice = CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, "notice");
        friendDialog.Close(1);
        // The second answer must change nothing: the promise gives 1 later on, not 0.
        friendDialog.Close(0);
        // Closing takes some frames, and the promise is not settled before they have passed.
        Assert.False(friend.IsSettled);
        Frames(30);
        Assert.Equal((1, true), (friend.Value, ScreenLocker.IsOpenCommonDialog));
        // The last dialog in the scene is the notice, which the answer to the friend request left
        // open.
        Scenes.AllObjects().Select(o => o.Get<CommonDialog>()).Last(d => d != null)!.Close(0);
        Frames(30);
        Assert.Equal(0, notice.Value);
        Assert.Equal((0, false), (ScreenLocker.Instance.lockCount_, ScreenLocker.IsModaled));
    }
}
