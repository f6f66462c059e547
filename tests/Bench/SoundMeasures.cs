using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Bench;

static class SoundMeasures
{
    const int Count = 10;

    /// <summary>Mixes a second of ten pieces of music, compared with adding up ten sounds that are uncompressed in memory.</summary>
    public static (Action, Action) Mixing()
    {
        var clip = Bundles.Find<SoundClip>("bank_boot/BGM_TITLE")!;
        var second = new Vector2[SoundClip.Rate];
        var unpacked = new Vector2[Count][];
        var mixer = new Mixer();
        for (int i = 0; i < Count; i++)
        {
            mixer.Play(clip, new() { From = i, Volume = 0.1f });
            unpacked[i] = new Vector2[SoundClip.Rate];
        }
        return (() => mixer.Mix(second), () =>
        {
            foreach (var sound in unpacked)
                for (int i = 0; i < second.Length; i++) second[i] += sound[i] * 0.1f;
        });
    }
}
