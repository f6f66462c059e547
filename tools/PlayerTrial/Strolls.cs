using Quorlane.GameCore;
using Quorlane.GameCore.Runs;
using Quorlane.Records;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.KorvoItemMenuParameterConstant;

namespace Quorlane.PlayerTrial;

/// <summary>
/// Taps and holds in runs without a display, and follows each walk to its end. On a walk, the party must not enter a cell twice. In between, the trial uses
/// buttons and menus, which must not take time in the dungeon.
/// </summary>
sealed class Strolls(int seed)
{
    const int TapsPerRun = 300, MaxSteps = 1000;
    /// <summary>Seconds for which the game shows a turn.</summary>
    const float TurnTime = 0.2f;

    readonly Random dice = new(seed);
    readonly Core core = new();
    readonly List<Event> events = [];
    readonly Dictionary<string, int> counts = [];

    Play Play => core.Runs.Play!;
    Run Run => Play.Run;
    Being Leader => Run.Party.Leader;

    /// <returns>A line for each tap that went wrong, and then a line with the figures.</returns>
    public IEnumerable<string> Try(int taps)
    {
        int steps = 0, longest = 0;
        for (int tap = 0; tap < taps; tap++)
        {
            if (tap % TapsPerRun == 0 || Run.Ending != null) BeginRun();
            foreach (var member in Run.Party.Living.Where(member => !member.Traits.HasFlag(Traits.Undead)))
            {
                member.Heal(int.MaxValue / 2);
                member.Feed(int.MaxValue / 2);
            }
            Run.TakeEvents();
            while (Play.OpenMenu != null || Run.Question != null) Decline();
            if (Run.Ending != null) continue;
            events.Clear();
            var leader = Run.Guided;
            var start = Run.Guided.At;
            string? fault = null;
            string gesture;
            if (dice.Next(4) == 0)
            {
                int timeBefore = Run.Clock.Now;
                gesture = UseMenu();
                bool hasTimePassed = Run.Clock.Now != timeBefore || events.Exists(happened => happened is Moved or Acted or Wounded or RoundBegan);
                if (hasTimePassed) fault = "time passed";
            }
            else
            {
                gesture = UseFinger(out Action afterTurn);
                int stepsLeft = MaxSteps;
                for (; stepsLeft > 0 && GoesOn(); stepsLeft--)
                {
                    afterTurn();
                    Play.Controls.AdvanceTime(TurnTime);
                }
                Play.Controls.Touch(null);
                Play.Controls.DirectionRing = null;
                Cell[] passed = [start, .. events.OfType<Moved>().Where(step => step.Who == leader.Id).Select(step => step.To)];
                steps += passed.Length - 1;
                longest = Math.Max(longest, passed.Length - 1);
                bool isDazed = leader.Traits.HasFlag(Traits.Dazed) || events.Exists(happened => happened is Warped or Pushed or StatusEnded);
                if (stepsLeft == 0) fault = $"never ended: {string.Join(" ", passed.TakeLast(20))}, {Play.CurrentWalk?.Goal}, {string.Join(", ", events.TakeLast(5))}";
                else if (!isDazed && passed.Distinct().Count() < passed.Length) fault = $"went in circles: {string.Join(" ", passed)}";
                Play.Halt();
            }
            counts[gesture] = counts.GetValueOrDefault(gesture) + 1;
            if (fault != null)
                yield return $"tap {tap}, {gesture}: {fault}; {Run.Dungeon} {Run.Setup.Seed}, floor {Run.FloorNumber}, from {start}; "
                    + string.Join(", ", events.Take(20));
        }
        yield return $"{string.Join("; ", counts.OrderBy(count => count.Key).Select(count => $"{count.Key} {count.Value}"))}; {steps} steps, {longest} at most for one tap";
    }

    /// <summary>Lets the party take its next step. Returns false when the walk has ended.</summary>
    bool GoesOn()
    {
        if (!Play.IsUnderway) return false;
        bool hasActed = Play.Advance(core.Options.Value);
        return hasActed || Play.CurrentWalk is { IsLedByFinger: false };
    }

    void BeginRun()
    {
        var tables = GameTables.Shared;
        var dungeon = dice.GetItems([.. tables.Dungeons.Where(dungeon => dungeon.Info != "")], 1)[0];
        var heroes = dice.GetItems([.. tables.Species.Where(species => species.Class != null)], 4);
        core.Runs.Begin(new(0), Run.Begin(tables, new(dungeon, (ulong)dice.NextInt64())
        {
            FirstFloor = dice.Next(1, dungeon.Floors + 1), Money = 500,
            Party = [.. heroes.Select((species, at) => new Member(at + 1, species, dungeon.Level + 10) { IsHelper = at == 3 })],
            Bag = [.. new[] { "POTION_HEAL_1", "STONE_PEBBLE", "FOOD_RICE_1" }.Select((code, at) => new Provision(at + 10, tables.Items[code]))],
        }));
        Play.Changed = events.AddRange;
        Play.TakeNews();
    }

    /// <summary>Taps something, holds a finger on the floor, or uses the ring for directions. Returns the name of the gesture.</summary>
    /// <param name="afterTurn">Must be called after each turn, because the finger may move or be lifted.</param>
    string UseFinger(out Action afterTurn)
    {
        afterTurn = () => { };
        int choice = dice.Next(10);
        if (choice == 0)
        {
            Play.Controls.DirectionRing = (Direction)dice.Next(8);
            int turns = dice.Next(20);
            afterTurn = () =>
            {
                if (turns == 0) Play.Controls.DirectionRing = null;
                turns--;
            };
            return "ring";
        }
        if (choice < 4)
        {
            var (x, y) = (dice.Next(-3, 4), dice.Next(-4, 5));
            Touch();
            Play.Controls.CompleteLongTap();
            afterTurn = Touch;
            return "hold";

            // Sometimes touch the next cell instead, because the picture can be a little behind the party.
            void Touch() => Play.Controls.Touch(CellNear(Run.Guided.At.X + x + dice.Next(8) / 7, Run.Guided.At.Y + y));
        }
        var (what, spot) = ChooseSpot(choice);
        Play.Controls.Touch(spot);
        Play.Controls.Touch(null);
        return what;
    }

    /// <param name="choice">A random number from 4 to 9, which decides what to tap.</param>
    (string What, Spot Spot) ChooseSpot(int choice)
    {
        var beings = Run.Floor.Beings.FindAll(being => being != Run.Guided && Run.Sees(being));
        var things = Run.Floor.Items.FindAll(item => item.IsSeen);
        var knownCells = Run.Floor.Ground.Cells().Where(Run.Floor.IsKnown).ToArray();
        if (choice < 6 && beings.Count > 0)
        {
            var being = beings[dice.Next(beings.Count)];
            return (being.Side == Side.Party ? "friend" : "foe", new Spot(being.At, being.Id));
        }
        if (choice < 7 && things.Count > 0) return ("thing", things[dice.Next(things.Count)].At);
        if (choice < 9) return ("map", knownCells[dice.Next(knownCells.Length)]);
        return ("ground", CellNear(Run.Guided.At.X + dice.Next(-4, 5), Run.Guided.At.Y + dice.Next(-6, 7)));
    }

    Cell CellNear(int x, int y) => new(Math.Clamp(x, 0, Run.Floor.Ground.Width - 1), Math.Clamp(y, 0, Run.Floor.Ground.Height - 1));

    /// <summary>Uses a button or a menu, which must not take time in the dungeon. Returns its name.</summary>
    string UseMenu()
    {
        uint newLeader = (uint)dice.Next(1, 5);
        switch (dice.Next(6))
        {
            case 0:
                if (MayLead(newLeader)) Play.Lead((int)newLeader);
                return "plate";
            case 1:
                if (Run.HeldByShop == Refusal.None) Play.ToggleOrdersForAll();
                return "orders for all";
            case 2 when OpenMenu(Press.Bag):
                if (MayLead(newLeader)) Play.Answer(new KorvoItemMenuResult { method = (int)MethodIndex_LeaderChange, leaderChangeXID = newLeader });
                Play.Answer(new KorvoItemMenuResult { method = (int)MethodIndex_Cancel });
                return "plate beside the bag";
            case 3 when OpenMenu(Press.Skills):
                if (MayLead(newLeader)) Play.Answer(new KorvoSkillShotMenuResult { result = SkillShotMenuResultCode.LeaderChange, leaderChangeXID = newLeader });
                Play.Answer(new KorvoSkillShotMenuResult { result = SkillShotMenuResultCode.Cancel });
                return "plate beside the skills";
            case 4 when Run.Bag.Items.FirstOrDefault(item => item.Type.Kind == ItemKind.Potion) is { } potion && OpenMenu(Press.Bag):
                Play.Answer(new KorvoItemMenuResult { method = (int)MethodIndex_ItemUse, itemXID = (uint)potion.Id });
                while (Play.OpenMenu != null || Run.Question != null) Decline();
                return "question";
            default:
                OpenMenu(Press.Menu);
                Play.Answer(new KorvoMainMenuResult { result = MainMenuResult.NormalEnd });
                return "menu";
        }
    }

    bool MayLead(uint who) => Run.Check(new(Act.Lead, (int)who)) == Refusal.None;

    bool OpenMenu(Press press)
    {
        Play.Controls.Press = press;
        Play.Advance(core.Options.Value);
        Play.TakeMenu();
        return Play.OpenMenu != null;
    }

    /// <summary>Answers the open question with no, and closes the open menu.</summary>
    void Decline()
    {
        if (Run.Question is { Ask: Ask.Rescue }) Run.Do(new(Act.Answer, Question.No));
        else if (Run.Question != null) Play.Do(new(Act.Answer, Question.No));
        while (Play.OpenMenu != null && !CloseMenu()) { }
    }

    /// <summary>Tries the answers that close the different menus. Returns whether the open menu has accepted one of them.</summary>
    bool CloseMenu() =>
        Play.Answer(new KorvoYesNoMenuResult { status = YesNoMenuResultCode.No })
        || Play.Answer(new KorvoStatusMenuResult())
        || Play.Answer(new KorvoItemMenuResult { method = (int)MethodIndex_Cancel })
        || Play.Answer(new KorvoMainMenuResult { result = MainMenuResult.NormalEnd });
}
