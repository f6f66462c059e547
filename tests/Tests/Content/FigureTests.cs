/*
 * Compares the names that rules, sheets and cues lead to with what the bundles really contain. The
 * tests gather what is missing as readable text and expect to find nothing, so one failed run can
 * list many gaps. Missing does this for plain lists of names; tests that need a bone, a part or a
 * clip open the asset itself. File names often come from Core.Files, which is asked with the Crc32
 * of a code and answers with an empty string when it has no such file.
 */
using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Story;
using Quorlane.Engine;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;

namespace Quorlane.Tests;

/// <summary>Tests that every model, picture, movement and effect exists that the game finds by the name of a character, an item or a place.</summary>
public class FigureTests : EngineTest
{
    static readonly string[] everybodysBones = ["PG_root", "PG_Neck"];
    static readonly string[] characterBones = [.. everybodysBones, "PT_Weapon", "PT_WeaponEx", "Head", "Center", "Mouth", "PT_R_Hand", "PT_L_Hand",
        "EX_SP1", "EX_SP2", "EX_SP3", "Pelvis", "R_Forearm", "L_Forearm"];
    static readonly string[] moods = ["", "_FINE", "_ANGRY", "_SAD", "_SURPRISE"];
    static readonly string[] places = ["floor1", "floor4", "wall1", "wall2", "low1", "pillar", "door", "stairsdown", "stairsup", "portal", "exit", "water",
        "prop1"];

    /// <summary>
    /// Reports each name that the bundle does not hold as an asset of this kind, as "bundle/name".
    /// Upper and lower case must match, and an asset of the same name but another kind does not
    /// count.
    /// </summary>
    static IEnumerable<string> Missing(string bundle, Type kind, IEnumerable<string> names)
    {
        var there = Bundles.Load(bundle).Contents.Where(c => c.Kind == kind).Select(c => c.Name).ToHashSet();
        return names.Where(n => !there.Contains(n)).Select(n => $"{bundle}/{n}");
    }

    [Fact]
    public void Whoever_has_a_face_has_a_figure()
    {
        var missing = new List<string>();
        string[] everybody = [.. Bundles.Load("icon").Contents.Select(c => c.Name).Where(n => n.StartsWith("UI_Face_"))
            .Select(n => n["UI_Face_".Length..])];
        foreach (string who in everybody)
        {
            // Whoever has a standing picture counts as a character and needs the longer list of
            // bones and a picture for each mood. Others need only the two common bones.
            bool isCharacter = GameCore.Core.Files.Find(FileKind.Standing, Crc32.Of(who)) != "";
            var figure = Bundles.Find<SceneObject>($"{who}/{who}");
            var bones = isCharacter ? characterBones : everybodysBones;
            // A figure that does not exist finds no bone either, so it is reported once for each
            // bone it should have.
            missing.AddRange(bones.Where(bone => figure?.Find(bone) == null).Select(bone => $"{who}: {bone}"));
            if (!isCharacter) continue;
            // Each mood picture lies in a bundle of its own, named like the picture but in lower
            // case.
            missing.AddRange(moods.Select(mood => $"st_{who}{mood}").SelectMany(name => Missing(name.ToLowerInvariant(), typeof(Sprite), [name])));
        }
        // Without this, an icon bundle with no faces would pass, because there would be nobody to
        // check.
        Assert.True(everybody.Length > 40);
        Assert.Empty(missing);
    }

    /// <summary>
    /// Each line of the sheet needs three large pictures, ending in _1, _2 and _3, in one bundle,
    /// and a card in another. Both bundles have lower-case names.
    /// </summary>
    [Fact]
    public void Whoever_a_player_can_own_has_a_card_and_a_large_picture() => Assert.Empty(new Sheet("characters").Lines.SelectMany(line =>
    {
        string file = GameCore.Core.Files.Find(FileKind.OnePicture, Crc32.Of(line.Code)), card = "LEADER_THUMBNAIL_" + line.Code;
        return Missing(file.ToLowerInvariant(), typeof(Sprite), [file + "_1", file + "_2", file + "_3"])
            .Concat(Missing(card.ToLowerInvariant(), typeof(Sprite), [card]));
    }));

    /// <summary>If the position, rotation or scale of a bone is not a number, this bone and all that hangs on it disappear from the picture.</summary>
    [Fact]
    public void Every_moment_of_a_movement_can_be_shown() => Assert.Empty(
        from bundle in Bundles.Available
        from clip in Bundles.Load(bundle).Contents.Where(content => content.Kind == typeof(ClipFile))
        from track in Bundles.Find<ClipFile>($"{bundle}/{clip.Name}")!.Tracks
        where track.Transforms.Any(place => float.IsNaN(place.Position.LengthSquared() + place.Rotation.LengthSquared() + place.Scale.LengthSquared()))
        select $"{bundle}/{clip.Name}: {track.Bone}");

    /// <summary>Looks up everything that a run can show, by the names that the game core uses.</summary>
    [Fact]
    public void Whatever_a_run_shows_is_there()
    {
        var rules = GameTables.Shared;
        // Stairs, and items for which GroundParts names a part, are left out here. The others are
        // looked up by kind: traps in "trap", a gimmick in the bundle named like its model, the
        // rest in "item".
        string[] models = [.. rules.Species.Select(species => $"{Looks.Of(species).Bundle}/{species.Code}"),
            .. rules.Items.Where(type => type.Kind != ItemKind.Stairs && GroundParts.PartFor(new(1, type) { IsSeen = true }) == null).Select(Looks.Of)
                .Select(look => $"{look.Kind switch { ModelKind.Trap => "trap", ModelKind.Gimmick => look.Model, _ => "item" }}/{look.Model}")];
        string[] effects = [.. Cues.All.Select(cue => cue.Effect).Where(name => name != "").Select(name => "effect/" + name)];
        Assert.DoesNotContain(models.Concat(effects).Distinct(), name => Bundles.Find<SceneObject>(name) == null);
        Assert.Empty(Missing("manpu", typeof(Sprite), rules.Statuses.Select(status => status.Code)));
        Assert.Empty(Missing("icon", typeof(Sprite), rules.Guises.Select(guise => GameCore.Core.Files.Find(FileKind.ItemIcon, Crc32.Of(guise.Code)))));
        Assert.Empty(Cues.All.Select(cue => cue.Sound).Where(name => name != "").Except(TextTables.Shared.Sounds));
    }

    /// <summary>Only characters have the movements for certain skills, so no monster may have such a skill.</summary>
    [Fact]
    public void Everybody_can_move_as_their_skills_say()
    {
        var files = GameCore.Core.Files;
        // A skill leads to its motion through the cue "Acted" plus its code; without a cue or a
        // motion there is nothing to check. The clip may lie in either of the species' two
        // movement bundles. A species with neither bundle is reported, since Any is false for an
        // empty list.
        Assert.Empty(from species in GameTables.Shared.Species
                     from skill in species.Skills
                     let motion = Cues.Find("Acted " + skill.Code)?.Motion ?? ""
                     let bundles = new[] { FileKind.Movements, FileKind.SkillMovements }.Select(kind => files.Find(kind, Crc32.Of(species.Code))).Where(name => name != "")
                     where motion != "" && !bundles.Any(bundle => Bundles.Find<ClipFile>($"{bundle}/bd_{motion}") != null)
                     select $"{species.Code}: {motion}");
    }

    /// <summary>Each word of a cue must name something that exists, such as an event, skill, status or item. Otherwise the cue would never play.</summary>
    [Fact]
    public void Cues_belong_to_what_can_happen()
    {
        var rules = GameTables.Shared;
        // These codes are taken out whole before the rest are split at spaces. "Boss floor" would
        // otherwise be read as an event and a kind.
        string[] moments = ["Floor", "Boss floor", "Leaving", "Pointed", "Boss", "Challenge", "Treasure"];
        string[] events = [.. typeof(Event).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Event))).Select(type => type.Name), "Bears", "Boss"];
        string[] kinds = ["party", "boss", "skill", "critical", "nothing", "well", "much",
            .. rules.Skills.Select(skill => skill.Code), .. rules.Statuses.Select(status => status.Code),
            .. rules.Items.Select(item => item.Code), .. rules.Species.Where(species => species.Boss).Select(species => species.Code),
            .. new[] { typeof(Purpose), typeof(Element), typeof(StatusSort), typeof(ItemKind), typeof(Outcome) }.SelectMany(Enum.GetNames)];
        // The first word must match an event exactly. The words after it may differ from the known
        // kinds in upper and lower case.
        Assert.All(Cues.Codes.Except(moments).Select(code => code.Split(' ')), words =>
            Assert.True(events.Contains(words[0]) && words[1..].All(kind => kinds.Contains(kind, StringComparer.OrdinalIgnoreCase)), string.Join(' ', words)));
        Assert.Empty(Missing("cameraanimation", typeof(MotionSet), Cues.All.Select(cue => cue.Ride).Where(ride => ride != "")));
        Assert.All(rules.Species.Where(species => species.Boss), boss => Assert.NotNull(Cues.Find($"Boss {boss.Code}")));
        // The pattern also fails for null, so a scene that does not exist is reported here as
        // well.
        Assert.All(Cues.All.Select(cue => cue.Scene).Where(scene => scene != ""), scene => Assert.True(Bundles.Find<Timeline>(scene) is { Length: > 0 and < 6 }, scene));
        Assert.All(Cues.All.Select(cue => cue.Effect).Where(effect => effect != ""), effect => Assert.True(GameCore.Core.Effects.ContainsKey(Crc32.Of(effect)), effect));
    }

    /// <summary>
    /// A skill with a scene needs a caption clip in it whose text is exactly the skill's name. A
    /// renamed skill therefore fails here until its scene is changed too.
    /// </summary>
    [Fact]
    public void Skills_have_their_own_names_in_their_scenes() => Assert.Empty(
        from skill in GameTables.Shared.Skills
        let scene = Cues.Find("Acted " + skill.Code)?.Scene ?? ""
        where scene != "" && !Bundles.Find<Timeline>(scene)!.AllTracks.SelectMany(track => track.Clips)
            .Any(clip => clip.Asset is TimelineCaptionPlayableAsset caption && caption.Text == skill.Name)
        select skill.Code);

    [Fact]
    public void Every_weapon_can_be_held_in_every_movement()
    {
        // The first three characters of an equipment name tell how it is held, and they end the
        // clip names, as in "bd_walk_right_w11". The hold w11 is checked even if no equipment has
        // it.
        string[] holds = [.. Bundles.Load("equip").Contents.Select(c => c.Name[..3]).Distinct(), "w11"];
        var clips = new[] { "body", "body_skill" }.SelectMany(bundle => Bundles.Load(bundle).Contents).Select(c => c.Name);
        Assert.Empty(CharacterModel.HeldMovements.SelectMany(m => holds.Select(h => $"bd_{m}_{h}")).Except(clips));
        Assert.Empty(Missing("body", typeof(ClipFile), new[] { "bd_walk_left", "bd_walk_right_w11", "bd_wait00_left", "bd_deadloop" }));
    }

    [Fact]
    public void Every_place_has_its_parts()
    {
        string[] terrains = [.. Bundles.Available.Where(b => b.StartsWith("terrain_"))];
        // If no bundle had this prefix, the check below would pass without looking at anything.
        Assert.NotEmpty(terrains);
        bool Has(string terrain, string part) => Bundles.Find<SceneObject>($"{terrain}/{terrain}")?.Find(part) != null;
        Assert.Empty(terrains.SelectMany(t => places.Where(part => !Has(t, part)).Select(part => $"{t}: {part}")));
    }

    /// <summary>When a movement repeats, all bones must be back where they began. This includes hair and capes, which only follow the body.</summary>
    [Fact]
    public void Loops_end_where_they_begin()
    {
        var jumps = new List<string>();
        foreach (string bundle in Bundles.Available.Where(b => b.StartsWith("body")))
            foreach (var clip in Bundles.Load(bundle).Contents.Select(c => Bundles.Find<ClipFile>($"{bundle}/{c.Name}")!).Where(c => c.Loops))
                jumps.AddRange(clip.Tracks.Where(t => Distance(t.Transforms[0], t.Transforms[^1]) > 0.03f).Select(t => $"{bundle}/{clip.Name}: {t.Bone}"));
        Assert.Empty(jumps);
    }

    /// <summary>
    /// Adds the gaps in position, scale and rotation. For the rotation it turns the point (1, 1, 1)
    /// both ways and measures how far apart the results are, because the quaternions q and -q
    /// differ as numbers but mean the same rotation. A turn of one degree about Y gives about 0.025
    /// and stays under the limit of 0.03; two degrees give 0.049.
    /// </summary>
    static float Distance(Engine.Transform a, Engine.Transform b) =>
        Vector3.Distance(a.Position, b.Position) + Vector3.Distance(a.Scale, b.Scale) + Vector3.Distance(Vector3.Transform(Vector3.One, a.Rotation),
            Vector3.Transform(Vector3.One, b.Rotation));
}
