namespace Quorlane.Client.Features.Missions;

/// <summary>What rows of wanted persons and titles tell by the clock and the texts of the game.</summary>
public static class RewardRows
{
    extension(xd.WantedPerson.DataInfo person)
    {
        // Offers come again. Without one, these are no dates.
        public uint CycledStartDate => (uint)WorldAreaSchedule.FindPeriod((uint)person.startDate, (uint)person.endDate).Start;
        public uint CycledEndDate => (uint)WorldAreaSchedule.FindPeriod((uint)person.startDate, (uint)person.endDate).End;
    }

    extension(xd.XTitle.DataInfo title)
    {
        public string Name => new XString.ID((MESSAGE_MD_DATABASE_XTITLE_NAME)title.messageId).GetString();
    }
}
