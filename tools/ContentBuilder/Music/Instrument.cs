namespace Quorlane.ContentBuilder.Music;

enum Wave { Sine, Triangle, Saw, Square, Noise, String }

/// <summary>A filter at a frequency. Its resonance is 0.7 when flat.</summary>
readonly record struct Filter(float Hz, float Resonance = 0.7f);

/// <summary>Something that begins aside by an amount and is right after some seconds.</summary>
readonly record struct Approach(float Amount, float Seconds);

/// <summary>A second sine that bends the first: the more, the brighter. Its depth falls from the first value to the last.</summary>
readonly record struct Bending(float Ratio, float Depth, float Seconds = 1, float Rest = 0);

/// <summary>A slow wave on pitch (in cents) or loudness (0 to 1) that sets in after a while.</summary>
readonly record struct Shaking(float Hz, float Depth, float Delay = 0);

/// <summary>Several players who are never quite in tune, and sit side by side.</summary>
readonly record struct Players(float Count, float Cents = 8);

/// <summary>One of the sources that sound together when a note is played.</summary>
sealed class Layer
{
    public Wave Wave { get; init; }

    /// <summary>Its place in the instrument.</summary>
    public int Number { get; init; }

    /// <summary>Times the note's pitch.</summary>
    public float Ratio { get; init; } = 1;

    /// <summary>A pitch of its own, whatever the note.</summary>
    public float? Hz { get; set; }
    public float Level { get; set; } = 1;

    /// <summary>How much harder playing raises this layer: 0 not at all, 1 as the note itself, more for what only a strong stroke brings out.</summary>
    public float Touch { get; set; } = 1;

    public float Attack { get; set; } = 0.002f;

    /// <summary>Seconds until it has died away, for a note in the middle; higher notes take less.</summary>
    public float Decay { get; set; }

    /// <summary>What stays after the decay while the note is held.</summary>
    public float? Sustain { get; set; }

    /// <summary>Seconds until it has died away after the note. Without it a sound that decays rings on.</summary>
    public float? Release { get; set; }

    public Filter? Low { get; set; }
    public Filter? High { get; set; }
    public Filter? Band { get; set; }

    /// <summary>How far the filters go along with the note's pitch, from 0 to 1.</summary>
    public float Follow { get; set; } = 0.5f;

    /// <summary>Octaves by which the filters begin higher.</summary>
    public Approach Open { get; set; }
    public Bending? Fm { get; set; }

    /// <summary>Semitones by which the pitch begins higher.</summary>
    public Approach Fall { get; set; }
    public Players Players { get; set; } = new(1);

    /// <summary>How quickly a string loses its sharpness, from 0 to 1.</summary>
    public float Dull { get; set; } = 0.5f;
}

/// <summary>What a track is played on.</summary>
sealed class Instrument
{
    public List<Layer> Layers { get; } = [];
    public Shaking Vibrato { get; set; }
    public Shaking Tremolo { get; set; }

    /// <summary>Widens the sound with slightly moving copies, from 0 to 1.</summary>
    public float Chorus { get; set; }

    /// <summary>Each line is a layer that begins with its wave and, if wished, its ratio; or settings of the whole instrument.</summary>
    public static Instrument Read(string text)
    {
        var instrument = new Instrument();
        foreach (var (words, _) in Lines.Of(text))
        {
            if (!Enum.TryParse<Wave>(words[0], true, out var wave)) { Settings.Read(instrument, words); continue; }
            bool ratio = words.Length > 1 && char.IsDigit(words[1][0]);
            var layer = new Layer { Wave = wave, Number = instrument.Layers.Count, Ratio = ratio ? Settings.Number(words[1]) : 1 };
            Settings.Read(layer, words.AsSpan(ratio ? 2 : 1));
            instrument.Layers.Add(layer);
        }
        return instrument;
    }
}

/// <summary>The lines of a text that say something, as words. "#" begins a remark when it stands alone.</summary>
static class Lines
{
    public static IEnumerable<(string[] Words, int Number)> Of(string text)
    {
        int number = 0;
        foreach (string line in text.Split('\n'))
        {
            number++;
            var words = line.Split([' ', '\t', '\r'], StringSplitOptions.RemoveEmptyEntries);
            int end = Array.IndexOf(words, "#");
            if (end >= 0) words = words[..end];
            if (words.Length > 0) yield return (words, number);
        }
    }
}
