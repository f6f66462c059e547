using static Quorlane.Client.Framework.Native.AuloFunctionNumber;

namespace Quorlane.Client.Framework.Native;

/// <summary>What the audio server can do.</summary>
public enum AuloFunctionNumber
{
    EAulo_Start = 3, EAulo_Stop = 4, EAulo_LoadBank = 9, EAulo_UnloadBank = 10, EAulo_EventPlay = 11, EAulo_EventStop = 13,
    EAulo_GetMixGroupWithTag = 18, EAulo_SetChannelVolume = 20, EAulo_GetChannelVolume = 24,
    EAulo_SetPlayStartCallback = 35, EAulo_SetPlayCompletedCallback = 36,
}

/// <summary>The commands to the audio server. Each answer begins with a result, which is 0 when all went well.</summary>
public static class AuloFunction
{
    public static void StartEngine(Action<int> callback) => Push(EAulo_Start, null, callback);
    public static void StopEngine(Action<int> callback) => Push(EAulo_Stop, null, callback);
    public static void LoadBank(string bankName, Action<int> callback) => Push(EAulo_LoadBank, to => WriteText(to, bankName), callback);
    public static void UnloadBank(string bankName, Action<int> callback) => Push(EAulo_UnloadBank, to => WriteText(to, bankName), callback);

    /// <param name="fadeTime">Seconds; below 0 there is no fade.</param>
    /// <param name="callback">Gets the number of what plays now.</param>
    public static void EventPlay(string bankName, string eventName, float fadeTime, Action<int, int> callback) =>
        AuloManager.PushTask(EAulo_EventPlay, to =>
        {
            to.Write(bankName.Length);
            to.Write(eventName.Length);
            to.Write(fadeTime);
            WriteLetters(to, bankName);
            WriteLetters(to, eventName);
        }, answer => callback(answer.ReadInt32(), answer.ReadInt32()));

    public static void EventStop(int eventId, float fadeTime) => AuloManager.PushTask(EAulo_EventStop, to =>
    {
        to.Write(eventId);
        to.Write(fadeTime);
    }, null);

    public static void GetChannelWithTag(string channelName, Action<int, int> callback) =>
        AuloManager.PushTask(EAulo_GetMixGroupWithTag, to => WriteText(to, channelName), answer => callback(answer.ReadInt32(), answer.ReadInt32()));

    public static void GetChannelVolume(int channelId, Action<int, float> callback) =>
        AuloManager.PushTask(EAulo_GetChannelVolume, to => to.Write(channelId), answer => callback(answer.ReadInt32(), answer.ReadSingle()));

    public static void SetChannelVolume(int channelId, float volume, float time) => AuloManager.PushTask(EAulo_SetChannelVolume, to =>
    {
        to.Write(channelId);
        to.Write(volume);
        to.Write(time);
    }, null);

    /// <summary>From now on the callback hears the number of every event that begins to sound.</summary>
    public static void SetPlayStartCallback(Action<int, int> callback) => Listen(EAulo_SetPlayStartCallback, callback);

    /// <summary>From now on the callback hears the number of every event that is over, however it ended.</summary>
    public static void SetPlayCompletedCallback(Action<int, int> callback) => Listen(EAulo_SetPlayCompletedCallback, callback);

    static void Push(AuloFunctionNumber function, Action<BytesWriter>? values, Action<int> callback) =>
        AuloManager.PushTask(function, values, answer => callback(answer.ReadInt32()));

    static void Listen(AuloFunctionNumber function, Action<int, int> callback) =>
        AuloManager.PushTask(function, null, report => callback(report.ReadInt32(), report.ReadInt32()), isPersistent: true);

    static void WriteText(BytesWriter to, string text)
    {
        to.Write(text.Length);
        WriteLetters(to, text);
    }

    /// <summary>A zero, which its length does not count, follows every text.</summary>
    static void WriteLetters(BytesWriter to, string text)
    {
        to.WriteAscii(text);
        to.Write((byte)0);
    }
}
