using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Features.Missions;
using Quorlane.Client.Hub;
using Quorlane.Client.Script;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Stories;
using Deed = Quorlane.Records.xd.MissionItem.Type;

namespace Quorlane.TestScenes;

/// <summary>From somebody's profile to the episodes about them: one to be achieved, and one that has something to give.</summary>
sealed class EpisodesScene : GrowingScene
{
    const string Story = "c01_minato", Place = "D11002";

    readonly Scripts before = Scripts.Shared;

    static PartyStatus First => GameData.Instance.GetPartyWarehouse()[0];
    static GameCore.Player Owner => EntryPoints.Core.Player;

    public EpisodesScene() : base(("gantetsu", 30))
    {
        Do("look at somebody", () => GroundCharacterDetailBase.Open(First));
        Until("it is open", () => GroundCharacterDetailBase.IsOpen);
        Wait(0.7f);
        Tap("Tab4/Disable");
        Wait(0.3f);
        Look("profile");
        Tap("EpisodeButton");
        Arrive("CharacterEpisode");
        Look("episodes");
        Tap("Content/Item");
        Wait(0.7f);
        Look("what to do");
        Check("its place is not open yet", () => !Scenes.FindComponent<MissionSub>()!.ChallengeButton_!.Object.Active);
        Tap("CloseButton");
        Wait(0.5f);
        Do("go back", Player.PressBack);
        Until("the detail is there again", () => GroundMain.Instance?.CurrentFrame?.Name == "SchoolTop" && GroundCharacterDetailBase.IsOpen);
        Wait(0.7f);
        Do("have done it", () =>
        {
            Owner.Progress.RecordOf(Place).Clears = 1;
            Owner.Missions.Note(Deed.Clear, 1, Place);
        });
        Tap("Tab4/Disable");
        Wait(0.3f);
        Tap("EpisodeButton");
        Arrive("CharacterEpisode");
        Look("achieved");
        Tap("Content/Item");
        Until("it has something to give", () => Scenes.FindComponent<MissionSub>() != null && !ScreenLocker.IsLocked);
        Wait(0.7f);
        Look("what it gives");
        Check("it was given", () => Owner.Missions.States["episode_minato"].IsClosed);
        Tap("CloseButton");
        Until("the list is there again", () => !ScreenLocker.IsLockedOrModal);
        Wait(0.5f);
        Do("have a story", () => Write([.. before.All, new("memory", $"function {Story}_start() Wait(ScriptBind_Task():Sleep_(TimeSec(1))) end", [new(Story, Curtain.None, Covered.ScreenAndWorld)])]));
        Tap("Content/Item");
        Until("the story plays", () => !GroundMain.Instance!.header.Object.Active);
        Until("it is over", () => GroundMain.Instance!.header.Object.Active);
        Look("after the story");
        Do("forget it", () => Write(before.All));
        Tap("Content/Item");
        Until("it tells where", () => Scenes.FindComponent<MissionSub>() != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Tap("Buttons/Challenge");
        Arrive("MapDungeonList");
        Look("its dungeon");
    }

    static void Write(IEnumerable<Script> scripts)
    {
        Scripts.Shared = new([.. scripts]);
        ScenarioScriptManager.Instance.Initialize();
    }
}
