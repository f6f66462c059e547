namespace Quorlane.Records;

/// <summary>The request of a party to enter a dungeon.</summary>
[Record(0x3D0732AA)]
public sealed partial class KorvoEnterDungeonParameter
{
    public const int PASS = 20, LOGS = 4;

    public int dateTime;
    public uint seedValue;
    /// <summary>The ID of the run in the play log.</summary>
    public uint KPIId;
    public uint dungeonIndex;
    public short unitIndex, floorIndex;
    public readonly char[] logSignature = new char[LOGS];
    /// <summary>The random key of the run. It fills the whole array, without a zero at its end.</summary>
    public readonly char[] passPhrase = new char[PASS];
    public byte enterFromPortalFlag, resumeFlag___;
}

/// <summary>Tells which of the eight entry conditions of a dungeon a party fails. The "NgFlag" of a failed condition is 1.</summary>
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

/// <summary>The request to dispatch a party, which then explores a dungeon on its own.</summary>
[Record(0x4942994D)]
public sealed partial class KorvoDeliveryDungeonParameter
{
    public int dateTime;
    /// <summary>The same area as in areaIndex.</summary>
    public int parameter0;
    /// <summary>The time of day as 0xHHMMSS00: the highest byte is the hour, followed by the minute and the second.</summary>
    public int parameter1;
    public uint areaIndex, dungeonIndex, KPIId;
    public short unitIndex;
}
