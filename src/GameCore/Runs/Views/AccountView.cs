using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills in what the run has brought the player at home: experience, points, items and characters.</summary>
static class AccountView
{
    /// <summary>The value of a rate in percent if there is no bonus.</summary>
    const short NoBonus = 100;
    /// <summary>The value of <c>carryItemLostMode</c> for an item for which there was no room at home.</summary>
    const byte NoRoom = 2;

    /// <summary>Adds what the run has changed for the player at home: experience, points and stored items.</summary>
    public static KorvoDungeonResultViewParameter Complete(KorvoDungeonResultViewParameter view, RunKeeper runs, Player player)
    {
        var ticket = runs.Ticket!;
        var run = runs.Play!.Run;
        view.unitIndex = (byte)ticket.Party;
        view.KPIId = ticket.LogId;
        ShowHelperOwner(view, ticket.HelperOwner);
        // After a failure, the run does not count for the missions of the player who lent the helper.
        bool isSuccess = view.exitResult != KorvoDungeonResultViewParameter.ExitResultNone;
        view.guestCounterFlag = (byte)(isSuccess ? 1 : 0);
        ShowLevels(view, before: runs.ExperienceBefore ?? player.Purse.Experience, after: player.Purse.Experience);
        bool isOver = view.enableFlag != 0;
        if (isOver) ShowRecords(view, run, ticket);
        // Only a settled run tells what has come home.
        if (runs.IsSettled) ShowArrival(runs.Arrival, view);
        ShowBonuses(view, ticket.Extras);
        if (EventReward.Of(run, ticket.Extras.EventPointRate) is { } reward)
            ShowEventPoints(reward, view, player.EventPointsLeft(reward.Area), runs.IsSettled);
        return view;
    }

    /// <summary>Fills in the player's level. Index 0 is for the time before the run, and index 1 for the time after it.</summary>
    static void ShowLevels(KorvoDungeonResultViewParameter view, int before, int after)
    {
        ShowLevel(view, index: 0, before);
        ShowLevel(view, index: 1, after);
    }

    /// <summary>Fills in who has lent the helper of the party: a player, or the game itself.</summary>
    static void ShowHelperOwner(KorvoDungeonResultViewParameter view, HelperOwner helperOwner)
    {
        view.sukettoId0 = helperOwner.Id;
        view.sukettoId1 = helperOwner.GameItselfFlag;
    }

    static void ShowRecords(KorvoDungeonResultViewParameter view, Run run, Ticket ticket)
    {
        bool isHighScore = run.Result!.Score.Sum > ticket.BestScore;
        view.highScoreFlag = (byte)(isHighScore ? 1 : 0);
        bool isCleared = view.exitResult == KorvoDungeonResultViewParameter.ExitResultClear;
        if (isCleared) view.addFriendDungeonPoint = Short(Homecoming.FriendDungeonPointsFor(run));
    }

    static void ShowBonuses(KorvoDungeonResultViewParameter view, Extras extras)
    {
        view.boostMultipleFriendDungeonPoint = NoBonus;
        view.boostMultipleUserExperience = Short(extras.ExperienceRate);
        view.boostMultipleEventPoint = Short(extras.EventPointRate);
    }

    static void ShowLevel(KorvoDungeonResultViewParameter view, int index, int experience)
    {
        var level = PlayerLevels.At(experience);
        view.userExperience[index] = experience;
        view.userLevel[index] = (int)level.Index;
        view.userStamina[index] = (int)level.Stamina;
        view.userFriendCount[index] = Short((int)level.FriendCount);
        view.userItemBagUsefulSize[index] = Short((int)level.ItemBagUsefulSize);
    }

    /// <summary>Fills in which items and characters have come home, with the IDs that they have there.</summary>
    static void ShowArrival(Arrival arrival, KorvoDungeonResultViewParameter view)
    {
        // A merit is what the party gets a reward for, such as its first victory in this dungeon.
        foreach (var (merit, gift) in arrival.Prizes) PrizeView.Complete(merit, gift, view);
        // The result screen has a row for each piece of a bundle. Only at home, each piece has an ID of its own.
        var homeIdsByRunId = arrival.OwnIds.ToDictionary(pieces => pieces.Key, pieces => new Queue<int?>(pieces));
        for (int row = 0; row < view.carryItemXID.Length; row++)
        {
            int idInRun = view.carryItemXID[row];
            bool wasLost = !homeIdsByRunId.TryGetValue(idInRun, out var homeIds) || homeIds.Count == 0;
            // The ID at home is null if there was no room for the item.
            int? idAtHome = wasLost ? null : homeIds!.Dequeue();
            bool hadNoRoom = !wasLost && idAtHome == null;
            view.carryItemXID[row] = idAtHome ?? 0;
            if (hadNoRoom) view.carryItemLostMode[row] = NoRoom;
        }
    }

    /// <param name="points">How many event points the player has now.</param>
    /// <param name="isSettled">Whether these points already include the reward of this run.</param>
    static void ShowEventPoints(EventReward reward, KorvoDungeonResultViewParameter view, int points, bool isSettled)
    {
        view.eventPointFlag = 1;
        // The client only shows the points with all bonuses. So the field for the points without them gets the same number.
        view.carryEventPointPure = reward.Points;
        view.carryEventPointAll = reward.Points;
        view.dressMultipleEventPoint = Short(reward.CostumeRate);
        view.beforeEventPoint = isSettled ? points - reward.Points : points;
        view.afterEventPoint = view.beforeEventPoint + reward.Points;
    }
}
