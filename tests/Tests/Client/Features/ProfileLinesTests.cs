/*
 * Checks that ProfileLines.Fit keeps three lines of at most 25 characters: a longer line runs on
 * into the next, and a fourth line is dropped.
 */
using Quorlane.Client.Features.Accounts;

namespace Quorlane.Tests;

public sealed class ProfileLinesTests
{
    static string A(int count) => new('あ', count);

    /// <summary>
    /// The 𠮷 takes two UTF-16 units, so after 24 others it moves whole to the next line.
    /// </summary>
    public static TheoryData<string, string> Texts => new()
    {
        { "", "" }, { A(25), A(25) }, { A(30), $"{A(25)}\n{A(5)}" }, { "1\n2\n3\n4", "1\n2\n3" }, { $"{A(26)}\n1", $"{A(25)}\nあ1" }, { $"{A(24)}𠮷", $"{A(24)}\n𠮷" },
    };

    [Theory, MemberData(nameof(Texts))]
    public void A_profile_has_three_short_lines(string written, string kept) => Assert.Equal(kept, ProfileLines.Fit(written));
}
