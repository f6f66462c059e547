using Quorlane.Engine;

namespace Quorlane.Client.Ui.Motion;

/// <summary>A number that counts to its new value.</summary>
public sealed class CountNumber : Component, IUpdate
{
    const float Duration = 0.5f;

    int value_, src_value_, dst_value_;
    double start_time_;

    /// <summary>It is counting.</summary>
    public bool IsAnime { get; private set; }

    /// <summary>What shows now. Setting it begins to count from there.</summary>
    [NotAuthored]
    public int Value
    {
        get => value_;
        set => (src_value_, dst_value_, start_time_, IsAnime) = (value_, value, Clock.Now, true);
    }

    /// <summary>Shows a number at once.</summary>
    public void InitValue(int val)
    {
        IsAnime = false;
        Show(val);
    }

    public void Update()
    {
        if (!IsAnime) return;
        double share = (Clock.Now - start_time_) / Duration;
        IsAnime = share < 1;
        Show(IsAnime ? (int)Math.Floor(double.Lerp(src_value_, dst_value_, share)) : dst_value_);
    }

    void Show(int number)
    {
        value_ = number;
        Get<Label>()!.Text = $"{number}";
    }
}
