using System.Numerics;
using Quorlane.Client.Ui.Motion;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Dungeon;

/// <summary>The player's rank and money. What the party has earned in the run flies there as small icons.</summary>
public sealed class ResultGains : Component
{
    // The indices in pairs of values from before and after the run.
    const int Before = 0, After = 1;
    const int Copies = 10, UnreachableExperience = 99_999_999, NormalPercent = 100;
    const float FlightTime = 0.5f, MoneyDelay = 0.2f, CopyInterval = 0.02f, Scatter = 40;

    KorvoDungeonResultViewParameter run = null!;

    public Label Rank { get; set; } = null!;
    public Image Gauge { get; set; } = null!;
    public CountNumber Experience { get; set; } = null!;
    public Label ExperienceRate { get; set; } = null!;
    public SceneObject ExperienceIcon { get; set; } = null!;
    public CountNumber Money { get; set; } = null!;
    public CountNumber Earned { get; set; } = null!;
    public Label MoneyRate { get; set; } = null!;
    public SceneObject MoneyIcon { get; set; } = null!;
    public SceneObject PurseIcon { get; set; } = null!;

    public int NewRank => run.userLevel[After];
    public bool IsPromoted => NewRank > run.userLevel[Before];

    public void Prepare(KorvoDungeonResultViewParameter run)
    {
        this.run = run;
        Rank.Text = $"{run.userLevel[Before]}";
        Gauge.Fill = ProgressOf(run.userLevel[Before], run.userExperience[Before]);
        Experience.InitValue(run.userExperience[After] - run.userExperience[Before]);
        int earnedMoney = run.carryVellinCount;
        Earned.InitValue(earnedMoney);
        // The game core has already given the earned money to the player, but the page adds it later.
        Money.InitValue(GameData.Instance.GetMoneyForLog() - earnedMoney);
        ShowRate(ExperienceRate, run.boostMultipleUserExperience);
        ShowRate(MoneyRate, run.boostMultipleVellin);
    }

    /// <summary>Updates the player's money after a sale. The money from the run is not included, because it is added later.</summary>
    public void UpdateMoney() => Money.Value = GameData.Instance.GetMoneyForLog() - run.carryVellinCount;

    /// <summary>Adds the earned money and experience to those of the player, with an animation.</summary>
    public async Routine AnimateMoneyAndExperience(ResultPace pace)
    {
        bool hasExperience = run.userExperience[After] > run.userExperience[Before];
        int earnedMoney = run.carryVellinCount;
        bool hasMoney = earnedMoney > 0;
        if (hasExperience) FlyTo(ExperienceIcon, Gauge.Object, delay: 0);
        if (hasMoney) FlyTo(MoneyIcon, PurseIcon, MoneyDelay);
        if (!hasExperience && !hasMoney) return;
        await pace.WaitSeconds(FlightTime);
        // Setting Value starts an animation, in which the number on the screen counts to the new value.
        Experience.Value = 0;
        Money.Value += earnedMoney;
        Earned.Value = 0;
        if (hasExperience) FillTo(IsPromoted ? 1 : ProgressOf(NewRank, run.userExperience[After]));
        await pace.WaitSeconds(FlightTime);
        foreach (var number in new[] { Experience, Money, Earned }) number.Finish();
        Gauge.Object.FinishTweens();
    }

    public void ShowNewRank()
    {
        Rank.Text = $"{NewRank}";
        Rank.Object.PunchScale(0.5f, 0.5f);
        Gauge.Fill = 0;
        FillTo(ProgressOf(NewRank, run.userExperience[After]));
    }

    void FillTo(float share) => Gauge.Object.Tween(Gauge.Fill, share, FlightTime, part => Gauge.Fill = part, Ease.OutQuad);

    static void ShowRate(Label label, int percent)
    {
        label.Object.Active = percent > NormalPercent;
        label.Text = $"×{percent / 100.0:F2}";
    }

    /// <summary>Returns how far the player has come on the way to the next rank, from 0 to 1. With the highest rank it is 1.</summary>
    static float ProgressOf(int rank, int experience)
    {
        long start = ExperienceAt(rank), end = ExperienceAt(rank + 1);
        bool isHighestRank = end >= UnreachableExperience || end <= start;
        return isHighestRank ? 1 : (float)((double)(experience - start) / (end - start));
    }

    /// <summary>Returns the experience at which a rank begins.</summary>
    static uint ExperienceAt(int rank) => GameData.Instance.ReadUserLevelDataInfo(rank).Experience;

    /// <summary>Lets several copies of an icon fly to another object.</summary>
    void FlyTo(SceneObject icon, SceneObject target, float delay)
    {
        var random = Fate.Dice();
        for (int i = 0; i < Copies; i++)
        {
            var copy = icon.Copy(Object);
            // Place each copy at random in an area around the icon. The area is twice as wide as it is high.
            float aside = random.NextSingle() * 2 - 1;
            float up = random.NextSingle() - 0.5f;
            copy.WorldPosition = icon.WorldPosition + new Vector3(aside, up, 0) * Scatter;
            copy.MoveWorldTo(target.WorldPosition, FlightTime, Ease.InOutQuad).After(delay + i * CopyInterval).AtEnd(copy.Destroy);
        }
    }
}
