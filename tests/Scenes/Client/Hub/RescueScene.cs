/*
 * Plays both sides of a rescue: the player looks at the calls of others and sets out to help, then
 * a party of their own falls, waits, and is saved or given up. The steps write the state into the
 * core player's data and the simulated server, then enter a screen or open a dialog that shows it.
 * Their order matters: the empty list is seen before a call is added, and Fall comes before the
 * screens about the waiting party. The call added early is also the one that is thanked near the
 * end.
 */
using System.Text.Json.Nodes;
using Quorlane.Client;
using Quorlane.Client.Backend;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Shows the calls of other players for rescue, and what the player can do for a fallen party of their own.</summary>
sealed class RescueScene : GameScene
{
    static UiaData Server => UiaData.Instance;

    public RescueScene()
    {
        Do("read all news", News.Read);
        Do("look for calls as a newcomer", () => GroundMain.SetFrame("menu/MapRescueList"));
        Arrive("MapRescueList");
        Look("nobody calls");
        Do("be an old hand", () =>
        {
            var player = EntryPoints.Core.Player;
            player.Progress.RecordOf("D11010").Clears = 1;
            // Puts all characters into the first party. After Fall this leaves nobody else to
            // send, which a later step relies on.
            player.Parties.All[0].Members = [.. player.Characters.Select(friend => friend.Id)];
            SkData.LetOthersCatchUp();
            // Add a call for rescue, because at some hours no simulated player needs help.
            Neighbours.CallForRescue(floor: 2);
            // The list has been fetched once already, when it was empty. Expiring that update
            // makes the next visit fetch it again.
            Server.Player.RescueCall.ExpireLastUpdated();
            // Goes home in between, so that the list is entered anew and Arrive cannot be met by
            // the old one.
            GroundMain.SetFrame("menu/SchoolTop");
        });
        Arrive("SchoolTop");
        Do("look again", () => GroundMain.SetFrame("menu/MapRescueList"));
        Arrive("MapRescueList");
        Check("somebody calls", () => Server.CacheRescueCallAll.Count > 0);
        Look("calls");
        Do("choose an order", () => Scenes.FindComponent<GroundMapRescueList>()!.OnFilterClick());
        Wait(0.3f);
        Look("another order");
        Do("help somebody", () => Scenes.FindComponent<RescueListItem>()!.OnHelpClick());
        Arrive("MapFriendSelect");
        Look("who comes along");

        Do("fall", Fall);
        Do("look after the party", () => GroundMain.SetFrame("menu/MapRescueDesc"));
        Arrive("MapRescueDesc");
        Look("it waits");
        Tap("MapRescueDesc/Waiting/Others");
        LookAndClose("nobody is left");
        Do("meet somebody, and go on with the story", () =>
        {
            // These two do not belong to the fallen party, so a second party can now set out.
            foreach (string friend in (string[])["polka", "sen"]) EntryPoints.Core.Player.Receive(new(RewardSort.Character, friend, 1, 30));
            var dungeon = GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)Const.DungeonIndex.D11001);
            // The area and the dungeon travel as a query in the frame's name, so the list opens at
            // D11001, where Fall has left the party.
            GroundMain.SetFrame($"menu/MapDungeonList?Area={dungeon.AreaId}&Dungeon={dungeon.Index}");
        });
        Arrive("MapDungeonList");
        Look("others can go");
        Tap("MapDungeonList/Scroll/Content/Item/Panel/BottomPanelHolder/DungeonListItemBottom/Buttons/Restart");
        Arrive("MapFriendSelect");
        Look("others go");
        Do("hear that somebody has come", () =>
        {
            // Ends the request that Fall has registered, so the same description screen now shows
            // a rescue and not a wait.
            Server.Player.RescueRequest.Succeed();
            GroundMain.SetFrame("menu/SchoolTop");
        });
        Arrive("SchoolTop");
        Do("look again", () => GroundMain.SetFrame("menu/MapRescueDesc"));
        Arrive("MapRescueDesc");
        Look("it was saved");
        // Needs at least one cached call, which the check after the second look has made sure of.
        Do("thank somebody", () => CommonDialogRescueThankyou.Open(Server.CacheRescueCallAll[0].OtherPlayer));
        Wait(0.8f);
        Look("thanks");
        Do("do so", Player.PressBack);
        Wait(0.5f);
        Do("accept a defeat", () =>
        {
            var player = EntryPoints.Core.Player;
            Member[] party = [new(1, GameTables.Shared.Species["minato"], 5)];
            var things = new[] { "POTION_HEAL_1", "POTION_HEAL_2", "WAND_CHANGE", "POTION_RESURRECTION", "ARMOR_01_00", "PRIEST_ARMS_01_00" };
            // The six codes are laid in twice, so the bag holds 12 things in its 20 places. Their
            // ids are the position plus one, from 1 to 12.
            var run = Run.Begin(GameTables.Shared, new(GameTables.Shared.Dungeons["D11010"], 3)
            {
                Party = party, BagSize = 20, Bag = [.. things.Concat(things).Select((code, id) => new Provision(id + 1, GameTables.Shared.Items[code], 1, 1, false))],
            });
            // The run begins before the dialog opens, so there is a party with a full list of
            // things to lose.
            EntryPoints.Core.Runs.Begin(new(1), run);
            DialogRescueRequestLastConfirm.Open();
        });
        Wait(0.8f);
        Look("defeat");
        Do("see what it takes", () => Scenes.FindComponent<DialogRescueRequestLastConfirm>()!.OnClickOpenItem());
        Wait(0.3f);
        Look("what it takes");
        Do("go back", Player.PressBack);
        Wait(0.5f);
        Do("hear that others know of a call", () => DialogRescueRequestResult.Open());
        Wait(0.8f);
        Look("a call has gone out");
        Tap("CommonDialogStairCtrl/Content/Buttons/ShareButton");
        Wait(0.8f);
        // Looks only for the fixed part of the link, so the check does not depend on the id that
        // follows.
        Check("the call can be passed on", () => Clipboard.Text.Contains("rescue?id="));
        Look("it can be passed on");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        Do("close the other", Player.PressBack);
        Wait(0.5f);
    }

    /// <summary>Gives the first party the state that it has after it has fallen in a dungeon and called for rescue.</summary>
    static void Fall()
    {
        var party = EntryPoints.Core.Player.Parties.All[0];
        party.Status = Const.PartyUnitPlayingStatus.Request;
        party.Dungeon = "D11001";
        party.Floor = 2;
        // The lines above change the core's party only. This brings the client's copy of party 0
        // up to date.
        GameData.Instance.UpdatePartyUnit(0);
        // The dungeon and the floor must agree with those of the party above: D11001 and floor 2.
        // The request expires 23 hours after the game's present time, so it stays open throughout
        // the scene.
        Server.Player.RescueRequest.SetRescueInfo(new() { enableFlag = 1, dungeonIndex = (uint)Const.DungeonIndex.D11001, startFloorIndex = 1, deadFloorIndex = 2, restCount = 3 },
            new(new JsonObject { ["shared_resource"] = new JsonObject { ["id"] = 999, ["expired_at"] = SkUtil.ToUnixTime(GameData.GetNow().AddHours(23)) } }));
    }
}
