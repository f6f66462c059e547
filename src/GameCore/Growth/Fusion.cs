using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>A character gains experience from others, and ranks from those who are alike.</summary>
/// <param name="moreLuck">How many more of a hundred lessons go well today.</param>
sealed class Fusion(Player player, int learner, IEnumerable<uint> teachers, int moreLuck = 0) : Teaching(player, learner, teachers)
{
    /// <summary>Told only by the execution: the lessons went better than usual.</summary>
    public bool WasLucky { get; private set; }

    public OwnedCharacter? After => Before == null ? null
        : Before with
        {
            Experience = Math.Max(Before.Experience, Math.Min(Before.Experience + Lessons, MaxExperience)),
            Rank = Math.Max(Before.Rank, Math.Min(RankAfter, BestRank)),
        };

    public bool WastesRanks => Before != null && RankAfter > BestRank;
    public bool IsComplete => After?.Experience >= MaxExperience;

    int MaxExperience => Being.ExperienceAt(Strength.MaxLevel(RarityOf(Before!)));

    int Lessons => Teachers.Sum(LessonBy) * (WasLucky ? Rates.Of(RarityOf(Before!)).Lucky : 100) / 100;

    /// <summary>Those who are there for teaching come at their highest level. That is no experience of theirs, and they teach as much as is told of them.</summary>
    static int LessonBy(OwnedCharacter teacher)
    {
        var rates = Rates.Of(RarityOf(teacher));
        return TypeOf(teacher) == dg.creature.CompositType.COMPOSIT_TYPE_EXPERIENCE ? rates.Training : rates.Lesson + teacher.Experience * rates.PassedOn / 100;
    }

    public override Price Price => Before == null ? new()
        : new(Rates.Of(RarityOf(Before)).LessonMoney * Strength.LevelAt(Before.Experience, Strength.MaxLevel(RarityOf(Before))) * Teachers.Length);

    protected override (ResultCode, ResultCode, ResultCode) Debts => (default, ResultCode.SynthPartyError_ShortMoney, default);

    /// <summary>Why somebody cannot learn any more, whoever the teacher.</summary>
    public ResultCode Limit => Before == null ? ResultCode.CheckSynthPartyLiteError_InvalidXID
        : (Before.Experience >= MaxExperience, Before.Rank >= BestRank) switch
    {
        (true, true) => ResultCode.CheckSynthPartyLiteError_MaxLevelAndMaxRank,
        (true, false) => ResultCode.CheckSynthPartyLiteError_MaxLevel,
        (false, true) => ResultCode.CheckSynthPartyLiteError_MaxRank,
        _ => ResultCode.NoError,
    };

    protected override ResultCode Hindrance
    {
        get
        {
            if (Before == null || TeacherIds.Length == 0 || !AreTeachersKnown || TeacherIds.Distinct().Count() < TeacherIds.Length
                || Teachers.Any(teacher => TypeOf(teacher) == dg.creature.CompositType.COMPOSIT_TYPE_BREAKTHROUGH))
                return ResultCode.SynthPartyError_NoFeed;
            // Those who are there for teaching do not learn themselves.
            if (TypeOf(Before) != dg.creature.CompositType.COMPOSIT_TYPE_NORMAL) return ResultCode.SynthPartyError_Limit;
            if (Player.IsAway(Before) || Teachers.Any(Player.IsBusy)) return ResultCode.SynthPartyError_BadUnitStatus;
            if (Teachers.Any(teacher => teacher.IsLocked)) return ResultCode.SynthPartyError_Locked;
            bool learnsOnlyRanks = Before.Experience >= MaxExperience;
            if (learnsOnlyRanks && (Before.Rank >= BestRank || !Teachers.All(IsAlike)))
                return ResultCode.SynthPartyError_Limit;
            return IsGearTooMuch ? ResultCode.SynthPartyError_ItemWarehouseFull : ResultCode.NoError;
        }
    }

    protected override void Apply()
    {
        WasLucky = Fate.Dice().Next(100) < Rates.Of(RarityOf(Before!)).Luck + moreLuck
            || Teachers.Any(teacher => TypeOf(teacher) == dg.creature.CompositType.COMPOSIT_TYPE_LUCK);
        Finish(After!);
    }
}
