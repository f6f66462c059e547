/*
 * Follows friendships from an empty list to a wish that a friend fulfils. Neighbours acts for the
 * other residents against the backend, while the player's side goes through the screens. MeetSome
 * creates the requests, Answer presses a button in a resident's row, and most waits compare the
 * backend's counts in Counts with the rows on the screen. The numbers expected in each part follow
 * from the parts before, so a step that adds or removes a friend changes the later checks.
 */
using Quorlane.BackendService;
using Quorlane.Client;
using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;
using Quorlane.Client.Features.Friends;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Finds friends, looks after the friend list, and ends a friendship.</summary>
sealed class FriendsScene : GameScene
{
    /// <summary>
    /// Names of residents by their part in the scene. Friend is accepted at once in MeetSome,
    /// Asking is accepted on the screen and later lost, Refused is turned down, and Asked receives
    /// a request from the player, who takes it back.
    /// </summary>
    const string Friend = "koharu", Asked = "yakan", Asking = "suzume", Refused = "kurage";

    static UiaPlayer.CFriend Counts => UiaData.Instance.Player.Friend;
    static int Me => UiaData.Instance.Player.PlayerId;

    public FriendsScene()
    {
        Do("read all news", News.Read);
        Do("meet others, who have not asked yet", () =>
        {
            SkData.LetOthersCatchUp();
            // Requests that the residents already made would make the badge appear and spoil the
            // counts, so they are deleted after the others have caught up.
            Requests.Idle.Data.Run("DELETE FROM friend_requests");
        });
        Do("everything is new", () => HintManager.Instance.AllClearFlag());
        Tap("FriendButton/Button");
        Until("the lamp explains it", () => Scenes.FindComponent<HintDialog>() != null && !ScreenLocker.IsLocked);
        Wait(0.6f);
        Look("explained");
        Do("close it", Player.PressBack);
        Arrive("FriendTop");
        Check("nobody waits", () => !Find("FriendAllowBadge").Active);
        Look("nobody yet");
        Open("FriendList?Mode=List");
        Look("no friends");

        Do("get to know some", MeetSome);
        Open("FriendTop");
        // Three residents send a request and MeetSome accepts one of them, which leaves 3 - 1 = 2.
        Check("two wait for an answer", () => Counts.ReceivedCount == 2);
        Look("requests wait");
        Open("FriendSearch");
        Do("write a number that is none", () => Write("ろうそく"));
        Tap("FriendSearch/Card/Search");
        LookAndClose("not a number");
        Do("write their own", () => Write($"{Me}"));
        Tap("FriendSearch/Card/Search");
        Wait(0.3f);
        Look("their own number");
        // Turns each digit into its full-width form by keeping its distance from zero: '7' - '0'
        // is 7, and '０' + 7 is '７'. The search must still find the player.
        Do("write somebody's, as a keyboard for Japanese does", () => Write(string.Concat($"{IdOf(Asked)}".Select(digit => (char)(digit - '0' + '０')))));
        Tap("FriendSearch/Card/Search");
        Until("it asks", () => Scenes.FindObject("Button1") is { ActiveInTree: true } && !ScreenLocker.IsLocked);
        Wait(0.8f);
        Look("somebody is found");
        Tap("Button1");
        Until("the request has gone out", () => Counts.SentCount == 1 && !ScreenLocker.IsLockedOrModal);
        Wait(0.3f);
        Look("asked");

        Open("FriendList?Mode=Sending");
        Look("sent");
        Answer(Asked, "Leave");
        // Waits for both the count and the list, because the row may go at another moment than the
        // count changes.
        Until("it is taken back", () => Counts.SentCount == 0 && Rows == 0);
        Open("FriendList?Mode=Allow");
        Look("received");
        Answer(Asking, "Join");
        Until("they are friends", () => Counts.ReceivedCount == 1 && Rows == 1);
        Answer(Refused, "Leave");
        Until("the other is refused", () => Counts.ReceivedCount == 0 && Rows == 0);
        Wait(0.3f);
        Look("none left");

        Open("FriendList?Mode=List");
        // Friend was accepted in MeetSome and Asking on the screen just before. Refused must not
        // be here.
        Check("both are there", () => Rows == 2);
        Answer(Friend, "Join");
        Until("one is locked", () => UiaData.Instance.CacheFriend.Records.Exists(friend => friend.IsLocked));
        Wait(0.3f);
        Look("friends");
        Answer(Friend, "Character");
        Until("their character is there", () => GroundMain.Instance!.CurrentFrame!.Name != "FriendList" && !ScreenLocker.IsLocked);
        Wait(1);
        Look("a friend's character");
        Do("go back", () => GroundMain.Back());
        Arrive("FriendList");
        Do("sort them by name", () => SortOption.GetSortOptionByMode(SortOption.Mode.CharacterFriendList).CharacterSortKey = CharacterSortKey.FriendName);
        Answer(Asking, "Leave");
        LookAndClose("release");
        // The first question was only looked at and closed, so the friendship still exists and the
        // question can be opened again.
        Answer(Asking, "Leave");
        Until("it asks again", () => ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked);
        // Asking ends the friendship while the question is open. The player's own answer then
        // comes too late and must lead to the error dialog.
        Do("somebody was faster", () => Neighbours.SendAs($"resident {Asking}", "DeleteFriend", new { id = Me }));
        Tap("CommonDialogStairCtrl/Content/Buttons/YesButton");
        LookAndClose("it fails");
        // After the failure, the list must have dropped Asking, so that only Friend is left.
        Until("the list tells how it is", () => Rows == 1 && !ScreenLocker.IsLockedOrModal);

        Do("come far enough", () =>
        {
            EntryPoints.Core.Player.Purse.Experience = 10_000;
            GameData.Instance._ResetTopLeftParameter();
        });
        Open("FriendTop");
        Look("secret places open");
        Open("FriendDungeonList");
        Look("no wishes");
        Tap("FriendDungeonList/Scroll/Content/Row");
        Arrive("FriendDungeonSelect");
        Look("what can be found");
        Tap("FriendDungeonSelect/Scroll/Content/Row");
        Arrive("FriendDungeonList");
        Check("it is the first wish", () => UiaData.Instance.Player.FriendDungeon.AttentionList.Count == 1);
        Look("a wish");
        // Sends the message as Friend would. It names the area of the first wish, so that the
        // discovery matches it, and a time 20 hours from now in Unix time. The check above makes
        // sure that there is a wish to read.
        Do("a friend finds a place", () => Neighbours.SendAs($"resident {Friend}", "SendMessageQueues", new
        {
            playerIds = new[] { Me }, label = SkConst.MQ_LABEL_INTERNAL_MESSAGE, expiredAt = "", serverDeleteFlag = false,
            message = new SkMessageQueue.CCommandMessage
            {
                Kind = SkConst.IM_KIND_FRIEND_DUNGEON_DISCOVERED, IntVal1 = UiaData.Instance.Player.FriendDungeon.AttentionList[0].AreaIndex,
                LongVal1 = SkUtil.ToUnixTime(GameData.GetNow().AddHours(20)),
            }.Write(),
        }));
        // Fetches the message at once, so the scene needn't wait for the game to ask by itself.
        Do("hear of it", () => UiaData.Instance.CheckCommandMessage());
        Until("the player can go there", () => UiaData.Instance.Player.FriendDungeon.DiscoveredAreaList.Count == 1);
        Wait(1.5f);
        Look("news of a friend");
    }

    /// <summary>
    /// Can be read only while the friend list is the current screen, because it takes the list from
    /// the open frame.
    /// </summary>
    static IReadOnlyList<ScrollListBehaviour.ScrollItem> List => GroundMain.Instance!.CurrentFrame!.Get<GroundFriendList>()!.ListController.Items;
    static int Rows => List.Count;
    static int IdOf(string resident) => (int)Neighbours.SendAs($"resident {resident}", "GetPlayerStatus")["player_id"]!;

    /// <summary>
    /// Waits until touches are accepted, then finds the resident's row by player number and taps
    /// the object in it that is named like the deed. The row must be in the list, or First throws.
    /// </summary>
    void Answer(string resident, string deed)
    {
        Until("the list can be touched", () => Pointers.Enabled);
        Do($"{deed} {resident}", () => Player.Tap(List.First(row => ((UiaOtherPlayer)row.Data!).PlayerId == IdOf(resident)).Obj!.Find(deed)!));
    }

    /// <summary>
    /// Raises the friend limit before the requests are sent. Only the request of Friend is accepted
    /// here; the other two stay open for the screens.
    /// </summary>
    static void MeetSome()
    {
        Neighbours.SendAs(Service.Here, "SetFriendsLimit", new { friendLimit = 20 });
        foreach (string resident in (string[])[Friend, Asking, Refused]) Neighbours.SendAs($"resident {resident}", "SendFriendRequest", new { id = Me, autoAcception = true });
        Neighbours.SendAs(Service.Here, "AcceptFriendRequest", new { id = IdOf(Friend) });
    }

    void Write(string text) => Find("FriendSearch/Card/Input").Get<TextInput>()!.Text = text;
}
