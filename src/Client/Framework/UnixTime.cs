/*
 * Wraps a count of seconds, so that times can be compared and shifted as plain whole numbers.
 */
namespace Quorlane.Client.Framework;

/// <summary>A time in whole seconds since 1970. Fractions of a second are cut off.</summary>
public readonly record struct UnixTime(long Value) : IComparable<UnixTime>
{
    /// <summary>
    /// A time of unspecified kind is treated as local time. The cast cuts towards zero, so 1.5
    /// seconds before 1970 becomes -1, not -2.
    /// </summary>
    public UnixTime(DateTime time) : this((long)(time.ToUniversalTime() - DateTime.UnixEpoch).TotalSeconds) { }

    /// <summary>
    /// The result is in UTC, so convert it before showing local time.
    /// </summary>
    public DateTime ToDateTime() => DateTime.UnixEpoch.AddSeconds(Value);
    public int CompareTo(UnixTime other) => Value.CompareTo(other.Value);

    public static TimeSpan operator -(UnixTime left, UnixTime right) => TimeSpan.FromSeconds(left.Value - right.Value);
    /// <summary>
    /// The span loses its fraction before it is added: 1.9 seconds adds 1.
    /// </summary>
    public static UnixTime operator +(UnixTime time, TimeSpan span) => new(time.Value + (long)span.TotalSeconds);
    public static UnixTime operator -(UnixTime time, TimeSpan span) => new(time.Value - (long)span.TotalSeconds);
    public static bool operator >(UnixTime left, UnixTime right) => left.Value > right.Value;
    public static bool operator >=(UnixTime left, UnixTime right) => left.Value >= right.Value;
    public static bool operator <(UnixTime left, UnixTime right) => left.Value < right.Value;
    public static bool operator <=(UnixTime left, UnixTime right) => left.Value <= right.Value;
}
