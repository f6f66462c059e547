namespace Quorlane.Records;

[Record(0x7DC5C7C6)]
public sealed partial class KorvoMainMenuParameter
{
    public int reserv;
}

[Record(0x79AABC23)]
public sealed partial class KorvoMainMenuResult
{
    /// <summary>One of <see cref="KorvoConst.MainMenuResult"/>.</summary>
    public int result;
}

[Record(0x319BCFB7)]
public sealed partial class KorvoYesNoMenuParameter
{
    public const int ML = 200, SL = 20;

    /// <summary>One of <see cref="KorvoConst.YesNoMenuMode"/>.</summary>
    public int mode;
    public readonly char[] message = new char[ML];
    public readonly char[] yesMessage = new char[SL];
    public readonly char[] noMessage = new char[SL];
    /// <summary>Flags of the question about the stairs. Bit 0: floor numbers are hidden. Bit 1: only the present floor is shown.</summary>
    public byte flag;
}

[Record(0x17C4DCD4)]
public sealed partial class KorvoYesNoMenuResult
{
    /// <summary>One of <see cref="KorvoConst.YesNoMenuResultCode"/>.</summary>
    public int status;
}

/// <summary>The question after a defeat whether to call other players for rescue. It lists everything that the party would lose.</summary>
[Record(0x4C435CE2)]
public sealed partial class KorvoAskRescueRequestMenuParameter
{
    public const int PC = 4, SZ = 20, IC = 40, EC = 12;

    public readonly int[] itemPrice = new int[IC];
    public readonly int[] equipPrice = new int[EC];
    /// <summary>How often the party can still call for rescue.</summary>
    public int count;
    /// <summary>
    /// Whether the party can call for rescue, and why not. One of the values of <see cref="KorvoConst.YesNoMenuMode"/> whose names begin with "Resque".
    /// </summary>
    public int mode;
    public readonly uint[] itemFlag = new uint[IC];
    public readonly uint[] itemKind = new uint[IC];
    public readonly uint[] creatureIndex = new uint[PC];
    public readonly uint[] equipIndex = new uint[EC];
    public readonly uint[] equipFlag = new uint[EC];
    public readonly uint[] equipKind = new uint[EC];
    public readonly uint[] itemIndex = new uint[IC];
    public readonly char[,] creatureName = new char[PC, SZ];
    public readonly char[,] itemName = new char[IC, SZ];
    public readonly char[,] equipName = new char[EC, SZ];
}

/// <summary>The request to show the state of a character.</summary>
[Record(0x7D6B4518)]
public sealed partial class KorvoStatusMenuParameter
{
    public const int IX = 3, NL = 20;

    public int mode;
    public readonly uint[] equipItemXID = new uint[IX];
    public uint creatureXID;
    public readonly char[,] equipItemName = new char[IX, NL];
}

[Record(0x446CFC75)]
public sealed partial class KorvoStatusMenuResult
{
    /// <summary>One of <see cref="KorvoStatusMenuResultCode"/>.</summary>
    public int result;
}

/// <summary>Tells whether there is an item ahead onto which the leader can step without picking it up.</summary>
[Record(0x10D4F56A)]
public sealed partial class KorvoRideItemMenuParameter
{
    public byte enableFlag;
}

[Record(0x02E287C7)]
public sealed partial class KorvoRideItemMenuResult
{
    /// <summary>What the player has decided: 1 if the leader stays where he is, 2 if he steps onto the item ahead without picking it up.</summary>
    public byte result;
}

[Record(0x023CC63B)]
public sealed partial class KorvoHealerAskMenuParameter
{
    public const int PC = 4, NS = 20;

    public readonly uint[] partyIndex = new uint[PC];
    public readonly uint[] partyXID = new uint[PC];
    public readonly char[,] partyName = new char[PC, NS];
    public readonly byte[] checkFlag = new byte[PC];
    public readonly byte[] selectEnableFlag = new byte[PC];
}

[Record(0x5F2EAD58)]
public sealed partial class KorvoHealerAskMenuResult
{
    public const int PC = 4;

    public readonly byte[] checkFlag = new byte[PC];
    public byte result;
}

/// <summary>The request to choose a member as the target of an item or a skill.</summary>
[Record(0x68CF8E83)]
public sealed partial class KorvoSelectPartyTargetMenuParameter
{
    public const int MP = 4, NS = 20;

    public readonly uint[] partyXID = new uint[MP];
    public readonly uint[] partyIndex = new uint[MP];
    public uint useItemXID, useItemFlag, useSkillIndex;
    public readonly char[,] partyName = new char[MP, NS];
    /// <summary>For each member, 0 if the member cannot be chosen. The member with the highest value is selected at first.</summary>
    public readonly byte[] selectFlag = new byte[MP];
    public byte mode;
}

[Record(0x095D89A0)]
public sealed partial class KorvoSelectPartyTargetMenuResult
{
    /// <summary>The chosen member; 0 if the player has canceled.</summary>
    public uint XID;
    public byte result;
}

public static class KorvoStatusMenuResultCode { public const int None = 0, Ok = 1; }
