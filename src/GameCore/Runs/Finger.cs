using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>What a finger points at: somebody, by his number, or else a place.</summary>
/// <param name="IsOnGuided">The one who goes was there when the finger came down, or stood before it.</param>
/// <param name="IsExact">It was chosen on the map, where one sees how far the way goes.</param>
readonly record struct Spot(Cell At, int Who = 0, bool IsOnGuided = false, bool IsExact = false)
{
    public static implicit operator Spot(Cell at) => new(at);
}

/// <summary>What comes of a finger that stays on the floor, by what lies under it. One that is soon lifted was a tap, and sends the party there.</summary>
/// <param name="HoldAction">What comes of it when it stays.</param>
/// <param name="IsFetchedLater">When it stays on after that, the party is sent for what lies there. Where a menu has opened, no finger counts any more.</param>
sealed record UnderFinger(int HoldAction, bool IsFetchedLater = false)
{
    /// <summary>The party follows the finger, the player is told who or what is there, or all members get orders. The finger's gauge shows which.</summary>
    public const int Follow = RemotePanelMode.Walk, Explain = RemotePanelMode.Balloon, Orders = RemotePanelMode.OrderParty;

    static readonly UnderFinger
        Guided = new(Orders),
        Stranger = new(Explain),
        Thing = new(Explain, IsFetchedLater: true),
        TrapOrGoods = new(Explain),
        Floor = new(Follow);

    /// <summary>Friends let a finger through to where they stand, as they do with a tap.</summary>
    public static UnderFinger At(Run run, Spot spot, Cell cell) => spot is { Who: 0, IsOnGuided: true } ? Guided
        : run.StrangerAt(cell) != null ? Stranger
        : run.Floor.ItemAt(cell) is not { IsSeen: true } thing ? Floor
        : thing is { IsGoods: false, Type.Kind: not ItemKind.Trap } ? Thing : TrapOrGoods;
}

/// <summary>A finger on the floor, from when it comes down until it is lifted.</summary>
sealed class Finger
{
    enum State : byte
    {
        /// <summary>There is none, or it means nothing any more.</summary>
        None,
        /// <summary>It has come down. Lifted now, it was a tap; if it stays, <see cref="UnderFinger"/> tells what comes of it.</summary>
        Tap,
        /// <summary>It was drawn, or the party has stopped, or there is something to read. If it stays, the party goes on.</summary>
        Rests,
        /// <summary>The party follows it, or is sent for what was explained.</summary>
        Leads,
    }

    /// <summary>Seconds that a finger leads which is only slow to tap.</summary>
    const float Slowness = 0.35f;
    /// <summary>Long taps in which one reads what lies there.</summary>
    const float Reading = 3;

    State state;
    /// <summary>Where it came down, and where it is now. The party may walk on below it, and the picture with it.</summary>
    Spot? pressed, touched;
    /// <summary>It was told what lies there, and does not lead, but sends the party for it.</summary>
    bool fetches;
    /// <summary>It leads, but nobody follows yet.</summary>
    bool isNewLead;
    /// <summary>Long taps that it has to stay since the party has stopped.</summary>
    float? stop;

    public bool IsDown => touched != null;

    public float SecondsLed { get; private set; }

    /// <summary>It leads on from where the party stopped, and means the same way.</summary>
    public bool IsResumed => stop != null;

    /// <summary>So many long taps it has to stay before it means more.</summary>
    public float LongTapsNeeded => stop ?? (fetches ? Reading : 1);

    /// <summary>The party follows it no more, however long it stays. Drawn elsewhere, it tells something new.</summary>
    public bool IsHalted => state == State.Rests && stop == Stop.Never;

    /// <summary>What it has been on all the time, and might mean more for if it stays.</summary>
    public Spot? RestingSpot => state switch { State.Tap => pressed, State.Rests when !IsHalted => fetches ? pressed : touched, _ => null };

    /// <summary>Lifted now, it was a tap.</summary>
    public bool IsTap => state == State.Tap;

    /// <summary>What comes of it if it stays. Whoever draws it, or stays on when everything was said, wants to go.</summary>
    public int HoldActionFor(UnderFinger under) => IsTap ? under.HoldAction : UnderFinger.Follow;

    /// <summary>Where the finger is that the party follows.</summary>
    public Cell? LeadsTo => state == State.Leads && !fetches ? touched?.At : null;

    /// <summary>It may only be slow to tap. Until that is clear, the party goes no farther than where it came down.</summary>
    public bool MayBeSlowTap => SecondsLed < Slowness;

    /// <summary>It does not lead yet while others are at it.</summary>
    public void Pass(float seconds) => SecondsLed += isNewLead ? 0 : seconds;

    /// <param name="isDrawn">The finger has moved on the screen, and not only the picture below it.</param>
    public void Touch(Spot spot, bool isDrawn)
    {
        if (touched == null) (pressed, state, fetches, stop) = (spot, State.Tap, false, null);
        touched = spot;
        if (!isDrawn || state == State.None) return;
        isNewLead = state == State.Leads;
        if (!isNewLead) state = State.Rests;
        (fetches, stop, SecondsLed) = (false, null, Slowness);
    }

    /// <summary>Returns what was tapped.</summary>
    public Spot? Lift()
    {
        bool isSlowTap = state != State.None && MayBeSlowTap && LongTapsNeeded <= Stop.Glance;
        var tapped = IsTap || isSlowTap ? pressed : null;
        (touched, state) = (null, State.None);
        return tapped;
    }

    /// <summary>It has stayed so long that it means more than a tap. Returns what it wants done, or else the party follows it from now on.</summary>
    public Spot? EndLongTap()
    {
        SecondsLed = IsTap ? 0 : Slowness;
        (state, isNewLead) = (State.Leads, !fetches);
        return fetches ? pressed : null;
    }

    /// <summary>It has begun to lead, or was drawn to another place since.</summary>
    public bool TakeLead()
    {
        bool taken = isNewLead && state == State.Leads;
        isNewLead = false;
        return taken;
    }

    /// <summary>What lies there is explained. Nobody has to go there for that.</summary>
    public void WaitWhileReading() => (state, fetches, stop, SecondsLed) = (State.Rests, true, null, Slowness);

    /// <summary>The party stops. A finger that still stays knows why, and wants to go on.</summary>
    public void Pause(float longTaps = Stop.Glance)
    {
        if (state == State.Leads) (state, stop) = (State.Rests, longTaps);
    }

    /// <summary>The party follows it no more, but a tap is still one.</summary>
    public void Halt()
    {
        if (state is State.Rests or State.Leads) (state, stop) = (State.Rests, Stop.Never);
    }

    /// <summary>It means nothing any more.</summary>
    public void Cancel() => state = State.None;
}
