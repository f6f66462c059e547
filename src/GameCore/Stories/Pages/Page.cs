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
    /// <summary>
    /// The Lua calls that load pictures and sounds before the scene begins, without duplicates and in their order. The values of the dictionary have no
    /// meaning.
    /// </summary>
    readonly OrderedDictionary<string, bool> loads = [];

    /// <summary>The number of text windows, pictures and films that the player passes with a tap.</summary>
    int tapCount;
    string place = "", speaker = "";

    Page(string name, string text)
    {
        this.name = name;
        lines = [.. Parse(text)];
        foreach (var line in lines) AddLine(line);
        AddSceneTitles();
        // The game expects the number of taps without the first window, if only a voice without a picture speaks there.
        string? firstSpeaker = lines.FirstOrDefault(line => line.Who != "")?.Who;
        if (firstSpeaker != null && firstSpeaker != Narrator && FindActor(firstSpeaker)?.Look == "") tapCount--;
    }

    /// <summary>Turns the text of a page into a script.</summary>
    /// <exception cref="FormatException">The page has mistakes. The message lists them all, with their lines.</exception>
    public static Script Read(string name, string text)
    {
        var page = new Page(name, text);
        if (page.mistakes.Count > 0) throw new FormatException(string.Join("; ", page.mistakes));
        return new(name, page.Source, [new(name, Curtain.Black)], [.. page.texts]);
    }

    string Source => $"""
        require("inc_all")

        function {name}_init()
          {string.Join("\n  ", loads.Keys)}
          PreparePage({tapCount})
        end

        function {name}_start()
          {string.Join("\n  ", steps)}
          ClosePage()
        end
        """;

    /// <summary>Returns the lines of a page. Leaves out empty lines and comments, which begin with "#".</summary>
    IEnumerable<Line> Parse(string text)
    {
        int lineNumber = 0;
        foreach (string line in text.Split('\n').Select(line => line.Trim()))
        {
            lineNumber++;
            if (line == "" || line.StartsWith('#')) continue;
            var match = Form.Match(line);
            if (!match.Success)
            {
                mistakes.Add($"line {lineNumber}: write a speaker, a full-width space and the text, or 〔directions〕");
                continue;
            }
            string[] directions = PartOf(match, "directions").Split(Blank, StringSplitOptions.RemoveEmptyEntries);
            yield return new(lineNumber, PartOf(match, "who"), PartOf(match, "face"), PartOf(match, "words"), directions);
        }
    }

    static string PartOf(Match match, string part) => match.Groups[part].Value.Trim();

    /// <summary>Adds the Lua code for a line of the page.</summary>
    void AddLine(Line line)
    {
        bool isFirst = line == lines[0];
        bool hasSpeaker = line.Who != "";
        if (hasSpeaker) AddSpeech(line);
        else if (!isFirst) steps.Add("Wait(ScriptBind_Window():KeyWait_())");
        foreach (string direction in line.Directions) AddDirection(line, direction);
        if (!isFirst) return;
        // The directions of the first line set the place of the scene, so open the curtain after them. If the line also has words, open the curtain first.
        steps.Insert(hasSpeaker ? 0 : steps.Count, "OpenPage()");
    }

    /// <summary>Adds the Lua code that shows the words of a line in a text window.</summary>
    void AddSpeech(Line line)
    {
        string[] rows = line.Words.Split(LineBreak);
        if (rows.Length > LinesInWindow || rows.Any(IsTooLong))
            NoteMistake(line, $"the text is too long for a window, which has {LinesInWindow} lines of {LettersInLine} letters");
        tapCount++;
        string textId = AddText(string.Join('\n', rows));
        // Each Lua call ends with the id of the text. Repeat the words in a Lua comment, so that the script can be read.
        string endOfCall = $"{textId}) -- {line.Words}";
        if (line.Who == Narrator) steps.Add($"Tell({endOfCall}");
        else AddActorSpeech(line, endOfCall);
    }

    /// <summary>Returns whether a row of text is too long for the window if the player has the longest possible name.</summary>
    static bool IsTooLong(string row) => row.Replace(PlayerName, new string(Blank, LettersInName)).Length > LettersInLine;

    /// <param name="endOfCall">The end of the Lua call: the id of the text, the closing bracket and a comment.</param>
    void AddActorSpeech(Line line, string endOfCall)
    {
        var actor = FindActor(line.Who);
        bool hasPictures = actor != null && actor.Look != "";
        speaker = hasPictures ? actor!.Symbol : "";
        if (actor == null)
        {
            NoteMistake(line, $"the table \"actors\" has no \"{line.Who}\"");
            return;
        }
        if (line.Face != "" && !actor.Faces.Contains(line.Face))
        {
            NoteMistake(line, $"{line.Who} has no face \"{line.Face}\"; there are: {string.Join(' ', actor.Faces)}");
            return;
        }
        AddLoad($"ScriptBind_CharaSystem():Load(SymActor(\"{actor.Symbol}\"), \"{line.Face}\")");
        string? sound = actor.FindVoice(line.Face, tapCount);
        string voice = sound == null ? "nil" : $"\"{sound}\"";
        // An actor without pictures is only heard.
        if (hasPictures) steps.Add($"Say(\"{actor.Symbol}\", {voice}, \"{line.Face}\", {endOfCall}");
        else steps.Add($"Hear(\"{actor.Symbol}\", {voice}, {endOfCall}");
    }

    /// <summary>
    /// Returns the actor with this name; null if there is none. If several actors share the name, the page decides: if it gives the name a face anywhere, it
    /// means an actor with pictures, otherwise one that is only a voice.
    /// </summary>
    Actor? FindActor(string name)
    {
        bool hasFace = lines.Any(line => line.Who == name && line.Face != "");
        var namesakes = Array.FindAll(Actor.All, actor => actor.IsCalled(name));
        return Array.Find(namesakes, actor => actor.Look != "" == hasFace) ?? namesakes.FirstOrDefault();
    }

    /// <summary>
    /// Adds the title, the subtitle and the time of the scene for the catalogue of stories. If the page gives no subtitle, it consists of the names of the
    /// visible actors.
    /// </summary>
    void AddSceneTitles()
    {
        const string TitleHeading = "題", TimeHeading = "時計";
        // The heading contains the title and, after a bar, perhaps a subtitle.
        string[] titles = FindHeading(TitleHeading)?.Split('｜') ?? [name];
        var visibleActors = lines.Select(line => line.Who).Distinct().Where(IsSeen);
        string subtitle = titles.Length > 1 ? titles[1] : string.Join('、', visibleActors.Take(MaxNamed));
        texts.Add(($"{name}_TITLE", titles[0]));
        texts.Add(($"{name}_SUBTITLE", subtitle));
        if (FindHeading(TimeHeading) is { } time) texts.Add(($"{name}_TIME", time));

        bool IsSeen(string who) => who.Any(char.IsLetter) && FindActor(who) is { Look: not "" };
    }

    /// <summary>Returns the words that follow a keyword in the directions of the first line; null if the keyword is not there.</summary>
    string? FindHeading(string keyword)
    {
        string start = keyword + " ";
        string? direction = lines.FirstOrDefault()?.Directions.FirstOrDefault(direction => direction.StartsWith(start, StringComparison.Ordinal));
        return direction?[start.Length..].Split(Remark)[0];
    }

    /// <summary>Adds the Lua code for a written direction. Words after a full stop are remarks for readers of the page, and are ignored.</summary>
    void AddDirection(Line line, string writtenDirection)
    {
        string words = writtenDirection.Split(Remark)[0];
        foreach (var direction in Direction.All)
        {
            if (direction.Read(words) is not { } things) continue;
            if (direction.IsEntry) tapCount++;
            string code = InsertThings(direction.Does, things);
            if (code.Contains("$WHO") && speaker == "") NoteMistake(line, $"\"{words}\" needs a speaker with a picture");
            if (code.Contains("$PLACE") && place == "") NoteMistake(line, $"\"{words}\" needs a direction before it that names a place");
            steps.Add(code.Replace("$WHO", $"\"{speaker}\"").Replace("$PLACE", $"\"{place}\""));
            return;
        }
        NoteMistake(line, $"no row of the table \"directions\" matches \"{words}\"");
    }

    /// <summary>Replaces $1, $2 and so on in Lua code by the things that a direction names. Also adds the calls that load these things.</summary>
    string InsertThings(string code, (string Kind, string Symbol)[] things)
    {
        for (int i = 0; i < things.Length; i++)
        {
            var (kind, symbol) = things[i];
            string value = kind switch { Thing.Words => AddText(symbol), Thing.Number => symbol, _ => $"\"{symbol}\"" };
            string loadFormat = Thing.All[kind].Load;
            if (loadFormat != "") AddLoad(string.Format(null, loadFormat, value));
            if (kind == Thing.Place) place = symbol;
            // In the code, $1 stands for the first thing, $2 for the second one, and so on.
            code = code.Replace($"${i + 1}", value);
        }
        return code;
    }

    void AddLoad(string luaCall) => loads.TryAdd(luaCall, true);

    /// <summary>Adds a text of the scene.</summary>
    /// <returns>The id by which the script refers to the text.</returns>
    string AddText(string words)
    {
        string textName = $"{name}_{texts.Count + 1:00}";
        texts.Add((textName, words));
        return $"{SymbolHash.Of(textName)}";
    }

    void NoteMistake(Line line, string mistake) => mistakes.Add($"line {line.Number}: {mistake}");

    [GeneratedRegex("^(?:(?<who>[^　〔]+)　+(?:(?<face>[A-Za-z]+)　+)?(?<words>[^〔]+))?(?:〔(?<directions>[^〕]+)〕)?$")]
    private static partial Regex Form { get; }
}
