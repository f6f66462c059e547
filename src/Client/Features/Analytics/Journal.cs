using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;

namespace Quorlane.Client.Features.Analytics;

/// <summary>Writes log entries about how the game is played, and sends them to the server.</summary>
public sealed class Journal(UiaData server)
{
    /// <summary>The largest number of log entries that are sent in one request.</summary>
    public const int LogGroup = 10;

    /// <summary>The screens whose opening is logged, by the last part of their paths.</summary>
    public enum OUTPUT_TRANSITION_PAGE
    {
        GachaTop, CharacterOverLimit, CharacterStrTop, CharcterAwake, CharcterList, CharcterPartyEdit, ClassSkillTreeTop, CraftCreate, CraftStrTop, CraftTop,
        DispatchTop, FriendTop, GroundItemTopMenu, GuildTop, MapMain, MapRescueDesc, MissionSelectSystem, PictureBookMemberList, PictureBookMonsterList,
        PlayerInformationBase, PresentBoxBase, SchoolTop, ShopItemShop, ShopPack, ShopTop, PictureBookTop,
    }

    public void Write(UsageLog log) => Write([log]);

    public void Write(IEnumerable<UsageLog> logList)
    {
        // Create all entries before sending the first group. If an entry cannot be created, none is sent.
        foreach (var group in logList.ToArray().Chunk(LogGroup)) server.sk.SendHadoopLog(group);
    }

    /// <param name="loginBonus">Today's login bonuses: the item and its count, for each calendar that had one.</param>
    public void PlayerData(params IEnumerable<(uint Item, int Count)> loginBonus) => Write(
    [
        Create(EPlayLog.PLAYER_DATA, new { common = server.PlayLog._CreateCommonLogObj(0, false) }),
        .. loginBonus.Select(bonus => Create(EPlayLog.GET_LOGIN_BONUS, new { resource_id = bonus.Item, resource_num = bonus.Count, is_lump = 1 })),
    ]);

    public void RecoverStamina(int itemId, int amount, int beforeStamina, int afterStamina) => Write(Create(EPlayLog.RECOVER_STAMINA, new
    {
        resource_id = itemId, resource_amount = amount, before_stamina = beforeStamina, after_stamina = afterStamina, recover_stamina = afterStamina - beforeStamina,
    }));

    public void EventSkip(string eventId) => Write(Create(EPlayLog.SKIP_EVENT, new { event_id = eventId }));

    public void ReleaseDungeon(dg.dungeon.Index dungeonId, int itemId, int amount) =>
        Write(Create(EPlayLog.RELEASE_DUNGEON, new { dungeon_id = dungeonId, resource_id = itemId, resource_num = amount }));

    public void Extension(SkConst.EPaymentLabel extensionFunction, int extensionNum, int itemId, int itemNum) => Write(
        Create(EPlayLog.EXTENSION_FUNCTION, new { extention_function = extensionFunction, extention_num = extensionNum, resource_id = itemId, resource_num = itemNum }));

    public void LevelUp(int beforeLv, int afterLv, int beforeExp, int afterExp) =>
        Write(Create(EPlayLog.PLAYER_LV_UP, new { before_level = beforeLv, after_level = afterLv, before_exp = beforeExp, after_exp = afterExp }));

    public void Questionnaire() => Write(
        server.Player.PlayerEnquete.GetAnswers().Select(answer => Create(EPlayLog.USER_QUESTIONNAIRE, new { questionId = answer.Key, answerIds = answer.Value })));

    /// <param name="before">The address of the screen that was open before; empty if there was none.</param>
    public void TransitionPage(string before, string after)
    {
        string pageAfter = PageOf(after);
        if (IsWrittenDown(pageAfter)) Write(Create(EPlayLog.TRANSITION_PAGE, new { before_page_id = PageOf(before), after_page_id = pageAfter }));
    }

    // Friends and guilds. The parameter friendNumMy is the number of friends that the player has.
    public void FriendOffer(int otherUserId, int friendNumMy) => Friend(EPlayLog.FRIEND_OFFER, otherUserId, friendNumMy);
    public void FriendAccept(int otherUserId, int friendNumMy) => Friend(EPlayLog.FRIEND_ACCEPT, otherUserId, friendNumMy);
    public void FriendCancel(int otherUserId, int friendNumMy) => Friend(EPlayLog.FRIEND_CANCEL, otherUserId, friendNumMy);
    public void GuildJoin(bool isCreate, int id) => Write(Create(EPlayLog.GUILD_JOIN, new { is_create = isCreate, guild_id = id }));
    public void GuildLeave(int id, int reason) => Write(Create(EPlayLog.GUILD_LEAVE, new { guild_id = id, reason }));
    public void GuildCreate(int id) =>
        Write([Create(EPlayLog.GUILD_CREATE, new { guild_id = id }), Create(EPlayLog.GUILD_JOIN, new { is_create = true, guild_id = id })]);

    void Friend(EPlayLog what, int otherUserId, int friendNumMy) => Write(Create(what, new { other_user_id = otherUserId, friend_num_my = friendNumMy }));

    public static bool IsWrittenDown(string pageName) => Enum.GetNames<OUTPUT_TRANSITION_PAGE>().Contains(pageName);

    /// <summary>Returns the name of a screen from its address, such as "ShopTop" for "menu/ShopTop?tab=1".</summary>
    static string PageOf(string url)
    {
        string path = url.Replace(GroundMain.SCHEME, "").Split('?')[0];
        return path.Split('/') is [_, var page] ? page : "";
    }
}
