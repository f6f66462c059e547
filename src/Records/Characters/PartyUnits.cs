namespace Quorlane.Records;

/// <summary>A party: its members, their dungeon and its state. The last member is a helper.</summary>
[Record(0x234ECED4), CopiesTo(typeof(KorvoPartyUnitMarkerInDungeon))]
public sealed partial class KorvoPartyUnitMarker
{
    public const int PC = 4, MC = 20;

    /// <summary>The date of the dispatch. Its time is in deliveryParameter1: hour, minute and second, from the highest byte on.</summary>
    public int deliveryDateTime;
    public int deliveryParameter0, deliveryParameter1;
    public readonly uint[] xid = new uint[PC];
    public uint dungeonIndex;
    public short floorIndex, deliveryRewardValue, deliveryBoostQuestDrop, deliveryBoostQuestItem;
    public readonly char[,] name = new char[PC, MC];
    public byte bossFlag, unitIndex;
    /// <summary>What the party is doing, for example a run in a dungeon. A value of <see cref="Const.PartyUnitPlayingStatus"/>.</summary>
    public byte status;
}

/// <summary>The party that is in a dungeon now.</summary>
[Record(0x557280ED)]
public sealed partial class KorvoPartyUnitMarkerInDungeon
{
    public const int PC = 4, MC = 20;

    public readonly uint[] xid = new uint[PC];
    public uint dungeonIndex;
    public short rescueCount, floorIndex;
    public readonly char[,] name = new char[PC, MC];
    public byte unitIndex, status, bossFlag;
}

[Record(0x667FDBBC)]
public sealed partial class KorvoWritePartyUnitParameter
{
    public const int PC = 4;

    public readonly uint[] xid = new uint[PC];
}

[Record(0x6C5AB2F4)]
public sealed partial class KorvoWritePartyUnitDeliveryParameter
{
    public int dateTime, parameter0, parameter1;
}

/// <summary>Why the player cannot part with a character at the moment.</summary>
public enum CharacterTie : byte { None, Away, Hospital, Party, Lent }

[Record(0x1D63CF48)]
public sealed partial class KorvoPartyOnGroundResult
{
    public uint xid;
    /// <summary>Why the player cannot part with the character now, for example a stay in hospital. A value of <see cref="CharacterTie"/>.</summary>
    public byte onGroundMode;
}

/// <summary>The name of a character in three parts, and how each part is pronounced.</summary>
[Record(0x158894F9)]
public sealed partial class KorvoPartyExplanationName
{
    public const int NL = 24;

    public readonly char[] name0 = new char[NL];
    public readonly char[] name1 = new char[NL];
    public readonly char[] name2 = new char[NL];
    public readonly char[] kana0 = new char[NL];
    public readonly char[] kana1 = new char[NL];
    public readonly char[] kana2 = new char[NL];
}

/// <summary>The number of characters or items that the player has, and the number that there is room for.</summary>
[Record(0x27496178)]
public sealed partial class KorvoUsefulSizeParameter
{
    /// <summary>The number of characters or items that the player has is at index 0. Index 1 is not used.</summary>
    public readonly int[] incount = new int[2];
    /// <summary>The number of characters or items that there is room for at present.</summary>
    public int nowsize;
    /// <summary>The number of characters or items that there is room for after all extensions.</summary>
    public int playingUsefulMaxSize;
    public int bufferMaxSize;
}
