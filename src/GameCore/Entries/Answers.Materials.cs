using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

// Answers messages about materials. The player owns a number of each material, and not single items.
sealed partial class Answers
{
    const int Undiscovered = 0, Shown = 1, Exchangeable = 2;

    /// <summary>The names of all pictures of materials begin with this. The client gets only the rest of the name.</summary>
    const string MaterialPictures = "Ui_Item_";

    int CountOf(string material) => Player.CountOf(material);
    static string CodeOfItem(uint key) => Tables.Of<dg.item.DataInfo>().CodeOf(key)!;
    static dg.item.DataInfo ItemRow(uint key) => Tables.Row<dg.item.DataInfo>(key)!;
    string NameOf(dg.item.DataInfo item) => core.Texts.Text(MessageChannel.DatabaseItemName, item.MessageId);

    public int ReadHomeItem(in Message message) => message.AnswerList(
        [.. Player.Purse.Materials.Where(material => material.Value > 0).Take(Const.GameData.HomeItemMax)
            .Select(material => new KorvoHomeItemSet { index = Tables.Key<dg.item.Index>(material.Key), count = (ushort)material.Value })]);

    /// <summary>Replaces all of the player's materials by the list from the client.</summary>
    public int WriteHomeItem(in Message message)
    {
        Player.Purse.Materials.Clear();
        foreach (var (code, count) in Told(message)) Player.Receive(new(RewardSort.Item, code, count));
        return 0;
    }

    /// <summary>Takes materials away from the player. If he has fewer than the given number, he loses all that he has.</summary>
    public int DeleteHomeItem(in Message message)
    {
        foreach (var (code, count) in Told(message)) Player.Purse.Materials[code] = Math.Max(0, CountOf(code) - count);
        return 0;
    }

    static (string Code, int Count)[] Told(in Message message) =>
        [.. from material in message.ReadList<KorvoHomeItemSet>()
            let code = Tables.Of<xd.HomeItem.DataInfo>().CodeOf(material.index)
            where code != null && material.count > 0
            select (code, (int)material.count)];

    /// <summary>Lists all materials by their grades, also those that the player does not have.</summary>
    public int ReadHomeItemViewList(in Message message) =>
        message.AnswerList([.. Tables.Rows<xd.HomeItem.DataInfo>().Where(row => row.GetViewKey() != 0).OrderBy(row => row.GetIngotStatus())
            .ThenBy(row => row.GetViewKey()).Take(Const.ArrayLimit.HomeItemViewList).Select(View)]);

    KorvoHomeItemViewListResult View(xd.HomeItem.DataInfo row)
    {
        var item = ItemRow(row.index);
        uint upper = Conversion.Neighbour(row.index, isUpward: true), lower = Conversion.Neighbour(row.index, isUpward: false);
        var view = new KorvoHomeItemViewListResult
        {
            itemIndex = row.index, count = (short)CountOf(CodeOfItem(row.index)), homeItemKind = item.HomeItemKind,
            exMetalMode = (byte)row.GetExMetalMode(), ingotStatus = (byte)row.GetIngotStatus(), upperItemIndex = upper, lowerItemIndex = lower,
            upperItemMode = (byte)(!IsDiscovered(row.index) && !IsDiscovered(lower) ? Undiscovered : upper == 0 ? Shown : Exchangeable),
        };
        KorvoV8.SetStringToKorvoCharArray(NameOf(item), view.name);
        string picture = Tables.WordOf<dg.item.DataInfo>(item.ThumbnailId)[MaterialPictures.Length..];
        for (int i = 0; i < Math.Min(picture.Length, view.thumbnail.Length); i++) view.thumbnail[i] = (byte)picture[i];
        return view;
    }

    /// <summary>Returns whether the player has ever had this material. If so, the next grade is also shown to him.</summary>
    bool IsDiscovered(uint material) => material != 0 && Player.Books.Items.ContainsKey(CodeOfItem(material));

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
