using Quorlane.ContentBuilder.Core;

namespace Quorlane.ContentBuilder.Pictures;

/// <summary>Draws the SVG pictures of each bundle into atlases.</summary>
sealed class AtlasMaker : IContentMaker
{
    public string CodeFolder => "Pictures";

    public IEnumerable<Part> Plan(ContentFolder content)
    {
        foreach (var bundle in content.Files("pictures", "*.svg").GroupBy(content.BundleOf))
            yield return new(bundle.Key, bundle.Key, [.. bundle], output => Atlas.Write(bundle.Select(SvgPicture.Draw), output));
    }
}
