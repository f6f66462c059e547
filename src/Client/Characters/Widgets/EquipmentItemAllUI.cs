using Quorlane.Client.Ui;
using static Quorlane.Records.dg.creature.CompositType;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>What a character wears, in up to three places.</summary>
public sealed class EquipmentItemAllUI : Component
{
    PartyStatus? partyStatus_;

    /// <summary>Where the weapon, the armour and the ring go.</summary>
    public SceneObject[] Places { get; set; } = [];
    /// <summary>Of the words below the places.</summary>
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

    /// <summary>Lets the player change what is worn.</summary>
    /// <param name="choose">Is given the place and the character's number.</param>
    public void SetEquipmentItemBtnEvent(Action<int, int>? choose)
    {
        foreach (var (i, icon) in EquipIconAllUIList.Index())
        {
            Listen(icon, () => choose?.Invoke(i, partyStatus_?.GetUniqueId() ?? 0));
            UIUtility.SetEventListener(icon.LockItemBtn.Click, ExplainLock);
        }
    }

    /// <summary>Only shows it: every tap tells the same, or nothing and without a sound.</summary>
    public void SetEquipmentItemBtnEventError(Action? refuse, uint ownerId)
    {
        foreach (var icon in EquipIconAllUIList)
        {
            Listen(icon, () => refuse?.Invoke());
            UIUtility.SetEventListener(icon.LockItemBtn.Click, () => refuse?.Invoke());
            if (icon.ItemThumbnail.Item is { } item) item.OwnerXid = ownerId;
            if (refuse != null) continue;
            icon.NoItemBtn.SetClickSound(AppButton.SoundType.None);
            icon.LockItemBtn.SetClickSound(AppButton.SoundType.None);
            icon.ItemThumbnail.Get<AppButton>()?.SetClickSound(AppButton.SoundType.None);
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
        bool isHere = partyStatus_?.GetPlayingStatus() == Const.PartyUnitPlayingStatus.OnGround;
        CommonDialog.Open(CommonDialog.Option.CAUTION,
            Words.Of(isHere ? MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_WARNING_ACCESSORIES : MESSAGE_MD_COMMON.TEAM_EDIT__WARNING_MEMBER_BUSY));
    }

    static void Listen(EquipIconAllUI icon, Action tapped)
    {
        UIUtility.SetEventListener(icon.NoItemBtn.Click, tapped);
        UIUtility.SetEventListener(icon.ItemThumbnail.OnClick, tapped);
    }
}
