/*
 * Plays one draw on the lottery machine from start to end, then turns to the next lottery. The
 * constructor lists the steps in order: actions and taps drive the game, conditions wait for a
 * stage to be reached, and pictures are taken in between. The draw goes from the question over a
 * wait for a tap, the film and the closed cards to the results, so a step that acts on a stage
 * must follow the condition that waits for it.
 */
using Quorlane.Client.Features.Gacha;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Shows the lottery machine: what players can draw, a draw with its film and cards, and the buttons that lead on from there.</summary>
sealed class LotteryMachineScene : GameScene
{
    /// <summary>
    /// Looked up again on each use, so it finds the machine only after its frame has loaded.
    /// </summary>
    static GroundGachaLottery2 Machine => Scenes.FindComponent<GroundGachaLottery2>()!;

    public LotteryMachineScene()
    {
        Do("read the news", News.Read);
        // The purse is filled before the frame opens, so the machine can already show these
        // amounts.
        Do("have points", () =>
        {
            EntryPoints.Core.Player.Purse.Money[19] = 250;
            EntryPoints.Core.Player.Purse.EventPoints["MARKET"] = 1250;
        });
        Do("go to the machine", () => GroundMain.SetFrame("Gacha/GachaLottery2?gachaId=1"));
        Until("it is ready", () => GroundMain.Instance!.CurrentFrame!.Name == "GachaLottery2" && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("for points");
        Tap("Buttons/MultiFree");
        Until("it asks", () => ScreenLocker.IsModaled && !ScreenLocker.IsLocked);
        Wait(0.3f);
        Look("the question");
        Tap("YesButton");
        Until("it waits for a call", () => Machine.gachaAnimeTapToContinue.Active);
        Wait(0.4f);
        Look("a call");
        Do("call", () => Machine.OnAnyTap());
        Wait(1.5f);
        Look("it is paid");
        Wait(1.7f);
        Look("the film");
        Wait(2);
        Look("cards fly");
        Until("the cards are there", () => Machine.gachaThumbnailFrame_.Object.Active);
        Wait(1);
        Look("closed cards");
        // The pattern needs at least one child, and the first must be active; an empty list simply
        // keeps the step waiting.
        Until("the first one turns", () => Machine.middlePosition_.Children is [{ Active: true }, ..]);
        Wait(1.2f);
        Look("who came");
        // The condition also acts: each time it is tested it taps once more, which pushes the
        // machine past the remaining cards until thumbnail mode is on and it is no longer busy.
        Until("all is shown", () =>
        {
            Machine.OnAnyTap();
            return Machine.IsThumbnailMode && !Machine.gachaBusy;
        });
        Check("there are cards", () => UiaData.Instance.CachePurchaseResult.Records.Count > 1);
        Wait(1);
        Look("the results");
        Do("go back", () => Machine.OnClickReturnButton());
        Wait(0.5f);
        Check("it can be done again", () => Machine.singleFreeButton_.Object.Active && !Machine.IsThumbnailMode);
        Do("turn to the next", () => Machine.OnClickBannerRightButton());
        Until("it is there", () => !Machine.bannerBusy);
        Wait(0.5f);
        Look("the next lottery");
        Until("somebody is praised", () => Machine.displayObject_.Find("Skill") is { ActiveInTree: true });
        Wait(2);
        Look("somebody featured");
        Wait(2.5f);
        Look("how strong they are");
    }
}
