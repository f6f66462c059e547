using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Hub;

// Finds the helpers that the list offers, and sorts them.
public sealed partial class GroundMapFriendSelect
{
    const int OpenEnded = 1000;

    async Routine refreshGuestList()
    {
        int level = dungeon_.RightLevel % OpenEnded;
        await UiaData.Instance.GetHelper(level, dungeon_.DungeonIndex).Settled();
        var calling = UiaData.Instance.CacheRescueCallAll.Select(call => call.PlayerId).Append(rescuePlayerId_).ToHashSet();
        List<UiaOtherPlayer> offered = [.. UiaData.Instance.CacheHelper.Where(player => !calling.Contains(player.PlayerId) && player.IsCharacterParameterValid)];
        bool isFirstSteps = dungeon_.Index == DungeonIndex.D11002 && !dungeon_.IsCleared();
        try
        {
            int room = Math.Max(0, SkProbability.GUEST_LIST_COUNT - offered.Count);
            offered.AddRange(Data.GetAdministerGuestList((dg.dungeon.Index)SkConst.FILLING_NPC_GUEST_DUNGEON_ID, level).Take(room));
            if (isFirstSteps) offered.Insert(0, FirstHelper());
            else offered.InsertRange(0, Data.GetAdministerGuestList(dungeon_.DungeonIndex, level).OrderBy(guest => guest.AdministerNPCPriority));
        }
        catch (Exception error) when (error is not RoutineStoppedException) { Log.Error("The game's own helpers cannot be listed", error); }
        offered.RemoveAll(player => !player.IsValid);
        foreach (var player in offered)
        {
            player.UpdateMatchItem();
            player.SetMatchDungeon(dungeon_);
            player.UpdateUserName();
        }
        friends_ = [.. isFirstSteps ? offered : GuestSort(offered), null];
        if (current_ >= friends_.Count) current_ = friends_.Count - 1;
        ScrollList.SetItems(friends_);
        Redraw();
    }

    /// <summary>
    /// Sorts the helpers. The first two stay at the top if they are friends or guild members. Then come helpers who suit the dungeon, then the others,
    /// and at the end those who are the same person as a member of the party.
    /// </summary>
    static List<UiaOtherPlayer> GuestSort(List<UiaOtherPlayer> org)
    {
        List<UiaOtherPlayer> close = [.. org.Take(2).Where(player => player.IsFriend || player.IsSameGuild)];
        var members = Data.GetPartyUnitCurrent()!.GetMemberPartyList(false).Select(member => member.DegenerateCreatureIndex).ToHashSet();
        return [.. close, .. org.Except(close)
            .OrderBy(player => members.Contains(player.PartyStatus.DegenerateCreatureIndex)).ThenByDescending(player => player.PartyStatus.IsBestMatchDungeon)];
    }

    /// <summary>Creates a helper from the school, for the player's second dungeon.</summary>
    static UiaOtherPlayer FirstHelper() => SkUtil.CreateNpc(0, Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_GUEST_LIST_NPC_NAME_1), 5, (dg.creature.Index)CreatureIndex.PRIEST_04_01, 5);
}
