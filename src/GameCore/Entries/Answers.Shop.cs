using Quorlane.GameCore.Growth;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

// Goods of the shop, and the points that are spent at events.
sealed partial class Answers
{
    /// <summary>What came of the last goods, until the next ones.</summary>
    KorvoGiftRewardResult[] handedOver = [];

    /// <summary>A word that everybody can read proves nothing. Each purchase is judged by its goods and what the player can pay.</summary>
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

    /// <summary>What one piece of an item costs.</summary>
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

    /// <summary>The server tells all that was ever drawn for.</summary>
    public int WriteUsedEventPoint(in Message message)
    {
        var told = message.Read<KorvoUsedEventPointParameter>();
        Player.Purse.DrawnPoints = told.areaIndex.Zip(told.usedPoint)
            .Select(used => (Area: Tables.Of<world.area.DataInfo>().CodeOf(used.First), Points: used.Second))
            .Where(used => used.Area != null).DistinctBy(used => used.Area).ToDictionary(used => used.Area!, used => used.Points);
        return 0;
    }
}
