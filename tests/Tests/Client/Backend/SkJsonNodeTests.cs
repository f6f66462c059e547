/*
 * Checks how SkJsonNode converts values and how SkError turns a status code and a body into an
 * error id and a way to handle it. Missing or unreadable data mostly reads as zero, false or null,
 * while values of the wrong form throw.
 */
using Quorlane.Client.Backend;

namespace Quorlane.Tests;

public sealed class SkJsonNodeTests
{
    /// <summary>
    /// The text after the closing brace is deliberate: parsing must stop at the end of the first
    /// value.
    /// </summary>
    static readonly SkJsonNode node = SkJsonNode.Parse("""{"a":"5","b":5,"c":5.5,"d":true,"e":2.0,"list":[1,2]} and more""");

    [Fact]
    public void Values_convert_by_how_they_are_written()
    {
        // Quoted and plain numbers both convert, and 2.0 passes as 2 because it has no fraction.
        // The absent key "x" can still be read and gives 0 or null.
        Assert.Equal((5, 5, 2, 0, "5.5", "True", null),
            (node["a"].AsInt, node["b"].AsInt, node["e"].AsInt, node["x"].AsInt, node["c"].AsString, node["d"].AsString, node["x"].AsString));
        Assert.Equal((true, false, 2, 6, 0), (node["d"].AsBool, node["x"].AsBool, node["list"].Count, node.Count, node["a"].Count));
        Assert.Equal([1, 2], node["list"].Select(item => item.AsInt));
        Assert.Empty(node.AsList2);
        // A value that is present but doesn't fit throws: 5.5 is no whole number, 5 is no bool,
        // and 300 exceeds a byte's limit of 255.
        Assert.Throws<FormatException>(() => node["c"].AsInt);
        Assert.Throws<FormatException>(() => node["b"].AsBool);
        Assert.Throws<OverflowException>(() => SkJsonNode.Parse("300").AsByte);
    }

    /// <summary>
    /// Seconds count from 1970 in UTC and the result is nine hours ahead, so 0 reads as 09:00.
    /// Values beyond the calendar stop at its ends, and both ends must survive the way back through
    /// ToUnixTime.
    /// </summary>
    [Theory]
    [InlineData(0, "1970-01-01 09:00:00")]
    [InlineData(long.MinValue, "0001-01-01 09:00:00")]
    [InlineData(long.MaxValue, "9999-12-31 23:59:59")]
    public void Dates_stay_within_the_calendar(long seconds, string date)
    {
        var read = SkJsonNode.Parse($"{seconds}").AsDateTime;
        Assert.Equal(date, SkUtil.ToYYYYMMDDHHMMSS(read));
        Assert.Equal(date, SkUtil.ToYYYYMMDDHHMMSS(SkUtil.GetDateTime(SkUtil.ToUnixTime(read))));
    }

    /// <summary>
    /// Conversions give defaults, but indexing throws, unlike an absent key in a real object. The
    /// message includes the key or index that was asked for.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{]")]
    public void What_cannot_be_read_holds_nothing(string text)
    {
        var nothing = SkJsonNode.Parse(text);
        Assert.Equal((0, 0, false, null, false), (nothing.Count, nothing.AsInt, nothing.AsBool, nothing.AsString, nothing.Contains("a")));
        Assert.Equal("Object is not IDictionary : a", Assert.Throws<InvalidOperationException>(() => nothing["a"]).Message);
        Assert.Equal("Object is not IList : 0", Assert.Throws<InvalidOperationException>(() => nothing[0]).Message);
    }

    /// <summary>
    /// A known name in the body decides before the status code does, as the first row shows with
    /// 500. Without JSON the code decides. "7" must stay UNKNOWN, because enum parsing in .NET
    /// would otherwise accept a number as a name.
    /// </summary>
    [Theory]
    [InlineData(500, """{"error_code":"SESSION_NOT_FOUND","error_detail":{}}""", BrennikErrorId.SESSION_NOT_FOUND, "retry")]
    [InlineData(401, "no JSON", BrennikErrorId.SESSION_NOT_FOUND, "retry")]
    [InlineData(503, "no JSON", BrennikErrorId.INTERNAL_SERVER_ERROR, "retry")]
    [InlineData(600, "", BrennikErrorId.INTERNAL_CLIENT_ERROR, "retry")]
    [InlineData(400, """{"error_code":"SOMETHING_ELSE"}""", BrennikErrorId.UNKNOWN, "")]
    [InlineData(400, """{"error_code":"7"}""", BrennikErrorId.UNKNOWN, "")]
    [InlineData(400, """{"error_code":"PLAYER_ID_NOT_FOUND"}""", BrennikErrorId.PLAYER_ID_NOT_FOUND, "go on")]
    [InlineData(400, """{"error_code":"DEVICE_TOKEN_NOT_SET"}""", BrennikErrorId.DEVICE_TOKEN_NOT_SET, "tell")]
    public void Errors_are_known_by_their_names(int code, string body, BrennikErrorId id, string way)
    {
        var error = new SkError(code, body);
        // The first flag that matches decides, so an error that is both retriable and continuable
        // would show up as "retry".
        string handling = error switch
        {
            { IsRetriable: true } => "retry",
            { IsContinuable: true } => "go on",
            { IsNoticeOnly: true } => "tell",
            _ => "",
        };
        Assert.Equal((id, way), (error.GetErrorId(), handling));
    }
}
