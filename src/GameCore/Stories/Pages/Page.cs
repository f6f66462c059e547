using System.Text.RegularExpressions;

namespace Quorlane.GameCore.Stories;

/// <summary>
/// Turns a story page into a Lua script. In a page, each line stands for one text window, with the speaker, the face, the words and the directions.
/// </summary>
sealed partial class Page
{
    /// <summary>One line of a page.</summary>
    /// <param name="Who">The speaker; empty if the line has only directions.</param>
    sealed record Line(int Number, string Who, string Face, string Words, string[] Directions);

    const string Narrator = "語り", PlayerName = "{playerName}";
    const char Blank = '　', LineBreak = '／', Remark = '。';
    const int LinesInWindow = 3, LettersInLine = 18, LettersInName = 10, MaxNamed = 4;

    readonly string name;
    readonly Line[] lines;
    readonly List<string> mistakes = [], steps = [];
    readonly List<(string Name, string Text)> texts = [];
    /// <summary>The Lua calls that load pictures and sounds before the scene begins. An ordered set: the values have no meaning.</summary>
    readonly OrderedDictionary<string, bool> loads = [];

    /// <summary>The number of windows and pictures that the player passes with a tap.</summary>
    int entries;
    string place = "", speaker = "";

    Page(string name, string text)
    {
        this.name = name;
        lines = [.. Parse(text)];
        foreach (var line in lines) Write(line);
        NameScene();
        // The game does not count the first window if only a voice without a picture speaks there.
        if (lines.FirstOrDefault(line => line.Who != "") is { } first && first.Who != Narrator && FindActor(first.Who)?.Look == "") entries--;
    }

    /// <summary>Turns the text of a page into a script.</summary>
    /// <exception cref="FormatException">The page has mistakes. The message lists them all, with their lines.</exception>
    public static Script Read(string name, string text)
    {
        var page = new Page(name, text);
        return page.mistakes.Count == 0 ? new(name, page.Source, [new(name, Curtain.Black)], [.. page.texts]) : throw new FormatException(string.Join("; ", page.mistakes));
    }

    string Source => $"""
        require("inc_all")

        function {name}_init()
          {string.Join("\n  ", loads.Keys)}
          PreparePage({entries})
        end

        function {name}_start()
          {string.Join("\n  ", steps)}
          ClosePage()
        end
        """;

    IEnumerable<Line> Parse(string text)
    {
        int number = 0;
        foreach (string written in text.Split('\n').Select(line => line.Trim()))
        {
            number++;
            if (written is "" or ['#', ..]) continue;
            var parts = Form.Match(written);
            if (parts.Success) yield return new(number, Part("who"), Part("face"), Part("words"), Part("directions").Split(Blank, StringSplitOptions.RemoveEmptyEntries));
            else mistakes.Add($"line {number}: write a speaker, a full-width space and the text, or 〔directions〕");

            string Part(string part) => parts.Groups[part].Value.Trim();
        }
    }

    void Write(Line line)
    {
        if (line.Who != "") Speak(line);
        else if (line != lines[0]) steps.Add("Wait(ScriptBind_Window():KeyWait_())");
        foreach (string direction in line.Directions) Direct(line, direction);
        // The directions of the first line set the place of the scene, so open the curtain after them.
        if (line == lines[0]) steps.Insert(line.Who == "" ? steps.Count : 0, "OpenPage()");
    }

    void Speak(Line line)
    {
        string[] rows = line.Words.Split(LineBreak);
        if (rows.Length > LinesInWindow || rows.Any(row => row.Replace(PlayerName, new string(Blank, LettersInName)).Length > LettersInLine))
            Refuse(line, $"the text is too long for a window, which has {LinesInWindow} lines of {LettersInLine} letters");
        entries++;
        string words = $"{Tell(string.Join('\n', rows))}) -- {line.Words}";
        if (line.Who == Narrator)
        {
            steps.Add($"Tell({words}");
            return;
        }
        var actor = FindActor(line.Who);
        if (actor == null) Refuse(line, $"the table \"actors\" has no \"{line.Who}\"");
        else if (line.Face != "" && !actor.Faces.Contains(line.Face)) Refuse(line, $"{line.Who} has no face \"{line.Face}\"; there are: {string.Join(' ', actor.Faces)}");
        else
        {
            loads.TryAdd($"ScriptBind_CharaSystem():Load(SymActor(\"{actor.Symbol}\"), \"{line.Face}\")", true);
            string voice = actor.FindVoice(line.Face, entries) is { } sound ? $"\"{sound}\"" : "nil";
            steps.Add(actor.Look == "" ? $"Hear(\"{actor.Symbol}\", {voice}, {words}" : $"Say(\"{actor.Symbol}\", {voice}, \"{line.Face}\", {words}");
        }
        speaker = actor is { Look: not "" } ? actor.Symbol : "";
    }

    /// <summary>
    /// Returns the actor with this name; null if there is none. If several actors share the name, the page decides: if it gives the name a face anywhere, it
    /// means an actor with pictures, otherwise one that is only a voice.
    /// </summary>
    Actor? FindActor(string name)
    {
        bool hasFace = lines.Any(line => line.Who == name && line.Face != "");
        var called = Array.FindAll(Actor.All, actor => actor.IsCalled(name));
        return Array.Find(called, actor => actor.Look != "" == hasFace) ?? called.FirstOrDefault();
    }

    /// <summary>
    /// Adds the title, the subtitle and the time of the scene for the catalogue of stories. Without a heading in the page, the subtitle lists the actors that
    /// can be seen.
    /// </summary>
    void NameScene()
    {
        string[] heading = Headed("題")?.Split('｜') ?? [name];
        texts.Add(($"{name}_TITLE", heading[0]));
        texts.Add(($"{name}_SUBTITLE", heading.ElementAtOrDefault(1) ?? string.Join('、', lines.Select(line => line.Who).Distinct().Where(IsSeen).Take(MaxNamed))));
        if (Headed("時計") is { } time) texts.Add(($"{name}_TIME", time));

        string? Headed(string what) => lines.FirstOrDefault()?.Directions
            .FirstOrDefault(direction => direction.StartsWith(what + " ", StringComparison.Ordinal))?[(what.Length + 1)..].Split(Remark)[0];
        bool IsSeen(string who) => who.Any(char.IsLetter) && FindActor(who) is { Look: not "" };
    }

    /// <summary>Adds the Lua code for a written direction. Words after a full stop are remarks for readers of the page.</summary>
    void Direct(Line line, string written)
    {
        string words = written.Split(Remark)[0];
        foreach (var direction in Direction.All)
        {
            if (direction.Read(words) is not { } things) continue;
            if (direction.IsEntry) entries++;
            string does = direction.Does;
            for (int i = 0; i < things.Length; i++)
            {
                var (kind, symbol) = things[i];
                string value = kind switch { Thing.Words => Tell(symbol), Thing.Number => symbol, _ => $"\"{symbol}\"" };
                if (Thing.All[kind].Load is not "" and var load) loads.TryAdd(string.Format(null, load, value), true);
                if (kind == Thing.Place) place = symbol;
                does = does.Replace($"${i + 1}", value);
            }
            if (does.Contains("$WHO") && speaker == "") Refuse(line, $"\"{words}\" needs a speaker with a picture");
            if (does.Contains("$PLACE") && place == "") Refuse(line, $"\"{words}\" needs a direction before it that names a place");
            steps.Add(does.Replace("$WHO", $"\"{speaker}\"").Replace("$PLACE", $"\"{place}\""));
            return;
        }
        Refuse(line, $"no row of the table \"directions\" matches \"{words}\"");
    }

    /// <summary>Adds a text of the scene.</summary>
    /// <returns>The number by which the script refers to the text.</returns>
    string Tell(string words)
    {
        texts.Add(($"{name}_{texts.Count + 1:00}", words));
        return $"{SymbolHash.Of(texts[^1].Name)}";
    }

    void Refuse(Line line, string mistake) => mistakes.Add($"line {line.Number}: {mistake}");

    [GeneratedRegex("^(?:(?<who>[^　〔]+)　+(?:(?<face>[A-Za-z]+)　+)?(?<words>[^〔]+))?(?:〔(?<directions>[^〕]+)〕)?$")]
    private static partial Regex Form { get; }
}
