using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The panel where the player chooses how many pieces of a material to exchange for its higher or lower grade.</summary>
public sealed class DialogSozaiWindowFusion : Component
{
    public enum OperationMode { Fusion, Disassembl }

    MaterialExchange? exchange;
    bool isRunning;

    [NotAuthored] public OperationMode opmode_ { get; private set; }

    /// <summary>Called after the player has exchanged materials, so that the screen can update their numbers.</summary>
    [NotAuthored] public Action? ExecuteCallback { get; set; }

    public MaterialExchangeSide Lower { get; set; } = null!;
    public MaterialExchangeSide Upper { get; set; } = null!;
    public Label RateText { get; set; } = null!;
    public SceneObject Quantity { get; set; } = null!;
    public Slider Slider { get; set; } = null!;
    public Label SlideNumText { get; set; } = null!;
    public Label MaxText { get; set; } = null!;
    public AppButton Decision_Button { get; set; } = null!;
    public SynthesisEffect Effect { get; set; } = null!;

    /// <summary>The parts that are only visible while materials are exchanged for their higher grade.</summary>
    public SceneObject[] FusionParts { get; set; } = [];
    /// <summary>The parts that are only visible while materials are exchanged for their lower grade.</summary>
    public SceneObject[] DisassemblyParts { get; set; } = [];

    public void SetSozaiOperationMode(OperationMode mode)
    {
        opmode_ = mode;
        foreach (var part in FusionParts) part.Active = mode == OperationMode.Fusion;
        foreach (var part in DisassemblyParts) part.Active = mode == OperationMode.Disassembl;
        ResetItem();
    }

    public void ResetItem()
    {
        exchange = null;
        // Lower and Upper show the lower and the higher grade of the material.
        Lower.Clear();
        Upper.Clear();
        RateText.Text = "";
        Quantity.Active = false;
        Decision_Button.Interactable = false;
    }

    /// <summary>Shows an exchange. At first, the quantity is 1.</summary>
    public void SetItem(MaterialExchange wanted)
    {
        exchange = wanted;
        Quantity.Active = true;
        Decision_Button.Interactable = true;
        RateText.Text = Words.Of(SOZAI_ITEM_WINDOW__TEXT_RATE, ("n0", wanted.Rate));
        ChooseQuantity(1);
    }

    public void OnAddValue(int step) => ChooseQuantity(exchange!.HigherGradeCount + step);
    public void OnChangeValue(float value) => ChooseQuantity((int)MathF.Round((exchange!.MaxHigherGradeCount - 1) * value) + 1);

    public void OnClickExcuteButton()
    {
        if (exchange != null && !isRunning) Run(Execute(exchange));
    }

    void ChooseQuantity(int count)
    {
        exchange!.Choose(count);
        // The player always chooses the number of pieces of the higher grade, whether he gets these pieces or gives them away.
        int chosenCount = exchange.HigherGradeCount, maxCount = exchange.MaxHigherGradeCount;
        // The slider goes from 0 for one piece to 1 for as many pieces as possible.
        float stepsFromOne = chosenCount - 1;
        Slider.Value = chosenCount >= maxCount ? 1 : stepsFromOne / (maxCount - 1);
        SlideNumText.Text = $"{chosenCount}";
        MaxText.Text = $"{Math.Max(1, maxCount)}";
        // The player gives away pieces of one grade, and gets pieces of the other.
        Lower.Show(exchange.LowerGrade, exchange.CountsAfter.LowerGrade, isGivenAway: exchange.PlayerGetsHigherGrade);
        Upper.Show(exchange.HigherGrade, exchange.CountsAfter.HigherGrade, isGivenAway: !exchange.PlayerGetsHigherGrade);
    }

    async Routine Execute(MaterialExchange wanted)
    {
        isRunning = true;
        try
        {
            if (!await IsConfirmedByPlayer(wanted)) return;
            var (used, made) = wanted.PlayerGetsHigherGrade ? (wanted.LowerGrade, wanted.HigherGrade) : (wanted.HigherGrade, wanted.LowerGrade);
            int result = GameData.Instance.SetUpperOrLowerHomeItem((dg.item.Index)used.itemIndex, wanted.GivenCount, wanted.Direction);
            if (result != 0) return;
            await UiaData.Instance.SaveFinishedChanges();
            await ShowResult(wanted, used, made);
            ExecuteCallback?.Invoke();
        }
        finally { isRunning = false; }
    }

    /// <summary>Asks the player whether to exchange the material. Asks a second time if he would get more pieces than he can keep.</summary>
    static async Routine<bool> IsConfirmedByPlayer(MaterialExchange wanted)
    {
        bool getsHigherGrade = wanted.PlayerGetsHigherGrade;
        if (!await Asks(getsHigherGrade ? SOZAI_ITEM_WINDOW_MERGE__DIALOG_CONFIRMATION : SOZAI_ITEM_WINDOW_ANALYZE__DIALOG_CONFIRMATION)) return false;
        if (!wanted.ExceedsLimit) return true;
        return await Asks(getsHigherGrade ? SOZAI_ITEM_WINDOW_MERGE__DIALOG_WARNING_OVER : SOZAI_ITEM_WINDOW_BREAK__DIALOG_WARNING_OVER);

        static async Routine<bool> Asks(MESSAGE_MD_COMMON question) =>
            await CommonDialog.Open(CommonDialog.Option.CONFIRM_OK_CANCEL, Words.Of(question)) == CommonDialog.PositiveButton;
    }

    /// <summary>Plays the effect of the exchange, writes it to the play log, and tells the player that it is done.</summary>
    async Routine ShowResult(MaterialExchange wanted, KorvoHomeItemViewListResult used, KorvoHomeItemViewListResult made)
    {
        SoundSystem.Instance.PlaySe("SE_SYS_MATERIAL_MIX");
        int madeCount = wanted.PlayerGetsHigherGrade ? wanted.HigherGradeCount : wanted.LowerGradeCount;
        UiaData.Instance.SendLogResourceUnion(used.itemIndex, wanted.GivenCount, made.itemIndex, madeCount);
        await Effect.Play(Item.FromIndex((int)used.itemIndex), Item.FromIndex((int)made.itemIndex));
        var notice = wanted.PlayerGetsHigherGrade ? SOZAI_ITEM_WINDOW_MERGE__DIALOG_COMPLETE : SOZAI_ITEM_WINDOW_ANALYZE__DIALOG_COMPLETE;
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(notice));
    }
}
