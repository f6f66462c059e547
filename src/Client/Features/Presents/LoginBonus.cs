using System.Globalization;
using Quorlane.Client.Backend;

namespace Quorlane.Client.Features.Presents;

/// <summary>A login bonus: a card with a prize for each day on which the player opens the game.</summary>
public sealed class LoginBonus
{
    /// <param name="sjn">The prizes of the card, as the server sends them.</param>
    /// <param name="count">Which day of the card today is, from 1 on.</param>
    /// <param name="loginBonus">The name and the dates of the card, as the server sends them.</param>
    public LoginBonus(SkJsonNode sjn, int count, SkJsonNode loginBonus)
    {
        // A login bonus is a card with one prize for each day. "count" tells which of these days is today.
        int todaysPlaceOnCard = count;
        Name = loginBonus["name"].AsString ?? "";
        Message = loginBonus["description"].AsString ?? "";
        StartDate = loginBonus["opened_at"].AsDateTime;
        EndDate = loginBonus["closed_at"].AsDateTime;
        // Whether the login bonus continues with a new card when this one is full.
        RepeatWithCount = loginBonus["repeat_with_period"].AsBool;
        TodayCount = todaysPlaceOnCard;
        var prizes = sjn["login_bonus_prizes"].Where(prize => prize["items"].Count > 0);
        ItemList = [.. prizes.Select(prize => new LoginBonusItem(prize, todaysPlaceOnCard)).OrderBy(item => item.Id)];
    }

    /// <summary>The prizes of the card, in the order of the days.</summary>
    public IReadOnlyList<LoginBonusItem> ItemList { get; }
    public string Name { get; }
    public string Message { get; }
    public DateTime StartDate { get; }
    public DateTime EndDate { get; }

    /// <summary>Whether the login bonus continues with a new card after the last day of this one.</summary>
    public bool RepeatWithCount { get; }
    public int TodayCount { get; }

    public LoginBonusItem? GetTodayBonus() => ItemList.LastOrDefault(item => item.ReceivedFlag);

    /// <summary>Returns the prize for the next day. After the last day, a new card begins. Its first prize is the same as on this card.</summary>
    public LoginBonusItem? GetNextBonus() => ItemList.FirstOrDefault(item => !item.ReceivedFlag) ?? ItemList.FirstOrDefault();

    /// <summary>Returns whether there is no prize for tomorrow.</summary>
    public bool IsLastBonus()
    {
        if (EndDate < GameData.GetNow().AddDays(1)) return true;
        return !RepeatWithCount && TodayCount >= ItemList.Count;
    }

    /// <summary>The prize for one day of the card.</summary>
    public sealed class LoginBonusItem
    {
        public LoginBonusItem(SkJsonNode sjn, int count)
        {
            // The server describes the prize for one day in "sjn". If it sends several items for the day, the last one counts.
            var item = sjn["items"].Last();
            int dayOnCard = sjn["required_count"].AsInt;
            Id = dayOnCard;
            int todaysPlaceOnCard = count;
            ReceivedFlag = todaysPlaceOnCard >= dayOnCard;
            Count = item["item_count"].AsInt;
            ItemType = item["item_type"].AsInt;
            // Despite its name, "item_value" is the kind of prize, such as an item or jewels.
            ItemValue = (SkConst.PRESENT_TYPE)item["item_value"].AsInt;
            // The name of a prize begins with its table index, as in "120__0__0__0__0". Jewels have none, because they are a currency.
            if (ItemValue == SkConst.PRESENT_TYPE.PRESENT_TYPE_VIRTUAL_MAGIC_STONE) ItemIndex = SkConst.VIRTUAL_CURRENCY_MAIN;
            else if (uint.TryParse(item["item_name"].AsString?.Split("__")[0], CultureInfo.InvariantCulture, out uint index)) ItemIndex = index;
        }

        /// <summary>The number of the day on the card, from 1 on.</summary>
        public int Id { get; }
        public int Count { get; }

        /// <summary>The table index of the item or character; for jewels, the ID of the currency.</summary>
        public uint ItemIndex { get; }
        public int ItemType { get; }
        public SkConst.PRESENT_TYPE ItemValue { get; }
        public bool ReceivedFlag { get; }
    }
}
