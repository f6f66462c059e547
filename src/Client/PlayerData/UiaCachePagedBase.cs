using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

/// <summary>A list that the server sends page by page. All received pages are kept until <see cref="Clear"/> is called.</summary>
public abstract class UiaCachePagedBase<T>
{
    readonly OrderedDictionary<int, CacheObject> _Cache = [];

    // The numbers of these pages, counted from 1; 0 if there is no such page.
    public int NextPage { get; set; }
    public int PreviousPage { get; set; }
    public int CurrentPage { get; set; }

    /// <summary>The time when the last page was received.</summary>
    public DateTime LastUpdated { get; set; } = SkUtil.GetDateTimeLongAgo();

    /// <summary>The records on the current page.</summary>
    public List<T> Records { get; set; } = [];

    /// <summary>Adds a page from a reply of the server.</summary>
    /// <param name="sjn">The server's reply; null changes nothing.</param>
    /// <param name="readRecords">Returns the records of the page.</param>
    public void Set(SkJsonNode? sjn, Func<List<T>> readRecords)
    {
        if (sjn == null) return;
        var page = new CacheObject(sjn["next_page"].AsInt, sjn["previous_page"].AsInt, sjn["current_page"].AsInt, readRecords());
        NextPage = page.NextPage;
        PreviousPage = page.PreviousPage;
        CurrentPage = page.CurrentPage;
        Records = [.. page.Records];
        LastUpdated = GameData.GetNow();
        _Cache[CurrentPage] = page;
    }

    public void Clear()
    {
        NextPage = 0;
        PreviousPage = 0;
        CurrentPage = 0;
        LastUpdated = SkUtil.GetDateTimeLongAgo();
        Records.Clear();
        _Cache.Clear();
    }

    /// <summary>Returns the records of all received pages, in the order in which the pages were received.</summary>
    public List<T> GetCachedAll() => [.. _Cache.Values.SelectMany(page => page.Records)];

    public sealed record CacheObject(int NextPage, int PreviousPage, int CurrentPage, List<T> Records);
}
