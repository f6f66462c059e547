using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The screen where a character with the highest level gets a higher rarity, by using up one other character per star.</summary>
public sealed class GroundCharcterOverLimit : GrowthFrame
{
    const float Pause = 0.5f;

    KorvoPartyLimitterResult forecast = new();

    private protected override GrowthTexts Texts { get; } = new(
        CHARCTER_DETAIL_BREAKTHROUGH__CAPTION, "talkhelp_strength_limit_break", "VO_092_SHOP_03", "VO_092_SHOP_12", "VO_092_SHOP_13",
        CHARCTER_SELECT_BASE_BORAD_BREAKTHROUGH__CAPTION, CHARCTER_SELECT_BASE_BORAD_BREAKTHROUGH__TEXT_CONFIRM);

    private protected override string SceneName => "Breakthrough";
    private protected override string Sound => "SE_SYS_CHARA_GENKAI";

    private protected override ResultCode ReasonNotToGrow => (ResultCode)forecast.result;

    public override void OnStartFrame(FrameOption opt)
    {
        base.OnStartFrame(opt);
        opt.Subcaption = new(Words.Of(CHARCTER_DETAIL_BREAKTHROUGH__TEXT_SELECT_INFORMATION, ("n0", character.GetRarity())));
    }

    public void OnClickIconClick() => GroundMain.Instance?.OnOpenCharacterOverLimitMode(UniqueId);

    private protected override void UpdateStatus()
    {
        bool hasHelpers = Helpers.Count > 0;
        forecast = Data.CheckPartyLimitterParam(Request, hasHelpers ? 1 : 0);
        NormalStatus.SetParameters(character, hasHelpers ? CharacterAfter(forecast) : null);
        MaterialSet.ValueSet(Helpers, forecast.needVellin, character, character.GetRarity());
    }

    private protected override ResultCode Execute() => (ResultCode)Data.ExcusePartyLimitterParam(Request).result;

    private protected override void SendLog(PartyStatus characterBefore, IReadOnlyList<PartyStatus> helpers, int moneyBefore) => UiaData.Instance.SendLogCharacterRarityUp(
        characterBefore, character, [.. helpers.Select(helper => (uint)helper.GetCreatureIndex())], [.. helpers.Select(helper => helper.GetLevel())], moneyBefore);

    private protected override async Routine ShowOutcome(PartyStatus characterBefore)
    {
        await DialogOverLimitResult.Open(characterBefore.GetMaxLevel(), character.GetMaxLevel(), characterBefore.GetRarity(), character.GetRarity());
        await PromiseFactory.StartDelay(Pause).WithScreenLock();
        if (characterBefore.Rank < character.Rank)
        {
            await DialogRankUpResult.Open(characterBefore.Rank, character.Rank, DialogRankUpResult.OPEN_TYPE.OVER_LIMIT);
            if (Data.IsPartyLimitterMaxRarity(UniqueId))
                await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(CHARCTER_SELECT_BASE_BORAD_BREAKTHROUGH__DIALOG_CHARACTER_RARITY_MAX));
        }
        GroundMain.Back();
    }

    KorvoPartyLimitterParameter Request
    {
        get
        {
            var request = new KorvoPartyLimitterParameter { targetXID = (uint)UniqueId };
            foreach (var (slot, helper) in Helpers.Take(request.feedXID.Length).Index()) request.feedXID[slot] = (uint)helper;
            return request;
        }
    }

    PartyStatus CharacterAfter(KorvoPartyLimitterResult result)
    {
        var after = new PartyStatus();
        after.readStatusByUniqueIdOfBase(UniqueId);
        after.readStatusByKorvoPartyLimitResult(result);
        return after;
    }
}
