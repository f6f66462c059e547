namespace Quorlane.GameCore.Data;

/// <summary>The costs and limits for the growth of characters and items of one rarity. They come from the table "growth".</summary>
sealed record Rates(int Lesson, int PassedOn, int LessonMoney, int Luck, int Lucky, int LimitMoney, int[] LimitMaterials, int Junk, int MaterialsLeft, int ItemLimit,
    int ItemCosts, int AwakeLevel, int Training)
{
    static readonly Rates[] byRarity = TableReader.Read<Rates>("growth");

    public static Rates Of(int rarity) => byRarity[Math.Clamp(rarity, 1, byRarity.Length) - 1];
    public static int BestRarity => byRarity.Length;
}
