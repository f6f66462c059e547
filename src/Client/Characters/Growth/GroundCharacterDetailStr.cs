using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The screen where a character learns from up to five others. It gains experience, and a higher rank from characters of its own kind.</summary>
public sealed class GroundCharacterDetailStr : GrowthFrame
{
    const int MaxHelpers = 5;

    // What the character would learn, and what it has learnt.
    KorvoSynthPartyResult synthPartyResult = new(), outcome = new();

    public StrengtheningStatusUI StrengtheningStatus { get; set; } = null!;
    public Label SuccessText { get; set; } = null!;
    public SceneObject BoostIcon { get; set; } = null!;

    bool IsGreat => outcome.hitMode > 0;
    private protected override string Scenes => IsGreat ? "Synthesis_SP" : "Synthesis";
    private protected override string Sound => IsGreat ? "SE_SYS_CHARA_KYOUKA_2" : "SE_SYS_CHARA_KYOUKA";

    private protected override Manner How { get; } = new(CHARCTER_DETAIL_MERGE__CAPTION, "talkhelp_strength_chara", "VO_092_SHOP_03", "VO_092_SHOP_04", "VO_092_SHOP_05",
        CHARCTER_SELECT_BASE_BORAD_MERGE__CAPTION, CHARCTER_SELECT_BASE_BORAD_MERGE__TEXT_CONFIRM);

    private protected override ResultCode Hindrance => Helpers.Count == 0 ? ResultCode.SynthPartyError_NoFeed
        : (ResultCode)synthPartyResult.result == ResultCode.SynthPartyError_ItemWarehouseFull ? ResultCode.SynthPartyError_ItemWarehouseFull
        : Data.GetMoney() < synthPartyResult.needVellin ? ResultCode.SynthPartyError_ShortMoney : ResultCode.NoError;

    public override void OnStartFrame(FrameOption opt)
    {
        base.OnStartFrame(opt);
        BoostIcon.Active = Data.IsBoostEventInSession();
    }

    public void OnClickIconClick() => GroundMain.Instance?.OnOpenCharcterStrengtheningSetMode(UniqueId);

    private protected override void StatusUpdate()
    {
        bool isTaught = Helpers.Count > 0;
        NormalStatus.Object.Active = !isTaught;
        StrengtheningStatus.Object.Active = isTaught;
        synthPartyResult = isTaught ? Fusion.Check(UniqueId, Helpers) : new();
        if (isTaught)
        {
            StrengtheningStatus.SetStrengtheningParameters(partyStatus_, Fusion.After(synthPartyResult));
            StrengtheningStatus.SetExperienceData(synthPartyResult);
        }
        else NormalStatus.SetParameters(partyStatus_);
        MaterialSet.ValueSet(Helpers, synthPartyResult.needVellin, partyStatus_, MaxHelpers);
    }

    private protected override async Routine<bool> IsAgreed()
    {
        if (!await base.IsAgreed()) return false;
        return synthPartyResult.rankErrorFlag == 0 || await CommonDialog.Open(CommonDialog.Option.CONFIRM_OK_CANCEL,
            $"{Words.Of(CHARCTER_SELECT_BASE_BORAD_MERGE__CAPTION_ONCE_MORE)}\n{Words.Of(CHARCTER_SELECT_BASE_BORAD_MERGE__TEXT_CONFIRM_RANKOVER)}") == 0;
    }

    private protected override ResultCode Execute()
    {
        outcome = Fusion.Execute(Fusion.Wish(UniqueId, Helpers));
        return (ResultCode)outcome.result;
    }

    private protected override void SendLog(PartyStatus before, IReadOnlyList<PartyStatus> helpers, int moneyBefore) => UiaData.Instance.SendLogCharacterGrow(
        partyStatus_, Fusion.Wish(UniqueId, [.. helpers.Select(helper => helper.GetUniqueId())]), synthPartyResult,
        [.. helpers.Select(helper => (uint)helper.GetCreatureIndex())], moneyBefore);

    private protected override void ShowSuccess()
    {
        SuccessText.Text = Words.Of(IsGreat ? CHARCTER_DETAIL_MERGE__TEXT_GREAT_SUCCESS : CHARCTER_DETAIL_MERGE__TEXT_SUCCESS);
        base.ShowSuccess();
    }

    /// <summary>Tells the player about a new rank or the highest level. If the character cannot learn any more, the screen closes.</summary>
    private protected override async Routine TellOutcome(PartyStatus before)
    {
        bool isComplete = outcome.completeFlag != 0, hasNewLevel = outcome.fromLevel < outcome.toLevel, hasNewRank = outcome.fromSynthRank < outcome.toSynthRank;
        if (isComplete && hasNewLevel) await CommonDialog.Open(CommonDialog.Option.NEWS, Words.Of(CHARCTER_SELECT_BASE_BORAD_MERGE__DIALOG_CHARACTER_LEVEL_MAX));
        if (hasNewRank) await DialogRankUpResult.Open(outcome.fromSynthRank, outcome.toSynthRank, DialogRankUpResult.OPEN_TYPE.POWER_UP);
        if (isComplete && (hasNewLevel || hasNewRank && outcome.toSynthRank >= PartyStatus.SYNTH_RANK_MAX)) GroundMain.Back();
    }
}
