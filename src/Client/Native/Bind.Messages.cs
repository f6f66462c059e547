namespace Quorlane.Client.Native;

// Messages to the core. MessageTable describes which numbers, records or arrays each of them has.
public partial class Bind
{
    const int KorvoBufferV8Size = 0x20000;

    /// <summary>The buffer in which records are sent to the core and received from it. All messages share it.</summary>
    static readonly uint[] korvoBufferV8 = new uint[KorvoBufferV8Size];

    public static int GetKorvoBufferV8Size() => KorvoBufferV8Size;

    public static int KorvoCall_EdiAPI_V8(KorvoConst.MsgV8 msg, KorvoFootPrint footprint, int p0 = 0, int p1 = 0, int p2 = 0, int p3 = 0) =>
        KorvoCall_EdiAPIM_V8(msg, footprint, null, p0, p1, p2, p3);

    public static int KorvoCall_EdiAPI_V8(KorvoConst.MsgV8 msg, KorvoFootPrint footprint, object? obj, int p0 = 0, int p1 = 0, int p2 = 0, int p3 = 0) =>
        KorvoCall_EdiAPIM_V8(msg, footprint, obj, p0, p1, p2, p3);

    /// <summary>Sends a message to the game core, and copies the reply into obj. Returns the result of the message, such as an error code.</summary>
    /// <param name="obj">A record, an array of records or an array of 32-bit numbers, as the message requires; null if p0 to p3 are enough.</param>
    static int KorvoCall_EdiAPIM_V8(KorvoConst.MsgV8 msg, KorvoFootPrint footprint, object? obj, int p0, int p1, int p2, int p3)
    {
        if (MessageTable.Find(msg) is not { } exchange)
        {
            DebugSystem.EngineAssert(false, $"There is no message {msg}.");
            return 0;
        }
        if (!exchange.Fits(obj)) throw new InvalidCastException($"{msg} cannot carry {obj?.GetType().Name ?? "null"}.");

        // The meaning of the numbers p0 to p3 depends on the message. If it has an array, LengthAt tells which of them must hold the array's length.
        uint[]? numberArray = exchange.LengthAt != null ? (uint[])obj! : null;
        if (exchange.LengthAt == 1) p1 = numberArray!.Length;
        if (exchange.LengthAt == 3) p3 = numberArray!.Length;
        // Records are copied into a shared buffer, and the reply is copied back from it.
        uint[] sharedBuffer = korvoBufferV8;
        bool hasRecords = exchange.Sent != null || exchange.Returned != null;
        uint[]? records = hasRecords ? sharedBuffer : null;
        lock (apilock)
        {
            // Erase the last reply, so that it is not read again if the core writes no new one.
            sharedBuffer[0] = 0;
            exchange.Sent?.Write(sharedBuffer, 0, obj!);
            int sender = footprint.v;
            int code = KorvoCall_EdiAPI_V8__((int)msg, sender, p0, p1, p2, p3, records, numberArray, records?.Length ?? 0, numberArray?.Length ?? 0);
            return ReadReply(exchange, code, obj);
        }
    }

    /// <summary>Copies the core's reply from the shared buffer into the caller's records, and returns the result of the message.</summary>
    /// <param name="callersRecords">Receives the reply; null if the message returns no records.</param>
    static int ReadReply(Exchange exchange, int code, object? callersRecords)
    {
        // Some messages return records only if the code is 0.
        if (exchange.Reply == Reply.CodeOrRecords && code != 0) return code;
        uint[] sharedBuffer = korvoBufferV8;
        // Returned describes the type of the returned records; null if there are none.
        var recordType = exchange.Returned;
        recordType?.Read(sharedBuffer, 0, callersRecords!);
        return exchange.Reply switch
        {
            Reply.Nothing => 0,
            // The buffer begins with the number of records.
            Reply.Count => (int)sharedBuffer[0],
            _ => code,
        };
    }

    private static partial int KorvoCall_EdiAPI_V8__(int api, int magic, int t0, int t1, int t2, int t3,
        uint[]? sendbuff, uint[]? uintbuff, int sendbuffsize, int uintbuffsize);
}

/// <summary>A number that tells the game core which part of the client sends a message.</summary>
public readonly record struct KorvoFootPrint(int v);

/// <summary>Thrown when the core refuses a message.</summary>
public sealed class KorvoAPIException(KorvoConst.MsgV8 msgCode, Const.ResultCode resultCode, string message) : Exception(message)
{
    public KorvoConst.MsgV8 MsgCode => msgCode;
    public Const.ResultCode ResultCode => resultCode;
}
