/*
 * Visits what the title offers, from its pictures and the player's number to support, account,
 * achievements, cache and the way in. Most visits end with a refusal or a step back, after which
 * the title must be usable again, because the next visit starts from there. Clearing the cache
 * comes last, since it really is agreed to and replaces the title with a new one. Answer waits for
 * a given kind of dialog, takes its picture and presses a button by number.
 */
using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Shows the title with each of its pictures, and everything that the player can do there before the game begins.</summary>
sealed class TitleScene : TestScene
{
    const int Yes = 0, No = 1;

    public TitleScene()
    {
        Until("the title can be touched", () => Boot is { IsTitleReady: true });
        // Has to come before the loop below, which switches the pictures by hand.
        Check("chance has chosen one picture", () => Title.TopImages.Count(picture => picture.Active) == 1);
        Wait(1);
        for (int i = 0; i < 3; i++)
        {
            // The for loop shares one i among its passes, and it would be 3 when the steps run. No
            // picture has that index, so none would be shown without this copy.
            int shown = i;
            Do($"show picture {i + 1}", () => { for (int j = 0; j < 3; j++) Title.TopImages[j].Active = j == shown; });
            Look($"picture {i + 1}");
        }

        Tap("Id");
        Answer<BootstrapCommonDialog>("number copied", Yes);
        Check("the number can be pasted", () => Clipboard.Text == $"{UiaData.Instance.Player.PlayerId}");

        Tap("Inquiry");
        Until("the page is there", () => Boot!.TitleWebView.Object.ActiveInTree);
        Look("support");
        Do("go back", Player.PressBack);
        Until("the page is closed", () => !Boot!.TitleWebView.Object.ActiveInTree && Boot.IsTitleReady);

        Tap("DataLinkage");
        // Button 1 leads to a warning, and agreeing to it leads back to the same choice. Button 0
        // then leaves it.
        Answer<BootstrapSNSDataLinkagePlatformSelectDialog>("where from", 1);
        Answer<BootstrapCautionDialog>("before taking over", Yes);
        Answer<BootstrapSNSDataLinkagePlatformSelectDialog>("where from again", 0);
        Check("the title is as before", () => Boot!.IsTitleReady && !Boot.DataLinkage.Active);

        Do("clear the whole city", () => { for (int i = 1; i <= 24; i++) AchievementManager.Instance.Unlock($"第{i}番街"); });
        Tap("Achievement");
        // The 24th name is the last one unlocked, so the picture waits until the list reaches that
        // far. The comparison with true turns a missing list into false.
        Until("all of it is listed", () => Scenes.FindComponent<AchievementList>()?.Object.GetBelow<Label>().Any(name => name.Text == "第24番街") == true);
        Answer<BootstrapAchievementDialog>("achievements", Yes);

        Tap("CacheClear");
        Answer<BootstrapCautionDialog>("what checking means", Yes);
        // Checking takes two agreements. Refusing the second must leave the title as it is.
        Answer<BootstrapCommonDialog>("surely check", No);
        Check("nothing has changed", () => Boot!.IsTitleReady);

        Do("press Escape", Player.PressBack);
        Answer<BootstrapCommonDialog>("quit", No);
        Check("the game goes on", () => !Window.IsClosing);

        Tap("Start");
        Wait(0.2f);
        Look("touched");
        Until("the terms are there", () => Scenes.FindComponent<BootstrapUserPolicyDialog>() != null);
        // Refusing the terms has to lead back to the title, although "Start" was already touched.
        Answer<BootstrapUserPolicyDialog>("terms", No);
        Check("whoever refuses them finds the title again", () => Boot!.IsTitleReady);

        // Shared by the steps below: one fills it, and a later one compares with it.
        Bootstrap? before = null;
        Do("remember the title", () =>
        {
            before = Boot;
            // Stores a revision first, so that the final check has something whose loss it can
            // notice.
            SkAssetInfo.Instance.Store(new() { Revision = "1" });
        });
        Tap("CacheClear");
        Answer<BootstrapCautionDialog>("checking", Yes);
        Answer<BootstrapCommonDialog>("surely", Yes);
        // Being ready is not enough, because the old title is ready as well until it is replaced.
        Until("the title begins anew", () => Boot != before && Boot is { IsTitleReady: true });
        Check("the files are looked at next", () => UiaData.IsFirstDownload);
    }

    static Bootstrap? Boot => BootstrapBase.Instance as Bootstrap;
    /// <summary>
    /// Looked up anew on each use, because a restart makes another title. It can be used only while
    /// a title exists.
    /// </summary>
    static BootstrapTitle Title => Boot!.TitlePanel.Get<BootstrapTitle>()!;

    protected override void Open()
    {
        KeyValueStore.Shared.Clear();
        EntryPoints.Core = new();
        Scenes.Load("BootstrapMain");
    }

    /// <summary>
    /// Waits for a dialog of type T, so a different one is not answered in its place. The closing
    /// wait lets it go before the next step, which matters where two of the same type follow each
    /// other.
    /// </summary>
    void Answer<T>(string picture, int button) where T : BootstrapDialog
    {
        Until($"{picture}: asked", () => Scenes.FindComponent<T>() != null);
        Wait(0.4f);
        Look(picture);
        Do($"answer {button}", () => Scenes.FindComponent<T>()!.OnButtonClick(button));
        Wait(0.4f);
    }
}
