using System.Web;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;

namespace Quorlane.Client.PlayerData;

// Links on the web pages that the game shows.
public sealed partial class UiaData
{
    /// <summary>
    /// Opens the target of a link. "…://web?id=KEY" is a page whose URL the server knows, "…://browser?url=URL" is any web page, and "…:///menu/…" is a screen
    /// of the hub.
    /// </summary>
    /// <param name="allowSetFrame">Whether the link may open a screen of the hub.</param>
    /// <returns>True if a screen of the hub opens, so that the web page with the link has to close.</returns>
    public bool OpenFromWebViewMessage(string link, bool allowSetFrame)
    {
        if (!Uri.TryCreate(link, UriKind.Absolute, out var message)) return false;
        var arguments = HttpUtility.ParseQueryString(message.Query);
        string? webAddress = message.Host switch
        {
            "web" => SkMasterData.Instance.GetConfig(arguments["id"] ?? ""),
            "browser" => arguments["url"],
            _ => null,
        };
        if (!string.IsNullOrEmpty(webAddress)) WebAddress.Open(webAddress);
        // Return false, so that the page with the link stays open. It only has to close if the link opens a screen of the hub.
        if (webAddress != null) return false;

        bool canChangeScreen = allowSetFrame && GroundMain.Instance.IsAlive();
        if (!canChangeScreen || !UrlSchemeReceiver.IsAllowed(link)) return false;
        // Forget the loaded helpers, so that the opened screen loads new ones.
        CacheHelper.Clear();
        // Add an argument that marks the link as one from a web page.
        string separator = message.Query == "" ? "?" : "&";
        Run(GoTo($"{link}{separator}from_web_view={SkUtil.ToUnixTime(GameData.GetNow())}"));
        return true;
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
