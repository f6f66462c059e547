using System.Runtime.InteropServices;
using Quorlane.Client.Native;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Nearly every operation sends one message and gives back what it brings. These are the ways to do so.
// "from" is the number by which the game core knows the place that a message comes from.
public sealed partial class GameData
{
    internal static int Send(MsgV8 message, int from, int p0 = 0, int p1 = 0, int p2 = 0) => Bind.KorvoCall_EdiAPI_V8(message, new(from), p0, p1, p2);

    /// <param name="load">The records or words that travel with the message.</param>
    internal static int Send<T>(MsgV8 message, int from, T load, int p0 = 0, int p1 = 0, int p2 = 0) where T : class =>
        Bind.KorvoCall_EdiAPI_V8(message, new(from), load, p0, p1, p2);

    internal static int Send(MsgJSON message, int from, object? load = null, int p0 = 0) => Bind.KorvoCall_EdiAPI_JSON(message, new(from), load, p0);

    internal static string ReadJSON(MsgJSON message, int from, string call, int p0 = 0, object? load = null) =>
        Bind.ReadJSON(message, new(from), p0, load) is { Length: > 0 } json ? json : throw new InvalidOperationException($"{call} failed, result = 0");

    internal static T Read<T>(MsgV8 message, int from, int p0 = 0, int p1 = 0, int p2 = 0) where T : class, new()
    {
        var record = new T();
        Send(message, from, record, p0, p1, p2);
        return record;
    }

    /// <summary>Reads a record that must be there.</summary>
    static T ReadOrFail<T>(MsgV8 message, int from, int p0, string? call = null) where T : class, new()
    {
        var record = new T();
        Check(Send(message, from, record, p0), call ?? $"EdiAPI.{message}");
        return record;
    }

    /// <param name="room">How many records can come at most.</param>
    internal static T[] ReadList<T>(MsgV8 message, int from, int room, int p0 = 0, int p1 = 0, int p2 = 0) where T : class
    {
        var records = new T[room];
        return First(records, Send(message, from, records, p0, p1, p2));
    }

    static T[] ReadIndexes<T>(MsgV8 message, int from, int room, int p0 = 0) where T : struct
    {
        uint[] words = new uint[room];
        return MemoryMarshal.Cast<uint, T>(First(words, Send(message, from, words, p0))).ToArray();
    }

    /// <summary>Sends a question together with the record that the answer goes to.</summary>
    static T Ask<T>(MsgV8 message, int from, object question, int p0 = 0) where T : class, new()
    {
        var answer = new T();
        Send(message, from, new[] { question, answer }, p0);
        return answer;
    }

    static void Check(int result, string call)
    {
        if (result != 0) throw new InvalidOperationException($"{call} failed, result = {result}");
    }

    static T[] First<T>(T[] places, int count) => places[..Math.Clamp(count, 0, places.Length)];
}
