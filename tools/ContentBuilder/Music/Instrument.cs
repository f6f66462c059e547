namespace Quorlane.ContentBuilder.Music;

enum Wave { Sine, Triangle, Saw, Square, Noise, String }

/// <summary>A filter and its frequency in hertz. With a resonance of 0.7, it emphasises no frequency.</summary>
readonly record struct Filter(float Hz, float Resonance = 0.7f);

/// <summary>
/// A value that is wrong by an amount at first, and then approaches the right one. After the given seconds, about a third of the difference is left.
/// </summary>
readonly record struct Approach(float Amount, float Seconds);

/// <summary>
/// A sine wave that changes the frequency of the layer's own wave. The greater its depth, the brighter the sound. The depth falls from "Depth" to "Rest".
/// </summary>
readonly record struct Bending(float Ratio, float Depth, float Seconds = 1, float Rest = 0);

/// <summary>A slow wave that changes the pitch (in cents) or the loudness (from 0 to 1). It begins after a delay, in seconds.</summary>
readonly record struct Shaking(float Hz, float Depth, float Delay = 0);

/// <summary>Several players of the same instrument, who sit side by side and are slightly out of tune.</summary>
readonly record struct Players(float Count, float Cents = 8);

/// <summary>One of the sounds that an instrument consists of. All of its layers sound together when a note is played.</summary>
sealed class Layer
{
    public Wave Wave { get; init; }

    /// <summary>The index of the layer in its instrument.</summary>
    public int Number { get; init; }

    /// <summary>The frequency of the layer, as a multiple of the note's frequency.</summary>
    public float Ratio { get; init; } = 1;

    /// <summary>A fixed frequency for all notes, in hertz; null if the frequency follows the note.</summary>
    public float? Hz { get; set; }
    public float Level { get; set; } = 1;

    /// <summary>
    /// How much louder a hard stroke makes the layer: 0 for not at all, 1 for as much as the whole note, and more for sounds that only a hard stroke brings
    /// out.
    /// </summary>
    public float Touch { get; set; } = 1;

    public float Attack { get; set; } = 0.002f;

    /// <summary>
    /// Seconds until the sound has died away or fallen to the loudness in <see cref="Sustain"/>, for a note of medium pitch; 0 if it stays equally loud. Higher
    /// notes take less time.
    /// </summary>
    public float Decay { get; set; }

    /// <summary>The loudness that remains after the decay while the note is held, from 0 to 1.</summary>
    public float? Sustain { get; set; }

    /// <summary>
    /// Seconds until the sound has died away after the end of the note. If it is null, a sound that dies away by itself continues to ring, and others take 0.1
    /// seconds.
    /// </summary>
    public float? Release { get; set; }

    public Filter? Low { get; set; }
    public Filter? High { get; set; }
    public Filter? Band { get; set; }

    /// <summary>How far the frequencies of the filters follow the pitch of the note, from 0 to 1.</summary>
    public float Follow { get; set; } = 0.5f;

    /// <summary>How many octaves higher the filters are at the beginning of a note.</summary>
    public Approach Open { get; set; }
    public Bending? Fm { get; set; }

    /// <summary>How many semitones higher the pitch is at the beginning of a note.</summary>
    public Approach Fall { get; set; }
    public Players Players { get; set; } = new(1);

    /// <summary>How quickly a plucked string loses its high overtones, from 0 to 1.</summary>
    public float Dull { get; set; } = 0.5f;
}

/// <summary>An instrument on which tracks are played.</summary>
sealed class Instrument
{
    public List<Layer> Layers { get; } = [];
    public Shaking Vibrato { get; set; }
    public Shaking Tremolo { get; set; }

    /// <summary>How much slightly delayed copies widen the sound, from 0 to 1.</summary>
    public float Chorus { get; set; }

    /// <summary>
    /// Reads an instrument from its file. Each line describes a layer, beginning with its wave and perhaps its ratio, or has settings of the whole
    /// instrument.
    /// </summary>
    public static Instrument Read(string text)
    {
        var instrument = new Instrument();
        foreach (var (words, _) in Lines.Of(text))
        {
            if (!Enum.TryParse<Wave>(words[0], true, out var wave))
            {
                Settings.Read(instrument, words);
                continue;
            }
            bool hasRatio = words.Length > 1 && char.IsDigit(words[1][0]);
            var layer = new Layer { Wave = wave, Number = instrument.Layers.Count, Ratio = hasRatio ? Settings.Number(words[1]) : 1 };
            Settings.Read(layer, words.AsSpan(hasRatio ? 2 : 1));
            instrument.Layers.Add(layer);
        }
        return instrument;
    }
}

/// <summary>Splits a text into lines of words. Leaves out empty lines and comments. A comment begins with a "#" between spaces.</summary>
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
