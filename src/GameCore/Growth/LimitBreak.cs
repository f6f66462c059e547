using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>
/// The limit break of a character at its highest level. The character gains a star, and uses up one other character for each star that it had before.
/// </summary>
/// <param name="ignoresTeachers">Whether to check only the character itself and the money.</param>
sealed class LimitBreak(Player player, int learner, IEnumerable<uint> teachers, bool ignoresTeachers = false) : Teaching(player, learner, teachers)
{
    public OwnedCharacter? After => Before == null ? null : Before with
    {
        Breaks = Before.Breaks + (Rarity < Rates.BestRarity ? 1 : 0),
        Rank = Math.Max(Before.Rank, Math.Min(RankAfter, BestRank)),
    };

    public int Rarity => RarityOf(Before!);

    public override Price Price => Before == null ? new() : new(Rates.Of(Rarity).LimitMoney);

    protected override (ResultCode, ResultCode, ResultCode) PriceErrors => (default, ResultCode.PartyLimitterError_ShortMoney, default);

    protected override ResultCode Hindrance
    {
        get
        {
            if (Before == null) return ResultCode.PartyLimitterError_LostParty;
            if (TypeOf(Before) != dg.creature.CompositType.COMPOSIT_TYPE_NORMAL) return ResultCode.PartyLimitterError_InvalidCharacter;
            if (Rarity >= Rates.BestRarity) return ResultCode.PartyLimitterError_MaxRarity;
            if (Player.IsAway(Before)) return ResultCode.PartyLimitterError_NotOnGround;
            if (Before.Experience < Being.ExperienceAt(Strength.MaxLevel(Rarity))) return ResultCode.PartyLimitterError_NoMaxLevel;
            return ignoresTeachers ? ResultCode.NoError : HindranceOfTeachers;
        }
    }

    ResultCode HindranceOfTeachers
    {
        get
        {
            if (TeacherIds.Length == 0) return ResultCode.PartyLimitterError_LessFeedParty;
            if (!AreTeachersKnown) return ResultCode.PartyLimitterError_InvalidFeedParty;
            if (TeacherIds.Distinct().Count() < TeacherIds.Length) return ResultCode.PartyLimitterError_DuplicateFeedParty;
            if (Teachers.Any(Player.IsBusy)) return ResultCode.PartyLimitterError_BusyFeedParty;
            if (Teachers.Any(teacher => teacher.IsLocked)) return ResultCode.PartyLimitterError_FeedPartyLocked;
            if (Teachers.Any(teacher => TypeOf(teacher) == dg.creature.CompositType.COMPOSIT_TYPE_EXPERIENCE))
                return ResultCode.PartyLimitterError_InvalidFeedCompositType;
            if (Teachers.Any(teacher => RarityOf(teacher) != Rarity)) return ResultCode.PartyLimitterError_InvalidRarityFeedParty;
            if (Teachers.Length != Rarity) return ResultCode.PartyLimitterError_WrongCountFeedParty;
            return IsGearTooMuch ? ResultCode.PartyLimitterError_ItemWarehouseFull : ResultCode.NoError;
        }
    }

    protected override void Apply() => Finish(After!);
}
