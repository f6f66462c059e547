using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.Features.Analytics;
using Quorlane.Client.Features.Shop;

namespace Quorlane.Client.PlayerData;

/// <summary>
/// The player's data on the server, and all requests of the screens to the server. Only one sequence of server calls runs at a time.
/// <para>
/// Methods that return a Promise wait for the lock of these calls. Methods with an underscore that return a Routine need a caller who holds it,
/// and must never wait for a method that takes it: both would wait forever.
/// </para>
/// </summary>
public sealed partial class UiaData : SingletonComponent<UiaData>, IUpdate
{
    [NotAuthored] public UiaPlayer Player { get; private set; } = new();
    public UiaUtilPlayLog PlayLog { get; private set; } = new(new());

    /// <summary>Products that cost real money. This game has none, so the list is always empty.</summary>
    public UiaCachePaymentProduct PaymentProducts { get; } = new();

    /// <summary>Sends requests to the server.</summary>
    public SkIF sk { get; internal set; } = Bootstrap.UseBrennik ? new SkData() : new SkDummy();
    public bool IsBrennikDummy => sk is SkDummy;

    /// <summary>How many seconds the server's clock is ahead of the device's clock.</summary>
    [NotAuthored] public int BrennikTimeOffset { get; set; }

    /// <summary>Whether the game is still in the title scenes, where it starts and loads the player's data.</summary>
    public static bool IsBootstrap => BootstrapBase.Instance != null;

    public bool IsGameDataReady => Player.IsRegisterd;

    /// <summary>Chooses whether to play with the server.</summary>
    /// <param name="useBrennik">False to play without the server. Then nothing is saved.</param>
    public void UseBrennik(bool useBrennik)
    {
        sk = useBrennik ? new SkData() : new SkDummy();
        Player = new();
        PlayLog = new(Player);
    }

    public void Update()
    {
        SkData.Update();
        OwnRescue.CheckForRescue();
        GuildNews.LookForAnswer();
    }

    /// <summary>Stops all server calls when the game returns to the title, because their screens no longer exist.</summary>
    public void ShutdownResources()
    {
        wereCallsInterrupted = state == EState.RUN;
        foreach (var sequence in callSequences.ToArray()) sequence.Stop();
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
        SaveRemainingChanges();
        SkData.Close();
    }
}
