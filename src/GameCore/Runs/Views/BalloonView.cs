using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the balloon that describes the being or the item on a cell, usually the one ahead of the party.</summary>
static class BalloonView
{
    /// <summary>With this flag, the client marks on the life bar of a boss at which points he begins to rage.</summary>
    const uint HasRageMarks = 1;
    /// <summary>With this flag, the client does not show the hit points of a boss, but how much damage is still needed to end his rage.</summary>
    const uint IsBossRaging = 4;

    public static KorvoHintBalloonViewParameter Of(Run run) => Of(run, Ahead(run));

    static Cell Ahead(Run run) => run.Guided.At.Step(run.Guided.Facing);

    /// <summary>Returns the balloon for a cell. It describes the being on the cell or, if there is none or only a party member, the item.</summary>
    public static KorvoHintBalloonViewParameter Of(Run run, Cell at)
    {
        var view = CreateBalloon(ButtonOf(run, at));
        if (run.VisibleNonMemberAt(at) is { } being) Describe(being, view);
        else if (run.Floor.ItemAt(at) is { IsSeen: true } item)
        {
            view.itemIndex = item.Type.Key();
            view.flag = item.Flags(run);
            view.price = item.IsGoods ? item.Price : 0;
            view.count = Short(item.Count);
            view.level = Short(item.Level);
            run.KnownNameOf(item.Type).Write(view.viewString);
        }
        return view;
    }

    /// <summary>Returns the balloon for a being while a turn is shown.</summary>
    /// <param name="hp">The hit points to show. The being itself already has those from the end of the turn.</param>
    public static KorvoHintBalloonViewParameter Of(Being being, int hp, byte button)
    {
        var view = CreateBalloon(button);
        Describe(being, view);
        // Replace the present hit points, which Describe has filled in. The caller may want to show those from earlier in the turn.
        view.nowPoint0 = Short(hp);
        return view;
    }

    static KorvoHintBalloonViewParameter CreateBalloon(byte button)
    {
        // Despite the name of this mode, the balloon can have a button: subButtonMode decides which one.
        return new() { mode = HintBalloonMode.ViewWithoutButton, subButtonMode = button };
    }

    /// <summary>
    /// Returns which button belongs to the balloon. If an item lies underfoot, the button opens the menu for this item.
    /// If no item lies underfoot, but one ahead, the button steps onto that item without picking it up.
    /// </summary>
    /// <param name="described">The cell that the balloon describes; null if the balloon only announces an item that the party has just got.</param>
    public static byte ButtonOf(Run run, Cell? described = null)
    {
        if (run.Floor.ItemAt(run.Guided.At) is { IsSeen: true }) return HintBalloonMode.ViewWithButtonByFootMode;
        // Offer to step onto the item ahead, unless the balloon is about another cell.
        bool isAboutOtherCell = described != null && described != Ahead(run);
        bool canStepOntoItem = !isAboutOtherCell && run.StepOverThing != null;
        return (byte)(canStepOntoItem ? HintBalloonMode.ViewWithRideButton : HintBalloonMode.None);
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
            // In this mode, the client shows the item that the party has just got.
            mode = HintBalloonMode.WaitView,
            itemIndex = type.Key(),
            count = Short(count),
            price = price,
            flag = run.Bag.Find(id)?.Flags(run) ?? 0,
        };
        run.KnownNameOf(type).Write(banner.viewString);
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
        // Only some bosses can rage. They have "pins": percentages of life at which a rage begins.
        bool canRage = being.Species.Pins.Length > 0;
        if (canRage) ShowRageMarks(being, view);
        if (canRage && being.BossRage is { DamageToBreak: > 0 } rage) ShowRageGauge(being, rage, view);
    }

    /// <summary>Marks on the life bar where the boss begins to rage.</summary>
    static void ShowRageMarks(Being boss, KorvoHintBalloonViewParameter view)
    {
        int[] lifePercents = boss.Species.Pins;
        view.flag = HasRageMarks;
        // odEdge contains the marks of the life bar, in hit points.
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
