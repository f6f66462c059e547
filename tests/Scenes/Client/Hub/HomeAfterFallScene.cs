/*
 * Sends the whole party to hospital and comes home twice, so that the advice mask appears both
 * times. The first time the steps tap the marked frame until the class skill page opens; the
 * second time they open the presents instead, and the mask has to give way. ComeHome holds what
 * both visits share.
 */
using Quorlane.Client;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Stories;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Shows the advice that players get at home while their party is in hospital. First the player follows it, and later ignores it.</summary>
sealed class HomeAfterFallScene : GameScene
{
    static GroundMaskController Mask => GroundMain.Instance!.MaskController;

    public HomeAfterFallScene()
    {
        Do("read all news", News.Read);
        Do("fall", () =>
        {
            var player = EntryPoints.Core.Player;
            foreach (var member in player.Characters) member.HospitalUntil = (int)new DateTimeOffset(Fate.UtcNow).AddMinutes(20).ToUnixTimeSeconds();
            // Hints at their full count are used up. Only the three named ones start at 0, so no
            // other hint can get in the way of the advice.
            foreach (var hint in Hint.All) player.Hints.Values[(int)hint.Symbol] = hint.Code is "ADVICE_CLASS" or "CLASSES" or "ADVICE_SHOP" ? 0 : hint.Times;
            foreach (string dungeon in (string[])["D11054", "D11055"]) player.Progress.RecordOf(dungeon).Clears = 1;
            GameData.Instance.UpdatePartyWarehouse(false);
        });
        ComeHome("what would help");
        Do("follow", () => Player.Tap(Mask.CheckFrame));
        Until("it leads on", () => Mask.CheckFrame.ActiveInTree && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("the way there");
        // Two more taps on the marked frame finish the way; the first was made above.
        for (int i = 0; i < 2; i++)
        {
            Do("follow", () => Player.Tap(Mask.CheckFrame));
            Wait(1);
        }
        Until("there it is", () => GroundMain.Instance!.CurrentFrame!.Name.StartsWith("ClassSkillTree") && !Mask.IsShowing);
        ComeHome("something else");
        Do("open the presents", () => Player.Tap(Find("SchoolTop/Ui/InfoTab/News/PresentButton/Button")));
        Until("nobody minds", () => GroundMain.Instance!.CurrentFrame!.Name.StartsWith("PresentBox") && !Mask.IsShowing && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("presents");
    }

    void ComeHome(string look)
    {
        // The text in the address differs between the two visits, because the game does not open
        // the same address twice in a row.
        Do("come home", () => GroundMain.SetFrame("menu/SchoolTop?time=" + look, new() { ClearHistory = true }));
        Until("somebody has an idea", () => Mask.IsShowing && !ScreenLocker.IsLocked);
        Wait(0.7f);
        Look(look);
    }
}
