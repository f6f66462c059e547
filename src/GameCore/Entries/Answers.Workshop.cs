using Quorlane.GameCore.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

// Materials and what they make.
sealed partial class Answers
{
    const int Consumables = int.MaxValue;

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
        var view = new KorvoHomeItemViewListResult
        {
            itemIndex = row.index, count = (short)Math.Min(CountOf(CodeOfItem(row.index)), short.MaxValue), homeItemKind = item.HomeItemKind,
            exMetalMode = (byte)row.GetExMetalMode(), ingotStatus = (byte)row.GetIngotStatus(), upperItemMode = (byte)row.GetUpperItemMode(),
        };
        KorvoV8.SetStringToKorvoCharArray(NameOf(item), view.name);
        string picture = Tables.Words.GetValueOrDefault(item.ThumbnailId, "");
        for (int i = 0; i < Math.Min(picture.Length, view.thumbnail.Length); i++) view.thumbnail[i] = (byte)picture[i];
        return view;
    }

    /// <summary>Recipes for a category of items and, where it is told, for the weapons of a class.</summary>
    public int ReadSynthItemRecipeIndexList(in Message message)
    {
        var (category, calling) = (message.P0, Tables.Row<dg.xclass.DataInfo>((uint)message.P2));
        return message.AnswerList([.. Tables.Rows<xd.SynthItemRecipe.DataInfo>().Where(IsWanted).Take(Const.ArrayLimit.ClassLevelIndex).Select(recipe =>
        {
            var answer = new KorvoSynthItemIndexParameter
            {
                index = (int)recipe.index, rarity = ItemRow(recipe.dstIndex).Rarity, executeEnableFlag = (byte)(CanMake(recipe) ? 1 : 0),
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
            answer.result = (int)HindranceOf(recipe);
            (answer.itemIndex, answer.itemCount, answer.itemLevel) = (recipe.dstIndex, 1, 1);
            KorvoV8.SetStringToKorvoCharArray(NameOf(ItemRow(recipe.dstIndex)), answer.itemName);
            KorvoV8.SetStringToKorvoCharArray(NameOf(ItemRow(recipe.dstIndex)), answer.itemIconName);
            if (answer.result == 0 && !isCheck) answer.itemXID = (uint)Make(recipe);
        }
        message.Answer(answer);
        return answer.result;
    }

    int Make(xd.SynthItemRecipe.DataInfo recipe)
    {
        foreach (var (material, count) in recipe.materialIndex.Zip(recipe.materialCount))
            if (material != 0) Player.Purse.Materials[CodeOfItem(material)] -= (int)count;
        Player.Pay((int)recipe.vellinCount);
        Player.Purse.Money[(int)MoneySlot.Junk] -= (int)recipe.garbageCount;
        Player.Missions.Note("craft");
        return Player.Receive(new(RewardSort.Item, CodeOfItem(recipe.dstIndex)))?.Id ?? 0;
    }

    bool CanMake(xd.SynthItemRecipe.DataInfo recipe) => HindranceOf(recipe) == Const.ResultCode.NoError;

    Const.ResultCode HindranceOf(xd.SynthItemRecipe.DataInfo recipe)
    {
        if (!Player.Purse.Recipes.Contains(Tables.Of<xd.SynthItemRecipe.DataInfo>().CodeOf(recipe.index)!)) return Const.ResultCode.SynthItemError_LockRecipe;
        if (recipe.materialIndex.Zip(recipe.materialCount).Any(material => material.First != 0 && CountOf(CodeOfItem(material.First)) < material.Second))
            return Const.ResultCode.SynthItemError_LessMaterial;
        if (Player.Purse.Money[(int)MoneySlot.Junk] < recipe.garbageCount) return Const.ResultCode.SynthItemError_ShortGarbage;
        if (Player.Purse.Money[(int)MoneySlot.Money] < recipe.vellinCount) return Const.ResultCode.SynthItemError_ShortMoney;
        return Player.Items.Count >= RoomForItems ? Const.ResultCode.SynthItemError_ItemWarehouseFull : Const.ResultCode.NoError;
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
