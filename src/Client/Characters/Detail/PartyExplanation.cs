using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The texts of a character's profile, such as its birthday and age.</summary>
public sealed class PartyExplanation(dg.creature.Index creature)
{
    const int AgeUnknown = 9999;

    readonly xd.PartyExplanation.DataInfo row = GameData.Instance.GetPartyExplanationDataInfo(creature);

    public string Message => Read(row.messageId);
    /// <summary>The name of the voice actor.</summary>
    public string CvName => Read(row.cvNameId);
    public string Birthday => row.GetBirthMonth() == 0 && row.GetBirthDay() == 0 ? Words.Of(MEMBER_DETAILS__TEXT_UNKNOWN)
        : Words.Of(MEMBER_DETAILS__TEXT_BIRTHDAY, ("mm", row.GetBirthMonth()), ("dd", row.GetBirthDay()));
    public string Age => row.GetAge() < AgeUnknown ? $"{row.GetAge()}" : Words.Of(MEMBER_DETAILS__TEXT_UNKNOWN);
    public string BloodType => row.GetBloodType() == 0 ? Words.Of(MEMBER_DETAILS__TEXT_UNKNOWN) : $"{row.GetBloodType()}";

    static string Read(uint text) => text == 0 ? "" : Words.Of(new XString.ID((MESSAGE_MD_DATABASE_PARTY_EXPLANATION_STRING)text));
}
