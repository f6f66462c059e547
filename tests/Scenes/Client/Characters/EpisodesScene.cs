/*
 * Follows an episode from locked to watched: the character's profile leads to the episode list,
 * where the first try ends at a place that is not open yet. The steps then write the needed clears
 * into the player's records, come back, and play the story for its reward. The real story is
 * swapped for a very short one just before it plays, and Write puts the full set of scripts back
 * at the end.
 */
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

/// <summary>Opens the episodes of a character from its profile. The player has to earn one of them first, and gets a reward for watching it.</summary>
sealed class EpisodesScene : GrowingScene
{
    const string Story = "c01_minato", Before = "D11001", Place = "D11002";

    /// <summary>
    /// Keeps the set in use when the scene is made. Write replaces Scripts.Shared with a new
    /// object, so the full story can still be brought back from here.
    /// </summary>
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
        Tap("CharacterEpisode/Episodes/List/Content/Item");
        Until("it tells what to do", IsOffered);
        Wait(0.6f);
        Look("what to do");
        Tap("memberEpisodeWindow/Card/Content/Buttons/Challenge");
        Until("its place is not open yet", () => Scenes.FindComponent<CommonDialog>() != null && !ScreenLocker.IsLocked);
        Wait(0.6f);
        Look("not open yet");
        Do("close it", Player.PressBack);
        Until("it is over", () => !ScreenLocker.IsLockedOrModal);
        Wait(0.5f);
        Do("go back", Player.PressBack);
        // Going back has to restore two things, the home frame and the details over it, so both
        // are awaited before the next tap.
        Until("the detail is there again", () => GroundMain.Instance?.CurrentFrame?.Name == "SchoolTop" && GroundCharacterDetailBase.IsOpen);
        Wait(0.7f);
        Do("have done it", () =>
        {
            // The clear counts and the mission's deed are kept apart, so both are written: the
            // records for Before and Place, and a note that Place was cleared once.
            Owner.Progress.RecordOf(Before).Clears = Owner.Progress.RecordOf(Place).Clears = 1;
            Owner.Missions.Note(Deed.Clear, 1, Place);
        });
        Tap("Tab4/Disable");
        Wait(0.3f);
        Tap("EpisodeButton");
        Arrive("CharacterEpisode");
        Look("achieved");
        Tap("CharacterEpisode/Episodes/List/Content/Item");
        Until("it is offered", IsOffered);
        Wait(0.6f);
        Look("something to hear");
        // Keeps the other scripts and replaces this one under the same name. Its start function
        // only sleeps for one second, and the title text is given along with it.
        Do("have only a short story", () => Write([.. before.All.Where(script => script.Name != Story),
            new(Story, $"function {Story}_start() Wait(ScriptBind_Task():Sleep_(TimeSec(1))) end",
                [new(Story, Curtain.None, Covered.ScreenAndWorld)], ($"{Story}_TITLE", "ひとこと"))]));
        Tap("memberEpisodeWindow/Card/Content/Buttons/Play");
        // The hidden header is the sign that the story has taken over the screen.
        Until("the story plays", () => !GroundMain.Instance!.header.Object.Active);
        Until("it has something to give", () => Scenes.FindComponent<MissionSub>() != null && !ScreenLocker.IsLocked);
        Wait(0.7f);
        Look("what it gives");
        // Checked while the reward is still on show, so the mission must be closed before the
        // player taps it away.
        Check("it was given", () => Owner.Missions.States["episode_minato"].IsClosed);
        Tap("CloseButton");
        Until("the list is there again", () => !ScreenLocker.IsLockedOrModal);
        Do("bring the story back", () => Write(before.All));
        Wait(0.5f);
        Look("after the story");
    }

    /// <summary>
    /// The window may be there while the screen is still locked, and a tap would come too early, so
    /// both are checked.
    /// </summary>
    static bool IsOffered() => Scenes.FindComponent<MemberEpisodeWindow>() != null && !ScreenLocker.IsLocked;

    static void Write(IEnumerable<Script> scripts)
    {
        // The new set must be in place before Initialize runs, so that the manager starts over
        // with it.
        Scripts.Shared = new([.. scripts]);
        ScenarioScriptManager.Instance.Initialize();
    }
}
