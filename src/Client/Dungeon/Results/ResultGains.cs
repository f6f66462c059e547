using System.Numerics;
using Quorlane.Client.Ui.Motion;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Dungeon;

/// <summary>The player's rank and money. What the party has earned in the run flies there as small icons.</summary>
public sealed class ResultGains : Component
{
    const int Copies = 10, TopRank = 99_999_999, Usual = 100;
    const float FlightTime = 0.5f, Scatter = 40;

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

    public bool IsPromoted => run.userLevel[1] > run.userLevel[0];

    public void Prepare(KorvoDungeonResultViewParameter run)
    {
        this.run = run;
        Rank.Text = $"{run.userLevel[0]}";
        Gauge.Fill = ShareOf(run.userLevel[0], run.userExperience[0]);
        Experience.InitValue(run.userExperience[1] - run.userExperience[0]);
        Earned.InitValue(run.carryVellinCount);
        Money.InitValue(GameData.Instance.GetMoneyForLog() - run.carryVellinCount);
        ShowRate(ExperienceRate, run.boostMultipleUserExperience);
        ShowRate(MoneyRate, run.boostMultipleVellin);
    }

    /// <summary>Updates the player's money after a sale. The money from the run is not included, because it is added later.</summary>
    public void CountMoney() => Money.Value = GameData.Instance.GetMoneyForLog() - run.carryVellinCount;

    public async Routine Collect(ResultPace pace)
    {
        bool learnt = run.userExperience[1] > run.userExperience[0];
        if (learnt) Fly(ExperienceIcon, Gauge.Object, 0);
        if (run.carryVellinCount > 0) Fly(MoneyIcon, PurseIcon, 0.2f);
        if (!learnt && run.carryVellinCount <= 0) return;
        await pace.Beat(FlightTime);
        Experience.Value = 0;
        Money.Value += run.carryVellinCount;
        Earned.Value = 0;
        if (learnt) FillTo(IsPromoted ? 1 : ShareOf(run.userLevel[1], run.userExperience[1]));
        await pace.Beat(FlightTime);
        foreach (var number in new[] { Experience, Money, Earned }) number.Finish();
        Gauge.Object.FinishTweens();
    }

    public void ShowNewRank()
    {
        Rank.Text = $"{run.userLevel[1]}";
        Rank.Object.PunchScale(0.5f, 0.5f);
        Gauge.Fill = 0;
        FillTo(ShareOf(run.userLevel[1], run.userExperience[1]));
    }

    void FillTo(float share) => Gauge.Object.Tween(Gauge.Fill, share, FlightTime, part => Gauge.Fill = part, Ease.OutQuad);

    static void ShowRate(Label label, int percent)
    {
        label.Object.Active = percent > Usual;
        label.Text = $"×{percent / 100.0:F2}";
    }

    /// <summary>Returns how far the player has come on the way to the next rank, from 0 to 1. With the highest rank it is 1.</summary>
    static float ShareOf(int rank, int experience)
    {
        long from = StartOf(rank), next = StartOf(rank + 1);
        return next >= TopRank || next <= from ? 1 : (float)((double)(experience - from) / (next - from));
    }

    static uint StartOf(int rank) => GameData.Instance.ReadUserLevelDataInfo(rank).Experience;

    void Fly(SceneObject icon, SceneObject to, float delay)
    {
        var random = Fate.Dice();
        for (int i = 0; i < Copies; i++)
        {
            var copy = icon.Copy(Object);
            copy.WorldPosition = icon.WorldPosition + new Vector3(random.NextSingle() * 2 - 1, random.NextSingle() - 0.5f, 0) * Scatter;
            copy.MoveWorldTo(to.WorldPosition, FlightTime, Ease.InOutQuad).After(delay + i * 0.02f).AtEnd(copy.Destroy);
        }
    }
}
