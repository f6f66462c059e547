/*
 * Holds the player's level, titles and guild values as plain records, which do not check what is
 * stored in them.
 */
namespace Quorlane.Records;

[Record(0x152944D7)]
public sealed partial class KorvoUserLevelParameter
{
    public int experienceCurrentLevel, experienceNextLevel, level, stamina, experience;
    public short friendCount, itemBagUsefulSize, itemBagNextLevel;
}

/// <summary>A title that the player has earned.</summary>
[Record(0x494C76A1)]
public sealed partial class KorvoXTitleResult
{
    public const int NS = 20;

    public int arrayIndex, level, sortId;
    public uint index;
    /// <summary>
    /// The array has 20 elements for any name. Copying a shorter name into a used record leaves old
    /// characters behind it unless they are cleared.
    /// </summary>
    public readonly char[] name = new char[NS];
    public byte select;
}

[Record(0x1CF773B3)]
public sealed partial class KorvoGuildParameter
{
    public int level, eventPoint;
}

[Record(0x41E61E05)]
public sealed partial class KorvoGuildSkillResult
{
    public int level;
    public uint skillIndex;
    public byte getMode;
}
