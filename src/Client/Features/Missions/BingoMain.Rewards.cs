using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Missions;

// Receives the rewards that the player has earned, card by card. Rewards are saved before they are shown.
public sealed partial class BingoMain
{
    const float TimeToRead = 1, TimeOfMany = 0.2f;

    Action? unlock;

    /// <summary>The layer over the card that celebrates a completed line.</summary>
    public SceneObject EffectGamen_ { get; set; } = null!;
    /// <summary>The animation of the completed line itself.</summary>
    public Animator lineAnime_ { get; set; } = null!;
    /// <summary>The animation of the word "bingo".</summary>
    public Animator lineBingo { get; set; } = null!;

    /// <summary>Receives all rewards that the player has earned, card by card. Stops early if a reward cannot be received.</summary>
    async Routine Process()
    {
        SetLock(true);
        try
        {
            bool received = false;
            while (bingoCards.FindIndex(card => card.DueSquares.Concat(card.DueSteps).Any()) is >= 0 and var no)
            {
                bingoCardNo = no;
                Redraw();
                if (!await BingoProc(Current)) break;
                received = true;
                await LayDownCard(Current);
            }
            if (received) await Online.UpdateMissionInfoForExitGroundMissionSelectSystem().Settled();
        }
        finally
        {
            busy = false;
            SetLock(false);
            EffectGamen_.Active = false;
        }
    }

    /// <returns>False if no reward of the card can be received now. If something such as a full storage is the reason, the player has seen a message.</returns>
    async Routine<bool> BingoProc(BingoCardState card)
    {
        var clock = Online.AdjustClientTime();
        await clock.Settled();
        if (!clock.IsResolved) return false;
        MESSAGE_MD_COMMON[] hindrances = [.. card.DueSquares.Concat(card.DueSteps).Select(MissionRewards.HindranceOf).OfType<MESSAGE_MD_COMMON>().Distinct()];
        foreach (var hindrance in hindrances) await Ask(() => MissionRewards.Tell(hindrance));
        if (hindrances.Length > 0) return false;

        var squares = Receive(card.DueSquares);
        var steps = Receive(card.DueSteps);
        if (squares.Count + steps.Count == 0) return false;
        var last = squares.Concat(steps).Last().Mission;
        var lines = card.MarkRewarded(steps.Count);
        await Online.SaveAndAchievementAndGuild().Settled();
        foreach (var (mission, reward) in squares) await ShowSquare(mission, reward, isFollowed: mission != last);
        int before = card.LinesRewarded - lines.Count;
        foreach (var (count, (line, (mission, reward))) in lines.Zip(steps).Index())
        {
            await ShowLine(line, before + count + 1);
            await Ask(() => MissionSub.DialogOpen(mission, reward, isFollowed: mission != last));
        }
        if (squares.Concat(steps).Any(one => MissionRewards.IsLost(one.Reward))) await Ask(MissionRewards.TellLost);
        return true;
    }

    /// <summary>Takes the rewards of the missions from the game core. If the core refuses a reward, the player can still take it later.</summary>
    static List<(KorvoMissionStateParameter Mission, KorvoGiftRewardResult Reward)> Receive(IEnumerable<KorvoMissionStateParameter> missions)
    {
        List<(KorvoMissionStateParameter, KorvoGiftRewardResult)> received = [];
        foreach (var mission in missions)
        {
            if (Data.GiftMissionReward((int)mission.xid, out var reward) != 0) continue;
            received.Add((mission, reward));
            Data.ClearMissionNewFlag((int)mission.xid);
            Online.SendLogMissionClear(mission.index, reward);
        }
        return received;
    }

    async Routine ShowSquare(KorvoMissionStateParameter mission, KorvoGiftRewardResult reward, bool isFollowed)
    {
        SoundSystem.Instance.PlaySe("SE_SYS_BINGO_PANEL");
        Array.Find(panelObject, panel => panel.mission == mission)?.Set(mission, acquisition: true);
        SelectDetailMission(mission);
        // Wait a shorter time if more rewards follow. A player who comes back after a long break receives many in a row.
        await Wait.Seconds(isFollowed ? TimeOfMany : TimeToRead);
        await Ask(() => MissionSub.DialogOpen(mission, reward, isFollowed));
    }

    /// <param name="count">How many lines of the card are rewarded, including this one.</param>
    async Routine ShowLine(int line, int count)
    {
        EffectGamen_.Active = true;
        var lit = lineAnime_.Object;
        var place = lineSet_[line].Object;
        lit.Position = place.Position;
        lit.Rotation = place.Rotation;
        lit.Rect!.Size = lit.Rect.Size with { X = place.Rect!.Size.X };
        SoundSystem.Instance.PlaySe("SE_SYS_BINGO_LINE");
        await Celebrate(lineAnime_);
        SetBingoLine(line, isDone: true);
        molecule_.Text = $"{count}";
        SoundSystem.Instance.PlaySe("SE_SYS_BINGO_BINGO");
        await Celebrate(lineBingo);
        EffectGamen_.Active = false;
    }

    static async Routine Celebrate(Animator animator)
    {
        animator.Object.Active = true;
        await animator.Play("Play");
        animator.Object.Active = false;
    }

    /// <summary>Removes the card if the player has received all of its rewards. Messages tell the player about that, and about a new card in its place.</summary>
    async Routine LayDownCard(BingoCardState card)
    {
        var known = bingoCards.Select(other => other.Group).ToHashSet();
        UpdateBingoCards();
        if (bingoCards.TrueForAll(other => other.Group != card.Group)) await Ask(() => MissionRewards.Tell(MISSION_SELECT_SYSTEM__BINGO_OMPLETE_TEXT));
        Redraw();
        if (bingoCards.Exists(other => !known.Contains(other.Group))) await Ask(() => MissionRewards.Tell(MISSION_SELECT_SYSTEM__BINGO_NEXT_CARD));
    }

    /// <summary>Opens a dialog, and unlocks the screen while it is open.</summary>
    async Routine Ask(Func<Promise> dialog)
    {
        SetLock(false);
        await dialog();
        SetLock(true);
    }

    void SetLock(bool locks)
    {
        unlock?.Invoke();
        unlock = locks ? ScreenLocker.Hold() : null;
    }
}
