using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Text.RegularExpressions;
using Quorlane.GameCore.Presentation;

namespace Quorlane.TestScenes;

/// <summary>
/// Reads a text file with commands from the game core to the client. "== name" begins a part, and "-" waits for the next frame. Each other entry is a
/// command, which goes on over several lines until its brackets are closed. Lists and structures stand in brackets. A word in place of a checksum means
/// the checksum of this word. The values of a menu are written with the names of their fields, such as "mode=2".
/// </summary>
sealed partial class CommandFile
{
    readonly Dictionary<string, List<List<Action<CommandQueue>>>> parts = [];

    /// <summary>Opens a command file that is embedded in this program.</summary>
    /// <param name="file">The name of the file, which is in the same folder as this class.</param>
    public static CommandFile Open(string file)
    {
        using var reader = new StreamReader(typeof(CommandFile).Assembly.GetManifestResourceStream(file) ?? throw new FileNotFoundException(file));
        return new(reader.ReadToEnd());
    }

    public CommandFile(string text)
    {
        List<List<Action<CommandQueue>>> part = [];
        string begun = "";
        foreach (var (number, line) in text.Split('\n').Index())
        {
            if (line.Trim() is "" or ['#', ..]) continue;
            begun += line.Trim() + ' ';
            if (begun.Count(letter => letter == '[') > begun.Count(letter => letter == ']')) continue;
            try { Add(begun.Trim()); }
            catch (Exception error) when (error is FormatException or InvalidOperationException)
            {
                throw new FormatException($"Line {number + 1}: {error.Message}", error);
            }
            begun = "";
        }

        void Add(string entry)
        {
            if (entry.StartsWith("== ")) parts[entry[3..]] = part = [[]];
            else if (entry == "-") part.Add([]);
            else part[^1].Add(Compile(entry));
        }
    }

    /// <summary>The commands of a part, grouped by frame.</summary>
    public IReadOnlyList<IReadOnlyList<Action<CommandQueue>>> this[string part] => parts[part];

    static Action<CommandQueue> Compile(string line)
    {
        var words = new Queue<string>(Word().Matches(line).Select(match => match.Value));
        string name = words.Dequeue();
        var command = FromNativeCommand.All.FirstOrDefault(command => command.Name == name) ?? throw new FormatException($"There is no command {name}.");
        object[] values = [.. command.Forms.Select(form => Read(form.Type, words))];
        if (words.Count > 0) throw new FormatException($"{name} does not end before \"{words.Peek()}\".");
        return commands => command.WriteAny(commands.Next(), values);
    }

    static object Read(Type type, Queue<string> words)
    {
        if (type == typeof(MenuRequest)) return ReadMenu(words);
        if (type.IsAssignableTo(typeof(IKorvo))) return ReadRecord((IKorvo)Activator.CreateInstance(type)!, words);
        if (type == typeof(Vector3)) return new Vector3(ReadReal(words), ReadReal(words), ReadReal(words));
        if (type == typeof(Vector4)) return new Vector4(ReadReal(words), ReadReal(words), ReadReal(words), ReadReal(words));
        if (type.IsArray) return ReadList(type.GetElementType()!, words);
        if (type.IsValueType && !type.IsPrimitive) return ReadFields(type, words);
        string word = words.Dequeue();
        if (type == typeof(string)) return word[0] == '"' ? word[1..^1].Replace("\\n", "\n") : word;
        if (type == typeof(bool)) return word == "yes";
        if (type == typeof(uint) && !char.IsAsciiDigit(word[0])) return Crc32.Of(word);
        return Convert.ChangeType(word, type, CultureInfo.InvariantCulture);
    }

    static float ReadReal(Queue<string> words) => float.Parse(words.Dequeue(), CultureInfo.InvariantCulture);

    static Array ReadList(Type item, Queue<string> words)
    {
        var items = new ArrayList();
        for (words.Dequeue(); words.Peek() != "]";) items.Add(Read(item, words));
        words.Dequeue();
        return items.ToArray(item);
    }

    static object ReadFields(Type type, Queue<string> words)
    {
        object value = Activator.CreateInstance(type)!;
        words.Dequeue();
        foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Instance)) field.SetValue(value, Read(field.FieldType, words));
        words.Dequeue();
        return value;
    }

    static MenuRequest ReadMenu(Queue<string> words)
    {
        int kind = (int)typeof(KorvoConst.CommandMsg).GetField(words.Dequeue())!.GetRawConstantValue()!;
        return new(kind, MenuRequest.CreateParameter(kind) is { } record ? ReadRecord(record, words) : null);
    }

    static IKorvo ReadRecord(IKorvo record, Queue<string> words)
    {
        while (words.TryDequeue(out var word))
        {
            var field = record.GetType().GetField(word) ?? throw new FormatException($"{record.GetType().Name} has no {word}.");
            if (field.GetValue(record) is char[] text) ((string)Read(typeof(string), words)).CopyTo(text);
            else field.SetValue(record, Read(field.FieldType, words));
        }
        return record;
    }

    [GeneratedRegex("""
        "[^"]*"|[\[\]]|[^\s\[\]="]+
        """)]
    private static partial Regex Word();
}
