namespace Quorlane.Records.xd.PartyExplanation;

/// <summary>This table has no keys of its own. Each row belongs to a character, and has the key of that character.</summary>
public enum Index { NONE, MAX = 349 }

/// <summary>The profile of a character.</summary>
[PackedRow(0x4EC02D90)]
public sealed partial class DataInfo
{
    [Text("info")] public uint messageId;
    /// <summary>The name of the character's voice actor.</summary>
    [Text] public uint cvNameId;
    [Text] public readonly uint[] nameId = new uint[3];
    [Text] public readonly uint[] kanaId = new uint[3];
    public uint birthday, oldAndBlood;

    /// <summary>Returns the month of the character's birthday. The month and the day are 0 if they are unknown.</summary>
    [Bits(nameof(birthday), 16, 23)] public partial int GetBirthMonth();
    [Bits(nameof(birthday), 8, 15), Column("birth date")] public partial int GetBirthDay();
    /// <summary>Returns the age of the character. From 9999 on, it is unknown.</summary>
    [Bits(nameof(oldAndBlood), 0, 15)] public partial int GetAge();
    [Bits(nameof(oldAndBlood), 16, 31)] public partial BLOOD_TYPE GetBloodType();
}

/// <summary>The blood type of a character. 0 if it is unknown.</summary>
public enum BLOOD_TYPE { A = 1, B, O, AB }
