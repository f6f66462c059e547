using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>The screen with all that is not play, and the question on the way to the title.</summary>
sealed class OtherTopScene : ClientScene
{
    public OtherTopScene()
    {
        Wait(0.6f);
        Look("all ways");
        Tap("Config");
        Until("the settings are open", () => ScreenLocker.IsModaled);
        Do("close them", Player.PressBack);
        Until("they have gone", () => !ScreenLocker.IsLockedOrModal);
        Tap("Title");
        Until("it asks", () => ScreenLocker.IsOpenCommonDialog);
        Wait(0.5f);
    }

    protected override void Open()
    {
        base.Open();
        Layouts.Create("hub/Background", Canvas)!.Get<GroundMainBackground>()!.SetOpt(new());
        var option = new FrameOption();
        Layouts.Create("menu/OtherTop", Canvas)!.Get<GroundOtherTop>()!.OnStartFrame(option);
        var header = Layouts.Create("hub/Header", Canvas)!.Get<GroundMainHeader>()!;
        header.SetType(option);
        header.SetCaption(option.Caption, option.Subcaption);
    }
}
