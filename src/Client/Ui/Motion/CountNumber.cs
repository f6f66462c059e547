namespace Quorlane.Client.Ui.Motion;

/// <summary>A number that counts to its new value.</summary>
public sealed class CountNumber : Component, IUpdate
{
    long value_, src_value_, dst_value_;
    double start_time_;

    /// <summary>Seconds from one value to the next.</summary>
    public float Duration { get; set; } = 0.5f;
    public string Format { get; set; } = "0";

    /// <summary>It is counting.</summary>
    public bool IsAnime { get; private set; }

    /// <summary>What shows now. Setting it begins to count from there.</summary>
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

    /// <summary>Shows a number at once.</summary>
    public void InitValue(long val)
    {
        IsAnime = false;
        Show(val);
    }

    /// <summary>Ends the counting at once.</summary>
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
