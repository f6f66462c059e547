namespace Quorlane.Records;

/// <summary>A recipe in the list of recipes.</summary>
[Record(0x68918CFC)]
public sealed partial class KorvoSynthItemIndexParameter
{
    public int index;
    public readonly char[] name = new char[20];
    public byte newIconFlag, executeEnableFlag, rarity, unlockFlag;
}

[Record(0x23F71618)]
public sealed partial class KorvoSynthItemRecipeName
{
    public const int LEN = 20;

    public readonly char[] str = new char[LEN];
}

/// <summary>The counts of new recipes: in total, for each kind of item, and for the weapons of each class.</summary>
[Record(0x5A03E1C9)]
public sealed partial class KorvoSynthItemRecipeAttentionNumberResult
{
    public const int CL = 32;

    public readonly int[] newIconWeaponClassCount = new int[CL];
    public int newIconWeaponCount, newIconArmorCount, newIconAccessoryCount, newIconPotionCount, newIconAllCount;
}

/// <summary>The item that the player has crafted.</summary>
[Record(0x42599694)]
public sealed partial class KorvoSynthItemResult
{
    public int result;
    public uint itemIndex, itemXID, lapisIndex;
    public short itemCount, itemLevel;
    public readonly char[] itemName = new char[20];
    public readonly char[] itemIconName = new char[20];
}
