using Quorlane.Client.Features.Analytics;
using Quorlane.Client.Hub;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;

namespace Quorlane.Client.PlayerData;

// What the journal gets to know of how the game is played. Nobody waits for any of this.
public sealed partial class UiaData
{
    /// <summary>The server takes so many entries at a time.</summary>
    const int LogGroup = 10;

    /// <summary>Screens whose opening is written down, by the last part of their paths.</summary>
    public enum OUTPUT_TRANSITION_PAGE
    {
        GachaTop, CharacterOverLimit, CharacterStrTop, CharcterAwake, CharcterList, CharcterPartyEdit, ClassSkillTreeTop, CraftCreate, CraftStrTop, CraftTop,
        DispatchTop, FriendTop, GroundItemTopMenu, GuildTop, MapMain, MapRescueDesc, MissionSelectSystem, PictureBookMemberList, PictureBookMonsterList,
        PlayerInformationBase, PresentBoxBase, SchoolTop, ShopItemShop, ShopPack, ShopTop, PictureBookTop,
    }

    public void SendHadoopLog(UsageLog log) => SendHadoopLog([log]);

    public void SendHadoopLog(IEnumerable<UsageLog> logList)
    {
        // All are written before the first goes, or none.
        foreach (var group in logList.ToArray().Chunk(LogGroup)) sk.SendHadoopLog(group);
    }

    /// <param name="loginBonus">What the player got today for coming, in each calendar that had something: items and how many.</param>
    public void SendLogPlayerData(params IEnumerable<(uint Item, int Count)> loginBonus) => SendHadoopLog(
    [
        Create(EPlayLog.PLAYER_DATA, new { common = PlayLog._CreateCommonLogObj(0, false) }),
        .. loginBonus.Select(bonus => Create(EPlayLog.GET_LOGIN_BONUS, new { resource_id = bonus.Item, resource_num = bonus.Count, is_lump = 1 })),
    ]);

    public void SendLogRecoverStamina(int itemId, int amount, int beforeStamina, int afterStamina) => SendHadoopLog(Create(EPlayLog.RECOVER_STAMINA, new
    {
        resource_id = itemId, resource_amount = amount, before_stamina = beforeStamina, after_stamina = afterStamina, recover_stamina = afterStamina - beforeStamina,
    }));

    public void SendLogEventSkip(string eventId) => SendHadoopLog(Create(EPlayLog.SKIP_EVENT, new { event_id = eventId }));

    public void SendLogReleaseDungeon(dg.dungeon.Index dungeonId, int itemId, int amount) =>
        SendHadoopLog(Create(EPlayLog.RELEASE_DUNGEON, new { dungeon_id = dungeonId, resource_id = itemId, resource_num = amount }));

    public void SendLogExtensionFunction(SkConst.EPaymentLabel extensionFunction, int extensionNum, int itemId, int itemNum) => SendHadoopLog(
        Create(EPlayLog.EXTENSION_FUNCTION, new { extention_function = extensionFunction, extention_num = extensionNum, resource_id = itemId, resource_num = itemNum }));

    public void SendLogPlayerLvUp(int beforeLv, int afterLv, int beforeExp, int afterExp) =>
        SendHadoopLog(Create(EPlayLog.PLAYER_LV_UP, new { before_level = beforeLv, after_level = afterLv, before_exp = beforeExp, after_exp = afterExp }));

    public void SendLogTutotiralStep(TUTORIAL_STEP tutorialStep) => SendHadoopLog(Create(EPlayLog.TUTORIAL_STEP, new
    {
        common = PlayLog._CreateCommonLogObj(0, IsInRun(tutorialStep)), step = tutorialStep, label = $"{tutorialStep}", version = 1,
    }));

    public void SendLogUserQuestionnarire() => SendHadoopLog(
        Player.PlayerEnquete.GetAnswers().Select(answer => Create(EPlayLog.USER_QUESTIONNAIRE, new { questionId = answer.Key, answerIds = answer.Value })));

    /// <param name="before">The address of the screen before; empty for none.</param>
    public void SendLogTransitionPage(string before, string after)
    {
        if (_IsOutputPage(PageOf(after))) SendHadoopLog(Create(EPlayLog.TRANSITION_PAGE, new { before_page_id = PageOf(before), after_page_id = PageOf(after) }));
    }

    public static bool _IsOutputPage(string pageName) => Enum.GetNames<OUTPUT_TRANSITION_PAGE>().Contains(pageName);

    // Friends and guilds. Numbers of friends are those of the player.
    public void SendLogFriendOffer(int otherUserId, int friendNumMy) => SendLogFriend(EPlayLog.FRIEND_OFFER, otherUserId, friendNumMy);
    public void SendLogFriendAccespt(int otherUserId, int friendNumMy) => SendLogFriend(EPlayLog.FRIEND_ACCEPT, otherUserId, friendNumMy);
    public void SendLogFriendCancel(int otherUserId, int friendNumMy) => SendLogFriend(EPlayLog.FRIEND_CANCEL, otherUserId, friendNumMy);
    public void SendLogGuildJoin(bool isCreate, int id) => SendHadoopLog(Create(EPlayLog.GUILD_JOIN, new { is_create = isCreate, guild_id = id }));
    public void SendLogGuildLeave(int id, int reason) => SendHadoopLog(Create(EPlayLog.GUILD_LEAVE, new { guild_id = id, reason }));
    public void SendLogGuildCreate(int id) =>
        SendHadoopLog([Create(EPlayLog.GUILD_CREATE, new { guild_id = id }), Create(EPlayLog.GUILD_JOIN, new { is_create = true, guild_id = id })]);

    /// <summary>Hands over what the game core has noted of runs, some lines at a time.</summary>
    public void SendLogInDungeon() =>
        SendHadoopLog(GameData.Instance.GetDungeonLog(LogGroup).Index().SelectMany(line => PlayLog.CreateDungeonLogs(new(line.Item), line.Index)));

    /// <summary>The same for the first two dungeons, in which only the player's steps count.</summary>
    public void SendLogInDungeonForTutorial(dg.dungeon.Index dungeonId)
    {
        foreach (string text in GameData.Instance.GetDungeonLog(LogGroup))
        {
            var line = new RunLine(text);
            if (line.Mode == NativeLoggerConst.Mode.START_DUNGEON && line.Has(3)) dungeonId = (dg.dungeon.Index)line[3];
            if (FindTutorialStep(line, dungeonId) is { } step) SendLogTutotiralStep(step);
            else if (line.Mode == NativeLoggerConst.Mode.START_DUNGEON) SendHadoopLog(PlayLog.CreateDungeonLogs(line, 1));
        }
    }

    void SendLogFriend(EPlayLog what, int otherUserId, int friendNumMy) => SendHadoopLog(Create(what, new { other_user_id = otherUserId, friend_num_my = friendNumMy }));

    /// <summary>Screens are known by one name behind one folder.</summary>
    static string PageOf(string url) => url.Replace(GroundMain.SCHEME, "").Split('?')[0].Split('/') is [_, var page] ? page : "";
}
