using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.GameCore.Missions;
using Quorlane.Rules;

namespace Quorlane.GameCore;

// Answers messages about money, the player's level, titles and rewards.
sealed partial class Answers
{
    const int PayForDraws = 1;

    public int ReadMoney(in Message message) => message.Answer(new KorvoMoneyParameter { value = Player.Purse.Money.ElementAtOrDefault(message.Argument0) });

    /// <summary>Changes how much the player has of a currency, and answers with the new amount.</summary>
    public int AddMoney(in Message message)
    {
        int currency = message.Argument0;
        int addedAmount = message.Argument1;
        if ((uint)currency < Player.Purse.Money.Length) Player.AddMoney((MoneySlot)currency, addedAmount);
        return ReadMoney(message);
    }

    /// <summary>Pays for one or more lottery draws, which all cost the same.</summary>
    public int PayRestructurePoint(in Message message)
    {
        var request = message.Read<KorvoPayRestructurePointParameter>();
        if (request.payIndex != PayForDraws || request.count < 0) return (int)Const.ResultCode.PayRestructurePointError_Internal;
        // Each draw costs the same number of restructure points.
        long price = (long)request.count * Tuning.IntOf(dg.probability.Index.PAY_RESTRUCTURE_POINT);
        if (price > Player.Purse.Money[(int)MoneySlot.Restructure]) return (int)Const.ResultCode.PayRestructurePointError_ShortPoint;
        Player.AddMoney(MoneySlot.Restructure, (int)-price);
        return 0;
    }

    public int ReadUnlockKeyCount(in Message message) => CountOf("UNLOCK_KEY");
    public int ReadBanknoteCount(in Message message) => CountOf("BANKNOTE_1");
    public int ReadDischargeOneCount(in Message message) => CountOf("DISCHARGE_ONE");
    public int ReadDischargeAllCount(in Message message) => CountOf("DISCHARGE_ALL");

    public int ReadUserLevel(in Message message)
    {
        var level = PlayerLevels.At(Player.Purse.Experience);
        var nextLevel = Tables.Row<dg.user.level.DataInfo>(level.Index + 1);
        var levelWithLargerBag = Tables.Rows<dg.user.level.DataInfo>().FirstOrDefault(later => later.ItemBagUsefulSize > level.ItemBagUsefulSize);
        return message.Answer(new KorvoUserLevelParameter
        {
            level = (int)level.Index, stamina = (int)level.Stamina, experience = Player.Purse.Experience, experienceCurrentLevel = (int)level.Experience,
            experienceNextLevel = (int)(nextLevel?.Experience ?? Const.GameData.UserExperienceMax),
            friendCount = (short)level.FriendCount, itemBagUsefulSize = (short)level.ItemBagUsefulSize,
            itemBagNextLevel = (short)(levelWithLargerBag?.Index ?? 0),
        });
    }

    /// <summary>Does nothing. The size of the bag follows from the player's level, and is calculated anew for each run.</summary>
    public int UpdateItemBagUsefulSize(in Message message) => 0;

    public int ReadXTitle(in Message message)
    {
        var owned = Tables.Rows<xd.XTitle.DataInfo>().Where(title => Player.Purse.Titles.Contains(Titles.CodeOf(title)));
        return message.AnswerList([.. owned.Take(Const.ArrayLimit.XTitleIndex).Select(RecordOf)]);
    }

    KorvoXTitleResult RecordOf(xd.XTitle.DataInfo title, int place)
    {
        bool isInUse = Titles.CodeOf(title) == Player.Purse.Title;
        var record = new KorvoXTitleResult
        {
            arrayIndex = place, index = title.index, level = title.GetLevel(), sortId = title.GetSortId(), select = (byte)(isInUse ? 1 : 0),
        };
        KorvoV8.SetStringToKorvoCharArray(core.Texts.Text(KorvoConst.MessageChannel.DatabaseXTitleName, title.messageId), record.name);
        return record;
    }

    /// <summary>Sets the title that the player uses. If Argument0 is 0, he uses none.</summary>
    public int ModifyCurrentXTitle(in Message message)
    {
        string title = Tables.Of<xd.XTitle.DataInfo>().CodeOf((uint)message.Argument0) ?? "";
        if (message.Argument0 == 0 || Player.Purse.Titles.Contains(title)) Player.Purse.Title = title;
        return 0;
    }

    public int ReadProbabilityValue(in Message message) => message.Answer(Tuning.Read((uint)message.Argument0));

    public int ReadRewardDataInfoEx(in Message message) => Tables.Row<dg.reward.DataInfo>((uint)message.Argument0) is { } row
        ? AnswerReward(message, row.RewardType, row.Data, row.Count, row.Level)
        : message.Answer(new KorvoRewardParameter());

    /// <summary>Answers with the contents and the name of a reward.</summary>
    /// <param name="contentKey">The key of what the player gets, such as an item or a character.</param>
    int AnswerReward(in Message message, byte type, uint contentKey, int count, int level)
    {
        var rewardType = (dg.reward.RewardType)type;
        // Some rewards are more room in a warehouse.
        bool isRoom = rewardType is dg.reward.RewardType.REWARD_TYPE_ITEM_WAREHOUSE_INCREASE or dg.reward.RewardType.REWARD_TYPE_PARTY_WAREHOUSE_INCREASE;
        if (isRoom) return message.Answer(new KorvoRewardParameter { type = type, warehouseCount = (short)count });
        var gift = Gift.Describe(Player, Gift.Of(rewardType, contentKey, count, level));
        // The constructor writes the count into the field for this type of reward, but does not write the type itself.
        var reward = new KorvoRewardParameter(type, contentKey, count, level, skill: 0) { type = type };
        gift.CopyTo(reward);
        // A gift of jewels or money uses other fields than a reward, so CopyTo has written wrong values for them.
        WriteJewelsOrMoney(reward, gift, moneyItemKey: contentKey);
        KorvoV8.SetStringToKorvoCharArray(NameOf(gift), reward.name);
        return message.Answer(reward);
    }

    /// <summary>Writes jewels ("magic") or money ("vellin") into a reward in the way that the client expects. Changes no other rewards.</summary>
    /// <param name="moneyItemKey">The key of the item that stands for money, such as a bag of coins.</param>
    static void WriteJewelsOrMoney(KorvoRewardParameter reward, KorvoGiftRewardResult gift, uint moneyItemKey)
    {
        // The number of jewels only belongs in magicCount, but CopyTo has also written it into itemCount.
        bool isJewels = reward.magicCount != 0;
        if (isJewels) reward.itemCount = 0;
        int money = gift.vellin;
        if (money == 0) return;
        // The reward has no field for money, so write an item whose count is the amount of money.
        reward.itemIndex = moneyItemKey;
        reward.itemCount = (short)Math.Min(money, short.MaxValue);
    }

    /// <summary>Returns the name of a gift. Each kind of gift has its name in another field, and the other fields are empty.</summary>
    static string NameOf(KorvoGiftRewardResult gift)
    {
        char[][] fields = [gift.itemName, gift.creatureName, gift.recipeName, gift.xtitleName];
        return string.Concat(fields.Select(field => KorvoV8.GetStringByKorvoCharArray(field)));
    }
}
