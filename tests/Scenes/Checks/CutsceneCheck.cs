using System.Text.RegularExpressions;
using Quorlane.Client.Story;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;

namespace Quorlane.TestScenes;

/// <summary>Looks for names in cut-scenes that stand for nobody and nothing, so that a clip would show nothing.</summary>
static partial class CutsceneCheck
{
    static readonly string[] folders = ["boss", "skill"];

    static readonly HashSet<string> sounds = [.. SoundBanks.All.SelectMany(bank => bank.Sounds)];
    static readonly string[] movements = [.. new[] { "body", "body_skill" }.SelectMany(bundle => Bundles.Load(bundle).Contents).Select(movement => movement.Name)];

    public static IEnumerable<string> Find()
    {
        var there = folders.SelectMany(folder => Bundles.Load(folder).Contents.Where(file => file.Kind == typeof(Timeline)).Select(file => $"{folder}/{file.Name}")).ToHashSet();
        var played = Cues.All.Select(cue => cue.Scene).Where(scene => scene != "").ToHashSet();
        return
        [
            .. played.Except(there).Select(scene => $"cues.tsv: there is no cut-scene \"{scene}\"."),
            .. there.Except(played).Select(scene => $"{PlaceOf(scene)}: no row of cues.tsv plays it."),
            .. (from scene in there
                from track in Bundles.Find<Timeline>(scene)!.AllTracks
                where track is not TimelineParticleEffectPlayableTrackAsset
                from clip in track.Clips
                let mistake = MistakeIn(clip.Asset, track.Root.Name) ?? HiddenIn(clip.Asset, Bundles.Find<Timeline>(scene)!)
                where mistake != null
                select $"{PlaceOf(scene)}: {mistake}").Distinct(),
        ];
    }

    static string PlaceOf(string scene) => $"content/timelines/{scene}.xml";

    static string? MistakeIn(ClipAsset clip, string actor) => clip switch
    {
        TimelineQelSoundPlayableAsset sound => sounds.Contains(sound.PlaySE) ? null : $"there is no sound \"{sound.PlaySE}\".",
        TimelineShotPlayableAsset shot => shot.Of.Split(' ').FirstOrDefault(who => !Actor.IsMatch(who)) is { } nobody ? $"a shot of \"{nobody}\", which is not an actor such as PLAYER_01 or ENEMY_." : null,
        TimelineQelEventPlayableAsset or TimelineWorldColorPlayableAsset or not TimelineQelBasePlayableAsset => null,
        _ when !Actor.IsMatch(actor) => $"the track \"{actor}\" has a clip for actors, but is not named like one, such as PLAYER_01 or ENEMY_.",
        TimelineSparkPlayableAsset spark when !Core.Effects.ContainsKey(Crc32.Of(spark.Effect)) => $"there is no effect \"{spark.Effect}\".",
        TimelineAttackAnimationPlayableAsset attack when !movements.Any(name => name.StartsWith($"bd_{attack.Movement}")) => $"there is no movement \"{attack.Movement}\".",
        _ => null,
    };

    /// <summary>Whoever has no track is no part of the scene, so that the camera would look at an empty place.</summary>
    static string? HiddenIn(ClipAsset clip, Timeline scene) =>
        clip is TimelineShotPlayableAsset shot && shot.Of.Split(' ').FirstOrDefault(who => !scene.Tracks.Exists(track => track.Name == who)) is { } hidden
            ? $"a shot of \"{hidden}\", which stays hidden, because it has no track." : null;

    /// <summary>One by his number, or all of a side.</summary>
    [GeneratedRegex(@"^(PLAYER|ENEMY)_(\d\d)?$")]
    private static partial Regex Actor { get; }
}
