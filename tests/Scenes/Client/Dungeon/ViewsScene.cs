using Quorlane.Client;
using Quorlane.Client.Dungeon;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Presentation;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>A party with signs over the heads from nearby, from the middle and from far away, also beside a boss, and all that can lie over it at once.</summary>
sealed class ViewsScene : DungeonScene
{
    static readonly string[] statuses = ["sleep", "guard", "slow"];

    public ViewsScene()
    {
        Wait(3);
        Do("bear something", () =>
        {
            foreach (var (member, status) in Run.Party.Members.Zip(statuses)) member.Catch(GameTables.Shared.Statuses[status]);
            EntryPoints.Core.RunScreen.Director.Play(Run, []);
        });
        See("nearby", 0);
        See("between", 20);
        See("far away", 100);
        Do("meet a boss", () =>
        {
            Run.Spawn(GameTables.Shared.Species["kingslime"], 10, Run.Floor.FindNear(Run.Party.Leader.At, cell => Run.Floor.HasRoomFor(cell) && Run.Floor.BeingAt(cell) == null)!.Value);
            EntryPoints.Core.RunScreen.Eye.HasBoss = true;
            EntryPoints.Core.RunScreen.Director.Play(Run, [.. Run.TakeEvents().Select(happened => new Told(happened, null))]);
        });
        Until("everybody has seen it", () => !EntryPoints.Core.RunScreen.Director.IsBusy);
        See("a boss from far away", 100);
        See("a boss nearby", 0);
        Do("use the ring", () => GameData.Instance.dungeon!.SetRingMode(true));
        Do("find something while much is told", () =>
        {
            foreach (string code in (string[])["SCROLL_MAP", "POTION_HEAL_1", "WAND_FIRE"]) LogWindow.Instance.PrintStringStack(GameTables.Shared.Items[code].Name, false, 0);
            var find = new Client.Item();
            find.ReadBaseParameterByIndex((int)GameTables.Shared.Items["SCROLL_MAP"].Key());
            find.Name = GameTables.Shared.Items["SCROLL_MAP"].Name;
            GameData.Instance.dungeon!.itemGetWindow_.Show(find);
        });
        Wait(0.8f);
        Look("the ring, the log and a find");
    }

    void See(string what, int zoom)
    {
        Do($"look from {what}", () => EntryPoints.Core.Options.Value.Zoom = zoom);
        Wait(1.5f);
        Look(what);
    }
}
