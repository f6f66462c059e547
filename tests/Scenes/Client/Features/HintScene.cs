using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>The lamp explains each screen to whoever sees it for the first time.</summary>
sealed class HintScene : GameScene
{
    const string Ok = "CommonDialogStairCtrl/Content/Buttons/OkButton";

    public HintScene()
    {
        Do("read all news", News.Read);
        Do("everything else is new", () => HintManager.Instance.AllClearFlag());
        Go("menu/MapMain");
        Read("announced", "お知らせします");
        Until("the map can be used", () => !ScreenLocker.IsModaled);
        Go("menu/CharcterPartyEdit");
        Until("there is a picture with it", () => Scenes.FindComponent<HintDialog>()?.Picture.Sprite != null);
        Read("with a picture", "お知らせします");
        Go("menu/SchoolTop");
        Read("at home", "お知らせします");
        Read("said", "ねえ");
        Until("that is all", () => !ScreenLocker.IsModaled);
        Go("menu/MapMain");
        Until("nobody hears it twice", () => GroundMain.Instance!.CurrentFrame?.Name == "MapMain" && !ScreenLocker.IsModaled && Scenes.FindComponent<HintDialog>() == null);
    }

    void Go(string screen) => Do($"go to {screen}", () => GroundMain.SetFrame(screen));

    void Read(string look, string beginning)
    {
        Until($"the lamp says \"{beginning}\"", () => Scenes.FindComponent<HintDialog>()?.Get<CommonDialog>()!.m_textMainText.Text.StartsWith(beginning) == true);
        Wait(0.5f);
        Look(look);
        Tap(Ok);
    }
}
