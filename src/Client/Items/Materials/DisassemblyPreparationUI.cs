namespace Quorlane.Client.Items;

/// <summary>Shows the direction and the rate of an exchange between two grades of a material, and lets the player change it.</summary>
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
        SynthesisBtn.Get<Image>()!.Color = exchange.GivesHigherGrade ? pressColor_ : normalColor_;
        DisassemblyBtn.Get<Image>()!.Color = exchange.GivesHigherGrade ? normalColor_ : pressColor_;
        upArrow_.Active = exchange.GivesHigherGrade;
        downArrow_.Active = !exchange.GivesHigherGrade;
    }
}
