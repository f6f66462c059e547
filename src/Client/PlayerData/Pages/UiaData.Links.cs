using System.Web;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;

namespace Quorlane.Client.PlayerData;

// Links on the web pages that the game shows.
public sealed partial class UiaData
{
    /// <summary>Opens the target of a link: a web page, or a screen of the hub.</summary>
    /// <param name="allowSetFrame">Whether the link may open a screen of the hub.</param>
    /// <returns>True if a screen of the hub opens. The web page with the link then has to close.</returns>
    public bool OpenFromWebViewMessage(string link, bool allowSetFrame)
    {
        if (!Uri.TryCreate(link, UriKind.Absolute, out var message)) return false;
        string? webAddress = WebAddressOf(message);
        if (!string.IsNullOrEmpty(webAddress)) WebAddress.Open(webAddress);
        if (webAddress != null) return false;

        bool canChangeScreen = allowSetFrame && GroundMain.Instance.IsAlive();
        if (!canChangeScreen || !UrlSchemeReceiver.IsAllowed(link)) return false;
        // Forget the loaded helpers, so that the opened screen loads new ones.
        CacheHelper.Clear();
        string separator = message.Query == "" ? "?" : "&";
        Run(GoTo($"{link}{separator}from_web_view={SkUtil.ToUnixTime(GameData.GetNow())}"));
        return true;
    }

    /// <summary>Returns the target of "…://web?id=KEY", whose URL the server knows, or of "…://browser?url=URL"; null for other links.</summary>
    static string? WebAddressOf(Uri link)
    {
        var arguments = HttpUtility.ParseQueryString(link.Query);
        return link.Host switch
        {
            "web" => SkMasterData.Instance.GetConfig(arguments["id"] ?? ""),
            "browser" => arguments["url"],
            _ => null,
        };
    }

    static async Routine GoTo(string screenPath)
    {
        var unlock = ScreenLocker.Hold();
        try
        {
            Fader.Instance.Fadeout(Fader.ColorType.BLACK, Fader.DefaultSec, FadeConst.Pattern.TOP);
            await Fader.Instance.WaitAll();
        }
        finally { unlock(); }
        await GroundMain.SetFrameAndWait(screenPath);
        // A screen that opens fades in by itself. Fade in here too, in case the link has opened no screen.
        Fader.Instance.FadeRemove(Fader.DefaultSec, FadeConst.Pattern.TOP);
    }
}
