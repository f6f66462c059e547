using Quorlane.Client.Features.Gacha;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>The red machine at work.</summary>
static class LotteryMeasures
{
    const int Cards = 10;

    sealed class Visit : GameScene
    {
        public Visit()
        {
            Do("read the news", News.Read);
            Do("have points", () => (EntryPoints.Core.Player.Purse.Money[19], EntryPoints.Core.Player.Purse.MoreCharacters) = (100_000, 500));
            Do("go to the machine", () => GroundMain.SetFrame("Gacha/GachaLottery2?gachaId=1"));
            Until("it is ready", () => GroundMain.Instance!.CurrentFrame!.Name == "GachaLottery2" && !ScreenLocker.IsLocked && !Machine.gachaBusy);
        }
    }

    static readonly Lazy<bool> visit = new(() =>
    {
        ScenePlayer.Play(new Visit());
        return true;
    });

    static GroundGachaLottery2 Machine => Scenes.FindComponent<GroundGachaLottery2>()!;

    /// <summary>From the tap that calls somebody to the film. Beside it, the rest of the draw and the way to the next.</summary>
    public static (Action, Action) Answering()
    {
        _ = visit.Value;
        Draw();
        return (Call, () =>
        {
            Finish();
            Draw();
        });
    }

    /// <summary>The cards of ten fly before the film, beside the same quads, drawn by Raylib alone.</summary>
    public static (Action, Action) Drawn()
    {
        _ = visit.Value;
        Finish();
        Draw();
        Call();
        FramesUntil(() => Machine.resumePos_.Children.Count == Cards);
        var canvas = Machine.Object;
        while (canvas.Get<Canvas>() == null) canvas = canvas.Parent!;
        // Time hardly passes, so that they do not land meanwhile.
        return (() => Window.ShowFrame(1 / 10000f), InterfaceMeasures.PlainQuads(canvas, Scenes.FindObject("Movie")!));
    }

    static void Draw()
    {
        // The machine may still be tidying up after the draw before.
        FramesUntil(() =>
        {
            if (ScreenLocker.IsLocked) return false;
            if (Scenes.FindComponent<CommonDialog>() is { m_objectCtrl: not null }) return true;
            Machine.multiFreeButton_.Get<AppButton>()!.Click.Invoke();
            return false;
        });
        Scenes.FindComponent<CommonDialog>()!.Close(0);
        FramesUntil(() => Machine.gachaAnimeTapToContinue.Active);
    }

    static void Call()
    {
        Machine.OnAnyTap();
        FramesUntil(() => !MoviePlayer.IsMovieEnd);
    }

    static void Finish()
    {
        FramesUntil(() =>
        {
            Machine.OnAnyTap();
            if (Machine.skipButton_.Active) Machine.OnClickSkipButton();
            return !Machine.gachaBusy;
        });
        if (Machine.IsThumbnailMode) Machine.OnClickReturnButton();
    }

    static void FramesUntil(Func<bool> holds)
    {
        const int Most = 60 * 60;
        for (int i = 0; i == 0 || !holds(); i++)
        {
            if (i > Most) throw new TimeoutException("The machine does not go on.");
            Window.ShowFrame(1 / 60f);
        }
    }
}
