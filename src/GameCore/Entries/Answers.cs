using System.Text;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

/// <summary>
/// A message on its way through the core: four numbers, the shared words with its records, the words that the client lends, and a text in JSON.
/// </summary>
readonly record struct Message(int Id, int P0, int P1, int P2, int P3, uint[] Shared, uint[] Words, byte[] Json)
{
    /// <summary>The record that came along.</summary>
    public T Read<T>() where T : IKorvo, new()
    {
        var record = new T();
        record.ImportFromKorvoV8Stream(Shared, 0);
        return record;
    }

    public T?[] ReadList<T>() where T : class, IKorvo, new()
    {
        var records = new T?[Shared[0]];
        KorvoV8.ImportFromKorvoV8StreamLoop(Shared, records);
        return records;
    }

    /// <summary>Gives records back. The result is that of a message that went well.</summary>
    public int Answer(params ReadOnlySpan<IKorvo> records)
    {
        int pt = 0;
        foreach (var record in records) pt = record.ExportToKorvoV8Stream(Shared, pt);
        return 0;
    }

    public int AnswerList<T>(T?[] records) where T : class, IKorvo
    {
        KorvoV8.ExportToKorvoV8StreamLoop(Shared, records, 0);
        return 0;
    }
}

delegate int Answer(in Message message);

/// <summary>
/// Answers the client's messages, each by the method of its name, which returns a <see cref="Const.ResultCode"/> or the number asked for.
/// </summary>
sealed partial class Answers
{
    readonly Core core;
    readonly Dictionary<int, Answer> methods = [];

    public Answers(Core core)
    {
        this.core = core;
        foreach (var method in GetType().GetMethods())
            if (Enum.IsDefined(typeof(MsgV8), method.Name) || Enum.IsDefined(typeof(MsgJSON), method.Name))
                methods[(int)SymbolHash.Of(method.Name)] = method.CreateDelegate<Answer>(this);
        AnswerByTables();
    }

    /// <summary>Takes over a message.</summary>
    public Answer this[MsgV8 message] { set => methods[(int)message] = value; }
    public Answer this[MsgJSON message] { set => methods[(int)message] = value; }

    /// <summary>The text that waits for the client to fetch it.</summary>
    public byte[] Text { get; private set; } = [];

    public int To(in Message message) => methods.TryGetValue(message.Id, out var answer) ? answer(message) : LeaveEmpty(message);

    /// <summary>Leaves a text for the client, and returns its length, as the client expects it.</summary>
    public int AnswerText(string text)
    {
        Text = Encoding.UTF8.GetBytes(text);
        return Text.Length;
    }

    /// <summary>The client needs no more than whole records without content, and lists without records, from messages that have no method.</summary>
    static int LeaveEmpty(in Message message)
    {
        if (MessageTable.Find((MsgV8)message.Id)?.Returned is { } records) records.Write(message.Shared, 0, records.CreateEmpty());
        return 0;
    }
}
