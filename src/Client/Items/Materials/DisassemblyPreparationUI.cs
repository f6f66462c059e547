namespace Quorlane.Client.Items;

/// <summary>Shows whether a material is exchanged for its higher or lower grade, and at which rate. Has a button for each direction.</summary>
public sealed class DisassemblyPreparationUI : Component
{
    public AppButton UpBtn { get; set; } = null!;
    public AppButton DownBtn { get; set; } = null!;
    public AppButton SynthesisBtn { get; set; } = null!;
    public AppButton DisassemblyBtn { get; set; } = null!;
    public Label rateBasic_ { get; set; } = null!;
    public Label rateResult_ { get; set; } = null!;
    public SceneObject upArrow_ { get; set; } = null!;
    public SceneObject downArrow_ { get; set; } = null!;
    public Color normalColor_ { get; set; }
    public Color pressColor_ { get; set; }

    public void Show(MaterialExchange exchange)
    {
        // Rate is how many pieces of the lower grade equal one piece of the higher grade.
        rateBasic_.Text = $"{exchange.Rate}";
        rateResult_.Text = "1";
        SynthesisBtn.Get<Image>()!.Color = exchange.PlayerGetsHigherGrade ? pressColor_ : normalColor_;
        DisassemblyBtn.Get<Image>()!.Color = exchange.PlayerGetsHigherGrade ? normalColor_ : pressColor_;
        upArrow_.Active = exchange.PlayerGetsHigherGrade;
        downArrow_.Active = !exchange.PlayerGetsHigherGrade;
    }
}
