using Quorlane.Client.Ui;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows the name of a character, its pronunciation, and the number of the character in the picture book.</summary>
public sealed class GrouhdCharacterNameParam : Component
{
    public Label name_ { get; set; } = null!;
    public Label ruby_ { get; set; } = null!;
    public Label characterNum_ { get; set; } = null!;

    public void ValueSet(PartyStatus partyStatus)
    {
        name_.Text = partyStatus.Name;
        ruby_.Text = UIUtility.GetReading(partyStatus.Name, partyStatus.NameRuby);
        ruby_.Object.Active = ruby_.Text != "";
        characterNum_.Text = Words.Of(MESSAGE_MD_COMMON.MEMBER_DETAILS__TEXTCHARACTER_NUMBER, ("n0", partyStatus.BookNumber));
    }
}
