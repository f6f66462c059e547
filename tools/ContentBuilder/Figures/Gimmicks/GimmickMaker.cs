/*
 * Turns the XML files in looks/gimmicks into finished objects: one model per file, and one clip
 * file per clip or variant in its rig. The file name without its extension does all the selecting,
 * since it names the output and picks the builder in Build. A builder shapes solids, colours them
 * and adds them to a Sculpture made from the rig's skeleton, under names such as "Post" or
 * "Wheel". A new XML file therefore also needs a case in Build, or a name that Hour.Find knows.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Gimmicks.Home;
using Quorlane.ContentBuilder.Figures.Motions;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Gimmicks;

/// <summary>
/// Makes objects with rigs of their own, such as traps and the parts of the home hall. The bundle of each has its model, and its clips if it moves.
/// </summary>
sealed class GimmickMaker : IContentMaker
{
    public string CodeFolder => "Figures/Gimmicks";
    public IEnumerable<string> SharedCode => ["Figures/Shapes", "Figures/Motions", "Figures/Drawing", "Figures/Terrain"];

    public IEnumerable<Part> Plan(ContentFolder content) => content.Files("looks/gimmicks", "*.xml").Select(file =>
    {
        string name = Path.GetFileNameWithoutExtension(file);
        return new Part(name, name, [file], output =>
        {
            // Read the rig inside the callback, so that planning needs no more than the file
            // names. The model and the clips then come from the same rig.
            var rig = new Rig(file);
            output.Write(name + ".model", Build(name, rig.Skeleton).Write);
            foreach (var clip in rig.ClipsAndVariants) output.Write(clip.Name + ".clip", clip.Write);
        });
    });

    /// <summary>
    /// The first matching arm wins, so the exact "home_" names must be matched before the prefix
    /// arm: "home_gate" goes to Gate, while a "home_" name with no arm of its own goes to
    /// Hour.Find. A name without that prefix and without an arm stops with a FormatException.
    /// </summary>
    static ModelFile Build(string name, Skeleton skeleton) => name switch
    {
        "noticeboard" => Noticeboard(new(skeleton)),
        "valve" => Valve(new(skeleton)),
        "trap_spring" => Spring(new(skeleton)),
        "home_hall" => Hall.Build(skeleton),
        "home_gate" => Gate.Build(new(skeleton)),
        "home_banner_a" => Boards.Back(new(skeleton)),
        "home_banner_b" => Boards.Front(new(skeleton)),
        "home_gacha" => Boards.Machine(new(skeleton)),
        "home_gacha_light" => Boards.Bulbs(new(skeleton)),
        "home_festival" => Seasons.Festival(new(skeleton)),
        "home_snow" => Seasons.Snow(new(skeleton)),
        _ when name.StartsWith("home_") => Hour.Find(name).Build(new(skeleton)),
        _ => throw new FormatException($"There is no gimmick \"{name}\" in GimmickMaker."),
    };

    static ModelFile Valve(Sculpture model)
    {
        // The post is 0.1 thick from its axis between heights 0.12 and 0.5. The wheel at z -0.16
        // thus stands clear in front of it.
        var post = Solids.Stack(8, new Level(0, 0.24f), new(0.07f, 0.22f), new(0.1f, 0.12f), new(0.5f, 0.1f), new(0.55f, 0.16f), new(0.62f, 0.14f));
        var wheel = Valves.Wheel(0.22f, new(SKColor.Parse("#D9832A")), SKColor.Parse("#FFB547")).At(0, 0.42f, -0.16f);
        return model.Add(post.In(SKColor.Parse("#4E5676")), "Post").Add(wheel.Lit, "Wheel").Add(wheel.Glow!, "Wheel", Sculpture.Glow).ToModel();
    }

    static ModelFile Spring(Sculpture model)
    {
        var frame = Solids.Box(0.72f, 0.05f, 0.72f, 0.015f);
        // With 8 points to a turn, the 25 points make three full turns. They climb from 0.05, the
        // top of the frame, to 0.05 + 24 * 0.0035 = 0.134, just inside the plate that starts at
        // 0.13.
        var coil = Solids.Tube(5, [.. Enumerable.Range(0, 25)
            .Select(i => (new Vector3(MathF.Cos(i * MathF.Tau / 8) * 0.16f, 0.05f + i * 0.0035f, MathF.Sin(i * MathF.Tau / 8) * 0.16f), 0.018f))]);
        var plate = Solids.Box(0.56f, 0.035f, 0.56f, 0.012f).At(0, 0.13f, 0);
        var knob = Solids.Stack(12, new Level(0.16f, 0.2f), new(0.19f, 0.18f));
        return model.Add(frame.In(SKColor.Parse("#4E5676")), "Frame").Add(coil.In(SKColor.Parse("#C9D2E6")), "Frame")
            .Add(plate.In(SKColor.Parse("#4FB8A8")), "Plate").Add(knob.In(SKColor.Parse("#FFFDF6")), "Plate").ToModel();
    }

    static ModelFile Noticeboard(Sculpture model)
    {
        const float Half = 0.66f, Height = 0.5f, Top = 1.5f;
        var post = Solids.Stack(8, new Level(0, 0.09f), new(0.08f, 0.06f), new(1.78f, 0.05f), new(1.84f, 0)).At(Half + 0.14f, 0, 0).WithMirrored()
            + Solids.Box(Half * 2 + 0.42f, 0.07f, 0.09f, 0.015f).At(0, 1.66f, 0);
        var frame = Solids.Box(Half * 2 + 0.08f, Height + 0.08f, 0.06f, 0.015f).At(0, Top - Height, 0);
        var chains = Solids.Stack(6, new Level(Top, 0.014f), new(1.64f, 0.014f)).At(Half - 0.08f, 0, 0).WithMirrored();
        model.Add(post.In(SKColor.Parse("#7A5238")), "Post").Add(frame.In(SKColor.Parse("#D9A24A")), "Board").Add(chains.In(SKColor.Parse("#5A6078")), "Board");
        foreach (var (material, turn) in new[] { ("m_banner_a01", 0), ("m_banner_a02", 180) })
        {
            // Each side of the board has its own picture, which is only seen from the front. The picture begins at the viewer's left.
            var face = Solids.Box(Half * 2, Height, 0.01f).Mapped(at => new(0.5f - at.X / Half / 2, 1 - at.Y / Height)).In(SKColor.Parse("#FFFFFF"));
            // Push the face out before turning it: the half turn then carries the second picture
            // from z 0.035 to -0.035, on the other side of the frame. Turned first, both would end
            // up on the same side.
            model.Add(face.At(0, 0, 0.035f).Turned(0, turn, 0).At(0, Top - Height, 0), "Board", material);
        }
        return model.ToModel();
    }
}
