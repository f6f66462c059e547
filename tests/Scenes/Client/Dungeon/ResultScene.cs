using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Shows the results of three runs: one that clears the dungeon, one that leaves it by a portal, and one that ends in defeat.</summary>
sealed class ResultScene : GameScene
{
    static Run Run => EntryPoints.Core.Runs.Play!.Run;
    static DungeonResultManager? Results => Scenes.FindComponent<DungeonResultManager>();
    static IReadOnlyList<ScrollListBehaviour.ScrollItem> Things => Results!.Bag.List.Items;
    static GroundItemDetailCraft? Detail => Scenes.FindComponent<GroundItemDetailCraft>();

    public ResultScene()
    {
        Do("pack something", () => EntryPoints.Core.Player.Parties.All[0].Bag = [.. EntryPoints.Core.Player.Bags.All[0].Take(2)]);
        EndRunBy("cleared", Outcome.Clear, () =>
        {
            Run.Tally.FloorsPassed = 3;
            Run.Tally.Defeats = 24;
            Run.Tally.BossesDefeated = 1;
            Run.Party.Earn(430);
            foreach (var member in Run.Party.Members) member.GainExperience(60 + 20 * member.Id);
            EntryPoints.Core.Player.Purse.Experience = (int)MasterTables.Shared.Row<dg.user.level.DataInfo>(2)!.Experience - 20;
            PutInBag("POTION_HEAL_1", "FOOD_RICE_1", "SCROLL_MAP", "WAND_FIRE", "POTION_SP_1", "STONE_FLASH", "QUELLAN_ARMS_01_00", "SCROLL_MERGE");
            foreach (string code in (string[])["ELEMENT_GEAR", "ARMOR_02_00", "CRYSTAL_BLUE"]) Run.Party.SendHome(Run.Party.Leader, Run.NewItem(GameTables.Shared.Items[code]));
        });
        Check("nobody stands behind somebody else in their picture", () => Run.Party.Members.Select(member => EntryPoints.Core.RunScreen.Director.PlaceOf(member).Z).Distinct().Count() == 1);
        Wait(0.8f);
        Look("counting");
        Until("rewards", () => Scenes.FindComponent<DialogResultReward>() != null);
        Wait(0.5f);
        Look("rewards");
        Do("take them", () => Scenes.FindComponent<CommonDialog>()!.Close(0));
        Until("all is counted", () => Results!.ScoreButtons.Active);
        Wait(0.5f);
        Look("score");
        Tap("ScoreButtons/Sheet");
        Until("it opens", () => Scenes.FindComponent<DialogScoreSheet>() != null);
        Wait(0.5f);
        Look("what the score is made of");
        Tap("OkButton");
        Until("it is closed", () => !ScreenLocker.IsLockedOrModal);
        Wait(0.5f);
        Tap("ScoreButtons/Log");
        Until("it opens", () => ScreenLocker.IsModaled);
        Wait(0.5f);
        Look("what happened");
        Do("close it", Player.PressBack);
        Until("it is closed", () => !ScreenLocker.IsLockedOrModal);
        Wait(0.5f);
        Tap("ScoreButtons/Share");
        Until("it is told", () => ScreenLocker.IsOpenCommonDialog);
        Wait(0.5f);
        Look("a picture for others");
        Tap("OkButton");
        Until("it is closed", () => !ScreenLocker.IsLockedOrModal);
        Wait(0.5f);
        Tap("ScoreButtons/Next");
        Wait(0.6f);
        Look("what comes home");
        Until("capsules open", () => Results!.Skip.Active);
        Do("touch one that is closed", () => Player.Tap(Things[^1].Obj!));
        Check("nothing comes of it, and nothing can be sold yet", () => !Results!.Bag.SellButton.Object.Active && !ScreenLocker.IsModaled);
        Wait(0.5f);
        Look("a capsule opens");
        Until("somebody joins", () => Scenes.FindComponent<DialogWelcome>() != null);
        Wait(0.6f);
        Look("a new friend");
        Tap("OkButton");
        Until("it is closed", () => !ScreenLocker.IsLockedOrModal);
        Wait(0.5f);
        Until("all is unpacked", () => Results!.HomeButtons.Active);
        Look("what came home");
        Do("look at a weapon", () => Player.Tap(Things.Select(thing => thing.Obj).First(row => row?.Tree().Any(at => at.Get<ItemThumbnail>()?.Item?.IsWeapon == true) == true)!));
        Until("its detail is there", () => Detail != null);
        Wait(0.5f);
        Do("lock it", () => Player.Tap(Detail!.Lock.Object));
        Wait(0.3f);
        Look("something to keep");
        Until("the service knows it", () => !UiaData.Instance.IsLocked);
        Do("close it", Player.PressBack);
        Until("it is closed", () => Detail == null && !ScreenLocker.IsLockedOrModal);
        Tap("Home/Bag/Sell");
        Wait(0.3f);
        Look("what to sell");
        Tap("Home/Bag/SaleButtons/Decide");
        Until("it asks", () => Scenes.FindComponent<DialogSellConfirm>() != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("whether to sell");
        Do("sell", Sell);
        Check("only what was packed, is locked or is counted stays", () => Things.Count == 5);
        Wait(0.6f);
        Look("sold");
        Tap("Home/Bag/Sell");
        Wait(0.3f);
        Look("nothing chosen of what was packed");
        Tap("Home/Bag/SaleButtons/Off");
        Tap("HomeButtons/Retry");
        Until("it tells why not now", () => Scenes.FindComponent<CommonDialog>() != null);
        Wait(0.5f);
        Look("not again yet");
        Tap("OkButton");
        Until("it is closed", () => Scenes.FindComponent<CommonDialog>() == null);
        Wait(0.5f);
        Tap("HomeButtons/Next");
        Wait(0.3f);
        Look("it flies home");
        Do("touch what goes away", () => Player.Tap(Things[0].Obj!));
        Check("it has gone already", () => Detail == null);
        Until("a new rank", () => Scenes.FindComponent<DialogSchoolRankUp>() != null);
        Wait(0.6f);
        Look("a new rank");
        GoHome("MapDungeonList");

        EndRunBy("gone home", Outcome.Portal, () => Run.Tally.FloorsPassed = 1);
        Do("be in a hurry", () => Results!.Hurry());
        Until("all is counted", () => Results!.ScoreButtons.Active);
        Wait(0.4f);
        Look("gone home");
        GoHome("MapDungeonList");

        EndRunBy("defeated", Outcome.Dead, () =>
            PutInBag("POTION_HEAL_1", "FOOD_RICE_1", "SCROLL_MAP", "WAND_FIRE", "POTION_SP_1", "STONE_FLASH", "SCROLL_MERGE", "ARMOR_02_00", "FOOD_RICE_1", "POTION_HEAL_2"));
        Until("all is counted", () => Results!.ScoreButtons.Active);
        Wait(0.4f);
        Look("defeated");
        Tap("ScoreButtons/Next");
        Until("all is unpacked", () => Results!.HomeButtons.Active);
        Wait(0.4f);
        Look("what was lost");
        GoHome("MapDungeonList");
    }

    void EndRunBy(string how, Outcome outcome, Action before)
    {
        Do("enter the dungeon", () => FirstDungeon.Enter(FirstDungeon.LastFloor));
        Until("its floor is there", () => GameData.Instance.dungeon is { IsFloorPlayable_: true });
        Wait(1);
        Do(how, () =>
        {
            before();
            Homecomer.EndRun(outcome);
        });
        // Wait while the party celebrates.
        Wait(3);
        Until("its results are there", () => Results != null);
    }

    /// <summary>Sells the items in the bag, and confirms all questions until no new one opens.</summary>
    static async Routine Sell()
    {
        for (; Results!.Bag.IsSelling || ScreenLocker.IsModaled; await Engine.Wait.Frames(5))
            if (!ScreenLocker.IsLocked)
                foreach (var dialog in Scenes.AllObjects().Select(at => at.Get<CommonDialog>()).OfType<CommonDialog>().Where(dialog => dialog.m_objectCtrl != null).ToArray())
                    dialog.Close(2);
    }

    void GoHome(string where)
    {
        Do("go on", async () =>
        {
            for (; GroundMain.Instance == null; await Engine.Wait.Frames(10)) Homecomer.CloseNextScreen();
        });
        Until(where, () => GroundMain.Instance?.CurrentFrame?.Name == where && !ScreenLocker.IsLocked);
        Wait(1);
    }

    static void PutInBag(params string[] codes)
    {
        foreach (string code in codes) Run.Bag.Add(Run.NewItem(GameTables.Shared.Items[code]));
    }
}
