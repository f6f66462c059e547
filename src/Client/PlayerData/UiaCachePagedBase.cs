using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

/// <summary>A list of the server that comes page by page. What has come stays here until the list is wanted anew.</summary>
public abstract class UiaCachePagedBase<T>
{
    readonly OrderedDictionary<int, CacheObject> _Cache = [];

    // Numbers of pages; 0 where there is none.
    public int NextPage { get; set; }
    public int PreviousPage { get; set; }
    public int CurrentPage { get; set; }

    /// <summary>When the last page came.</summary>
    public DateTime LastUpdated { get; set; } = SkUtil.GetDateTimeLongAgo();

    /// <summary>Those of the present page.</summary>
    public List<T> Records { get; set; } = [];

    /// <param name="sjn">The server's reply; none changes nothing.</param>
    /// <param name="f">Makes the records from it.</param>
    public void Set(SkJsonNode? sjn, Func<List<T>> f)
    {
        if (sjn == null) return;
        var page = new CacheObject(sjn["next_page"].AsInt, sjn["previous_page"].AsInt, sjn["current_page"].AsInt, f());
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

    /// <summary>Those of all pages that have come, in the order in which the pages did.</summary>
    public List<T> GetCachedAll() => [.. _Cache.Values.SelectMany(page => page.Records)];

    public sealed record CacheObject(int NextPage, int PreviousPage, int CurrentPage, List<T> Records);
}
