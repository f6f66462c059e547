using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Missions;

// Receives the rewards that the player has earned, card by card. Rewards are saved before they are shown.
public sealed partial class BingoMain
{
    const float TimeToRead = 1, ShortTimeToRead = 0.2f;

    Action? releaseLock;

    /// <summary>The layer over the card that celebrates a completed line.</summary>
    public SceneObject EffectGamen_ { get; set; } = null!;
    /// <summary>The animation of the completed line itself.</summary>
    public Animator lineAnime_ { get; set; } = null!;
    /// <summary>The animation of the word "bingo".</summary>
    public Animator lineBingo { get; set; } = null!;

    /// <summary>Receives all rewards that the player has earned, card by card. Stops early if a reward cannot be received.</summary>
    async Routine ReceiveAll()
    {
        SetLock(true);
        try
        {
            bool hasReceived = await ReceiveCardByCard();
            // Count the rewards again that the player can take, for the badges on the home screen.
            if (hasReceived) await Online.UpdateMissionInfoForExitGroundMissionSelectSystem().Settled();
        }
        finally
        {
            isReceiving = false;
            SetLock(false);
            EffectGamen_.Active = false;
        }
    }

    /// <returns>Whether the player has received any rewards.</returns>
    async Routine<bool> ReceiveCardByCard()
    {
        bool hasReceived = false;
        while (true)
        {
            int cardNo = bingoCards.FindIndex(card => card.DueRewards.Any());
            if (cardNo < 0) return hasReceived;
            bingoCardNo = cardNo;
            Redraw();
            if (!await ReceiveCard(Current)) return hasReceived;
            hasReceived = true;
            await ReplaceFinishedCard(Current);
        }
    }

    /// <returns>False if no reward was received. The player gets none if he cannot take all of them.</returns>
    async Routine<bool> ReceiveCard(BingoCardState card)
    {
        if (!await CanReceive(card)) return false;
        var receivedSquares = Receive(card.DueSquares);
        var receivedLineRewards = Receive(card.DueLineRewards);
        var received = receivedSquares.Concat(receivedLineRewards).ToList();
        if (received.Count == 0) return false;
        var newLines = card.MarkRewarded(receivedLineRewards.Count);
        // Save, and also get the rewards that only the server can hand out, such as jewels.
        await Online.SaveAndAchievementAndGuild().Settled();
        await ShowReceived(receivedSquares, receivedLineRewards, newLines, linesBefore: card.LinesRewarded - newLines.Count);
        bool isItemLost = received.Exists(mission => MissionRewards.IsLost(mission.Reward));
        if (isItemLost) await ShowDialog(MissionRewards.TellLost);
        return true;
    }

    /// <summary>Returns whether the player can take all due rewards of the card. If not, tells him the reasons.</summary>
    async Routine<bool> CanReceive(BingoCardState card)
    {
        // Set the clock by the server, because some rewards can only be taken until a certain time.
        var timeRequest = Online.AdjustClientTime();
        await timeRequest.Settled();
        if (!timeRequest.IsResolved) return false;
        var hindranceOfEach = card.DueRewards.Select(MissionRewards.HindranceOf);
        // Leave out null, which stands for a reward that the player can take.
        MESSAGE_MD_COMMON[] hindrances = [.. hindranceOfEach.OfType<MESSAGE_MD_COMMON>().Distinct()];
        foreach (var hindrance in hindrances) await ShowDialog(() => MissionRewards.Tell(hindrance));
        return hindrances.Length == 0;
    }

    /// <summary>Shows the received rewards: first those of single squares, and then those of complete lines.</summary>
    /// <param name="newLines">The indexes of the lines for which the player receives a reward now.</param>
    /// <param name="linesBefore">For how many lines of the card the player had already received a reward before.</param>
    async Routine ShowReceived(IReadOnlyList<(KorvoMissionStateParameter Mission, KorvoGiftRewardResult Reward)> squares,
        IReadOnlyList<(KorvoMissionStateParameter Mission, KorvoGiftRewardResult Reward)> lineRewards, List<int> newLines, int linesBefore)
    {
        var lastMission = squares.Concat(lineRewards).Last().Mission;
        foreach (var (mission, reward) in squares) await ShowSquare(mission, reward, isFollowed: mission != lastMission);
        for (int i = 0; i < newLines.Count; i++)
        {
            var (mission, reward) = lineRewards[i];
            await ShowLine(newLines[i], linesBefore + i + 1);
            await ShowDialog(() => MissionSub.DialogOpen(mission, reward, isFollowed: mission != lastMission));
        }
    }

    /// <summary>Takes the rewards of the missions from the game core. If the core refuses a reward, the player can still take it later.</summary>
    static List<(KorvoMissionStateParameter Mission, KorvoGiftRewardResult Reward)> Receive(IEnumerable<KorvoMissionStateParameter> missions)
    {
        List<(KorvoMissionStateParameter, KorvoGiftRewardResult)> received = [];
        foreach (var mission in missions)
        {
            // A result other than 0 means that the game core refuses the reward for now.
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
        Array.Find(panelObject, panel => panel.mission == mission)?.Set(mission, isReceivedNow: true);
        SelectDetailMission(mission);
        // Wait a shorter time if more rewards follow. A player who comes back after a long break receives many in a row.
        await Wait.Seconds(isFollowed ? ShortTimeToRead : TimeToRead);
        await ShowDialog(() => MissionSub.DialogOpen(mission, reward, isFollowed));
    }

    /// <param name="rewardedLines">For how many lines of the card the player has received a reward by now, including this line.</param>
    async Routine ShowLine(int line, int rewardedLines)
    {
        // EffectGamen_ is the layer that contains the effects.
        EffectGamen_.Active = true;
        var lineEffect = lineAnime_.Object;
        var completedLine = lineSet_[line].Object;
        // Lay the effect over the completed line, which is a row, a column or a diagonal.
        lineEffect.Position = completedLine.Position;
        lineEffect.Rotation = completedLine.Rotation;
        lineEffect.Rect!.Size = lineEffect.Rect.Size with { X = completedLine.Rect!.Size.X };
        SoundSystem.Instance.PlaySe("SE_SYS_BINGO_LINE");
        await Celebrate(lineAnime_);
        SetBingoLine(line, isDone: true);
        // molecule_ shows for how many lines the player has received a reward.
        molecule_.Text = $"{rewardedLines}";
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

    /// <summary>Removes the card if the player has received all of its rewards. A new card may take its place.</summary>
    async Routine ReplaceFinishedCard(BingoCardState card)
    {
        var knownGroups = bingoCards.Select(other => other.Group).ToHashSet();
        UpdateBingoCards();
        if (bingoCards.TrueForAll(other => other.Group != card.Group)) await ShowDialog(() => MissionRewards.Tell(MISSION_SELECT_SYSTEM__BINGO_OMPLETE_TEXT));
        Redraw();
        if (bingoCards.Exists(other => !knownGroups.Contains(other.Group))) await ShowDialog(() => MissionRewards.Tell(MISSION_SELECT_SYSTEM__BINGO_NEXT_CARD));
    }

    /// <summary>Opens a dialog, and unlocks the screen while it is open.</summary>
    async Routine ShowDialog(Func<Promise> dialog)
    {
        SetLock(false);
        await dialog();
        SetLock(true);
    }

    void SetLock(bool locks)
    {
        releaseLock?.Invoke();
        releaseLock = locks ? ScreenLocker.Hold() : null;
    }
}
