/*
 * Opens one dialog after another from the screen and ends on the question before the title. Open
 * builds the background, the screen and the header, which share one option where the screen's
 * caption is concerned. The steps close each dialog and wait until no lock or modal is left before
 * they tap the next button. What the server or earlier play would bring is stored just before the
 * step that shows it.
 */
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>
/// Shows the screen for everything besides playing, such as web pages, accounts and achievements, and the question before the game returns to the
/// title.
/// </summary>
sealed class OtherTopScene : ClientScene
{
    GroundOtherTop screen = null!;

    public OtherTopScene()
    {
        Wait(0.6f);
        Look("all ways");
        Do("the server tells of pages of the web", () =>
        {
            string[] pages = ["URL_OFFICIAL_WEBSITE", "URL_OFFICIAL_TWITTER", "URL_OFFICIAL_WIKI", "URL_MIRRATIV_LINK", "URL_MIRRATIV_VIEW_LINK"];
            // Makes one row with a key and a value for each page, nested under master, config and
            // data. No step follows the links, so one address serves for all.
            var rows = new JsonArray([.. pages.Select(page => new JsonObject { ["key"] = page, ["value"] = "https://example.com" })]);
            SkMasterData.Instance.Store(new(new JsonObject { ["master"] = new JsonObject { ["config"] = new JsonObject { ["data"] = rows } } }));
            // Starts the frame once more, because Open has already started it before these rows
            // were stored.
            screen.OnStartFrame(new());
        });
        Wait(0.3f);
        Look("pages of the web");
        Tap("Mirrativ");
        Until("it leads to others who play", () => ScreenLocker.IsModaled);
        Wait(0.5f);
        Look("streaming");
        Tap("Detail");
        Wait(0.6f);
        Look("what to know before");
        // Two dialogs lie over each other here, so back is pressed twice, with a pause in which
        // the upper one can close.
        Do("close it", Player.PressBack);
        Wait(0.5f);
        Do("close the other", Player.PressBack);
        Until("all are closed", () => !ScreenLocker.IsLockedOrModal);
        Tap("Config");
        Until("the settings are open", () => ScreenLocker.IsModaled);
        Do("close them", Player.PressBack);
        Until("they have gone", () => !ScreenLocker.IsLockedOrModal);
        Do("clear two areas", () =>
        {
            AchievementManager.CreateInstance();
            foreach (string area in (string[])["鐘ノ音学園", "てっぺん知らずの塔"]) AchievementManager.Instance.Unlock(area);
        });
        Tap("Achievement");
        Until("they are listed", () => ScreenLocker.IsModaled);
        Wait(0.6f);
        Look("achievements");
        Do("close the list", Player.PressBack);
        Until("it has gone", () => !ScreenLocker.IsLockedOrModal);
        Tap("Title");
        // The question is left unanswered, so the game does not return to the title during the
        // scene.
        Until("it asks", () => ScreenLocker.IsOpenCommonDialog);
        Wait(0.5f);
    }

    protected override void Open()
    {
        base.Open();
        GameOption.CreateInstance();
        Layouts.Create("hub/Background", Canvas)!.Get<GroundMainBackground>()!.SetOpt(new());
        var option = new FrameOption();
        screen = Layouts.Create("menu/OtherTop", Canvas)!.Get<GroundOtherTop>()!;
        // The screen gets the option before the header does, so that what it fills in, such as the
        // caption, is there when the header reads it.
        screen.OnStartFrame(option);
        var header = Layouts.Create("hub/Header", Canvas)!.Get<GroundMainHeader>()!;
        header.SetType(option);
        header.SetCaption(option.Caption, option.Subcaption);
    }
}
