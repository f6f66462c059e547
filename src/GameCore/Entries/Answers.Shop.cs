using Quorlane.GameCore.Growth;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

// Answers messages about goods of the shop, and about the points of events.
sealed partial class Answers
{
    /// <summary>The results of the last purchase.</summary>
    KorvoGiftRewardResult[] handedOver = [];

    /// <summary>
    /// Does nothing. The client sends a signature for the goods, but the signature proves nothing. Each purchase is checked by its goods and by what the
    /// player can pay.
    /// </summary>
    public int WriteShopGoodsSignature(in Message message) => 0;

    public int GiftShopGoods(in Message message)
    {
        var purchase = new Purchase(Player, [.. message.ReadList<KorvoShopGoodsParameter>().OfType<KorvoShopGoodsParameter>()], message.P2);
        bool isCheck = message.P0 == GiftShopGoodsMode.CheckOnly;
        var code = isCheck ? purchase.Check() : purchase.Execute();
        if (isCheck) purchase.Forecast();
        handedOver = purchase.Results;
        return (int)code;
    }

    public int ReadShopGoodsResult(in Message message) => message.AnswerList(handedOver);

    /// <summary>Returns the price of one piece of an item.</summary>
    public int ReadShopGoodsPrice(in Message message) => (int)(Tables.Row<dg.item.DataInfo>((uint)message.P0)?.Price[0] ?? 0);

    public int ReadInnerEventPointAll(in Message message)
    {
        var answer = new KorvoEventPointResult();
        foreach (var (at, (area, points)) in Player.Purse.EventPoints.Take(KorvoEventPointResult.L).Index())
        {
            answer.areaId[at] = Tables.Key<world.area.Index>(area);
            answer.value[at] = points;
        }
        return message.Answer(answer);
    }

    /// <summary>Sets the event points that the player has spent on draws. The server knows the total for each area.</summary>
    public int WriteUsedEventPoint(in Message message)
    {
        var told = message.Read<KorvoUsedEventPointParameter>();
        Player.Purse.DrawnPoints = told.areaIndex.Zip(told.usedPoint)
            .Select(used => (Area: Tables.Of<world.area.DataInfo>().CodeOf(used.First), Points: used.Second))
            .Where(used => used.Area != null).DistinctBy(used => used.Area).ToDictionary(used => used.Area!, used => used.Points);
        return 0;
    }
}
