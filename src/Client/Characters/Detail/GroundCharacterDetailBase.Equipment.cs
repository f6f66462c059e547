using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.dg.creature.CompositType;

namespace Quorlane.Client.Characters;

// This part of the class shows the equipment of the character, and lets the player change it in the item list.
public sealed partial class GroundCharacterDetailBase
{
    public EquipmentItemAllUI Equipment { get; set; } = null!;

    /// <summary>Returns whether the character belongs to the player.</summary>
    bool IsOwn(PartyStatus character)
    {
        bool isBorrowed = character.Guest || view.IsGuest;
        return character.GetUniqueId() > 0 && !isBorrowed && !view.IsUnowned;
    }

    /// <summary>Whether the character only serves as a material. Then it neither fights nor wears anything.</summary>
    bool IsMaterial => character.GetCompositType() is COMPOSIT_TYPE_LUCK or COMPOSIT_TYPE_EXPERIENCE or COMPOSIT_TYPE_BREAKTHROUGH;

    /// <summary>Opens the item list, where the player chooses an item for the character.</summary>
    /// <param name="equipPlace">The equipment slot: 0 for the weapon, 1 for the armour, 2 for the ring.</param>
    public void OpenItemSelectWindow(int equipPlace, int uniqueId)
    {
        if (GroundMain.Instance is not { } hub) return;
        CloseForOtherScreen();
        // If the party screen is open behind this window, it opens the item list, and later puts the item on the character.
        if (hub.CurrentFrame?.Get<GroundCharcterPartyEdit>() is { } parties) parties.OpenItemSelectWindow(equipPlace, uniqueId);
        else GroundMain.SetFrame($"menu/GroundItemList?mode=equip&target={equipPlace}?uniqueid={uniqueId}");
    }

    void ShowEquipment()
    {
        Equipment.Object.Active = !IsPictureAlone && !IsMaterial;
        Equipment.SetEquipmentItemList(character);
        bool isAwayWithParty = character.IsSearch();
        bool isAtHome = !view.IsInDungeon && !isAwayWithParty;
        if (IsOwn(character) && isAtHome)
        {
            Equipment.SetEquipmentItemBtnEvent(OpenItemSelectWindow);
            return;
        }
        // Ignore taps on the equipment of a character that the player does not own, such as a prize. Guests are an exception, because they are borrowed.
        bool isPrize = view.IsUnowned && !character.Guest;
        Equipment.SetEquipmentItemBtnEventError(isPrize ? null : ExplainWhyNotChangeable, (uint)character.GetUniqueId());
    }

    void ExplainWhyNotChangeable()
    {
        bool isOwn = IsOwn(character);
        // The party of the character may have finished its errand (IsBack). Then a tap brings it home.
        if (isOwn && GroundDispatchUtil.IsBack(character.GetPlayingStatus()))
        {
            CloseForOtherScreen();
            GroundDispatchUtil.BringFinishedPartyHome();
            return;
        }
        var reason = isOwn ? MEMBER_DETAILS__TEXT_CAUTION_USING : MEMBER_DETAILS__TEXT_CAUTION_GUEST;
        CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(reason));
    }
}
