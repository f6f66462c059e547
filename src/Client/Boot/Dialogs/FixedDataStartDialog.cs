namespace Quorlane.Client.Boot;

/// <summary>For tries of the game: asks with which of the prepared players to begin.</summary>
public sealed class FixedDataStartDialog : BootstrapDialog
{
    /// <summary>Begins like everybody else.</summary>
    public const int None = 0;

    sealed record Prepared(string Name);

    public SceneObject m_content { get; set; } = null!;
    public SceneObject m_buttonProto { get; set; } = null!;

    protected override int BackAnswer => None;

    /// <summary>Resolves with the player's number.</summary>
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
