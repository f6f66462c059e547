using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

// This part of the class moves the party after a tap, or while it follows a finger.
partial class Play
{
    readonly Scout pathFinder;
    readonly Lookout stopFinder;
    /// <summary>The last walk on which the party followed a finger. If the party stops and the finger stays down, this walk can go on.</summary>
    FingerWalk? fingerWalk;

    /// <summary>The current walk, either to a tapped place or after the player's finger. Null while the party is not walking.</summary>
    public Walk? CurrentWalk { get; private set; }
    /// <summary>Whether the party is walking, or the player uses a control.</summary>
    public bool IsUnderway => CurrentWalk != null || Controls.IsInUse;

    /// <summary>Handles a tap on the floor: begins a walk, ends the present one, or opens the menu for the item underfoot.</summary>
    void HandleTap(Spot spot)
    {
        var goal = FindTappedCell(spot);
        bool onlyEndsWalk = IsCallToStop(spot) || IsEndOfFingerWalk(goal);
        CurrentWalk = null;
        if (onlyEndsWalk) return;
        bool isItemUnderfoot = goal == Run.Actor.At && Run.Floor.ItemAt(Run.Actor.At) is { IsSeen: true };
        // For an item underfoot, act as if the player had pressed the button that opens its menu.
        if (isItemUnderfoot) Controls.Press = Press.Underfoot;
        else if (goal is { } cell && MayGoTo(cell)) CurrentWalk = WalkTo(cell, spot.WasTappedOnMap);
        else Controls.ShowCannotGoMark();
        // The player has tapped in spite of the foes in sight, so do not stop the party for seeing them again. On a chase, include awake foes off the screen.
        stopFinder.IgnoreFoesInSight(evenOffScreen: CurrentWalk is Chase);
    }

    /// <summary>Returns the cell that the player means. A tap on the walker's figure usually means the hidden cell behind him.</summary>
    Cell? FindTappedCell(Spot spot)
    {
        // The walker's figure covers a cell. A tap on the figure means this cell, but if the party has already passed it, the tap means the walker.
        bool meansWalker = spot.MeansControlledMember && CurrentWalk?.HasPassed(spot.At) == true;
        return meansWalker ? Run.Actor.At : CellMeantBy(spot);
    }

    /// <summary>Returns whether the player taps the walker to stop him on his way.</summary>
    bool IsCallToStop(Spot spot) => spot.MeansControlledMember && CurrentWalk is { HasArrived: false };

    Walk WalkTo(Cell cell, bool wasTappedOnMap) =>
        Run.VisibleNonMemberAt(cell) is { } being ? new Chase(Run, pathFinder, being) : new Walk(Run, pathFinder, cell, wasTappedOnMap);

    /// <summary>Returns whether this tap only ends a walk on which the party has followed the finger, and begins no new one.</summary>
    bool IsEndOfFingerWalk(Cell? goal)
    {
        if (CurrentWalk is not FingerWalk walk) return false;
        return goal == Run.Actor.At || walk.IsForOtherMember;
    }

    bool MayGoTo(Cell place) => place != Run.Actor.At && !IsOnlyWater(place) && Controls.Lesson.AllowsWalkTo(Run, place);

    /// <summary>Returns the cell that the player has just marked with a first tap; null if there is none.</summary>
    public Cell? TakeMarkedCell()
    {
        // With the option for two taps, the first tap only marks a cell, and the second one sends the party there.
        if (Controls.TakeMarkedSpot() is not { } markedSpot) return null;
        if (OpenMenu?.Kind == CommandMsg.SkillShotMenu)
        {
            // Accept the first tap at once. Only a tap that sends the party somewhere needs a second one, and this tap aims the selected skill.
            Controls.AcceptTap(markedSpot);
            return null;
        }
        var markedCell = CellMeantBy(markedSpot);
        StopWalkUnlessTo(markedSpot, markedCell);
        return markedCell;
    }

    /// <summary>Stops a walk to a tapped place if the player has now marked another place with a first tap.</summary>
    void StopWalkUnlessTo(Spot marked, Cell? markedCell)
    {
        bool isWalkingToTap = CurrentWalk is { IsLedByFinger: false };
        if (isWalkingToTap && !LeadsTo(CurrentWalk!, marked, markedCell)) Halt();
    }

    /// <summary>Returns whether a walk already leads to the marked cell or being. Beings are compared by ID, because they may have moved.</summary>
    static bool LeadsTo(Walk walk, Spot marked, Cell? markedCell) => walk.Goal == markedCell || walk.Prey?.Id == marked.BeingId;

    /// <summary>Returns the next command of the walk that is in progress; null if there is none, or if the party waits.</summary>
    Command? ContinueWalk()
    {
        ChangeWalkAsPlayerWants();
        if (CurrentWalk is not { } walk) return null;
        // Ask this before NextCommand, after which the walk is no longer new.
        bool isFirstCommand = walk.IsNew;
        var command = walk.NextCommand() is { } next ? TurnIfBlocked(next) : null;
        UpdateCannotGoMark(walk, command, isFirstCommand);
        if (!GoesOnAfter(command, walk)) EndWalk(walk);
        return command;
    }

    /// <summary>Begins, replaces or ends the walk if the player has tapped, or if the party must follow his finger to a new place.</summary>
    void ChangeWalkAsPlayerWants()
    {
        // Show this mark as long as the party ignores the finger: until the finger moves or comes down anew.
        if (Controls.Finger.IsHalted) Controls.ShowCannotGoMark();
        if (Controls.TakeTap() is { } spot) HandleTap(spot);
        else if (Controls.Finger.TakeNewTarget()) FollowFinger();
    }

    /// <summary>Shows the "cannot go there" mark if the walk finds no way, and hides it as soon as the walk returns a command.</summary>
    void UpdateCannotGoMark(Walk walk, Command? command, bool isFirstCommand)
    {
        bool leadsNowhere = walk.IsLedByFinger ? walk.IsStuck : isFirstCommand;
        if (command != null) Controls.HideCannotGoMark();
        else if (leadsNowhere) Controls.ShowCannotGoMark();
    }

    /// <summary>
    /// Returns whether the walk goes on after this command. If the command is null, only a walk that follows the finger can go on:
    /// the party then waits until the finger moves.
    /// </summary>
    static bool GoesOnAfter(Command? command, Walk walk)
    {
        if (command is { Act: Act.Step or Act.Tread or Act.Wait }) return true;
        return walk.IsLedByFinger && walk.StopReason == null;
    }

    /// <summary>If the finger has stayed down since the party stopped, continues the party's last walk. Otherwise begins a new one.</summary>
    void FollowFinger()
    {
        bool isResumed = Controls.Finger.HasPartyStopped && fingerWalk is { IsForOtherMember: false };
        fingerWalk = isResumed ? fingerWalk!.Resume() : new(Run, pathFinder, stopFinder, Controls.Finger);
        CurrentWalk = fingerWalk;
    }

    void EndWalk(Walk walk)
    {
        if (walk.StopReason?.Line is { } line) Say(line);
        // The walk is over, so the finger must not lead the next member either. Otherwise he would follow it as soon as it moves.
        if (walk.StopReason != null || Controls.Finger.LeadsTo != null) Halt(walk.StopReason);
        CurrentWalk = null;
    }

    /// <summary>Returns the command if it is possible, or else a turn in its direction; null if the actor already looks there.</summary>
    Command? TurnIfBlocked(Command command)
    {
        var refusal = Run.Check(command);
        if (refusal == Refusal.None) return command;
        if (refusal == Refusal.Forbidden) ExplainBanOncePerTurn(command.ForbiddenBy);
        return command.Facing is { } direction && direction != Run.Actor.Facing ? new(Act.Face, Facing: direction) : null;
    }

    /// <summary>
    /// Returns whether a tapped cell has only water that the party cannot enter. Such a tap is refused.
    /// Otherwise, the party would walk around the water to the far side.
    /// </summary>
    bool IsOnlyWater(Cell place)
    {
        var floor = Run.Floor;
        if (floor.Ground[place] != Tile.Water || !floor.IsKnown(place) || floor.CanStand(Run.Actor, place)) return false;
        // A tap on water beside the party is not refused. The party then turns towards the water.
        bool isBesideParty = Run.Actor.At.StepsTo(place) <= 1;
        return !isBesideParty && floor.BeingAt(place) == null && floor.ItemAt(place) == null;
    }

    /// <summary>Returns what a finger on a cell points at. On the screen, a being that has just fallen may still stand on the cell.</summary>
    /// <param name="shownBeingId">The ID of the being that the player sees on the cell; 0 for none.</param>
    public Spot SpotAt(Cell cell, int shownBeingId)
    {
        bool isBeingGone = shownBeingId != 0 && FindVisible(shownBeingId) == null;
        if (!isBeingGone) return new(cell, shownBeingId);
        if (Run.FoeAt(cell) is { } foe) return new(cell, foe.Id);
        bool hasDroppedItem = Run.Floor.ItemAt(cell) is { IsSeen: true, Type.IsCarried: true };
        return hasDroppedItem ? new(cell) : new(cell, shownBeingId);
    }

    /// <summary>Returns the cell of a spot. For a being, returns its present cell, or null if it is gone.</summary>
    public Cell? PlaceOf(Spot spot) => spot.BeingId == 0 ? spot.At : FindVisible(spot.BeingId)?.At;

    /// <summary>Returns the cell to which a tap leads. A tap on a friend means the cell on which he stands.</summary>
    public Cell? CellMeantBy(Spot spot)
    {
        bool isOnFriend = Run.Party.Find(spot.BeingId) != null && spot.At != Run.Actor.At;
        return isOnFriend ? spot.At : PlaceOf(spot);
    }

    /// <summary>Returns the friend who blocks the only way to a foe because he fights there; null if the party can reach the foe.</summary>
    public Being? FindFriendInFrontOf(int foe)
    {
        if (FindVisible(foe) is not { Side: Side.Monsters } being || pathFinder.CanStrike(Run.Actor, being)) return null;
        var route = pathFinder.FindRouteToOrNear(being.At, new HashSet<Cell> { Run.Actor.At });
        return route?.Cells.Where(pathFinder.HasFightingFriend).Select(Run.Floor.BeingAt).FirstOrDefault();
    }

    /// <summary>Returns the being with this ID, if it is a member of the party or the party sees it; null otherwise.</summary>
    public Being? FindVisible(int who) => Run.Party.Find(who) ?? Run.Floor.Beings.Find(being => being.Id == who && Run.Sees(being));

    /// <summary>Remembers that the player has just been shown a foe, so that the party does not stop when it sees him.</summary>
    public void MarkSeen(int foe) => stopFinder.MarkSeen(foe);

    /// <summary>Ends the walk, and forgets taps and presses that would move the party.</summary>
    /// <param name="stop">
    /// The reason for the stop. It decides whether the party follows the finger again if the finger stays down; with null, the party does not.
    /// </param>
    public void Halt(Stop? stop = null)
    {
        CurrentWalk = null;
        Controls.Halt(stop);
    }

    void StopPartyIfNeeded(IReadOnlyList<Event> events)
    {
        if (stopFinder.FindStopAfterTurn(events, CurrentWalk) is not { } stop) return;
        bool isLedByRing = Controls.DirectionRing != null && stopFinder.HasMoved(events);
        bool wasMoving = CurrentWalk != null || isLedByRing;
        if (stop.Line is { } line && wasMoving && Run.Guided.IsAlive) Say(line, stop.Place);
        Halt(stop);
    }
}
