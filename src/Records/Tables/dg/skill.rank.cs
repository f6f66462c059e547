/*
 * Keeps eight ranks per row as signed bytes, so each spans -128 to 127.
 */
namespace Quorlane.Records.dg.skill.rank;

public enum Index { NONE, MAX = 44 }

[Row(0x4C2AC7F8)]
public sealed partial class DataInfo
{
    public sbyte PhysicalAttackRank, DefenseRank, SpecialAttackRank, ExtraDefenseRank, AgilityRank, LuckRank, HitRank, DodgeRank;
}
