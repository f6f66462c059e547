using System.Text.RegularExpressions;
using Quorlane.Client.Story;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;

namespace Quorlane.TestScenes;

/// <summary>Finds names in cut-scenes that do not exist, such as those of actors, sounds and effects. Clips with such names would show nothing.</summary>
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

    /// <summary>
    /// Returns the mistake if a shot shows an actor without a track; null if there is none. The camera would show an empty place, because actors
    /// without a track are hidden.
    /// </summary>
    static string? HiddenIn(ClipAsset clip, Timeline scene) =>
        clip is TimelineShotPlayableAsset shot && shot.Of.Split(' ').FirstOrDefault(who => !scene.Tracks.Exists(track => track.Name == who)) is { } hidden
            ? $"a shot of \"{hidden}\", which stays hidden, because it has no track." : null;

    /// <summary>Matches the names of actors: PLAYER_01 for a single one, or ENEMY_ for a whole side.</summary>
    [GeneratedRegex(@"^(PLAYER|ENEMY)_(\d\d)?$")]
    private static partial Regex Actor { get; }
}
