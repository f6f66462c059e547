using Quorlane.GameCore.Rules;
using static Quorlane.GameCore.Runs.Known;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Describes who or what is right in front of the leader. Without a text there is no balloon.</summary>
static class BalloonView
{
    const uint Marks = 1, Seething = 4;

    public static KorvoHintBalloonViewParameter Of(Run run)
    {
        var leader = run.Party.Leader;
        var ahead = leader.At.Step(leader.Facing);
        var view = new KorvoHintBalloonViewParameter { mode = HintBalloonMode.ViewWithoutButton };
        if (run.Floor.ItemAt(leader.At) is { IsSeen: true }) view.subButtonMode = HintBalloonMode.ViewWithButtonByFootMode;
        if (run.Floor.BeingAt(ahead) is { } being) Describe(being, view);
        else if (run.Floor.ItemAt(ahead) is { IsSeen: true } item)
        {
            (view.itemIndex, view.flag, view.price) = (item.Type.Key(), item.Flags(run), item.IsGoods ? item.Price : 0);
            (view.count, view.level) = (Short(item.Count), Short(item.Level));
            run.Guises.NameOf(item.Type).Write(view.viewString);
        }
        return view;
    }

    static void Describe(Being being, KorvoHintBalloonViewParameter view)
    {
        (view.creatureIndex, view.level, view.nowPoint0, view.maxPoint0) = (being.Species.Key(), Short(being.Level), Short(being.Hp), Short(being.MostHp));
        being.Species.Name.Write(view.viewString);
        if (being.Statuses.Count > 0) being.Statuses[^1].Status.Name.Write(view.statusString);
        if (being.Species.Pins.Length == 0) return;
        view.flag = Marks;
        for (int pin = 0; pin < Math.Min(being.Species.Pins.Length, view.odEdge.Length); pin++) view.odEdge[pin] = Short(being.MostHp * being.Species.Pins[pin] / 100);
        if (being.Seethe is not { Gauge: > 0 } seethe) return;
        view.flag |= Seething;
        (view.nowPoint1, view.maxPoint1) = (Short(seethe.Gauge), Short(Seethe.GaugeOf(being)));
    }
}
