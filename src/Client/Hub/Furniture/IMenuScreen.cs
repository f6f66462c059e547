namespace Quorlane.Client.Hub;

/// <summary>A screen that reacts to some entries of the main menu itself, for example by turning the camera.</summary>
public interface IMenuScreen
{
    /// <returns>Whether the screen has handled the entry. The menu then opens no other screen.</returns>
    bool AnswerMenu(string entry);

    /// <summary>Returns whether the camera glides to its new place, and does not jump there, when this entry opens a screen.</summary>
    bool LeadsCameraTo(string entry) => false;
}
