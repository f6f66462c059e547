namespace Quorlane.Records;

/// <summary>The menu with the skills of a member.</summary>
[Record(0x25DD4A4B)]
public sealed partial class KorvoSkillShotMenuParameter
{
    public const int LC = 6;

    public readonly uint[] skillIndex = new uint[LC];
    public uint XID;
    public readonly char[,] skillName = new char[LC, 20];
    public readonly byte[] specialFlag = new byte[LC];
    /// <summary>For each skill: 1 if the member can use it now, otherwise 0.</summary>
    public readonly byte[] shotEnable = new byte[LC];
}

[Record(0x02CF3168)]
public sealed partial class KorvoSkillShotMenuResult
{
    /// <summary>One of <see cref="KorvoConst.SkillShotMenuResultCode"/>; 0 while the player only looks at a skill.</summary>
    public int result;
    public uint shotSkillIndex, leaderChangeXID;
}

/// <summary>An old menu with four skills. No screen uses it any more.</summary>
[Record(0x28FAF867)]
public sealed partial class KorvoSkillMenuParameter
{
    public const int IC = 4, NS = 40;

    public readonly uint[] skillIndex = new uint[IC];
    public readonly char[,] skillName = new char[IC, NS];
    public readonly char[,] skillExpla = new char[IC, 100];
}

[Record(0x0F240584)]
public sealed partial class KorvoSkillMenuResult
{
    /// <summary>One of <see cref="KorvoSkillMenuResultCode"/>.</summary>
    public int result;
}

public static class KorvoSkillMenuResultCode { public const int None = 0, Bottom = 1, Right = 2, Top = 3, Left = 4, Cancel = 5; }
