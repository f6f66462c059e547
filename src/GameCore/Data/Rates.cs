namespace Quorlane.GameCore.Data;

/// <summary>The costs and limits for growth at one rarity. In a fusion, a character learns from others, its teachers, who are used up.</summary>
/// <param name="Lesson">The experience that a teacher of this rarity always gives.</param>
/// <param name="PassedOn">How much of the teacher's own experience the learner gets in addition to Lesson, in percent.</param>
/// <param name="LessonMoney">The price of a fusion for each teacher and each level of the learner.</param>
/// <param name="Luck">The chance that a fusion is lucky and gives more experience than usual, in percent.</param>
/// <param name="Lucky">The experience from a lucky fusion, in percent of the usual amount.</param>
/// <param name="LimitMoney">The price for a higher level limit.</param>
/// <param name="LimitMaterials">How many of each material a higher level limit of an item costs.</param>
/// <param name="Junk">The number of junk points that the player gets for dismantling an item.</param>
/// <param name="MaterialsLeft">How many of its materials are left when an item is dismantled, in percent.</param>
/// <param name="ItemLimit">The highest level limit that an item can reach.</param>
/// <param name="ItemCosts">The row of the table "enhance-costs" with the prices for enhancing an item.</param>
/// <param name="AwakeLevel">The level that a character needs for an awakening.</param>
/// <param name="Training">The experience that a teacher gives if it exists only for fusions.</param>
sealed record Rates(
    int Lesson, int PassedOn, int LessonMoney, int Luck, int Lucky, int LimitMoney, int[] LimitMaterials, int Junk, int MaterialsLeft, int ItemLimit,
    int ItemCosts, int AwakeLevel, int Training)
{
    static readonly Rates[] byRarity = TableReader.Read<Rates>("growth");

    public static Rates Of(int rarity) => byRarity[Math.Clamp(rarity, 1, byRarity.Length) - 1];
    public static int BestRarity => byRarity.Length;
}
