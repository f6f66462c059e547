/*
 * Sends requests that mostly work without a check for new content files, through the NoChecks and
 * QuietNoChecks settings. Those properties build a new object at each use, which matters because
 * the settings object also carries the reply of its one request; do not cache or share it. With
 * the quiet settings a failure is hidden and the promise yields a node that contains null.
 */
namespace Quorlane.Client.Backend;

// Requests for tables, content files, web pages and logs.
public abstract partial class SkIF
{
    public Promise<SkJsonNode> GetMasterData() => Ask(new { names = SkConst.MASTER_DATA_NAMES }, NoChecks, request: "GetMasters");
    /// <summary>
    /// After a hidden failure, Count of the reply is 0, but reading it by key throws an
    /// InvalidOperationException, so test the reply before passing it to SkMasterData.Store.
    /// </summary>
    public Promise<SkJsonNode> GetMasterDataIgnoreError() => Ask(new { names = SkConst.MASTER_DATA_NAMES }, QuietNoChecks, request: "GetMasters");
    /// <summary>
    /// Sends the table request with an empty list of names, so it asks for no table by name.
    /// </summary>
    public Promise<SkJsonNode> GetMasterRevision() => Ask(new { names = Array.Empty<string>() }, NoChecks, request: "GetMasters");

    public Promise<SkJsonNode> GetAssetList(string name) => Ask(new { name }, NoChecks);
    /// <summary>
    /// Without arguments the settings must be passed by name, since the first parameter of Ask is
    /// the arguments; Ask then sends an empty object.
    /// </summary>
    public Promise<SkJsonNode> GetBaseUrl() => Ask(access: NoChecks);

    public Promise<SkJsonNode> CheckNgWord(string word) => Ask(new { word });

    public Promise<SkJsonNode> GetInformationURL() => Ask(access: NoChecks);
    public Promise<SkJsonNode> GetInformationTopURL() => Ask(access: NoChecks);
    public Promise<SkJsonNode> GetInformationDetailURL(string keyName) => Ask(new { keyName }, NoChecks);
    public Promise<SkJsonNode> GetCommonTemplateURL(string name) => Ask(new { name }, NoChecks);
    public Promise<SkJsonNode> GetOpinionURL() => Ask(access: NoChecks);
    public Promise<SkJsonNode> GetInquiryURL() => Ask(access: NoChecks);
    /// <summary>
    /// Differs from QuietNoChecks by ErrorInfoThroughOnIgnoreError, so the settings are built here
    /// instead of taken from a preset.
    /// </summary>
    public Promise<SkJsonNode> GetInquiryURLIgnoreError() =>
        Ask(access: new() { AssetRevisionCheck = false, IgnoreError = true, ErrorInfoThroughOnIgnoreError = true }, request: "GetInquiryURL");
    public Promise<SkJsonNode> GetRemainingForCurrencyIdsURL(IReadOnlyList<int> ids) => Ask(new { ids }, NoChecks);
    public Promise<SkJsonNode> GetOriginalTemplateURL(string name) => Ask(new { name }, NoChecks);
    public Promise<SkJsonNode> BuildUrl(string path, string lang) => Ask(new { path, lang }, NoChecks);

    public Promise<SkJsonNode> GetInquiryResponsesNumber(string searchQuery) => Ask(new { searchQuery });
    public Promise<SkJsonNode> GetInquiryResponsesNumberIgnoreError(string searchQuery) =>
        Ask(new { searchQuery }, QuietNoChecks, request: "GetInquiryResponsesNumber");

    /// <summary>
    /// Wraps the single log in a list, so both overloads send the same form of arguments.
    /// </summary>
    public Promise<SkJsonNode> SendHadoopLog(UsageLog log) => SendHadoopLog([log]);
    public Promise<SkJsonNode> SendHadoopLog(IReadOnlyList<UsageLog> logs) => Ask(new { logs }, QuietNoChecks, request: "SendUsageLogs");

    public Promise<SkJsonNode> SetLaunchURLWithAttribution(string? url) => Ask(new { url }, QuietNoChecks);
    /// <summary>
    /// The payload goes out as one string argument and is not parsed here.
    /// </summary>
    public Promise<SkJsonNode> SendLaunchEventWithAttribution(string payloadJson) => Ask(new { payloadJson }, QuietNoChecks);
    public Promise<SkJsonNode> SendResumeEventWithAttribution(string payloadJson) => Ask(new { payloadJson }, QuietNoChecks);
}
