namespace Quorlane.Records.xd.ClassLevel;

public enum Index { NONE, MAX = 70 }

/// <summary>Something to learn in the tree of a class.</summary>
[PackedRow(0x51B0B10A)]
public sealed partial class DataInfo
{
    public uint messageId;
    public uint parentIndex, classIndex;
    public uint skillIndex, recipeIndex;
    public uint supportLevel;
    public readonly uint[] itemIndex = new uint[4];
    public uint itemCount01, itemCount23;
    public uint viewEffectAndValue, vellinAndHideFlag, bitIndexAndXpAndYpAndChildCount;
    public readonly uint[] childIndex = new uint[4];

    [Bits(nameof(viewEffectAndValue), 0, 15)] public partial ViewEffect GetViewEffect();
    /// <summary>Stands in its word raised by 10000, so that it can be below 0.</summary>
    public int GetViewValue() => (int)viewEffectAndValue.Bits(16, 31) - 10000;
    public void SetViewValue(int value) => viewEffectAndValue = viewEffectAndValue.WithBits(16, 31, (uint)(value + 10000));
    [Bits(nameof(vellinAndHideFlag), 24, 24)] public partial bool IsHidden();
    /// <summary>Its bit among those that tell what a class has learned.</summary>
    [Bits(nameof(bitIndexAndXpAndYpAndChildCount), 0, 4)] public partial int GetBitIndex();
    /// <summary>How far down it stands in the tree.</summary>
    [Bits(nameof(bitIndexAndXpAndYpAndChildCount), 16, 23)] public partial int GetYp();
}

/// <summary>What learning it changes. From MultiPDefense on it is a percentage.</summary>
public enum ViewEffect
{
    None, Support, Recipe, AddHp, AddPAttack, AddPDefense, AddSAttack, AddSDefense,
    MultiPDefense, MultiSpeed, MultiHealHp, MultiHealSp, MultiExp, MultiBelly, MultiCritical, MultiZombie, MultiChase, MultiGuard,
    MultiHp, MultiPAttack, MultiSAttack,
}
