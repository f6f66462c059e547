using Quorlane.Client.Backend;
using static Quorlane.Client.Backend.SkMasterData.CONFIG_KEYS;

namespace Quorlane.Client.PlayerData;

// Where the pages are that players read, as the server tells it: pages of the game, or of the web.
public sealed partial class UiaData
{
    const string OwnTemplate = "TEMP_";

    public Promise<string> GetInformationTopURL() => _GetUrlWithToken(sk.GetInformationTopURL);
    public Promise<string> GetInformationURL() => _GetUrlWithToken(sk.GetInformationURL);
    public Promise<string> GetV2InformationURL() => _GetUrlWithToken(() => sk.BuildUrl("/quorlane/announcements", "ja"));
    public Promise<string> GetInformationDetailURL(string keyName) => _GetUrlWithToken(() => sk.GetInformationDetailURL(keyName));

    /// <summary>Banners lead to either kind of page.</summary>
    public Promise<string> GetInformationDetailOrOriginalTemplateURL(string keyName) =>
        keyName.StartsWith(OwnTemplate, StringComparison.Ordinal) ? _GetUrlWithToken(() => sk.GetOriginalTemplateURL(keyName)) : GetInformationDetailURL(keyName);

    /// <summary>The terms of use.</summary>
    /// <param name="withLock">False for whoever has the lock already.</param>
    public Promise<string> GetRiyouKiyakuURL(bool withLock) => _GetUrlWithToken(() => sk.GetCommonTemplateURL("riyou_kiyaku"), withLock);

    /// <summary>The notices that the law wants where things are sold, and where money is kept.</summary>
    public Promise<string> GetTokushoHoURL(bool withLock) => _GetUrlWithToken(() => sk.GetCommonTemplateURL("tokusho_ho_android"), withLock);
    public Promise<string> GetShikinKessaiHoURL() => _GetUrlWithToken(() => sk.GetCommonTemplateURL("shikin_kessai_ho"));
    public Promise<string> GetRemainingVcURL() => _GetUrlWithToken(() => sk.GetRemainingForCurrencyIdsURL(SkConst.VIRTUAL_CURRENCY_IDS));

    public Promise<string> GetUseOfLegendURL() => _GetUrlWithToken(() => sk.GetCommonTemplateURL("use_of_legend_sub"));
    public Promise<string> GetPrivacyPolicyURL() => _GetUrlWithToken(() => sk.GetCommonTemplateURL("android_privacypolicy"));
    public Promise<string> GetOperationManualURL() => _GetUrlWithToken(() => sk.GetOriginalTemplateURL("mervik_index"));
    public Promise<string> GetStaffCreditURL() => _GetUrlWithToken(() => sk.GetOriginalTemplateURL("staff"));
    public Promise<string> GetOpinionURL() => _GetUrlWithToken(sk.GetOpinionURL);
    public Promise<string> GetInquiryURL() => _GetUrlWithToken(sk.GetInquiryURL);

    // Empty as long as there is no such page.
    public Promise<string> GetOfficialWebSiteURL() => Configured(URL_OFFICIAL_WEBSITE);
    public Promise<string> GetOfficialTwitterURL() => Configured(URL_OFFICIAL_TWITTER);
    public Promise<string> GetOfficialWikiURL() => Configured(URL_OFFICIAL_WIKI);

    /// <summary>The same page as <see cref="GetInquiryURL"/>, for somebody who may not get any further than the title.</summary>
    public Promise<string> GetInquiryURLForTitle() => _waitUntilUnlock(async () =>
    {
        var reply = await sk.GetInquiryURLIgnoreError();
        if (!SkUtil.HasErrorDetail(reply)) return AddressIn(reply);
        string error = reply["error_code"].AsString ?? "";
        await DialogNotice(error == nameof(BrennikErrorId.SESSION_NOT_FOUND) ? MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_SESSION_NOT_FOUND_ON_TITLE
            : MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", error));
        throw new OperationCanceledException($"The server gives no address: {error}.");
    });

    /// <returns>The address; empty when the server knows none.</returns>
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
