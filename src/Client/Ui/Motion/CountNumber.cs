namespace Quorlane.Client.Ui.Motion;

/// <summary>Shows a number that counts up or down when its value changes.</summary>
public sealed class CountNumber : Component, IUpdate
{
    long shownValue, startValue, targetValue;
    double startTime;

    /// <summary>Seconds for counting to a new value.</summary>
    public float Duration { get; set; } = 0.5f;
    public string Format { get; set; } = "0";

    /// <summary>Whether the number is still counting.</summary>
    public bool IsAnime { get; private set; }

    /// <summary>The number that is visible now. Setting the property starts counting from there to the new value.</summary>
    [NotAuthored]
    public long Value
    {
        get => shownValue;
        set
        {
            startValue = shownValue;
            targetValue = value;
            startTime = Clock.Now;
            IsAnime = true;
        }
    }

    /// <summary>Shows a number immediately, without counting.</summary>
    public void InitValue(long val)
    {
        IsAnime = false;
        Show(val);
    }

    /// <summary>Stops counting, and shows the final number immediately.</summary>
    public void Finish()
    {
        if (IsAnime) InitValue(targetValue);
    }

    public void Update()
    {
        if (!IsAnime) return;
        double share = (Clock.Now - startTime) / Duration;
        IsAnime = share < 1;
        Show(IsAnime ? (long)Math.Floor(double.Lerp(startValue, targetValue, share)) : targetValue);
    }

    void Show(long number)
    {
        shownValue = number;
        Get<Label>()!.Text = number.ToString(Format);
    }
}
