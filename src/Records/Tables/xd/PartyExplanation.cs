namespace Quorlane.Records.xd.PartyExplanation;

/// <summary>Rows are asked for by the key of the creature.</summary>
public enum Index { NONE, MAX = 349 }

/// <summary>Who a character is.</summary>
[PackedRow(0x4EC02D90)]
public sealed partial class DataInfo
{
    [Text("info")] public uint messageId;
    /// <summary>Who speaks the character.</summary>
    [Text] public uint cvNameId;
    [Text] public readonly uint[] nameId = new uint[3];
    [Text] public readonly uint[] kanaId = new uint[3];
    public uint birthday, oldAndBlood;

    /// <summary>Month and day are 0 when nobody knows them.</summary>
    [Bits(nameof(birthday), 16, 23)] public partial int GetBirthMonth();
    [Bits(nameof(birthday), 8, 15), Column("birth date")] public partial int GetBirthDay();
    /// <summary>Nobody knows it from 9999 on.</summary>
    [Bits(nameof(oldAndBlood), 0, 15)] public partial int GetAge();
    [Bits(nameof(oldAndBlood), 16, 31)] public partial BLOOD_TYPE GetBloodType();
}

/// <summary>0 when it is unknown.</summary>
public enum BLOOD_TYPE { A = 1, B, O, AB }
