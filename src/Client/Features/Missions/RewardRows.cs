namespace Quorlane.Client.Features.Missions;

/// <summary>Adds properties to the rows of two tables: when the shop offers a character (a "wanted person"), and the name of a player's title.</summary>
public static class RewardRows
{
    extension(xd.WantedPerson.DataInfo person)
    {
        // An offer can come back every year. These are the dates of the current offer or, between two offers, of the next one.
        public uint CycledStartDate => (uint)WorldAreaSchedule.FindPeriod((uint)person.startDate, (uint)person.endDate).Start;
        public uint CycledEndDate => (uint)WorldAreaSchedule.FindPeriod((uint)person.startDate, (uint)person.endDate).End;
    }

    extension(xd.XTitle.DataInfo title)
    {
        public string Name => new XString.ID((MESSAGE_MD_DATABASE_XTITLE_NAME)title.messageId).GetString();
    }
}
