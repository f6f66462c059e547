namespace Quorlane.Client.Hub;

/// <summary>A screen that reacts to entries of the main menu itself, instead of always closing for another screen.</summary>
public interface IMenuScreen
{
    /// <returns>Whether the screen has done everything that the entry asks for. The menu then opens no other screen.</returns>
    bool AnswerMenu(string entry);

    /// <summary>Returns whether the camera moves smoothly from this screen to the screen of the menu entry.</summary>
    bool LeadsCameraTo(string entry) => false;
}
