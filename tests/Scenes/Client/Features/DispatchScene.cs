using Quorlane.Client;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>An errand from home to home: a place, a party, the time that it takes, and what it brings.</summary>
sealed class DispatchScene : GameScene
{
    int owned;

    /// <summary>Others of the same name may wait for their next visit.</summary>
    static SceneObject Screen => GroundMain.Instance!.CurrentFrame!;
    static int Owned => EntryPoints.Core.Player.CountOf("ELEMENT_GEAR");

    public DispatchScene()
    {
        Do("read all news", News.Read);
        Do("know a place", () =>
        {
            foreach (string dungeon in new[] { "D11001", "D11051" }) EntryPoints.Core.Player.Progress.RecordOf(dungeon).Clears = 1;
            owned = Owned;
        });
        Tap("SchoolTop/Ui/Dispatch");
        Arrive("MapMain");
        Look("where to");
        Do("choose the school", () => Scenes.AllObjects().Select(at => at.Get<WorldMapAreaButton>()).First(button => button is { Area.FillNumber: 1 })!.OnClick());
        Arrive("DispatchDungeonSelect");
        Look("which dungeon");
        Do("choose the first", () => Scenes.FindComponent<GroundDispatchDungeonListContent>()!.Choose());
        Arrive("DispatchPreparation");
        Look("who goes");
        Tap("DispatchPreparation/Party/Right");
        Wait(0.5f);
        Look("nobody");
        Tap("DispatchPreparation/Party/Left");
        Wait(0.5f);
        Tap("DispatchPreparation/Go");
        Answer("whether to go");
        Until("the party is away", () => Screen.Find("Away")!.Active && !ScreenLocker.IsLockedOrModal);
        Wait(0.7f);
        Look("away");
        Do("look at the map", () => GroundMain.SetFrame("menu/MapMain?Mode=Dispatch"));
        Arrive("MapMain");
        Look("on the map");
        Do("go home", () => GroundMain.SetFrame("menu/SchoolTop"));
        Arrive("SchoolTop");
        Look("how long it takes");
        Do("let time pass", () =>
        {
            var (party, start) = (EntryPoints.Core.Player.Parties.All[0], GameData.GetNow().AddHours(-1));
            party.Dispatch = party.Dispatch! with { Date = ABS_UTIL.GetQelDateTime(start), Time = GroundDispatchUtil.DateTimeToInt(start) };
        });
        Tap("SchoolTop/Ui/Dispatch");
        Arrive("DispatchPreparation");
        Look("back again");
        Do("welcome them", () => Player.Tap(Screen.Find("Back")!));
        Until("it tells what they found", () => GroundMain.Instance!.CurrentFrame!.Name == "DispatchResult" && !ScreenLocker.IsLockedOrModal);
        Wait(1.5f);
        Look("on the way");
        Wait(3);
        Check("there is something for the warehouse", () => Owned > owned);
        Look("what they found");
        Tap("DispatchResult/Home");
        Arrive("MapMain");
    }

    void Arrive(string screen)
    {
        Until("it is there", () => GroundMain.Instance!.CurrentFrame!.Name == screen && !ScreenLocker.IsLockedOrModal);
        Wait(0.7f);
    }

    void Answer(string question)
    {
        Until("it asks", () => ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look(question);
        Do("say yes", () => Scenes.FindComponent<CommonDialog>()!.Close(0));
    }
}
