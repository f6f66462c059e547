using Quorlane.ContentBuilder.Core;

namespace Quorlane.ContentBuilder.Pictures;

/// <summary>Draws a second, larger picture of each item that has an icon, for screens about a single item.</summary>
sealed class ItemPictureMaker : IContentMaker
{
    /// <summary>The width of the pictures, in virtual units.</summary>
    const float Width = 270;

    public string CodeFolder => "Pictures";

    public IEnumerable<Part> Plan(ContentFolder content)
    {
        var parts = new PictureParts(content);
        string list = Path.Combine(content.Path, "pictures", "icon", "Items.xml");
        foreach (string file in content.Files(PictureParts.Shapes + "/items", "*.svg"))
        {
            string shape = Path.GetFileNameWithoutExtension(file);
            yield return new("itempicture", shape, [list, file, .. parts.Common], output =>
                Atlas.Write(new PictureFamily(parts).Draw(list, "items/" + shape, Width), output, shape));
        }
    }
}
