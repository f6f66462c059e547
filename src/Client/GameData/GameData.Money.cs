using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    const int MoneySlot = 0, GarakutaSlot = 1, RestructureSlot = 19;

    // What the hub's header shows, until the next reset.
    int? _Money, _GarakutaPoint, _RestructurePoint, _UnlockKeyCount;
    KorvoUserLevelParameter? _UserLevelParam;

    static UiaPlayer Player => UiaData.Instance.Player;

    public void _ResetTopLeftParameter()
    {
        _Money = _GarakutaPoint = _RestructurePoint = _UnlockKeyCount = null;
        _UserLevelParam = null;
    }

    public int GetStamina() => Player.Stamina.GetCurrent();
    public void ReduceStamina(int amount) => Player.Stamina.ReduceStamina(amount);
    public void AddStamina(int amount) => Player.Stamina.AddStamina(amount);
    public int GetStaminaMax() => Player.Stamina.Max;
    /// <summary>Seconds until there is one more.</summary>
    public int GetStaminaUpSec() => Player.Stamina.GetStaminaUpSec();
    /// <summary>The premium currency.</summary>
    public int GetMagicStone() => Player.GetVestrel()?.Total ?? 0;

    public int GetMoney() => _Money ??= ReadMoney(MoneySlot, 156);
    /// <summary>What broken items leave behind.</summary>
    public int GetGarakutaPoint() => _GarakutaPoint ??= ReadMoney(GarakutaSlot, 157);
    /// <summary>What the player earns by helping others.</summary>
    public int GetRestructurePoint() => _RestructurePoint ??= ReadMoney(RestructureSlot, 19704);
    public int GetRestructurePointForUse() => ReadMoney(RestructureSlot, 19704);

    public int GetMoneyForLog()
    {
        _ResetTopLeftParameter();
        return GetMoney();
    }

    /// <param name="money">Below 0 it is taken away.</param>
    public void AddMoney(int money) => _Money = Read<KorvoMoneyParameter>(MsgV8.AddMoney, 156, MoneySlot, money).value;

    /// <returns>What there is then.</returns>
    public int AddRestructurePoint(int amount)
    {
        _RestructurePoint = Read<KorvoMoneyParameter>(MsgV8.AddMoney, 19705, RestructureSlot, amount).value;
        return _RestructurePoint.Value;
    }

    public int CalcRestructurePoint(int quantity) =>
        Send(MsgV8.PayRestructurePoint, 2323, new KorvoPayRestructurePointParameter { payIndex = 1, count = quantity });

    public KorvoUserLevelParameter GetUserLevelParameter() => _UserLevelParam ??= Read<KorvoUserLevelParameter>(MsgV8.ReadUserLevel, 185);
    public dg.user.level.DataInfo ReadUserLevelDataInfo(int level) => Read<dg.user.level.DataInfo>(MsgV8.ReadUserLevelDataInfo, 1801, level);
    public int GetUserLevel() => GetUserLevelParameter().level;

    /// <summary>Tells which points of events have been spent on draws.</summary>
    public void WriteUsedEventPoint(KorvoUsedEventPointParameter used) => Send(MsgV8.WriteUsedEventPoint, 4170, used);
    public KorvoEventPointResult ReadInnerEventPointAll() => Read<KorvoEventPointResult>(MsgV8.ReadInnerEventPointAll, 3323);

    static int ReadMoney(int slot, int from) => Read<KorvoMoneyParameter>(MsgV8.ReadMoney, from, slot).value;
}
