using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Music;

/// <summary>Records a score: plays every track, mixes them with an echo, and cuts the result to its loop or to its end.</summary>
sealed class Studio(Score score, Func<string, Instrument> instruments)
{
    /// <summary>Seconds to record after the last bar, so that the last notes can ring out.</summary>
    const float Ringing = 5;

    /// <summary>How many seconds at the end of a loop are blended with the sound before the loop's start, so that the loop repeats smoothly.</summary>
    const float Seam = 0.05f;

    readonly Performance performance = new(score);

    public SoundClip Record(string name)
    {
        // Start the loop some seconds late, and end it as many seconds later. So the last notes continue to ring when the loop begins again.
        int ringing = (int)(Ringing * SoundClip.Rate);
        if (score.LoopFrom != null) ringing = Math.Min(ringing, performance.End - performance.LoopStart);
        var frames = Mix(performance.End + ringing);
        Mastering.SetLoudness(frames, score.Loud);
        Mastering.Limit(frames);
        if (score.LoopFrom == null) return SoundEncoder.Encode(name, Trimmed(frames));
        var loop = new SoundLoop(performance.LoopStart + ringing, frames.Length);
        CloseLoop(frames, loop);
        return SoundEncoder.Encode(name, frames, loop);
    }

    Vector2[] Mix(int length)
    {
        var tracks = new Vector2[score.Tracks.Count][];
        try { Parallel.For(0, tracks.Length, i => tracks[i] = Record(score.Tracks[i], length)); }
        catch (AggregateException several) { throw several.InnerExceptions[0]; }
        var direct = new Vector2[length];
        var toRoom = new Vector2[length];
        for (int i = 0; i < tracks.Length; i++)
        {
            var track = score.Tracks[i];
            var sides = new Vector2(Math.Min(1, 1 - track.Pan), Math.Min(1, 1 + track.Pan));
            for (int at = 0; at < length; at++)
            {
                direct[at] += tracks[i][at] * sides;
                toRoom[at] += tracks[i][at] * sides * track.Room;
            }
        }
        var room = new RoomEcho { Seconds = score.Room };
        foreach (ref var frame in toRoom.AsSpan()) frame = room.AddFrame(frame);
        Effects.CutBelow(toRoom, 180);
        for (int at = 0; at < length; at++) direct[at] += toRoom[at];
        return direct;
    }

    Vector2[] Record(Track track, int length)
    {
        var instrument = instruments(track.Instrument);
        var synthesiser = new Synthesiser(instrument);
        var frames = new Vector2[length];
        foreach (var note in performance.NotesOf(track))
        {
            synthesiser.Play(note, frames);
            if (score.LoopFrom != null && note.Start >= performance.LoopStart)
                synthesiser.Play(note with { Start = note.Start + performance.End - performance.LoopStart }, frames);
        }
        Effects.CutBelow(frames, track.Above);
        if (instrument.Chorus > 0) Effects.Chorus(frames, instrument.Chorus);
        Mastering.SetLoudness(frames, track.Loud);
        return frames;
    }

    static void CloseLoop(Span<Vector2> frames, SoundLoop loop)
    {
        int length = Math.Min((int)(Seam * SoundClip.Rate), loop.Start);
        for (int i = 1; i <= length; i++)
            frames[loop.End - i] = Vector2.Lerp(frames[loop.Start - i], frames[loop.End - i], (i - 1f) / length);
    }

    /// <summary>Returns the sound without the silence at its end.</summary>
    static Vector2[] Trimmed(Vector2[] frames)
    {
        const float silence = 0.0005f;
        const int fade = SoundClip.Rate / 100;
        int length = Math.Min(frames.Length, Array.FindLastIndex(frames, f => f.Length() > silence) + 1 + fade);
        for (int i = 1; i <= Math.Min(fade, length); i++) frames[length - i] *= (i - 1f) / fade;
        return frames[..length];
    }
}
