using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.Features.Analytics;
using Quorlane.Client.Features.Shop;

namespace Quorlane.Client.PlayerData;

/// <summary>
/// Everything that the server keeps for the player, and all that screens ask of it. It lives as long as the program. Routines with a leading
/// underscore are steps of others and run inside their caller's lock. What returns a promise takes the lock itself, so a step that waited for it
/// would wait for ever.
/// </summary>
public sealed partial class UiaData : SingletonComponent<UiaData>, IUpdate
{
    [NotAuthored] public UiaPlayer Player { get; private set; } = new();
    public UiaUtilPlayLog PlayLog { get; private set; } = new(new());

    /// <summary>Nothing costs real money in this game.</summary>
    public UiaCachePaymentProduct PaymentProducts { get; } = new();

    /// <summary>Asks the server.</summary>
    public SkIF sk { get; internal set; } = Bootstrap.UseBrennik ? new SkData() : new SkDummy();
    public bool IsBrennikDummy => sk is SkDummy;

    /// <summary>By how many seconds the server's clock is ahead.</summary>
    [NotAuthored] public int BrennikTimeOffset { get; set; }

    /// <summary>The title and the way from there to the game are on the screen.</summary>
    public static bool IsBootstrap => BootstrapBase.Instance != null;

    public bool IsGameDataReady => Player.IsRegisterd;

    /// <param name="useBrennik">False to play without a server, which keeps nothing.</param>
    public void UseBrennik(bool useBrennik)
    {
        sk = useBrennik ? new SkData() : new SkDummy();
        Player = new();
        PlayLog = new(Player);
    }

    public void Update()
    {
        SkData.Update();
        OwnRescue.LookForRescuers();
        GuildNews.LookForAnswer();
    }

    /// <summary>The screens of the playing game are gone, and with them whatever a call waited for. None may go on while somebody else begins to play.</summary>
    public void ShutdownResources()
    {
        wasBrokenOff = state == EState.RUN;
        foreach (var sequence in sequences.ToArray()) sequence.Stop();
        Unlock();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SkData.Open();
    }

    protected override void OnStart() => state = EState.IDLE;

    protected override void OnDestroy()
    {
        SaveWhatIsLeft();
        SkData.Close();
    }
}
