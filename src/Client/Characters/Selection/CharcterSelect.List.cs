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
    PartyWarehouse partyWarehouse_ = [];

    /// <summary>
    /// The characters that have episodes, listed instead of the player's own characters. The player may not own all of them. Null if the list has
    /// another purpose.
    /// </summary>
    PartyWarehouse? episodePartyWarehouse;
    readonly MissionList episodes = new(MissionList.ListType.Episode);

    /// <summary>The ids of the listed characters. In the detail window of one character, the player can go on to the others.</summary>
    List<int> detailDesignatedList_ = [];

    /// <summary>Reads the player's characters again, and lists those that fit the purpose of the list.</summary>
    public void UpdatePartyList()
    {
        Data.UpDatePartyWarehouseChracterSelect(PartyStatus.EXTRACT_TYPE.DETAIL);
        var roster = Data.GetPartyWarehouse();
        partyWarehouse_ = [.. Sorting.SortAndFilterCharacter(episodePartyWarehouse ?? roster, sortOption_, roster).Where(BelongsHere)];
        detailDesignatedList_ = partyWarehouse_.ConvertUniqueIdList();
        ShowList();
    }

    /// <summary>Called when listed characters have changed elsewhere: the player has changed one in its detail window, or one has left hospital.</summary>
    public void OnUpDateCharacterSelectFromCharacterModal()
    {
        // Skip characters that the player does not own. They are only listed because of their episodes.
        foreach (var who in partyWarehouse_.Where(who => who.GetUniqueId() > 0)) who.readStatusByUniqueId(who.GetUniqueId(), PartyStatus.EXTRACT_TYPE.DETAIL);
        if (ChoosesHelpers || characterSelectMode_ == SelectTypeCharcterSale) selectMemberList_.RemoveAll(id => !Data.CanLeave(id));
        if (characterSelectMode_ == SelectTypePartyEdit) StatusHeader.ReadAgain();
        ShowList();
    }

    /// <summary>Shows the list, the buttons and the numbers again, after a change.</summary>
    void ShowList()
    {
        ListController.SetItems(partyWarehouse_);
        ListController.WhyEmpty = Words.Of((episodePartyWarehouse ?? Data.GetPartyWarehouse()).Exists(BelongsHere) ? SORT_DIALOG__TEXT_ALL_HIDDEN : look.Nobody);
        SortHeader.Redraw(sortOption_);
        // Hide the footer with the number of characters if the list is for episodes.
        Footer.Active = episodePartyWarehouse == null;
        StatusHeader.Object.Active = characterSelectMode_ == SelectTypePartyEdit;
        BoostIcon.Active = characterSelectMode_ == SelectTypeCharcterStrengtheningTarget && Data.IsBoostEventInSession();
        Bg.Color = Theme.Color(characterSelectMode_ == SelectTypeCharcterSale ? "coral" : "white");
        ShowCount();
        ShowButtons();
        ShowPicks();
    }

    void ShowCount()
    {
        int count = episodePartyWarehouse?.Count ?? Data.GetPartyWarehouse().Count;
        int room = episodePartyWarehouse?.Count ?? Data.GetPartyWarehouseUsefulSize().nowsize;
        CharacterNumText.Text = Words.Of(count > room ? GAME_MENU_MEMBER_LIST_CHARACTER_COUNT_OVER : GAME_MENU_MEMBER_LIST_CHARACTER_COUNT, ("numer", count), ("denom", room));
    }

    void ShowButtons()
    {
        bool isSale = characterSelectMode_ == SelectTypeCharcterSale;
        DecideButton.Object.Active = MultiMode && !isSale;
        PartButton.Object.Active = isSale;
        ReleaseButton.Active = CharacterSelectNumText.Object.Active = MultiMode;
        DecideText.Text = Words.Of(characterSelectMode_ == SelectTypeCharcterOverLimitSet ? CHARCTER_SELECT_BASE_BORAD__EXECUTION_BREAKTHROUGH
            : CHARCTER_SELECT_BASE_BORAD__EXECUTION_MERGE);
        ChangeModeButton.Active = isSale || characterSelectMode_ == SelectTypeNormal;
        ChangeModeText.Text = Words.Of(isSale ? CHARCTER_SELECT_BASE_BORAD__BUTTON_MODE_LIST : CHARCTER_SELECT_BASE_BORAD__BUTTON_MODE_SELL);
    }

    private protected virtual bool BelongsHere(PartyStatus who) => characterSelectMode_ switch
    {
        SelectTypeCharcterStrengtheningTarget => !IsMaterial(who)
            && (!who.IsMaxLevel() || !Data.IsCharacterRankMax(who.GetUniqueId())),
        SelectTypeCharcterOverLimitTarget => !IsMaterial(who) && !Data.IsPartyLimitterMaxRarity(who.GetUniqueId()),
        SelectTypeCharcterAwakeTarget => !IsMaterial(who) && who.IsAwakePossible() && !who.Awaked,
        SelectTypeCharcterStrengtheningSet => !who.IsSearch()
            && (!choosingStatus_.IsMaxLevel() || who.GetCreatureIndex() == choosingStatus_.GetCreatureIndex()),
        SelectTypeCharcterOverLimitSet => who.GetRarity() == choosingStatus_.GetRarity(),
        _ => true,
    };

    static bool IsMaterial(PartyStatus who) => who.GetCompositType() is COMPOSIT_TYPE_LUCK or COMPOSIT_TYPE_EXPERIENCE or COMPOSIT_TYPE_BREAKTHROUGH;
}
