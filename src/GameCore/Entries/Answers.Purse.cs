using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.GameCore.Missions;
using Quorlane.Rules;

namespace Quorlane.GameCore;

// Money, the player's own level, titles and what is given.
sealed partial class Answers
{
    const int PayForDraws = 1;

    public int ReadMoney(in Message message) => message.Answer(new KorvoMoneyParameter { value = Player.Purse.Money.ElementAtOrDefault(message.P0) });

    /// <summary>The answer is what there is then.</summary>
    public int AddMoney(in Message message)
    {
        if ((uint)message.P0 < Player.Purse.Money.Length) Player.Earn((MoneySlot)message.P0, message.P1);
        return ReadMoney(message);
    }

    /// <summary>Pays for draws, each at the same price.</summary>
    public int PayRestructurePoint(in Message message)
    {
        var wish = message.Read<KorvoPayRestructurePointParameter>();
        if (wish.payIndex != PayForDraws || wish.count < 0) return (int)Const.ResultCode.PayRestructurePointError_Internal;
        long price = (long)wish.count * Tuning.Find(dg.probability.Index.PAY_RESTRUCTURE_POINT);
        if (price > Player.Purse.Money[(int)MoneySlot.Restructure]) return (int)Const.ResultCode.PayRestructurePointError_ShortPoint;
        Player.Earn(MoneySlot.Restructure, (int)-price);
        return 0;
    }

    public int ReadUnlockKeyCount(in Message message) => CountOf("UNLOCK_KEY");
    public int ReadBanknoteCount(in Message message) => CountOf("BANKNOTE_1");
    public int ReadDischargeOneCount(in Message message) => CountOf("DISCHARGE_ONE");
    public int ReadDischargeAllCount(in Message message) => CountOf("DISCHARGE_ALL");

    public int ReadUserLevel(in Message message)
    {
        var now = PlayerLevels.At(Player.Purse.Experience);
        var bigger = Tables.Rows<dg.user.level.DataInfo>().FirstOrDefault(level => level.ItemBagUsefulSize > now.ItemBagUsefulSize);
        return message.Answer(new KorvoUserLevelParameter
        {
            level = (int)now.Index, stamina = (int)now.Stamina, experience = Player.Purse.Experience, experienceCurrentLevel = (int)now.Experience,
            experienceNextLevel = (int)(Tables.Row<dg.user.level.DataInfo>(now.Index + 1)?.Experience ?? Const.GameData.UserExperienceMax),
            friendCount = (short)now.FriendCount, itemBagUsefulSize = (short)now.ItemBagUsefulSize,
            itemBagNextLevel = (short)(bigger?.Index ?? 0),
        });
    }

    /// <summary>Each departure asks the player's level how much goes into the bag, so that there is nothing to bring up to date.</summary>
    public int UpdateItemBagUsefulSize(in Message message) => 0;

    public int ReadXTitle(in Message message) => message.AnswerList(
        [.. Tables.Rows<xd.XTitle.DataInfo>().Where(title => Player.Purse.Titles.Contains(Titles.CodeOf(title)))
            .Take(Const.ArrayLimit.XTitleIndex).Select((title, at) =>
        {
            var answer = new KorvoXTitleResult
            {
                arrayIndex = at, index = title.index, level = title.GetLevel(), sortId = title.GetSortId(),
                select = (byte)(Titles.CodeOf(title) == Player.Purse.Title ? 1 : 0),
            };
            KorvoV8.SetStringToKorvoCharArray(core.Texts.Text(KorvoConst.MessageChannel.DatabaseXTitleName, title.messageId), answer.name);
            return answer;
        })]);

    /// <summary>0 lays the title down.</summary>
    public int ModifyCurrentXTitle(in Message message)
    {
        string title = Tables.Of<xd.XTitle.DataInfo>().CodeOf((uint)message.P0) ?? "";
        if (message.P0 == 0 || Player.Purse.Titles.Contains(title)) Player.Purse.Title = title;
        return 0;
    }

    public int ReadProbabilityValue(in Message message) => message.Answer(Tuning.Read((uint)message.P0));

    public int ReadRewardDataInfoEx(in Message message) => Tables.Row<dg.reward.DataInfo>((uint)message.P0) is { } row
        ? AnswerReward(message, row.RewardType, row.Data, row.Count, row.Level)
        : message.Answer(new KorvoRewardParameter());

    /// <summary>What a reward would give, with its name.</summary>
    int AnswerReward(in Message message, byte type, uint data, int count, int level)
    {
        bool isRoom = (Reward.Type)type is Reward.Type.ITEM_WAREHOUSE_INCREASE or Reward.Type.PARTY_WAREHOUSE_INCREASE;
        if (isRoom) return message.Answer(new KorvoRewardParameter { type = type, warehouseCount = (short)count });
        var gift = Gift.Announce(Player, Gift.Of((dg.reward.RewardType)type, data, count, level));
        var reward = gift.CopyTo(new KorvoRewardParameter(type, data, count, level, skill: 0) { type = type });
        // Here premium currency has a count of its own.
        if (reward.magicCount != 0) reward.itemCount = 0;
        // And money is an item.
        if (gift.vellin != 0)
        {
            reward.itemIndex = data;
            reward.itemCount = (short)Math.Min(gift.vellin, short.MaxValue);
        }
        char[][] names = [gift.itemName, gift.creatureName, gift.recipeName, gift.xtitleName];
        KorvoV8.SetStringToKorvoCharArray(string.Concat(names.Select(name => KorvoV8.GetStringByKorvoCharArray(name))), reward.name);
        return message.Answer(reward);
    }
}
