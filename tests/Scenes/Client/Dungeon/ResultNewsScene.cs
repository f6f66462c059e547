using Quorlane.BackendService;
using Quorlane.Client.Backend;
using Quorlane.Client.Characters;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Friends;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Rules;
using GameData = Quorlane.Client.GameData;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.TestScenes;

/// <summary>Shows the news that some runs bring in addition to items: new characters, friends, event points, places and records.</summary>
sealed class ResultNewsScene : GameScene
{
    const int OldHand = 5000;

    static readonly dg.dungeon.Index first = (dg.dungeon.Index)DungeonIndex.D11001;

    static UiaData Server => UiaData.Instance;
    static GameCore.Player Own => EntryPoints.Core.Player;

    public ResultNewsScene()
    {
        Do("read all news", News.Read);
        Do("meet others, who all have come home", () =>
        {
            SkData.LetOthersCatchUp();
            Requests.Idle.Data.Run("DELETE FROM sections WHERE name = 'rescue_request'");
        });
        Do("look who would help", async () =>
        {
            while (!Server.CacheHelper.Exists(player => !player.IsNPC))
            {
                Server.CacheHelper.Clear();
                await Server.GetHelper(1, first).Settled();
            }
            // Refuse open friend requests, because the game offers no request to players who have already sent one.
            foreach (var asking in await Server._CheckFriendConnection(Server.CacheHelper))
                if (!asking.IsFriendSendable) await Server.RefuseFriendRequest(asking.PlayerId).Settled();
        });
        ClearDungeon("the first dungeon with a helper", () => DungeonEntering.EnterDungeon(first, 0, Server.CacheHelper.First(player => !player.IsNPC), -1, false, new()));
        GoOnTo("somebody joins", () => Scenes.FindComponent<DialogWelcome>() != null);
        GoOnTo("a friend", () => Scenes.FindComponent<FriendListItem2>() != null);
        Do("let a market begin meanwhile, which is there at weekends", () =>
        {
            int days = DayOfWeek.Saturday - GameData.GetNow().DayOfWeek;
            Requests.Idle.Clock = () => Fate.UtcNow.AddDays(days);
            Server.BrennikTimeOffset += days * 24 * 60 * 60;
        });
        GoHome();

        Do("be an old hand", () =>
        {
            Own.Purse.Experience = OldHand;
            Own.Purse.FriendDungeonPoints = 100;
            GameData.Instance._ResetTopLeftParameter();
            foreach (string dungeon in (string[])["D13005", "D13007"]) Own.Progress.RecordOf(dungeon).Clears = 1;
        });
        ClearDungeon("a dungeon of an event", () => FirstDungeon.Enter("D13005", 1, _ => true));
        GoOnTo("points of an event", () => Scenes.FindComponent<CommonDialogEventPoint>() != null);
        GoOnTo("a place for friends", () => Tells(DUNGEON_RESULT__FRIEND_DUNGEON_DISCOVERY_TEXT));
        GoHome();

        // Test the retry button with the first dungeon, because places of events are open only on certain days.
        ClearDungeon("the first dungeon again", FirstDungeon.Enter);
        Do("go on", () => Until(() => Scenes.FindComponent<DungeonResultManager>()!.HomeButtons.Active));
        Tap("HomeButtons/Retry");
        Do("go on", () => Until(() => GroundMain.Instance?.CurrentFrame?.Name == "MapFriendSelect"));
        Wait(1);
        Look("once more");

        ClearDungeon("the tower", () => FirstDungeon.Enter("D13007", 1, _ => true));
        GoOnTo("a record", () => Scenes.FindComponent<CommonDialogDeathPromenadeScore>() != null);
        Do("go on", () => Until(() => Scenes.FindComponent<DungeonResultManager>()!.ScoreButtons.Active));
        Look("a score of the tower");
        GoHome();

        Do("answer a call", () => DungeonEntering.EnterDungeon(first, 0, null, Neighbours.CallForRescue(floor: 2), false, new()));
        Until("its floor is there", () => GameData.Instance.dungeon is { IsInputEnable: true });
        Wait(1);
        Do("find the party", () =>
        {
            var play = EntryPoints.Core.Runs.Play!;
            play.Run.End(Outcome.Success);
            play.Changed!([]);
        });
        GoOnTo("thanks for a rescue", () => Tells(RESCUE_RESULT__DIALOG_RESCUE_POINT_GET));
        GoHome();
    }

    void ClearDungeon(string what, Action enter)
    {
        Do($"enter {what}", enter);
        Until("its floor is there", () => GameData.Instance.dungeon is { IsInputEnable: true });
        Wait(1);
        Do("come through", () => Homecomer.EndRun(Outcome.Clear));
        // Wait while the party celebrates.
        Wait(3);
        Do("read what comes before its results", () => Until(() => Scenes.FindComponent<DungeonResultManager>() != null));
    }

    /// <summary>Adds steps that close everything until the given news is on the screen, and take a picture of it.</summary>
    void GoOnTo(string what, Func<bool> isThere)
    {
        Do($"go on to {what}", () => Until(isThere));
        Wait(0.6f);
        Look(what);
    }

    void GoHome()
    {
        Do("go home", () => Until(() => GroundMain.Instance?.CurrentFrame != null));
        Wait(1);
        Do("read all news", News.Read);
    }

    static async Routine Until(Func<bool> holds)
    {
        for (; !holds(); await Engine.Wait.Frames(10)) Homecomer.CloseNextScreen();
    }

    static bool Tells(MESSAGE_MD_DUNGEON text) =>
        Scenes.FindComponent<CommonDialog>() is { m_objectCtrl: not null } dialog && dialog.m_textTitleText.Text == Client.Words.Of(text).Split('\n')[0];
}
