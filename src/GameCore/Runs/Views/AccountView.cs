using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;

namespace Quorlane.GameCore.Runs;

/// <summary>What a run changed about the player, for the result screens.</summary>
static class AccountView
{
    /// <summary>In percent.</summary>
    const short NoBonus = 100;
    /// <summary>How things were lost for which there was no room at home.</summary>
    const byte NoRoom = 2;

    public static KorvoDungeonResultViewParameter Complete(KorvoDungeonResultViewParameter view, RunKeeper runs, Player player)
    {
        (view.unitIndex, view.KPIId) = ((byte)runs.Ticket!.Party, runs.Ticket.LogId);
        (view.sukettoId0, view.sukettoId1) = (runs.Ticket.Lender.Id, runs.Ticket.Lender.GameItself);
        view.guestCounterFlag = (byte)(view.exitResult == KorvoDungeonResultViewParameter.ExitResultNone ? 0 : 1);
        int[] experience = [runs.ExperienceBefore ?? player.Purse.Experience, player.Purse.Experience];
        for (int after = 0; after < 2; after++)
        {
            var level = PlayerLevels.At(experience[after]);
            (view.userExperience[after], view.userLevel[after], view.userStamina[after]) = (experience[after], (int)level.Index, (int)level.Stamina);
            (view.userFriendCount[after], view.userItemBagUsefulSize[after]) = (Short((int)level.FriendCount), Short((int)level.ItemBagUsefulSize));
        }
        if (view.enableFlag != 0)
        {
            view.highScoreFlag = (byte)(runs.Play!.Run.Result!.Score.Sum > runs.Ticket.BestScore ? 1 : 0);
            if (view.exitResult == KorvoDungeonResultViewParameter.ExitResultClear)
                view.addFriendDungeonPoint = Short(Homecoming.FriendDungeonPointsFor(runs.Play.Run));
        }
        if (runs.ExperienceBefore != null) Show(runs.Arrival, view);
        view.boostMultipleFriendDungeonPoint = NoBonus;
        view.boostMultipleUserExperience = Short(runs.Ticket.Extras.School);
        view.boostMultipleEventPoint = Short(runs.Ticket.Extras.EventPoints);
        if (EventReward.Of(runs.Play!.Run, runs.Ticket.Extras.EventPoints) is { } reward)
            Show(reward, view, player.EventPointsLeft(reward.Area), isSettled: runs.ExperienceBefore != null);
        return view;
    }

    static void Show(Arrival arrival, KorvoDungeonResultViewParameter view)
    {
        foreach (var (merit, gift) in arrival.Prizes) PrizeView.Complete(merit, gift, view);
        foreach (var places in view.carryItemXID.Index().ToLookup(thing => thing.Item, thing => thing.Index))
        {
            int?[] home = [.. arrival.Things[places.Key]];
            foreach (var (piece, place) in places.Index())
            {
                view.carryItemXID[place] = home.ElementAtOrDefault(piece) ?? 0;
                if (piece < home.Length && home[piece] == null) view.carryItemLostMode[place] = NoRoom;
            }
        }
    }

    static void Show(EventReward reward, KorvoDungeonResultViewParameter view, int points, bool isSettled)
    {
        (view.eventPointFlag, view.carryEventPointPure, view.carryEventPointAll) = (1, reward.Points, reward.Points);
        view.dressMultipleEventPoint = Short(reward.Dress);
        view.beforeEventPoint = isSettled ? points - reward.Points : points;
        view.afterEventPoint = view.beforeEventPoint + reward.Points;
    }
}
