namespace Quorlane.Client.Boot;

/// <summary>The dialog that lets testers choose one of the prepared players to begin with.</summary>
public sealed class FixedDataStartDialog : BootstrapDialog
{
    /// <summary>The answer if the tester begins as a normal new player, and not as a prepared one.</summary>
    public const int None = 0;

    sealed record Prepared(string Name);

    public SceneObject m_content { get; set; } = null!;
    public SceneObject m_buttonProto { get; set; } = null!;

    protected override int BackAnswer => None;

    /// <summary>Opens the dialog. Resolves with the id of the prepared player that the tester chooses, or with <see cref="None"/>.</summary>
    public static Promise<int> Open() => Open<FixedDataStartDialog>("FixedDataDialog", dialog =>
    {
        foreach (var (code, prepared) in TableReader.ReadByCode<Prepared>("prepared")) dialog.AddChoice(int.Parse(code), prepared.Name);
        dialog.m_buttonProto.Active = false;
    });

    void AddChoice(int number, string name)
    {
        var button = m_buttonProto.Copy(m_content);
        button.Name = $"Player{number}";
        SetCaption(button, name);
        button.Get<Button>()!.Click.Add(() => OnButtonClick(number));
    }
}
