using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills in what the player receives when the party has come home from a run: experience, points, items and characters.</summary>
static class AccountView
{
    /// <summary>The value of a rate in percent if there is no bonus.</summary>
    const short NoBonus = 100;
    /// <summary>The value of <c>carryItemLostMode</c> for an item for which there was no room at home.</summary>
    const byte NoRoom = 2;

    /// <summary>Adds to the result of a run what the player receives at home: experience, points and stored items.</summary>
    public static KorvoDungeonResultViewParameter AddPlayerData(KorvoDungeonResultViewParameter view, RunKeeper runs, Player player)
    {
        var ticket = runs.Ticket!;
        var run = runs.Play!.Run;
        view.unitIndex = (byte)ticket.Party;
        view.KPIId = ticket.LogId;
        ShowHelper(view, run, ticket.HelperOwner);
        int experience = player.Purse.Experience;
        // ExperienceBefore is null until the player has got the experience for this run. Until then, both values are the same.
        ShowLevels(view, before: runs.ExperienceBefore ?? experience, after: experience);
        bool isOver = run.Ending != null;
        if (isOver) ShowRecords(view, run, ticket);
        if (runs.IsOutcomeInPlayerData) ShowReceivedThings(runs.ReceivedThings, view);
        var boosts = ticket.Extras;
        ShowBoosts(view, boosts);
        if (EventReward.Of(run, boosts.EventPointRate) is { } eventReward)
            ShowEventPoints(eventReward, view, player.EventPointsLeft(eventReward.Area), isRewardIncluded: runs.IsOutcomeInPlayerData);
        return view;
    }

    /// <summary>Fills in the player's level before and after the run.</summary>
    static void ShowLevels(KorvoDungeonResultViewParameter view, int before, int after)
    {
        ShowLevel(view, isAfterRun: false, before);
        ShowLevel(view, isAfterRun: true, after);
    }

    /// <summary>Fills in who has lent the helper of the party, and whether the run counts for the lender's missions.</summary>
    static void ShowHelper(KorvoDungeonResultViewParameter view, Run run, HelperOwner helperOwner)
    {
        // "Suketto" and "guest" both mean the helper. sukettoId1 is no ID: it tells whether the game itself has lent him.
        view.sukettoId0 = helperOwner.Id;
        view.sukettoId1 = helperOwner.GameItselfFlag;
        // The player who lent the helper only gets credit for this run if the party has reached its goal.
        bool hasReachedGoal = run.Ending is Outcome.Clear or Outcome.Success;
        view.guestCounterFlag = (byte)(hasReachedGoal ? 1 : 0);
    }

    static void ShowRecords(KorvoDungeonResultViewParameter view, Run run, Ticket ticket)
    {
        bool isHighScore = run.Result!.Score.Sum > ticket.BestScore;
        view.highScoreFlag = (byte)(isHighScore ? 1 : 0);
        bool isCleared = run.Ending == Outcome.Clear;
        if (isCleared) view.addFriendDungeonPoint = Short(Homecoming.FriendDungeonPointsFor(run));
    }

    static void ShowBoosts(KorvoDungeonResultViewParameter view, Extras boosts)
    {
        view.boostMultipleFriendDungeonPoint = NoBonus;
        view.boostMultipleUserExperience = Short(boosts.ExperienceRate);
        view.boostMultipleEventPoint = Short(boosts.EventPointRate);
    }

    static void ShowLevel(KorvoDungeonResultViewParameter view, bool isAfterRun, int experience)
    {
        // Each of these fields has two values: the first one from before the run, and the second one from after it.
        int index = isAfterRun ? 1 : 0;
        var level = PlayerLevels.At(experience);
        view.userExperience[index] = experience;
        view.userLevel[index] = (int)level.Index;
        view.userStamina[index] = (int)level.Stamina;
        view.userFriendCount[index] = Short((int)level.FriendCount);
        view.userItemBagUsefulSize[index] = Short((int)level.ItemBagUsefulSize);
    }

    /// <summary>
    /// Fills in the rewards and items that the player has received. The items get their IDs from the player's data, in place of those from the run.
    /// </summary>
    static void ShowReceivedThings(ReceivedThings received, KorvoDungeonResultViewParameter view)
    {
        foreach (var (reason, reward) in received.Rewards) PrizeView.ShowReceived(reason, reward, view);
        ShowItemIds(received.HomeIdsByIdInRun, view);
    }

    /// <summary>Replaces the ID that each item had in the run with its ID in the player's data; 0 if it has none.</summary>
    static void ShowItemIds(ILookup<int, int?> homeIdsByIdInRun, KorvoDungeonResultViewParameter view)
    {
        // The stones of a bundle share one ID in the run, but have separate IDs at home. Each stone has its own row, which takes the next unused home ID.
        var homeIdsLeft = homeIdsByIdInRun.ToDictionary(homeIds => homeIds.Key, homeIds => new Queue<int?>(homeIds));
        for (int row = 0; row < view.carryItemXID.Length; row++)
        {
            int idInRun = view.carryItemXID[row];
            view.carryItemXID[row] = 0;
            bool wasBroughtHome = homeIdsLeft.TryGetValue(idInRun, out var homeIds) && homeIds.Count > 0;
            if (!wasBroughtHome) continue;
            // The ID is null if the item came home, but the player had no room for it.
            int? homeId = homeIds!.Dequeue();
            if (homeId == null) view.carryItemLostMode[row] = NoRoom;
            else view.carryItemXID[row] = homeId.Value;
        }
    }

    /// <param name="points">How many event points the player has now.</param>
    /// <param name="isRewardIncluded">Whether these points already include the reward of this run.</param>
    static void ShowEventPoints(EventReward reward, KorvoDungeonResultViewParameter view, int points, bool isRewardIncluded)
    {
        view.eventPointFlag = 1;
        // The client only shows the points with all bonuses. So the field for the points without them gets the same number.
        view.carryEventPointPure = reward.Points;
        view.carryEventPointAll = reward.Points;
        // "Dress" stands for armour that suits the dungeon, and brings more points.
        view.dressMultipleEventPoint = Short(reward.CostumeRate);
        view.beforeEventPoint = isRewardIncluded ? points - reward.Points : points;
        view.afterEventPoint = view.beforeEventPoint + reward.Points;
    }
}
