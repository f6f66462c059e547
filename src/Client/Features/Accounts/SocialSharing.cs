using System.Globalization;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Features.Accounts;

/// <summary>Saves pictures of the screen as files, which the player can then share with any service.</summary>
public static class SocialSharing
{
    static string Folder => Path.Combine(Storage.Folder, "pictures");

    /// <summary>Saves a picture of the current screen.</summary>
    /// <returns>The path of the file; null if it could not be written.</returns>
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

    /// <summary>Saves a picture of the screen, and copies a text that the player can paste beside it.</summary>
    public static async Routine Share(string text)
    {
        string? path = await ScreenCapture();
        Clipboard.Text = text;
        if (path == null)
        {
            await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MESSAGE_MD_COMMON.SOCIAL_SHARING__TEXT_ERROR_MESSAGE));
            return;
        }
        SoundSystem.Instance.PlaySe("SE_SYS_REWARD");
        string fileName = Path.GetFileName(path);
        string parentPath = path[..^fileName.Length];
        // Break the line before the file name, so that the message shows it below the path of its folder.
        string folderAndFile = $"{parentPath}\n{fileName}";
        // Insert the path with Replace and not as a tag like "text", because tags cut off long texts.
        string message = Words.Of(MESSAGE_MD_COMMON.SOCIAL_SHARING__SAVED, ("text", text)).Replace("{path}", folderAndFile, StringComparison.Ordinal);
        await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, message);
    }
}
