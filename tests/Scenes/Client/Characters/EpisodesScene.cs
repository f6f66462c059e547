using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Features.Missions;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Deed = Quorlane.Records.xd.MissionItem.Type;

namespace Quorlane.TestScenes;

/// <summary>From somebody's profile to the episodes about them: one to be achieved, and one that has something to give.</summary>
sealed class EpisodesScene : GrowingScene
{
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
        Tap("CloseButton");
        Wait(0.5f);
        Do("go back", Player.PressBack);
        Until("the detail is there again", () => GroundMain.Instance?.CurrentFrame?.Name == "SchoolTop" && GroundCharacterDetailBase.IsOpen);
        Wait(0.7f);
        Do("have done it", () => Owner.Missions.Note(Deed.Clear, 1, "D11002"));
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
    }
}
