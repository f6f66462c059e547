namespace Quorlane.ContentBuilder.Music;

/// <summary>Reads the pitches of notes from their names. Pitches are counted in semitones, and a4 is 69.</summary>
static class Pitches
{
    /// <summary>Returns the pitch of a note such as "f#4". If the octave is missing, as in "f#", the note is the one nearest to the note before.</summary>
    public static int Read(string word, int? before)
    {
        int tone = word.Length > 0 ? "c-d-ef-g-a-b".IndexOf(word[0]) : -1;
        if (tone < 0 || word[0] == '-') throw new WritingError($"\"{word}\" is not a note.");
        bool hasAccidental = word.Length > 1 && word[1] is '#' or 'b';
        if (hasAccidental) tone += word[1] == '#' ? 1 : -1;
        string octave = word[(hasAccidental ? 2 : 1)..];
        if (octave != "") return int.TryParse(octave, out int number) ? tone + 12 * (number + 1) : throw new WritingError($"\"{word}\" is not a note.");
        if (before is not { } last) throw new WritingError($"\"{word}\" is the first note of its line and needs its octave.");
        return last + 6 - Wrap(last + 6 - tone);
    }

    /// <summary>Returns the remainder of a division by an octave, from 0 to 11, also for negative numbers.</summary>
    public static int Wrap(int semitones) => (semitones % 12 + 12) % 12;
}

/// <summary>A chord, read from its usual name, such as "Dm7", "F/A" or "Bbmaj9".</summary>
sealed class Chord
{
    static readonly Dictionary<string, int[]> kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["5"] = [0, 7], ["dim"] = [0, 3, 6], ["aug"] = [0, 4, 8], ["sus4"] = [0, 5, 7], ["sus2"] = [0, 2, 7],
        ["6"] = [0, 4, 7, 9], ["m6"] = [0, 3, 7, 9], ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10], ["maj7"] = [0, 4, 7, 11], ["mmaj7"] = [0, 3, 7, 11],
        ["7sus4"] = [0, 5, 7, 10], ["m7b5"] = [0, 3, 6, 10], ["dim7"] = [0, 3, 6, 9], ["add9"] = [0, 4, 7, 14], ["madd9"] = [0, 3, 7, 14],
        ["9"] = [0, 4, 7, 10, 14], ["m9"] = [0, 3, 7, 10, 14], ["maj9"] = [0, 4, 7, 11, 14], ["7b9"] = [0, 4, 7, 10, 13], ["69"] = [0, 4, 7, 9, 14],
        ["9sus4"] = [0, 5, 7, 10, 14], ["13"] = [0, 4, 10, 14, 21], ["maj7#11"] = [0, 4, 7, 11, 18], ["7alt"] = [0, 4, 10, 13, 20],
    };

    readonly int[] semitones;

    public Chord(string name)
    {
        bool hasAccidental = name.Length > 1 && name[1] is '#' or 'b';
        int rootLength = hasAccidental ? 2 : 1;
        int slash = name.IndexOf('/');
        int end = slash >= 0 ? slash : name.Length;
        Root = Pitches.Wrap(Pitches.Read(name[..rootLength].ToLowerInvariant(), 60));
        Bass = slash >= 0 ? Pitches.Wrap(Pitches.Read(name[(slash + 1)..].ToLowerInvariant(), 60)) : Root;
        semitones = kinds.GetValueOrDefault(name[rootLength..end]) ?? throw new WritingError($"\"{name}\" is not a known chord.");
    }

    public int Root { get; }
    public int Bass { get; }

    /// <summary>
    /// Returns the pitch of one note of the chord. Musicians count these notes from the root: 3 is the third, 8 the octave, and 10 the third above the
    /// octave. 0 is the bass note.
    /// </summary>
    public int PitchOfStep(int number, int around)
    {
        int root = Nearest(Root, around);
        if (number == 0) return Nearest(Bass, around);
        int octave = (number - 1) / 7 * 12;
        return root + octave + ((number - 1) % 7) switch
        {
            0 => 0,
            1 => 2,
            2 => FirstNoteIn(3, 4, 2, 5) ?? 4,
            3 => FirstNoteIn(5, 6) ?? 5,
            4 => FirstNoteIn(7, 6, 8) ?? 7,
            5 => FirstNoteIn(9, 8) ?? 9,
            // If the chord has no seventh, use its sixth or its octave.
            _ => FirstNoteIn(10, 11) ?? (semitones.Contains(9) ? 9 : 12),
        };
    }

    /// <summary>Returns the notes of the chord near a pitch, in the octaves that move least from the notes of the chord before.</summary>
    public int[] NotesNear(int around, int[]? before)
    {
        // Leave out the fifth if the chord has more notes than a hand can play.
        var tones = semitones.Length > 4 ? semitones.Where(s => s != 7).ToArray() : semitones;
        int[] best = [];
        double lowestCost = double.MaxValue;
        for (int lowest = around - 10; lowest <= around; lowest++)
        {
            int[] notes = [.. tones.Select(s => lowest + Pitches.Wrap(Root + s - lowest)).Order()];
            double distance = Math.Abs(notes.Average() - around);
            double cost = before == null ? distance : notes.Sum(n => before.Min(b => Math.Abs(n - b))) + distance * 0.6;
            bool hasNeighbors = notes.Zip(notes.Skip(1)).Any(pair => pair.Second - pair.First < 2);
            if (hasNeighbors) cost += 3;
            if (cost < lowestCost)
            {
                lowestCost = cost;
                best = notes;
            }
        }
        return best;
    }

    static int Nearest(int tone, int around) => around + 6 - Pitches.Wrap(around + 6 - tone);

    int? FirstNoteIn(params int[] wanted)
    {
        foreach (int candidate in wanted)
            if (semitones.Any(s => s % 12 == candidate)) return candidate;
        return null;
    }
}
