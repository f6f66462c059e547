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
        // Name the two return values of this method, which tell whether the link opens a screen of the hub.
        const bool ScreenOpens = true, NoScreenOpens = false;
        if (!Uri.TryCreate(link, UriKind.Absolute, out var target)) return NoScreenOpens;
        string? webAddress = WebAddressOf(target);
        bool isLinkToWebPage = webAddress != null;
        if (isLinkToWebPage)
        {
            // The address is empty if the server does not know the page.
            if (webAddress != "") WebAddress.Open(webAddress!);
            return NoScreenOpens;
        }

        bool isHubOpen = GroundMain.Instance.IsAlive();
        bool canOpenScreen = allowSetFrame && isHubOpen && UrlSchemeReceiver.IsAllowed(link);
        if (!canOpenScreen) return NoScreenOpens;
        // Forget the loaded helpers, so that the opened screen loads new ones.
        CacheHelper.Clear();
        string separator = target.Query == "" ? "?" : "&";
        string linkWithTime = $"{link}{separator}from_web_view={SkUtil.ToUnixTime(GameData.GetNow())}";
        Run(GoTo(linkWithTime));
        return ScreenOpens;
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
        // Fade in, because the link may have opened no screen. A screen that opens fades in by itself.
        Fader.Instance.FadeRemove(Fader.DefaultSec, FadeConst.Pattern.TOP);
    }
}
