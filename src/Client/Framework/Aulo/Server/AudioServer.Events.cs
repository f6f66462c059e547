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
        /// <summary>The number of loop marks that <see cref="TakeMarkers"/> has returned.</summary>
        int reportedMarkers;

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

        public void FadeTrackTo(int track, float volume, float seconds)
        {
            volumes[track] = volume;
            tracks[track].FadeTo(Volume * volume, seconds);
        }

        /// <summary>Returns the names of the loop marks that the sound has passed since the last call.</summary>
        public IEnumerable<string> TakeMarkers()
        {
            var sound = tracks[0];
            if (sound.Clip.Loop is not { } loop) yield break;
            bool hasPassedStart = sound.Position * SoundClip.Rate >= loop.Start;
            // Each time the sound has played its loop section, it has passed two marks: the start and the end of the section.
            int passedMarkers = 2 * sound.Rounds + (hasPassedStart ? 1 : 0);
            while (reportedMarkers < passedMarkers)
            {
                bool isStart = reportedMarkers % 2 == 0;
                reportedMarkers++;
                yield return isStart ? AudioProject.MarkerTagLoopStart : AudioProject.MarkerTagLoopEnd;
            }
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
        float fadeSeconds = command.ReadSingle();
        string bank = ReadLetters(bankLength);
        string name = ReadLetters(nameLength);
        return Play(bank, [name], volumes: [1], new() { FadeIn = MathF.Max(fadeSeconds, 0) });
    }

    int PlayAt()
    {
        int bankLength = command.ReadInt32(), nameLength = command.ReadInt32();
        var place = ReadPlace();
        string bank = ReadLetters(bankLength);
        string name = ReadLetters(nameLength);
        return Play(bank, [name], volumes: [1], new() { Place = place });
    }

    /// <summary>Starts several sounds together, as the tracks of one event.</summary>
    int PlayTracks()
    {
        // The command contains the number of tracks, and then three pointers to memory of the client.
        int count = checked((int)command.ReadInt64());
        nint bankAddress = (nint)command.ReadInt64();
        nint namesAddress = (nint)command.ReadInt64();
        nint volumesAddress = (nint)command.ReadInt64();
        var nameAddresses = new nint[count];
        var volumes = new float[count];
        Marshal.Copy(namesAddress, nameAddresses, 0, count);
        Marshal.Copy(volumesAddress, volumes, 0, count);
        string bank = TextAt(bankAddress);
        string[] names = [.. nameAddresses.Select(TextAt)];
        return Play(bank, names, volumes, settings: new SoundSettings());
    }

    int Play(string bank, string[] names, float[] volumes, SoundSettings settings)
    {
        var loadedBank = banks.GetValueOrDefault(bank);
        SoundClip?[] clips = [.. names.Select(name => loadedBank?.Find<SoundClip>(name))];
        if (clips.Length == 0 || clips.Contains(null))
        {
            Log.WarnOnce($"The sound bank \"{bank}\" has no \"{string.Join(',', names)}\".");
            answerValues.Write(0);
            return Failure;
        }
        lastEvent++;
        int id = lastEvent;
        var tracks = Sounds.Mixer.Play(clips.Select((clip, i) => (clip!, SettingsOf(i))));
        events[id] = new(bank, tracks, volumes);
        ReportStartAndEnd(id, tracks);
        answerValues.Write(id);
        return Success;

        SoundSettings SettingsOf(int track) => settings with { Volume = volumes[track], Group = Sounds.Group(ChannelOf(names[track])) };
    }

    void ReportStartAndEnd(int id, PlayingSound[] tracks)
    {
        tracks[0].Started.Finally(() => Report(EAulo_SetPlayStartCallback, id));
        Promise.All(tracks.Select(track => track.Ended)).Finally(() =>
        {
            events.Remove(id);
            Report(EAulo_SetPlayCompletedCallback, id);
        });
    }

    /// <summary>Reports the loop marks that sounds have passed. Sounds loop by themselves, so the client need not react.</summary>
    void ReportMarkers()
    {
        if (!reportSequenceNumbers.TryGetValue(EAulo_SetMarkerFoundCallback, out int reportNumber)) return;
        foreach (var (id, sound) in events)
            foreach (string marker in sound.TakeMarkers())
            {
                answerValues.Clear();
                answerValues.Write(id);
                answerValues.Write(marker.Length);
                answerValues.WriteAscii(marker);
                Answer(reportNumber, Success);
            }
    }

    PlayingEvent? ReadEvent() => events.GetValueOrDefault(command.ReadInt32());
    Vector3 ReadPlace() => new(command.ReadSingle(), command.ReadSingle(), command.ReadSingle());

    static string ChannelOf(string name) => VoiceName.IsMatch(name) ? "VOICE" : name.Split('_')[0];

    static unsafe string TextAt(nint address) => Encoding.ASCII.GetString(MemoryMarshal.CreateReadOnlySpanFromNullTerminated((byte*)address));
}
