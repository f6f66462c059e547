using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the main panel, which shows the party, the floor and the score. Members keep the order in which they entered.</summary>
static class PanelView
{
    /// <summary>A flag in a member's warning marks: he has little life left, or an empty stomach.</summary>
    const int DyingMark = 1;
    /// <summary>A flag in a member's warning marks: he has a harmful status.</summary>
    const int UnwellMark = 2;

    /// <param name="errand">What automatic play is doing, because the mascot comments on it.</param>
    /// <param name="surpriseComment">The mascot's comment on a surprising event, which interrupts the usual ones; 0 for none.</param>
    public static KorvoMainPanelViewData Of(Run run, Errand errand = Errand.None, int surpriseComment = 0, Extras? extras = null)
    {
        extras ??= new();
        var view = new KorvoMainPanelViewData
        {
            dungeon = (int)run.Dungeon.Key(),
            floor = Short(run.FloorNumber),
            maxfloor = Short(run.Dungeon.Floors),
            rescueFloor = Short(run.Setup.RescueFloor),
            seed = (uint)run.Setup.Seed,
            seed2 = (uint)(run.Setup.Seed >> 32),
            bossFlag = Flag(run.Floor.HasBoss),
            // "Vellin" is money.
            vellin = run.Party.Money,
            itemBagCount = Short(run.Bag.Items.Count),
            itemBagUsefulSize = Short(run.Bag.Size),
            // Despite its name, the field is for the number of scrolls that lay traps.
            warehouseCapsuleCount = TrapScrolls(run),
            focusXID = (uint)run.Actor.Id,
            // "Bazooka" is the client's word for the mascot, who comments on what automatic play is doing, and on surprising events.
            bazookaMode = Comments.Of(run, errand),
            interruptBazookaMode = surpriseComment,
        };
        run.Dungeon.Code.Write(view.dungeonSymbol);
        ShowExploredArea(run.Floor, view);
        ShowWhoIsControlled(run, view);
        ShowBoostItems(run, extras.Items, view);
        for (int place = 0; place < run.Party.Members.Count; place++) ShowMember(run, run.Party.Members[place], view, place);
        if (run.Party.AllTakeOrders) ShowTurns(run, view);
        ShowScore(run, view, extras.EventPointRate);
        return view;
    }

    /// <param name="codes">The codes of the boost items, with spaces between them.</param>
    static void ShowBoostItems(Run run, string codes, KorvoMainPanelViewData view)
    {
        string[] boostItems = codes.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        foreach (var (place, item) in boostItems.Index()) view.boostItemIndex[place] = run.Tables.Items[item].Key();
    }

    static void ShowExploredArea(Floor floor, KorvoMainPanelViewData view)
    {
        var (minX, minY, maxX, maxY) = Explored(floor);
        view.dungeonMapTotalRectX0 = minX;
        view.dungeonMapTotalRectY0 = minY;
        view.dungeonMapTotalRectX1 = maxX;
        view.dungeonMapTotalRectY1 = maxY;
    }

    /// <summary>Shows which member the player controls, and whether he can choose another leader or command all members.</summary>
    static void ShowWhoIsControlled(Run run, KorvoMainPanelViewData view)
    {
        // The leader or, if the player commands all members, the one whose turn it is.
        var controlledMember = run.Guided;
        view.currentFaceIndex = (byte)PlaceInParty(run, controlledMember);
        view.turnInputLeaderFlag = Flag(run.Actor == run.Party.Leader);
        view.leaderChangeEnableMode = (byte)LeaderChangeMode(run);
        // "Scramble move" means that the player commands all members.
        view.scrambleMoveEnableMode = (byte)CommandAllMode(run);
    }

    static void ShowMember(Run run, Being member, KorvoMainPanelViewData view, int place)
    {
        view.XID[place] = (uint)member.Id;
        view.index[place] = member.Species.Key();
        view.key[place] = (short)place;
        view.hp[place] = Short(member.Hp);
        view.maxhp[place] = Short(member.MaxHp);
        view.sp[place] = Short(member.Sp);
        view.belly[place] = Short(member.Belly);
        view.maxbelly[place] = Being.MaxBelly;
        view.level[place] = Short(member.Level);
        view.exp[place] = member.Experience;
        view.coordx[place] = Short(member.At.X);
        view.coordy[place] = Short(member.At.Y);
        view.direction[place] = ClientDirection(member.Facing);
        char[][,] nameFields = [view.name0, view.name1, view.name2, view.kana0, view.kana1, view.kana2];
        foreach (var (field, name) in nameFields.Zip(ClientKeys.NamesOf(member.Species.Key()))) name.Write(field, place);
        // "Suketto" means helper.
        view.sukettoFlag[place] = Flag(run.Party.IsHelper(member));
        // Tells whether the player can make this member the leader. Guided is the member that he controls already.
        view.leaderMode[place] = Flag(member != run.Guided && run.Party.CanLead(member));
        view.skillShotFlag[place] = Flag(CanUseSkill(member));
        if (member.IsAlive) ShowTrouble(member, view, place);
    }

    static void ShowTrouble(Being member, KorvoMainPanelViewData view, int place)
    {
        bool isDying = member.IsInDanger(member.Hp) || member.Belly == 0;
        bool isUnwell = member.Statuses.Any(borne => borne.Status.Sort is StatusSort.Bad or StatusSort.Weak);
        // "Pinch" means that the member is in trouble.
        view.pinchFlag[place] = (byte)((isDying ? DyingMark : 0) | (isUnwell ? UnwellMark : 0));
    }

    static bool CanUseSkill(Being member) => member.IsAlive && !member.Bans.HasFlag(Bans.Skill) && member.ChosenSkills.Any(skill => skill.Cost <= member.Sp);

    /// <summary>Returns the client's number for a direction. The client counts counterclockwise, and the rules clockwise.</summary>
    static byte ClientDirection(Direction direction) => (byte)(-(int)direction & 7);

    /// <summary>Shows the score of a tower, and the event points that the party would get if it completed the dungeon now.</summary>
    static void ShowScore(Run run, KorvoMainPanelViewData view, int eventPointRate)
    {
        bool isRescue = run.Setup.RescueFloor > 0;
        if (!isRescue && EventReward.ForStars(run, StarsIfCompletedNow(run), eventPointRate) is { } reward)
        {
            view.eventPointEnableFlag = 1;
            view.eventPoint = reward.Points;
        }
        if (!run.Dungeon.IsTower()) return;
        var score = new Score(run, run.Ending ?? Outcome.None);
        // "Babel" is the client's word for the tower.
        view.babelScoreEnableFlag = 1;
        view.babelScore = score.Sum;
        foreach (var (at, part) in score.Parts.Index()) view.babelScoreParameter[at] = part;
    }

    static int StarsIfCompletedNow(Run run) => new Score(run, Outcome.Clear).Stars;

    /// <summary>Shows which beings act next, in their order. Beings that the party does not see are left out.</summary>
    static void ShowTurns(Run run, KorvoMainPanelViewData view)
    {
        int count = 0;
        // TPL is the number of turns for which the record has room.
        foreach (var being in run.Clock.Forecast(run.Floor, KorvoMainPanelViewData.TPL))
            if (run.Sees(being))
            {
                view.turnPanelXID[count] = (uint)being.Id;
                view.turnPanelData[count] = being.Species.Key();
                count++;
            }
    }

    static int LeaderChangeMode(Run run) => run.Party.AllTakeOrders ? LeaderChangeEnableMode.ScrambleMove : run.HeldByShop switch
    {
        Refusal.Owing => LeaderChangeEnableMode.DisableForPayment,
        Refusal.Hunted => LeaderChangeEnableMode.DisableForDorobou,
        // The button stays enabled even if no other member can lead. The marks of the members show who can.
        _ => LeaderChangeEnableMode.Enable,
    };

    static int CommandAllMode(Run run) => run.HeldByShop switch
    {
        Refusal.Owing => ScrambleMoveEnableMode.DisableForPayment,
        Refusal.Hunted => ScrambleMoveEnableMode.DisableForDorobou,
        // "Scramble move" means that the player commands all members. He can always switch it off.
        _ => run.Party.AllTakeOrders || HasChoice(run) ? ScrambleMoveEnableMode.Enable : ScrambleMoveEnableMode.Disable,
    };

    static bool HasChoice(Run run) => run.Party.Members.Count(run.Party.CanLead) > 1;

    /// <summary>Counts the trap-laying scrolls in the bag and underfoot.</summary>
    static byte TrapScrolls(Run run) =>
        (byte)run.Bag.Items.Append(run.Floor.ItemAt(run.Actor.At)).Count(item => item?.Type.Key() == Const.ItemIndex.SCROLL_TRAP_CREATE);

    static int PlaceInParty(Run run, Being member) => run.Party.Members.TakeWhile(other => other != member).Count();

    /// <summary>Returns the corners of the smallest rectangle around all cells that the party has seen.</summary>
    static (short MinX, short MinY, short MaxX, short MaxY) Explored(Floor floor)
    {
        int minX = floor.Ground.Width, minY = floor.Ground.Height;
        int maxX = 0, maxY = 0;
        for (int y = 0; y < floor.Ground.Height; y++)
            for (int x = 0; x < floor.Ground.Width; x++)
                if (floor.IsKnown(new(x, y)))
                {
                    minX = Math.Min(minX, x);
                    minY = Math.Min(minY, y);
                    maxX = Math.Max(maxX, x);
                    maxY = Math.Max(maxY, y);
                }
        return ((short)minX, (short)minY, (short)maxX, (short)maxY);
    }

    static byte Flag(bool value) => (byte)(value ? 1 : 0);
}
