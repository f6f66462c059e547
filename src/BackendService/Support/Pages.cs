namespace Quorlane.BackendService.Support;

/// <summary>Requests for the addresses of pages, such as the terms of use. The pages come with the game.</summary>
sealed class Pages : Area
{
    /// <summary>The pages, by the names that the game uses for them.</summary>
    static readonly Dictionary<string, string> templates = new()
    {
        ["riyou_kiyaku"] = "terms", ["use_of_legend"] = "rights", ["use_of_legend_sub"] = "rights", ["shikin_kessai_ho"] = "funds",
        ["tokusho_ho_ios"] = "sales", ["tokusho_ho_android"] = "sales", ["ios_privacypolicy"] = "privacy", ["android_privacypolicy"] = "privacy",
        ["mervik_index"] = "help", ["staff"] = "credits", ["/quorlane/announcements"] = "news",
    };

    public object GetInformationURL() => AddressOf("news");
    public object GetInformationTopURL() => AddressOf("news");
    public object GetInformationDetailURL(string keyName) => AddressOf(keyName);
    public object GetCommonTemplateURL(string name) => AddressOf(name);
    public object GetOriginalTemplateURL(string name) => AddressOf(name);
    public object GetRemainingForCurrencyIdsURL(int[] ids) => AddressOf("funds");
    public object GetOpinionURL() => AddressOf("opinion");
    public object GetInquiryURL() => AddressOf("inquiry");
    public object BuildUrl(string path, string lang) => AddressOf(path);

    /// <summary>Returns how many answers the player has got to questions. Always 0, because there is no support team that could answer.</summary>
    public object GetInquiryResponsesNumber(string searchQuery) => new { num_replies = 0 };

    static object AddressOf(string name) => new { url_with_token = SkConst.PAGE_ADDRESS + templates.GetValueOrDefault(name, name) };
}
