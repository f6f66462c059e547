using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>All that the display shows while the party walks. Each member keeps the place that it entered with.</summary>
static class PanelView
{
    const int Dying = 1, Unwell = 2;

    /// <param name="errand">What automatic play is about.</param>
    /// <param name="surprise">Something that interrupts it, see <see cref="Comments"/>.</param>
    public static KorvoMainPanelViewData Of(Run run, Errand errand = Errand.None, int surprise = 0, Extras? extras = null)
    {
        extras ??= new();
        var (x0, y0, x1, y1) = Explored(run.Floor);
        var view = new KorvoMainPanelViewData
        {
            dungeon = (int)run.Dungeon.Key(), floor = Short(run.FloorNumber), maxfloor = Short(run.Dungeon.Floors),
                rescueFloor = Short(run.Setup.RescueFloor),
            seed = (uint)run.Setup.Seed, seed2 = (uint)(run.Setup.Seed >> 32), bossFlag = Flag(run.Floor.HasBoss),
            vellin = run.Party.Money, itemBagCount = Short(run.Bag.Items.Count), itemBagUsefulSize = Short(run.Bag.Size),
            warehouseCapsuleCount = PranksLeft(run), focusXID = (uint)run.Actor.Id,
            dungeonMapTotalRectX0 = x0, dungeonMapTotalRectY0 = y0, dungeonMapTotalRectX1 = x1, dungeonMapTotalRectY1 = y1,
            currentFaceIndex = (byte)Place(run, run.Guided), turnInputLeaderFlag = Flag(run.Actor == run.Party.Leader),
            leaderChangeEnableMode = (byte)LeaderChange(run), scrambleMoveEnableMode = (byte)CommandAll(run),
            bazookaMode = Comments.Of(run, errand), interruptBazookaMode = surprise,
        };
        run.Dungeon.Code.Write(view.dungeonSymbol);
        foreach (var (place, item) in extras.Items.Split(' ', StringSplitOptions.RemoveEmptyEntries).Index())
            view.boostItemIndex[place] = run.Tables.Items[item].Key();
        for (int place = 0; place < run.Party.Members.Count; place++) Show(run, run.Party.Members[place], view, place);
        if (run.Party.AllTakeOrders) ShowTurns(run, view);
        ShowScore(run, view, extras.EventPoints);
        return view;
    }

    static void Show(Run run, Being member, KorvoMainPanelViewData view, int place)
    {
        (view.XID[place], view.index[place], view.key[place]) = ((uint)member.Id, member.Species.Key(), (short)place);
        (view.hp[place], view.maxhp[place], view.sp[place]) = (Short(member.Hp), Short(member.MaxHp), Short(member.Sp));
        (view.belly[place], view.maxbelly[place]) = (Short(member.Belly), Being.MaxBelly);
        (view.level[place], view.exp[place]) = (Short(member.Level), member.Experience);
        (view.coordx[place], view.coordy[place], view.direction[place]) = (Short(member.At.X), Short(member.At.Y), (byte)(-(int)member.Facing & 7));
        char[][,] names = [view.name0, view.name1, view.name2, view.kana0, view.kana1, view.kana2];
        foreach (var (part, text) in names.Zip(ClientKeys.NamesOf(member.Species.Key()))) text.Write(part, place);
        view.sukettoFlag[place] = Flag(run.Party.IsHelper(member));
        view.leaderMode[place] = Flag(member != run.Guided && run.Party.CanLead(member));
        view.skillShotFlag[place] = Flag(member.IsAlive && !member.Bans.HasFlag(Bans.Skill)
            && member.ChosenSkills.Any(skill => skill.Cost <= member.Sp));
        if (!member.IsAlive) return;
        bool isUnwell = member.Statuses.Any(borne => borne.Status.Sort is StatusSort.Bad or StatusSort.Weak);
        view.pinchFlag[place] = (byte)((member.IsInDanger(member.Hp) || member.Belly == 0 ? Dying : 0) | (isUnwell ? Unwell : 0));
    }

    /// <summary>In the tower the score so far, in events the points that a clear would bring by now. Rescuers are there for other thanks.</summary>
    static void ShowScore(Run run, KorvoMainPanelViewData view, int eventPointRate)
    {
        if (run.Setup.RescueFloor == 0 && EventReward.For(run, new Score(run, Outcome.Clear).Stars, eventPointRate) is { } reward) (view.eventPointEnableFlag, view.eventPoint) = (1, reward.Points);
        if (!run.Dungeon.IsTower()) return;
        var score = new Score(run, run.Ending ?? Outcome.None);
        (view.babelScoreEnableFlag, view.babelScore) = (1, score.Sum);
        foreach (var (at, part) in score.Parts.Index()) view.babelScoreParameter[at] = part;
    }

    /// <summary>Who acts next, as far as the party sees it.</summary>
    static void ShowTurns(Run run, KorvoMainPanelViewData view)
    {
        int count = 0;
        foreach (var being in run.Clock.Forecast(run.Floor, KorvoMainPanelViewData.TPL))
            if (run.Sees(being))
                (view.turnPanelXID[count], view.turnPanelData[count++]) = ((uint)being.Id, being.Species.Key());
    }

    static int LeaderChange(Run run) => run.Party.AllTakeOrders ? LeaderChangeEnableMode.ScrambleMove : run.HeldByShop switch
    {
        Refusal.Owing => LeaderChangeEnableMode.DisableForPayment,
        Refusal.Hunted => LeaderChangeEnableMode.DisableForDorobou,
        // Who may lead is told of each member. Of the others the player can still hear more.
        _ => LeaderChangeEnableMode.Enable,
    };

    static int CommandAll(Run run) => run.HeldByShop switch
    {
        Refusal.Owing => ScrambleMoveEnableMode.DisableForPayment,
        Refusal.Hunted => ScrambleMoveEnableMode.DisableForDorobou,
        // Whoever gives all orders can end that, also when only one is left to take them.
        _ => run.Party.AllTakeOrders || HasChoice(run) ? ScrambleMoveEnableMode.Enable : ScrambleMoveEnableMode.Disable,
    };

    static bool HasChoice(Run run) => run.Party.Members.Count(run.Party.CanLead) > 1;

    /// <summary>How often the party can still lay traps. The client tells it beside the scroll for that.</summary>
    static byte PranksLeft(Run run) =>
        (byte)run.Bag.Items.Append(run.Floor.ItemAt(run.Actor.At)).Count(item => item?.Type.Key() == Const.ItemIndex.SCROLL_TRAP_CREATE);

    static int Place(Run run, Being member) => run.Party.Members.TakeWhile(other => other != member).Count();

    /// <summary>The part of the floor that the party has seen.</summary>
    static (short X0, short Y0, short X1, short Y1) Explored(Floor floor)
    {
        int x0 = floor.Ground.Width, y0 = floor.Ground.Height, x1 = 0, y1 = 0;
        for (int y = 0; y < floor.Ground.Height; y++)
            for (int x = 0; x < floor.Ground.Width; x++)
                if (floor.IsKnown(new(x, y))) (x0, y0, x1, y1) = (Math.Min(x0, x), Math.Min(y0, y), Math.Max(x1, x), Math.Max(y1, y));
        return ((short)x0, (short)y0, (short)x1, (short)y1);
    }

    static byte Flag(bool value) => (byte)(value ? 1 : 0);
}
