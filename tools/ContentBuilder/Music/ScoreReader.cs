namespace Quorlane.ContentBuilder.Music;

/// <summary>
/// Reads a score, such as this one:
/// <code>
/// tempo 96  swing 0.6
/// track melody flute  loud -20  room 0.3
/// section verse
///   chords | Dm7 - | G7 C |
///   melody | d5 f a - | [g f] e c - |
/// form start [ verse chorus ]
/// </code>
/// The words of a bar divide its time into equal parts, and words in brackets divide the part of a single word. "-" holds the note before it, "." is
/// silence, and "%" repeats the bar before. A line that is shorter than its section begins again. In the form, brackets enclose what repeats for ever.
/// </summary>
sealed class ScoreReader
{
    /// <summary>
    /// Each beat has this many places for words. The words of a bar must share all of its places evenly. Otherwise the author has probably miscounted.
    /// </summary>
    const int MaxWordsPerBeat = 24;

    readonly Score score = new();
    Section? section;
    List<Bar>? line;

    public static Score Read(string text)
    {
        var reader = new ScoreReader();
        foreach (var (words, number) in Lines.Of(WithSpacesAroundSigns(text)))
        {
            try { reader.Read(words); }
            catch (WritingError error) { throw new WritingError($"line {number}: {error.Message}"); }
        }
        if (reader.score.Form.Count == 0) reader.score.Form.AddRange(reader.score.Sections.Keys);
        bool hasEmptySection = reader.score.Sections.Values.Any(section => section.Lines.Count == 0);
        if (reader.score.Form.Count == 0 || hasEmptySection) throw new WritingError("The score needs at least one section, and bars in each.");
        return reader.score;
    }

    static string WithSpacesAroundSigns(string text) => text.Replace("|", " | ").Replace("[", " [ ").Replace("]", " ] ");

    void Read(string[] words)
    {
        if (words[0] == "track") AddTrack(words);
        else if (words[0] == "section") AddSection(words);
        else if (words[0] == "form") ReadForm(words);
        else if (words.Contains("|")) AddBars(words);
        else Settings.Read(score, words);
    }

    void AddTrack(string[] words)
    {
        if (words.Length < 3) throw new WritingError("A track needs a name and an instrument.");
        var track = new Track(words[1], words[2]);
        Settings.Read(track, words.AsSpan(3));
        score.Tracks.Add(track);
    }

    void AddSection(string[] words)
    {
        if (words is not ([_, _] or [_, _, "like", _])) throw new WritingError("Write \"section NAME\" or \"section NAME like OTHER\".");
        section = score.Sections[words[1]] = new(words[1]) { Lines = words.Length == 4 ? new(FindSection(words[3]).Lines) : [] };
    }

    void ReadForm(string[] words)
    {
        foreach (string word in words.Skip(1))
        {
            if (word == "[") score.LoopFrom = score.Form.Count;
            else if (word != "]") score.Form.Add(FindSection(word).Name);
        }
        if (score.LoopFrom != null && words[^1] != "]") throw new WritingError("The part that repeats for ever must end with \"]\", and no section may follow it.");
    }

    Section FindSection(string name) => score.Sections.GetValueOrDefault(name) ?? throw new WritingError($"There is no section \"{name}\" so far.");

    void AddBars(string[] words)
    {
        if (section == null) throw new WritingError("Bars belong into a section.");
        // Bars without the name of a track continue the line above.
        if (words[0] != "|")
        {
            string name = words[0];
            bool isForAllTracks = name is "chords" or "dynamics";
            if (!isForAllTracks && score.Tracks.All(track => track.Name != name)) throw new WritingError($"There is no track \"{name}\".");
            line = [];
            section.Lines[name] = line;
            words = words[1..];
        }
        if (line == null || words[0] != "|" || words[^1] != "|") throw new WritingError("Bars stand between \"|\".");
        for (int from = 1, end; from < words.Length; from = end + 1)
        {
            end = Array.IndexOf(words, "|", from);
            bool repeatsLastBar = words[from..end] is ["%"];
            if (repeatsLastBar) line.Add(line.LastOrDefault() ?? throw new WritingError("There is no bar before \"%\"."));
            else line.Add(ReadBar(words[from..end]));
        }
    }

    Bar ReadBar(ReadOnlySpan<string> words)
    {
        var steps = new List<Step>();
        DivideTime(words, 0, 1, steps);
        return new(steps);
    }

    /// <summary>Gives each word an equal part of a time. Words in brackets divide the part of a single word in the same way.</summary>
    void DivideTime(ReadOnlySpan<string> words, double at, double length, List<Step> steps)
    {
        int count = CountParts(words);
        if (count == 0 || score.Beats * MaxWordsPerBeat % count != 0) throw new WritingError($"{count} words cannot share \"{string.Join(' ', words!)}\" evenly.");
        for (int i = 0, part = 0; i < words.Length; i++, part++)
        {
            double start = at + length * part / count;
            if (words[i] != "[")
            {
                steps.Add(new(words[i], start, length / count));
                continue;
            }
            int end = FindClosingBracket(words, i);
            DivideTime(words[(i + 1)..end], start, length / count, steps);
            i = end;
        }
    }

    /// <summary>Returns the number of words, where everything in a pair of brackets counts as a single word.</summary>
    static int CountParts(ReadOnlySpan<string> words)
    {
        int count = 0, depth = 0;
        foreach (string word in words)
        {
            if (word == "]") depth--;
            if (depth == 0 && word != "]") count++;
            if (word == "[") depth++;
        }
        return depth == 0 ? count : throw new WritingError("A bracket is missing.");
    }

    static int FindClosingBracket(ReadOnlySpan<string> words, int openingBracket)
    {
        int at = openingBracket, depth = 1;
        while (depth > 0)
        {
            at++;
            if (words[at] == "[") depth++;
            if (words[at] == "]") depth--;
        }
        return at;
    }
}
