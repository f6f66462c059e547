/*
 * Takes the player through both sides of joining a guild: searching, asking, withdrawing and being
 * refused, then accepting and expelling others as the master. The steps mix taps on the screens
 * with requests sent straight to the service, as the player or as a resident, and with direct
 * changes to the database. These changes happen behind the client's back, so later steps reopen a
 * page or wait until it shows the new state. Guilds and Rows count what the current list shows,
 * while TapInRow and Answer touch buttons inside its rows.
 */
using Quorlane.BackendService;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Friends;
using Quorlane.Client.Features.Guilds;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Looks for a guild and asks to join it. Then, as the master of a guild, accepts a new member and later removes this member.</summary>
sealed class GuildListsScene : GameScene
{
    /// <summary>
    /// Both residents ask to join the player's guild. The first is accepted and later expelled; the
    /// second withdraws before the answer comes.
    /// </summary>
    const string Joins = "sasanami", Refused = "suzume";

    static UiaPlayer.CGuild Guild => UiaData.Instance.Player.Guild;
    /// <summary>
    /// Serves the list of requests and the list for expulsion alike, since both are shown by
    /// PlayerListFrame. It needs such a frame to be open.
    /// </summary>
    static int Rows => GroundMain.Instance!.CurrentFrame!.Get<PlayerListFrame>()!.ListController.Items.Count;

    public GuildListsScene()
    {
        Do("read all news", News.Read);
        Do("meet others", SkData.LetOthersCatchUp);
        Do("tell the month of birth", () => Neighbours.SendAs(Service.Here, "SetBirthday", new { year = 2000, month = 4 }));
        Open("GuildList?Mode=Search");
        Check("nobody has looked for anything", () => Guilds == 0);
        Look("search");
        Tap("GuildList/Column/Search/Find");
        LookAndClose("nothing found");
        Do("write a part of a name", () => Find("GuildList/Column/Search/Field").Get<TextInput>()!.Text = "帰り");
        Tap("GuildList/Column/Search/Find");
        Until("a guild is found", () => Guilds == 1 && !ScreenLocker.IsLockedOrModal);
        Wait(0.3f);
        Look("found");

        // Gives guilds with an even id a long name and a description of two lines, while odd ones
        // keep theirs: ids 2 and 4 change, 1 and 3 do not. The list then has to lay out both
        // kinds.
        Do("some have much to say", () => Requests.Idle.Data.Run("UPDATE guilds SET name = ?1, description = ?2 WHERE id % 2 = 0", "お弁当をいつも二つ持っていく部活",
            "いつも二つあります。\nひとつは自分の、もうひとつは、だれかのお弁当。三時になったら、門の前でいっしょに食べましょう。"));
        Open("GuildList?Mode=Recruit");
        Check("there are several", () => Guilds > 2);
        Look("recruiting");
        TapInRow("Info");
        Until("it is shown", () => Scenes.FindComponent<DialogGuildDetail>() != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("a guild");
        Do("look at its members", () => Player.Tap(Scenes.FindComponent<DialogGuildDetail>()!.Object.Find("Members")!));
        Arrive("GuildMemberList");
        Look("members");
        Do("go back", () => GroundMain.Back());
        Arrive("GuildList");
        TapInRow("Join");
        AnswerQuestion("join");
        LookAndClose("asked");
        Arrive("GuildTop");
        Check("the player waits for an answer", () => Guild.MyStatus.Status == UiaOtherPlayer.EGuildStatus.SENT);
        Tap("GuildTop/NoGuild/Sending/Withdraw");
        AnswerQuestion("think better of it");
        LookAndClose("withdrawn");
        Until("nothing is waited for", () => !Find("GuildTop/NoGuild/Sending").Active && !ScreenLocker.IsLockedOrModal);
        // Sends the request past the screens, to the first guild of the last search that the
        // client has cached. With this request pending, the next tap on Join has to be turned
        // down.
        Do("ask again", () => Neighbours.SendAs(Service.Here, "SendGuildRequest", new { guild_id = UiaData.Instance.CacheGuildSearch.Records[0].GuildId }));
        Do("go back", () => GroundMain.Back());
        Arrive("SchoolTop");
        Open("GuildList?Mode=Recruit");
        TapInRow("Join");
        LookAndClose("one at a time");
        Open("GuildTop");
        Check("the player still waits", () => Find("GuildTop/NoGuild/Sending").Active);
        // Removes the pending request in the database and moves the client's clock forward by 61.
        // Nothing is tapped afterwards: the open page has to find out by itself and hide its
        // waiting panel.
        Do("the guild refuses", () =>
        {
            Requests.Idle.Data.Run("DELETE FROM guild_requests");
            UiaData.Instance.BrennikTimeOffset += 61;
        });
        Until("the page tells it", () => !Find("GuildTop/NoGuild/Sending").Active && !ScreenLocker.IsLockedOrModal);
        Do("go back", () => GroundMain.Back());
        Arrive("GuildList");

        Do("lead a guild instead", () =>
        {
            int guild = (int)Neighbours.SendAs(Service.Here, "CreateGuild", new { name = "お弁当ふたつ部", description = "三時に門の前へ。", policyId = 1 })["guild_id"]!;
            // Memberships and older requests of both residents are deleted first, so that nothing
            // from before stands in the way of the new request. Afterwards exactly these two rows
            // are expected.
            foreach (string resident in (string[])[Joins, Refused])
            {
                foreach (string table in (string[])["guild_members", "guild_requests"]) Requests.Idle.Data.Run($"DELETE FROM {table} WHERE player = ?1", IdOf(resident));
                Neighbours.SendAs($"resident {resident}", "SendGuildRequest", new { guild_id = guild });
            }
        });
        Open("GuildTop");
        Open("GuildMemberList?Mode=Approval");
        Check("two would like to join", () => Rows == 2);
        Look("who would like to join");
        Answer(Joins, "Join");
        // The accepted resident leaves the list, so 2 rows become 1, and the guild counts 2
        // members: the master and the new one.
        Until("one is in", () => Rows == 1 && Guild.GuildRecord.GetMemberCount() == 2 && !ScreenLocker.IsLocked);
        // The request disappears on the service while its row is still on the screen. Accepting it
        // must therefore bring a message, empty the list, and leave the member count at 2.
        Do("the other thinks better of it", () => Neighbours.SendAs($"resident {Refused}", "DeleteGuildRequest"));
        Answer(Refused, "Join");
        LookAndClose("too late");
        Until("the list tells how it is", () => Rows == 0 && Guild.GuildRecord.GetMemberCount() == 2 && !ScreenLocker.IsLockedOrModal);
        Wait(0.3f);
        Look("nobody waits");
        Open("GuildMemberList?Mode=Expulsion");
        // The master is listed too, so one member besides the player makes 2 rows, and 1 is left
        // after the expulsion.
        Check("both are there", () => Rows == 2);
        Look("whom to expel");
        Answer(Joins, "Leave");
        AnswerQuestion("expel");
        LookAndClose("expelled");
        Check("the player is alone", () => Rows == 1 && Guild.GuildRecord.GetMemberCount() == 1);
    }

    static int Guilds => GroundMain.Instance!.CurrentFrame!.Get<GroundGuildList>()!.ListController.Items.Count;
    /// <summary>
    /// Asks the service as the resident, so each use costs a request.
    /// </summary>
    static int IdOf(string resident) => (int)Neighbours.SendAs($"resident {resident}", "GetPlayerStatus")["player_id"]!;

    /// <summary>
    /// Taps a button in the first row, so the list must hold at least one guild.
    /// </summary>
    void TapInRow(string button)
    {
        Until("the list can be touched", () => Pointers.Enabled);
        Do($"{button} of the first", () => Player.Tap(GroundMain.Instance!.CurrentFrame!.Get<GroundGuildList>()!.ListController.Items[0].Obj!.Find(button)!));
    }

    /// <summary>
    /// Finds the row by the player's id and not by its position, so the order of the list does not
    /// matter. The deed is the name of the button in that row, and First throws if the resident is
    /// not listed.
    /// </summary>
    void Answer(string resident, string deed)
    {
        Until("the list can be touched", () => Pointers.Enabled);
        Do($"{deed} {resident}", () => Player.Tap(GroundMain.Instance!.CurrentFrame!.Get<PlayerListFrame>()!.ListController.Items
            .First(row => ((UiaOtherPlayer)row.Data!).PlayerId == IdOf(resident)).Obj!.Find(deed)!));
    }
}
