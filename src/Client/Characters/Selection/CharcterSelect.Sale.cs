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

    const int ValuableRarity = 3, ValuableLevel = 2, ContinueButton = 2;
    const float Pause = 1;

    static readonly (SellCheckState State, MESSAGE_MD_COMMON Warning)[] warnings =
    [
        (SellCheckState.LEVEL, CHARCTER_SELECT_BASE_BORAD_SELL__WARNING_LEVEL), (SellCheckState.RARITY, CHARCTER_SELECT_BASE_BORAD_SELL__WARNING_RARITY),
        (SellCheckState.OVER_LIMIT, CHARCTER_SELECT_BASE_BORAD_SELL__WARNING_LIMIT), (SellCheckState.AWAKING, CHARCTER_SELECT_BASE_BORAD_SELL__WARNING_AWAKENING),
        (SellCheckState.RANK, CHARCTER_SELECT_BASE_BORAD_MERGE__TEXT_WARNING_RANK),
    ];

    /// <summary>Returns all reasons why a character is valuable.</summary>
    public static SellCheckState CheckPartyState(PartyStatus partyStatus)
    {
        var reasons = SellCheckState.NONE;
        if (partyStatus.GetRarity() >= ValuableRarity) reasons |= SellCheckState.RARITY;
        // Ignore the level of characters that only serve as materials. They have their highest level from the start.
        if (partyStatus.GetLevel() >= ValuableLevel && !IsMaterial(partyStatus)) reasons |= SellCheckState.LEVEL;
        if (partyStatus.LimitBreak) reasons |= SellCheckState.OVER_LIMIT;
        if (partyStatus.Awaked) reasons |= SellCheckState.AWAKING;
        if (partyStatus.Rank > 0) reasons |= SellCheckState.RANK;
        return reasons;
    }

    public static bool IsCharCheckInspection(PartyStatus partyStatus) => CheckPartyState(partyStatus) != SellCheckState.NONE;

    public static string GetSellCheckText(SellCheckState flag)
    {
        var reasons = warnings.Where(warning => flag.HasFlag(warning.State)).Select(warning => warning.Warning);
        return string.Join('\n', reasons.Prepend(CHARCTER_SELECT_BASE_BORAD_SELL__TEXT_CONFIRM_ONCE_MORE).Select(text => Words.Of(text)));
    }

    void OnOpenCharcterSaleDialog()
    {
        if (chosenIds.Count == 0)
        {
            CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(CHARCTER_SELECT_BASE_BORAD_SELL__DIALOG_ERROR_NO_SELECT));
            return;
        }
        int money = chosenIds.Sum(Data.GetCharacterPrice);
        string question = Words.Of(CHARCTER_SELECT_BASE_BORAD_SELL__TEXT_CONFIRM, ("n0", chosenIds.Count), ("n1", money));
        const int Yes = 0;
        CommonDialog.Open(CommonDialog.Option.CONFIRM_FOR_GOOD, question).Done(answer =>
        {
            if (answer == Yes) ConfirmParting(chosenIds).Done(SellIfSure);
        });

        void SellIfSure(bool isSure)
        {
            if (isSure) Run(Sell());
        }
    }

    /// <summary>Asks the player to confirm if he is about to give away a valuable character.</summary>
    /// <param name="learner">The character that uses up the others to grow stronger; null if they are sold.</param>
    /// <returns>Whether the player wants to go on. True without a question if no character is valuable.</returns>
    public static Promise<bool> ConfirmParting(IReadOnlyList<int> uniqueIds, PartyStatus? learner = null)
    {
        bool isSale = learner == null;
        // Choose the characters whose value is checked. Leave out materials if they strengthen another character, because they exist for this purpose.
        var charactersToCheck = uniqueIds.Select(ReadCharacter).Where(character => isSale || !IsMaterial(character)).ToList();
        // Collect the reasons why any of the characters is valuable.
        var reasons = SellCheckState.NONE;
        foreach (var character in charactersToCheck) reasons |= CheckPartyState(character);
        if (reasons == SellCheckState.NONE) return Promise.Resolved(true);
        var idsToCheck = charactersToCheck.ConvertAll(character => character.GetUniqueId());
        var param = new DialogSellCharacterConf.Param(idsToCheck, learner);
        return DialogSellCharacterConf.Open("System/DialogCharacterSaleDialog", param, GetSellCheckText(reasons), CommonDialog.Option.CONFIRM_YES_NO)
            .Then(answer => answer == ContinueButton);
    }

    /// <summary>Sells the chosen characters. If the game core refuses to sell some of them, the player is told how many.</summary>
    async Routine Sell()
    {
        var charactersBefore = Data.GetPartyWarehouse().CloneWarehouse();
        var chosen = chosenIds;
        int moneyBefore = Data.GetMoneyForLog();
        Data.SellWareHouseCharacter([.. chosen.Select(id => (uint)id)]);
        // The game core can refuse to sell some characters. They are still in the warehouse.
        int[] sold = [.. chosen.Except(Data.GetPartyWarehouse().ConvertUniqueIdList())];
        await UiaData.Instance.SaveFinishedChanges();
        SoundSystem.Instance.PlaySe("SE_MO_MONEY");
        UiaData.Instance.SendLogCharacterSell(charactersBefore, sold, moneyBefore);
        chosenIds = [];
        // Let the header of the hub read the player's money again.
        Data._ResetTopLeftParameter();
        UpdatePartyList();
        ListController.ScrollView.NormalizedPosition = new(0, 1);
        await PromiseFactory.StartDelay(Pause).WithScreenLock();
        ShowSaleResult(refusedCount: chosen.Count - sold.Length);
    }

    static void ShowSaleResult(int refusedCount)
    {
        string result = refusedCount == 0 ? Words.Of(CHARCTER_SELECT_BASE_BORAD_SELL__DIALOG_CHARACTER_SELL_DONE)
            : Words.Of(CHARCTER_SELECT_BASE_BORAD_SELL__DIALOG_CHARACTER_SELL_LESS, ("count", refusedCount));
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, result);
    }

    static PartyStatus ReadCharacter(int uniqueId)
    {
        var character = new PartyStatus();
        character.readStatusByUniqueIdOfBase(uniqueId);
        return character;
    }
}
