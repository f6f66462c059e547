using Quorlane.Client.Framework.Aulo;

namespace Quorlane.Client.Framework.Native;

/// <summary>The audio server's place among the plug-ins.</summary>
public static class AuloDefinition
{
    const string ServerName = "aulo";

    /// <summary>Its address, which every task for it names.</summary>
    public static nint MainPtr => PluginBundlerDefinition.Find(ServerName);

    /// <summary>Puts a new server in the place.</summary>
    public static void Initialize() => PluginBundlerDefinition.Register(ServerName, new AudioServer());
}

/// <summary>The door to all plug-ins, as the audio client uses it.</summary>
public static class AuloBundlerDefinition
{
    public static void Terminated() => PluginBundlerDefinition.Terminated();
    public static void Dispatch(ReadOnlySpan<byte> jobData) => PluginBundlerDefinition.Dispatch(jobData);
}
