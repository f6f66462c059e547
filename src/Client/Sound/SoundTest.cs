namespace Quorlane.Client.Sound;

/// <summary>Plays all sounds one after another, so that a developer can listen to them.</summary>
public sealed class SoundTest : Component
{
    const float SecondsForEach = 10;

    public Label Title { get; set; } = null!;
    public Label Number { get; set; } = null!;

    protected override void OnStart() => Run(PlayAll());

    async Routine PlayAll()
    {
        var symbols = SoundSystem.GetSymbols();
        for (int i = 0; i < symbols.Count; i++)
        {
            Title.Text = symbols[i];
            Number.Text = $"{i + 1} / {symbols.Count}";
            SoundSystem.Instance.RequestLoadBankFromVoiceSymbol(symbols[i]);
            await SoundSystem.Instance.AllWaitRequestLoadBank();
            Play(symbols[i]);
            await Wait.Seconds(SecondsForEach);
        }
    }

    static void Play(string symbol)
    {
        var system = SoundSystem.Instance;
        if (SoundSystem.IsBgmSymbol(symbol)) system.PlayBgm(symbol, 0, 1);
        else if (SoundSystem.IsSeSymbol(symbol)) system.PlaySe(symbol);
        else if (SoundSystem.IsMeSymbol(symbol)) system.PlayMe(symbol);
        else if (SoundSystem.IsVoiceSymbol(symbol)) system.PlayVoice(symbol);
    }
}
