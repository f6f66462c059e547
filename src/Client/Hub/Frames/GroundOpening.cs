using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.Shell.GameOption;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Hub;

/// <summary>Runs the opening of the story, one part after the other. After the end of the main story, this screen sends the party to the tower.</summary>
public sealed class GroundOpening : FrameBase
{
    /// <summary>A parameter in the path of this screen. Only present if the player has tapped the gate to leave the school.</summary>
    const string TappedGateParameter = "goes";

    static GameData Data => GameData.Instance;
    static int ChosenParty => Data.currentPrisetNo;

    /// <summary>The path of the screen that opens when the player leaves the school: the map or, during the opening of the story, this screen.</summary>
    public static string PathOutOfSchool => GameOption.Instance.IsInOpening ? $"menu/Opening?{TappedGateParameter}=true" : "menu/MapMain";

    /// <summary>Whether the main story is over, and the player has not entered the tower yet.</summary>
    public static bool StoryContinuesInTower => Data.ReadBabelDramaEnable() == 1;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.NoFadein = true;

    public override void OnStartFrame(FrameOption opt)
    {
        if (GameOption.Instance.OpeningState <= OpeningHasBegun) opt.BGM = "OPENING";
    }

    public override async Routine AfterActivate(FrameOption opt)
    {
        const dg.dungeon.Index firstDungeon = (dg.dungeon.Index)DungeonIndex.D01050, secondDungeon = (dg.dungeon.Index)DungeonIndex.D01051,
            tower = (dg.dungeon.Index)DungeonIndex.D01200;
        uint state = GameOption.Instance.OpeningState;
        // The player can look around at home after the first dungeon, until he taps the gate.
        bool hasTappedGate = opt.GetStringParam(TappedGateParameter, "") != "";
        if (StoryContinuesInTower && DungeonEntering.FindPartyFor(tower) is { } party) await EnterDungeon(tower, party);
        else if (state == OpeningIsSkipped) await GrantSkippedRewards();
        else if (state < FirstDungeonIsCleared) await TryToEnterUntilItWorks(firstDungeon);
        else if (state < OpeningIsOver && hasTappedGate) await EnterDungeon(secondDungeon, ChosenParty);
        // Open the home screen, unless the party has entered a dungeon: EnterDungeon does not return then.
        GroundMain.SetFrame("menu/SchoolTop", new() { ClearHistory = true, NoFadeout = true, NoDayChangeCheck = true });
    }

    /// <summary>Starts the first dungeon of the opening. If the party cannot enter, asks the player to try again.</summary>
    async Routine TryToEnterUntilItWorks(dg.dungeon.Index dungeon)
    {
        while (true)
        {
            await EnterDungeon(dungeon, party: 0);
            await AskAgain();
        }
    }

    /// <summary>Enters a dungeon, or continues the suspended run there. This method only returns if the party could not enter.</summary>
    static async Routine EnterDungeon(dg.dungeon.Index dungeon, int party)
    {
        bool hasSuspendedRun = Data.IsSuspendDungeon(dungeon) != 0;
        if (hasSuspendedRun)
        {
            await DungeonEntering.EnterDungeonWithResume(dungeon).Settled();
            return;
        }
        // In the second dungeon of the opening, a helper belongs to the party. RestoreHelperForTutorial adds him again if he is missing.
        bool isSecondOpeningDungeon = (int)dungeon == DungeonIndex.D01051;
        var option = new DungeonEntering.EnterDungeonOption
        {
            NoFadeout = true, NoSound = true, NoBoostDialog = true, IsStory = true, RestoreHelperForTutorial = isSecondOpeningDungeon,
        };
        // Begin at the portal if it is open. Outside the opening, the player can choose the first floor instead.
        await DungeonEntering.EnterDungeon(dungeon, party, helper: null, rescueId: -1, usePortal: HasPortal(dungeon), option).Settled();
    }

    static bool HasPortal(dg.dungeon.Index dungeon) => Data.GetDungeonDataInfo(dungeon).TotalState.portalOpenFloor != 0;

    static async Routine AskAgain()
    {
        Fader.Instance.FadeRemove(0, FadeConst.Pattern.TOP);
        await CommonDialog.Open(new() { ButtonOk = Words.Of(MESSAGE_MD_COMMON.OPENING__AGAIN_BUTTON), ComesUnasked = true }, Words.Of(MESSAGE_MD_COMMON.OPENING__AGAIN));
    }

    /// <summary>Gives a player who skips the opening all that it unlocks. One request saves everything, so that nothing gets lost.</summary>
    static async Routine GrantSkippedRewards()
    {
        GameOption.Instance.UiUnlockFlag = ulong.MaxValue;
        GameOption.Instance.OpeningState = OpeningIsOver;
        HintManager.Instance.AllOpenFlag();
        LessonGifts.GiveAll();
        await UiaData.Instance.GetTutorialGachaMagicStone().Settled();
    }

    /// <summary>Adds the newest character, who has joined in the first dungeon, to the party if the party is not full.</summary>
    public static void AddNewestCharacterToParty()
    {
        Data.UpdatePartyWarehouse(detail: false);
        Data.UpdatePartyUnitAll();
        var party = Data.GetPartyUnitCurrent()!;
        int newestMember = Data.GetPartyWarehouse().Max(member => member.GetUniqueId());
        int[] members = [.. Enumerable.Range(0, PartyUnit.MAX_MEMBER).Select(party.GetMemberUniqueId)];
        int freePlace = Array.IndexOf(members, 0);
        if (freePlace < 0 || members.Contains(newestMember)) return;
        party.SetMemberUniqueId(freePlace, newestMember);
        // Save the members in the game core.
        party.FeedbackToNative();
    }
}
