using Quorlane.Client.Hub;
using static Quorlane.Client.Items.DialogSozaiWindowFusion;
using static Quorlane.Client.Items.SozaiItemWindow;
using static Quorlane.Client.Items.SozaiWindowList;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The screen where the player exchanges materials for their next higher or lower grade.</summary>
public sealed class SozaiWindowFusion : MaterialStore
{
    MaterialPlace? selected;

    public DialogSozaiWindowFusion dialogSozaiWindowFusion_ { get; set; } = null!;
    /// <summary>The words of the lamp spirit DIVU, which tell the player what to do next.</summary>
    public Label divuText { get; set; } = null!;
    public Label ModeCaption { get; set; } = null!;

    bool IsFusion => dialogSozaiWindowFusion_.opmode_ == OperationMode.Fusion;

    public override void OnInitializeFrame(FrameOption opt)
    {
        base.OnInitializeFrame(opt);
        foreach (var place in Places)
        {
            // A tap chooses the material for an exchange, instead of opening its details.
            place.Thumbnail.ShowDetailOnClick = false;
            place.Thumbnail.OnClick.Add(() => OnClickThumbnail(place));
            place.Lock.Click.Add(ExplainThatHigherGradesAreLocked);
        }
        dialogSozaiWindowFusion_.ExecuteCallback = ShowMaterialsAgain;
    }

    public override void OnStartFrameFadeoutAfter(FrameOption opt)
    {
        // Set the caption. The hub calls this method whenever the screen opens, before the screen is visible.
        opt.Caption = new XString.ID(SOZAI_ITEM_WINDOW_MERGE_METAL__CAPTION).Get();
        opt.InfoButtonEntry = "talkhelp_warehouse_material";
        SetMode(OperationMode.Fusion);
        Open(opt.IsBack ? selectType_ : (SELECT_TYPE)opt.GetIntParam("selectType", 0));
        if (!opt.IsBack) ScrollToTop();
    }

    public override Routine? OnBackKeyPushed(FrameOption opt)
    {
        ClearSelection();
        SetBackRerunValue(selectType_);
        return null;
    }

    public override void OnClickTab(int tab)
    {
        ClearSelection();
        base.OnClickTab(tab);
    }

    public void OnSwitchMode() => SetMode(IsFusion ? OperationMode.Disassembl : OperationMode.Fusion);
    public void OnSell() => GroundMain.Instance?.OnOpenItemSell();

    protected override bool CanBeChosen(MaterialPlace place)
    {
        if (place.Material.count <= 0) return false;
        return IsFusion ? place.Line.CanBecomeHigherGrade(place.Grade) : place.Grade > 0;
    }

    void SetMode(OperationMode mode)
    {
        dialogSozaiWindowFusion_.SetSozaiOperationMode(mode);
        ModeCaption.Text = Words.Of(IsFusion ? SOZAI_ITEM_WINDOW__BUTTON_ANALYZE_MODE : SOZAI_ITEM_WINDOW__BUTTON_MERGE_MODE);
        ShowMaterialsAgain();
    }

    void ShowMaterialsAgain()
    {
        UpdateMaterials();
        ClearSelection();
    }

    void ClearSelection()
    {
        selected?.Select(false);
        selected = null;
        dialogSozaiWindowFusion_.ResetItem();
        divuText.Text = Words.Of(IsFusion ? SOZAI_ITEM_WINDOW__TEXT_DIVU : SOZAI_ITEM_WINDOW__TEXT_DIVU_ANALYZE);
    }

    /// <summary>Lets the lamp spirit DIVU say that the player cannot get any higher grade of the material yet.</summary>
    void ExplainThatHigherGradesAreLocked() => divuText.Text = Words.Of(SOZAI_ITEM_WINDOW__TEXT_DIVU_LOCK);

    /// <summary>Chooses a material. A second tap on the same material clears the choice.</summary>
    void OnClickThumbnail(MaterialPlace place)
    {
        bool isChosen = place == selected;
        ClearSelection();
        if (isChosen) return;
        var material = place.Line.ExchangeDataOf(place.Grade);
        if (Refusal(place, material) is { } reason)
        {
            CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(reason));
            if (place.IsHighest) ExplainThatHigherGradesAreLocked();
            return;
        }
        selected = place;
        place.Select(true);
        dialogSozaiWindowFusion_.SetItem(new(material, IsFusion));
        // The lamp spirit DIVU tells the player what to do next.
        divuText.Text = Words.Of(IsFusion ? SOZAI_ITEM_WINDOW__TEXT_DIVU_SELECT : SOZAI_ITEM_WINDOW__TEXT_DIVU_SELECT_ANALYZE);
    }

    /// <summary>Returns why the material cannot be exchanged; null if it can.</summary>
    MESSAGE_MD_COMMON? Refusal(MaterialPlace place, ItemViewListDataInfo material)
    {
        // The highest grade can never be exchanged, not even for a lower grade.
        if (place.IsHighest) return SOZAI_ITEM_WINDOW_CAN_NOT_SELECT_SOME_REASON;
        // A fusion makes the next higher grade. Otherwise, the material is broken down into the next lower grade.
        if (IsFusion)
        {
            bool knowsNextGrade = place.Line.Knows(place.Grade + 1);
            if (!knowsNextGrade) return SOZAI_ITEM_WINDOW_CAN_NOT_SELECT_SOME_REASON;
            bool hasEnoughPieces = MaterialExchange.CanExchangeForHigherGrade(material);
            return hasEnoughPieces ? null : SOZAI_ITEM_WINDOW_CAN_NOT_SELECT;
        }
        bool canBeBrokenDown = place.Grade > 0 && material.count_ > 0;
        return canBeBrokenDown ? null : SOZAI_ITEM_WINDOW_CAN_NOT_SELECT_SOME_REASON;
    }
}
