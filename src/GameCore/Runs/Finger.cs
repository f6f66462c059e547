using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>What a finger points at: somebody, by his number, or else a place.</summary>
/// <param name="IsOnGuided">The one who goes was there when the finger came down, or stood before it.</param>
/// <param name="IsExact">It was chosen on the map, where one sees how far the way goes.</param>
readonly record struct Spot(Cell At, int Who = 0, bool IsOnGuided = false, bool IsExact = false)
{
    public static implicit operator Spot(Cell at) => new(at);
}

/// <summary>A finger on the floor. One that is soon lifted was a tap. One that stays means more, the longer it does.</summary>
sealed class Finger
{
    enum Meaning : byte
    {
        /// <summary>It means nothing any more, until it has been lifted.</summary>
        None,
        Tap,
        /// <summary>It was told what lies there, and goes for it if it stays.</summary>
        Look,
        /// <summary>It was drawn. If it stays, it leads.</summary>
        Rest,
        Lead,
        /// <summary>It has sent the party for what lies there.</summary>
        Fetch,
        /// <summary>The party has had to stop on its way. If the finger stays, it goes on.</summary>
        Pause,
        /// <summary>The same where the player may not want to go on. Only a finger that stays much longer leads on.</summary>
        Doubt,
        /// <summary>The party follows it no more. Drawn elsewhere, it tells something new.</summary>
        Halted,
    }

    /// <summary>Seconds that a finger leads which is only slow to tap.</summary>
    const float Slowness = 0.35f;

    Meaning meaning;
    /// <summary>Where it came down, and where it is now. The party may walk on below it, and the picture with it.</summary>
    Spot? pressed, touched;
    /// <summary>The party was on its way to fetch something when it stopped.</summary>
    bool fetches;
    bool isNewLead;

    public bool IsDown => touched != null;

    /// <summary>For so many seconds.</summary>
    public float Led { get; private set; }

    /// <summary>It leads on from where the party stopped for a moment, and means the same way.</summary>
    public bool IsResumed { get; private set; }

    /// <summary>
    /// So many times longer than a tap it stays before it means more. What the party has stopped for has to be seen first, what is told to be read, and danger
    /// to be weighed.
    /// </summary>
    public float Patience => meaning switch { Meaning.Pause => 1.5f, Meaning.Look => 3, Meaning.Doubt => 6, _ => 1 };

    /// <summary>The party follows it no more, and it has not been lifted.</summary>
    public bool IsHalted => meaning == Meaning.Halted;

    /// <summary>What it has been on all the time, and might mean more for if it stays.</summary>
    public Spot? Resting => meaning switch { Meaning.Tap or Meaning.Look => pressed, Meaning.Rest or Meaning.Pause or Meaning.Doubt => touched, _ => null };

    /// <summary>Lifted now, it was a tap.</summary>
    public bool IsTap => meaning == Meaning.Tap;

    /// <summary>Where the finger is that the party follows.</summary>
    public Cell? Leading => meaning == Meaning.Lead ? touched?.At : null;

    /// <summary>It may only be slow to tap. Until that is clear, the party goes no farther than where it came down.</summary>
    public bool IsSlow => Led < Slowness;

    /// <summary>It does not lead yet while others are at it.</summary>
    public void Pass(float seconds) => Led += isNewLead ? 0 : seconds;

    /// <param name="isDrawn">The finger has moved on the screen, and not only the picture below it.</param>
    public void Touch(Spot spot, bool isDrawn)
    {
        if (touched == null) (pressed, meaning, fetches) = (spot, Meaning.Tap, false);
        touched = spot;
        if (!isDrawn) return;
        fetches = false;
        if (meaning == Meaning.Lead) (isNewLead, IsResumed, Led) = (true, false, Slowness);
        else if (meaning != Meaning.None) meaning = Meaning.Rest;
    }

    /// <summary>Answers what was tapped.</summary>
    public Spot? Lift()
    {
        var tapped = IsTap || IsSlow && meaning is Meaning.Lead or Meaning.Pause ? pressed : null;
        (touched, meaning) = (null, Meaning.None);
        return tapped;
    }

    /// <summary>It has stayed so long that it means more than a tap. Answers what it wants done, or else the party follows it from now on.</summary>
    public Spot? Stay()
    {
        if (meaning == Meaning.Look || fetches)
        {
            (meaning, Led) = (Meaning.Fetch, Slowness);
            return pressed;
        }
        IsResumed = meaning is Meaning.Pause or Meaning.Doubt;
        Led = IsTap ? 0 : Slowness;
        (meaning, isNewLead) = (Meaning.Lead, true);
        return null;
    }

    /// <summary>It has begun to lead, or was drawn to another place since.</summary>
    public bool TakeLead()
    {
        bool taken = isNewLead && meaning == Meaning.Lead;
        isNewLead = false;
        return taken;
    }

    /// <summary>What lies there is explained. Nobody has to go there for that.</summary>
    public void Look() => meaning = Meaning.Look;

    /// <summary>The party stops. A finger that still stays knows why, and wants to go on.</summary>
    /// <param name="isDoubtful">The player may not want to go on, such as into danger.</param>
    public void Pause(bool isDoubtful = false)
    {
        if (meaning is not (Meaning.Lead or Meaning.Fetch)) return;
        fetches = meaning == Meaning.Fetch;
        meaning = isDoubtful ? Meaning.Doubt : Meaning.Pause;
    }

    /// <summary>The party follows it no more, but a tap is still one.</summary>
    public void Halt()
    {
        if (meaning is not (Meaning.Tap or Meaning.None)) meaning = Meaning.Halted;
    }

    /// <summary>It means nothing any more.</summary>
    public void CallOff() => meaning = Meaning.None;
}
