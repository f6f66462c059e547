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

/// <summary>The red machine at work.</summary>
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

    /// <summary>From the tap that calls somebody to the film. Beside it, the rest of the draw and the way to the next.</summary>
    public static (Action, Action) Answering()
    {
        _ = visit.Value;
        Draw();
        return (Call, Draw);
    }

    /// <summary>The cards of ten fly before the film, beside the same quads, drawn by Raylib alone.</summary>
    public static (Action, Action) Drawn()
    {
        _ = visit.Value;
        Draw();
        Call();
        Measure.ShowUntil(() => Machine.resumePos_.Children.Count == Cards);
        var canvas = Machine.Object;
        while (canvas.Get<Canvas>() == null) canvas = canvas.Parent!;
        // Time hardly passes, so that they do not land meanwhile.
        return (() => Window.ShowFrame(1 / 10000f), InterfaceMeasures.PlainQuads(canvas, Scenes.FindObject("Movie")!));
    }

    /// <summary>What a large box has left, half of it characters. Beside it, the way back.</summary>
    public static (Action, Action) Guiding()
    {
        _ = visit.Value;
        Finish();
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

    /// <summary>Whatever the machine still does comes to its end first.</summary>
    static void Draw()
    {
        Finish();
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

    static void Call()
    {
        Machine.OnAnyTap();
        Measure.ShowUntil(() => !MoviePlayer.IsMovieEnd);
    }

    static void Finish()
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
