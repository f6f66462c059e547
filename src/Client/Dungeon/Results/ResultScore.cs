using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Motion;
using Quorlane.Engine;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>The score counts up along a gauge. Diamonds land when it reaches them, one after the other, however fast it goes.</summary>
public sealed class ResultScore : Component, IUpdate
{
    const float EndOfMeter = 16, AsideX = 800, SlideTime = 0.45f, RowBeat = 0.18f, BonusBeat = 0.4f, LandingTime = 0.22f, MedalBeat = 0.32f;

    static readonly string[] sounds = ["BRONZE", "SILVER", "GOLD"];

    uint[] goals = [];
    int medals, mostMedals;
    double nextMedal;

    public CountNumber Points { get; set; } = null!;

    /// <summary>What only a score with diamonds has.</summary>
    public SceneObject[] Goals { get; set; } = [];
    public Image Meter { get; set; } = null!;
    public SceneObject[] Arrows { get; set; } = [];
    public SceneObject[] Diamonds { get; set; } = [];
    public SceneObject[] Rows { get; set; } = [];

    public bool HasGold => medals == sounds.Length;

    /// <summary>Not all diamonds that the score has won are in their places.</summary>
    public bool IsLanding => medals < mostMedals && Points.Value >= goals[medals] || Clock.Now < nextMedal;

    public void Prepare(KorvoDungeonResultViewParameter run, dg.dungeon.DataInfo dungeon)
    {
        bool isTower = run.babelScoreFlag != 0;
        (goals, mostMedals) = (dungeon.MinScore, isTower ? 0 : run.starPoint);
        foreach (var part in Goals) part.Active = !isTower;
        Points.InitValue(0);
        float width = Meter.Object.Rect!.Size.X - EndOfMeter;
        for (int i = 0; i < Diamonds.Length; i++)
        {
            Diamonds[i].Find("Won")!.Active = false;
            Diamonds[i].Find("Score")!.Get<Label>()!.Text = $"{goals[i]:N0}";
            Arrows[i].Position = Arrows[i].Position with { X = width * (ShareOf(goals[i]) - 0.5f) };
        }
        for (int i = 0; i < Rows.Length; i++)
        {
            Rows[i].Position = Rows[i].Position with { X = AsideX };
            if (isTower) Fill(Rows[i], Words.Of(TowerPart(i)), $"+{run.scoreParameter[i]:N0}");
            else Fill(Rows[i], KorvoV8.GetStringByKorvoCharArray(dungeon.BonusData.str, i), $"+{dungeon.BonusData.rate[i]}%");
        }
    }

    public async Routine ShowRows(ResultPace pace)
    {
        for (int i = 0; i < Rows.Length; i++) Rows[i].MoveXTo(0, SlideTime, Ease.OutCubic).After(i * RowBeat);
        await pace.Beat(SlideTime + Rows.Length * RowBeat);
        foreach (var row in Rows) row.FinishTweens();
    }

    /// <summary>Points out what the party has managed.</summary>
    public async Routine ShowBonuses(KorvoDungeonResultViewParameter run, ResultPace pace)
    {
        for (int i = 0; i < Rows.Length; i++)
        {
            if (run.scoreBonusHit[i] <= 0) continue;
            Rows[i].Find("Met")!.Active = true;
            Rows[i].PunchScale(0.06f, BonusBeat);
            SoundSystem.Instance.PlaySe("SE_SYS_RESULT_SCORE_BONUS");
            await pace.Beat(BonusBeat);
        }
    }

    public void Update()
    {
        Meter.Fill = ShareOf(Points.Value);
        if (Clock.Now < nextMedal || !IsLanding) return;
        nextMedal = Clock.Now + MedalBeat;
        Land(medals++);
    }

    void Land(int medal)
    {
        var won = Diamonds[medal].Find("Won")!;
        won.Active = true;
        won.ScaleTo(1, LandingTime, Ease.InCubic).From(3).AtEnd(() =>
        {
            SoundSystem.Instance.PlaySe($"SE_SYS_RESULT_MEDAL_{sounds[medal]}");
            Flash(won);
            Object.Shake(0, 5 + 3 * medal, 0.25f);
        });
        won.FadeTo(1, LandingTime).From(0);
    }

    static void Flash(SceneObject over)
    {
        var flash = Layouts.Create("hub/DiamondOpen", over);
        flash.Get<Animator>()!.WaitForFinish().Finally(flash.Destroy);
    }

    /// <summary>A dungeon without goals is done at once.</summary>
    float ShareOf(long score) => goals is not [.., > 0 and var top] ? 1 : (float)Math.Min((double)score / top, 1);

    static MESSAGE_MD_DUNGEON TowerPart(int i) => i switch { 0 => DUNGEON_RESULT__TOWER_FLOORS, 1 => DUNGEON_RESULT__TOWER_FIGHTS, _ => DUNGEON_RESULT__TOWER_UNHARMED };

    static void Fill(SceneObject row, string text, string points)
    {
        row.Find("Met")!.Active = false;
        (row.Find("Text")!.Get<Label>()!.Text, row.Find("Points")!.Get<Label>()!.Text) = (text, points);
    }
}
