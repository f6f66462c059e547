using Quorlane.GameCore.Missions;
using Person = Quorlane.Records.xd.WantedPerson.DataInfo;

namespace Quorlane.GameCore;

// Answers messages about wanted persons. These are characters that the player gets in the shop for materials.
sealed partial class Answers
{
    IEnumerable<Person> Offered => Tables.Rows<Person>().Where(person => Player.Wanted.Offers.ContainsKey(WantedExchange.CodeOf(person)));

    public int UpdateWantedPersonState(in Message message)
    {
        core.Clock.Set(message.Read<KorvoWantedPersonDateParameter>().datetime);
        WantedExchange.Renew(Player.Wanted, core.Clock.Date);
        return 0;
    }

    public int ReadWantedPersonIndexList(in Message message) => AnswerNumbers(message, Offered.Select(person => person.index));

    public int ReadWantedPersonState(in Message message) => message.AnswerList([.. Offered.Take(Const.GameData.WantedPersonStateMax).Select(StateOf)]);

    KorvoWantedPersonStateParameter StateOf(Person person)
    {
        var offer = Player.Wanted.Offers[WantedExchange.CodeOf(person)];
        return new() { index = person.index, creatureIndex = person.creatureIndex, count = offer.Count, newIconFlag = (byte)(offer.IsSeen ? 0 : 1) };
    }

    public int ExecuteWantedPersonState(in Message message)
    {
        core.Clock.Set(message.Read<KorvoWantedPersonDateParameter>().datetime);
        return (int)new WantedExchange(Player, Tables.Row<Person>((uint)message.Argument0), core.Clock.Date).Execute();
    }

    public int ReadWantedPersonCreatureIndex(in Message message) => (int)(Tables.Row<Person>((uint)message.Argument0)?.creatureIndex ?? 0);

    public int ClearWantedPersonStateNewIconFlag(in Message message)
    {
        string person = Tables.Of<Person>().CodeOf((uint)message.Argument0) ?? "";
        if (Player.Wanted.Offers.TryGetValue(person, out var offer)) offer.IsSeen = true;
        return 0;
    }
}
