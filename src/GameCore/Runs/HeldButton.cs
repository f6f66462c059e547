namespace Quorlane.GameCore.Runs;

/// <summary>A button that acts once for each press, however short, and repeatedly while it is held.</summary>
/// <typeparam name="T">The value that the finger chooses on the button, such as a direction.</typeparam>
sealed class HeldButton<T> where T : struct
{
    /// <summary>Seconds after which a press counts as holding.</summary>
    const float LongestTap = 0.35f;
    /// <summary>Seconds for which a pause lasts. The player can let go in that time.</summary>
    const float PauseTime = 0.6f;

    /// <summary>The value under the finger now, and the value of a press that has not been taken yet.</summary>
    T? held, due;
    float secondsHeld, pauseLeft;
    bool isHalted;

    /// <summary>The value that the finger chooses; null while the button is released or halted.</summary>
    public T? Value
    {
        get => isHalted ? null : held;
        set
        {
            if (held == null && value != null) Press(value);
            // Sliding the finger to another direction is a new input, so it ends the pause.
            if (!Equals(held, value)) pauseLeft = 0;
            held = value;
        }
    }

    void Press(T? value)
    {
        due = value;
        secondsHeld = 0;
        isHalted = false;
    }

    /// <summary>Whether the finger is still on the button, but the button has no effect until it is pressed anew.</summary>
    public bool IsHalted => isHalted && held != null;

    /// <summary>Whether the button is held, or a press has not been taken yet.</summary>
    public bool IsInUse => Value != null || due != null;

    /// <summary>Whether the finger has stayed for longer than a tap.</summary>
    public bool IsHeld => Value != null && secondsHeld >= LongestTap && pauseLeft <= 0;

    /// <summary>Whether a press has not been taken yet.</summary>
    public bool IsNew => due != null;

    public void AdvanceTime(float seconds)
    {
        secondsHeld += seconds;
        pauseLeft -= seconds;
    }

    /// <summary>
    /// Returns the value of a press that was not taken yet, or of a button that is held; null for neither. If the finger has slipped since the press, the
    /// value under the finger counts.
    /// </summary>
    public T? Take()
    {
        bool isDue = due != null;
        var pressed = Value ?? due;
        due = null;
        return isDue || IsHeld ? pressed : null;
    }

    /// <summary>Makes the button pause for a moment. If it is still held after that, it acts again.</summary>
    public void Pause() => pauseLeft = PauseTime;

    /// <summary>Makes the button have no effect until it is pressed anew.</summary>
    public void Halt()
    {
        due = null;
        isHalted = true;
    }
}
