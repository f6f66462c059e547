using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.Shell.GameOption;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Hub;

/// <summary>
/// Where new players come to, until they know their way: it leads on to what the opening of the story has for them next. That is kept after each step, so
/// that whoever closes the game comes back to it. Later the story calls from here once more.
/// </summary>
public sealed class GroundOpening : FrameBase
{
    const string Goes = "goes";

    static GameData Data => GameData.Instance;

    /// <summary>The screen to which the way out of the school leads. As long as the map has nothing to choose from, that is where the story goes on.</summary>
    public static string WayOut => GameOption.Instance.IsInOpening ? $"menu/Opening?{Goes}=true" : "menu/MapMain";

    public override void BeforeInitializeFrame(FrameOption opt) => opt.NoFadein = true;

    public override void OnStartFrame(FrameOption opt)
    {
        if (GameOption.Instance.OpeningState <= OpeningHasBegun) opt.BGM = "OPENING";
    }

    public override async Routine AfterActivate(FrameOption opt)
    {
        const dg.dungeon.Index tower = (dg.dungeon.Index)DungeonIndex.D01200;
        uint state = GameOption.Instance.OpeningState;
        if (Data.ReadBabelDramaEnable() == 1 && DungeonEntering.FindPartyFor(tower) is { } party) await SetOut(tower, party);
        else if (state == OpeningIsSkipped) await Finish();
        else if (state < FirstDungeonIsCleared) await Lead((dg.dungeon.Index)DungeonIndex.D01050);
        // From now on there is a home to look round, and the player goes when they like.
        else if (state < OpeningIsOver && opt.GetStringParam(Goes, "") != "") await SetOut((dg.dungeon.Index)DungeonIndex.D01051, Data.currentPrisetNo);
        GroundMain.SetFrame("menu/SchoolTop", new() { ClearHistory = true, NoFadeout = true, NoDayChangeCheck = true });
    }

    /// <summary>There is no other way. Should it be closed, the player can try again.</summary>
    async Routine Lead(dg.dungeon.Index dungeon)
    {
        for (;; await AskAgain()) await SetOut(dungeon, 0);
    }

    /// <summary>Nobody chooses the floor here, so that a portal leads back by itself. Ends here only when the party could not go.</summary>
    static async Routine SetOut(dg.dungeon.Index dungeon, int party)
    {
        await (Data.IsSuspendDungeon(dungeon) != 0 ? DungeonEntering.EnterDungeonWithResume(dungeon) : DungeonEntering.EnterDungeon(dungeon, party, null, -1, HasPortal(dungeon), new()
        {
            NoFadeout = true, NoSound = true, NoBoostDialog = true, IsStory = true, RestoreHelperForTutorial = (int)dungeon == DungeonIndex.D01051,
        })).Settled();
    }

    static bool HasPortal(dg.dungeon.Index dungeon) => Data.GetDungeonDataInfo(dungeon).TotalState.portalOpenFloor != 0;

    static async Routine AskAgain()
    {
        Fader.Instance.FadeRemove(0, FadeConst.Pattern.TOP);
        await CommonDialog.Open(new() { ButtonOk = Words.Of(MESSAGE_MD_COMMON.OPENING__AGAIN_BUTTON), ComesUnasked = true }, Words.Of(MESSAGE_MD_COMMON.OPENING__AGAIN));
    }

    /// <summary>
    /// Who does without the opening has at once what it and the lessons after it would have brought, and nobody explains anything. The server keeps all of it
    /// together with the jewels of the first draw, so that nobody who closes the game meanwhile has only one of them.
    /// </summary>
    static async Routine Finish()
    {
        GameOption.Instance.UiUnlockFlag = ulong.MaxValue;
        GameOption.Instance.OpeningState = OpeningIsOver;
        HintManager.Instance.AllOpenFlag();
        LessonGifts.GiveAll();
        await UiaData.Instance.GetTutorialGachaMagicStone().Settled();
    }

    /// <summary>Whoever has joined in the first dungeon goes on with the others, without anybody having to ask, if there is room.</summary>
    public static void TakeAlong()
    {
        Data.UpdatePartyWarehouse(false);
        Data.UpdatePartyUnitAll();
        var party = Data.GetPartyUnitCurrent()!;
        int newest = Data.GetPartyWarehouse().Max(member => member.GetUniqueId());
        int[] members = [.. Enumerable.Range(0, PartyUnit.MAX_MEMBER).Select(party.GetMemberUniqueId)];
        int free = Array.IndexOf(members, 0);
        if (free < 0 || members.Contains(newest)) return;
        party.SetMemberUniqueId(free, newest);
        party.FeedbackToNative();
    }
}
