using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

// Answers messages about materials. The game only counts their pieces, and gives them no ids.
sealed partial class Answers
{
    // The client's values for whether to show a material, and to offer an exchange for the next higher grade.
    const int Undiscovered = 0, ShownWithoutExchange = 1, ShownWithExchange = 2;

    /// <summary>The beginning of the names of all pictures of materials. The client gets only the rest of the name.</summary>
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
        foreach (var (code, count) in MaterialsIn(message)) Player.Receive(new(RewardSort.Item, code, count));
        return 0;
    }

    /// <summary>Takes materials away from the player, or all that he has if the message demands more.</summary>
    public int DeleteHomeItem(in Message message)
    {
        foreach (var (code, count) in MaterialsIn(message)) Player.Purse.Materials[code] = Math.Max(0, CountOf(code) - count);
        return 0;
    }

    /// <summary>Returns the materials that the client has sent. Unknown materials are left out.</summary>
    static List<(string Code, int Count)> MaterialsIn(in Message message)
    {
        var materials = new List<(string, int)>();
        foreach (var material in message.ReadList<KorvoHomeItemSet>())
            if (material!.count > 0 && Tables.Of<xd.HomeItem.DataInfo>().CodeOf(material.index) is { } code) materials.Add((code, material.count));
        return materials;
    }

    /// <summary>Lists all materials, sorted by their grades, including those that the player does not have.</summary>
    public int ReadHomeItemViewList(in Message message)
    {
        var materials = Tables.Rows<xd.HomeItem.DataInfo>().Where(row => row.GetViewKey() != 0);
        var sorted = materials.OrderBy(row => row.GetIngotStatus()).ThenBy(row => row.GetViewKey());
        return message.AnswerList([.. sorted.Take(Const.ArrayLimit.HomeItemViewList).Select(ViewOf)]);
    }

    KorvoHomeItemViewListResult ViewOf(xd.HomeItem.DataInfo row)
    {
        var item = ItemRow(row.index);
        uint nextHigherGrade = Conversion.Neighbour(row.index, isUpward: true);
        uint nextLowerGrade = Conversion.Neighbour(row.index, isUpward: false);
        var view = new KorvoHomeItemViewListResult
        {
            itemIndex = row.index,
            count = (short)CountOf(CodeOfItem(row.index)),
            homeItemKind = item.HomeItemKind,
            // exMetalMode is not 0 for special metals, which have other exchange rates.
            exMetalMode = (byte)row.GetExMetalMode(),
            // The ingot status is the grade of the material.
            ingotStatus = (byte)row.GetIngotStatus(),
            upperItemIndex = nextHigherGrade,
            lowerItemIndex = nextLowerGrade,
            // Tells whether the client shows the material, and whether it offers an exchange for the next higher grade.
            upperItemMode = (byte)DisplayModeOf(row, nextHigherGrade, nextLowerGrade),
        };
        KorvoV8.SetStringToKorvoCharArray(NameOf(item), view.name);
        // The client gets the name of the picture without its beginning, which is the same for all materials.
        string picture = Tables.WordOf<dg.item.DataInfo>(item.ThumbnailId)[MaterialPictures.Length..];
        for (int i = 0; i < Math.Min(picture.Length, view.thumbnail.Length); i++) view.thumbnail[i] = (byte)picture[i];
        return view;
    }

    /// <summary>Returns whether the client shows a material, and whether it offers an exchange for the next higher grade.</summary>
    int DisplayModeOf(xd.HomeItem.DataInfo row, uint upper, uint lower)
    {
        // A player who has had the next lower grade also sees this grade, because he can exchange the one for the other.
        bool isDiscovered = IsDiscovered(row.index) || IsDiscovered(lower);
        if (!isDiscovered) return Undiscovered;
        bool isHighestGrade = upper == 0;
        return isHighestGrade ? ShownWithoutExchange : ShownWithExchange;
    }

    /// <summary>Returns whether the player has ever had this material. If so, the client also shows him the next higher grade of the material.</summary>
    bool IsDiscovered(uint material) => material != 0 && Player.Books.Items.ContainsKey(CodeOfItem(material));

    public int UpperOrLowerHomeItem(in Message message)
    {
        // A material can be exchanged for its next higher or lower grade.
        const int Upward = 0, Downward = 1;
        int direction = message.Argument0;
        if (direction is not (Upward or Downward)) return (int)Const.ResultCode.UpperOrLowerHomeItemError_CannotModify;
        var request = message.Read<KorvoHomeItemSet>();
        // The client gets its own request back.
        message.Answer(request);
        var change = new Conversion(Player, request.index, request.count, isUpward: direction == Upward);
        var result = change.Check();
        if (result != Const.ResultCode.NoError) return (int)result;
        // If there is no room for all new pieces, some are lost. The exchange still takes place, in spite of the error code.
        bool areSomeLost = change.IsTooMuch;
        change.Execute();
        return areSomeLost ? (int)Const.ResultCode.UpperOrLowerHomeItemError_HomeItemFull : 0;
    }
}
