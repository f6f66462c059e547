using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>A test that reads what a thumbnail shows.</summary>
public abstract class ThumbnailTest : GameDataTest
{
    protected static string Read(Thumbnail icon) => $"{string.Join(' ', Marks(icon))} | {string.Join(' ', Words(icon))}";

    /// <summary>Returns the names of the pictures in the top layer of the icon. Finds them by their places in the atlas.</summary>
    static IEnumerable<string> Marks(Thumbnail icon)
    {
        var mesh = new UiMesh();
        icon.Object.Find("Top")!.Get<CallbackGraphics>()!.Callback!(mesh);
        var known = Bundles.Load("ui").Contents.Where(entry => entry.Kind == typeof(Sprite))
            .Select(entry => Bundles.Find<Sprite>($"ui/{entry.Name}")!).ToLookup(sprite => (sprite.Texture, sprite.Uv.From));
        return Enumerable.Range(0, mesh.Count / 4).Select(i => known[(icon.Texture, mesh.Vertices[i * 4].Uv)].First().Name
            .Replace("Ui_Icon_BG_Common", "Plate").Replace("Ui_Icon_Item", "").Replace("Ui_Icon_", "").Replace("Icon", ""));
    }

    static IEnumerable<string> Words(Thumbnail icon) =>
        icon.Object.Children.Where(child => child.Active).Select(child => child.Get<AppText>()?.Text).OfType<string>();
}
