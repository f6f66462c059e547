/*
 * Walks through the controls of a dungeon run the way a player does: map, menu, bag, a thing
 * underfoot, a skill, and automatic play. The constructor lists steps that are carried out later,
 * in order, behind those with which the base class enters the dungeon. Taps and drags go through
 * the interface, while a few steps change the run itself to prepare what the next taps need.
 * Between them stand waits for a state of the game, since a tap needs its button in place and
 * unlocked.
 */
using Quorlane.Client;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Graphics;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Plays a dungeon run in the whole game. The game core plays, and tells the client what to show.</summary>
sealed class RunScene : DungeonScene
{
    public RunScene()
    {
        Wait(1);
        Look("name of the floor");
        Wait(2);
        Look("arrival");
        // The offset is zero, so this drag of 50 frames is a press that stays where it is.
        Do("hold the map", () => Player.Drag(Find("PanelTopStatus/AutoMap/Frame"), default, frames: 50));
        Wait(0.1f);
        Look("whole map");
        Tap("PanelTopStatus/AutoMap/Filter");
        Check("it is small again", () => !AutoMap.Instance.Object.Get<AutoMapScaler>()!.IsFullMapMode);
        Do("press the back key", Player.PressBack);
        Wait(1.2f);
        Look("no way back");
        Tap("PanelTopStatus/Switches/Grid/Button");
        Wait(0.5f);
        Tap("Button(Menu)");
        Until("the menu is open", () => Find("PanelMenu").Active);
        Wait(0.3f);
        Look("menu");
        Tap("PanelMenu/Card/Buttons/Button(Retire)");
        Until("it asks", () => ScreenLocker.IsOpenCommonDialog);
        Wait(0.5f);
        Look("giving up");
        Tap("NoButton");
        // The dialog has to be gone and input enabled again before the next tap can reach the menu
        // behind it.
        Until("it goes on", () => !ScreenLocker.IsModaled && ScreenLocker.IsEventSystemEnabled);
        Tap("PanelMenu/Card/Buttons/Button(Close)");
        Until("the menu is closed", () => EntryPoints.Core.Runs.Play!.OpenMenu == null);
        // The leader loses 5 life first, so that the healing potion has something to heal.
        Do("take a potion along", () =>
        {
            Run!.Party.Leader.Hurt(5, null);
            Run.Bag.Add(Run.NewItem(GameTables.Shared.Items["POTION_HEAL_1"]));
        });
        Tap("UIFooter/ManualButtons/Item/Button");
        Until("the bag is open", () => Main is { isOpenItemMenu_: true, itemList_.Panel.IsMoving: false });
        Look("bag");
        Do("learn more of a member meanwhile", () => Main.OnOpenCharaStatus(1));
        Until("it is there", () => Client.Characters.GroundCharacterDetailBase.IsOpen && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Do("go back", Player.PressBack);
        Until("the bag is still open", () => !Client.Characters.GroundCharacterDetailBase.IsOpen && !ScreenLocker.IsLockedOrModal && Main.isOpenItemMenu_);
        Tap("ItemDialog/Card/Commands/Use");
        // The same button serves twice: the first tap leads to the choice of a member, the second
        // one confirms it.
        Until("it asks for whom", () => Main is { IsDareni: true, itemList_.Panel.IsMoving: false });
        Look("for whom");
        Tap("ItemDialog/Card/Commands/Use");
        // Counting to zero works because the potion is the one thing in the bag; if the run began
        // with other things, this would wait in vain.
        Until("the potion is gone", () => Run!.Bag.Items.Count == 0 && !EntryPoints.Core.RunScreen.Director.IsBusy);
        Do("look where there is room", () =>
        {
            var leader = Run.Party.Leader;
            leader.ChangeSp(100);
            // A way counts as open if the cell ahead and those one turn to either side of it are
            // no walls: the range gives the turns -1, 0 and 1.
            bool IsOpen(Direction way) => Enumerable.Range(-1, 3).All(turn => Run.Floor.Ground[leader.At.Step(way.Turn(turn))] != Tile.Wall);
            EntryPoints.Core.Runs.Play!.Do(new(Act.Face, Facing: Directions.All.First(IsOpen)));
        });
        Wait(0.5f);
        Do("lay something under the leader", () => Run!.Place(Run.NewItem(GameTables.Shared.Items["STONE_PEBBLE"]), Run.Party.Leader.At));
        Tap("UIFooter/ManualButtons/Stepping/Button");
        // The button underfoot grows out of nothing, so a width above zero tells that it has begun
        // to appear; the wait after it lets it finish.
        Until("it can be dealt with", () => Find("UIFooter/Foot").Scale.X > 0);
        Wait(0.3f);
        Look("something underfoot");
        Tap("UIFooter/Foot/Button");
        Until("it is in the bag's list", () => Main is { isOpenItemMenu_: true, itemList_.Panel.IsMoving: false });
        Look("underfoot");
        Tap("ItemDialog/Card/Commands/Button(Back)");
        Wait(0.6f);
        Tap("UIFooter/ManualButtons/Skill/Button");
        Until("the skills are there", () => Main is { isOpenSkillMenu_: true, skillDialog_.Panel.IsMoving: false });
        Look("skills");
        Tap("SkillDialog/Card/Commands/Button(Shot)");
        AnswerQuestion("at nobody?");
        Until("it reaches out", () => HaraBeam.Instance.Visible);
        // Asks for whichever voice is playing, in every bank, so that the check needs no name of a
        // sound.
        Until("one hears it", () => SoundSystem.Instance.IsPlayBgm(0) && SoundBanks.All.SelectMany(bank => bank.Sounds).Any(SoundSystem.Instance.IsPlayVoice));
        Wait(0.05f);
        Look("a skill");
        Wait(0.4f);
        Look("who uses it");
        Until("it has struck", () => !EntryPoints.Core.RunScreen.Director.IsBusy);
        Wait(0.5f);
        Do("let the party go by itself", () => Player.Drag(Find("UIFooter/Auto"), new(0, 120)));
        // The drag has to leave the button at 2; the tap at the end of the scene must bring it
        // back to 0.
        Check("it does", () => EntryPoints.Core.Runs.Play!.Controls.AutoButton == 2);
        Until("a blow lands", () => Scenes.FindObject("Popup") is { ActiveInTree: true });
        Wait(0.15f);
        Look("a fight");
        Wait(4);
        Look("on the way");
        Tap("AutoLockBlocker");
        Check("the player takes over", () => EntryPoints.Core.Runs.Play!.Controls.AutoButton == 0);
    }

    /// <summary>
    /// Looked up anew at each use, because the dungeon is there only after the steps of the base
    /// class have run.
    /// </summary>
    static DungeonMain Main => GameData.Instance.dungeon!;
}
