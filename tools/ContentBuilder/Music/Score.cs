namespace Quorlane.ContentBuilder.Music;

/// <summary>One part of a score, played on one instrument.</summary>
sealed class Track(string name, string instrument)
{
    public string Name => name;
    public string Instrument => instrument;

    /// <summary>How loud it is in the mix, in decibels below full; measured, so that it holds whatever the instrument and the notes.</summary>
    public float Loud { get; set; } = -24;
    public float Pan { get; set; }

    /// <summary>How much of it goes into the room's echo, from 0 to 1.</summary>
    public float Room { get; set; } = 0.2f;

    /// <summary>The note around which chords and their steps are set.</summary>
    public string Around { get; set; } = "c4";

    /// <summary>Seconds between the notes of a chord.</summary>
    public float Strum { get; set; }

    /// <summary>Leaves out what lies below, to keep the depth clear for others.</summary>
    public float Above { get; set; } = 30;
}

/// <summary>A stretch of music: lines of bars by the name of their track; "chords" and "dynamics" are lines for all.</summary>
sealed class Section(string name)
{
    public string Name => name;
    public Dictionary<string, List<Bar>> Lines { get; init; } = [];
    public int Bars => Lines.Values.Max(l => l.Count);
}

/// <summary>What a bar holds, each word with its place and length as parts of the bar.</summary>
sealed record Bar(IReadOnlyList<Step> Steps);
readonly record struct Step(string Word, double At, double Length);

/// <summary>A tune or an effect as its author wrote it.</summary>
sealed class Score
{
    /// <summary>Beats a minute, and in a bar.</summary>
    public float Tempo { get; set; } = 120;
    public int Beats { get; set; } = 4;

    /// <summary>Where the second half of each beat begins: 0.5 is straight, 0.67 a full swing.</summary>
    public float Swing { get; set; } = 0.5f;

    /// <summary>Loudness of the whole, in decibels below full.</summary>
    public float Loud { get; set; } = -18;

    /// <summary>Seconds until the room's echo has died away.</summary>
    public float Room { get; set; } = 1.8f;

    public List<Track> Tracks { get; } = [];
    public Dictionary<string, Section> Sections { get; } = [];

    /// <summary>The sections as they are played.</summary>
    public List<string> Form { get; } = [];

    /// <summary>The place in the form from which all repeats for ever.</summary>
    public int? LoopFrom { get; set; }
}
