using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the part of the result screens that is about the player: experience, points, and what has come home.</summary>
static class AccountView
{
    /// <summary>100 percent, so the value does not change.</summary>
    const short NoBonus = 100;
    /// <summary>The lost mode of an item that found no room at home.</summary>
    const byte NoRoom = 2;

    /// <summary>Adds the player's values to the result of a run.</summary>
    public static KorvoDungeonResultViewParameter Complete(KorvoDungeonResultViewParameter view, RunKeeper runs, Player player)
    {
        view.unitIndex = (byte)runs.Ticket!.Party;
        view.KPIId = runs.Ticket.LogId;
        view.sukettoId0 = runs.Ticket.Lender.Id;
        view.sukettoId1 = runs.Ticket.Lender.GameItself;
        view.guestCounterFlag = (byte)(view.exitResult == KorvoDungeonResultViewParameter.ExitResultNone ? 0 : 1);
        // Index 0 is before the run, and 1 after it.
        int[] experience = [runs.ExperienceBefore ?? player.Purse.Experience, player.Purse.Experience];
        for (int when = 0; when < 2; when++)
        {
            var level = PlayerLevels.At(experience[when]);
            view.userExperience[when] = experience[when];
            view.userLevel[when] = (int)level.Index;
            view.userStamina[when] = (int)level.Stamina;
            view.userFriendCount[when] = Short((int)level.FriendCount);
            view.userItemBagUsefulSize[when] = Short((int)level.ItemBagUsefulSize);
        }
        if (view.enableFlag != 0)
        {
            view.highScoreFlag = (byte)(runs.Play!.Run.Result!.Score.Sum > runs.Ticket.BestScore ? 1 : 0);
            if (view.exitResult == KorvoDungeonResultViewParameter.ExitResultClear)
                view.addFriendDungeonPoint = Short(Homecoming.FriendDungeonPointsFor(runs.Play.Run));
        }
        if (runs.IsSettled) ShowArrival(runs.Arrival, view);
        view.boostMultipleFriendDungeonPoint = NoBonus;
        view.boostMultipleUserExperience = Short(runs.Ticket.Extras.ExperienceRate);
        view.boostMultipleEventPoint = Short(runs.Ticket.Extras.EventPointRate);
        if (EventReward.Of(runs.Play!.Run, runs.Ticket.Extras.EventPointRate) is { } reward)
            ShowEventPoints(reward, view, player.EventPointsLeft(reward.Area), runs.IsSettled);
        return view;
    }

    /// <summary>Fills in which items and characters are at home now, with their new numbers.</summary>
    static void ShowArrival(Arrival arrival, KorvoDungeonResultViewParameter view)
    {
        foreach (var (merit, gift) in arrival.Prizes) PrizeView.Complete(merit, gift, view);
        // An item of the run can take several rows, because a bundle is split into its pieces.
        foreach (var rowsOfItem in view.carryItemXID.Index().ToLookup(row => row.Item, row => row.Index))
        {
            // The number of each piece at home; null if there was no room for that piece.
            int?[] idsAtHome = [.. arrival.Things[rowsOfItem.Key]];
            foreach (var (piece, row) in rowsOfItem.Index())
            {
                view.carryItemXID[row] = idsAtHome.ElementAtOrDefault(piece) ?? 0;
                bool hadNoRoom = piece < idsAtHome.Length && idsAtHome[piece] == null;
                if (hadNoRoom) view.carryItemLostMode[row] = NoRoom;
            }
        }
    }

    /// <param name="points">The player's event points at the moment.</param>
    /// <param name="isSettled">Whether they include the reward already.</param>
    static void ShowEventPoints(EventReward reward, KorvoDungeonResultViewParameter view, int points, bool isSettled)
    {
        view.eventPointFlag = 1;
        view.carryEventPointPure = reward.Points;
        view.carryEventPointAll = reward.Points;
        view.dressMultipleEventPoint = Short(reward.Dress);
        view.beforeEventPoint = isSettled ? points - reward.Points : points;
        view.afterEventPoint = view.beforeEventPoint + reward.Points;
    }
}
