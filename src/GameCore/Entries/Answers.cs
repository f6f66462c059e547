namespace Quorlane.GameCore;

/// <summary>A message on its way through the core: four numbers, the shared words with its records, and the words that the client lends.</summary>
readonly record struct Message(KorvoConst.MsgV8 Name, int P0, int P1, int P2, int P3, uint[] Shared, uint[] Words)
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

/// <summary>Answers the client's messages, each by the method of its name, which returns a <see cref="Const.ResultCode"/> or the number asked for.</summary>
sealed partial class Answers
{
    readonly Dictionary<KorvoConst.MsgV8, Answer> methods = [];

    public Answers()
    {
        foreach (var method in GetType().GetMethods())
            if (Enum.TryParse(method.Name, out KorvoConst.MsgV8 message)) methods[message] = method.CreateDelegate<Answer>(this);
    }

    /// <summary>Takes over a message.</summary>
    public Answer this[KorvoConst.MsgV8 message] { set => methods[message] = value; }

    public int To(in Message message) => methods.TryGetValue(message.Name, out var answer) ? answer(message) : LeaveEmpty(message);

    /// <summary>Messages without a method are still to come. The client gets whole records without content, and lists without records.</summary>
    [Pending]
    static int LeaveEmpty(in Message message)
    {
        if (MessageTable.Find(message.Name)?.Returned is { } records) records.Write(message.Shared, 0, records.CreateEmpty());
        return 0;
    }
}
