/*
 * Opens the bingo card twice: first untouched, then with three deeds done, so that squares and a
 * line pay their rewards. Open records the deeds and switches to the card's frame. After that the
 * rewards come one by one, and each must be closed before the next can show, so the steps
 * alternate between waiting for a reward and pressing back.
 */
using Quorlane.Client.Features.Missions;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Deed = Quorlane.Records.xd.MissionItem.Type;

namespace Quorlane.TestScenes;

/// <summary>Shows a bingo card: empty, while the player gets its rewards, and with the reward for each line.</summary>
sealed class BingoScene : GameScene
{
    static GameCore.Player NewPlayer => EntryPoints.Core.Player;

    public BingoScene()
    {
        Do("read all news", News.Read);
        Wait(4);
        Open("the card", []);
        Look("a new card");
        Do("see what lines bring", () => Scenes.FindComponent<BingoMain>()!.OnClickCompensationButton());
        Until("it is told", () => Scenes.FindComponent<BingoPresentDialog>() != null && !ScreenLocker.IsLocked);
        Wait(0.6f);
        Look("what lines bring");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        // Leaves the card, so that opening it again builds it with the deeds noted in the
        // meantime.
        Do("go home", () => GroundMain.SetFrame("menu/SchoolTop"));
        Until("home", () => GroundMain.Instance!.CurrentFrame!.Name == "SchoolTop" && !ScreenLocker.IsLockedOrModal);
        Wait(1);
        // Three deeds fill three squares, so three rewards come first, then the shining line, and
        // then a fourth reward for the line itself.
        Open("a line", [Deed.Enter, Deed.Eat, Deed.Craft]);
        Until("a square pays", () => Scenes.FindComponent<MissionSub>() != null && !ScreenLocker.IsLocked);
        Wait(0.6f);
        Look("a square pays");
        Do("take it", Player.PressBack);
        Until("the next one pays", () => Scenes.FindComponent<MissionSub>() != null && !ScreenLocker.IsLocked);
        Do("take it", Player.PressBack);
        Wait(0.5f);
        Look("stamped");
        Until("the third one pays", () => Scenes.FindComponent<MissionSub>() != null && !ScreenLocker.IsLocked);
        Do("take it", Player.PressBack);
        Until("the line shines", () => Scenes.FindComponent<BingoMain>()!.lineBingo.Object.ActiveInTree);
        Wait(0.6f);
        Look("bingo");
        Until("the line pays", () => Scenes.FindComponent<MissionSub>() != null && !ScreenLocker.IsLocked);
        Do("take it", Player.PressBack);
        Until("all is over", () => !ScreenLocker.IsLockedOrModal);
        Wait(1);
    }

    void Open(string what, Deed[] deeds)
    {
        Do($"open {what}", () =>
        {
            // The deeds are noted before the frame is set, so the card finds them when it opens.
            // An empty array leaves the card as it is.
            foreach (var deed in deeds) NewPlayer.Missions.Note(deed, 20);
            GroundMain.SetFrame("menu/Bingo/BingoTop");
        });
        Until("the card is there", () => GroundMain.Instance!.CurrentFrame!.Name == "BingoTop");
        Wait(1);
    }
}
