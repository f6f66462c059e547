using Quorlane.Client.Features.Dispatch;
using static Quorlane.Records.dg.creature.CompositType;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows the weapon, the armour and the ring of a character.</summary>
public sealed class EquipmentItemAllUI : Component
{
    PartyStatus? partyStatus_;

    /// <summary>The places for the weapon, the armour and the ring, in this order.</summary>
    public SceneObject[] Places { get; set; } = [];
    /// <summary>The colour of the texts below the three places; null for the colour in the layout.</summary>
    public Color? NameColor { get; set; }
    [NotAuthored] public IReadOnlyList<EquipIconAllUI> EquipIconAllUIList { get; private set; } = [];

    bool WearsNothing => partyStatus_?.GetCompositType() is COMPOSIT_TYPE_LUCK or COMPOSIT_TYPE_EXPERIENCE or COMPOSIT_TYPE_BREAKTHROUGH;

    public void SetEquipmentItemList(PartyStatus partyStatus)
    {
        partyStatus_ = partyStatus;
        var worn = partyStatus.GetItemObjectArray();
        foreach (var (i, icon) in EquipIconAllUIList.Index())
        {
            if (WearsNothing) icon.SetLockEquip();
            else icon.SetEquipItem(partyStatus.GetRarity(), worn[i] is { KindIndex: not dg.item.kind.Index.NONE } item ? item : null);
        }
    }

    /// <summary>Lets the player tap a place to change its item.</summary>
    /// <param name="choose">Called after a tap, with the number of the place and the id of the character.</param>
    public void SetEquipmentItemBtnEvent(Action<int, int>? choose)
    {
        foreach (var (i, icon) in EquipIconAllUIList.Index()) Listen(icon, () => choose?.Invoke(i, partyStatus_?.GetUniqueId() ?? 0), ExplainLock);
    }

    /// <summary>Only shows the equipment. The player cannot change it.</summary>
    /// <param name="refuse">Called after each tap, to tell the player why he cannot change the equipment; null if taps do nothing.</param>
    public void SetEquipmentItemBtnEventError(Action? refuse, uint ownerId)
    {
        foreach (var icon in EquipIconAllUIList)
        {
            Listen(icon, refuse, refuse);
            if (icon.ItemThumbnail.Item is { } item) item.OwnerXid = ownerId;
        }
    }

    protected override void OnCreate()
    {
        EquipIconAllUIList = [.. Places.Select((place, i) => EquipIconAllUI.CreateUI(place, (EquipIconAllUI.EquipType)i, "EquipIconAllUI")).OfType<EquipIconAllUI>()];
        if (NameColor is { } color)
            foreach (var icon in EquipIconAllUIList) icon.ItemName.Color = color;
    }

    void ExplainLock()
    {
        if (WearsNothing) return;
        if (partyStatus_?.GetPlayingStatus() is { } where and not Const.PartyUnitPlayingStatus.OnGround)
            GroundDispatchUtil.TellAbsence(where, MESSAGE_MD_COMMON.TEAM_EDIT__WARNING_MEMBER_BUSY);
        else CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_WARNING_ACCESSORIES));
    }

    static void Listen(EquipIconAllUI icon, Action? tapped, Action? lockTapped)
    {
        foreach (var (heard, action) in new[] { (icon.NoItemBtn.Click, tapped), (icon.ItemThumbnail.OnClick, tapped), (icon.LockItemBtn.Click, lockTapped) })
        {
            heard.ClearListeners();
            if (action != null) heard.Add(action);
        }
        var sound = tapped == null ? AppButton.SoundType.None : AppButton.SoundType.Decide;
        foreach (var button in new[] { icon.NoItemBtn, icon.LockItemBtn, icon.ItemThumbnail.Get<AppButton>() }) button?.SetClickSound(sound);
    }
}
