using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Forming parties, and the lists of characters from which they are chosen.</summary>
sealed class PartyScene : GameScene
{
    public PartyScene()
    {
        Do("read all news", News.Read);
        Do("form parties", () => GroundMain.SetFrame("menu/CharcterPartyEdit"));
        Arrive("CharcterPartyEdit");
        Look("a party");
        Do("offer changes of members", () => Screen.OnClickTogeterOrganization());
        Wait(0.6f);
        Look("all members at once");
        Do("take everybody out", () => Scenes.FindComponent<DialogPartyBulkEdit>()!.Choose(DialogPartyBulkEdit.RemoveMembers));
        Until("it is kept", () => ScreenLocker.IsOpenCommonDialog);
        Check("nobody is left", () => GameData.Instance.GetPartyUnitCurrent()!.GetMenberCount() == 0);
        Do("close the notice", Player.PressBack);
        Wait(0.6f);
        Look("nobody");
        Do("choose somebody", () => Screen.OnOpenCharcterSelect(0));
        Arrive("CharcterSelectBaseBorad");
        Look("who shall it be");
        Tap("CharcterSelectBaseBorad/Column/Ground/Scroll/Content/Tile/CharacterThumbnail");
        Wait(0.3f);
        Look("this one");
        Tap("CharcterSelectBaseBorad/Column/Chosen/Excute");
        Arrive("CharcterPartyEdit");
        Check("one has come", () => GameData.Instance.GetPartyUnitCurrent()!.GetMenberCount() == 1);
        Do("offer changes of equipment", () => Screen.OnClickTogeterEquipment());
        Wait(0.6f);
        Look("all equipment at once");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        Do("leave it to the game", () => Screen.OnClockAllOmakaseSet());
        Wait(0.6f);
        Do("agree", () => Scenes.FindComponent<CommonDialog>()!.Close(0));
        Wait(0.6f);
        Until("it is kept", () => ScreenLocker.IsOpenCommonDialog);
        Do("close the notice", Player.PressBack);
        Wait(0.6f);
        Look("the strongest");
        Do("see all characters", () => GroundMain.Instance!.OnOpenCharcterSelectNormalMode());
        Arrive("CharcterSelectBaseBorad");
        Look("all characters");
        Tap("CharcterSelectBaseBorad/Column/Footer/Mode");
        Wait(0.4f);
        Look("parting");
    }

    static GroundCharcterPartyEdit Screen => Scenes.FindComponent<GroundCharcterPartyEdit>()!;

    void Arrive(string screen)
    {
        Until("it is there", () => GroundMain.Instance!.CurrentFrame!.Name == screen && !ScreenLocker.IsLockedOrModal);
        Wait(0.7f);
    }
}
