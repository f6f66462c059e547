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
        // Above 1000, RightLevel means this level and higher: 1030 stands for level 30 and higher.
        int level = dungeon_.RightLevel % OpenEndedLevel;
        await UiaData.Instance.GetHelper(level, dungeon_.DungeonIndex).Settled();
        // Players who are waiting for rescue themselves cannot help, so the list leaves them out.
        var callers = UiaData.Instance.CacheRescueCallAll.Select(call => call.PlayerId).Append(rescuePlayerId_).ToHashSet();
        List<UiaOtherPlayer> helpers = [.. UiaData.Instance.CacheHelper.Where(player => !callers.Contains(player.PlayerId) && player.IsCharacterParameterValid)];
        bool isFirstTimeWithHelper = dungeon_.Index == DungeonIndex.D11002 && !dungeon_.IsCleared();
        try { AddHelpersOfGame(helpers, level, isFirstTimeWithHelper); }
        catch (Exception error) when (error is not RoutineStoppedException) { Log.Error("The game's own helpers cannot be listed", error); }
        helpers.RemoveAll(player => !player.IsValid);
        foreach (var player in helpers) UpdateDetails(player);
        // The last entry is null, which stands for going without a helper.
        friends_ = [.. isFirstTimeWithHelper ? helpers : GuestSort(helpers), null];
        if (current_ >= friends_.Count) current_ = friends_.Count - 1;
        ScrollList.SetItems(friends_);
        Redraw();
    }

    void UpdateDetails(UiaOtherPlayer helper)
    {
        // Find out whether the helper's terrain is the same as that of his equipment, and as that of the dungeon.
        helper.UpdateMatchItem();
        helper.SetMatchDungeon(dungeon_);
        helper.UpdateUserName();
    }

    /// <summary>Adds the game's own helpers: those for this dungeon at the top, and others at the end if the list is short.</summary>
    void AddHelpersOfGame(List<UiaOtherPlayer> helpers, int level, bool isFirstTimeWithHelper)
    {
        int freePlaces = Math.Max(0, SkProbability.GUEST_LIST_COUNT - helpers.Count);
        helpers.AddRange(Data.GetAdministerGuestList((dg.dungeon.Index)SkConst.FILLING_NPC_GUEST_DUNGEON_ID, level).Take(freePlaces));
        if (isFirstTimeWithHelper) helpers.Insert(0, CreateFirstHelper());
        else helpers.InsertRange(0, Data.GetAdministerGuestList(dungeon_.DungeonIndex, level).OrderBy(guest => guest.AdministerNPCPriority));
    }

    /// <summary>Sorts the helpers by how well they suit the dungeon, but keeps up to two friends or guild members at the top.</summary>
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
