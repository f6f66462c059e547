using System.Text;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

// Answers messages about characters that players lend to each other. They are sent as JSON text.
sealed partial class Answers
{
    /// <summary>The id of the first party's helper. The helpers of the other parties have the ids after it.</summary>
    const int FirstHelper = 0x7FFFFFF0;

    /// <summary>The player who lends the helper of the next run.</summary>
    HelperOwner helperOwner = HelperOwner.Nobody;
    /// <summary>The character of another player that the private room shows; null if there is none.</summary>
    Adventurer? visitor;

    public int ReadTransferSukettoXID(in Message message) => Player.Lent?.Id ?? 0;

    public int WriteTransferSukettoXID(in Message message)
    {
        if (Player.Characters.Find(message.Argument0) == null) return InvalidIndex;
        Player.Parties.Lent = message.Argument0;
        return 0;
    }

    /// <summary>Answers with a character as JSON text. Argument0 is its id, or 0 for the one that other players can borrow.</summary>
    public int ReadTransferSukettoToPcJSON(in Message message)
    {
        int wantedId = message.Argument0;
        if (wantedId != 0) return AnswerText(Player.Find(wantedId));
        return Player.Lent is { } lent ? AnswerText(Player.AdventurerOf(lent)) : 0;
    }

    int AnswerText(Adventurer? adventurer) => adventurer == null ? 0 : AnswerText(adventurer.Write());

    /// <summary>Creates a character with the wanted species, level and gear, and answers with it as JSON text.</summary>
    public int CreateTemporaryPartyToPcJSON(in Message message)
    {
        // Despite the method's name, the client asks for one character, and not for a party.
        var request = new KorvoCreatePartyParameter();
        var items = ABS_UTIL.NewArray<KorvoCreateItemParameter>(Const.GameData.ItemEquipMax);
        // The client's buffer describes one character, and after it the items that the character wears.
        int position = request.ImportFromKorvoV8Stream(message.Shared, 0);
        foreach (var item in items) position = item.ImportFromKorvoV8Stream(message.Shared, position);
        const int NoText = 0;
        if (ClientKeys.SpeciesOf(request.index) is not { } species) return NoText;
        var character = new OwnedCharacter
        {
            Code = species.Code, Experience = Being.ExperienceAt(Math.Clamp(request.level, 1, Being.BestLevel)),
            // Each limit break raises the rarity by one.
            Breaks = Math.Max(0, request.rarityOffset), Rank = Math.Max(0, request.synthRank),
        };
        var emptySlots = new OwnedItem?[items.Length];
        const uint NoClassSkills = 0;
        var adventurer = new Adventurer(character, emptySlots, NoClassSkills);
        foreach (var item in items) PutOn(adventurer, item);
        return AnswerText(adventurer);
    }

    /// <summary>Gives an item to a character, if it exists and he can wear it.</summary>
    void PutOn(Adventurer adventurer, KorvoCreateItemParameter item)
    {
        if (Tables.Of<dg.item.DataInfo>().CodeOf(item.index) is not { } code) return;
        var gear = new OwnedItem { Code = code, Level = Math.Max(1, (int)item.level) };
        if (!adventurer.CanWear(gear)) return;
        int slot = Player.PlaceOf(gear)!.Value;
        adventurer.Gear[slot] = gear;
    }

    public int ConvertSukettoPcJSON__(in Message message) => Adventurer.Read(Encoding.UTF8.GetString(message.Json), 0) is { } adventurer
        ? message.Answer(RecordOf<KorvoCreatureAttrParameterOnGround>(adventurer)) : (int)Const.ResultCode.JSONTextSyntaxError;

    public int WriteSukettoFromPcJSON(in Message message)
    {

        int partyIndex = message.Argument0;
        if (Player.Parties.All.ElementAtOrDefault(partyIndex) is not { IsAway: false } party) return InvalidIndex;
        // A helper ("suketto") is a borrowed character. The client sends the character as JSON text.
        var helper = Adventurer.Read(Encoding.UTF8.GetString(message.Json), id: FirstHelper + partyIndex);
        if (helper == null) return (int)Const.ResultCode.JSONTextSyntaxError;
        party.Helper = helper;
        return 0;
    }

    public int WriteSukettoUserNameAndId(in Message message)
    {
        var owner = message.Read<KorvoSukettoUserNameAndIdParameter>();
        helperOwner = new(KorvoV8.GetStringByKorvoCharArray(owner.name), owner.id0, owner.id1);
        return 0;
    }

    // Guests that the game itself lends.

    /// <summary>The id of the first guest that the game itself lends. It is higher than the ids of all players.</summary>
    const int FirstGuest = 0x70000000;
    /// <summary>The greatest number of guests in one answer. More do not fit into the buffer that client and core share.</summary>
    const int MaxGuests = 52;

    static IEnumerable<xd.AdministerGuest.DataInfo> Guests => Tables.Rows<xd.AdministerGuest.DataInfo>();

    /// <summary>Lists the guests that the game lends for the dungeon in Argument0, from level Argument1 to below Argument2.</summary>
    public int ReadAdministerGuest(in Message message)
    {
        uint dungeon = (uint)dg.dungeon.DataInfo.NormalizeDungeonIndex((dg.dungeon.Index)message.Argument0);
        int minLevel = message.Argument1;
        int endLevel = message.Argument2;
        // The client sends this ID to ask for guests that suit any dungeon.
        bool isForAnyDungeon = dungeon == SkConst.FILLING_NPC_GUEST_DUNGEON_ID;
        return message.AnswerList([.. Guests.Where(IsSuitable).Take(MaxGuests).Select(RecordOf)]);

        bool IsSuitable(xd.AdministerGuest.DataInfo guest)
        {
            if (guest.GetLevel() < minLevel || guest.GetLevel() >= endLevel) return false;
            bool hasNoDungeon = guest.dungeonIndex[0] == 0;
            if (isForAnyDungeon && hasNoDungeon) return true;
            return guest.dungeonIndex.Contains(dungeon);
        }
    }

    static KorvoAdministerGuestResult RecordOf(xd.AdministerGuest.DataInfo guest)
    {
        // An "administer guest" is a character that the game itself lends.
        var answer = new KorvoAdministerGuestResult
        {
            xid = FirstGuest + (int)guest.index, messageId = guest.messageId, explaId = guest.explaId,
            priority = (short)guest.GetPriority(), countDay = (short)guest.GetCountDay(),
            dungeonIndex0 = guest.dungeonIndex[0], dungeonIndex1 = guest.dungeonIndex[1],
            dungeonIndex2 = guest.dungeonIndex[2], dungeonIndex3 = guest.dungeonIndex[3],
        };
        string guestAsJson = Adventurer.Of(guest).Write();
        KorvoV8.SetStringToKorvoCharArray(guestAsJson, answer.json);
        return answer;
    }

    /// <summary>Gives the party that was chosen last a new helper for the tutorial, after an error has removed the helper.</summary>
    public int SetEmergencySukettoForTutorialError(in Message message)
    {
        var guest = Guests.First(guest => guest.dungeonIndex.Contains((uint)Const.DungeonIndex.D11002));
        int unit = Player.Parties.Last;
        Player.Parties.All[unit].Helper = Adventurer.Read(Adventurer.Of(guest).Write(), FirstHelper + unit);
        helperOwner = new(Tables.Texts[(MessageChannel.DatabaseAdministerGuestString, guest.messageId)], Id: 0, GameItselfFlag: 1);
        return 0;
    }

    string? GuestOf(int number) => Tables.Of<xd.AdministerGuest.DataInfo>().CodeOf((uint)(number - FirstGuest));

    public int ReadAdministerGuestState(in Message message)
    {
        // An "administer guest" is a character that the game itself lends.
        var answer = new KorvoAdministerGuestState { xid = message.Argument0 };
        if (GuestOf(message.Argument0) is { } guest && Player.Parties.Guests.TryGetValue(guest, out var use))
        {
            answer.value = use.Count;
            answer.time = use.Time;
        }
        return message.Answer(answer);
    }

    public int WriteAdministerGuestState(in Message message)
    {
        var state = message.Read<KorvoAdministerGuestState>();
        if (GuestOf(state.xid) is not { } guest) return InvalidIndex;
        Player.Parties.Guests[guest] = new(state.value, state.time);
        return 0;
    }

    // The private room.

    public int WritePrivateRoomFromPcJSON(in Message message)
    {
        if (Adventurer.Read(Encoding.UTF8.GetString(message.Json), 0) is not { } guest) return (int)Const.ResultCode.JSONTextSyntaxError;
        visitor = guest;
        return 0;
    }

    public int ReadPrivateRoom(in Message message) => AnswerVisitor<KorvoPartySelectMarker>(message);
    public int ReadPrivateRoom2(in Message message) => AnswerVisitor<KorvoCreatureAttrParameterOnGround>(message);

    int AnswerVisitor<T>(in Message message) where T : class, IKorvo, new()
    {
        var items = Array.ConvertAll(visitor?.Gear ?? new OwnedItem?[Const.GameData.ItemEquipMax], RecordOf<KorvoItemSelectMarker>);
        return message.Answer([RecordOf<T>(visitor), .. items]);
    }
}
