using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The screen where the player strengthens a character by using up others.</summary>
public sealed class GroundCharacterDetailStr : GrowthFrame
{
    const int MaxHelpers = 5;

    /// <summary>What the character would gain from the chosen helpers.</summary>
    KorvoSynthPartyResult forecast = new();
    /// <summary>What the character has gained.</summary>
    KorvoSynthPartyResult outcome = new();

    public StrengtheningStatusUI StrengtheningStatus { get; set; } = null!;
    public Label SuccessText { get; set; } = null!;
    public SceneObject BoostIcon { get; set; } = null!;

    bool IsGreat => outcome.hitMode > 0;
    private protected override string SceneName => IsGreat ? "Synthesis_SP" : "Synthesis";
    private protected override string Sound => IsGreat ? "SE_SYS_CHARA_KYOUKA_2" : "SE_SYS_CHARA_KYOUKA";

    private protected override GrowthTexts Texts { get; } = new(CHARCTER_DETAIL_MERGE__CAPTION, "talkhelp_strength_chara", "VO_092_SHOP_03", "VO_092_SHOP_04", "VO_092_SHOP_05",
        CHARCTER_SELECT_BASE_BORAD_MERGE__CAPTION, CHARCTER_SELECT_BASE_BORAD_MERGE__TEXT_CONFIRM);

    private protected override ResultCode ReasonNotToGrow
    {
        get
        {
            if (Helpers.Count == 0) return ResultCode.SynthPartyError_NoFeed;
            if ((ResultCode)forecast.result == ResultCode.SynthPartyError_ItemWarehouseFull) return ResultCode.SynthPartyError_ItemWarehouseFull;
            return Data.GetMoney() < forecast.needVellin ? ResultCode.SynthPartyError_ShortMoney : ResultCode.NoError;
        }
    }

    public override void OnStartFrame(FrameOption opt)
    {
        base.OnStartFrame(opt);
        BoostIcon.Active = Data.IsBoostEventInSession();
    }

    public void OnClickIconClick() => GroundMain.Instance?.OnOpenCharcterStrengtheningSetMode(UniqueId);

    private protected override void UpdateStatus()
    {
        // The helpers are the characters that will be used up to strengthen this one.
        bool hasHelpers = Helpers.Count > 0;
        NormalStatus.Object.Active = !hasHelpers;
        StrengtheningStatus.Object.Active = hasHelpers;
        forecast = hasHelpers ? Fusion.Check(UniqueId, Helpers) : new();
        if (hasHelpers)
        {
            StrengtheningStatus.SetStrengtheningParameters(character, Fusion.After(forecast));
            StrengtheningStatus.SetExperienceData(forecast);
        }
        else NormalStatus.SetParameters(character);
        int price = forecast.needVellin;
        // MaterialSet is the panel with the chosen helpers and the price.
        MaterialSet.ValueSet(Helpers, price, learner: character, slotCount: MaxHelpers);
    }

    private protected override async Routine<bool> AskPlayer()
    {
        if (!await base.AskPlayer()) return false;
        bool wastesRanks = forecast.rankErrorFlag != 0;
        if (!wastesRanks) return true;
        string question = $"{Words.Of(CHARCTER_SELECT_BASE_BORAD_MERGE__CAPTION_ONCE_MORE)}\n{Words.Of(CHARCTER_SELECT_BASE_BORAD_MERGE__TEXT_CONFIRM_RANKOVER)}";
        return await CommonDialog.Open(CommonDialog.Option.CONFIRM_OK_CANCEL, question) == 0;
    }

    private protected override ResultCode Execute()
    {
        outcome = Fusion.Execute(Fusion.RequestFor(UniqueId, Helpers));
        return (ResultCode)outcome.result;
    }

    private protected override void SendLog(PartyStatus characterBefore, IReadOnlyList<PartyStatus> helpers, int moneyBefore) => UiaData.Instance.SendLogCharacterGrow(
        character, Fusion.RequestFor(UniqueId, [.. helpers.Select(helper => helper.GetUniqueId())]), forecast,
        [.. helpers.Select(helper => (uint)helper.GetCreatureIndex())], moneyBefore);

    private protected override void ShowSuccess()
    {
        SuccessText.Text = Words.Of(IsGreat ? CHARCTER_DETAIL_MERGE__TEXT_GREAT_SUCCESS : CHARCTER_DETAIL_MERGE__TEXT_SUCCESS);
        base.ShowSuccess();
    }

    /// <summary>Tells the player if the character has reached its highest level or a new rank. After that, the screen may close.</summary>
    private protected override async Routine ShowOutcome(PartyStatus characterBefore)
    {
        bool hasMaxLevel = outcome.completeFlag != 0;
        bool hasNewLevel = outcome.fromLevel < outcome.toLevel;
        bool hasNewRank = outcome.fromSynthRank < outcome.toSynthRank;
        bool hasJustReachedMaxLevel = hasMaxLevel && hasNewLevel;
        if (hasJustReachedMaxLevel)
            await CommonDialog.Open(CommonDialog.Option.NEWS, Words.Of(CHARCTER_SELECT_BASE_BORAD_MERGE__DIALOG_CHARACTER_LEVEL_MAX));
        if (hasNewRank) await DialogRankUpResult.Open(outcome.fromSynthRank, outcome.toSynthRank, DialogRankUpResult.OPEN_TYPE.POWER_UP);
        bool hasJustReachedMaxRank = hasNewRank && outcome.toSynthRank >= PartyStatus.SYNTH_RANK_MAX;
        // With the highest level and the highest rank, the character has nothing left to gain here.
        bool isFullyStrengthened = hasMaxLevel && hasJustReachedMaxRank;
        if (hasJustReachedMaxLevel || isFullyStrengthened) GroundMain.Back();
    }
}
