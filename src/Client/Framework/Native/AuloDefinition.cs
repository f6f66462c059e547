using Quorlane.Client.Framework.Aulo;

namespace Quorlane.Client.Framework.Native;

/// <summary>Registers the audio server as a plug-in.</summary>
public static class AuloDefinition
{
    const string ServerName = "aulo";

    /// <summary>The pointer that identifies the audio server. Each task for the server contains it.</summary>
    public static nint MainPtr => PluginBundlerDefinition.Find(ServerName);

    /// <summary>Creates an audio server and registers it. It replaces an earlier server, if there is one.</summary>
    public static void Initialize() => PluginBundlerDefinition.Register(ServerName, new AudioServer());
}

/// <summary>Sends tasks to the plug-ins, and shuts the plug-ins down. The audio server is one of them.</summary>
public static class AuloBundlerDefinition
{
    public static void Terminated() => PluginBundlerDefinition.Terminated();
    public static void Dispatch(ReadOnlySpan<byte> jobData) => PluginBundlerDefinition.Dispatch(jobData);
}
