/*
 * Gives each named colour as three floats; status rows store its key in one byte.
 */
namespace Quorlane.Records.dg.status.color;

public enum Index
{
    NONE, PURPLE, YELLOW, SKYBLUE, WHITE, RED, GREEN, BLACK, GOLD, SILVER, COPPER, CREATURE_TAG, ITEM_TAG, SKILL_TAG, DIGIT_MINUS, DIGIT_PLUS,
    DIGIT_UNSIGNED, THROW_HARABEAM, MAX,
}

[Row(0xD7E6B5D3)]
public sealed partial class DataInfo
{
    public float R, G, B;
}
