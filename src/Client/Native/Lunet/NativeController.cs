using Quorlane.Client.Native;

namespace Quorlane.Client.lunet;

/// <summary>Gives the game core a buffer for its commands, and carries them out after each step of the core.</summary>
public sealed partial class NativeController : Singleton<NativeController>
{
    const int MAX_UPADATE_BUFFER = 0x100000;

    /// <summary>After an unknown command, smaller numbers are skipped, because they are probably its parameters.</summary>
    const uint SmallestCertainCommand = 0x01000000;

    readonly uint[] aUpdateBuffer_ = new uint[MAX_UPADATE_BUFFER / sizeof(uint)];
    readonly CommandStream m_commandStream = new();
    readonly Dictionary<uint, Receiver> receivers = AllReceivers.ToDictionary(receiver => receiver.Command.Id);

    /// <summary>The number of 32-bit words that the game core has written into the buffer.</summary>
    int updateBufferSetCommandNum;

    internal static IEnumerable<Receiver> AllReceivers =>
    [
        .. ModelCommands.Receivers, .. MotionCommands.Receivers, .. MapCommands.Receivers, .. TextureCommands.Receivers, .. EffectCommands.Receivers,
        .. SoundCommands.Receivers, .. OverlayCommands.Receivers, .. GaugeCommands.Receivers, .. CameraCommands.Receivers, .. ScreenCommands.Receivers,
        .. StoryCommands.Receivers, .. DungeonViewCommands.Receivers, .. MenuCommands.Receivers, .. SignalCommands.Receivers,
    ];

    public void BeginCommandBuffer() => Bind.DataCommand_BeginToManagedCommandBuffer(aUpdateBuffer_, MAX_UPADATE_BUFFER);
    public void EndCommandBuffer() => updateBufferSetCommandNum = Bind.DataCommand_EndToManagedCommandBuffer();

    /// <summary>Carries out all commands in the buffer. If one fails, the others are still carried out.</summary>
    public void UpdateFromNaitve()
    {
        m_commandStream.Open(aUpdateBuffer_, bWriteMode: false, updateBufferSetCommandNum);
        try { ExecuteAll(m_commandStream); }
        finally { m_commandStream.Close(); }
    }

    void ExecuteAll(CommandStream stream)
    {
        bool hasBegun = false;
        string previousCommand = "END";
        while (!stream.IsAtEnd)
        {
            uint word = stream.ReadU32();
            if (word == FromNativeCommand.END && hasBegun) return;
            if (word == FromNativeCommand.END) break;
            if (word == FromNativeCommand.BEGIN)
            {
                hasBegun = true;
                previousCommand = "BEGIN";
            }
            else if (receivers.TryGetValue(word, out var receiver))
            {
                previousCommand = receiver.Command.Name;
                bool isSuccessful = Execute(receiver, stream);
                // Stop here if corrupt data has hidden the end mark. The corrupt data is already logged, so do not report a missing end mark, too.
                if (!isSuccessful && stream.IsAtEnd) return;
            }
            else ReportUnknown(word, previousCommand, stream);
        }
        DebugSystem.PrintError("command buffer error! It does not go from its mark BEGIN to its mark END.");
    }

    void ReportUnknown(uint word, string previousCommand, CommandStream stream)
    {
        int skipped = SkipToCommand(stream);
        DebugSystem.PrintError($"error prev. {previousCommand}: there is no command 0x{word:X8}. With it {skipped} more words are skipped.");
    }

    bool Execute(Receiver receiver, CommandStream stream)
    {
        int start = stream.Position - 1;
        try
        {
            receiver.Run(stream);
            return true;
        }
        catch (DamagedCommandException error)
        {
            int skipped = SkipToCommand(stream);
            DebugSystem.PrintError($"{receiver.Command} at word {start} is damaged, and {skipped} words behind it are skipped: {error.Message}");
        }
        catch (Exception error) { DebugSystem.PrintError($"{receiver.Command} at word {start} failed: {error}"); }
        return false;
    }

    int SkipToCommand(CommandStream stream)
    {
        int start = stream.Position;
        while (!stream.IsAtEnd && !StartsCommand(stream.Buffer[stream.Position])) stream.SetPosition(stream.Position + 1);
        return stream.Position - start;
    }

    bool StartsCommand(uint word)
    {
        if (word is FromNativeCommand.BEGIN or FromNativeCommand.END) return true;
        return word >= SmallestCertainCommand && receivers.ContainsKey(word);
    }
}
