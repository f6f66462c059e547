using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Sorting;

namespace Quorlane.Client.Items;

/// <summary>The screen with the list of the player's items. Each purpose, such as selling them, has a file of its own.</summary>
public partial class GroundItemListManager : FrameBase, IUpdate
{
    const double MinSecondsBetweenTaps = 0.5;

    /// <summary>Whether the list must be updated, because an item may have changed in its detail window.</summary>
    static bool mustUpdate;
    /// <summary>The id of the item that may have changed in its detail window; 0 if <see cref="SetForceUpdate"/> was called without an id.</summary>
    static int changedItemId;

    double lastNameTapTime = double.MinValue;
    bool isShowOnName;

    public SceneObject Card { get; set; } = null!;
    public ScrollListBehaviour List { get; set; } = null!;
    /// <summary>The pool from which the list takes its icons.</summary>
    public PoolBehaviour itemBase { get; set; } = null!;
    public SortHeader sortHeader_ { get; set; } = null!;
    public Label textItemNumber { get; set; } = null!;
    public CommonTab commonTab_ { get; set; } = null!;

    static GameData Data => GameData.Instance;

    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => opt.GetStringParam("mode", "") switch
    {
        // The workshop is unlocked for one kind of item after the other, so each kind has its own condition.
        "recipe" => opt.GetStringParam("type", "") switch
        {
            "expendables" => GameOption.UiUnlock.CraftOther,
            "armor" => GameOption.UiUnlock.CraftArmor,
            "jewelry" => GameOption.UiUnlock.CraftRing,
            _ => GameOption.UiUnlock.CraftArms,
        },
        "craft_awake" => GameOption.UiUnlock.EquipmentAwake,
        "craft_skill" => GameOption.UiUnlock.EquipmentSkill,
        "craft_strengthening" => GameOption.UiUnlock.EquipmentStrengthing,
        _ => GameOption.UiUnlock.None,
    };

    public override void OnInitializeFrame(FrameOption opt)
    {
        foreach (var place in BagPanel.mybagItemThumbnails) place.OnClick.Add(() => OnItemButtonClick(place.Object));
    }

    /// <summary>Makes the open list show its items again in the next frame.</summary>
    /// <param name="itemId">The id of the item that has changed; 0 if it is unknown.</param>
    public static void SetForceUpdate(int itemId)
    {
        mustUpdate = true;
        if (itemId > 0) changedItemId = itemId;
    }

    /// <summary>Returns the id of the item that has changed since the last update; 0 if there is none, or it is unknown.</summary>
    public static int CheckForceUpdate() => mustUpdate ? changedItemId : 0;

    public static void ClearForceUpdate()
    {
        mustUpdate = false;
        changedItemId = 0;
    }

    public override void OnStartFrame(FrameOption opt)
    {
        ClearForceUpdate();
        Data.RefreshWarehouse();
        SetUpPurpose(opt);
        if (!opt.IsBack || Data.IsItemListResetFlag) List.ResetScrollBar(true);
        Data.IsItemListResetFlag = false;
    }

    public override async Routine AfterActivate(FrameOption opt)
    {
        if (purpose.Hint is { } trigger) await HintManager.Instance.CheckAndExecuteDialogFromTrigger(trigger);
    }

    void IUpdate.Update()
    {
        if (!mustUpdate) return;
        Data.GetItemWarehouse().GetItem((uint)changedItemId)?.ReadAgain();
        ClearForceUpdate();
        updateItemInfo();
    }

    public void OnSortButton() => sortHeader_.Ask(new(sortMode_, SortedKind)).Done(option =>
    {
        if (!option.Ok) return;
        itemSortOption = option;
        updateItemInfo();
    });

    /// <summary>Shows or hides the names over the icons.</summary>
    public void OnShowNameButton()
    {
        if (Clock.RealNow < lastNameTapTime + MinSecondsBetweenTaps) return;
        lastNameTapTime = Clock.RealNow;
        isShowOnName = !isShowOnName;
        RedrawAllItems();
        if (viewMode == ViewMode.Bag) ShowBag();
    }
}
