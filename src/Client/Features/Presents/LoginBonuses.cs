using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Presents;

/// <summary>Today's login bonuses. Each is a card with a prize for every day, which the server puts into the present box.</summary>
public sealed class LoginBonuses(UiaData server)
{
    /// <summary>The maximum number of login bonuses on a day, and of prizes on a card. The dialog has no room for more.</summary>
    const int MaxBonuses = 10;

    /// <summary>The regular login bonus, as opposed to those for festivals; null once the player has seen it today.</summary>
    [NotAuthored] public LoginBonus? Regular { get; set; }

    /// <summary>The cards for festivals that the player has not seen today. The festival that started first comes first.</summary>
    public List<LoginBonus> ForFestivals { get; } = [];

    /// <summary>Tells the server that the player is here today, and receives today's login bonuses.</summary>
    public async Routine _Receive()
    {
        Dictionary<int, SkJsonNode> offers = [];
        int[] dueIds = [];
        await UiaData._Retry(async () =>
        {
            offers = (await server.sk.GetLoginBonuses(page: 1, MaxBonuses))["login_bonuses"].ToDictionary(offer => offer["id"].AsInt);
            if (offers.Count == 0) return;
            var statuses = (await server.sk.GetLoginBonusStatuses([.. offers.Keys]))["login_bonuses"];
            dueIds = [.. statuses.Where(status => status["can_receive_next"].AsBool).Select(status => status["id"].AsInt)];
        });
        if (dueIds.Length == 0) return;
        // This request reports that the player is here today. The server then puts today's prizes into the present box.
        var reply = await server.sk.IncrementLoginCount(dueIds);
        if (SkUtil.HasErrorDetail(reply)) return;
        foreach (var bonus in reply["login_bonuses"]) await Add(bonus, offers);
        ForFestivals.Sort((one, other) => one.StartDate.CompareTo(other.StartDate));
        LogTodaysPrizes();
    }

    async Routine Add(SkJsonNode bonus, Dictionary<int, SkJsonNode> offers)
    {
        int id = bonus["id"].AsInt;
        var card = await FindCard(id);
        if (card == null) return;
        var loginBonus = new LoginBonus(card, bonus["count"].AsInt, offers[id]);
        if (bonus["name_for_apis"].AsString == SkConst.LB_KEY_FOR_NORMAL) Regular = loginBonus;
        else ForFestivals.Add(loginBonus);
    }

    void LogTodaysPrizes()
    {
        LoginBonus?[] allBonuses = [Regular, .. ForFestivals];
        // OfType leaves out null, which stands for a bonus without a prize for today.
        var prizes = allBonuses.Select(bonus => bonus?.GetTodayBonus()).OfType<LoginBonus.LoginBonusItem>();
        server.SendLogPlayerData(prizes.Select(prize => (prize.ItemIndex, prize.Count)));
    }

    /// <summary>Loads the prizes of a card; null if that fails.</summary>
    async Routine<SkJsonNode?> FindCard(int id)
    {
        try { return await UiaData._Retry(async () => await server.sk.GetLoginBonusRecord(id, allPrizes: true, page: 1, MaxBonuses)); }
        catch (SkError) { return null; }
    }
}
