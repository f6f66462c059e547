namespace Quorlane.Records.xd.ClassLevel;

public enum Index { NONE, MAX = 70 }

/// <summary>A node in the skill tree of a class.</summary>
[PackedRow(0x51B0B10A)]
public sealed partial class DataInfo
{
    [Text("name")] public uint messageId;
    [Column("parent"), Refers(typeof(Index))] public uint parentIndex;
    [Column("class"), Refers(typeof(dg.xclass.Index))] public uint classIndex;
    [Column("skill"), Refers(typeof(dg.skill.Index))] public uint skillIndex;
    [Column("recipe"), Refers(typeof(xd.SynthItemRecipe.Index))] public uint recipeIndex;
    public uint supportLevel;
    [Column("materials"), Refers(typeof(dg.item.Index))] public readonly uint[] itemIndex = new uint[4];
    public uint itemCount01;
    public uint itemCount23;
    public uint viewEffectAndValue;
    public uint vellinAndHideFlag;
    public uint bitIndexAndXpAndYpAndChildCount;
    [Column("children"), Refers(typeof(Index))] public readonly uint[] childIndex = new uint[4];

    [Column("counts")] public int GetItemCount(int at) => RowValues.Count(itemCount01, itemCount23, at);
    public void SetItemCount(int at, uint count) => RowValues.SetCount(ref itemCount01, ref itemCount23, at, count);
    [Bits(nameof(viewEffectAndValue), 0, 15)] public partial ViewEffect GetViewEffect();
    /// <summary>Returns the value that is shown for the node. It is stored plus 10000, because it can be below 0.</summary>
    public int GetViewValue() => (int)viewEffectAndValue.Bits(16, 31) - 10000;
    public void SetViewValue(int value) => viewEffectAndValue = viewEffectAndValue.WithBits(16, 31, (uint)(value + 10000));
    [Bits(nameof(vellinAndHideFlag), 0, 15), Column("money")] public partial int GetVellin();
    /// <summary>Returns whether the node is locked, so that no player can learn it yet.</summary>
    [Bits(nameof(vellinAndHideFlag), 24, 24), Column("locked")] public partial bool IsHidden();
    /// <summary>Returns the index of this node's bit. The learnt nodes of a class are saved as a bit field.</summary>
    [Bits(nameof(bitIndexAndXpAndYpAndChildCount), 0, 4), Column("bit")] public partial int GetBitIndex();
    /// <summary>Returns the row of the tree in which the node is shown, from the top.</summary>
    [Bits(nameof(bitIndexAndXpAndYpAndChildCount), 16, 23), Column("row")] public partial int GetYp();
}

/// <summary>What a learnt node gives to the characters of its class. For MultiPDefense and all members after it, the gain is a percentage.</summary>
public enum ViewEffect
{
    None, Support, Recipe, AddHp, AddPAttack, AddPDefense, AddSAttack, AddSDefense,
    MultiPDefense, MultiSpeed, MultiHealHp, MultiHealSp, MultiExp, MultiBelly, MultiCritical, MultiZombie, MultiChase, MultiGuard,
    MultiHp, MultiPAttack, MultiSAttack,
}
