using Quorlane.Client.Features.Dispatch;
using static Quorlane.Records.dg.creature.CompositType;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows the weapon, the armour and the ring of a character.</summary>
public sealed class EquipmentItemAllUI : Component
{
    PartyStatus? partyStatus_;

    /// <summary>The slots for the weapon, the armour and the ring, in this order.</summary>
    public SceneObject[] Places { get; set; } = [];
    /// <summary>The colour of the texts below the three slots; null for the colour in the layout.</summary>
    public Color? NameColor { get; set; }
    [NotAuthored] public IReadOnlyList<EquipIconAllUI> EquipIconAllUIList { get; private set; } = [];

    /// <summary>Whether the character only serves as a material.</summary>
    bool CannotWearItems => partyStatus_?.GetCompositType() is COMPOSIT_TYPE_LUCK or COMPOSIT_TYPE_EXPERIENCE or COMPOSIT_TYPE_BREAKTHROUGH;

    public void SetEquipmentItemList(PartyStatus partyStatus)
    {
        partyStatus_ = partyStatus;
        var wornItems = partyStatus.GetItemObjectArray();
        foreach (var (slot, icon) in EquipIconAllUIList.Index())
        {
            if (CannotWearItems)
            {
                icon.SetLockEquip();
                continue;
            }
            var item = wornItems[slot];
            bool isEmpty = item == null || item.KindIndex == dg.item.kind.Index.NONE;
            icon.SetEquipItem(partyStatus.GetRarity(), isEmpty ? null : item);
        }
    }

    /// <summary>Lets the player tap a slot to change its item.</summary>
    /// <param name="choose">Called with the index of the slot and the id of the character.</param>
    public void SetEquipmentItemBtnEvent(Action<int, int>? choose)
    {
        foreach (var (i, icon) in EquipIconAllUIList.Index()) SetTapActions(icon, () => choose?.Invoke(i, partyStatus_?.GetUniqueId() ?? 0), ExplainLockedSlot);
    }

    /// <summary>Shows the equipment without letting the player change it.</summary>
    /// <param name="refuse">Called after each tap, to tell the player the reason; null if taps do nothing.</param>
    public void SetEquipmentItemBtnEventError(Action? refuse, uint ownerId)
    {
        foreach (var icon in EquipIconAllUIList)
        {
            SetTapActions(icon, refuse, refuse);
            if (icon.ItemThumbnail.Item is { } item) item.OwnerXid = ownerId;
        }
    }

    protected override void OnCreate()
    {
        EquipIconAllUIList = [.. Places.Select((place, i) => EquipIconAllUI.CreateUI(place, (EquipIconAllUI.EquipType)i, "EquipIconAllUI")).OfType<EquipIconAllUI>()];
        if (NameColor is { } color)
            foreach (var icon in EquipIconAllUIList) icon.ItemName.Color = color;
    }

    void ExplainLockedSlot()
    {
        if (CannotWearItems) return;
        var whereabouts = partyStatus_?.GetPlayingStatus();
        bool isAway = whereabouts != null && whereabouts != Const.PartyUnitPlayingStatus.OnGround;
        if (isAway) GroundDispatchUtil.TellAbsence(whereabouts, MESSAGE_MD_COMMON.TEAM_EDIT__WARNING_MEMBER_BUSY);
        else CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_WARNING_ACCESSORIES));
    }

    static void SetTapActions(EquipIconAllUI icon, Action? onTap, Action? onLockTap)
    {
        SetTapAction(icon.NoItemBtn.Click, onTap);
        SetTapAction(icon.ItemThumbnail.OnClick, onTap);
        SetTapAction(icon.LockItemBtn.Click, onLockTap);
        var sound = onTap == null ? AppButton.SoundType.None : AppButton.SoundType.Decide;
        icon.NoItemBtn.SetClickSound(sound);
        icon.LockItemBtn.SetClickSound(sound);
        icon.ItemThumbnail.Get<AppButton>()?.SetClickSound(sound);
    }

    static void SetTapAction(UiEvent tapEvent, Action? action)
    {
        tapEvent.ClearListeners();
        if (action != null) tapEvent.Add(action);
    }
}
