using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the balloon that describes the being or the item on a cell, usually the one ahead of the party.</summary>
static class BalloonView
{
    /// <summary>This flag shows marks on the life bar of a boss.</summary>
    const uint HasMarks = 1;
    /// <summary>This flag shows a second bar for a raging boss: the damage that is still needed to end his rage.</summary>
    const uint IsBossRaging = 4;

    public static KorvoHintBalloonViewParameter Of(Run run) => Of(run, Ahead(run));

    static Cell Ahead(Run run) => run.Guided.At.Step(run.Guided.Facing);

    /// <summary>Returns the balloon for a cell. A friend who stands there is ignored, so the item under him is described.</summary>
    public static KorvoHintBalloonViewParameter Of(Run run, Cell at)
    {
        var view = new KorvoHintBalloonViewParameter { mode = HintBalloonMode.ViewWithoutButton, subButtonMode = ButtonOf(run, at) };
        if (run.StrangerAt(at) is { } being) Describe(being, view);
        else if (run.Floor.ItemAt(at) is { IsSeen: true } item)
        {
            view.itemIndex = item.Type.Key();
            view.flag = item.Flags(run);
            view.price = item.IsGoods ? item.Price : 0;
            view.count = Short(item.Count);
            view.level = Short(item.Level);
            run.Guises.NameOf(item.Type).Write(view.viewString);
        }
        return view;
    }

    /// <summary>Returns the balloon for a being while a turn is shown.</summary>
    /// <param name="hp">The life to show. The being itself already has the life from the end of the turn.</param>
    public static KorvoHintBalloonViewParameter Of(Being being, int hp, byte button)
    {
        var view = new KorvoHintBalloonViewParameter { mode = HintBalloonMode.ViewWithoutButton, subButtonMode = button };
        Describe(being, view);
        view.nowPoint0 = Short(hp);
        return view;
    }

    /// <summary>Returns the balloon's button: for the item underfoot, or for walking over the item ahead without taking it.</summary>
    /// <param name="described">The cell that the balloon describes; null for a banner about a found item.</param>
    public static byte ButtonOf(Run run, Cell? described = null)
    {
        if (run.Floor.ItemAt(run.Guided.At) is { IsSeen: true }) return HintBalloonMode.ViewWithButtonByFootMode;
        bool isAboutAhead = described == null || described == Ahead(run);
        return (byte)(isAboutAhead && run.StepOverThing != null ? HintBalloonMode.ViewWithRideButton : HintBalloonMode.None);
    }

    /// <summary>Returns the banner for an item that the party has just found or bought; null for all other events.</summary>
    public static KorvoHintBalloonViewParameter? Of(Run run, Event happened)
    {
        var (code, id, count, price) = FindGain(run, happened);
        bool hasBanner = count > 0;
        if (!hasBanner) return null;
        var type = run.Tables.Items[code];
        var banner = new KorvoHintBalloonViewParameter
        {
            // In this mode, the client shows what the party has just got.
            mode = HintBalloonMode.WaitView,
            itemIndex = type.Key(),
            count = Short(count),
            price = price,
            flag = run.Bag.Find(id)?.Flags(run) ?? 0,
        };
        run.Guises.NameOf(type).Write(banner.viewString);
        return banner;
    }

    static (string Type, int Id, int Count, int Price) FindGain(Run run, Event happened) => happened switch
    {
        ItemTaken e => (e.Type, e.Item, e.Count, 0),
        ItemSentHome e => (e.Type, e.Item, run.Party.Haul.First(item => item.Id == e.Item).Count, 0),
        Bought e => (e.Type, e.Item, e.Count, e.Price),
        _ => ("", 0, 0, 0),
    };

    static void Describe(Being being, KorvoHintBalloonViewParameter view)
    {
        view.creatureIndex = being.Species.Key();
        view.level = Short(being.Level);
        view.nowPoint0 = Short(being.Hp);
        view.maxPoint0 = Short(being.MaxHp);
        being.Species.Name.Write(view.viewString);
        if (being.Statuses.Count > 0) being.Statuses[^1].Status.Name.Write(view.statusString);
        // The "pins" are marks on the life bar of a boss. At each of them he begins to rage.
        bool canRage = being.Species.Pins.Length > 0;
        if (canRage) ShowRageMarks(being, view);
        if (canRage && being.BossRage is { DamageToBreak: > 0 } rage) ShowRageGauge(being, rage, view);
    }

    /// <summary>Marks on the life bar where the boss begins to rage.</summary>
    static void ShowRageMarks(Being boss, KorvoHintBalloonViewParameter view)
    {
        int[] lifePercents = boss.Species.Pins;
        view.flag = HasMarks;
        for (int mark = 0; mark < Math.Min(lifePercents.Length, view.odEdge.Length); mark++)
            view.odEdge[mark] = Short(boss.MaxHp * lifePercents[mark] / 100);
    }

    /// <summary>Shows how much more damage ends the boss's rage.</summary>
    static void ShowRageGauge(Being boss, BossRage rage, KorvoHintBalloonViewParameter view)
    {
        view.flag |= IsBossRaging;
        view.nowPoint1 = Short(rage.DamageToBreak);
        view.maxPoint1 = Short(BossRage.FullGaugeOf(boss));
    }
}
