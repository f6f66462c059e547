namespace Quorlane.Records;

/// <summary>A party: its members, the last of them a guest, and where it is.</summary>
[Record(0x234ECED4), CopiesTo(typeof(KorvoPartyUnitMarkerInDungeon))]
public sealed partial class KorvoPartyUnitMarker
{
    public const int PC = 4, MC = 20;

    /// <summary>When its timed mission began; the time of day is in deliveryParameter1, from the highest byte on.</summary>
    public int deliveryDateTime;
    public int deliveryParameter0, deliveryParameter1;
    public readonly uint[] xid = new uint[PC];
    public uint dungeonIndex;
    public short floorIndex, deliveryRewardValue, deliveryBoostQuestDrop, deliveryBoostQuestItem;
    public readonly char[,] name = new char[PC, MC];
    public byte bossFlag, unitIndex;
    /// <summary>One of <see cref="Const.PartyUnitPlayingStatus"/>.</summary>
    public byte status;
}

/// <summary>The party that is in a dungeon.</summary>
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

/// <summary>What keeps a character from leaving for good.</summary>
public enum CharacterTie : byte { None, Away, Hospital, Party, Lent }

[Record(0x1D63CF48)]
public sealed partial class KorvoPartyOnGroundResult
{
    public uint xid;
    /// <summary>A <see cref="CharacterTie"/>.</summary>
    public byte onGroundMode;
}

/// <summary>A name in three parts, and how to read it.</summary>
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

/// <summary>How full the roster or the warehouse is.</summary>
[Record(0x27496178)]
public sealed partial class KorvoUsefulSizeParameter
{
    /// <summary>The first is what it holds.</summary>
    public readonly int[] incount = new int[2];
    /// <summary>What it can hold.</summary>
    public int nowsize;
    /// <summary>What it can be extended to.</summary>
    public int playingUsefulMaxSize;
    public int bufferMaxSize;
}
