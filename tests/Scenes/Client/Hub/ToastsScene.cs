/*
 * Sends notices to the shared NotificationWindow and checks at set times what it shows. The first
 * part lets a queue run out, and the second closes notices early, once in full view and once while
 * one is still coming in. The waits of the first part add up, so a change in how long a notice
 * stays moves all the checks after it.
 */
using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Engine;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.TestScenes;

/// <summary>Shows short notices that appear one after another and close by themselves.</summary>
sealed class ToastsScene : ClientScene
{
    /// <summary>
    /// Carries the result from the asynchronous step to the check that follows.
    /// </summary>
    bool stays;

    static NotificationWindow Window => NotificationWindow.Instance;

    public ToastsScene()
    {
        Do("three notices, one of them twice", () =>
        {
            // The repeated notice may appear only once: looks and checks fall at about 1.5, 3.5,
            // 5.5 and 8.1 seconds, and at 3.5 the treatment notice must already be there.
            foreach (var text in new[] { BRENNIK_MSG__PUSH_STAMINA, BRENNIK_MSG__PUSH_STAMINA, BRENNIK_MSG__PUSH_TREATMENT }) Window.ShowMessage(Words.Of(text));
            Window.ShowMessage(Words.Of(MESSAGE_MD_COMMON.PUSH_DISPATCH_COMPLETE));
        });
        Wait(1.5f);
        Check("the first is there", () => Window.MainText.Text == Words.Of(BRENNIK_MSG__PUSH_STAMINA));
        Look("the first");
        Wait(2);
        Check("the next takes its place", () => Window.MainText.Text == Words.Of(BRENNIK_MSG__PUSH_TREATMENT));
        Wait(2);
        Look("the last");
        Wait(2.6f);
        Check("all have passed", () => !Window.Panel.Active);
        Do("another one", () => Window.ShowMessage(Words.Of(BRENNIK_MSG__PUSH_STAMINA)));
        Wait(0.5f);
        Do("drop it", () => Window.CloseMessage());
        // There is no wait before this check, because CloseMessage has to hide the panel at once.
        Check("it has gone at once", () => !Window.Panel.Active);
        Do("others come and go in their first moments", async () =>
        {
            // Notes the height while no notice is shown. After three frames the panel may be on
            // its way, and closing must put it back exactly, or later notices would start from a
            // shifted place.
            float rest = Window.Panel.Position.Y;
            Window.ShowMessage("いまは使えません");
            await Engine.Wait.Frames(3);
            Window.CloseMessage();
            stays = Window.Panel.Position.Y == rest;
        });
        Check("they leave their place as it was", () => stays);
    }

    protected override void Open()
    {
        base.Open();
        Layouts.Create("hub/Background", Canvas)!.Get<GroundMainBackground>()!.SetOpt(new() { Background = FrameBackgroundType.Craft });
    }
}
