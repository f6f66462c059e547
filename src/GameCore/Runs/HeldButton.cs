namespace Quorlane.GameCore.Runs;

/// <summary>A button that acts once for each press, however short, and repeatedly while it is held.</summary>
/// <typeparam name="T">The type of the button's value, such as a direction.</typeparam>
sealed class HeldButton<T> where T : struct
{
    /// <summary>After this many seconds, a press counts as holding.</summary>
    const float LongestTap = 0.35f;
    /// <summary>For how many seconds <see cref="Pause"/> interrupts a held button, so that the player can let go of it.</summary>
    const float PauseTime = 0.6f;

    /// <summary>The value that the finger chooses on the button now, such as a direction; null while the finger is not on the button.</summary>
    T? held;
    /// <summary>The value of a press that is not handled yet, such as a direction; null if there is none.</summary>
    T? due;
    float secondsHeld, pauseLeft;
    /// <summary>Whether the button has no effect until it is pressed anew.</summary>
    bool isHalted;

    /// <summary>The value of the held button, such as a direction; null if it is released. After <see cref="Halt"/>, null until it is pressed anew.</summary>
    public T? Value
    {
        get => isHalted ? null : held;
        set
        {
            if (held == null && value != null) Press(value);
            // A held button repeats its action, except during a pause. End the pause if the player chooses another direction.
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

    /// <summary>Whether the finger is still on the button, although the button has no effect any more.</summary>
    public bool IsHalted => isHalted && held != null;

    /// <summary>Whether the button is held, or a press has not been handled yet.</summary>
    public bool IsInUse => Value != null || due != null;

    /// <summary>Whether the button repeats its action now: it is held for longer than a tap, and <see cref="Pause"/> does not interrupt it.</summary>
    public bool IsHeld => Value != null && secondsHeld >= LongestTap && pauseLeft <= 0;

    /// <summary>Whether a press has not been handled yet.</summary>
    public bool IsNew => due != null;

    public void AdvanceTime(float seconds)
    {
        secondsHeld += seconds;
        pauseLeft -= seconds;
    }

    /// <summary>Returns the value of the button if there is a new press, or if the button is held and repeats its action now; null otherwise.</summary>
    public T? Take()
    {
        bool isDue = due != null;
        var pressed = Value ?? due;
        due = null;
        return isDue || IsHeld ? pressed : null;
    }

    /// <summary>Makes a held button pause for a moment. If it is still held after that, it acts again.</summary>
    public void Pause() => pauseLeft = PauseTime;

    /// <summary>Makes the button have no effect until it is pressed anew.</summary>
    public void Halt()
    {
        due = null;
        isHalted = true;
    }
}
