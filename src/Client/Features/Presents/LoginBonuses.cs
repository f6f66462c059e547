using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Presents;

/// <summary>Whoever comes by gets something each day. The server puts it among the presents; what is kept here is only to be shown.</summary>
public sealed class LoginBonuses(UiaData server)
{
    /// <summary>No more can be shown on a day, nor on a card.</summary>
    const int MaxBonuses = 10;

    /// <summary>The card of today; none once it was shown.</summary>
    [NotAuthored] public LoginBonus? OfToday { get; set; }

    /// <summary>Cards of feasts that have not been shown yet, the oldest first.</summary>
    public List<LoginBonus> OfFeasts { get; } = [];

    /// <summary>Tells the server that the player is here, wherever that brings something today.</summary>
    public async Routine _Receive()
    {
        Dictionary<int, SkJsonNode> offers = [];
        int[] due = [];
        await UiaData._Retry(async () =>
        {
            offers = (await server.sk.GetLoginBonuses(1, MaxBonuses))["login_bonuses"].ToDictionary(offer => offer["id"].AsInt);
            due = offers.Count == 0 ? [] : [.. (await server.sk.GetLoginBonusStatuses([.. offers.Keys]))["login_bonuses"]
                .Where(status => status["can_receive_next"].AsBool).Select(status => status["id"].AsInt)];
        });
        if (due.Length == 0) return;
        var counted = await server.sk.IncrementLoginCount(due);
        if (SkUtil.HasErrorDetail(counted)) return;
        foreach (var bonus in counted["login_bonuses"])
        {
            if (await FindCard(bonus["id"].AsInt) is not { } card) continue;
            var shown = new LoginBonus(card, bonus["count"].AsInt, offers[bonus["id"].AsInt]);
            if (bonus["name_for_apis"].AsString == SkConst.LB_KEY_FOR_NORMAL) OfToday = shown;
            else OfFeasts.Add(shown);
        }
        OfFeasts.Sort((one, other) => one.StartDate.CompareTo(other.StartDate));
        server.SendLogPlayerData(OfFeasts.Prepend(OfToday).Select(bonus => bonus?.GetTodayBonus()).OfType<LoginBonus.LoginBonusItem>()
            .Select(item => (item.ItemIndex, item.Count)));
    }

    /// <summary>The player has the prize already. A card that cannot be had is not shown, and keeps nobody from the others.</summary>
    async Routine<SkJsonNode?> FindCard(int id)
    {
        try { return await UiaData._Retry(async () => await server.sk.GetLoginBonusRecord(id, true, 1, MaxBonuses)); }
        catch (SkError) { return null; }
    }
}
