using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.RegularExpressions;
using static Quorlane.Client.Framework.Native.AuloFunctionNumber;

namespace Quorlane.Client.Framework.Aulo;

public sealed partial class AudioServer
{
    /// <summary>The sounds that one command has started. Several sounds play together as tracks.</summary>
    sealed class PlayingEvent(string bank, PlayingSound[] tracks, float[] volumes)
    {
        int markers;

        public string Bank => bank;
        public PlayingSound[] Tracks => tracks;

        /// <summary>The volume of all tracks together. It is multiplied with the volume of each track.</summary>
        public float Volume { get; private set; } = 1;

        public void Stop(float fade) => Array.ForEach(tracks, track => track.Stop(fade));
        public void Pause(bool paused) => Array.ForEach(tracks, track => track.Paused = paused);
        public void MoveTo(Vector3 place, float seconds) => Array.ForEach(tracks, track => track.MoveTo(place, seconds));

        public void FadeTo(float volume, float seconds)
        {
            Volume = volume;
            for (int i = 0; i < tracks.Length; i++) tracks[i].FadeTo(volume * volumes[i], seconds);
        }

        public void FadeTrackTo(int track, float volume, float seconds) => tracks[track].FadeTo(Volume * (volumes[track] = volume), seconds);

        /// <summary>Returns the names of the loop marks that the sound has passed since the last call.</summary>
        public IEnumerable<string> TakeMarkers()
        {
            if (tracks[0].Clip.Loop is not { } loop) yield break;
            int passed = 2 * tracks[0].Rounds + (tracks[0].Position * SoundClip.Rate >= loop.Start ? 1 : 0);
            while (markers < passed) yield return markers++ % 2 == 0 ? AudioProject.MarkerTagLoopStart : AudioProject.MarkerTagLoopEnd;
        }
    }

    readonly Dictionary<int, PlayingEvent> events = [];
    int lastEvent;

    [GeneratedRegex("^(VO|CH[0-9][0-9])_")]
    private static partial Regex VoiceName { get; }

    static int StopEvents(IEnumerable<PlayingEvent> events)
    {
        foreach (var played in events) played.Stop(0);
        return Success;
    }

    int StopBankEvents(string bank) => StopEvents(events.Values.Where(played => played.Bank == bank));

    int Play()
    {
        int bankLength = command.ReadInt32(), nameLength = command.ReadInt32();
        float fade = command.ReadSingle();
        return Play(ReadLetters(bankLength), [ReadLetters(nameLength)], [1], new() { FadeIn = MathF.Max(fade, 0) });
    }

    int PlayAt()
    {
        int bankLength = command.ReadInt32(), nameLength = command.ReadInt32();
        var place = ReadPlace();
        return Play(ReadLetters(bankLength), [ReadLetters(nameLength)], [1], new() { Place = place });
    }

    /// <summary>
    /// Starts several sounds as tracks. The command contains only the addresses of their names and volumes. The client keeps that memory until the
    /// answer.
    /// </summary>
    int PlayTracks()
    {
        int count = checked((int)command.ReadInt64());
        nint bank = (nint)command.ReadInt64(), names = (nint)command.ReadInt64(), volumes = (nint)command.ReadInt64();
        var addresses = new nint[count];
        var levels = new float[count];
        Marshal.Copy(names, addresses, 0, count);
        Marshal.Copy(volumes, levels, 0, count);
        return Play(TextAt(bank), [.. addresses.Select(TextAt)], levels, new());
    }

    int Play(string bank, string[] names, float[] volumes, SoundSettings settings)
    {
        var found = banks.GetValueOrDefault(bank);
        SoundClip?[] clips = [.. names.Select(name => found?.Find<SoundClip>(name))];
        if (clips.Length == 0 || clips.Contains(null))
        {
            Log.WarnOnce($"The sound bank \"{bank}\" has no \"{string.Join(',', names)}\".");
            values.Write(0);
            return Failure;
        }
        int id = ++lastEvent;
        var tracks = Sounds.Mixer.Play(clips.Select((clip, i) => (clip!, settings with { Volume = volumes[i], Group = Sounds.Group(ChannelOf(names[i])) })));
        events[id] = new(bank, tracks, volumes);
        tracks[0].Started.Finally(() => Report(EAulo_SetPlayStartCallback, id));
        Promise.All(tracks.Select(track => track.Ended)).Finally(() =>
        {
            events.Remove(id);
            Report(EAulo_SetPlayCompletedCallback, id);
        });
        values.Write(id);
        return Success;
    }

    /// <summary>
    /// Reports each loop mark that a sound has passed. The client need not react, because a sound goes back to the start of its loop by itself.
    /// </summary>
    void ReportMarkers()
    {
        if (!reports.TryGetValue(EAulo_SetMarkerFoundCallback, out int number)) return;
        foreach (var (id, played) in events)
            foreach (string marker in played.TakeMarkers())
            {
                values.Clear();
                values.Write(id);
                values.Write(marker.Length);
                values.WriteAscii(marker);
                Answer(number, Success);
            }
    }

    PlayingEvent? ReadEvent() => events.GetValueOrDefault(command.ReadInt32());
    Vector3 ReadPlace() => new(command.ReadSingle(), command.ReadSingle(), command.ReadSingle());

    static string ChannelOf(string name) => VoiceName.IsMatch(name) ? "VOICE" : name.Split('_')[0];

    static unsafe string TextAt(nint address) => Encoding.ASCII.GetString(MemoryMarshal.CreateReadOnlySpanFromNullTerminated((byte*)address));
}
