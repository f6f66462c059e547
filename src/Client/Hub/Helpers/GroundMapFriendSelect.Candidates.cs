using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Hub;

// Finds the helpers that the list offers, and sorts them.
public sealed partial class GroundMapFriendSelect
{
    /// <summary>A recommended level above 1000 means "this level and higher". For example, 1030 means level 30 and higher.</summary>
    const int OpenEndedLevel = 1000;

    async Routine refreshGuestList()
    {
        // RightLevel is the recommended level. 1030 means "level 30 and higher", so remove the 1000.
        int level = dungeon_.RightLevel % OpenEndedLevel;
        await UiaData.Instance.GetHelper(level, dungeon_.DungeonIndex).Settled();
        var helpers = FindPlayersWhoCanHelp();
        // In dungeon D11002, the player chooses a helper for the first time.
        bool choosesFirstHelper = dungeon_.Index == DungeonIndex.D11002 && !dungeon_.IsCleared();
        try { AddHelpersOfGame(helpers, level, choosesFirstHelper); }
        catch (Exception error) when (error is not RoutineStoppedException) { Log.Error("The game's own helpers cannot be listed", error); }
        helpers.RemoveAll(helper => !helper.IsValid);
        foreach (var helper in helpers) UpdateDetails(helper);
        // The last entry is null, which stands for going without a helper.
        friends_ = [.. choosesFirstHelper ? helpers : GuestSort(helpers), null];
        // The new list can be shorter, so keep the selected index (current_) within it.
        current_ = Math.Min(current_, friends_.Count - 1);
        ScrollList.SetItems(friends_);
        Redraw();
    }

    /// <summary>Returns the offered players, without those who are waiting for rescue themselves.</summary>
    List<UiaOtherPlayer> FindPlayersWhoCanHelp()
    {
        var waitingPlayers = UiaData.Instance.CacheRescueCallAll.Select(call => call.PlayerId).Append(rescuePlayerId_).ToHashSet();
        return [.. UiaData.Instance.CacheHelper.Where(player => !waitingPlayers.Contains(player.PlayerId) && player.IsCharacterParameterValid)];
    }

    void UpdateDetails(UiaOtherPlayer helper)
    {
        // Find out whether the helper's terrain is the same as that of his equipment, and as that of the dungeon.
        helper.UpdateMatchItem();
        helper.SetMatchDungeon(dungeon_);
        helper.UpdateUserName();
    }

    /// <summary>Adds the game's own helpers: those for this dungeon at the top, and others at the end if the list is short.</summary>
    void AddHelpersOfGame(List<UiaOtherPlayer> helpers, int level, bool choosesFirstHelper)
    {
        int freePlaces = Math.Max(0, SkProbability.GUEST_LIST_COUNT - helpers.Count);
        helpers.AddRange(Data.GetAdministerGuestList((dg.dungeon.Index)SkConst.FILLING_NPC_GUEST_DUNGEON_ID, level).Take(freePlaces));
        if (choosesFirstHelper) helpers.Insert(0, CreateFirstHelper());
        else helpers.InsertRange(0, Data.GetAdministerGuestList(dungeon_.DungeonIndex, level).OrderBy(guest => guest.AdministerNPCPriority));
    }

    /// <summary>Sorts the helpers by how well they suit the party and the dungeon, but keeps up to two friends or guild members at the top.</summary>
    static List<UiaOtherPlayer> GuestSort(List<UiaOtherPlayer> helpers)
    {
        List<UiaOtherPlayer> topFriends = [.. helpers.Take(2).Where(player => player.IsFriend || player.IsSameGuild)];
        var members = Data.GetPartyUnitCurrent()!.GetMemberPartyList(updateStatus: false).Select(member => member.DegenerateCreatureIndex).ToHashSet();
        var others = helpers.Except(topFriends).OrderBy(player => members.Contains(player.PartyStatus.DegenerateCreatureIndex))
            .ThenByDescending(player => player.PartyStatus.IsBestMatchDungeon);
        return [.. topFriends, .. others];
    }

    /// <summary>Creates the fixed helper that the game offers when the player can choose a helper for the first time.</summary>
    static UiaOtherPlayer CreateFirstHelper()
    {
        const int Level = 5;
        string name = Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_GUEST_LIST_NPC_NAME_1);
        return SkUtil.CreateNpc(0, name, Level, (dg.creature.Index)CreatureIndex.PRIEST_04_01, Level);
    }
}
