using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>What a finger points at: a being or, if <paramref name="BeingId"/> is 0, only a cell.</summary>
/// <param name="IsOnControlledMember">Whether the finger is on the member that the player controls, or on his cell.</param>
/// <param name="WasTappedOnMap">
/// Whether the player tapped the cell on the map. The party then stops there. After a tap on the floor itself, it may go on along a passage.
/// </param>
readonly record struct Spot(Cell At, int BeingId = 0, bool IsOnControlledMember = false, bool WasTappedOnMap = false)
{
    /// <summary>Whether the finger is on the member that the player controls, and on no other being.</summary>
    public bool MeansControlledMember => BeingId == 0 && IsOnControlledMember;

    public static implicit operator Spot(Cell at) => new(at);
}

/// <summary>What a long tap does, depending on what is under the finger.</summary>
/// <param name="LongTapEffect">What happens: <see cref="LeadParty"/>, <see cref="Explain"/> or <see cref="GiveOrders"/>.</param>
/// <param name="IsFetchedAfterReading">Whether the party goes to the item if the finger still stays down after the explanation.</param>
sealed record UnderFinger(int LongTapEffect, bool IsFetchedAfterReading = false)
{
    /// <summary>One of the effects of a long tap: the party follows the finger.</summary>
    public const int LeadParty = RemotePanelMode.Walk;
    /// <summary>One of the effects of a long tap: it explains the being or the item on the cell.</summary>
    public const int Explain = RemotePanelMode.Balloon;
    /// <summary>One of the effects of a long tap: it switches between commanding all members and only the leader.</summary>
    public const int GiveOrders = RemotePanelMode.OrderParty;

    static readonly UnderFinger
        Guided = new(GiveOrders),
        Stranger = new(Explain),
        Item = new(Explain, IsFetchedAfterReading: true),
        TrapOrGoods = new(Explain),
        Floor = new(LeadParty);

    /// <summary>Returns what a long tap does. For a finger on a friend, the friend's cell counts.</summary>
    public static UnderFinger At(Run run, Spot spot, Cell cell)
    {
        if (spot.MeansControlledMember) return Guided;
        if (run.VisibleNonMemberAt(cell) != null) return Stranger;
        if (run.Floor.ItemAt(cell) is not { IsSeen: true } item) return Floor;
        return item.IsGoods || item.Type.Kind == ItemKind.Trap ? TrapOrGoods : Item;
    }
}

/// <summary>The finger with which the player points at the floor, and what the party does because of it.</summary>
sealed class Finger
{
    enum State : byte
    {
        /// <summary>No finger is down, or the finger is ignored.</summary>
        None,
        /// <summary>The finger is down, and has neither moved nor made a long tap. If it is lifted now, that is a tap.</summary>
        Tap,
        /// <summary>The finger is down, but must rest for a while before the party follows it.</summary>
        Waiting,
        /// <summary>The party follows the finger. Also used while it fetches an item after a long tap.</summary>
        LeadsParty,
    }

    /// <summary>If a finger is lifted within this many seconds after it began to lead the party, it was a slow tap.</summary>
    const float SlowTapTime = 0.35f;
    /// <summary>After an item's description has opened, the party fetches the item if the finger rests this long, in multiples of the long-tap time.</summary>
    const float ReadingTime = 3;

    State state;
    /// <summary>The spot where the finger came down last; null before the first touch.</summary>
    Spot? pressedSpot;
    /// <summary>The spot under the finger now; null while no finger is down. It also changes when the camera moves.</summary>
    Spot? spotNow;
    /// <summary>Whether a long tap has opened the description of an item. If the finger stays down, the party goes to the item.</summary>
    bool fetchesItem;
    /// <summary>Whether the party must look for a new way to the finger, because the finger has moved or the party has just begun to follow it.</summary>
    bool needsWayToFinger;
    /// <summary>
    /// After a stop, the party goes on if the finger stays down this long, in multiples of the long-tap time. Null if the party has not stopped.
    /// </summary>
    float? holdFactorAfterStop;

    public bool IsDown => spotNow != null;

    /// <summary>
    /// The seconds since the party began to follow the finger. From <see cref="SlowTapTime"/> on, lifting the finger no longer counts as a tap.
    /// </summary>
    public float SecondsFollowed { get; private set; }

    /// <summary>Whether the party has stopped since the finger came down or last moved.</summary>
    public bool HasPartyStopped => holdFactorAfterStop != null;

    /// <summary>How many times longer than usual the finger must stay down to make the next long tap.</summary>
    public float HoldFactor => holdFactorAfterStop ?? (fetchesItem ? ReadingTime : 1);

    /// <summary>Whether the party has stopped, and ignores the finger until it moves or comes down anew.</summary>
    public bool IsHalted => state == State.Waiting && holdFactorAfterStop == Stop.EndsWalk;

    /// <summary>The spot that a long tap would act on; null while a long tap has no effect.</summary>
    public Spot? LongTapSpot
    {
        get
        {
            if (state == State.Tap) return pressedSpot;
            if (state != State.Waiting || IsHalted) return null;
            return fetchesItem ? pressedSpot : spotNow;
        }
    }

    /// <summary>Whether the finger has neither moved nor made a long tap since it came down. If it is lifted now, that is a quick tap.</summary>
    public bool IsQuickTapSoFar => state == State.Tap;

    /// <summary>Returns the effect of the next long tap. Once the finger has moved or made a long tap, it always leads the party.</summary>
    public int LongTapEffectFor(UnderFinger under) => IsQuickTapSoFar ? under.LongTapEffect : UnderFinger.LeadParty;

    /// <summary>The cell under the finger while the party follows the finger; null otherwise.</summary>
    public Cell? LeadsTo => state == State.LeadsParty && !fetchesItem ? spotNow?.At : null;

    /// <summary>Whether lifting the finger now would still count as a slow tap. If so, the party only walks to the cell that was touched first.</summary>
    public bool MayBeSlowTap => SecondsFollowed < SlowTapTime;

    /// <summary>Adds to the time since the party began to follow the finger. Does nothing while the party must still look for a way to the finger.</summary>
    public void AdvanceTime(float seconds)
    {
        if (!needsWayToFinger) SecondsFollowed += seconds;
    }

    /// <summary>Called when the finger comes down or moves, and when the camera moves the ground below it.</summary>
    /// <param name="hasMoved">Whether the finger itself has moved, and not only the ground below it.</param>
    public void Touch(Spot spot, bool hasMoved)
    {
        if (spotNow == null) Press(spot);
        spotNow = spot;
        if (hasMoved && state != State.None) PointElsewhere();
    }

    /// <summary>Called when the finger has moved on the screen. Lifting it is then no tap any more.</summary>
    void PointElsewhere()
    {
        // If the party already follows the finger, it needs a new way. Otherwise the finger must first make a long tap.
        needsWayToFinger = state == State.LeadsParty;
        if (!needsWayToFinger) state = State.Waiting;
        ForgetOldPlace();
        RuleOutSlowTap();
    }

    void Press(Spot spot)
    {
        pressedSpot = spot;
        state = State.Tap;
        ForgetOldPlace();
    }

    /// <summary>Forgets what belonged to the last place under the finger: that the party has stopped, or that it should fetch the item there.</summary>
    void ForgetOldPlace()
    {
        fetchesItem = false;
        holdFactorAfterStop = null;
    }

    /// <summary>Makes sure that lifting the finger is no tap any more. It only is one before SlowTapTime has passed.</summary>
    void RuleOutSlowTap() => SecondsFollowed = SlowTapTime;

    /// <summary>Called when the finger is lifted. If this was a tap, returns the spot where the finger came down; null otherwise.</summary>
    public Spot? Lift()
    {
        spotNow = null;
        bool isIgnored = state == State.None;
        if (isIgnored) return null;
        // After a long stop, such as for a danger, lifting the finger is no slow tap, because a tap would send the party on.
        bool isLongStop = NeedsLongHold;
        bool isSlowTap = MayBeSlowTap && !isLongStop;
        bool isTap = IsQuickTapSoFar || isSlowTap;
        state = State.None;
        return isTap ? pressedSpot : null;
    }

    /// <summary>Whether the finger must stay down for long until the party goes on, such as after a danger.</summary>
    bool NeedsLongHold => holdFactorAfterStop > Stop.ShortHold;

    /// <summary>Called when the finger has rested long enough to lead the party. Returns the spot of an item to fetch, or null.</summary>
    public Spot? CompleteLongTap()
    {
        // One touch can make several long taps. Only soon after the first one can lifting the finger still count as a tap.
        bool isFirstLongTap = state == State.Tap;
        if (isFirstLongTap) StartTimeForSlowTap();
        else RuleOutSlowTap();
        state = State.LeadsParty;
        if (fetchesItem)
        {
            // Return the spot of the item, so that the caller sends the party there. The party need not follow the finger.
            needsWayToFinger = false;
            return pressedSpot;
        }
        // The party follows the finger, so there is no item to fetch.
        needsWayToFinger = true;
        return null;
    }

    /// <summary>Begins the short time in which lifting the finger still counts as a slow tap.</summary>
    void StartTimeForSlowTap() => SecondsFollowed = 0;

    /// <summary>Returns whether the party has to find a way to a new target of the finger. Returns true only once for each new target.</summary>
    public bool TakeNewTarget()
    {
        bool isTaken = needsWayToFinger && state == State.LeadsParty;
        needsWayToFinger = false;
        return isTaken;
    }

    /// <summary>Called when a long tap has explained an item. If the finger stays down for the reading time, the party goes to the item.</summary>
    public void WaitWhileReading()
    {
        state = State.Waiting;
        ForgetOldPlace();
        fetchesItem = true;
        RuleOutSlowTap();
    }

    /// <summary>Called when the party stops. If the finger stays down long enough, the party follows it again.</summary>
    /// <param name="holdFactor">How long the finger must stay down, in multiples of the long-tap time.</param>
    public void Pause(float holdFactor = Stop.ShortHold)
    {
        if (state != State.LeadsParty) return;
        state = State.Waiting;
        holdFactorAfterStop = holdFactor;
    }

    /// <summary>Makes the party ignore the finger until it moves or comes down anew. A tap that has just begun still counts.</summary>
    public void Halt()
    {
        if (state is not (State.Waiting or State.LeadsParty)) return;
        state = State.Waiting;
        holdFactorAfterStop = Stop.EndsWalk;
    }

    /// <summary>Ignores the finger until it comes down anew.</summary>
    public void Cancel() => state = State.None;
}
