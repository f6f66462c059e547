using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>What a finger points at: somebody, by his number, or else a place.</summary>
/// <param name="IsOnGuided">The one who goes was there when the finger came down, or stood before it.</param>
/// <param name="IsExact">It was chosen on the map, where one sees how far the way goes.</param>
readonly record struct Spot(Cell At, int Who = 0, bool IsOnGuided = false, bool IsExact = false)
{
    public static implicit operator Spot(Cell at) => new(at);
}

/// <summary>A finger on the floor. One that is soon lifted was a tap. One that stays leads the party, and on again after each stop.</summary>
sealed class Finger
{
    enum Meaning : byte
    {
        /// <summary>It means nothing any more, until it has been lifted.</summary>
        None,
        Tap,
        /// <summary>It was drawn, or there is something to see or to read. If it stays, it leads.</summary>
        Rest,
        Lead,
        /// <summary>The party follows it no more. Drawn elsewhere, it tells something new.</summary>
        Halted,
    }

    /// <summary>Seconds that a finger leads which is only slow to tap.</summary>
    const float Slowness = 0.35f;
    /// <summary>So many times longer than a tap one reads what lies there.</summary>
    const float Reading = 3;

    Meaning meaning;
    /// <summary>Where it came down, and where it is now. The party may walk on below it, and the picture with it.</summary>
    Spot? pressed, touched;
    /// <summary>It was told what lies there, and does not lead, but sends the party for it.</summary>
    bool fetches;
    bool isNewLead;

    public bool IsDown => touched != null;

    /// <summary>For so many seconds.</summary>
    public float Led { get; private set; }

    /// <summary>It leads on from where the party stopped, and means the same way.</summary>
    public bool IsResumed { get; private set; }

    /// <summary>So many times longer than a tap it stays before it means more.</summary>
    public float Patience { get; private set; }

    /// <summary>The party follows it no more, and it has not been lifted.</summary>
    public bool IsHalted => meaning == Meaning.Halted;

    /// <summary>What it has been on all the time, and might mean more for if it stays.</summary>
    public Spot? Resting => meaning switch { Meaning.Tap => pressed, Meaning.Rest => fetches ? pressed : touched, _ => null };

    /// <summary>Lifted now, it was a tap.</summary>
    public bool IsTap => meaning == Meaning.Tap;

    /// <summary>Where the finger is that the party follows.</summary>
    public Cell? Leading => meaning == Meaning.Lead && !fetches ? touched?.At : null;

    /// <summary>It may only be slow to tap. Until that is clear, the party goes no farther than where it came down.</summary>
    public bool IsSlow => Led < Slowness;

    /// <summary>It does not lead yet while others are at it.</summary>
    public void Pass(float seconds) => Led += isNewLead ? 0 : seconds;

    /// <param name="isDrawn">The finger has moved on the screen, and not only the picture below it.</param>
    public void Touch(Spot spot, bool isDrawn)
    {
        if (touched == null) (pressed, meaning, fetches, IsResumed, Patience) = (spot, Meaning.Tap, false, false, 1);
        touched = spot;
        if (!isDrawn || meaning == Meaning.None) return;
        isNewLead = meaning == Meaning.Lead;
        if (!isNewLead) meaning = Meaning.Rest;
        (fetches, IsResumed, Patience, Led) = (false, false, 1, Slowness);
    }

    /// <summary>Answers what was tapped.</summary>
    public Spot? Lift()
    {
        bool isSlowTap = IsSlow && Patience <= Stop.Glance && meaning is Meaning.Rest or Meaning.Lead;
        var tapped = IsTap || isSlowTap ? pressed : null;
        (touched, meaning) = (null, Meaning.None);
        return tapped;
    }

    /// <summary>It has stayed so long that it means more than a tap. Answers what it wants done, or else the party follows it from now on.</summary>
    public Spot? Stay()
    {
        Led = IsTap ? 0 : Slowness;
        (meaning, isNewLead) = (Meaning.Lead, !fetches);
        return fetches ? pressed : null;
    }

    /// <summary>It has begun to lead, or was drawn to another place since.</summary>
    public bool TakeLead()
    {
        bool taken = isNewLead && meaning == Meaning.Lead;
        isNewLead = false;
        return taken;
    }

    /// <summary>What lies there is explained. Nobody has to go there for that.</summary>
    public void Look() => (meaning, fetches, Patience, Led) = (Meaning.Rest, true, Reading, Slowness);

    /// <summary>The party stops. A finger that still stays knows why, and wants to go on.</summary>
    public void Pause(float patience = Stop.Glance)
    {
        if (meaning == Meaning.Lead) (meaning, IsResumed, Patience) = (Meaning.Rest, true, patience);
    }

    /// <summary>The party follows it no more, but a tap is still one.</summary>
    public void Halt()
    {
        if (meaning is not (Meaning.Tap or Meaning.None)) meaning = Meaning.Halted;
    }

    /// <summary>It means nothing any more.</summary>
    public void CallOff() => meaning = Meaning.None;
}
