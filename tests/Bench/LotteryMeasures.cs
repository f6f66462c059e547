using Quorlane.Client.Features.Gacha;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>Measures the lottery, where players draw characters and items.</summary>
static class LotteryMeasures
{
    const int Cards = 10, Prizes = 300;

    sealed class Visit : GameScene
    {
        public Visit()
        {
            Do("read the news", News.Read);
            Do("have points", () => { EntryPoints.Core.Player.Purse.Money[19] = 100_000; EntryPoints.Core.Player.Purse.MoreCharacters = 500; });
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

    /// <summary>
    /// Measures the time from the tap that starts the film until the film runs. The other column is the rest of this draw and the start of the next.
    /// </summary>
    public static (Action, Action) Answering()
    {
        _ = visit.Value;
        StartDraw();
        return (StartFilm, StartDraw);
    }

    /// <summary>Shows a frame in which ten cards fly before the film, compared with Raylib alone drawing the same quads.</summary>
    public static (Action, Action) Drawn()
    {
        _ = visit.Value;
        StartDraw();
        StartFilm();
        Measure.ShowUntil(() => Machine.resumePos_.Children.Count == Cards);
        var canvas = Machine.Object;
        while (canvas.Get<Canvas>() == null) canvas = canvas.Parent!;
        // Let hardly any time pass in each frame, so that the cards do not land during the measurement.
        return (() => Window.ShowFrame(1 / 10000f), InterfaceMeasures.PlainQuads(canvas, Scenes.FindObject("Movie")!));
    }

    /// <summary>Opens the list of prizes that are left in a large box, half of them characters. The other column is the way back from this list.</summary>
    public static (Action, Action) Guiding()
    {
        _ = visit.Value;
        EndDraw();
        var things = MasterTables.Shared.Rows<Records.dg.item.DataInfo>().ToArray();
        var people = MasterTables.Shared.Rows<Records.dg.creature.DataInfo>().ToArray();
        var lots = Enumerable.Range(0, Prizes).Select(i => i % 2 == 0
            ? new UiaCacheLotBox.LotBoxItem((uint)things[i % things.Length].Index, (int)Records.SkConst.PRESENT_TYPE.PRESENT_TYPE_ITEM, 1, 10, 10, i)
            : new((uint)people[i % people.Length].Index, (int)Records.SkConst.PRESENT_TYPE.PRESENT_TYPE_CREATURE, 1, 10, 10, i));
        var box = new object?[] { GroundGachaTop.GetTotalGachaList().Find(lottery => lottery.IsBox), new UiaCacheLotBox.CLotBox { ItemList = [.. lots] } };
        return (() =>
        {
            GroundMain.SetFrame("gacha/GachaProvisionGuide", new() { Param = box });
            HubMeasures.Arrive("GachaProvisionGuide");
        }, () =>
        {
            GroundMain.Back();
            HubMeasures.Arrive("GachaLottery2");
        });
    }

    /// <summary>Ends the last draw, then starts a new one and waits until the machine asks for a tap.</summary>
    static void StartDraw()
    {
        EndDraw();
        Measure.ShowUntil(() =>
        {
            if (ScreenLocker.IsLocked) return false;
            if (Scenes.FindComponent<CommonDialog>() is { m_objectCtrl: not null }) return true;
            Machine.multiFreeButton_.Get<AppButton>()!.Click.Invoke();
            return false;
        });
        Scenes.FindComponent<CommonDialog>()!.Close(0);
        Measure.ShowUntil(() => Machine.gachaAnimeTapToContinue.Active);
    }

    static void StartFilm()
    {
        Machine.OnAnyTap();
        Measure.ShowUntil(() => !MoviePlayer.IsMovieEnd);
    }

    static void EndDraw()
    {
        Measure.ShowUntil(() =>
        {
            Machine.OnAnyTap();
            if (Machine.skipButton_.Active) Machine.OnClickSkipButton();
            return !Machine.gachaBusy;
        });
        if (Machine.IsThumbnailMode) Machine.OnClickReturnButton();
    }
}
