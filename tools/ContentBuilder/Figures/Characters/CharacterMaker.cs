/*
 * Plans one part with the face icons of all characters, then several parts for each character: the
 * model with its face texture, a standing picture for each mood, and two single pictures. Planning
 * only gathers names, files and rows. The look is built inside each part's callback, so the costly
 * drawing happens only when a part is really made.
 */
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Motions;
using Quorlane.ContentBuilder.Pictures;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Makes the 3D figure and all pictures of each character in characters.tsv.</summary>
sealed class CharacterMaker : IContentMaker
{
    public string CodeFolder => "Figures/Characters";
    public IEnumerable<string> SharedCode => ["Figures/Shapes", "Figures/Drawing", "Figures/Equipment"];

    public IEnumerable<Part> Plan(ContentFolder content)
    {
        string folder = Path.Combine(content.Path, "looks"), rig = Path.Combine(folder, "rigs", "human.xml");
        var wardrobe = new Wardrobe(folder);
        var faces = wardrobe.Characters.Select(wardrobe.SourcesOf).ToArray();
        // Characters can share files, hence Distinct. One changed character makes the whole atlas
        // again. The icons are drawn in parallel, but AsOrdered keeps them in the order of the
        // rows.
        yield return new("icon", "faces", [.. faces.SelectMany(s => s.Files).Distinct()], output =>
            Atlas.Write(wardrobe.Characters.AsParallel().AsOrdered()
                .Select(row => new Picture("UI_Face_" + row["code"], Portrait.Icon(wardrobe.LookOf(row)))), output,
                "faces")) { Rows = [.. faces.SelectMany(s => s.Rows)] };
        foreach (var row in wardrobe.Characters)
        {
            string code = row["code"];
            var (files, rows) = wardrobe.SourcesOf(row);
            // Only this part lists the rig as an input, because the pictures do not read it. A
            // changed rig leaves them untouched.
            yield return new(code, code, [rig, .. files], output =>
            {
                var look = wardrobe.LookOf(row);
                output.Write(code + ".model", BodyModel.Build(look, new Rig(rig).Skeleton).ToModel(look.Measures.Size).Write);
                using var face = HeadModel.DrawFaceTexture(look);
                output.Write($"{code}_face.png", Atlas.EncodePremultiplied(face));
            }) { Rows = rows };
            foreach (var mood in Moods.Standing)
            {
                // The mood with an empty name adds no suffix: code "Ab" gives "st_Ab", and with a
                // mood "joy" it gives "st_Ab_joy" in the bundle "st_ab_joy".
                string name = mood.Name == "" ? $"st_{code}" : $"st_{code}_{mood.Name}";
                yield return new(name.ToLowerInvariant(), name, files, output =>
                {
                    var look = wardrobe.LookOf(row);
                    var picture = Portrait.Standing(look, mood);
                    // Only the unnamed mood goes through LargePicture; other moods are written as
                    // one picture.
                    Atlas.Write(mood.Name == "" ? LargePicture.Of(name, picture, Portrait.UpperHalf(look), Portrait.LargeDensity) : [new(name, picture)], output);
                }) { Rows = rows };
            }
            yield return SinglePicture("LEADER_THUMBNAIL_" + code, Portrait.Bust);
            yield return SinglePicture("Drama_Chara_KomaB_" + code, Portrait.Glance);

            Part SinglePicture(string name, Func<Look, SKBitmap> draw) => new(name.ToLowerInvariant(), name, files, output =>
                Atlas.Write([new(name, draw(wardrobe.LookOf(row)))], output)) { Rows = rows };
        }
    }
}
