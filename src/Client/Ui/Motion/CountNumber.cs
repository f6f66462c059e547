namespace Quorlane.Client.Ui.Motion;

/// <summary>Shows a number that counts up or down when its value changes.</summary>
public sealed class CountNumber : Component, IUpdate
{
    long value_, src_value_, dst_value_;
    double start_time_;

    /// <summary>Seconds for counting to a new value.</summary>
    public float Duration { get; set; } = 0.5f;
    public string Format { get; set; } = "0";

    /// <summary>Whether the number is still counting.</summary>
    public bool IsAnime { get; private set; }

    /// <summary>The number that is visible now. Setting the property starts counting from there to the new value.</summary>
    [NotAuthored]
    public long Value
    {
        get => value_;
        set
        {
            src_value_ = value_;
            dst_value_ = value;
            start_time_ = Clock.Now;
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
        if (IsAnime) InitValue(dst_value_);
    }

    public void Update()
    {
        if (!IsAnime) return;
        double share = (Clock.Now - start_time_) / Duration;
        IsAnime = share < 1;
        Show(IsAnime ? (long)Math.Floor(double.Lerp(src_value_, dst_value_, share)) : dst_value_);
    }

    void Show(long number)
    {
        value_ = number;
        Get<Label>()!.Text = number.ToString(Format);
    }
}
