using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>The lamp explains a screen, once.</summary>
sealed class HintScene : ClientScene
{
    const string Card = "CommonDialogStairCtrl/", Ok = Card + "Content/Buttons/OkButton";

    Routine explained = null!;

    protected override void Open()
    {
        base.Open();
        HintManager.CreateInstance();
    }

    public HintScene()
    {
        Come("HOME_START");
        Until("the lamp speaks", () => Words.StartsWith("お知らせします"));
        Wait(0.5f);
        Look("announced");
        Tap(Ok);
        Until("it has something else to say", () => Words.StartsWith("ねえ"));
        Wait(0.5f);
        Look("said");
        Tap(Ok);
        Until("that is all", () => explained.IsDone && !ScreenLocker.IsModaled);
        Come("HOME_START");
        Wait(0.2f);
        Check("nobody hears it twice", () => explained.IsDone && !ScreenLocker.IsModaled);
        Come("WORLD_MAP_DUNGEON_ENTER_START");
        Until("there is a picture with it", () => Scenes.FindComponent<HintDialog>()?.Picture.Sprite != null);
        Wait(0.5f);
        Look("with a picture");
    }

    static string Words => Scenes.FindComponent<HintDialog>()?.Get<CommonDialog>()?.m_textMainText.Text ?? "";

    void Come(string trigger) => Do($"come to {trigger}", () => { explained = HintManager.Instance.CheckAndExecuteDialogFromTrigger(trigger); });
}
