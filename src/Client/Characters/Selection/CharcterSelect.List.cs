using Quorlane.Client.Features.Missions;
using Quorlane.Client.Ui.Sorting;
using static Quorlane.Client.Hub.CharacterSelectMode;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.dg.creature.CompositType;

namespace Quorlane.Client.Characters;

// This part of the class decides which characters are listed.
public partial class CharcterSelect
{
    SortOption sortOption_ = new();
    PartyWarehouse listedCharacters = [];

    /// <summary>The characters that have episodes, some of which the player may not own; null if the list has another purpose.</summary>
    PartyWarehouse? episodeCharacters;
    readonly MissionList episodes = new(MissionList.ListType.Episode);

    /// <summary>The ids of the listed characters. The detail window gets them, so that the player can go through all of them there.</summary>
    List<int> listedIds = [];

    /// <summary>Reads the player's characters again, and lists those that fit the purpose of the list.</summary>
    public void UpdatePartyList()
    {
        Data.UpDatePartyWarehouseChracterSelect(PartyStatus.EXTRACT_TYPE.DETAIL);
        var roster = Data.GetPartyWarehouse();
        listedCharacters = [.. Sorting.SortAndFilterCharacter(episodeCharacters ?? roster, sortOption_, roster).Where(FitsPurpose)];
        listedIds = listedCharacters.ConvertUniqueIdList();
        ShowList();
    }

    /// <summary>Called when listed characters have changed elsewhere, such as in the detail window.</summary>
    public void OnUpDateCharacterSelectFromCharacterModal()
    {
        // Skip characters that the player does not own. They are only listed because of their episodes.
        var ownedCharacters = listedCharacters.Where(character => character.GetUniqueId() > 0);
        foreach (var character in ownedCharacters) character.readStatusByUniqueId(character.GetUniqueId(), PartyStatus.EXTRACT_TYPE.DETAIL);
        // Locked characters cannot be given away, and the player may have locked a chosen one in the meantime.
        if (ChoosesHelpers || purpose == SelectTypeCharcterSale) chosenIds.RemoveAll(id => !Data.CanBeGivenAway(id));
        if (purpose == SelectTypePartyEdit) StatusHeader.ReadAgain();
        ShowList();
    }

    /// <summary>Shows the list, the buttons and the numbers again, after a change.</summary>
    void ShowList()
    {
        ListController.SetItems(listedCharacters);
        // If there are characters that fit the purpose, an empty list means that the filter hides them all.
        bool hasFittingCharacters = (episodeCharacters ?? Data.GetPartyWarehouse()).Exists(FitsPurpose);
        ListController.WhyEmpty = Words.Of(hasFittingCharacters ? SORT_DIALOG__TEXT_ALL_HIDDEN : look.EmptyListText);
        SortHeader.Redraw(sortOption_);
        // Hide the footer with the number of characters if the list is for episodes.
        Footer.Active = episodeCharacters == null;
        StatusHeader.Object.Active = purpose == SelectTypePartyEdit;
        BoostIcon.Active = purpose == SelectTypeCharcterStrengtheningTarget && Data.IsBoostEventInSession();
        Bg.Color = Theme.Color(purpose == SelectTypeCharcterSale ? "coral" : "white");
        ShowCount();
        ShowButtons();
        ShowChoice();
    }

    void ShowCount()
    {
        int count = episodeCharacters?.Count ?? Data.GetPartyWarehouse().Count;
        int maxCount = episodeCharacters?.Count ?? Data.GetPartyWarehouseUsefulSize().nowsize;
        var text = count > maxCount ? GAME_MENU_MEMBER_LIST_CHARACTER_COUNT_OVER : GAME_MENU_MEMBER_LIST_CHARACTER_COUNT;
        CharacterNumText.Text = Words.Of(text, ("numer", count), ("denom", maxCount));
    }

    void ShowButtons()
    {
        bool isSale = purpose == SelectTypeCharcterSale;
        bool isLimitBreak = purpose == SelectTypeCharcterOverLimitSet;
        var sellButton = PartButton;
        var clearChoiceButton = ReleaseButton;
        DecideButton.Object.Active = ChoosesSeveral && !isSale;
        sellButton.Object.Active = isSale;
        CharacterSelectNumText.Object.Active = ChoosesSeveral;
        clearChoiceButton.Active = ChoosesSeveral;
        // "Breakthrough" is another word for a limit break, and "merge" means strengthening.
        DecideText.Text = Words.Of(isLimitBreak ? CHARCTER_SELECT_BASE_BORAD__EXECUTION_BREAKTHROUGH : CHARCTER_SELECT_BASE_BORAD__EXECUTION_MERGE);
        // This button switches between looking at characters and selling them.
        ChangeModeButton.Active = isSale || purpose == SelectTypeNormal;
        ChangeModeText.Text = Words.Of(isSale ? CHARCTER_SELECT_BASE_BORAD__BUTTON_MODE_LIST : CHARCTER_SELECT_BASE_BORAD__BUTTON_MODE_SELL);
    }

    /// <summary>Returns whether the list shows this character for the present purpose.</summary>
    private protected virtual bool FitsPurpose(PartyStatus character) => purpose switch
    {
        SelectTypeCharcterStrengtheningTarget => !IsMaterial(character) && CanLearnMore(character),
        SelectTypeCharcterOverLimitTarget => !IsMaterial(character) && !Data.IsPartyLimitterMaxRarity(character.GetUniqueId()),
        SelectTypeCharcterAwakeTarget => !IsMaterial(character) && character.IsAwakePossible() && !character.Awaked,
        SelectTypeCharcterStrengtheningSet => !character.IsSearch() && CanTeachTarget(character),
        SelectTypeCharcterOverLimitSet => character.GetRarity() == targetCharacter.GetRarity(),
        _ => true,
    };

    static bool CanLearnMore(PartyStatus character) => !character.IsMaxLevel() || !Data.IsCharacterRankMax(character.GetUniqueId());

    /// <summary>Returns whether this character can strengthen the target. At the highest level, only copies of the target can.</summary>
    bool CanTeachTarget(PartyStatus teacher) => !targetCharacter.IsMaxLevel() || teacher.GetCreatureIndex() == targetCharacter.GetCreatureIndex();

    static bool IsMaterial(PartyStatus character) => character.GetCompositType() is COMPOSIT_TYPE_LUCK or COMPOSIT_TYPE_EXPERIENCE or COMPOSIT_TYPE_BREAKTHROUGH;
}
