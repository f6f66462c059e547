using Quorlane.Client.Boot;

namespace Quorlane.Tests;

/// <summary>Tests the small settings files that can change the start of the game.</summary>
public sealed class BootSettingsTests
{
    static IniFile Read(string text)
    {
        var ini = new IniFile();
        ini.Load(text.Split('|'));
        return ini;
    }

    [Theory]
    [InlineData("[s]|  Show Splash = TRUE", "showsplash", "TRUE")]
    [InlineData("[s]|a=b=c", "a=b", "c")]
    [InlineData("[s]|a=", "a", "")]
    [InlineData("[s]|k=1|K=2", "k", "1,2")]
    [InlineData("k=0|[s]|#k=1|;k=2|//k=3|k=4|[]|k=5", "k", "4")]
    [InlineData("x[s]y|k=1", "k", "1")]
    [InlineData("[s]|other=1", "k", "otherwise")]
    public void Lines_are_read_loosely(string text, string key, string value) => Assert.Equal(value, Read(text).GetString("s", key, "otherwise"));

    [Fact]
    public void Values_convert_and_mistakes_are_told()
    {
        var ini = Read("[s]|flag=True|number=12|day=friday|word=x");
        Assert.Equal((true, false, 12, 7, DayOfWeek.Friday),
            (ini.GetBool("s", "flag", false), ini.GetBool("s", "word", true), ini.GetInt("s", "number", 0), ini.GetInt("t", "number", 7),
                ini.GetEnum("s", "day", DayOfWeek.Monday)));
        Assert.Throws<FormatException>(() => ini.GetInt("s", "word", 0));
        Assert.Throws<FormatException>(() => Read("[s]|=5"));
        Assert.Throws<ArgumentException>(() => Read("[s]|[s]"));

        string file = Path.GetTempFileName();
        Read("[s]|a=1|b=2|a=3").Save(file);
        Assert.Equal("[s]\r\na=1,3\r\nb=2\r\n", File.ReadAllText(file));
        File.Delete(file);
    }

    [Fact]
    public void Only_named_switches_change()
    {
        BootstrapIniLoader.ParseIniFile(Read("[General]|ShowSplash=false"));
        Assert.Equal((false, false), (Bootstrap.ShowSplash, Bootstrap.SkipTitle));
        BootstrapIniLoader.ParseIniFile(Read("[General]|ShowSplash=true"));
    }

    [Fact]
    public void What_is_loaded_first_exists() =>
        Assert.Empty(BootstrapAssetBundleWhiteList.AssetBundleWhiteList.Concat(BootstrapAssetBundleWhiteList.CacheAssetBundleWhiteList).Except(Engine.Bundles.Available));

    [Fact]
    public void The_newest_change_comes_first()
    {
        var info = new Bootstrap.RevisionInfo();
        Assert.Equal((-1, "045"), (info.Revision, info.BuildNumString));
        info.Parse("<a><latestRevision>30</latestRevision>"
            + string.Concat(new[] { 10, 30, 20 }.Select(number => $"""<b><item date="2026-12-{number}"><revision>{number}</revision></item></b>""")) + "</a>");
        Assert.Equal((30, "30 20 10"), (info.Revision, string.Join(' ', info.Items.Select(item => item.Revision))));
    }
}
