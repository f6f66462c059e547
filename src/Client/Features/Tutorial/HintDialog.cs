using System.Text.RegularExpressions;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>The dialog with a hint, and with a picture if the text begins with a mark such as "[image:tips/Hunger]".</summary>
public sealed partial class HintDialog : DialogContent<string>
{
    public SceneObject Frame { get; set; } = null!;
    public Image Picture { get; set; } = null!;

    /// <param name="option">The text of the button, and how dark the screen behind the dialog is.</param>
    public static Promise<int> Open(string title, string message, CommonDialog.Option option)
    {
        var image = ImageMark.Match(message);
        return Open("system/HintDialog", image.Groups[1].Value, title + message[image.Length..], option);
    }

    protected override void Fill(string picture)
    {
        Frame.Active = picture != "";
        if (Frame.Active) Picture.Show(IconManager.GetLargeImage(picture, Object));
    }

    [GeneratedRegex(@"^(?:\[image:(.+?)\])?")]
    private static partial Regex ImageMark { get; }
}
