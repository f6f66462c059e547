using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>The fusion of characters: the learner gains experience from its teachers, which leave for good.</summary>
/// <param name="moreLuck">Percentage points that boosts add to the chance of a lucky fusion.</param>
sealed class Fusion(Player player, int learner, IEnumerable<uint> teachers, int moreLuck = 0) : Teaching(player, learner, teachers)
{
    /// <summary>Whether the fusion was lucky and brought more experience than usual. Known only after it was carried out.</summary>
    public bool WasLucky { get; private set; }

    public OwnedCharacter? After => Before == null ? null
        : Before with
        {
            Experience = Math.Max(Before.Experience, Math.Min(Before.Experience + GainedExperience, MaxExperience)),
            Rank = Math.Max(Before.Rank, Math.Min(RankAfter, BestRank)),
        };

    public bool WastesRanks => Before != null && RankAfter > BestRank;
    public bool IsComplete => After?.Experience >= MaxExperience;

    int MaxExperience => Being.ExperienceAt(Strength.MaxLevel(RarityOf(Before!)));

    int GainedExperience => Teachers.Sum(ExperienceFrom) * (WasLucky ? Rates.Of(RarityOf(Before!)).Lucky : 100) / 100;

    /// <summary>
    /// Returns the experience that a teacher gives. Characters for training give a fixed amount. All others also pass on a part of their own experience.
    /// </summary>
    static int ExperienceFrom(OwnedCharacter teacher)
    {
        var rates = Rates.Of(RarityOf(teacher));
        return TypeOf(teacher) == dg.creature.CompositType.COMPOSIT_TYPE_EXPERIENCE ? rates.Training : rates.Lesson + teacher.Experience * rates.PassedOn / 100;
    }

    public override Price Price
    {
        get
        {
            if (Before == null) return new();
            int rarity = RarityOf(Before), level = Strength.LevelAt(Before.Experience, Strength.MaxLevel(rarity));
            return new(Rates.Of(rarity).LessonMoney * level * Teachers.Length);
        }
    }

    protected override (ResultCode, ResultCode, ResultCode) PriceErrors => (default, ResultCode.SynthPartyError_ShortMoney, default);

    /// <summary>Which limits the character has reached: the highest level, the highest rank or both. NoError if it has reached none.</summary>
    public ResultCode Limit
    {
        get
        {
            if (Before == null) return ResultCode.CheckSynthPartyLiteError_InvalidXID;
            bool hasBestRank = Before.Rank >= BestRank;
            if (Before.Experience >= MaxExperience)
                return hasBestRank ? ResultCode.CheckSynthPartyLiteError_MaxLevelAndMaxRank : ResultCode.CheckSynthPartyLiteError_MaxLevel;
            return hasBestRank ? ResultCode.CheckSynthPartyLiteError_MaxRank : ResultCode.NoError;
        }
    }

    protected override ResultCode Hindrance
    {
        get
        {
            if (Before == null || TeacherIds.Length == 0 || !AreTeachersKnown) return ResultCode.SynthPartyError_NoFeed;
            if (TeacherIds.Distinct().Count() < TeacherIds.Length) return ResultCode.SynthPartyError_NoFeed;
            if (Teachers.Any(teacher => TypeOf(teacher) == dg.creature.CompositType.COMPOSIT_TYPE_BREAKTHROUGH)) return ResultCode.SynthPartyError_NoFeed;
            // Characters that only exist to be used up for others cannot be strengthened.
            if (TypeOf(Before) != dg.creature.CompositType.COMPOSIT_TYPE_NORMAL) return ResultCode.SynthPartyError_Limit;
            if (Player.IsAway(Before) || Teachers.Any(Player.IsBusy)) return ResultCode.SynthPartyError_BadUnitStatus;
            if (Teachers.Any(teacher => teacher.IsLocked)) return ResultCode.SynthPartyError_Locked;
            bool canGainRanks = Before.Rank < BestRank && Teachers.All(IsSameCharacter);
            if (Before.Experience >= MaxExperience && !canGainRanks) return ResultCode.SynthPartyError_Limit;
            return IsGearTooMuch ? ResultCode.SynthPartyError_ItemWarehouseFull : ResultCode.NoError;
        }
    }

    protected override void Apply()
    {
        bool isLuckyByChance = Fate.Dice().Next(100) < Rates.Of(RarityOf(Before!)).Luck + moreLuck;
        WasLucky = isLuckyByChance || Teachers.Any(teacher => TypeOf(teacher) == dg.creature.CompositType.COMPOSIT_TYPE_LUCK);
        Finish(After!);
    }
}
