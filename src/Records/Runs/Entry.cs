namespace Quorlane.Records;

/// <summary>A party wants to enter a dungeon.</summary>
[Record(0x3D0732AA)]
public sealed partial class KorvoEnterDungeonParameter
{
    public const int PASS = 20, LOGS = 4;

    public int dateTime;
    public uint seedValue;
    /// <summary>The run's number in the play log.</summary>
    public uint KPIId;
    public uint dungeonIndex;
    public short unitIndex, floorIndex;
    public readonly char[] logSignature = new char[LOGS];
    /// <summary>The run's key, which fills the whole array.</summary>
    public readonly char[] passPhrase = new char[PASS];
    public byte enterFromPortalFlag, resumeFlag___;
}

/// <summary>How the party meets the dungeon's eight conditions; a flag that is not 0 tells of one it fails.</summary>
[Record(0x4B1524CE)]
public sealed partial class KorvoEnterDungeonResultByJCost
{
    public int resultCode, tzCheckData, sukettoNGCheckData, classRankCheckData, classModeCheckData, equipModeCheckData, equipAwakeCheckData,
        equipLevelCheckData, memberCountCheckData, classRankValue, classModeValue, equipModeValue, equipLevelValue, memberCountValue;
    public byte equipAwakeNgFlag, equipLevelNgFlag, memberCountNgFlag, tzNgFlag, sukettoNgFlag, classRankNgFlag, classModeNgFlag, equipModeNgFlag;
}

[Record(0x72F74684)]
public sealed partial class KorvoDungeonNeedUnlockKeyCountResult
{
    public int NeedKeyCount, NowKeyCount, DataKeyCount;
}

/// <summary>A party leaves on a timed mission of its own.</summary>
[Record(0x4942994D)]
public sealed partial class KorvoDeliveryDungeonParameter
{
    public int dateTime;
    /// <summary>The area once more.</summary>
    public int parameter0;
    /// <summary>The time of day, from the highest byte on: hour, minute, second.</summary>
    public int parameter1;
    public uint areaIndex, dungeonIndex, KPIId;
    public short unitIndex;
}
