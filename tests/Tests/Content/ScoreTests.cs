/*
 * Writes tiny scores, has them read and performed, and compares the notes or the error message.
 * Score puts the tested line into a fixed frame, and Play turns the result into text such as
 * "2:59/0.5": beat, pitch and length. At tempo 60 a beat lasts a second, so seconds can be read as
 * beats.
 */
using Quorlane.ContentBuilder.Music;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class ScoreTests
{
    /// <summary>
    /// The order of these rows matters: the tested line is row 5 and the form row 6, and the
    /// expected messages quote these numbers.
    /// </summary>
    static string Score(string line, string chords = "C", string form = "") => $"""
        tempo 60  # a beat is a second
        track line any  around c4
        section one
          chords | {chords} |
          line   | {line} |
        {form}
        """;

    /// <summary>Plays a score. Returns each note as its beat, pitch and length.</summary>
    static string Play(string text)
    {
        // Times are rounded to quarters of a beat, so small shifts in the performance do not fail
        // a test.
        var score = ScoreReader.Read(text);
        return string.Join("  ", new Performance(score).NotesOf(score.Tracks[0])
            .Select(n => $"{MathF.Round((float)n.Start / SoundClip.Rate * 4) / 4}:{n.Pitch}/{MathF.Round(n.Seconds * 4) / 4}"));
    }

    /// <summary>
    /// The words of a bar share its four beats equally, and a dash prolongs the note before it. In
    /// "c4 - [b a] -" the bracket splits the third beat, so a starts at 2.5 and lasts 0.5 + 1 =
    /// 1.5.
    /// </summary>
    [Theory]
    [InlineData("c4 d . e", "C", "0:60/1  1:62/1  3:64/1")]
    [InlineData("c4 - [b a] -", "C", "0:60/2  2:59/0.5  2.5:57/1.5")]
    [InlineData("c4 f# bb3 c6,", "C", "0:60/1  1:66/1  2:58/1  3:72/1")]
    [InlineData("c4' - - - | % | -", "C", "0:60/1.5  4:60/3.25")]
    [InlineData("c4+e+g -", "C", "0:60/4  0:64/4  0:67/4")]
    [InlineData("0 1 3 10", "Dm/A - - G7", "0:57/1  1:62/1  2:65/1  3:71/1")]
    [InlineData("5 7 8 9", "Fmaj7", "0:72/1  1:76/1  2:77/1  3:79/1")]
    [InlineData("* *", "C - F -", "0:55/2  0:60/2  0:64/2  2:57/2  2:60/2  2:65/2")]
    public void Plays_what_is_written(string line, string chords, string notes) => Assert.Equal(notes, Play(Score(line, chords)));

    [Theory]
    [InlineData("c4 d e f g", "C", "", "line 5: 5 words cannot share")]
    [InlineData("c4 [d e", "C", "", "line 5: A bracket is missing")]
    [InlineData("d", "C", "", "line, bar 1 of one: \"d\" is the first note")]
    [InlineData("c4 | h", "C", "", "line, bar 2 of one: \"h\" is not a note")]
    [InlineData("1", "Cx", "", "\"Cx\" is not a known chord")]
    [InlineData("1", "C", "form [ one ] one", "line 6: The part that repeats for ever must end")]
    [InlineData("1", "C", "form two", "line 6: There is no section \"two\"")]
    [InlineData("1", "C", "tempo fast", "line 6: \"tempo\" needs a number")]
    [InlineData("1", "C", "section empty", "bars in each")]
    public void Says_what_is_wrong(string line, string chords, string more, string message) =>
        Assert.Contains(message, Assert.Throws<WritingError>(() => Play(Score(line, chords, more))).Message);
}
