using Quorlane.GameCore.Data;

namespace Quorlane.GameCore;

// Money, materials, the player's own level and titles.
sealed partial class Answers
{
    public int ReadMoney(in Message message) => message.Answer(new KorvoMoneyParameter { value = Player.Purse.Money.ElementAtOrDefault(message.P0) });

    /// <summary>A negative amount takes money away, as far as there is some. The answer is what is left.</summary>
    public int AddMoney(in Message message)
    {
        if ((uint)message.P0 < Player.Purse.Money.Length)
            Player.Purse.Money[message.P0] = (int)Math.Clamp((long)Player.Purse.Money[message.P0] + message.P1, 0, Player.MostMoney);
        return ReadMoney(message);
    }

    public int PayRestructurePoint(in Message message)
    {
        ref int points = ref Player.Purse.Money[(int)MoneySlot.Restructure];
        int count = message.Read<KorvoPayRestructurePointParameter>().count;
        if (count < 0) return (int)Const.ResultCode.PayRestructurePointError_Internal;
        if (count > points) return (int)Const.ResultCode.PayRestructurePointError_ShortPoint;
        points -= count;
        return 0;
    }

    public int ReadUnlockKeyCount(in Message message) => CountOf("UNLOCK_KEY");
    public int ReadBanknoteCount(in Message message) => CountOf("BANKNOTE_1");
    public int ReadDischargeOneCount(in Message message) => CountOf("DISCHARGE_ONE");
    public int ReadDischargeAllCount(in Message message) => CountOf("DISCHARGE_ALL");

    int CountOf(string material) => Player.Purse.Materials.GetValueOrDefault(material);

    public int ReadHomeItem(in Message message) => message.AnswerList([.. Player.Purse.Materials.Where(material => material.Value > 0).Take(Const.GameData.HomeItemMax)
        .Select(material => new KorvoHomeItemSet { index = Tables.Key(typeof(dg.item.Index), material.Key) ?? 0, count = (ushort)Math.Min(material.Value, ushort.MaxValue) })]);

    /// <summary>The client tells all that there is.</summary>
    public int WriteHomeItem(in Message message)
    {
        var told = message.ReadList<KorvoHomeItemSet>();
        Player.Purse.Materials.Clear();
        foreach (var material in told)
            if (Tables.Of<dg.item.DataInfo>().CodeOf(material!.index) is { } code && material.count > 0) Player.Purse.Materials[code] = material.count;
        return 0;
    }

    public int ReadUserLevel(in Message message)
    {
        var levels = Tables.Rows<dg.user.level.DataInfo>().ToArray();
        int at = Array.FindLastIndex(levels, level => level.Experience <= Player.Purse.Experience);
        var (now, next) = (levels[at], levels[Math.Min(at + 1, levels.Length - 1)]);
        return message.Answer(new KorvoUserLevelParameter
        {
            level = (int)now.Index, stamina = (int)now.Stamina, experience = Player.Purse.Experience, experienceCurrentLevel = (int)now.Experience,
            experienceNextLevel = (int)next.Experience, friendCount = (short)now.FriendCount, itemBagUsefulSize = (short)now.ItemBagUsefulSize,
            itemBagNextLevel = (short)(levels.FirstOrDefault(level => level.ItemBagUsefulSize > now.ItemBagUsefulSize)?.Index ?? 0),
        });
    }

    public int ReadXTitle(in Message message) => message.AnswerList(
        [.. Tables.Rows<xd.XTitle.DataInfo>().Where(title => Player.Purse.Titles.Contains(CodeOf(title))).Select((title, at) =>
        {
            var answer = new KorvoXTitleResult
            {
                arrayIndex = at, index = title.index, level = title.GetLevel(), sortId = title.GetSortId(), select = (byte)(CodeOf(title) == Player.Purse.Title ? 1 : 0),
            };
            KorvoV8.SetStringToKorvoCharArray(core.Texts.Text(KorvoConst.MessageChannel.DatabaseXTitleName, title.messageId), answer.name);
            return answer;
        })]);

    static string CodeOf(xd.XTitle.DataInfo title) => Tables.Of<xd.XTitle.DataInfo>().CodeOf(title.index)!;

    public int ReadProbabilityValue(in Message message) => message.Answer(Tuning.Read((uint)message.P0));
}
