using System.Text;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

/// <summary>A message from the client. Shared contains records, and Words single values. Answers go into these two buffers.</summary>
readonly record struct Message(int Id, int Argument0, int Argument1, int Argument2, int Argument3, uint[] Shared, uint[] Words, byte[] Json)
{
    /// <summary>Reads the record that the client has sent with the message.</summary>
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

    /// <summary>Writes records as the answer to the message. Returns 0, which means success.</summary>
    public int Answer(params ReadOnlySpan<IKorvo> records)
    {
        int position = 0;
        foreach (var record in records) position = record.ExportToKorvoV8Stream(Shared, position);
        return 0;
    }

    public int AnswerList<T>(T?[] records) where T : class, IKorvo
    {
        KorvoV8.ExportToKorvoV8StreamLoop(Shared, records, 0);
        return 0;
    }
}

delegate int Answer(in Message message);

/// <summary>Answers the client's messages. The methods have the names of their messages, and return a <see cref="Const.ResultCode"/> or a number.</summary>
sealed partial class Answers
{
    readonly Core core;
    readonly Dictionary<int, Answer> methods = [];

    public Answers(Core core)
    {
        this.core = core;
        // Collect the methods that answer messages. Each has the same name as its message.
        foreach (var method in GetType().GetMethods())
        {
            bool answersMessage = Enum.IsDefined(typeof(MsgV8), method.Name) || Enum.IsDefined(typeof(MsgJSON), method.Name);
            if (answersMessage) methods[(int)SymbolHash.Of(method.Name)] = method.CreateDelegate<Answer>(this);
        }
        AddTableMethods();
    }

    /// <summary>Replaces the method that answers a message. Tests use this.</summary>
    public Answer this[MsgV8 message] { set => methods[(int)message] = value; }
    public Answer this[MsgJSON message] { set => methods[(int)message] = value; }

    /// <summary>The last answer that was a text, in UTF-8. The client fetches it with a separate call.</summary>
    public byte[] Text { get; private set; } = [];

    public int To(in Message message) => methods.TryGetValue(message.Id, out var answer) ? answer(message) : LeaveEmpty(message);

    /// <summary>Keeps a text until the client fetches it. Returns its length in bytes, because the client expects this as the answer.</summary>
    public int AnswerText(string text)
    {
        Text = Encoding.UTF8.GetBytes(text);
        return Text.Length;
    }

    /// <summary>Answers a message that has no method. The client gets empty records, or a list without records.</summary>
    static int LeaveEmpty(in Message message)
    {
        if (MessageTable.Find((MsgV8)message.Id)?.Returned is { } records) records.Write(message.Shared, 0, records.CreateEmpty());
        return 0;
    }
}
