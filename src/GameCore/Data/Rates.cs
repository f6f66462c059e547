namespace Quorlane.GameCore.Data;

/// <summary>The numbers of growth for a rarity.</summary>
sealed record Rates(int Lesson, int PassedOn, int LessonMoney, int Luck, int Lucky, int LimitMoney, int Junk, int MaterialsLeft, int ItemLimit,
    int ItemCosts, int AwakeLevel, int Training)
{
    static readonly Rates[] all = [.. new Sheet("growth").Lines.Select(line => Read([.. line.Cells.Skip(1).Select(int.Parse)]))];

    public static Rates Of(int rarity) => all[Math.Clamp(rarity, 1, all.Length) - 1];
    public static int BestRarity => all.Length;

    static Rates Read(int[] of) => new(of[0], of[1], of[2], of[3], of[4], of[5], of[6], of[7], of[8], of[9], of[10], of[11]);
}
