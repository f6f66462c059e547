using System.Text;

namespace Quorlane.Client.Native;

/// <summary>The client's only connection to the game core: its entry points, and methods for messages, texts and services.</summary>
[CoreCalls]
public sealed partial class Bind : Singleton<Bind>
{
    /// <summary>The name of the assembly that contains the entry points.</summary>
    public const string DllName = "Quorlane.GameCore";

    public enum EventKind { EFFECT }
    public enum EffectEventType { EFFECT__FINISHED }

    /// <summary>The lock that a call must hold while it uses a shared buffer.</summary>
    static readonly Lock apilock = new();

    static bool initialized;

    /// <summary>Registers the functions with which the core calls the client. Must be called before the first message.</summary>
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

    /// <summary>Tells the core which keys the player is holding. Does nothing if the text is empty.</summary>
    public static void Input_SetPushButtonDebugSymbol(string symbol)
    {
        if (symbol != "") Input_SetPushButtonSymbol(Encoding.ASCII.GetBytes(symbol), symbol.Length);
    }

    /// <summary>Returns the label of a point in the main story. If value is negative, this is the point that the player has reached.</summary>
    public static string Dungeon_GetProgressSymbol(int value)
    {
        var buffer = new byte[256];
        // The value is a point in the main story. A negative one stands for the point that the player has reached.
        bool isCurrentPointWanted = value < 0;
        if (isCurrentPointWanted) Dungeon_GetCurrentProgressSymbol(buffer, buffer.Length);
        else Dungeon_GetProgressSymbol(buffer, buffer.Length, value);
        var reader = new DataExchangeByteMemoryStream();
        reader.Open(buffer);
        return reader.ReadString(Encoding.ASCII);
    }

    public static int Dungeon_GetProgressValue(string? label) =>
        label == null ? Dungeon_GetCurrentProgressValue() : Dungeon_GetProgressValue(Encoding.ASCII.GetBytes(label + '\0'));

    public static void NativeController_EffectEventCallback(int controlId, EffectEventType eventType) =>
        NativeController_EventCallback(controlId, (int)EventKind.EFFECT, (int)eventType);

    /// <summary>Reads a whole file from the core. The result is null if the file is empty.</summary>
    public static void PremiumRF_Load(out byte[]? bytes, ulong fileId)
    {
        // "PremiumRF" are the files that the game core provides.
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
