using Quorlane.Client;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore.Data;

namespace Quorlane.TestScenes;

/// <summary>Shows the messages and questions that players can get before they enter a dungeon.</summary>
sealed class EntryScene : ClientScene
{
    public EntryScene()
    {
        Ask("terms that the party does not meet", () => JcostConditionDialog.Open(new() { Dungeon = Dungeon("D13007"), EnteringDungeon = true }));
        Ask("terms that it meets", () => JcostConditionDialog.Open(new() { Dungeon = Dungeon("D13009") }));
        Ask("keys", () => CommonDialogConfirmUnlockKey.Open(new() { NumCurrent = 5, NumAfter = 3 }));
        Ask("the rules of the tower", () => CommonDialogBabelRule.Open(confirm: true, unlock: false));
        Do("ask again", () => CommonDialogBabelRule.Open(confirm: true, unlock: false));
        Wait(0.5f);
        Tap("CheckBoxPanel/Box");
        Check("nobody asks any more", () => !CommonDialogBabelRule.IsShowAtEnterDungeon());
        Look("enough of the rules");
    }

    static dg.dungeon.DataInfo Dungeon(string code) => GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)MasterTables.Shared.Key<dg.dungeon.Index>(code));

    void Ask(string what, Action open)
    {
        Do($"show {what}", open);
        Until("it is open", () => Scenes.FindComponent<CommonDialog>() != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look(what);
        Do("close it", () => Scenes.FindComponent<CommonDialog>()!.Close(0));
        Until("it is gone", () => Scenes.FindComponent<CommonDialog>() == null);
    }
}
