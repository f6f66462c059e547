using Quorlane.Client.Backend;
using static Quorlane.Client.Backend.SkMasterData.CONFIG_KEYS;

namespace Quorlane.Client.PlayerData;

// The URLs of pages that players read, such as news and terms of use. The server provides them.
public sealed partial class UiaData
{
    const string OwnTemplate = "TEMP_";

    public Promise<string> GetInformationTopURL() => _GetUrlWithToken(sk.GetInformationTopURL);
    public Promise<string> GetInformationURL() => _GetUrlWithToken(sk.GetInformationURL);
    public Promise<string> GetV2InformationURL() => _GetUrlWithToken(() => sk.BuildUrl("/quorlane/announcements", "ja"));
    public Promise<string> GetInformationDetailURL(string keyName) => _GetUrlWithToken(() => sk.GetInformationDetailURL(keyName));

    /// <summary>Returns the URL of the page behind a banner. The page is a piece of news or one of the game's own pages.</summary>
    public Promise<string> GetInformationDetailOrOriginalTemplateURL(string keyName) =>
        keyName.StartsWith(OwnTemplate, StringComparison.Ordinal) ? _GetUrlWithToken(() => sk.GetOriginalTemplateURL(keyName)) : GetInformationDetailURL(keyName);

    /// <summary>Returns the URL of the terms of use.</summary>
    /// <param name="withLock">False if the caller already holds the lock for server calls.</param>
    public Promise<string> GetRiyouKiyakuURL(bool withLock) => _GetUrlWithToken(() => sk.GetCommonTemplateURL("riyou_kiyaku"), withLock);

    /// <summary>Returns the URL of the notice that the law requires for shops.</summary>
    public Promise<string> GetTokushoHoURL(bool withLock) => _GetUrlWithToken(() => sk.GetCommonTemplateURL("tokusho_ho_android"), withLock);
    /// <summary>Returns the URL of the notice that the law requires for prepaid currency.</summary>
    public Promise<string> GetShikinKessaiHoURL() => _GetUrlWithToken(() => sk.GetCommonTemplateURL("shikin_kessai_ho"));
    public Promise<string> GetRemainingVcURL() => _GetUrlWithToken(() => sk.GetRemainingForCurrencyIdsURL(SkConst.VIRTUAL_CURRENCY_IDS));

    public Promise<string> GetUseOfLegendURL() => _GetUrlWithToken(() => sk.GetCommonTemplateURL("use_of_legend_sub"));
    public Promise<string> GetPrivacyPolicyURL() => _GetUrlWithToken(() => sk.GetCommonTemplateURL("android_privacypolicy"));
    public Promise<string> GetOperationManualURL() => _GetUrlWithToken(() => sk.GetOriginalTemplateURL("mervik_index"));
    public Promise<string> GetStaffCreditURL() => _GetUrlWithToken(() => sk.GetOriginalTemplateURL("staff"));
    public Promise<string> GetOpinionURL() => _GetUrlWithToken(sk.GetOpinionURL);
    public Promise<string> GetInquiryURL() => _GetUrlWithToken(sk.GetInquiryURL);

    // The URLs of the game's official pages; empty if a page does not exist.
    public Promise<string> GetOfficialWebSiteURL() => Configured(URL_OFFICIAL_WEBSITE);
    public Promise<string> GetOfficialTwitterURL() => Configured(URL_OFFICIAL_TWITTER);
    public Promise<string> GetOfficialWikiURL() => Configured(URL_OFFICIAL_WIKI);

    /// <summary>Returns the same URL as <see cref="GetInquiryURL"/>. Also works for players who cannot get past the title screen.</summary>
    public Promise<string> GetInquiryURLForTitle() => _waitUntilUnlock(async () =>
    {
        var reply = await sk.GetInquiryURLIgnoreError();
        if (!SkUtil.HasErrorDetail(reply)) return AddressIn(reply);
        string error = reply["error_code"].AsString ?? "";
        bool isUnknownPlayer = error == nameof(BrennikErrorId.SESSION_NOT_FOUND);
        var text = isUnknownPlayer
            ? MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_SESSION_NOT_FOUND_ON_TITLE : MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR;
        await DialogNotice(text, ("msg", error));
        throw new OperationCanceledException($"The server gives no address: {error}.");
    });

    /// <summary>Returns the URL of a page from the server's reply; empty if the server knows none.</summary>
    Promise<string> _GetUrlWithToken(Func<Promise<SkJsonNode>> call, bool withLock = true)
    {
        return withLock ? _WithRetry(Ask) : Run(_Retry(Ask)).AsPromise();

        async Routine<string> Ask() => AddressIn(await call());
    }

    static string AddressIn(SkJsonNode reply) => reply.Contains("url_with_token") ? reply["url_with_token"].AsString ?? "" : "";

    static Promise<string> Configured(string key)
    {
        string address = SkMasterData.Instance.GetConfig(key) ?? "";
        return Shell.PromiseFactory.StartNew(() => address);
    }
}
