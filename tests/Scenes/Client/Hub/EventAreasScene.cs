/*
 * Moves the game's clock from day to day and opens the pages for areas at each date, so that every
 * kind of opening time gets its picture. Show does the work: it shifts the time offset, goes to
 * the address and waits for the page. Between the visits, steps add secret places, points and
 * cleared dungeons, and these stay for the visits after them. The tower is visited on the same
 * date before and after the story, to show it closed and then open.
 */
using Quorlane.Client;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;

namespace Quorlane.TestScenes;

/// <summary>Shows areas that are open only at certain times: on working days, at weekends, during a festival, and after the end of the story.</summary>
sealed class EventAreasScene : GameScene
{
    public EventAreasScene()
    {
        Do("read all news", News.Read);
        // 14 October 2026 is a Wednesday; 17 October, used further down, is a Saturday.
        Show("an ordinary day", "menu/MapEventArea", new(2026, 10, 14));
        Show("a festival", "menu/MapEventArea", new(2026, 12, 16));
        Do("find secret places", () =>
        {
            // The time is read when the step runs, at about noon on 16 December. Forty hours later
            // is 04:00 on 18 December, so the places are still open for the visits at noon on the
            // 17th.
            foreach (string area in new[] { "COURTYARD", "SHORTCUT" }) UiaData.Instance.Player.FriendDungeon.AddDiscoveredArea(5, (int)Area(area), GameData.GetNow().AddHours(40));
        });
        Show("secret places", "menu/MapEventArea", new(2026, 12, 17));
        Show("a secret place", $"menu/MapDungeonList?Area={Area("COURTYARD")}", new(2026, 12, 17));
        // With the latest possible date as the present, every discovered area counts as expired.
        Do("forget them", () => UiaData.Instance.Player.FriendDungeon.DeleteExpiredDiscoveredArea(DateTime.MaxValue));
        Show("a weekend", "menu/MapEventArea", new(2026, 10, 17));
        Show("all workshops", "menu/MapEventArea?IsWeekend=1", new(2026, 10, 17));
        Show("nobody knows a place yet", "menu/MapEventArea?Mode=Dispatch", new(2026, 10, 14));
        Show("the tower is closed", $"menu/MapDungeonList?Area={Area("TOWER")}", new(2026, 10, 14));
        Do("get points", () =>
        {
            EntryPoints.Core.Player.AddEventPoints("MARKET", 1250);
            GameData.Instance.AddRestructurePoint(130);
        });
        Show("an event", $"menu/MapSpecialArea?Area={Area("MARKET")}", new(2026, 10, 17));
        Tap("MapSpecialArea/Tabs/CommonTab/Strip/Tab2");
        Wait(0.5f);
        Look("the exchange");
        Do("exchange points", () => Scenes.FindComponent<MapSpecialAreaItem>()!.OnExchangeButtonClick());
        Until("the game asks", () => Scenes.FindComponent<CommonDialogConsumeKozeni>() != null && !ScreenLocker.IsLocked);
        Wait(0.7f);
        Look("how many");
        Do("say yes", () => Scenes.FindComponent<CommonDialog>()!.Close(0));
        // Of the 130 points added before, 80 must be left, so the exchange has taken 50. The wait
        // also wants the result notice open and the lock gone.
        Until("it is done", () => GameData.Instance.GetRestructurePoint() == 80 && ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked);
        Wait(0.7f);
        Look("exchanged");
        Do("close the notice", Player.PressBack);
        Wait(1);
        Look("fewer points");

        Do("clear the story", () =>
        {
            foreach (var dungeon in MasterTables.Shared.Rows<dg.dungeon.DataInfo>())
            {
                var record = EntryPoints.Core.Player.Progress.RecordOf(MasterTables.Shared.Of<dg.dungeon.DataInfo>().CodeOf(dungeon.Index)!);
                // Areas marked as Babel are left out, so their dungeons get no clears from this
                // loop.
                if (!GameData.Instance.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId).IsBabel)
                {
                    record.Clears = 1;
                    record.Notes[KorvoConst.ModifyDungeonBookStateMethod.StarPoint] = 3;
                }
            }
        });
        // Having entered this dungeon is enough here; no clear is recorded for it.
        Do("hear the tower's story", () => EntryPoints.Core.Player.Progress.RecordOf("D01200").WasEntered = true);
        Show("the map is restored", "menu/MapMain", new(2026, 10, 14));
        Show("the towers", "menu/MapBabelArea", new(2026, 10, 14));
        Show("the tower is open", $"menu/MapDungeonList?Area={Area("TOWER")}", new(2026, 10, 14));
        Show("places for parties", "menu/MapEventArea?Mode=Dispatch", new(2026, 10, 17));
    }

    /// <summary>
    /// Calls inside the addresses run while the constructor does, so the master tables must be
    /// loaded by then.
    /// </summary>
    static uint Area(string code) => MasterTables.Shared.Key<world.area.Index>(code);

    void Show(string name, string address, DateTime day)
    {
        Do(name, () =>
        {
            // Adds the distance from the current game time to noon of the wanted day, so it works
            // from any date and also backwards. From noon on 17 December to noon on 17 October it
            // adds -5,270,400 seconds, which is 61 days.
            UiaData.Instance.BrennikTimeOffset += (int)(day.AddHours(12) - GameData.GetNow()).TotalSeconds;
            // Add the day to the address, because the game does not open the same address twice in a row.
            GroundMain.SetFrame($"{address}{(address.Contains('?') ? '&' : '?')}Day={day.Day}", new() { NoDayChangeCheck = true });
        });
        Until("it is there", () => address.Contains($"/{GroundMain.Instance!.CurrentFrame!.Name}") && !ScreenLocker.IsLockedOrModal);
        Wait(1);
        Look(name);
    }
}
