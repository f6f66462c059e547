using System.Web;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;

namespace Quorlane.Client.PlayerData;

// What links do that stand in the game's pages.
public sealed partial class UiaData
{
    /// <summary>"…://web?id=KEY" opens a page that the server knows, "…://browser?url=ADDRESS" any page of the web, and "…:///menu/…" a screen of the hub.</summary>
    /// <param name="allowSetFrame">False where there is no hub to go to.</param>
    /// <returns>True when the page gives way to a screen.</returns>
    public bool OpenFromWebViewMessage(string link, bool allowSetFrame)
    {
        if (!Uri.TryCreate(link, UriKind.Absolute, out var message)) return false;
        var arguments = HttpUtility.ParseQueryString(message.Query);
        string? page = message.Host switch { "web" => SkMasterData.Instance.GetConfig(arguments["id"] ?? ""), "browser" => arguments["url"], _ => null };
        if (page is { Length: > 0 }) WebAddress.Open(page);
        if (page != null || !allowSetFrame || !GroundMain.Instance.IsAlive() || !UrlSchemeReceiver.IsAllowed(link)) return false;
        CacheHelper.Clear();
        Run(GoTo($"{link}{(message.Query == "" ? '?' : '&')}from_web_view={SkUtil.ToUnixTime(GameData.GetNow())}"));
        return true;
    }

    static async Routine GoTo(string frame)
    {
        var letGo = ScreenLocker.Hold();
        try
        {
            Fader.Instance.Fadeout(Fader.ColorType.BLACK, Fader.DefaultSec, FadeConst.Pattern.TOP);
            await Fader.Instance.WaitAll();
        }
        finally { letGo(); }
        await GroundMain.SetFrameAndWait(frame);
        // Where no other screen comes, the player goes on with this one.
        Fader.Instance.FadeRemove(Fader.DefaultSec, FadeConst.Pattern.TOP);
    }
}
