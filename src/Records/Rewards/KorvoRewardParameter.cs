/*
 * Holds one reward as a flat record; the constructor fills only the fields that match its type
 * argument and leaves the others zero.
 */
namespace Quorlane.Records;

/// <summary>A reward that the player can get.</summary>
[Record(0x506A0BB4)]
public sealed partial class KorvoRewardParameter
{
    public const int NL = 100, NS = 20;

    public int xtitleResult;
    public uint creatureIndex, recipeIndex, recipeMoney, xtitleIndex, itemIndex;
    /// <summary>
    /// The constructor casts int counts to short, so 32767 is the largest that fits.
    /// </summary>
    public short creatureLevel, warehouseCount, magicCount, guildPoint, guildEventPoint, creatureCount;
    public readonly char[] creatureName = new char[NS];
    public short itemCount;
    public readonly char[] name = new char[NL];
    public readonly char[] itemName = new char[NS];
    public readonly char[] recipeName = new char[NS];
    public readonly char[] itemIconName = new char[NS];
    public readonly char[] xtitleName = new char[NS];
    /// <summary>One of <see cref="Reward.Type"/>.</summary>
    public byte type;
    /// <summary>
    /// Cast from an int level, so it holds 0 to 255.
    /// </summary>
    public byte itemLevel;
}
