/*
 * Walks through the errand map, sends a party by calling the game directly, and follows it until
 * the result screen. The start of the errand is then moved back so that the party counts as
 * returned without a real wait. PayForReturn continues from the map with a second errand that is
 * ended early for jewels, and then with a character in hospital. The steps depend on their order,
 * since each uses the party and the screen that the ones before left.
 */
using Quorlane.Client;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;

namespace Quorlane.TestScenes;

/// <summary>Shows the second map for errands, and the dialogs about parties that are away.</summary>
sealed class DispatchMapScene : GameScene
{
    static uint School => MasterTables.Shared.Key<world.area.Index>("SCHOOL");

    public DispatchMapScene()
    {
        Do("read all news", News.Read);
        Do("know a place", () => EntryPoints.Core.Player.Progress.RecordOf("D11001").Clears = 1);
        Visit("menu/DispatchTop");
        Look("where to");
        Do("try another difficulty", () => Scenes.FindComponent<GroundDispatchTop>()!.OnClickDifficultyButton());
        Wait(1.5f);
        Look("hard");
        Do("back to normal", () =>
        {
            // Together with the one press before, these make three, which lead back to the normal
            // difficulty.
            for (int i = 0; i < 2; i++) Scenes.FindComponent<GroundDispatchTop>()!.OnClickDifficultyButton();
        });
        Wait(1.5f);
        Do("touch the school", Touch);
        Arrive("DispatchDungeonSelect");
        Visit("menu/DispatchEvent");
        Look("today");
        Do("send a party", () => GroundDispatchUtil.EnterDungeon((dg.dungeon.Index)MasterTables.Shared.Key<dg.dungeon.Index>("D11001"), (world.area.Index)School, 0));
        // Sets the frame directly instead of through Visit, because a path that ends in a query
        // would not end with the name of the screen, and because a dialog is expected here.
        Do("come back", () => GroundMain.SetFrame("menu/DispatchTop?Area=" + School));
        Until("it tells of the party", () => Scenes.FindComponent<GroundDispatchProgress>() != null && !ScreenLocker.IsLocked);
        Wait(0.7f);
        Look("a party is away");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        Look("it can be seen again");
        Do("let time pass", DispatchScene.LetTimePass);
        Tap("DispatchTop/Progress");
        Until("it is back", () => Scenes.FindComponent<GroundDispatchComplete>() != null && !ScreenLocker.IsLocked);
        Wait(0.7f);
        Look("a party is back");
        Do("welcome it", () => Scenes.FindComponent<GroundDispatchComplete>()!.OnClickComplete());
        Arrive("DispatchResult");
        Wait(4);
        Look("what it has found");
        Do("go back", Player.PressBack);
        Arrive("MapMain");
        PayForReturn();
    }

    /// <summary>
    /// Adds steps in which the player pays jewels to bring a party back early, and then cannot send a party because a character is in hospital.
    /// </summary>
    void PayForReturn()
    {
        // The jewels must be there before the dialog asks for payment.
        Do("earn jewels", () => Jewels.SetCount(100));
        Do("send the party again", () =>
        {
            GroundDispatchUtil.EnterDungeon((dg.dungeon.Index)MasterTables.Shared.Key<dg.dungeon.Index>("D11001"), (world.area.Index)School, 0);
            GroundMain.SetFrame("menu/DispatchPreparation?Mode=Dispatching&Unit=0");
        });
        Arrive("DispatchPreparation");
        Do("have it back", () => GroundMain.Instance!.CurrentFrame!.Get<GroundDispatchPreparation>()!.OnClickEndButton());
        Until("it asks", () => Homecomer.OpenDialog != null && !ScreenLocker.IsLocked);
        Wait(0.7f);
        Look("what it costs");
        Do("pay", () => Homecomer.OpenDialog!.Close(1));
        Arrive("DispatchResult");
        Do("be ill", () =>
        {
            // The hospital time is written to the player's character first, then the party data is
            // updated from it, and only then does the screen open that has to show it.
            EntryPoints.Core.Player.Characters.First().HospitalUntil = int.MaxValue;
            GameData.Instance.UpdatePartyWarehouse(true);
            GroundMain.SetFrame($"menu/DispatchPreparation?Dungeon={MasterTables.Shared.Key<dg.dungeon.Index>("D11001")}");
        });
        // Waits for a modal dialog on top of the screen, where Visit would wait until there is
        // none.
        Until("it says so", () => GroundMain.Instance!.CurrentFrame!.Name == "DispatchPreparation" && ScreenLocker.IsModaled && !ScreenLocker.IsLocked);
        Wait(0.7f);
        Look("somebody rests");
        Do("close it", Player.PressBack);
        Arrive("DispatchPreparation");
        Look("nobody can go");
    }

    /// <summary>
    /// Turns the world position of sign 1 into a canvas position and presses there. The finger is
    /// lifted one frame later, so that press and lift don't fall into the same frame.
    /// </summary>
    static async Routine Touch()
    {
        Player.Press(MainCamera.Instance.OnCanvas(WorldMapController.Instance.GetKanban(1)!.WorldPosition));
        await Engine.Wait.NextFrame;
        Player.Lift();
    }

    /// <summary>
    /// Opens a screen and waits until it is the current one and nothing locks or covers it. The
    /// path must end with the name of the frame: "menu/DispatchTop" matches "DispatchTop", but a
    /// path with a query after the name would never match.
    /// </summary>
    void Visit(string screen)
    {
        Do(screen, () => GroundMain.SetFrame(screen));
        Until("it is there", () => screen.EndsWith(GroundMain.Instance!.CurrentFrame!.Name) && !ScreenLocker.IsLockedOrModal);
        Wait(1.5f);
    }
}
