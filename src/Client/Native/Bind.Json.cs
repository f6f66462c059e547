using System.Text;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Native;

// Messages to the core that contain JSON, or whose reply is JSON. The core keeps the reply until the client fetches it.
public partial class Bind
{
    /// <summary>The value with which used buffers are overwritten, so that no later code reads old data.</summary>
    const byte Erased = 0xCD;

    /// <summary>The format of the message that creates a character: the character, which the game core calls "party", and up to three items.</summary>
    static readonly Several temporaryParty = new(0, new One<KorvoCreatePartyParameter>(),
        new One<KorvoCreateItemParameter>(), new One<KorvoCreateItemParameter>(), new One<KorvoCreateItemParameter>());

    /// <summary>The JSON reply that the client has fetched last, as UTF-8.</summary>
    static byte[]? _korvoBufferJSON;

    public static int KorvoCall_EdiAPI_JSON(MsgJSON msg, KorvoFootPrint footprint, int p0 = 0, int p1 = 0, int p2 = 0, int p3 = 0) =>
        KorvoCall_EdiAPIM_JSON(msg, footprint, null, p0, p1, p2, p3);

    public static int KorvoCall_EdiAPI_JSON(MsgJSON msg, KorvoFootPrint footprint, object? obj, int p0 = 0, int p1 = 0, int p2 = 0, int p3 = 0) =>
        KorvoCall_EdiAPIM_JSON(msg, footprint, obj, p0, p1, p2, p3);

    /// <summary>Sends a message and returns its JSON reply; empty if the message failed.</summary>
    /// <param name="callSite">The number that tells the core which code sends the message.</param>
    /// <param name="number">A number that belongs to the message, such as the id of a character.</param>
    /// <param name="data">The data to send, as the message requires; null for none.</param>
    public static string ReadJSON(MsgJSON message, KorvoFootPrint callSite, int number = 0, object? data = null)
    {
        // Hold the lock until the reply is fetched, because the reply to another message would replace it.
        lock (apilock)
        {
            int length = KorvoCall_EdiAPI_JSON(message, callSite, data, number);
            try { return length > 0 ? Encoding.UTF8.GetString(getKorvoBufferJSON(), 0, length) : ""; }
            // Overwrite the reply in the buffer, so that no later code can read it.
            finally { BreakKorvoBufferJSON(); }
        }
    }

    public static byte[] getKorvoBufferJSON()
    {
        lock (apilock)
        {
            _korvoBufferJSON = new byte[KorvoCall_GetOutJSONSize()];
            KorvoCall_GetOutJSONBody(_korvoBufferJSON, _korvoBufferJSON.Length);
            return _korvoBufferJSON;
        }
    }

    public static void BreakKorvoBufferJSON()
    {
        if (_korvoBufferJSON != null) Array.Fill(_korvoBufferJSON, Erased);
    }

    static int KorvoCall_EdiAPIM_JSON(MsgJSON msg, KorvoFootPrint footprint, object? obj, int p0, int p1, int p2, int p3)
    {
        lock (apilock)
        {
            switch (msg)
            {
                case MsgJSON.ReadGameDataJSONString or MsgJSON.ReadGameDataJSONStringEx or MsgJSON.ReadTransferSukettoToPcJSON:
                    return Send(null, korvoBufferV8);

                case MsgJSON.WriteGameDataJSONString or MsgJSON.WriteSukettoFromPcJSON or MsgJSON.WritePrivateRoomFromPcJSON:
                    return Send(DataAs<string>(), null);

                case MsgJSON.ReadTransferSukettoXID or MsgJSON.WriteTransferSukettoXID:
                    return Send(null, null);

                case MsgJSON.SaveGameDataJSONtoFile or MsgJSON.LoadGameDataJSONfromFile:
                    BreakKorvoBufferJSON();
                    return Send(null, korvoBufferV8);

                case MsgJSON.ReadJSONRootObjectToSaveToServer:
                    var sectionNumbers = DataAs<int[]>();
                    int count = Send(null, korvoBufferV8);
                    for (int i = 0; i < count; i++) sectionNumbers[i] = (int)korvoBufferV8[i];
                    return count;

                case MsgJSON.CreateTemporaryPartyToPcJSON:
                    if (!temporaryParty.Fits(obj)) throw WrongData();
                    temporaryParty.Write(korvoBufferV8, 0, obj!);
                    return Send(null, korvoBufferV8);

                case MsgJSON.ConvertSukettoPcJSON__:
                    if (obj is not (object[] and [string text, KorvoCreatureAttrParameterOnGround attributes])) throw WrongData();
                    int code = Send(text, korvoBufferV8);
                    if (code == 0) attributes.ImportFromKorvoV8Stream(korvoBufferV8, 0);
                    return code;

                default:
                    DebugSystem.EngineAssert(false, $"There is no message {msg}.");
                    return 0;
            }
        }

        T DataAs<T>() => obj is T data ? data : throw WrongData();

        InvalidCastException WrongData() => new($"{msg} does not go with {obj?.GetType().Name ?? "nothing"}.");

        int Send(string? text, uint[]? words)
        {
            byte[]? bytes = text == null ? null : Encoding.UTF8.GetBytes(text);
            return KorvoCall_EdiAPI_JSON__((int)msg, footprint.v, p0, p1, p2, p3, bytes, bytes?.Length ?? 0, words, words?.Length ?? 0);
        }
    }

    private static partial int KorvoCall_EdiAPI_JSON__(int api, int magic, int t0, int t1, int t2, int t3,
        byte[]? bytebuff, int bytebuffsize, uint[]? v8buff, int v8buffsize);
    private static partial int KorvoCall_GetOutJSONSize();
    private static partial int KorvoCall_GetOutJSONBody(byte[] getbuff, int buffsize);
}
