using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

// This part of the class sells characters. If one of them is valuable, the player is warned first.
public partial class CharcterSelect
{
    /// <summary>The reasons why a character is valuable.</summary>
    [Flags]
    public enum SellCheckState { NONE = 0, RARITY = 1, LEVEL = 2, OVER_LIMIT = 4, AWAKING = 8, RANK = 16 }

    const int c_CheckRarityMax = 3, c_CheckLevelMax = 2, SellButton = 2;
    const float Pause = 1;

    static readonly (SellCheckState State, MESSAGE_MD_COMMON Warning)[] warnings =
    [
        (SellCheckState.LEVEL, CHARCTER_SELECT_BASE_BORAD_SELL__WARNING_LEVEL), (SellCheckState.RARITY, CHARCTER_SELECT_BASE_BORAD_SELL__WARNING_RARITY),
        (SellCheckState.OVER_LIMIT, CHARCTER_SELECT_BASE_BORAD_SELL__WARNING_LIMIT), (SellCheckState.AWAKING, CHARCTER_SELECT_BASE_BORAD_SELL__WARNING_AWAKENING),
        (SellCheckState.RANK, CHARCTER_SELECT_BASE_BORAD_MERGE__TEXT_WARNING_RANK),
    ];

    public static SellCheckState CheckPartyState(PartyStatus partyStatus) =>
        (partyStatus.GetRarity() >= c_CheckRarityMax ? SellCheckState.RARITY : 0)
        // Ignore the level of characters that only serve as materials. They have their highest level from the start.
        | (partyStatus.GetLevel() >= c_CheckLevelMax && !IsMaterial(partyStatus) ? SellCheckState.LEVEL : 0)
        | (partyStatus.LimitBreak ? SellCheckState.OVER_LIMIT : 0)
        | (partyStatus.Awaked ? SellCheckState.AWAKING : 0)
        | (partyStatus.Rank > 0 ? SellCheckState.RANK : 0);

    public static bool IsCharCheckInspection(PartyStatus partyStatus) => CheckPartyState(partyStatus) != SellCheckState.NONE;

    public static string GetSellCheckText(SellCheckState flag) => string.Join('\n',
        warnings.Where(one => flag.HasFlag(one.State)).Select(one => one.Warning).Prepend(CHARCTER_SELECT_BASE_BORAD_SELL__TEXT_CONFIRM_ONCE_MORE).Select(text => Words.Of(text)));

    void OnOpenCharcterSaleDialog()
    {
        if (selectMemberList_.Count == 0)
        {
            CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(CHARCTER_SELECT_BASE_BORAD_SELL__DIALOG_ERROR_NO_SELECT));
            return;
        }
        int money = selectMemberList_.Sum(Data.GetCharacterPrice);
        CommonDialog.Open(CommonDialog.Option.CONFIRM_FOR_GOOD, Words.Of(CHARCTER_SELECT_BASE_BORAD_SELL__TEXT_CONFIRM, ("n0", selectMemberList_.Count), ("n1", money)))
            .Done(answer =>
            {
                if (answer == 0) ConfirmParting(selectMemberList_).Done(isSure => { if (isSure) Run(Sell()); });
            });
    }

    /// <summary>Asks the player to confirm if he is about to give away a valuable character.</summary>
    /// <param name="learner">The character that grows with the help of the others. Materials then need no warning. Null if the characters are sold.</param>
    /// <returns>Whether the player wants to go on. True without a question if no character is valuable.</returns>
    public static Promise<bool> ConfirmParting(IReadOnlyList<int> uniqueIds, PartyStatus? learner = null)
    {
        var leaving = uniqueIds.Select(Read).Where(who => learner == null || !IsMaterial(who)).ToList();
        var states = leaving.Aggregate(SellCheckState.NONE, (all, who) => all | CheckPartyState(who));
        if (states == SellCheckState.NONE) return Promise.Resolved(true);
        return DialogSellCharacterConf.Open("System/DialogCharacterSaleDialog", new(leaving.ConvertAll(who => who.GetUniqueId()), learner), GetSellCheckText(states),
                CommonDialog.Option.CONFIRM_YES_NO)
            .Then(answer => answer == SellButton);
    }

    /// <summary>Sells the chosen characters. If the game core refuses to sell some of them, the player is told how many.</summary>
    async Routine Sell()
    {
        var roster = Data.GetPartyWarehouse().CloneWarehouse();
        var chosen = selectMemberList_;
        int money = Data.GetMoneyForLog();
        Data.SellWareHouseCharacter([.. chosen.Select(id => (uint)id)]);
        int[] sold = [.. chosen.Except(Data.GetPartyWarehouse().ConvertUniqueIdList())];
        await UiaData.Instance.KeepWhatIsDone();
        SoundSystem.Instance.PlaySe("SE_MO_MONEY");
        UiaData.Instance.SendLogCharacterSell(roster, sold, money);
        selectMemberList_ = [];
        Data._ResetTopLeftParameter();
        UpdatePartyList();
        ListController.ScrollView.NormalizedPosition = new(0, 1);
        await PromiseFactory.StartDelay(Pause).WithScreenLock();
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, sold.Length == chosen.Count ? Words.Of(CHARCTER_SELECT_BASE_BORAD_SELL__DIALOG_CHARACTER_SELL_DONE)
            : Words.Of(CHARCTER_SELECT_BASE_BORAD_SELL__DIALOG_CHARACTER_SELL_LESS, ("count", chosen.Count - sold.Length)));
    }

    static PartyStatus Read(int uniqueId)
    {
        var who = new PartyStatus();
        who.readStatusByUniqueIdOfBase(uniqueId);
        return who;
    }
}
