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
        var award = Gift.Of(rewardType, contentKey, count, level);
        // Describe the award as a gift. A reward has nearly the same fields as a gift, so copy these.
        KorvoGiftRewardResult gift = Gift.Describe(Player, award);
        var reward = gift.CopyTo(new KorvoRewardParameter { type = type });
        bool isJewels = rewardType == dg.reward.RewardType.REWARD_TYPE_MAGIC;
        bool isMoney = gift.vellin != 0;
        // Move jewels ("magic") and money ("vellin") to the right fields, because a reward has them in other fields than a gift.
        if (isJewels) MoveJewels(reward);
        else if (isMoney) WriteMoney(reward, gift.vellin, moneyItemKey: contentKey);
        KorvoV8.SetStringToKorvoCharArray(NameOf(gift), reward.name);
        return message.Answer(reward);
    }

    /// <summary>Moves the number of jewels to the field for jewels. A gift has this number in the field for the count of items.</summary>
    static void MoveJewels(KorvoRewardParameter reward)
    {
        reward.magicCount = reward.itemCount;
        reward.itemCount = 0;
    }

    /// <summary>Writes an amount of money into a reward. A reward has no field for money, so this is an item whose count is the amount.</summary>
    /// <param name="moneyItemKey">The key of the item that stands for money, such as a bag of coins.</param>
    static void WriteMoney(KorvoRewardParameter reward, int amount, uint moneyItemKey)
    {
        reward.itemIndex = moneyItemKey;
        reward.itemCount = (short)Math.Min(amount, short.MaxValue);
    }

    /// <summary>Returns the name of a gift. Each kind of gift has its name in another field, and the other fields are empty.</summary>
    static string NameOf(KorvoGiftRewardResult gift)
    {
        char[][] fields = [gift.itemName, gift.creatureName, gift.recipeName, gift.xtitleName];
        return string.Concat(fields.Select(field => KorvoV8.GetStringByKorvoCharArray(field)));
    }
}
