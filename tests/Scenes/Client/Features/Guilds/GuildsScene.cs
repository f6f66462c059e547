/*
 * Follows one player through the life of a guild: founding, leading, taking in a member, handing
 * over, being expelled, and joining another guild. The constructor lists the steps in order, and
 * later ones rely on the guild, the members and the database rows that earlier ones left behind.
 * Residents act through requests to the service, twice while a question is open on the player's
 * screen, so that the answer comes too late. Read handles the messages in between: it waits for
 * one, takes a picture and closes it.
 */
using Quorlane.BackendService;
using Quorlane.Client;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Features.Guilds;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>
/// Founds a guild, leads it, and hands it over to another member, who then expels the player. After that, the player joins another guild.
/// </summary>
sealed class GuildsScene : GameScene
{
    const string Friend = "sasanami";

    static UiaPlayer.CGuild Guild => UiaData.Instance.Player.Guild;
    static int Me => UiaData.Instance.Player.PlayerId;

    /// <summary>
    /// Holds the name of the skill explained first, so that a later step can tell when the
    /// explanation has changed.
    /// </summary>
    string skill = "";

    string SkillName => Find("GuildSkillList/Explain/RootLayout/Head/NameCap").Get<Label>()!.Text;

    public GuildsScene()
    {
        Do("read all news", News.Read);
        Do("meet others", SkData.LetOthersCatchUp);
        Look("home");
        Tap("GuildButton/Button");
        Until("it asks for the month of birth", () => Scenes.FindComponent<BirthdayDialog>() != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("month of birth");
        // Backing out of the question must lead back to the hub, not on to the guild. The month is
        // then set on the service, so the second tap on the same button gets through.
        Do("do not tell", Player.PressBack);
        Arrive("SchoolTop");
        Do("tell it", () => Neighbours.SendAs(Service.Here, "SetBirthday", new { year = 2000, month = 4 }));
        Tap("GuildButton/Button");
        Arrive("GuildTop");
        Look("no guild");

        Tap("GuildTop/NoGuild/Ways/Create");
        Arrive("GuildInfoEdit");
        Check("nothing is written yet", () => !Find("GuildInfoEdit/Decide").Get<Control>()!.Interactable);
        Look("founding");
        Tap("GuildInfoEdit/Card/Policy");
        Until("policies are there", () => Scenes.FindComponent<DialogGuildPolicy>() != null && ScreenLocker.IsModaled && !ScreenLocker.IsLocked);
        Wait(0.4f);
        Look("policies");
        // Children count from 0, so index 3 is the fourth policy.
        Do("choose the fourth", () => Player.Tap(Scenes.FindComponent<DialogGuildPolicy>()!.List.Content.Children[3]));
        Until("it is chosen", () => !ScreenLocker.IsLockedOrModal);
        Tap("GuildInfoEdit/Card/Name");
        Do("write a name", () => Player.Type("お弁当ふたつ部"));
        Tap("GuildInfoEdit/Card/Info");
        Do("write two lines", () => Player.Type("ひとつは自分の、もうひとつは、だれかの。\n三時に門の前へ集まります。"));
        // The field already holds two lines, so this line break must be dropped. If it were kept,
        // the text would no longer end with the second line, and the next check would fail.
        Do("find no room for a third", () => Player.Type("\n"));
        Check("both are there", () => Find("GuildInfoEdit/Card/Info").Get<TextInput>()!.Text.EndsWith("集まります。"));
        Wait(0.2f);
        Look("written");
        Tap("GuildInfoEdit/Decide");
        AnswerQuestion("found it");
        Read("it is founded", () => ScreenLocker.IsOpenCommonDialog);
        Arrive("GuildTop");
        // The guild is known in two places, the client's player data and GameData, and both must
        // have learned of the founding.
        Check("the player leads it, and dungeons know", () => Guild.IsMaster && GameData.Instance.HasGuild());
        Look("a guild");

        Do("ask what it stands for", () => Player.Tap(Scenes.FindComponent<GroundGuildTop>()!.guildInfo_.Object.Find("Policy")!));
        Read("what it stands for", () => ScreenLocker.IsOpenCommonDialog);
        // Switches the two panels by hand for the picture; the data about the event stays as it
        // is.
        Do("see it between two events", () => { Find("GuildTop/Guild/Event").Active = false; Find("GuildTop/Guild/NoEvent").Active = true; });
        Look("no event");
        Tap("GuildTop/Guild/Ways/First/Board");
        Until("the board is there", () => Scenes.FindComponent<GuildBoard>() != null && !ScreenLocker.IsLocked);
        Wait(0.4f);
        Do("write on it", () => Find("GuildBoard/Card/Field").Get<TextInput>()!.Text = "今日は、からあげです。");
        Tap("GuildBoard/Card/Send");
        Until("it is there", () => UiaData.Instance.GuildNotes.Notes.Count == 1 && ScreenLocker.IsModaled && !ScreenLocker.IsLocked);
        Wait(0.3f);
        Look("board");
        Do("close it", Player.PressBack);

        Do("somebody would like to join", () =>
        {
            // Frees the resident from any membership or request first, so that the new request
            // stands alone.
            foreach (string table in (string[])["guild_members", "guild_requests"]) Requests.Idle.Data.Run($"DELETE FROM {table} WHERE player = ?1", IdOf(Friend));
            Neighbours.SendAs($"resident {Friend}", "SendGuildRequest", new { guild_id = Guild.MyStatus.GuildId });
        });
        Do("the guild grows", () => Requests.Idle.Data.Run("UPDATE guilds SET point = 320 WHERE id = ?1", Guild.MyStatus.GuildId));
        Do("earn more than a day allows", () => EntryPoints.Core.Player.Receive(new(RewardSort.GuildPoints, "", 25)));
        // The request and the points were written outside the client. Leaving the guild's page and
        // opening it again lets it show them, and the badge must then be lit.
        Open("GuildAdmin");
        Open("GuildTop");
        Check("it is told", () => Find("GuildTop/Guild/Ways/Last/Badge").Active);
        Look("requests wait");
        Tap("GuildTop/Guild/Ways/Second/Skills");
        Arrive("GuildSkillList");
        Look("skills");
        Do("ask about one", () => Player.Tap(Find("GuildSkillList/Card/List/Content").Children[1]));
        Wait(0.5f);
        Look("a skill");
        Do("remember which", () => skill = SkillName);
        Do("ask about another", () => Player.Tap(Find("GuildSkillList/Card/List/Content").Children[2]));
        // The explanation is already open from the first skill, so being active proves nothing
        // here. Only a name that differs from the remembered one shows that the second tap worked.
        Until("it is explained instead", () => Find("GuildSkillList/Explain/RootLayout").Active && SkillName != skill);
        Open("GuildEventReward");
        Look("rewards");
        Open("GuildTop");
        Tap("GuildTop/Guild/Ways/Second/Work");
        Arrive("MissionSelectSystem");
        Look("work");

        Open("GuildAdmin");
        Look("leading alone");
        // Accepts through the client's data without a button, so the next step waits for that data
        // to be unlocked and not for the screen.
        Do("let somebody in", () => UiaData.Instance.AcceptGuildRequest(IdOf(Friend)));
        Until("they are in", () => !UiaData.Instance.IsLocked);
        Open("GuildTop");
        Open("GuildAdmin");
        // With a second member, the master can resign but not dissolve the guild.
        Check("there is somebody to lead it", () => Find("GuildAdmin/Card/List/Resign").Active && !Find("GuildAdmin/Card/List/Dissolution").Active);
        Look("leading others");
        Tap("GuildAdmin/Card/List/Edit");
        Arrive("GuildInfoEdit");
        Look("editing");
        Do("take nobody", () => Find("GuildInfoEdit/Recruit/Switch").Get<Toggle>()!.IsOn = false);
        Tap("GuildInfoEdit/Decide");
        AnswerQuestion("change it");
        Read("it is changed", () => ScreenLocker.IsOpenCommonDialog);
        Arrive("GuildAdmin");
        Check("nobody can join", () => !Guild.GuildRecord.IsRecruiting);

        Tap("GuildAdmin/Card/List/Resign");
        AnswerQuestion("hand it over");
        Read("it is handed over", () => ScreenLocker.IsOpenCommonDialog);
        Arrive("GuildTop");
        // The resident is the only other member, so the lead has passed to them. That is what lets
        // them expel the player a few steps later.
        Check("somebody else leads it", () => Guild is { IsMember: true, IsMaster: false });
        Open("GuildAdmin");
        Look("a member");
        Tap("GuildAdmin/Card/List/Secession");
        Until("it asks", () => ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked);
        // The expulsion has to fall between the question and its answer. The dialog still offers
        // to leave, but by the time it is closed with 0 the player is no longer a member, so the
        // request fails and a message tells it.
        Do("somebody was faster", () => Neighbours.SendAs($"resident {Friend}", "DeleteGuildMember", new { player_id = Me }));
        Do("leave", () => Scenes.FindComponent<CommonDialog>()!.Close(0));
        Read("it fails", () => ScreenLocker.IsOpenCommonDialog);
        Arrive("GuildTop");
        Check("dungeons know", () => !Guild.IsMember && !GameData.Instance.HasGuild());
        // Right after leaving a guild, founding another is turned down with a message.
        Tap("GuildTop/NoGuild/Ways/Create");
        Read("too early", () => ScreenLocker.IsOpenCommonDialog);

        Do("wait a day, and ask another", () =>
        {
            // Deleting the recorded farewells stands for the day of waiting, so the request below
            // is accepted at once.
            Requests.Idle.Data.Run("DELETE FROM guild_farewells");
            // Asks for a single hit and takes its id. The resident who accepts the player later
            // must be able to do so for this very guild.
            int guild = (int)Neighbours.SendAs(Service.Here, "SearchGuilds", new { criteria = new GuildSearchCriteria("帰り道"), page = 1, ipp = 1 })["guilds"]![0]!["guild_id"]!;
            Neighbours.SendAs(Service.Here, "SendGuildRequest", new { guild_id = guild });
        });
        Open("GuildInfoEdit?Mode=Create");
        Open("GuildTop");
        Look("waiting");
        Tap("GuildTop/NoGuild/Sending/Withdraw");
        Until("it asks", () => ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked);
        // The same trick the other way round: the player becomes a member while the question about
        // withdrawing is open, so the answer finds no request left. The page must then show the
        // guild.
        Do("they let the player in at this moment", () => Neighbours.SendAs("resident shiosai", "AcceptGuildRequest", new { player_id = Me }));
        Do("withdraw", () => Scenes.FindComponent<CommonDialog>()!.Close(0));
        Read("there is nothing to withdraw", () => ScreenLocker.IsOpenCommonDialog);
        Until("the guild is there", () => Guild.IsMember && !ScreenLocker.IsLockedOrModal && GroundMain.Instance!.CurrentFrame!.Get<GroundGuildTop>()!.guildTopDefault_.Active);
        Wait(1);
        Check("the game tells of it", () => NotificationWindow.Current!.MainText.Text.Contains(Guild.GuildRecord.Name!));
        Look("another guild");
        Do("look at the board", () => Player.Tap(GroundMain.Instance!.CurrentFrame!.Find("Board")!));
        Until("the board is there", () => Scenes.FindComponent<GuildBoard>() != null && !ScreenLocker.IsLocked);
        Wait(0.4f);
    }

    static int IdOf(string resident) => (int)Neighbours.SendAs($"resident {resident}", "GetPlayerStatus")["player_id"]!;

    /// <summary>
    /// Waits until the message is there and the screen is unlocked, since the picture and the back
    /// button need it to be ready. The pause at the end gives the message time to go before the
    /// next step looks for another one.
    /// </summary>
    void Read(string what, Func<bool> isThere)
    {
        Until($"{what}: there is something to read", () => isThere() && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look(what);
        Do("close it", Player.PressBack);
        Wait(0.5f);
    }
}
