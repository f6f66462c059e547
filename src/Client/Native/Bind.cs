using System.Text;

namespace Quorlane.Client.Native;

/// <summary>
/// The only road to the game core: its entry points by name, and the messages, texts and services that travel through buffers shared by all calls.
/// </summary>
[CoreCalls]
public sealed partial class Bind : Singleton<Bind>
{
    /// <summary>The module that has the entry points.</summary>
    public const string DllName = "Quorlane.GameCore";

    public enum EventKind { EFFECT }
    public enum EffectEventType { EFFECT__FINISHED }

    /// <summary>Held for the whole of an exchange through a shared buffer.</summary>
    static readonly Lock apilock = new();

    static bool initialized;

    /// <summary>Lets the core call the client. Comes before the first message.</summary>
    public static new void Startup()
    {
        CreateInstance();
        if (initialized) return;
        SetupNativeCallback();
        initialized = true;
    }

    public static new void Shutdown() => DeleteInstance();

    public static void SetupNativeCallback()
    {
        Debug_SetExceptionThrow(NativeException);
        WriteToKeyValueStore_SetFunction(WriteToKeyValueStore);
        ReadFromKeyValueStore_SetFunction(ReadFromKeyValueStore);
    }

    public string GetNativeDataResourceRoot()
    {
        var buffer = new byte[256];
        return Encoding.ASCII.GetString(buffer, 0, GetDataResourceRoot(buffer, buffer.Length));
    }

    static void NativeException(string message) => throw new InvalidOperationException("Native Panic : " + message);

    static int WriteToKeyValueStore(string key, string val)
    {
        KeyValueStore.Shared.Set(key, val);
        KeyValueStore.Shared.Save();
        return 1;
    }

    static int ReadFromKeyValueStore(string key) => (int)KeptNumber.Read(KeyValueStore.Shared.GetString(key));

    /// <summary>The names of the keys that are held.</summary>
    public static void Input_SetPushButtonDebugSymbol(string symbol)
    {
        if (symbol != "") Input_SetPushButtonSymbol(Encoding.ASCII.GetBytes(symbol), symbol.Length);
    }

    /// <summary>The label of a place in the story; below 0 that of the current one.</summary>
    public static string Dungeon_GetProgressSymbol(int value)
    {
        var buffer = new byte[256];
        if (value < 0) Dungeon_GetCurrentProgressSymbol(buffer, buffer.Length);
        else Dungeon_GetProgressSymbol(buffer, buffer.Length, value);
        var reader = new DataExchangeByteMemoryStream();
        reader.Open(buffer);
        return reader.ReadString(Encoding.ASCII);
    }

    public static int Dungeon_GetProgressValue(string? label) =>
        label == null ? Dungeon_GetCurrentProgressValue() : Dungeon_GetProgressValue(Encoding.ASCII.GetBytes(label + '\0'));

    public static void NativeController_EffectEventCallback(int controlId, EffectEventType eventType) =>
        NativeController_EventCallback(controlId, (int)EventKind.EFFECT, (int)eventType);

    /// <summary>Reads a whole file of the core; none when it is empty.</summary>
    public static void PremiumRF_Load(out byte[]? bytes, ulong fileId)
    {
        PremiumRF_Open(fileId);
        try
        {
            int size = PremiumRF_GetFileSize();
            bytes = size > 0 ? new byte[size] : null;
            if (bytes != null) PremiumRF_Read(bytes);
        }
        finally { PremiumRF_Close(); }
    }
}
