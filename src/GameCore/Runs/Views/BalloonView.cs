using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Describes who or what is somewhere, most often right in front of whom the player guides. Friends hide nothing. Without a text there is no balloon.</summary>
static class BalloonView
{
    const uint Wedges = 1, Seething = 4;

    public static KorvoHintBalloonViewParameter Of(Run run) => Of(run, Ahead(run));

    static Cell Ahead(Run run) => run.Guided.At.Step(run.Guided.Facing);

    public static KorvoHintBalloonViewParameter Of(Run run, Cell at)
    {
        var view = new KorvoHintBalloonViewParameter { mode = HintBalloonMode.ViewWithoutButton, subButtonMode = ButtonOf(run, at) };
        if (run.StrangerAt(at) is { } being) Describe(being, view);
        else if (run.Floor.ItemAt(at) is { IsSeen: true } item)
        {
            (view.itemIndex, view.flag, view.price) = (item.Type.Key(), item.Flags(run), item.IsGoods ? item.Price : 0);
            (view.count, view.level) = (Short(item.Count), Short(item.Level));
            run.Guises.NameOf(item.Type).Write(view.viewString);
        }
        return view;
    }

    /// <summary>Somebody as he is seen in the middle of a turn.</summary>
    public static KorvoHintBalloonViewParameter Of(Being being, int hp, byte button)
    {
        var view = new KorvoHintBalloonViewParameter { mode = HintBalloonMode.ViewWithoutButton, subButtonMode = button };
        Describe(being, view);
        view.nowPoint0 = Short(hp);
        return view;
    }

    /// <summary>Something underfoot can be dealt with; something ahead can be stepped over.</summary>
    /// <param name="told">What the player reads of. Beside anything else the offer to step over it would be misread.</param>
    public static byte ButtonOf(Run run, Cell? told = null) => (byte)(run.Floor.ItemAt(run.Guided.At) is { IsSeen: true } ? HintBalloonMode.ViewWithButtonByFootMode
        : (told == null || told == Ahead(run)) && run.StepOverThing != null ? HintBalloonMode.ViewWithRideButton : HintBalloonMode.None);

    /// <summary>A banner for something that the party has just found or bought.</summary>
    public static KorvoHintBalloonViewParameter? Of(Run run, Event happened)
    {
        var (code, id, count, price) = happened switch
        {
            ItemTaken e => (e.Type, e.Item, e.Count, 0),
            ItemSentHome e => (e.Type, e.Item, run.Party.Haul.First(item => item.Id == e.Item).Count, 0),
            Bought e => (e.Type, e.Item, e.Count, e.Price),
            _ => ("", 0, 0, 0),
        };
        if (count == 0) return null;
        var type = run.Tables.Items[code];
        var banner = new KorvoHintBalloonViewParameter { mode = HintBalloonMode.WaitView, itemIndex = type.Key(),
            count = Short(count), price = price, flag = run.Bag.Find(id)?.Flags(run) ?? 0 };
        run.Guises.NameOf(type).Write(banner.viewString);
        return banner;
    }

    static void Describe(Being being, KorvoHintBalloonViewParameter view)
    {
        (view.creatureIndex, view.level, view.nowPoint0, view.maxPoint0) = (being.Species.Key(), Short(being.Level), Short(being.Hp),
            Short(being.MaxHp));
        being.Species.Name.Write(view.viewString);
        if (being.Statuses.Count > 0) being.Statuses[^1].Status.Name.Write(view.statusString);
        if (being.Species.Pins.Length == 0) return;
        view.flag = Wedges;
        for (int pin = 0; pin < Math.Min(being.Species.Pins.Length, view.odEdge.Length); pin++)
            view.odEdge[pin] = Short(being.MaxHp * being.Species.Pins[pin] / 100);
        if (being.Seethe is not { Gauge: > 0 } seethe) return;
        view.flag |= Seething;
        (view.nowPoint1, view.maxPoint1) = (Short(seethe.Gauge), Short(Seethe.GaugeOf(being)));
    }
}
