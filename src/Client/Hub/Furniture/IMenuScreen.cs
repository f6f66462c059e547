namespace Quorlane.Client.Hub;

/// <summary>A screen that does more with entries of the main menu than give way to another screen.</summary>
public interface IMenuScreen
{
    /// <returns>True when the screen has done all that the entry asks for, so that no other screen opens.</returns>
    bool AnswerMenu(string entry);

    /// <summary>The camera moves on from here to the entry's screen, instead of starting there.</summary>
    bool LeadsCameraTo(string entry) => false;
}
