using Quorlane.GameCore.Growth;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

// Materials and what they make.
sealed partial class Answers
{
    const int Consumables = int.MaxValue;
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

    /// <summary>Recipes for a category of items and, where it is told, for the weapons of a class.</summary>
    public int ReadSynthItemRecipeIndexList(in Message message)
    {
        var (category, calling) = (message.P0, Tables.Row<dg.xclass.DataInfo>((uint)message.P2));
        return message.AnswerList([.. Tables.Rows<xd.SynthItemRecipe.DataInfo>().Where(IsWanted).Take(Const.ArrayLimit.ClassLevelIndex).Select(recipe =>
        {
            var answer = new KorvoSynthItemIndexParameter
            {
                index = (int)recipe.index, rarity = ItemRow(recipe.dstIndex).Rarity, executeEnableFlag = (byte)(new Crafting(Player, recipe).Check() == 0 ? 1 : 0),
                unlockFlag = (byte)(Player.Purse.Recipes.Contains(Tables.Of<xd.SynthItemRecipe.DataInfo>().CodeOf(recipe.index)!) ? 1 : 0),
            };
            KorvoV8.SetStringToKorvoCharArray(NameOf(ItemRow(recipe.dstIndex)), answer.name);
            return answer;
        })]);

        bool IsWanted(xd.SynthItemRecipe.DataInfo recipe)
        {
            var item = ItemRow(recipe.dstIndex);
            int itsCategory = Tables.Row<dg.item.kind.DataInfo>(item.Kind)!.Category;
            bool isGear = itsCategory is >= (int)dg.item.category.Index.ARMS and <= (int)dg.item.category.Index.RING;
            return category switch { 0 => true, Consumables => !isGear, _ => itsCategory == category } && (calling == null || calling.Arms == item.Kind);
        }
    }

    public int CheckSynthItem(in Message message) => MakeItem(message, isCheck: true);
    public int ExecuteSynthItem(in Message message) => MakeItem(message, isCheck: false);

    int MakeItem(in Message message, bool isCheck)
    {
        var answer = new KorvoSynthItemResult { result = (int)Const.ResultCode.SynthItemError_LockRecipe };
        if (Tables.Row<xd.SynthItemRecipe.DataInfo>((uint)message.P0) is { } recipe)
        {
            var change = new Crafting(Player, recipe);
            answer.result = (int)(isCheck ? change.Check() : change.Execute());
            (answer.itemIndex, answer.itemCount, answer.itemLevel) = (recipe.dstIndex, 1, 1);
            KorvoV8.SetStringToKorvoCharArray(NameOf(ItemRow(recipe.dstIndex)), answer.itemName);
            KorvoV8.SetStringToKorvoCharArray(NameOf(ItemRow(recipe.dstIndex)), answer.itemIconName);
            answer.itemXID = (uint)(change.Made?.Id ?? 0);
        }
        message.Answer(answer);
        return answer.result;
    }

    /// <summary>The name of what a recipe makes. An item's own name does as well.</summary>
    public int ReadSynthItemRecipeName(in Message message)
    {
        var answer = new KorvoSynthItemRecipeName();
        uint item = Tables.Row<xd.SynthItemRecipe.DataInfo>((uint)message.P0)?.dstIndex ?? (uint)message.P0;
        if (Tables.Row<dg.item.DataInfo>(item) is { } row) KorvoV8.SetStringToKorvoCharArray(NameOf(row), answer.str);
        return message.Answer(answer);
    }
}
