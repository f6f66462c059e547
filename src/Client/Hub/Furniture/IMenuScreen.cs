namespace Quorlane.Client.Hub;

/// <summary>
/// A screen that reacts to entries of the main menu itself, for example by turning the camera. On other screens, the menu opens the entry's screen.
/// </summary>
public interface IMenuScreen
{
    /// <returns>Whether the screen has handled the entry. The menu then opens no other screen.</returns>
    bool AnswerMenu(string entry);

    /// <summary>Returns whether the camera glides to its new place when this entry opens another screen. Otherwise the camera jumps there.</summary>
    bool LeadsCameraTo(string entry) => false;
}
