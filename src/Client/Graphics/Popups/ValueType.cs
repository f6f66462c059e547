/*
 * Sorts the kinds of popup into countdowns, healing and numbers, through extension methods on the
 * enum.
 */
namespace Quorlane.Client.popup;

/// <summary>The kinds of numbers and words that appear over figures.</summary>
public enum ValueType
{
    /// <summary>
    /// MAX comes last, so its value, 12, is the number of kinds before it.
    /// </summary>
    DAMAGE, DAMAGE_ENEMY, EXPERIENCE, HEAL, SP_HEAL, MISS, LEVEL_UP, LEVEL_UP_ENEMY, CUT_DAMAGE, CRITICAL, COUNT_DOWN, COUNT_DOWN_STOP, MAX,
}

public static class ValueTypes
{
    public static bool IsCountdown(this ValueType type) => type is ValueType.COUNT_DOWN or ValueType.COUNT_DOWN_STOP;
    public static bool IsHealing(this ValueType type) => type is ValueType.HEAL or ValueType.SP_HEAL;
    /// <summary>
    /// Lists the exceptions, so a kind added to the enum counts as a number unless it is named
    /// here.
    /// </summary>
    public static bool IsNumber(this ValueType type) =>
        type is not (ValueType.MISS or ValueType.LEVEL_UP or ValueType.LEVEL_UP_ENEMY or ValueType.CRITICAL);
}
