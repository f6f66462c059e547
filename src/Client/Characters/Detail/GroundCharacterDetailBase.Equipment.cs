using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.dg.creature.CompositType;

namespace Quorlane.Client.Characters;

// What the character wears stands beside it. The player changes it in the list of items, and finds the detail again afterwards.
public sealed partial class GroundCharacterDetailBase
{
    public EquipmentItemAllUI Equipment { get; set; } = null!;

    bool IsOwn(PartyStatus somebody) => somebody.GetUniqueId() > 0 && !somebody.Guest && !view.IsGuest && !view.IsStranger;

    /// <summary>It neither fights nor wears anything.</summary>
    bool IsMaterial => who.GetCompositType() is COMPOSIT_TYPE_LUCK or COMPOSIT_TYPE_EXPERIENCE or COMPOSIT_TYPE_BREAKTHROUGH;

    /// <param name="equipPlace">Weapon, armour or ring.</param>
    public void OpenItemSelectWindow(int equipPlace, int uniqueId)
    {
        if (GroundMain.Instance is not { } hub) return;
        MakeWay();
        // Parties put things on themselves.
        if (hub.CurrentFrame?.Get<GroundCharcterPartyEdit>() is { } parties) parties.OpenItemSelectWindow(equipPlace, uniqueId);
        else GroundMain.SetFrame($"menu/GroundItemList?mode=equip&target={equipPlace}?uniqueid={uniqueId}");
    }

    void OfferEquipment()
    {
        Equipment.Object.Active = Card.Active && !IsMaterial;
        Equipment.SetEquipmentItemList(who);
        if (IsOwn(who) && !view.StopsWorld && !who.IsSearch()) Equipment.SetEquipmentItemBtnEvent(OpenItemSelectWindow);
        else Equipment.SetEquipmentItemBtnEventError(view.IsStranger && !who.Guest ? null : ExplainEquipment, (uint)who.GetUniqueId());
    }

    void ExplainEquipment()
    {
        if (IsOwn(who) && GroundDispatchUtil.IsBack(who.GetPlayingStatus()))
        {
            MakeWay();
            GroundDispatchUtil.WelcomeWhoIsBack();
        }
        else CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(IsOwn(who) ? MEMBER_DETAILS__TEXT_CAUTION_USING : MEMBER_DETAILS__TEXT_CAUTION_GUEST));
    }
}
