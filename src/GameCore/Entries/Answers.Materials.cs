using Quorlane.GameCore.Growth;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

// Materials and the like, of which the player owns numbers.
sealed partial class Answers
{
    const int Undiscovered = 0, Shown = 1, Exchangeable = 2;

    int CountOf(string material) => Player.Purse.Materials.GetValueOrDefault(material);
    static string CodeOfItem(uint key) => Tables.Of<dg.item.DataInfo>().CodeOf(key)!;
    static dg.item.DataInfo ItemRow(uint key) => Tables.Row<dg.item.DataInfo>(key)!;
    string NameOf(dg.item.DataInfo item) => core.Texts.Text(MessageChannel.DatabaseItemName, item.MessageId);

    public int ReadHomeItem(in Message message) => message.AnswerList(
        [.. from material in Player.Purse.Materials.Take(Const.GameData.HomeItemMax)
            where material.Value > 0
            select new KorvoHomeItemSet
            {
                index = Tables.Key(typeof(dg.item.Index), material.Key) ?? 0, count = (ushort)Math.Min(material.Value, ushort.MaxValue),
            }]);

    /// <summary>The client tells all that there is.</summary>
    public int WriteHomeItem(in Message message)
    {
        var told = message.ReadList<KorvoHomeItemSet>();
        Player.Purse.Materials.Clear();
        foreach (var material in told)
            if (Tables.Of<dg.item.DataInfo>().CodeOf(material!.index) is { } code && material.count > 0) Player.Purse.Materials[code] = material.count;
        return 0;
    }

    /// <summary>All materials that there are, also those that the player lacks.</summary>
    public int ReadHomeItemViewList(in Message message) =>
        message.AnswerList([.. Tables.Rows<xd.HomeItem.DataInfo>().Take(Const.ArrayLimit.HomeItemViewList).Select(View)]);

    KorvoHomeItemViewListResult View(xd.HomeItem.DataInfo row)
    {
        var item = ItemRow(row.index);
        uint upper = Conversion.Neighbour(row.index, isUpward: true), lower = Conversion.Neighbour(row.index, isUpward: false);
        var view = new KorvoHomeItemViewListResult
        {
            itemIndex = row.index, count = (short)Math.Min(CountOf(CodeOfItem(row.index)), short.MaxValue), homeItemKind = item.HomeItemKind,
            exMetalMode = (byte)row.GetExMetalMode(), ingotStatus = (byte)row.GetIngotStatus(), upperItemIndex = upper, lowerItemIndex = lower,
            upperItemMode = (byte)(!Player.Books.Items.ContainsKey(CodeOfItem(row.index)) ? Undiscovered : upper == 0 ? Shown : Exchangeable),
        };
        KorvoV8.SetStringToKorvoCharArray(NameOf(item), view.name);
        string picture = Tables.Words.GetValueOrDefault(item.ThumbnailId, "");
        for (int i = 0; i < Math.Min(picture.Length, view.thumbnail.Length); i++) view.thumbnail[i] = (byte)picture[i];
        return view;
    }

    public int UpperOrLowerHomeItem(in Message message)
    {
        if (message.P0 is not (0 or 1)) return (int)Const.ResultCode.UpperOrLowerHomeItemError_CannotModify;
        var wish = message.Read<KorvoHomeItemSet>();
        message.Answer(wish);
        var change = new Conversion(Player, wish.index, wish.count, isUpward: message.P0 == 0);
        if (change.Check() is var code and not Const.ResultCode.NoError) return (int)code;
        bool isTooMuch = change.IsTooMuch;
        change.Execute();
        return isTooMuch ? (int)Const.ResultCode.UpperOrLowerHomeItemError_HomeItemFull : 0;
    }
}
