/*
 * Checks the service's smaller duties through requests: Ask for those that must succeed, ErrorOf
 * for those that must be refused. Where something has to be remembered, the test calls Reopen
 * between writing and reading, so the answer has to come from what was stored. The journal test
 * goes further and reads the database itself.
 */
using Quorlane.BackendService;
using Quorlane.BackendService.Support;

namespace Quorlane.Tests;

/// <summary>Tests birthdays, forbidden words, notifications and the journal in the service.</summary>
public sealed class SupportTests : ServiceTest
{
    /// <summary>
    /// The cases stand close to the borders: 2008-11 is already "adult", 2008-12 still "youth". A
    /// null zone means that the date is refused and that no birthday may be registered afterwards.
    /// </summary>
    [Theory]
    [InlineData(2001, 4, "adult 18-130")]
    [InlineData(2008, 11, "adult 18-130")]
    [InlineData(2008, 12, "youth 16-17")]
    [InlineData(2010, 12, "child 0-15")]
    [InlineData(2026, 12, "child 0-15")]
    [InlineData(2027, 1, null)]
    [InlineData(1880, 1, null)]
    [InlineData(2001, 13, null)]
    [InlineData(2001, 0, null)]
    public void The_month_of_birth_gives_a_zone(int year, int month, string? zone)
    {
        string birth = $$"""{"year":{{year}},"month":{{month}}}""";
        if (zone == null) Assert.Equal("ILLEGAL_ARGUMENT", ErrorOf("SetBirthday", birth));
        else Ask("SetBirthday", birth);
        Reopen();
        if (zone == null) Assert.Equal("BIRTHDAY_NOT_REGISTERED", ErrorOf("GetAgeZone"));
        else Assert.Equal(zone, Ask("GetAgeZone") is var reply ? $"{reply["zone_name"]} {reply["age_ge"]}-{reply["age_le"]}" : "");
    }

    /// <summary>
    /// A forbidden word has to be found inside a longer one, with a space in it, in hiragana, and
    /// in full-width letters of mixed case.
    /// </summary>
    [Theory]
    [InlineData("アカリ", true)]
    [InlineData("心すこやかに", true)]
    [InlineData("運営のアカリ", false)]
    [InlineData("運 営", false)]
    [InlineData("げーむますたー", false)]
    [InlineData("ＧａｍｅＭａｓｔｅｒ", false)]
    public void Some_words_are_not_for_others_to_read(string word, bool isFine)
    {
        string argument = $$"""{"word":"{{word}}"}""";
        if (isFine) Ask("CheckNgWord", argument);
        else Assert.Equal("INCLUDED_NG_WORDS", ErrorOf("CheckNgWord", argument));
    }

    [Fact]
    public void The_wish_for_notices_is_kept()
    {
        Ask("AcceptPushNotifications");
        Reopen();
        Assert.True((bool)Ask("GetPushNotificationStatus")["accepted"]!);
        Ask("BlockPushNotifications");
        Assert.False((bool)Ask("GetPushNotificationStatus")["accepted"]!);
    }

    [Fact]
    public void The_journal_stays_small_and_keeps_the_newest()
    {
        const int More = 30;
        // Each request carries ten entries numbered from i, so MaxEntries has to be a multiple of
        // ten for the total to be exact.
        for (int i = 0; i < Journal.MaxEntries + More; i += 10)
            Ask("SendUsageLogs", $$"""{"logs":[{{string.Join(',', Enumerable.Range(i, 10).Select(at => $$"""{"EventId":"X","Json":"{{at}}"}"""))}}]}""");
        // The service is closed before the test opens the same database file.
        Service.Dispose();
        using var data = new Database(File);
        // Entries 0 to 29 have to be gone, so the oldest one left carries the number 30, which
        // equals More.
        Assert.Equal((Journal.MaxEntries, More), (data.Find<int>("SELECT count(*) FROM journal"), data.Find<int>("SELECT json FROM journal ORDER BY id LIMIT 1")));
    }
}
