/*
 * Plays a clip once through the engine's Mixer and takes both the printed figures and the picture
 * from the resulting frames. Write draws the waves, then the notes, and the loop edges last, so
 * that they lie on top. Each column stands for an equal share of the clip; for its notes, NotesAt
 * cuts out a window around that moment and FourierTransform splits it into frequencies.
 */
using System.Numerics;
using Quorlane.Engine;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Music;

/// <summary>
/// Draws a packed sound for developers who cannot listen to it: its waves at the top, its notes from c2 to b8 below, and the edges of its loop in amber. Also
/// prints its measurements.
/// </summary>
static class SoundPicture
{
    /// <summary>
    /// Lowest is the pitch of c2, and 84 notes are seven octaves. Window must be a power of two, or
    /// FourierTransform would sort the values wrongly.
    /// </summary>
    const int Width = 1600, WaveHeight = 160, RowHeight = 8, Lowest = 36, Notes = 84, Window = 16384;

    public static void Write(string path, string picture)
    {
        if (Bundles.Find<SoundClip>(path) is not { } clip) { Console.Error.WriteLine($"There is no sound \"{path}\"."); return; }
        var frames = new Vector2[clip.Length];
        var mixer = new Mixer();
        mixer.Play(clip);
        mixer.Mix(frames);
        PrintMeasurements(clip, frames);
        using var bitmap = new SKBitmap(Width, WaveHeight + Notes * RowHeight);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(new SKColor(0xFF141B34));
        DrawWaves(canvas, frames);
        DrawNotes(canvas, frames);
        // End lies just after the loop, so its last frame is End - 1.
        if (clip.Loop is { } loop)
            foreach (int edge in new[] { loop.Start, loop.End - 1 })
                canvas.DrawRect((float)edge / frames.Length * Width, 0, 1, bitmap.Height, new() { Color = new(0xFFFFB547) });
        using var file = File.Create(picture);
        bitmap.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    static void PrintMeasurements(SoundClip clip, Vector2[] frames)
    {
        float peak = frames.Max(f => MathF.Max(MathF.Abs(f.X), MathF.Abs(f.Y)));
        // Equal channels leave side at 0, so the width is 0; sound in only one channel gives 0.5,
        // and opposite channels give 1.
        float middle = frames.Sum(f => (f.X + f.Y) * (f.X + f.Y)), side = frames.Sum(f => (f.X - f.Y) * (f.X - f.Y));
        Console.WriteLine($"{clip.Name}: {clip.Seconds:0.00} s, {clip.Size / 1024} KB ({clip.Size * 8f / clip.Length / clip.Channels:0.00} bits a value), " +
            $"loudness {Mastering.Loudness(frames):0.0} dB, highest {Decibels(peak):0.0} dB, width {side / (middle + side):0.00}");
        if (clip.Loop is not { } loop) return;
        // The loop jumps from its last frame to its first. A seam far larger than the steps near
        // the loop's start may be heard as a click.
        float seam = Vector2.Distance(frames[loop.End - 1], frames[loop.Start]);
        float usual = Enumerable.Range(loop.Start, 2000).Max(i => Vector2.Distance(frames[i], frames[i + 1]));
        Console.WriteLine($"  loop {(float)loop.Start / SoundClip.Rate:0.00} to {(float)loop.End / SoundClip.Rate:0.00} s, "
            + $"step at the seam {seam:0.0000}, usual steps up to {usual:0.0000}");
    }

    /// <summary>
    /// The tiny addend keeps silence finite, at -180 dB; a level of 1 gives 0 dB.
    /// </summary>
    static float Decibels(float level) => 20 * MathF.Log10(level + 1e-9f);

    static void DrawWaves(SKCanvas canvas, Vector2[] frames)
    {
        for (int x = 0; x < Width; x++)
        {
            // Multiply as long, because an int would overflow beyond about 1.34 million frames.
            // With fewer than 1600 frames some parts are empty, hence the Max in the division
            // below.
            var part = frames.AsSpan((int)((long)frames.Length * x / Width)..(int)((long)frames.Length * (x + 1) / Width));
            float peak = 0, power = 0;
            foreach (var frame in part)
            {
                peak = MathF.Max(peak, MathF.Max(MathF.Abs(frame.X), MathF.Abs(frame.Y)));
                power += frame.LengthSquared() / 2;
            }
            float mean = MathF.Sqrt(power / Math.Max(part.Length, 1));
            DrawBar(canvas, x, peak, new(0xFF1FA7A0));
            DrawBar(canvas, x, mean, new(0xFFF4F1E8));
        }
    }

    static void DrawBar(SKCanvas canvas, int x, float height, SKColor color) =>
        canvas.DrawRect(x, WaveHeight / 2f * (1 - height), 1, MathF.Max(1, WaveHeight * height), new() { Color = color });

    static void DrawNotes(SKCanvas canvas, Vector2[] frames)
    {
        var columns = new float[Width][];
        Parallel.For(0, Width, x => columns[x] = NotesAt(frames, (int)((long)frames.Length * x / Width)));
        var octaves = Enumerable.Range(0, Notes / 12).Select(o => columns.Average(c => c[(o * 12)..(o * 12 + 12)].Sum(v => v * v)));
        Console.WriteLine("  octaves from c2 up: " + string.Join("  ", octaves.Select(power => $"{Decibels(MathF.Sqrt(power)):0}")) + " dB");
        for (int x = 0; x < Width; x++)
            for (int note = 0; note < Notes; note++)
            {
                // Maps -68 dB and less to 0, and about -12.6 dB and more to 255; -40 dB gives 28 *
                // 4.6, cut to 128.
                byte light = (byte)Math.Clamp((Decibels(columns[x][note]) + 68) * 4.6f, 0, 255);
                int y = WaveHeight + (Notes - 1 - note) * RowHeight;
                // Leave a thin line below each c, which makes it easier to read the pitches.
                canvas.DrawRect(x, y, 1, note % 12 == 0 ? RowHeight - 1 : RowHeight, new() { Color = new(light, (byte)(light * 0.8f), (byte)(60 + light / 3)) });
            }
    }

    /// <summary>Returns how strong each note is around a moment.</summary>
    static float[] NotesAt(Vector2[] frames, int middle)
    {
        var values = new Complex[Window];
        for (int i = 0; i < Window; i++)
        {
            int at = middle + i - Window / 2;
            // Places outside the clip stay 0. The squared sine fades the window out at both ends,
            // since a hard cut would smear each tone over other notes.
            if (at >= 0 && at < frames.Length) values[i] = (frames[at].X + frames[at].Y) * Math.Pow(Math.Sin(Math.PI * i / Window), 2);
        }
        FourierTransform(values);
        var notes = new float[Notes];
        for (int note = 0; note < Notes; note++)
        {
            double Bin(double pitch) => 440 * Math.Pow(2, (pitch - 69) / 12) * Window / SoundClip.Rate;
            // A note owns the bins from half a semitone below it to half above. The upper edge
            // belongs to the next note, and Max keeps one bin if both edges round alike.
            int from = (int)Math.Round(Bin(note + Lowest - 0.5)), to = Math.Max(from, (int)Math.Round(Bin(note + Lowest + 0.5)) - 1);
            // A sine shares its strength with a mirrored negative frequency, and the window halves
            // it again. So 4 / Window turns amplitude 1 in the summed channels into about 1.
            for (int bin = from; bin <= to; bin++) notes[note] = MathF.Max(notes[note], (float)values[bin].Magnitude * 4 / Window);
        }
        return notes;
    }

    /// <summary>Carries out a Fourier transform: sorts the values by their bit-reversed indices, then combines pairs, pairs of pairs, and so on.</summary>
    static void FourierTransform(Complex[] values)
    {
        for (int i = 0, mirrored = 0; i < values.Length; i++)
        {
            if (i < mirrored) (values[i], values[mirrored]) = (values[mirrored], values[i]);
            // Adds 1 to mirrored from the highest bit down: clear the leading ones, then set the
            // first zero. With 8 values, mirrored runs 0, 4, 2, 6, 1, 5, 3, 7.
            int bit = values.Length / 2;
            for (; (mirrored & bit) != 0; bit /= 2) mirrored ^= bit;
            mirrored |= bit;
        }
        for (int half = 1; half < values.Length; half *= 2)
        {
            var turn = Complex.FromPolarCoordinates(1, -Math.PI / half);
            for (int start = 0; start < values.Length; start += 2 * half)
            {
                var turned = Complex.One;
                for (int i = start; i < start + half; i++, turned *= turn)
                {
                    var even = values[i];
                    var odd = values[i + half] * turned;
                    values[i] = even + odd;
                    values[i + half] = even - odd;
                }
            }
        }
    }
}
