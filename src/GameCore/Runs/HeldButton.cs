namespace Quorlane.GameCore.Runs;

/// <summary>A button whose press counts once, however short or long it is. If the finger stays, it counts again and again.</summary>
/// <typeparam name="T">What the finger chooses on the button, such as a direction.</typeparam>
sealed class HeldButton<T> where T : struct
{
    /// <summary>Seconds until a press is more than a tap.</summary>
    const float LongestTap = 0.35f;
    /// <summary>Seconds of a pause, in which the player can see the reason and let go.</summary>
    const float PauseTime = 0.6f;

    /// <summary>What the finger chooses now, and a press that has not been taken yet.</summary>
    T? held, due;
    float secondsHeld, pauseLeft;
    bool isHalted;

    /// <summary>What the finger chooses; null while the button is released, and after a halt until it is pressed anew.</summary>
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

    /// <summary>The finger is still on the button, but does nothing any more.</summary>
    public bool IsHalted => isHalted && held != null;

    /// <summary>The button is held, or a press has not been taken yet.</summary>
    public bool IsInUse => Value != null || due != null;

    /// <summary>The finger has stayed for longer than a tap.</summary>
    public bool IsHeld => Value != null && secondsHeld >= LongestTap && pauseLeft <= 0;

    /// <summary>A press has not been taken yet.</summary>
    public bool IsNew => due != null;

    public void Pass(float seconds)
    {
        secondsHeld += seconds;
        pauseLeft -= seconds;
    }

    /// <summary>Returns what to do now; null for nothing. If the finger has slipped since the press, its present place counts.</summary>
    public T? Take()
    {
        bool isDue = due != null;
        var pressed = Value ?? due;
        due = null;
        return isDue || IsHeld ? pressed : null;
    }

    /// <summary>Does nothing for a moment. If the finger stays, the button then goes on.</summary>
    public void Pause() => pauseLeft = PauseTime;

    /// <summary>Does nothing until the button is pressed anew.</summary>
    public void Halt()
    {
        due = null;
        isHalted = true;
    }
}
