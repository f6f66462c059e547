using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.Hub.CharacterSelectMode;

namespace Quorlane.Client.Characters;

// This part of the class lets the player choose several characters.
public partial class CharcterSelect
{
    const int c_CharacterSelectMax = 100, c_CharacterStrSelectMax = 5;

    /// <summary>The ids of the chosen characters, in the order in which the player chose them.</summary>
    private protected List<int> selectMemberList_ = [];

    bool MultiMode => characterSelectMode_ is SelectTypeCharcterStrengtheningSet or SelectTypeCharcterOverLimitSet or SelectTypeCharcterSale
        or SelectTypeSupportLevel or SelectTypeClassManagement;

    /// <summary>The highest number of characters that the player can choose. A limit break needs as many as the growing character has stars.</summary>
    private protected int MaxPicks => characterSelectMode_ switch
    {
        SelectTypeCharcterStrengtheningSet => c_CharacterStrSelectMax, SelectTypeCharcterOverLimitSet => choosingStatus_.GetRarity(), _ => c_CharacterSelectMax,
    };

    int FewestPicks => characterSelectMode_ == SelectTypeCharcterOverLimitSet ? MaxPicks : 1;

    public void OnReleaseClick()
    {
        selectMemberList_.Clear();
        ShowPicks();
    }

    public void OnDecideClick()
    {
        if (characterSelectMode_ == SelectTypeCharcterSale)
        {
            OnOpenCharcterSaleDialog();
            return;
        }
        Data.CharcterMultiSelectList = selectMemberList_;
        GroundMain.Instance?.OnBackButtonClick();
    }

    private protected void Toggle(int uniqueId)
    {
        if (!selectMemberList_.Remove(uniqueId))
        {
            if (selectMemberList_.Count >= MaxPicks)
            {
                CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(MESSAGE_MD_COMMON.CHARCTER_DETAIL_MERGE__DIALOG_TRAINER_OVER, ("n0", MaxPicks)));
                return;
            }
            selectMemberList_.Add(uniqueId);
        }
        ShowPicks();
    }

    /// <summary>Returns the characters that were chosen before the player left the screen, without those that he cannot give away any more.</summary>
    static List<int> FindPicks(FrameOption opt) =>
        [.. opt.GetStringParam(Picks, "").Split(' ').Select(text => int.TryParse(text, out int id) ? id : 0).Where(Data.CanLeave)];

    bool IsPicked(PartyStatus who) => characterSelectMode_ == SelectTypePartyEdit ? StatusHeader.Shows(who) : selectMemberList_.Contains(who.GetUniqueId());

    private protected virtual void ShowPicks()
    {
        foreach (var item in ListController.Items)
            if (item.Obj?.Find("CharacterThumbnail")?.Get<CharacterThumbnail>() is { } tile) tile.Checked = IsPicked((PartyStatus)item.Data!);
        int count = selectMemberList_.Count;
        CharacterSelectNumText.Text = characterSelectMode_ == SelectTypeCharcterSale
            ? Words.Of(MESSAGE_MD_COMMON.CHARCTER_SELECT_BASE_BORAD_SELL__TEXT_SUM, ("n0", count), ("n1", selectMemberList_.Sum(Data.GetCharacterPrice)))
            : Words.Of(MESSAGE_MD_COMMON.GAME_MENU_MEMBER_LIST_CHARACTER_COUNT, ("numer", count), ("denom", MaxPicks));
        DecideButton.Interactable = PartButton.Interactable = count >= FewestPicks;
    }
}
