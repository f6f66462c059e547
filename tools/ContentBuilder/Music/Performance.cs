using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Music;

/// <summary>A note to be played.</summary>
/// <param name="Start">When the note begins, in frames from the beginning of the tune.</param>
/// <param name="Seconds">How long the note is held.</param>
/// <param name="Pitch">The pitch in semitones; 69 is a4.</param>
/// <param name="Force">How hard the note is played, from 0 to 1.</param>
/// <param name="From">The pitch from which the note slides to its own pitch; null if it does not slide.</param>
/// <param name="Seed">The seed of the random numbers that make each note a little different.</param>
readonly record struct Note(int Start, float Seconds, float Pitch, float Force, float? From, int Seed);

/// <summary>
/// Plays the lines of a score as a person would: some beats are stronger, upward leaps and accents are louder, and no note is exactly on time.
/// </summary>
sealed class Performance
{
    static readonly string[] dynamicMarks = ["ppp", "pp", "p", "mp", "mf", "f", "ff"];

    readonly Score score;
    readonly List<(Section Section, double Start)> parts = [];

    public Performance(Score score)
    {
        this.score = score;
        double beat = 0;
        for (int i = 0; i < score.Form.Count; i++)
        {
            if (score.LoopFrom == i) LoopStart = FrameAt(beat);
            parts.Add((score.Sections[score.Form[i]], beat));
            beat += score.Sections[score.Form[i]].Bars * score.Beats;
        }
        End = FrameAt(beat);
    }

    public int LoopStart { get; }

    /// <summary>The frame at which the last bar ends. Notes may ring on after it.</summary>
    public int End { get; }

    int FrameAt(double beat) => (int)Math.Round(WithSwing(beat) * 60 / score.Tempo * SoundClip.Rate);

    double WithSwing(double beat)
    {
        double whole = Math.Floor(beat), part = beat - whole;
        return whole + (part < 0.5 ? part * 2 * score.Swing : score.Swing + (part - 0.5) * 2 * (1 - score.Swing));
    }

    public IEnumerable<Note> NotesOf(Track track)
    {
        int number = score.Tracks.IndexOf(track) * 100003;
        foreach (var (section, start) in parts)
            if (section.Lines.GetValueOrDefault(track.Name) is { Count: > 0 } line)
                foreach (var note in new LinePlayer(this, track, section, start, line).Play(number += 1009)) yield return note;
    }

    /// <summary>Plays one line of one section.</summary>
    sealed class LinePlayer(Performance performance, Track track, Section section, double start, List<Bar> line)
    {
        readonly int beats = performance.score.Beats;
        readonly int around = Pitches.Read(track.Around, null);
        int? lastPitch;
        int[]? lastChordNotes;

        public IEnumerable<Note> Play(int seed)
        {
            foreach (var (word, at, length) in ReadNotes())
            {
                var random = new Random(++seed);
                string name = word.TrimEnd('!', '?', '\'', '~', ',');
                // The signs after a note say how to play it: ! harder, ? softer, ' short, ~ with a slide from the note before, and , an octave lower.
                string signs = word[name.Length..];
                int? pitchBefore = lastPitch;
                var pitches = PitchesOf(name, at).Select(pitch => signs.Contains(',') ? pitch - 12 : pitch).ToArray();
                int leap = Math.Clamp(pitches[0] - (pitchBefore ?? pitches[0]), -7, 7);
                float force = ForceAt(at, signs) * (1 + 0.01f * leap) * (0.96f + random.NextSingle() * 0.08f);
                int from = performance.FrameAt(start + at), to = performance.FrameAt(start + at + length);
                float seconds = (float)(to - from) / SoundClip.Rate * (signs.Contains('\'') ? 0.4f : 0.97f);
                for (int i = 0; i < pitches.Length; i++)
                {
                    int delay = (int)((i * track.Strum + random.NextSingle() * 0.006f) * SoundClip.Rate);
                    yield return new(from + delay, seconds, pitches[i], Math.Clamp(force, 0.05f, 1), signs.Contains('~') ? pitchBefore : null, seed * 16 + i);
                }
            }
        }

        /// <summary>Returns the notes of the line, with their start and length in beats. Each "-" makes the note before it longer.</summary>
        List<(string Word, double At, double Length)> ReadNotes()
        {
            var notes = new List<(string Word, double At, double Length)>();
            bool isSounding = false;
            foreach (var (word, at, length) in StepsOf(line))
            {
                if (word == "-")
                {
                    if (isSounding) notes[^1] = notes[^1] with { Length = notes[^1].Length + length };
                    continue;
                }
                isSounding = word != ".";
                if (isSounding) notes.Add((word, at, length));
            }
            return notes;
        }

        IEnumerable<(string Word, double At, double Length)> StepsOf(List<Bar> bars)
        {
            for (int bar = 0; bar < section.Bars; bar++)
                foreach (var (word, at, length) in bars[bar % bars.Count].Steps) yield return (word, (bar + at) * beats, length * beats);
        }

        int[] PitchesOf(string word, double at)
        {
            try { return PitchesOfWord(word, at); }
            catch (WritingError error) { throw new WritingError($"{track.Name}, bar {(int)(at / beats) + 1} of {section.Name}: {error.Message}"); }
        }

        int[] PitchesOfWord(string word, double at)
        {
            if (word == "x") return [around];
            if (word == "*") return lastChordNotes = ChordAt(at).NotesNear(around, lastChordNotes);
            if (int.TryParse(word, out int step)) return [ChordAt(at).PitchOfStep(step, around)];
            return [.. word.Split('+').Select(name => (lastPitch = Pitches.Read(name, lastPitch)).Value)];
        }

        Chord ChordAt(double at)
        {
            var chords = section.Lines.GetValueOrDefault("chords") ?? throw new WritingError($"\"{track.Name}\" plays chords, but its section has no line \"chords\".");
            return new(StepsOf(chords).Last(s => s.Word != "-" && s.At <= at + 1e-6).Word);
        }

        float ForceAt(double at, string signs) =>
            MarkedForce(at) * WeightOfBeat(at % beats) * (signs.Contains('!') ? 1.25f : 1) * (signs.Contains('?') ? 0.6f : 1);

        /// <summary>Returns how strong a beat of the bar is. The first is the strongest, then comes the middle of the bar.</summary>
        float WeightOfBeat(double beat)
        {
            if (beat < 0.01) return 1.06f;
            bool isBetweenBeats = beat % 1 > 0.01;
            if (isBetweenBeats) return 0.92f;
            return beat == beats / 2 ? 1.02f : 0.98f;
        }

        /// <summary>
        /// Returns how hard to play at a beat, as the line "dynamics" says. Between two of its marks, the music becomes gradually louder or softer.
        /// </summary>
        float MarkedForce(double at)
        {
            if (!section.Lines.TryGetValue("dynamics", out var dynamics)) return Force("mf");
            (double At, float Force)? last = null;
            foreach (var (word, place, _) in StepsOf(dynamics))
            {
                if (word == "-") continue;
                float force = Force(word);
                if (place <= at)
                {
                    last = (place, force);
                    continue;
                }
                if (last is not { } from) return force;
                return from.Force + (force - from.Force) * (float)((at - from.At) / (place - from.At));
            }
            return last?.Force ?? Force("mf");
        }

        static float Force(string mark) => Array.IndexOf(dynamicMarks, mark) is >= 0 and var index ? 0.2f + index * 0.12f
            : throw new WritingError($"\"{mark}\" is none of {string.Join(", ", dynamicMarks)}.");
    }
}
