using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Items;

/// <summary>The dialog that exchanges a material for its higher or lower grade, and shows the result.</summary>
public sealed class DialogDisassemblyResult : Modal
{
    /// <summary>Numbers for the colour of a count that has grown, stays as it is, or has become smaller.</summary>
    const int Gain = 1, NoChange = 0, Loss = -1;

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

    Label CountOfHigherGrade => nowUpItam_;
    Label CountOfLowerGrade => nowDownItam_;

    /// <summary>Opens the dialog. Does nothing if the player can exchange the material neither for its higher nor for its lower grade.</summary>
    public static void Open(SozaiItemWindow.ItemViewListDataInfo itemViewListDataInfo)
    {
        bool toHigherGrade = MaterialExchange.CanExchangeForHigherGrade(itemViewListDataInfo);
        if (!toHigherGrade && !MaterialExchange.CanExchangeForLowerGrade(itemViewListDataInfo)) return;
        Open<DialogDisassemblyResult>("System/DialogDisassemblyResult", dialog => dialog.DoOpen(itemViewListDataInfo, toHigherGrade));
    }

    public override void OnModalClose() => itemViewListDataInfo_.finishCallback_?.Invoke();

    public void OnSynthesis() => ShowExchange(toHigherGrade: true);
    public void OnDisassembly() => ShowExchange(toHigherGrade: false);

    /// <summary>Changes the quantity of the exchange.</summary>
    /// <param name="dir">1 to end up with more pieces of the higher grade, -1 for more of the lower grade.</param>
    public void OnChange(int dir)
    {
        exchange.Change(exchange.PlayerGetsHigherGrade ? dir : -dir);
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

    void DoOpen(SozaiItemWindow.ItemViewListDataInfo material, bool toHigherGrade)
    {
        itemViewListDataInfo_ = material;
        itemTypeText_.Text = Words.Of(MESSAGE_MD_COMMON.SOZAI_ITEM_WINDOW__TEXT_LINE, ("line", Words.Of(material.Line.Caption)), ("use", Words.Of(material.Line.Subcaption)));
        disassemblyPreparationUI.SynthesisBtn.Interactable = MaterialExchange.CanExchangeForHigherGrade(material);
        disassemblyPreparationUI.DisassemblyBtn.Interactable = MaterialExchange.CanExchangeForLowerGrade(material);
        disassemblyResultUI.Object.Active = false;
        closeButton.Object.Active = false;
        ShowExchange(toHigherGrade);
    }

    /// <summary>Proposes to exchange the material for its next higher or lower grade. The player can then change the quantity and confirm.</summary>
    void ShowExchange(bool toHigherGrade)
    {
        exchange = new(itemViewListDataInfo_, toHigherGrade);
        disassemblyPreparationUI.Show(exchange);
        upIcon_.Item = Item.FromIndex((int)exchange.HigherGrade.itemIndex);
        downIcon_.Item = Item.FromIndex((int)exchange.LowerGrade.itemIndex);
        // ingotStatus is the grade of a material. Each grade has a background of its own.
        upIngotBgListUI_.SetIngotStatusBg(exchange.HigherGrade.ingotStatus);
        downIngotBgListUI_.SetIngotStatusBg(exchange.LowerGrade.ingotStatus);
        bool isFull = exchange.ExceedsLimit;
        yesBtn_.Interactable = !isFull;
        descriptionText_.Text = Words.Of(isFull ? MESSAGE_MD_COMMON.SOZAI_ITEM_WINDOW_MERGE__TEXT_FULL : MESSAGE_MD_COMMON.SOZAI_ITEM_WINDOW_MERGE__TEXT_NO_WAY_BACK);
        ShowCounts();
    }

    /// <summary>Shows how many pieces of one grade the player gives away, and how many of the other grade he gets. Highlights what he gets.</summary>
    void ShowCounts()
    {
        CountOfHigherGrade.Text = $"{exchange.HigherGradeCount:D4}";
        CountOfLowerGrade.Text = $"{exchange.LowerGradeCount:D4}";
        CountOfHigherGrade.Color = UIUtility.GetMetalParamUpDownColor(exchange.PlayerGetsHigherGrade ? Gain : NoChange);
        CountOfLowerGrade.Color = UIUtility.GetMetalParamUpDownColor(exchange.PlayerGetsHigherGrade ? NoChange : Gain);
    }

    void ShowResult()
    {
        if (!IsAlive) return;
        disassemblyResultUI.Show(exchange);
        CountOfHigherGrade.Color = UIUtility.GetMetalParamUpDownColor(exchange.PlayerGetsHigherGrade ? Gain : Loss);
        CountOfLowerGrade.Color = UIUtility.GetMetalParamUpDownColor(exchange.PlayerGetsHigherGrade ? Loss : Gain);
        descriptionText_.Text = Words.Of(MESSAGE_MD_COMMON.SOZAI_ITEM_WINDOW_MERGE__TEXT_COMPLETE_3);
        disassemblyPreparationUI.Object.Active = false;
        disassemblyResultUI.Object.Active = true;
        noBtn_.Object.Active = false;
        yesBtn_.Object.Active = false;
        closeButton.Object.Active = true;
    }
}
