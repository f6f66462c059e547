namespace Quorlane.GameCore.Runs;

/// <summary>A button that counts once for each press, however short or long a tap is, and again and again only for a finger that stays.</summary>
sealed class HeldButton<T> where T : struct
{
    /// <summary>Seconds until a press is more than a tap.</summary>
    const float LongestTap = 0.35f;
    /// <summary>Seconds in which one sees that one may want to let go.</summary>
    const float Sight = 0.6f;

    T? held, due;
    float time, pause;
    bool isHalted;

    /// <summary>What it is held for. Whoever was halted has to press it again.</summary>
    public T? Value
    {
        get => isHalted ? null : held;
        set
        {
            if (held == null && value != null) (due, time, isHalted) = (value, 0, false);
            // Whoever slides on knows where to go.
            if (!Equals(held, value)) pause = 0;
            held = value;
        }
    }

    /// <summary>The finger stays, but nothing comes of it any more.</summary>
    public bool IsHalted => isHalted && held != null;

    /// <summary>It is held, or a press still waits for its turn.</summary>
    public bool IsInUse => Value != null || due != null;

    /// <summary>The finger stays.</summary>
    public bool IsHeld => Value != null && time >= LongestTap && pause <= 0;

    /// <summary>A press still waits for its turn.</summary>
    public bool IsNew => due != null;

    public void Pass(float seconds) => (time, pause) = (time + seconds, pause - seconds);

    /// <summary>What it is to do now. A finger that has slipped on means where it is.</summary>
    public T? Take()
    {
        T? taken = due != null ? Value ?? due : IsHeld ? Value : null;
        due = null;
        return taken;
    }

    /// <summary>For a moment nothing comes of it. A finger that stays goes on.</summary>
    public void Pause() => pause = Sight;

    public void Halt() => (due, isHalted) = (null, true);
}
