/*
 * Brings links into UrlSchemeReceiver by four ways: the stored boot value, SetUrlScheme, a
 * reminder and LinkPipe. The receiver keeps the waiting link in static state. PeekUrlScheme looks
 * at it, GetUrlScheme takes it away, and LondonBridge drops it if the given pattern does not allow
 * it. The last test asks UiaData for page addresses, which arrive as promises and need some frames
 * to resolve.
 */
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Tests links that open the game, and the web pages that the game opens.</summary>
public sealed class LinkTests : GameDataTest
{
    public override void Dispose()
    {
        // The waiting link is static, so it would outlive this test and show up in the next one.
        UrlSchemeReceiver.SetUrlScheme(null);
        base.Dispose();
    }

    /// <summary>
    /// A link with two slashes gets a third, so that "menu" belongs to the path and is not the
    /// host. The escape %61 is the letter a, so "a=1&amp;%61=2" names one parameter twice and is
    /// refused like "a=1&amp;a=2".
    /// </summary>
    [Theory]
    [InlineData("qel://menu/ShopList", "qel:///menu/ShopList")]
    [InlineData("quorlane-12024328:/rescue?id=12", "quorlane-12024328:///rescue?id=12")]
    [InlineData("qel:///", "qel:///")]
    [InlineData("", null)]
    [InlineData("qel:menu/ShopList", null)]
    [InlineData("https:///menu/ShopList", null)]
    [InlineData("qel:///..%2Fboot/Title", null)]
    [InlineData("qel:///menu/ShopList?name=<b>", null)]
    [InlineData("qel:///menu/MapMain?a=1&a=2", null)]
    [InlineData("qel:///menu/MapMain?a=1&%61=2", null)]
    [InlineData("qel:///menu/MapMain#?a=1&a=2", null)]
    public void Links_lead_to_screens_once(string link, string? expected)
    {
        KeyValueStore.Shared.Set(UrlSchemeReceiver.BootScheme, link);
        UrlSchemeReceiver.RefreshUrlScheme();
        Assert.Equal((expected, expected != null), (UrlSchemeReceiver.PeekUrlScheme(), UrlSchemeReceiver.HasUrlScheme()));
        if (link != "") TakeErrors();
        UrlSchemeReceiver.GetUrlScheme();
        // The call before has taken the link. A second one must find nothing, and the stored boot
        // value must be gone too, or the next start would open the same screen again.
        Assert.Equal((null, false, false), (UrlSchemeReceiver.GetUrlScheme(), UrlSchemeReceiver.HasUrlScheme(), KeyValueStore.Shared.Has(UrlSchemeReceiver.BootScheme)));
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("qel:///menu/.*", true)]
    [InlineData("menu", false)]
    [InlineData("qel:///(", false)]
    [InlineData("(.*)*x", false)]
    public void The_server_can_forbid_a_link_that_waits(string pattern, bool isLeft)
    {
        // The link contains "menu", but that pattern does not save it, so a match somewhere inside
        // is not enough. A pattern that cannot be parsed also drops the link, and so does
        // "(.*)*x", which invites endless backtracking on a text without an x.
        UrlSchemeReceiver.SetUrlScheme("qel:///menu/ShopList?tab=3");
        UrlSchemeReceiver.LondonBridge(pattern);
        Assert.Equal(isLeft, UrlSchemeReceiver.HasUrlScheme());
    }

    /// <param name="isNotice">
    /// Whether the link comes from a notification of the system. Such a link must also reach a profile with a folder of its own. Otherwise the link
    /// comes from a second start of the program.
    /// </param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_link_reaches_the_game_that_runs(bool isNotice)
    {
        string folder = Storage.Folder;
        var show = Reminders.Show;
        Storage.Folder = Path.Combine(Path.GetTempPath(), Guid.NewGuid().ToString());
        try
        {
            // The pipe needs a listener before Send, which reports whether the link was delivered.
            if (!isNotice) LinkPipe.Listen();
            UrlSchemeReceiverBehaviour.CreateInstance(true);
            Reminders.Show = (_, _) => true;
            if (isNotice) Reminders.Add(TimeSpan.Zero, "", "", "qel://menu/ShopList");
            else Assert.True(LinkPipe.Send("qel://menu/ShopList"));
            // The link does not arrive within the call that sends it, so frames are run until the
            // receiver has it, for ten seconds at most.
            Assert.True(SpinWait.SpinUntil(() =>
            {
                Frames();
                return UrlSchemeReceiver.HasUrlScheme();
            }, TimeSpan.FromSeconds(10)));
        }
        finally { Storage.Folder = folder; Reminders.Show = show; }
    }

    public static TheoryData<Func<UiaData, Promise<string>>, string> Pages => new()
    {
        { data => data.GetRiyouKiyakuURL(withLock: true), "page:terms" },
        { data => data.GetPrivacyPolicyURL(), "page:privacy" },
        { data => data.GetStaffCreditURL(), "page:credits" },
        { data => data.GetInquiryURLForTitle(), "page:inquiry" },
        { data => data.GetInformationDetailOrOriginalTemplateURL("TEMP_rules"), "page:TEMP_rules" },
        { data => data.GetInformationDetailOrOriginalTemplateURL("temp_rules"), "page:temp_rules" },
        { data => data.GetOfficialWikiURL(), "" },
    };

    [Theory]
    [MemberData(nameof(Pages))]
    public void The_server_knows_where_pages_are(Func<UiaData, Promise<string>> ask, string address)
    {
        Frames();
        var page = ask(UiaData.Instance);
        Frames(10);
        Assert.Equal(address, page.Value);
    }
}
