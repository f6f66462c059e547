namespace Quorlane.ContentBuilder.Music;

/// <summary>One part of a score, which is played on one instrument.</summary>
sealed class Track(string name, string instrument)
{
    public string Name => name;
    public string Instrument => instrument;

    /// <summary>
    /// The loudness of the track in the mix, in decibels, where 0 is the loudest possible sound. The recorded track is measured and then changed to it, so
    /// the instrument and the notes do not matter.
    /// </summary>
    public float Loud { get; set; } = -24;
    public float Pan { get; set; }

    /// <summary>How much echo the track gets, from 0 to 1.</summary>
    public float Room { get; set; } = 0.2f;

    /// <summary>The note around which chords and their notes are played.</summary>
    public string Around { get; set; } = "c4";

    /// <summary>Seconds between the notes of a chord.</summary>
    public float Strum { get; set; }

    /// <summary>A frequency in hertz. Lower sounds are cut off, so that the low sounds of other tracks stay clear.</summary>
    public float Above { get; set; } = 30;
}

/// <summary>A section of a tune. It has a line of bars for each track, by the track's name. The lines "chords" and "dynamics" are for all tracks.</summary>
sealed class Section(string name)
{
    public string Name => name;
    public Dictionary<string, List<Bar>> Lines { get; init; } = [];
    public int Bars => Lines.Values.Max(l => l.Count);
}

/// <summary>The words of a bar. Each has its place and its length, as parts of the bar.</summary>
sealed record Bar(IReadOnlyList<Step> Steps);
readonly record struct Step(string Word, double At, double Length);

/// <summary>A tune or a sound effect, as its author wrote it.</summary>
sealed class Score
{
    /// <summary>Beats per minute.</summary>
    public float Tempo { get; set; } = 120;
    /// <summary>Beats in each bar.</summary>
    public int Beats { get; set; } = 4;

    /// <summary>Where the second half of each beat begins: 0.5 is straight, and 0.67 is full swing.</summary>
    public float Swing { get; set; } = 0.5f;

    /// <summary>The loudness of the whole sound, in decibels, where 0 is the loudest possible sound.</summary>
    public float Loud { get; set; } = -18;

    /// <summary>Seconds until the echo has died away.</summary>
    public float Room { get; set; } = 1.8f;

    public List<Track> Tracks { get; } = [];
    public Dictionary<string, Section> Sections { get; } = [];

    /// <summary>The names of the sections, in the order in which they are played.</summary>
    public List<string> Form { get; } = [];

    /// <summary>The index in <see cref="Form"/> from which the tune repeats for ever; null if it does not repeat.</summary>
    public int? LoopFrom { get; set; }
}
