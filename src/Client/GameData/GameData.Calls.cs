using System.Runtime.InteropServices;
using Quorlane.Client.Native;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Methods that send messages to the game core. "callSite" is a fixed number that identifies the calling code.
public sealed partial class GameData
{
    internal static int Send(MsgV8 message, int callSite, int p0 = 0, int p1 = 0, int p2 = 0) => Bind.KorvoCall_EdiAPI_V8(message, new(callSite), p0, p1, p2);

    /// <summary>Sends a message with data. Returns the game core's result: an error code or, for some messages, a number such as a count.</summary>
    /// <param name="load">A record, an array of records or an array of uint. The game core overwrites this data with its answer.</param>
    internal static int Send<T>(MsgV8 message, int callSite, T load, int p0 = 0, int p1 = 0, int p2 = 0) where T : class =>
        Bind.KorvoCall_EdiAPI_V8(message, new(callSite), load, p0, p1, p2);

    internal static int Send(MsgJSON message, int callSite, object? load = null, int p0 = 0) => Bind.KorvoCall_EdiAPI_JSON(message, new(callSite), load, p0);

    internal static string ReadJSON(MsgJSON message, int callSite, string call, int p0 = 0, object? load = null) =>
        Bind.ReadJSON(message, new(callSite), p0, load) is { Length: > 0 } json ? json : throw new InvalidOperationException($"{call} failed, result = 0");

    internal static T Read<T>(MsgV8 message, int callSite, int p0 = 0, int p1 = 0, int p2 = 0) where T : class, new()
    {
        var record = new T();
        Send(message, callSite, record, p0, p1, p2);
        return record;
    }

    /// <summary>Returns a record. Throws an exception if the game core reports an error.</summary>
    static T ReadOrFail<T>(MsgV8 message, int callSite, int p0, string? call = null) where T : class, new()
    {
        var record = new T();
        Check(Send(message, callSite, record, p0), call ?? $"EdiAPI.{message}");
        return record;
    }

    /// <summary>Returns the records that the game core sends as an answer.</summary>
    /// <param name="room">The largest number of records that the answer can have.</param>
    internal static T[] ReadList<T>(MsgV8 message, int callSite, int room, int p0 = 0, int p1 = 0, int p2 = 0) where T : class
    {
        var records = new T[room];
        return First(records, Send(message, callSite, records, p0, p1, p2));
    }

    static T[] ReadIndexes<T>(MsgV8 message, int callSite, int room, int p0 = 0) where T : struct
    {
        uint[] words = new uint[room];
        return MemoryMarshal.Cast<uint, T>(First(words, Send(message, callSite, words, p0))).ToArray();
    }

    /// <summary>Sends a record with the question, and returns the record with the answer.</summary>
    static T Ask<T>(MsgV8 message, int callSite, object question, int p0 = 0) where T : class, new()
    {
        var answer = new T();
        Send(message, callSite, new[] { question, answer }, p0);
        return answer;
    }

    static void Check(int result, string call)
    {
        if (result != 0) throw new InvalidOperationException($"{call} failed, result = {result}");
    }

    static T[] First<T>(T[] places, int count) => places[..Math.Clamp(count, 0, places.Length)];
}
