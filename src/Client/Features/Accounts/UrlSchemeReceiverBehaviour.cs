namespace Quorlane.Client.Features.Accounts;

/// <summary>Receives links that are opened while the game is running.</summary>
public sealed class UrlSchemeReceiverBehaviour : SingletonComponent<UrlSchemeReceiverBehaviour>, IUpdate
{
    protected override void OnCreate()
    {
        base.OnCreate();
        UrlSchemeReceiver.RefreshUrlScheme();
    }

    public void OnOpenUrl(string url) => UrlSchemeReceiver.SetUrlScheme(url);

    public void Update()
    {
        while (LinkPipe.TakeLink() is { } url) OnOpenUrl(url);
    }
}
