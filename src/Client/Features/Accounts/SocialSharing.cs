using System.Globalization;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Features.Accounts;

/// <summary>Players show others a picture of what they have managed. It lies in their folder, for whatever service they like.</summary>
public static class SocialSharing
{
    static string Folder => Path.Combine(Storage.Folder, "pictures");

    /// <summary>Saves what can be seen now.</summary>
    /// <returns>The file; none when it could not be written.</returns>
    public static async Routine<string?> ScreenCapture()
    {
        using var picture = await Painter.Capture();
        string path = Path.Combine(Folder, $"quorlane-{Fate.Now.ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture)}.png");
        try
        {
            Directory.CreateDirectory(Folder);
            picture.Save(path);
            return path;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or InvalidOperationException)
        {
            Log.Warning($"The picture cannot be saved: {problem.Message}");
            return null;
        }
    }

    /// <summary>Tells where the picture lies. What goes with it can be pasted anywhere.</summary>
    public static async Routine Share(string text)
    {
        string? path = await ScreenCapture();
        Clipboard.Text = text;
        if (path != null) SoundSystem.Instance.PlaySe("SE_SYS_REWARD");
        // A folder can be longer than what a tag holds.
        await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, path == null ? Words.Of(MESSAGE_MD_COMMON.SOCIAL_SHARING__TEXT_ERROR_MESSAGE)
            : Words.Of(MESSAGE_MD_COMMON.SOCIAL_SHARING__SAVED, ("text", text)).Replace("{path}", path.Insert(path.Length - Path.GetFileName(path).Length, "\n"), StringComparison.Ordinal));
    }
}
