using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Items;

/// <summary>The dialog that exchanges a material for its higher or lower grade. Afterwards it shows how many pieces the player has of both.</summary>
public sealed class DialogDisassemblyResult : Modal
{
    SozaiItemWindow.ItemViewListDataInfo itemViewListDataInfo_ = null!;
    MaterialExchange exchange = null!;
    bool isRunning;

    public Label itemTypeText_ { get; set; } = null!;
    public Label descriptionText_ { get; set; } = null!;
    public ItemThumbnail upIcon_ { get; set; } = null!;
    public ItemThumbnail downIcon_ { get; set; } = null!;
    public IngotBgListUI upIngotBgListUI_ { get; set; } = null!;
    public IngotBgListUI downIngotBgListUI_ { get; set; } = null!;
    public Label nowUpItam_ { get; set; } = null!;
    public Label nowDownItam_ { get; set; } = null!;
    public DisassemblyPreparationUI disassemblyPreparationUI { get; set; } = null!;
    public DisassemblyResultUI disassemblyResultUI { get; set; } = null!;
    public AppButton noBtn_ { get; set; } = null!;
    public AppButton yesBtn_ { get; set; } = null!;
    public AppButton closeButton { get; set; } = null!;

    /// <summary>Opens the dialog. Does nothing if the material cannot be exchanged.</summary>
    public static void Open(SozaiItemWindow.ItemViewListDataInfo itemViewListDataInfo)
    {
        bool isUpward = MaterialExchange.CanGoUp(itemViewListDataInfo);
        if (!isUpward && !MaterialExchange.CanGoDown(itemViewListDataInfo)) return;
        Open<DialogDisassemblyResult>("System/DialogDisassemblyResult", dialog => dialog.DoOpen(itemViewListDataInfo, isUpward));
    }

    public override void OnModalClose() => itemViewListDataInfo_.finishCallback_?.Invoke();

    public void OnSynthesis() => Begin(isUpward: true);
    public void OnDisassembly() => Begin(isUpward: false);

    /// <summary>Changes the quantity of the exchange, so that the player ends up with more pieces of one grade and fewer of the other.</summary>
    /// <param name="dir">1 for more pieces of the higher grade, -1 for more pieces of the lower grade.</param>
    public void OnChange(int dir)
    {
        exchange.Change(exchange.IsUpward ? dir : -dir);
        ShowCounts();
    }

    public void OnDecide()
    {
        if (isRunning) return;
        int result = GameData.Instance.SetUpperOrLowerHomeItem(itemViewListDataInfo_.korvo_, exchange.GivenCount, exchange.Direction);
        if (result != 0) return;
        isRunning = true;
        UiaData.Instance.SaveGameDataJSONtoServer().WithScreenLock().Finally(ShowResult);
    }

    void DoOpen(SozaiItemWindow.ItemViewListDataInfo material, bool isUpward)
    {
        itemViewListDataInfo_ = material;
        itemTypeText_.Text = Words.Of(MESSAGE_MD_COMMON.SOZAI_ITEM_WINDOW__TEXT_LINE, ("line", Words.Of(material.Line.Caption)), ("use", Words.Of(material.Line.Subcaption)));
        disassemblyPreparationUI.SynthesisBtn.Interactable = MaterialExchange.CanGoUp(material);
        disassemblyPreparationUI.DisassemblyBtn.Interactable = MaterialExchange.CanGoDown(material);
        disassemblyResultUI.Object.Active = false;
        closeButton.Object.Active = false;
        Begin(isUpward);
    }

    void Begin(bool isUpward)
    {
        exchange = new(itemViewListDataInfo_, isUpward);
        disassemblyPreparationUI.Show(exchange);
        upIcon_.Item = Item.FromIndex((int)exchange.Upper.itemIndex);
        downIcon_.Item = Item.FromIndex((int)exchange.Lower.itemIndex);
        upIngotBgListUI_.SetIngotStatusBg(exchange.Upper.ingotStatus);
        downIngotBgListUI_.SetIngotStatusBg(exchange.Lower.ingotStatus);
        bool isFull = exchange.ExceedsLimit;
        yesBtn_.Interactable = !isFull;
        descriptionText_.Text = Words.Of(isFull ? MESSAGE_MD_COMMON.SOZAI_ITEM_WINDOW_MERGE__TEXT_FULL : MESSAGE_MD_COMMON.SOZAI_ITEM_WINDOW_MERGE__TEXT_NO_WAY_BACK);
        ShowCounts();
    }

    /// <summary>Shows how many pieces of each grade are exchanged. The number of pieces that the player gets is highlighted.</summary>
    void ShowCounts()
    {
        nowUpItam_.Text = $"{exchange.UpperCount:D4}";
        nowDownItam_.Text = $"{exchange.LowerCount:D4}";
        nowUpItam_.Color = UIUtility.GetMetalParamUpDownColor(exchange.IsUpward ? 1 : 0);
        nowDownItam_.Color = UIUtility.GetMetalParamUpDownColor(exchange.IsUpward ? 0 : 1);
    }

    void ShowResult()
    {
        if (!IsAlive) return;
        disassemblyResultUI.Show(exchange);
        // Show the count that has grown in the colour of a gain, and the other one in that of a loss.
        nowUpItam_.Color = UIUtility.GetMetalParamUpDownColor(exchange.IsUpward ? 1 : -1);
        nowDownItam_.Color = UIUtility.GetMetalParamUpDownColor(exchange.IsUpward ? -1 : 1);
        descriptionText_.Text = Words.Of(MESSAGE_MD_COMMON.SOZAI_ITEM_WINDOW_MERGE__TEXT_COMPLETE_3);
        disassemblyPreparationUI.Object.Active = false;
        disassemblyResultUI.Object.Active = true;
        noBtn_.Object.Active = false;
        yesBtn_.Object.Active = false;
        closeButton.Object.Active = true;
    }
}
