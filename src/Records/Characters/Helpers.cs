namespace Quorlane.Records;

/// <summary>The request to create a helper. In the message, the records of the helper's three items follow this one.</summary>
[Record(0x1BC7D809)]
public sealed partial class KorvoCreatePartyParameter
{
    public int hp, level, rarityOffset, synthRank, pAttack, defense, sAttack, xDefense, speed, luck;
    public uint index;
}

[Record(0x701CC878)]
public sealed partial class KorvoCreateItemParameter
{
    public uint index;
    public short maxLevel, count, level;
    public byte awakeTZ;
}

/// <summary>The player who owns a helper.</summary>
[Record(0x68266B52)]
public sealed partial class KorvoSukettoUserNameAndIdParameter
{
    public int id0, id1, guildLevel;
    public readonly char[] name = new char[20];
    /// <summary>The relation to the other player. One of <see cref="KorvoConst.ForeignerMode"/>.</summary>
    public byte foreignerMode;
}

/// <summary>A helper who is provided by the game and not by another player.</summary>
[Record(0x2E0BD10A)]
public sealed partial class KorvoAdministerGuestResult
{
    public const int LEN = 5000;

    public int xid;
    public uint dungeonIndex0, dungeonIndex1, dungeonIndex2, dungeonIndex3, messageId, explaId;
    public short priority, countDay;
    /// <summary>The character as JSON text, in the format of the game core.</summary>
    public readonly char[] json = new char[LEN];
}

[Record(0x6ED476E9)]
public sealed partial class KorvoAdministerGuestState
{
    public int xid, value, time;
}
