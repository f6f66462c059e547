/*
 * Walks a sword's skill from seal_edge_3 through two upgrades in the workshop, then restarts the
 * game to see that the result was kept. The constructor only lines up steps; their lambdas run
 * later, so state is read at that moment. GiveMaterials must come before the workshop opens, and
 * SkillWindowsScene uses it too. ItWaits and ItTells handle the end of both upgrades, which differ
 * in whether the show is watched or cut short.
 */
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;

namespace Quorlane.TestScenes;

/// <summary>Opens the workshop and improves the skill of a sword twice, up to its highest level.</summary>
sealed class SkillLevelUpScene : GameScene
{
    internal const int Sword = 9000;

    static GameCore.Player Owner => EntryPoints.Core.Player;
    static SceneObject Screen => GroundMain.Instance!.CurrentFrame!;
    static string Skill => Owner.Items.Find(Sword)!.AwakeSkill;

    public SkillLevelUpScene()
    {
        // Shared by two later steps: one stores the balance just before paying, the other compares
        // against it.
        int money = 0;
        Do("read all news", News.Read);
        Do("get what it takes", GiveMaterials);
        Do("go to the workshop", () => GroundMain.Instance!.OnOpenItemStrMenuTop());
        Arrive("CraftStrTop");
        Press("Skill");
        Arrive("GroundItemList");
        Look("what can get better");
        // Single throws unless exactly one list entry holds an item, so the sword must be the only
        // choice here.
        Do("choose the sword", () => Player.Tap(Screen.Get<GroundItemListManager>()!.List.Items.Single(item => item.Obj != null).Obj!));
        Arrive("ItemDetailSkillStr");
        Look("the next step");
        Press("Materials");
        Arrive("SozaiWindowList");
        Do("go back", Player.PressBack);
        Arrive("ItemDetailSkillStr");
        Do("note the money", () => money = Owner.Purse.Money[(int)MoneySlot.Money]);
        Press("Decide");
        AnswerQuestion("make it better?");
        Until("it is shown", () => Scenes.FindComponent<Production>() != null);
        Wait(1);
        Look("it is rubbed");
        Wait(0.7f);
        Look("its skill shines");
        ItWaits();
        Look("better");
        // Both must hold: the skill went from seal_edge_3 to seal_edge_4, and exactly 16,000 left
        // the purse since the balance was noted.
        Check("it is better, and paid", () => Skill == "seal_edge_4" && Owner.Purse.Money[(int)MoneySlot.Money] == money - 16_000);
        ItTells("what the skill is now");
        Until("it goes on", () => !ScreenLocker.IsLockedOrModal);
        Wait(0.5f);
        Look("the last step");
        Press("Decide");
        AnswerQuestion("once more?");
        Until("it is shown", () => Scenes.FindComponent<Production>() != null);
        Wait(0.5f);
        // A tap half a second into the show cuts it short, where the first upgrade watched it.
        Do("see enough", () => Player.Tap(Scenes.FindComponent<Production>()!.Object));
        ItWaits();
        ItTells("as good as can be");
        Until("it says that there is no more", () => ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Do("close it", Player.PressBack);
        Arrive("GroundItemList");
        Look("nothing is left");
        Do("begin the game anew", () => GameSceneManager.Instance.RestartApplication(false));
        Wait(1);
        EnterGame();
        // Owner is looked up anew through EntryPoints, so this reads the player as loaded after
        // the restart.
        Check("it is still the best", () => Skill == "seal_edge_5");
    }

    internal static void GiveMaterials()
    {
        Owner.Items.Add(new() { Id = Sword, Code = "FIGHTER_ARMS_02_00", AwakeTerrain = "forest", AwakeSkill = "seal_edge_3" });
        // Rows without a code are passed over. The amount is set to 200, not raised by 200, so
        // whatever was there is replaced.
        foreach (var material in MasterTables.Shared.Rows<xd.HomeItem.DataInfo>())
            if (MasterTables.Shared.Of<dg.item.DataInfo>().CodeOf(material.index) is { } code) Owner.Purse.Materials[code] = 200;
        Owner.AddMoney(MoneySlot.Money, 500_000);
        Owner.AddMoney(MoneySlot.Junk, 5_000);
        // The sword went straight into the core player, so the client's warehouse is refreshed
        // before windows look it up there.
        Client.GameData.Instance.RefreshWarehouse();
        Client.GameData.Instance.GetMoneyForLog();
    }

    void Press(string button) => Do($"tap {button}", () => Player.Tap(Screen.Find(button)!));

    void ItWaits()
    {
        Until("it waits", () => Scenes.FindComponent<WaitForTap>() != null && ScreenLocker.IsEventSystemEnabled);
        Wait(1.1f);
    }

    /// <summary>
    /// Taps the waiting screen away, then looks at the dialog that follows and closes it. Call it
    /// after ItWaits, which makes sure that the tap is accepted.
    /// </summary>
    void ItTells(string what)
    {
        Tap("WaitForTap/Anywhere");
        Until("it tells", () => Scenes.FindComponent<CommonDialog>() != null && !ScreenLocker.IsLocked);
        Wait(0.7f);
        Look(what);
        Do("close it", Player.PressBack);
    }
}
