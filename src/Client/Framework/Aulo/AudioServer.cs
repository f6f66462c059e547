/*
 * Executes binary audio commands and answers them. Execute reads a number and a command from the
 * bytes, then the arguments, and most answers repeat that number, followed by a result and
 * sometimes a value. A bank must be loaded before Play can find a clip in it. Play keeps each
 * sound in a dictionary under a new id until the sound ends, so that a later stop command can find
 * it. Starts and ends are reported as extra answers, under the numbers of the commands that asked
 * for these reports.
 */
using System.Buffers.Binary;
using System.Text.RegularExpressions;
using Quorlane.Client.Framework.Native;
using Quorlane.Engine;
using static Quorlane.Client.Framework.Native.AuloFunctionNumber;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>Plays the sounds of bundles as events of banks, with the engine's mixer.</summary>
public sealed partial class AudioServer : Plugin
{
    const int Success = 0, Failure = 1;

    readonly Dictionary<string, Bundle> banks = [];
    /// <summary>
    /// The client gets the index in this list as the channel number, so entries must not be removed
    /// or reordered.
    /// </summary>
    readonly List<MixGroup> channels = [];
    readonly Dictionary<int, PlayingSound> events = [];
    int lastEvent, startReports, endReports;

    public override void Execute(ReadOnlySpan<byte> arguments)
    {
        var command = new BytesReader(arguments.ToArray());
        int number = command.ReadInt32();
        switch ((AuloFunctionNumber)command.ReadInt32())
        {
            case EAulo_Start: Answer(number, Success); break;
            case EAulo_Stop: Answer(number, Stop()); break;
            case EAulo_LoadBank: Answer(number, Load(ReadText(command))); break;
            case EAulo_UnloadBank: Answer(number, Unload(ReadText(command))); break;
            case EAulo_EventPlay: Play(number, command); break;
            case EAulo_EventStop:
                // An unknown id gives null and the command is ignored. A negative fade counts as
                // 0.
                if (events.GetValueOrDefault(command.ReadInt32()) is { } sound) sound.Stop(MathF.Max(command.ReadSingle(), 0));
                break;
            case EAulo_GetMixGroupWithTag:
                channels.Add(Sounds.Group(ReadText(command)));
                Answer(number, Success, channels.Count - 1);
                break;
            case EAulo_SetChannelVolume: channels[command.ReadInt32()].FadeTo(command.ReadSingle(), command.ReadSingle()); break;
            // Answers hold only integers, so the volume travels as its bit pattern: 1.0 is sent as
            // 1065353216.
            case EAulo_GetChannelVolume: Answer(number, Success, BitConverter.SingleToInt32Bits(channels[command.ReadInt32()].Volume)); break;
            case EAulo_SetPlayStartCallback: startReports = number; break;
            case EAulo_SetPlayCompletedCallback: endReports = number; break;
            case var unknown:
                Log.Warning($"The audio server does not know the command {unknown}.");
                Answer(number, Failure);
                break;
        }
    }

    /// <summary>Nothing is heard while the game is in the background.</summary>
    public override void ChangeApplicationRunning(bool inSuspend) => Sounds.Mixer.Paused = inSuspend;

    public override void Terminate() => Stop();

    [GeneratedRegex("^(VO|CH[0-9][0-9])_")]
    private static partial Regex VoiceName { get; }

    int Stop()
    {
        foreach (var sound in events.Values) sound.Stop();
        foreach (string bank in banks.Keys) Bundles.Release(bank);
        banks.Clear();
        return Success;
    }

    int Load(string bank)
    {
        if (!Bundles.Available.Contains(bank, StringComparer.OrdinalIgnoreCase))
        {
            Log.Warning($"There is no sound bank \"{bank}\".");
            return Failure;
        }
        // Loading a bank again succeeds without a second Bundles.Load, so one Unload is enough to
        // release it.
        if (!banks.ContainsKey(bank)) banks[bank] = Bundles.Load(bank);
        return Success;
    }

    int Unload(string bank)
    {
        if (!banks.Remove(bank)) return Failure;
        Bundles.Release(bank);
        return Success;
    }

    void Play(int number, BytesReader command)
    {
        // The read order is the layout of the command: both lengths, the fade, then both texts.
        int bankLength = command.ReadInt32(), nameLength = command.ReadInt32();
        float fade = command.ReadSingle();
        string bank = ReadLetters(command, bankLength), name = ReadLetters(command, nameLength);
        if (banks.GetValueOrDefault(bank)?.Find<SoundClip>(name) is not { } clip)
        {
            Log.WarnOnce($"The sound bank \"{bank}\" has no \"{name}\".");
            // The 0 takes the place of an id. It cannot be mistaken for a sound, because ids count
            // up from 1.
            Answer(number, Failure, 0);
            return;
        }
        int id = ++lastEvent;
        // The answer goes first, since only then somebody listens for the reports.
        Answer(number, Success, id);
        // The part before the first underscore names the group: "BGM_Title" plays in "BGM", while
        // "VO_Hello" and "CH01_Hello" play in "VOICE".
        string channel = VoiceName.IsMatch(name) ? "VOICE" : name.Split('_')[0];
        var sound = events[id] = Sounds.Play(clip, new() { Group = Sounds.Group(channel), FadeIn = MathF.Max(fade, 0) });
        sound.Started.Finally(() => Answer(startReports, Success, id));
        sound.Ended.Finally(() =>
        {
            events.Remove(id);
            Answer(endReports, Success, id);
        });
    }

    void Answer(params ReadOnlySpan<int> words)
    {
        // Each word takes four bytes, so the answer (7, 0, 3) is 12 bytes long and starts with 07
        // 00 00 00.
        Span<byte> bytes = stackalloc byte[words.Length * 4];
        for (int i = 0; i < words.Length; i++) BinaryPrimitives.WriteInt32LittleEndian(bytes[(i * 4)..], words[i]);
        Report(bytes);
    }

    static string ReadText(BytesReader command) => ReadLetters(command, command.ReadInt32());

    static string ReadLetters(BytesReader command, int length)
    {
        string text = command.GetAsciiString(length);
        // The length does not count the byte after the text. Without this step, the next read
        // would start one byte too early.
        command.ReadByte();
        return text;
    }
}
