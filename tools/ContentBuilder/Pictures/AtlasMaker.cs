using Quorlane.ContentBuilder.Core;

namespace Quorlane.ContentBuilder.Pictures;

/// <summary>Draws the pictures of each bundle into large textures: its SVG files, and the pictures that its XML files list.</summary>
sealed class AtlasMaker : IContentMaker
{
    public string CodeFolder => "Pictures";

    public IEnumerable<Part> Plan(ContentFolder content)
    {
        var parts = new PictureParts(content);
        foreach (var bundle in content.Files("pictures", "*.*").GroupBy(content.BundleOf).Where(b => b.Key is not ("shapes" or "glyphs" or "scenery")))
        {
            string[] drawn = [.. bundle.Where(f => f.EndsWith(".svg"))], families = [.. bundle.Where(f => f.EndsWith(".xml"))];
            string[] inputs = families.Length == 0 ? drawn : [.. families, .. drawn, .. parts.Files];
            yield return new(bundle.Key, bundle.Key, inputs, output => Atlas.Write(
                [.. drawn.Select(f => SvgPicture.Read(f).Draw(Path.GetFileNameWithoutExtension(f))), .. families.SelectMany(new PictureFamily(parts).Draw)], output));
        }
    }
}
