using System.Text.RegularExpressions;

namespace Quorlane.GameCore.Stories;

/// <summary>Turns a story page into a Lua script. Each line of a page is a text window, stage directions, or both.</summary>
sealed partial class Page
{
    /// <summary>One line of a page.</summary>
    /// <param name="Who">The speaker; empty if the line has only stage directions.</param>
    sealed record Line(int Number, string Who, string Face, string Words, string[] Directions);

    const string Narrator = "語り", PlayerName = "{playerName}";
    const char Blank = '　', LineBreak = '／', Remark = '。';
    const int LinesInWindow = 3, LettersInLine = 18, LettersInName = 10, MaxNamed = 4;

    readonly string name;
    readonly Line[] lines;
    readonly List<string> mistakes = [], steps = [];
    readonly List<(string Name, string Text)> texts = [];
    /// <summary>The Lua calls that load pictures and sounds before the scene, in their order. The values have no meaning.</summary>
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
        // When the client counts the text windows, it leaves out the first one if its speaker has no picture. So do the same here.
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
        // Fade the scene in before the first line is spoken. A first line without a speaker only sets up the scene, so fade in after it.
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
        if (line.Who == Narrator) AddSpeechStep($"Tell({textId})", line);
        else AddActorSpeech(line, textId);
    }

    /// <summary>Adds a Lua call that shows words. Repeats the words in a Lua comment, so that the script can be read.</summary>
    void AddSpeechStep(string luaCall, Line line) => steps.Add($"{luaCall} -- {line.Words}");

    /// <summary>Returns whether a row of text is too long for the window if the player has the longest possible name.</summary>
    static bool IsTooLong(string row) => row.Replace(PlayerName, new string(Blank, LettersInName)).Length > LettersInLine;

    void AddActorSpeech(Line line, string textId)
    {
        var actor = FindActor(line.Who);
        bool hasPictures = actor != null && actor.Look != "";
        // Later stage directions can move or change the picture of this speaker.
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
        AddSpeechOf(actor, line, textId);
    }

    void AddSpeechOf(Actor actor, Line line, string textId)
    {
        AddLoad($"ScriptBind_CharaSystem():Load(SymActor(\"{actor.Symbol}\"), \"{line.Face}\")");
        // Choose another sound in each text window if the actor has several for the same facial expression.
        int turn = tapCount;
        string? sound = actor.FindVoice(line.Face, turn);
        string voice = sound == null ? "nil" : $"\"{sound}\"";
        bool hasPictures = actor.Look != "";
        // The Lua function "Say" also shows the picture of the actor. "Hear" is for actors without pictures.
        if (hasPictures) AddSpeechStep($"Say(\"{actor.Symbol}\", {voice}, \"{line.Face}\", {textId})", line);
        else AddSpeechStep($"Hear(\"{actor.Symbol}\", {voice}, {textId})", line);
    }

    /// <summary>Returns the actor with this name; null if there is none. Of several, returns the one that suits the page.</summary>
    Actor? FindActor(string name)
    {
        var actorsWithName = Array.FindAll(Actor.All, actor => actor.IsCalled(name));
        // If the page names a face for this speaker, choose an actor with pictures, and otherwise one without.
        bool needsPictures = lines.Any(line => line.Who == name && line.Face != "");
        var suitableActor = Array.Find(actorsWithName, actor => actor.Look != "" == needsPictures);
        return suitableActor ?? actorsWithName.FirstOrDefault();
    }

    /// <summary>Adds the title, the subtitle and the time of the scene for the catalogue of stories.</summary>
    void AddSceneTitles()
    {
        const string TitleHeading = "題", TimeHeading = "時計";
        // The heading contains the title and, after a bar, perhaps a subtitle.
        string[] titles = FindHeading(TitleHeading)?.Split('｜') ?? [name];
        var visibleActors = lines.Select(line => line.Who).Distinct().Where(HasNameAndPicture);
        string subtitle = titles.Length > 1 ? titles[1] : string.Join('、', visibleActors.Take(MaxNamed));
        texts.Add(($"{name}_TITLE", titles[0]));
        texts.Add(($"{name}_SUBTITLE", subtitle));
        if (FindHeading(TimeHeading) is { } time) texts.Add(($"{name}_TIME", time));

        bool HasNameAndPicture(string who)
        {
            // A speaker that the player does not know yet is called "？".
            bool hasName = who.Any(char.IsLetter);
            return hasName && FindActor(who) is { } actor && actor.Look != "";
        }
    }

    /// <summary>Returns the words after a keyword in the stage directions of the first line; null if it is not there.</summary>
    string? FindHeading(string keyword)
    {
        string start = keyword + " ";
        string? direction = lines.FirstOrDefault()?.Directions.FirstOrDefault(direction => direction.StartsWith(start, StringComparison.Ordinal));
        return direction?[start.Length..].Split(Remark)[0];
    }

    /// <summary>Adds the Lua code for a stage direction. Words after a full stop are remarks for readers of the page, and are ignored.</summary>
    void AddDirection(Line line, string textWithRemark)
    {
        string words = textWithRemark.Split(Remark)[0];
        foreach (var direction in StageDirection.All)
        {
            if (direction.Read(words) is not { } arguments) continue;
            if (direction.NeedsTap) tapCount++;
            string luaCode = direction.Does;
            string code = InsertArguments(luaCode, arguments);
            if (code.Contains("$WHO") && speaker == "") NoteMistake(line, $"\"{words}\" needs a speaker with a picture");
            if (code.Contains("$PLACE") && place == "") NoteMistake(line, $"\"{words}\" needs a direction before it that names a place");
            steps.Add(code.Replace("$WHO", $"\"{speaker}\"").Replace("$PLACE", $"\"{place}\""));
            return;
        }
        NoteMistake(line, $"no row of the table \"directions\" matches \"{words}\"");
    }

    /// <summary>Replaces $1, $2 and so on in Lua code by the arguments, and lets the scene load them before it begins.</summary>
    string InsertArguments(string code, (string Kind, string Symbol)[] arguments)
    {
        for (int i = 0; i < arguments.Length; i++)
        {
            var (kind, symbol) = arguments[i];
            string value = kind switch { ArgumentKind.Words => AddText(symbol), ArgumentKind.Number => symbol, _ => $"\"{symbol}\"" };
            LoadArgumentBeforeScene(kind, value);
            // Later stage directions can refer to the current place.
            if (kind == ArgumentKind.Place) place = symbol;
            // In the code, $1 stands for the first argument, $2 for the second one, and so on.
            code = code.Replace($"${i + 1}", value);
        }
        return code;
    }

    /// <summary>Adds the Lua call that loads an argument, such as a picture, before the scene begins. Some kinds need no loading.</summary>
    void LoadArgumentBeforeScene(string kind, string value)
    {
        string loadFormat = ArgumentKind.All[kind].Load;
        if (loadFormat != "") AddLoad(string.Format(null, loadFormat, value));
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
