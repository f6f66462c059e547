using System.Numerics;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Motion;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>The score of a run, which counts up along a gauge. When it is high enough for a diamond, the diamond drops.</summary>
public sealed class ResultScore : Component, IUpdate
{
    const float AsideX = 800, SlideTime = 0.45f, RowBeat = 0.18f, BonusBeat = 0.4f, LandingTime = 0.22f, LandingInterval = 0.32f;
    /// <summary>The scale of the score if there are no diamonds. It is larger, to fill their space.</summary>
    const float ScaleWithoutDiamonds = 1.6f;
    /// <summary>How much lower on the screen the score stands if there are no diamonds, in canvas units.</summary>
    const float ShiftWithoutDiamonds = 84;

    static readonly string[] diamondSounds = ["BRONZE", "SILVER", "GOLD"];

    /// <summary>The score that is needed for each diamond; empty or 0 if there are no diamonds.</summary>
    uint[] neededScores = [];
    int landedDiamonds, wonDiamonds;
    double nextLandingTime;

    public CountNumber Points { get; set; } = null!;

    /// <summary>The diamonds that the player can win with his score, and the gauge below them. Hidden if there is nothing to win.</summary>
    public SceneObject[] Goals { get; set; } = [];
    public Image Meter { get; set; } = null!;
    public SceneObject[] Diamonds { get; set; } = [];
    public SceneObject[] Rows { get; set; } = [];

    public bool HasGoldDiamond => landedDiamonds == diamondSounds.Length;

    /// <summary>Whether the score was high enough for another diamond, but the player did not get it, because he has not cleared the dungeon.</summary>
    public bool HasMissedDiamond => HasDiamonds(neededScores) && landedDiamonds < neededScores.Length && Points.Value >= neededScores[landedDiamonds];

    /// <summary>Whether some of the won diamonds are still dropping into their places.</summary>
    public bool AreDiamondsDropping => IsDiamondDue || Clock.Now < nextLandingTime;
    /// <summary>Whether the score has counted up far enough for the next won diamond, so that this diamond must drop.</summary>
    bool IsDiamondDue => landedDiamonds < wonDiamonds && Points.Value >= neededScores[landedDiamonds];

    public void Prepare(KorvoDungeonResultViewParameter run, dg.dungeon.DataInfo dungeon)
    {
        bool isTower = run.babelScoreFlag != 0;
        if (isTower)
        {
            Prepare(neededScores: [], wonDiamonds: 0, PartsOfTower(floors: run.scoreParameter[0], fights: run.scoreParameter[1], sum: run.GetScore64bit()));
            return;
        }
        var bonusRows = Rows.Select((_, index) => BonusRow(index));
        Prepare(neededScores: dungeon.MinScore, wonDiamonds: run.starPoint, [.. bonusRows]);

        (string, string) BonusRow(int index)
        {
            string condition = KorvoV8.GetStringByKorvoCharArray(dungeon.BonusData.str, index);
            return (condition, $"+{dungeon.BonusData.rate[index]}%");
        }
    }

    /// <param name="neededScores">The score that is needed for each diamond; empty or 0 if there are no diamonds.</param>
    public void Prepare(uint[] neededScores, int wonDiamonds, (string Text, string Points)[] rows)
    {
        this.neededScores = neededScores;
        this.wonDiamonds = wonDiamonds;
        bool canWinDiamonds = HasDiamonds(neededScores);
        // Goals are the diamonds and their gauge.
        foreach (var part in Goals) part.Active = canWinDiamonds;
        Points.InitValue(0);
        if (canWinDiamonds) PrepareDiamonds();
        else FillSpaceOfDiamonds();
        for (int i = 0; i < Rows.Length; i++) PrepareRow(Rows[i], rows[i].Text, rows[i].Points);
    }

    void FillSpaceOfDiamonds()
    {
        Points.Object.Scale = new(ScaleWithoutDiamonds);
        Points.Object.Position -= new Vector3(0, ShiftWithoutDiamonds, 0);
    }

    static void PrepareRow(SceneObject row, string text, string points)
    {
        row.Position = row.Position with { X = AsideX };
        row.Part<Label>("Text").Text = text;
        row.Part<Label>("Points").Text = points;
    }

    /// <summary>Returns whether the player can win diamonds. If not, the needed scores are missing or 0.</summary>
    static bool HasDiamonds(uint[] neededScores) => neededScores is [.., > 0];

    void PrepareDiamonds()
    {
        for (int i = 0; i < Diamonds.Length; i++)
        {
            Diamonds[i].Part("Won").Active = false;
            Diamonds[i].Part<Label>("Score").Text = $"{neededScores[i]:N0}";
        }
    }

    public async Routine ShowRows(ResultPace pace)
    {
        for (int i = 0; i < Rows.Length; i++) Rows[i].MoveXTo(0, SlideTime, Ease.OutCubic).After(i * RowBeat);
        await pace.WaitSeconds(SlideTime + Rows.Length * RowBeat);
        foreach (var row in Rows) row.FinishTweens();
    }

    /// <summary>Marks the conditions for a bonus as met or missed.</summary>
    /// <param name="hits">Above 0 for each condition that the party has met.</param>
    public async Routine ShowBonuses(short[] hits, ResultPace pace)
    {
        for (int i = 0; i < Rows.Length; i++)
        {
            bool isMet = hits[i] > 0;
            Rows[i].Part(isMet ? "Met" : "Missed").Active = true;
            if (!isMet) continue;
            Rows[i].PunchScale(0.06f, BonusBeat);
            SoundSystem.Instance.PlaySe("SE_SYS_RESULT_SCORE_BONUS");
            await pace.WaitSeconds(BonusBeat);
        }
    }

    public void Update()
    {
        Meter.Fill = FilledPartFor(Points.Value, neededScores);
        if (Clock.Now < nextLandingTime || !IsDiamondDue) return;
        nextLandingTime = Clock.Now + LandingInterval;
        LandDiamond(landedDiamonds);
        landedDiamonds++;
    }

    void LandDiamond(int diamond)
    {
        const float FallingScale = 3;
        var picture = Diamonds[diamond].Part("Won");
        picture.Active = true;
        picture.ScaleTo(1, LandingTime, Ease.InCubic).From(FallingScale).AtEnd(Land);
        picture.FadeTo(1, LandingTime).From(0);

        void Land()
        {
            SoundSystem.Instance.PlaySe($"SE_SYS_RESULT_MEDAL_{diamondSounds[diamond]}");
            ResultPace.Flash("hub/DiamondOpen", picture);
            // Each diamond shakes the page more than the one before it.
            Object.Shake(x: 0, y: 5 + 3 * diamond, seconds: 0.25f);
        }
    }

    /// <summary>Returns how much of the score gauge is filled, from 0 to 1. If the player can win no diamonds with the score, the gauge is full.</summary>
    internal static float FilledPartFor(long score, uint[] neededScores)
    {
        if (!HasDiamonds(neededScores)) return 1;
        int reachedDiamonds = neededScores.Count(neededScore => score >= neededScore);
        // If all diamonds are reached, there is no next one, so use the last one. The gauge then goes on filling at the same speed.
        int nextDiamond = Math.Min(reachedDiamonds, neededScores.Length - 1);
        uint previousScore = nextDiamond == 0 ? 0 : neededScores[nextDiamond - 1];
        float progressToNext = (score - previousScore) / (float)Math.Max(neededScores[nextDiamond] - previousScore, 1);
        // The gauge is divided into one part for each diamond, and the arrow of a diamond is in the middle of its part.
        float nextArrow = nextDiamond + 0.5f;
        float previousArrow = nextDiamond == 0 ? 0 : nextArrow - 1;
        float distanceToNextArrow = nextArrow - previousArrow;
        float filledParts = previousArrow + progressToNext * distanceToNextArrow;
        return Math.Min(filledParts / neededScores.Length, 1);
    }

    /// <summary>Returns the lines for a run in the tower: the points for floors, the points for fights, and the sum of all other points.</summary>
    static (string, string)[] PartsOfTower(int floors, int fights, long sum) =>
    [
        (Words.Of(DUNGEON_RESULT__TOWER_FLOORS), $"+{floors:N0}"), (Words.Of(DUNGEON_RESULT__TOWER_FIGHTS), $"+{fights:N0}"),
        (Words.Of(DUNGEON_RESULT__TOWER_OTHERS), $"+{sum - floors - fights:N0}"),
    ];
}
