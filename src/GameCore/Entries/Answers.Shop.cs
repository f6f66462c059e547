using Quorlane.GameCore.Growth;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

// Answers messages about goods of the shop, and about the points of events.
sealed partial class Answers
{
    /// <summary>The results of the last purchase.</summary>
    KorvoGiftRewardResult[] purchaseResults = [];

    /// <summary>Does nothing. A signature by the client proves nothing, so GiftShopGoods checks each purchase instead.</summary>
    public int WriteShopGoodsSignature(in Message message) => 0;

    public int GiftShopGoods(in Message message)
    {
        KorvoShopGoodsParameter?[] sentGoods = message.ReadList<KorvoShopGoodsParameter>();
        KorvoShopGoodsParameter[] goods = [.. sentGoods.Where(good => good != null)!];
        var purchase = new Purchase(Player, goods, currency: message.Argument2);
        bool isCheck = message.Argument0 == GiftShopGoodsMode.CheckOnly;
        var result = isCheck ? purchase.Check() : purchase.Execute();
        // A check hands out nothing. Its results describe what the player would get.
        if (isCheck) purchase.Forecast();
        purchaseResults = purchase.Results;
        return (int)result;
    }

    public int ReadShopGoodsResult(in Message message) => message.AnswerList(purchaseResults);

    /// <summary>Returns the price of one piece of an item.</summary>
    public int ReadShopGoodsPrice(in Message message) => (int)(Tables.Row<dg.item.DataInfo>((uint)message.Argument0)?.Price[0] ?? 0);

    public int ReadInnerEventPointAll(in Message message)
    {
        var answer = new KorvoEventPointResult();
        // L is the number of areas for which the record has room.
        foreach (var (at, (area, points)) in Player.Purse.EventPoints.Take(KorvoEventPointResult.L).Index())
        {
            answer.areaId[at] = Tables.Key<world.area.Index>(area);
            answer.value[at] = points;
        }
        return message.Answer(answer);
    }

    /// <summary>Stores how many event points of each area the player has spent on lottery draws. The server counts them.</summary>
    public int WriteUsedEventPoint(in Message message)
    {
        var used = message.Read<KorvoUsedEventPointParameter>();
        var pointsByArea = new Dictionary<string, int>();
        foreach (var (areaKey, points) in used.areaIndex.Zip(used.usedPoint))
            if (Tables.Of<world.area.DataInfo>().CodeOf(areaKey) is { } area) pointsByArea.TryAdd(area, points);
        // These are the event points that the player has spent on lottery draws.
        Player.Purse.DrawnPoints = pointsByArea;
        return 0;
    }
}
