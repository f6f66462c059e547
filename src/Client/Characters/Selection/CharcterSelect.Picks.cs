using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.Hub.CharacterSelectMode;

namespace Quorlane.Client.Characters;

// This part of the class lets the player choose several characters.
public partial class CharcterSelect
{
    const int MaxToSell = 100, MaxTeachers = 5;

    /// <summary>The ids of the chosen characters, in the order in which the player chose them.</summary>
    private protected List<int> chosenIds = [];

    bool ChoosesSeveral => purpose is SelectTypeCharcterStrengtheningSet or SelectTypeCharcterOverLimitSet or SelectTypeCharcterSale
        or SelectTypeSupportLevel or SelectTypeClassManagement;

    /// <summary>The highest number of characters to choose. A limit break needs as many as the target has stars.</summary>
    private protected int MaxChoice => purpose switch
    {
        SelectTypeCharcterStrengtheningSet => MaxTeachers,
        SelectTypeCharcterOverLimitSet => targetCharacter.GetRarity(),
        _ => MaxToSell,
    };

    int MinChoice => purpose == SelectTypeCharcterOverLimitSet ? MaxChoice : 1;

    public void OnReleaseClick()
    {
        chosenIds.Clear();
        ShowChoice();
    }

    public void OnDecideClick()
    {
        if (purpose == SelectTypeCharcterSale)
        {
            OnOpenCharcterSaleDialog();
            return;
        }
        // The screen before this one reads the chosen characters from this list.
        Data.CharcterMultiSelectList = chosenIds;
        GroundMain.Instance?.OnBackButtonClick();
    }

    /// <summary>Chooses a character, or clears the choice if it was already chosen.</summary>
    private protected void Toggle(int uniqueId)
    {
        bool wasChosen = chosenIds.Remove(uniqueId);
        if (!wasChosen && chosenIds.Count >= MaxChoice)
        {
            CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(MESSAGE_MD_COMMON.CHARCTER_DETAIL_MERGE__DIALOG_TRAINER_OVER, ("n0", MaxChoice)));
            return;
        }
        if (!wasChosen) chosenIds.Add(uniqueId);
        ShowChoice();
    }

    /// <summary>Returns the earlier choice of the player, without characters that he cannot give away any more.</summary>
    static List<int> ReadSavedChoice(FrameOption opt) =>
        [.. opt.GetStringParam(ChosenIdsParameter, "").Split(' ').Select(text => int.TryParse(text, out int id) ? id : 0).Where(Data.CanBeGivenAway)];

    bool IsChosen(PartyStatus character) => purpose == SelectTypePartyEdit ? StatusHeader.Shows(character) : chosenIds.Contains(character.GetUniqueId());

    private protected virtual void ShowChoice()
    {
        foreach (var item in ListController.Items)
        {
            // Only visible entries of the list have a card.
            var card = item.Obj?.Find("CharacterThumbnail")?.Get<CharacterThumbnail>();
            if (card != null) card.Checked = IsChosen((PartyStatus)item.Data!);
        }
        int count = chosenIds.Count;
        if (purpose == SelectTypeCharcterSale)
        {
            int price = chosenIds.Sum(Data.GetCharacterPrice);
            CharacterSelectNumText.Text = Words.Of(MESSAGE_MD_COMMON.CHARCTER_SELECT_BASE_BORAD_SELL__TEXT_SUM, ("n0", count), ("n1", price));
        }
        else CharacterSelectNumText.Text = Words.Of(MESSAGE_MD_COMMON.GAME_MENU_MEMBER_LIST_CHARACTER_COUNT, ("numer", count), ("denom", MaxChoice));
        bool isEnough = count >= MinChoice;
        PartButton.Interactable = isEnough;
        DecideButton.Interactable = isEnough;
    }
}
