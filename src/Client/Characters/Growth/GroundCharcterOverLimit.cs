using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>
/// The screen where a character breaks its limit and gets a higher rarity. It must have its highest level, and needs as many helpers as it has stars.
/// </summary>
public sealed class GroundCharcterOverLimit : GrowthFrame
{
    const float Pause = 0.5f;

    KorvoPartyLimitterResult partyLimitResult_ = new();

    private protected override Manner How { get; } = new(
        CHARCTER_DETAIL_BREAKTHROUGH__CAPTION, "talkhelp_strength_limit_break", "VO_092_SHOP_03", "VO_092_SHOP_12", "VO_092_SHOP_13",
        CHARCTER_SELECT_BASE_BORAD_BREAKTHROUGH__CAPTION, CHARCTER_SELECT_BASE_BORAD_BREAKTHROUGH__TEXT_CONFIRM);

    private protected override string Scenes => "Breakthrough";
    private protected override string Sound => "SE_SYS_CHARA_GENKAI";

    private protected override ResultCode Hindrance => (ResultCode)partyLimitResult_.result;

    public override void OnStartFrame(FrameOption opt)
    {
        base.OnStartFrame(opt);
        opt.Subcaption = new(Words.Of(CHARCTER_DETAIL_BREAKTHROUGH__TEXT_SELECT_INFORMATION, ("n0", partyStatus_.GetRarity())));
    }

    public void OnClickIconClick() => GroundMain.Instance?.OnOpenCharacterOverLimitMode(UniqueId);

    private protected override void StatusUpdate()
    {
        bool isHelped = Helpers.Count > 0;
        partyLimitResult_ = Data.CheckPartyLimitterParam(Wish, isHelped ? 1 : 0);
        NormalStatus.SetParameters(partyStatus_, isHelped ? After(partyLimitResult_) : null);
        MaterialSet.ValueSet(Helpers, partyLimitResult_.needVellin, partyStatus_, partyStatus_.GetRarity());
    }

    private protected override ResultCode Execute() => (ResultCode)Data.ExcusePartyLimitterParam(Wish).result;

    private protected override void SendLog(PartyStatus before, IReadOnlyList<PartyStatus> helpers, int moneyBefore) => UiaData.Instance.SendLogCharacterRarityUp(
        before, partyStatus_, [.. helpers.Select(helper => (uint)helper.GetCreatureIndex())], [.. helpers.Select(helper => helper.GetLevel())], moneyBefore);

    private protected override async Routine TellOutcome(PartyStatus before)
    {
        await DialogOverLimitResult.Open(before.GetMaxLevel(), partyStatus_.GetMaxLevel(), before.GetRarity(), partyStatus_.GetRarity());
        await PromiseFactory.StartDelay(Pause).WithScreenLock();
        if (before.Rank < partyStatus_.Rank)
        {
            await DialogRankUpResult.Open(before.Rank, partyStatus_.Rank, DialogRankUpResult.OPEN_TYPE.OVER_LIMIT);
            if (Data.IsPartyLimitterMaxRarity(UniqueId))
                await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(CHARCTER_SELECT_BASE_BORAD_BREAKTHROUGH__DIALOG_CHARACTER_RARITY_MAX));
        }
        GroundMain.Back();
    }

    KorvoPartyLimitterParameter Wish
    {
        get
        {
            var wish = new KorvoPartyLimitterParameter { targetXID = (uint)UniqueId };
            foreach (var (place, helper) in Helpers.Take(wish.feedXID.Length).Index()) wish.feedXID[place] = (uint)helper;
            return wish;
        }
    }

    PartyStatus After(KorvoPartyLimitterResult result)
    {
        var after = new PartyStatus();
        after.readStatusByUniqueIdOfBase(UniqueId);
        after.readStatusByKorvoPartyLimitResult(result);
        return after;
    }
}
