/*
 * Checks the way from the written text of a page to the script that the game runs. `Page.Read`
 * turns text into a script with its source and its texts, or throws one exception that tells the
 * mistakes. Two tests feed it small pages directly, and the other two look up finished scripts in
 * `Scripts.Shared` by name and search their source.
 */
using System.Text.RegularExpressions;
using Quorlane.GameCore.Stories;
using Quorlane.Records;

namespace Quorlane.Tests;

/// <summary>Tests how the pages of a story become scripts.</summary>
public sealed class PageTests
{
    const string Name = "ch09m010_scene01";

    /// <summary>
    /// Directions before the first speaker must run before `OpenPage`, and those behind a line run
    /// after that line: the pause and the shaking come between `Say` and `Hear`. The narrator loads
    /// no actor.
    /// </summary>
    [Fact]
    public void A_page_becomes_a_script()
    {
        var script = Page.Read(Name, """
            〔時計 3：00。点は、またたかない　背景 Gate　曲 BGM_HOME、小さく〕
            語り　　　　　　門がある。／下へ。
            ミナト　FINE　　急ごう。　〔間 0.5　画面ゆれ〕
            ？　　　　　　　……はい
            """.ReplaceLineEndings("\n"));
        // A text's id is the hash of the script's name and a two-digit number that starts at 1, so
        // the clock has the id of "ch09m010_scene01_01".
        uint Text(int number) => SymbolHash.Of($"{Name}_{number:00}");
        Assert.Equal($"""
            require("inc_all")

            function {Name}_init()
              ScriptBind_BgSystem():Load(SymBG("GATE"))
              ScriptBind_CharaSystem():Load(SymActor("HERO"), "FINE")
              ScriptBind_CharaSystem():Load(SymActor("DIVU_?"), "")
              PreparePage(3)
            end

            function {Name}_start()
              ScriptBind_System():SetDramaSubTime({Text(1)})
              ScriptBind_BgObj("GATE"):SetVisible(true)
              PlayMusic("BGM_HOME", 0.25)
              OpenPage()
              Tell({Text(2)}) -- 門がある。／下へ。
              Say("HERO", "VO_HORN_SAY_FINE", "FINE", {Text(3)}) -- 急ごう。
              Wait(ScriptBind_Task():Sleep_(TimeSec(0.5)))
              ScriptBind_BgObj("GATE"):StartBg1Shake(12, TimeSec(0.8))
              Hear("DIVU_?", "VO_CELESTA_SAY_1", {Text(4)}) -- ……はい
              ClosePage()
            end
            """, script.Source);
        // The numbered texts come first and in order, then the names. The wide slash is a line
        // break here, though the script's remark keeps it.
        Assert.Equal(["3：00", "門がある。\n下へ。", "急ごう。", "……はい", Name, "ミナト", "3：00"], script.Texts.Select(text => text.Text));
    }

    /// <summary>The writer of a page must get all its mistakes at once, each with its line.</summary>
    [Theory]
    [InlineData("だれか　やあ。\n\nミナト　Sad　やあ。", "line 1: the table \"actors\" has no", "line 3: ミナト has no face")]
    [InlineData("ミナト　一二三四五六七八九十一二三四五六七八九", "line 1: the text is too long")]
    [InlineData("ミナト　{playerName}、一二三四五六七八", "line 1: the text is too long")]
    [InlineData("やあ", "line 1: write a speaker")]
    [InlineData("語り　門。　〔ふるえる　画面ゆれ　音 SE_NOWHERE〕", "a speaker with a picture", "names a place", "no row of")]
    public void A_mistake_is_told_with_its_line(string text, params string[] mistakes)
    {
        string told = Assert.Throws<FormatException>(() => Page.Read(Name, text)).Message;
        // Two mistakes are joined by one "; line", so the number of pieces equals the number of
        // mistakes. An unexpected extra mistake therefore fails too.
        Assert.Equal(mistakes.Length, told.Split("; line").Length);
        foreach (string mistake in mistakes) Assert.Contains(mistake, told);
    }

    [Theory]
    [InlineData("ch01m010_scene01", 25, "Say(\"DIVU_NEW\", \"VO_CELESTA_SAY_SAD\", \"Sad\"")]
    [InlineData("ch02m010_scene01", 10, "Hear(\"DIVU_?\"")]
    public void The_pages_of_the_game_are_there(string name, int windows, string step)
    {
        var script = Scripts.Shared.All.Single(script => script.Name == name);
        Assert.Contains(step, script.Source);
        // Lines that show a text end in " -- " and that text, so counting them counts the windows.
        Assert.Equal(windows, script.Source.Split('\n').Count(line => line.Contains(" -- ")));
    }

    /// <summary>The sample page must use every direction that exists for pages. So it also tests all of them.</summary>
    [Fact]
    public void The_sample_uses_every_direction()
    {
        string source = Scripts.Shared.All.Single(script => script.Name == "sample").Source;
        // `Regex.Escape` writes "$" as "\$", so the inner pattern finds the placeholders in their
        // escaped form. For example, "Sleep($x)" becomes "Sleep\(.+\)", which fits any value.
        Assert.DoesNotContain(StageDirection.All, direction => !Regex.IsMatch(source, Regex.Replace(Regex.Escape(direction.Does), @"\\\$\w+", ".+")));
    }
}
