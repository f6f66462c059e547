using System.Text.RegularExpressions;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>What the lamp explains, if need be with a picture: "[image:tips/Hunger]" stands before such words.</summary>
public sealed partial class HintDialog : DialogContent<string>
{
    public SceneObject Frame { get; set; } = null!;
    public Image Picture { get; set; } = null!;

    /// <param name="option">The button, and how dark it gets behind the dialog.</param>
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
