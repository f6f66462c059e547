/*
 * Plans one part for each rig file, whose callback loads the rig and writes its clips, variants
 * included.
 */
using Quorlane.ContentBuilder.Core;

namespace Quorlane.ContentBuilder.Figures.Motions;

/// <summary>Makes the movements that several figures share, in one bundle for each rig.</summary>
sealed class MotionMaker : IContentMaker
{
    public string CodeFolder => "Figures/Motions";
    public IEnumerable<string> SharedCode => ["Figures/Shapes"];

    /// <summary>
    /// The sources include the rig that this one is "like", because its bones, poses and variants
    /// also shape the clips.
    /// </summary>
    public IEnumerable<Part> Plan(ContentFolder content) =>
        content.Files("looks/rigs", "*.xml").Select(file => new Part(BundleOf(file), Path.GetFileNameWithoutExtension(file), Rig.FilesOf(file), output =>
        {
            foreach (var clip in new Rig(file).ClipsAndVariants) output.Write(clip.Name + ".clip", clip.Write);
        }));

    /// <summary>
    /// "human.xml" gives "body", while "wolf.xml" would give "body_wolf".
    /// </summary>
    static string BundleOf(string rig) => Path.GetFileNameWithoutExtension(rig) is var name && name == "human" ? "body" : "body_" + name;
}
