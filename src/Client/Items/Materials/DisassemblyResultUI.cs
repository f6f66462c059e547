using Quorlane.Client.Ui;

namespace Quorlane.Client.Items;

/// <summary>Shows how many pieces of each grade the player had before an exchange, and has now.</summary>
public sealed class DisassemblyResultUI : Component
{
    public Label resultText_ { get; set; } = null!;
    public MetalResultItemUI upResultItem_ { get; set; } = null!;
    public MetalResultItemUI downResultItem_ { get; set; } = null!;

    public void Show(MaterialExchange exchange)
    {
        resultText_.Text = Words.Of(exchange.PlayerGetsHigherGrade
            ? MESSAGE_MD_COMMON.SOZAI_ITEM_WINDOW_MERGE__TEXT_COMPLETE_1 : MESSAGE_MD_COMMON.SOZAI_ITEM_WINDOW_MERGE__TEXT_COMPLETE_2);
        upResultItem_.SetParam(GameData.KorvoCharToString(exchange.HigherGrade.name), exchange.HigherGrade.count, exchange.CountsAfter.HigherGrade);
        downResultItem_.SetParam(GameData.KorvoCharToString(exchange.LowerGrade.name), exchange.LowerGrade.count, exchange.CountsAfter.LowerGrade);
    }
}

/// <summary>Shows the name of a material, and how many pieces the player had before an exchange and has now.</summary>
public sealed class MetalResultItemUI : Component
{
    /// <summary>Shows the name of the material. Despite the name of this property, it shows no rate.</summary>
    public Label rateText_ { get; set; } = null!;
    public Label rateBasic_ { get; set; } = null!;
    public Label rateResult_ { get; set; } = null!;

    public void SetParam(string itemName, int rateBasic, int rateResult)
    {
        rateText_.Text = itemName;
        rateBasic_.Text = $"{rateBasic}";
        rateResult_.Text = $"{rateResult}";
        rateResult_.Color = UIUtility.GetMetalParamUpDownColor(rateBasic, rateResult);
    }
}
