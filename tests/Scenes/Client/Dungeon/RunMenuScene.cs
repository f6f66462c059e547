using Quorlane.Client;
using Quorlane.Client.Assets;
using Quorlane.Client.Dungeon;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Shows the menus of a run other than the bag: skills, states, the main menu with its entries, and the ring menu.</summary>
sealed class RunMenuScene : DungeonScene
{
    const string Menu = "PanelMenu/Card/Buttons/", Skills = "SkillDialog/Card/";

    public RunMenuScene()
    {
        Wait(1.5f);
        Do("give a reason to heal", () => Run.Party.Leader.Hurt(1, null));
        OpenSkills();
        Look("skills");
        Tap("PanelTopStatus/Status/Plates/Plate2/Button");
        Until("another member leads", () => GameData.Instance.viewData_.currentFaceIndex == 2);
        Wait(0.4f);
        Look("skills of another");
        Tap(Skills + "Commands/Button(Shot)");
        Until("it asks for whom", () => Main is { IsDareni: true, isOpenSkillMenu_: true } && !Main.skillDialog_.Panel.IsMoving);
        Tap("PanelTopStatus/Status/Plates/Plate1/Button");
        Look("for whom");
        Tap(Skills + "Commands/Button(Back)");
        Until("the skills are back", () => Main is { IsDareni: false, isOpenSkillMenu_: true } && !Main.skillDialog_.Panel.IsMoving);
        Tap(Skills + "Commands/Button(Back)");
        Until("it is called off", () => !Main.skillDialog_.Object.Active && Run.Question == null && EntryPoints.Core.Runs.Play!.OpenMenu == null);
        Do("lose the voice", () => Run.Party.Leader.AddStatus(GameTables.Shared.Statuses["seal"]));
        Tap("UIFooter/ManualButtons/Skill/Button");
        Wait(0.4f);
        Look("no voice for skills");
        Do("find the voice again", () => Run.Party.Leader.EndStatus(GameTables.Shared.Statuses["seal"]));
        Do("wound a friend", () => Run.Party.Members[1].Hurt(20, null));
        OpenSkills();
        Tap(Skills + "Commands/Button(Shot)");
        Until("it asks for whom", () => Main is { IsDareni: true, isOpenSkillMenu_: true } && !Main.skillDialog_.Panel.IsMoving);
        Wait(0.5f);
        Do("touch the friend", () => Player.Press(OnScreen(Run.Party.Members[1])));
        Until("that one is marked", () => Main.SelectCharaXID == Run.Party.Members[1].Id);
        Do("let go", () => Player.Lift());
        Look("for this one");
        Tap(Skills + "Commands/Button(Shot)");
        Until("the friend is well", () => Run.Party.Members[1] is var friend && friend.Hp == friend.MaxHp && !EntryPoints.Core.RunScreen.Director.IsBusy);
        Wait(0.5f);

        Tap("PanelTopStatus/Status/Leader/Skill");
        Until("the leader's state is there", () => ScreenLocker.IsModaled);
        Wait(0.5f);
        Look("state");
        Tap("StatusDialog/Card/Content/Buttons/OkButton");
        Until("the run goes on", () => EntryPoints.Core.Runs.Play!.OpenMenu == null && ScreenLocker.IsEventSystemEnabled);

        Do("hold a member's plate", () => Player.Press(Player.MiddleOf(Find("PanelTopStatus/Status/Plates/Plate1/Button"))));
        Until("all is told of it", () => ScreenLocker.IsModaled);
        Do("let go", () => Player.Lift());
        Wait(0.4f);
        Look("a member in full");
        Tap("BackButton");
        Until("the member is out of sight", () => !ScreenLocker.IsModaled && ScreenLocker.IsEventSystemEnabled);

        Tap("PanelTopStatus/Switches/AllCommand/Button");
        Until("everybody gets orders", () => Run.Party.AllTakeOrders);
        Wait(0.4f);
        Look("orders for all");
        Tap("PanelTopStatus/Switches/AllCommand/Button");
        Wait(0.4f);
        Tap("PanelTopStatus/Switches/Ring/Button");
        Do("hold the ring", () => Player.Press(Player.MiddleOf(Find("UIFooter/RingController")) + new System.Numerics.Vector2(80, 0)));
        Wait(0.3f);
        Check("the party walks that way", () => EntryPoints.Core.Runs.Play!.Controls.DirectionRing == Direction.East);
        Look("ring");
        Do("let go", () => Player.Lift());
        Tap("PanelTopStatus/Switches/Ring/Button");

        Tap("PanelTopStatus/Switches/Preset/Button");
        Check("the next page of wishes counts", () => GameData.PartyPreset == 1);
        Until("the service knows it", () => !UiaData.Instance.IsLocked);
        Do("hold it", () => Player.Press(Player.MiddleOf(Find("PanelTopStatus/Switches/Preset/Button"))));
        Until("the wishes are there", () => ScreenLocker.IsModaled);
        Do("let go", () => Player.Lift());
        Wait(0.4f);
        Look("wishes");
        Do("close them", () => Scenes.FindComponent<Client.Shell.GameConfig>()!.Close(0));
        Until("the menu is below", () => !ScreenLocker.IsModaled && ScreenLocker.IsEventSystemEnabled);
        Tap(Menu + "Button(Close)");
        Until("the menu is closed", () => EntryPoints.Core.Runs.Play!.OpenMenu == null);

        Tap("Button(Menu)");
        Until("the menu is open", () => Find("PanelMenu").Active);
        Wait(0.3f);
        Look("menu");
        Tap(Menu + "Button(Dungeon)");
        Until("the dungeon is told about", () => ScreenLocker.IsModaled);
        Wait(0.5f);
        Look("dungeon");
        Tap("DungeonListItem/Panel/BottomPanelHolder/DungeonListItemBottom/Buttons/Close");
        Until("the menu is there again", () => !ScreenLocker.IsModaled && ScreenLocker.IsEventSystemEnabled);
        Do("have much to tell", () =>
        {
            for (int step = 1; step <= 40; step++) BackLogWindow.Instance.Add($"{step}歩めで、床がきしんだ。");
        });
        Tap(Menu + "Button(Log)");
        Until("the log is there", () => ScreenLocker.IsModaled);
        Wait(0.5f);
        Look("what has happened");
        Tap("BackLog/Card/OkButton");
        Until("the menu is there again", () => !ScreenLocker.IsModaled && ScreenLocker.IsEventSystemEnabled);
        Tap(Menu + "Button(Close)");
        Until("the menu is closed", () => EntryPoints.Core.Runs.Play!.OpenMenu == null);

        Do("stand on stairs", () => Run.Place(Run.NewItem(GameTables.Shared.Items["STAIRS_DOWN"]), Run.Party.Leader.At));
        Tap("UIFooter/ManualButtons/Stepping/Button");
        Until("they can be taken", () => Find("UIFooter/Foot").Scale.X > 0);
        Tap("UIFooter/Foot/Button");
        Until("it asks", () => Scenes.FindObject("Button1") is { ActiveInTree: true } && !ScreenLocker.IsLocked);
        Wait(0.4f);
        Look("stairs");
        Tap("Button1");
        foreach (float seconds in new[] { 0.3f, 0.6f, 0.9f, 1.2f, 1.5f, 1.8f })
        {
            Look($"down after {seconds} s");
            Wait(0.3f);
        }
        Until("the next floor is there", () => Run.FloorNumber == 2 && !EntryPoints.Core.RunScreen.Director.IsBusy);
        foreach (var film in Enum.GetValues<Const.DungeonAnim>())
        {
            Do($"load {film}", () => Main.PeloadDungeonAnim(film));
            Until("it is there", () => ResourceCache.IsExistBundle(DungeonMain.BundleOf(film)));
            Do($"show {film}", () => Main.PlayDungeonAnim(film));
            Wait(0.6f);
            Look($"film {film}");
            Wait(1.5f);
        }
        Do("look a foe over", () => EntryPoints.Core.Runs.Play!.ShowStatus(Run.Spawn(GameTables.Shared.Species["slime"], 10,
            Run.Floor.FindNear(Run.Party.Leader.At, cell => Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null)!.Value)!.Id));
        Until("its state is there", () => ScreenLocker.IsModaled);
        Wait(0.5f);
        Look("a foe's state");
    }

    static System.Numerics.Vector2 OnScreen(Being being) =>
        MainCamera.Instance.OnCanvas(EntryPoints.Core.RunScreen.Director.PlaceOf(being) + System.Numerics.Vector3.UnitY / 2);

    static DungeonMain Main => GameData.Instance.dungeon!;

    void OpenSkills()
    {
        Tap("UIFooter/ManualButtons/Skill/Button");
        Until("the skills are there", () => Main.isOpenSkillMenu_ && !Main.skillDialog_.Panel.IsMoving);
    }
}
