/*
 * Fills a canvas with rows for other players and looks at them in their small and large forms.
 * Open builds the layout, searches the backend for players, prepares some of them and adds the
 * small rows. The steps from the constructor then use the same players for the profile, the friend
 * request and the large rows, so they rely on Open having filled the list.
 */
using Quorlane.Client;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Friends;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using static Quorlane.Client.Features.Friends.FriendListItem;

namespace Quorlane.TestScenes;

/// <summary>Shows the rows of lists with other players, with everything that a row can tell.</summary>
sealed class FriendRowsScene : PlayerScene
{
    /// <summary>
    /// The scene picks players by fixed positions up to 33, so the search must find at least 34.
    /// </summary>
    List<UiaOtherPlayer> players = [];

    static CommonDialog.Option Request => new()
    {
        Mode = CommonDialog.Mode.CUSTOM, PrefabName = "System/CommonDialogFriendRequest", backKeyCloseType = 2, ButtonTexts = ["申請しない", "申請する"],
    };

    protected override void Open()
    {
        base.Open();
        Show("""
            <layout anchor="fill">
              <use layout="ground/Backdrop"/>
              <image style="header"><text style="header-title" text="弁守りたち"/></image>
              <column name="Rows" anchor="fill" margin="16 108 16 16" spacing="10" across="center"/>
            </layout>
            """);
        SkData.LetOthersCatchUp();
        UiaData.Instance.sk.SearchForPlayer(new(SkConst.SEARCH_KEY_PUBLIC_DATA_HOME_LEVEL), ["public_data"], PlayerSearchOrder.KEY_ASC, 1, 100)
            .Done(reply => players = SkUtil.CreateOtherPlayerList(reply));
        // The search gives its answer to the Done callback. Finish must come before the first
        // access, or the list would still be empty.
        SkData.Finish();
        var beginner = players[0];
        var friend = players[15];
        var veteran = players[33];
        // Status and guild are set before SetUser, which builds the row from them. This gives a
        // player with neither changed, a friend in the same guild, a guild member, and a character
        // of the game.
        friend.FriendStatus = UiaOtherPlayer.EFriendStatus.FRIEND;
        friend.IsSameGuild = true;
        veteran.IsSameGuild = true;
        foreach (var player in (UiaOtherPlayer[])[beginner, friend, veteran, SkUtil.CreateNpc(7, "用務員のサブロー", 8, (dg.creature.Index)Const.CreatureIndex.PRIEST_04_01, 10)])
            Add<FriendListItem2>("FriendListItem2").SetUser(player);
        // The player's own row gets no UiaOtherPlayer. Its name and party are set one by one, the
        // party from the first entry of the warehouse.
        var own = Add<FriendListItem2>("FriendListItem2");
        own.UserNameText.Text = "わたし";
        own.SetParty(GameData.Instance.GetPartyWarehouse()[0]);
    }

    public FriendRowsScene()
    {
        Look("rows");
        // Rows are found by a name that contains the player's number, so this opens the profile of
        // the friend at position 15.
        Do("read a profile", () => Canvas.Find($"FriendItem:{players[15].PlayerId}")!.Find("Profile")!.Get<Button>()!.Click.Invoke());
        Until("it is there", () => Scenes.FindComponent<TipsDialog>() != null);
        Wait(0.4f);
        Look("profile");
        Do("close it", () => Scenes.FindComponent<TipsDialog>()!.OnClick());
        Wait(0.4f);
        Do("ask to be friends", () => CommonDialog.OpenFriendRequest(Request, "フレンド申請\nフレンドになりますか？", players[20], true));
        Until("it can be answered", () => ScreenLocker.IsModaled && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("request");
        Tap("Button1");
        Wait(0.5f);
        Do("show large rows", ShowLarge);
        Wait(0.3f);
        Look("large rows");
    }

    void ShowLarge()
    {
        // Copies the children first, because destroying a row can change the list that the loop
        // reads.
        foreach (var row in Canvas.Find("Rows")!.Children.ToArray()) row.Destroy();
        // One large row for each mode. Only the one for equipment is active, so both states are in
        // the picture.
        foreach (var (mode, player) in new[] { (Mode.Status, players[33]), (Mode.Equip, players[33]), (Mode.Skill, players[15]) })
            Add<FriendListItem>("FriendListItem").SetUser(mode, player, active: mode == Mode.Equip);
    }

    T Add<T>(string layout) where T : Component => Layouts.Create($"menu/{layout}", Canvas.Find("Rows")!)!.Get<T>()!;
}
