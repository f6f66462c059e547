namespace Quorlane.BackendService.Support;

/// <summary>Where the pages are that players read. They come with the game, so no address needs to tell who reads it.</summary>
sealed class Pages : Area
{
    /// <summary>Templates under names that the game has always used, and their pages.</summary>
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

    /// <summary>Nobody is there who could have answered.</summary>
    public object GetInquiryResponsesNumber(string searchQuery) => new { num_replies = 0 };

    static object AddressOf(string name) => new { url_with_token = SkConst.PAGE_ADDRESS + templates.GetValueOrDefault(name, name) };
}
