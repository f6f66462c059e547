using Quorlane.Client.Backend;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Items;

/// <summary>The part of <see cref="GroundItemBagManager"/> that shows the open bag.</summary>
public sealed class GroundItemBagListManager : GroundItemListManager
{
    protected override bool HasList => false;
}

/// <summary>The screen where the player looks at his bags and renames them.</summary>
public sealed class GroundItemBagManager : FrameBase
{
    public GroundItemBagListManager bagList_ { get; set; } = null!;
    /// <summary>Highlights the number of the open bag.</summary>
    public SceneObject currentCursor { get; set; } = null!;
    public Label bagNameText_ { get; set; } = null!;
    /// <summary>The text field for a new name of the bag. It covers the old name while the player writes.</summary>
    public TextInput inputNameField_ { get; set; } = null!;
    public Button Left { get; set; } = null!;
    public Button Right { get; set; } = null!;

    static GameData Data => GameData.Instance;

    public override void OnInitializeFrame(FrameOption opt)
    {
        foreach (var place in bagList_.BagPanel.mybagItemThumbnails)
        {
            place.ShowDetailOnClick = true;
            place.ShowName = true;
        }
        // Allow the same length and characters as for the player's own name.
        inputNameField_.CharacterLimit = SkProbability.PLAYER_NAME_LENGTH_MAX;
        inputNameField_.Filter += wanted => Data.TestString(wanted) ? wanted : inputNameField_.Text;
    }

    public override void OnStartFrame(FrameOption opt)
    {
        opt.UriParam["mode"] = "bag";
        bagList_.OnStartFrame(opt);
        opt.Caption = new XString.ID(MESSAGE_MD_COMMON.GAME_MENU_ITEM_BAG).Get();
        inputNameField_.Object.Active = false;
        SetBagNo(Data.currentBagNo);
    }

    public void SetBagNo(int bag_no)
    {
        bagList_.SetBagNo(bag_no);
        currentCursor.SetParent(Object.FindPath($"Middle/ItemBagFooter/BagNoIndicator/Image ({bag_no})"), keepWorld: false);
        currentCursor.MoveToBack();
        Left.Interactable = bag_no > 0;
        Right.Interactable = bag_no < GameData.MAX_BAG_PRESET - 1;
    }

    public void OnSetBagLeft() => Step(-1);
    public void OnSetBagRight() => Step(1);
    public void OpenBagSelectedList() => GroundMain.Instance!.OnOpenItemListBagMode(Data.currentBagNo);

    public void OnEditBagName()
    {
        inputNameField_.Text = Data.presetBagName[Data.currentBagNo];
        inputNameField_.Object.Active = true;
        inputNameField_.Focus();
    }

    /// <summary>Gives the bag the name that the player has entered. It is saved together with the next changes.</summary>
    public void OnEndEditBagName()
    {
        inputNameField_.Object.Active = false;
        UiaData.Instance.Player.PlayerItemBag.SetName(Data.currentBagNo, inputNameField_.Text.Trim());
        Data.UpdateBagName(Data.currentBagNo);
        bagNameText_.Text = Data.presetBagName[Data.currentBagNo];
    }

    void Step(int way)
    {
        int next = Math.Clamp(Data.currentBagNo + way, 0, GameData.MAX_BAG_PRESET - 1);
        if (next != Data.currentBagNo) SetBagNo(next);
    }
}
