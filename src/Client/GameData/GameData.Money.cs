using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    const int MoneySlot = 0, GarakutaSlot = 1, RestructureSlot = 19;

    // Cached values for the header of the hub, which shows them in each frame. Null until they are read again after a reset.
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
    /// <summary>The number of seconds until the player gains one point of stamina.</summary>
    public int GetStaminaUpSec() => Player.Stamina.GetStaminaUpSec();
    /// <summary>Returns how much premium currency the player has.</summary>
    public int GetMagicStone() => Player.GetVestrel()?.Total ?? 0;

    public int GetMoney() => _Money ??= ReadMoney(MoneySlot, callSite: 156);
    /// <summary>Returns the player's junk points, which come from items that were sold or taken apart.</summary>
    public int GetGarakutaPoint() => _GarakutaPoint ??= ReadMoney(GarakutaSlot, callSite: 157);
    /// <summary>Returns the support points, which the player earns by helping other players.</summary>
    public int GetRestructurePoint() => _RestructurePoint ??= ReadMoney(RestructureSlot, callSite: 19704);
    public int GetRestructurePointForUse() => ReadMoney(RestructureSlot, callSite: 19704);

    public int GetMoneyForLog()
    {
        _ResetTopLeftParameter();
        return GetMoney();
    }

    /// <summary>Adds money to the player's account.</summary>
    /// <param name="money">The amount to add. A negative amount is taken away.</param>
    public void AddMoney(int money) => _Money = Read<KorvoMoneyParameter>(MsgV8.AddMoney, callSite: 156, MoneySlot, money).value;

    /// <summary>Adds support points, or takes them away if the amount is negative. Returns the new number of points.</summary>
    public int AddRestructurePoint(int amount)
    {
        _RestructurePoint = Read<KorvoMoneyParameter>(MsgV8.AddMoney, callSite: 19705, RestructureSlot, amount).value;
        return _RestructurePoint.Value;
    }

    public int CalcRestructurePoint(int quantity) =>
        Send(MsgV8.PayRestructurePoint, callSite: 2323, new KorvoPayRestructurePointParameter { payIndex = 1, count = quantity });

    public KorvoUserLevelParameter GetUserLevelParameter() => _UserLevelParam ??= Read<KorvoUserLevelParameter>(MsgV8.ReadUserLevel, callSite: 185);
    public dg.user.level.DataInfo ReadUserLevelDataInfo(int level) => Read<dg.user.level.DataInfo>(MsgV8.ReadUserLevelDataInfo, callSite: 1801, level);
    public int GetUserLevel() => GetUserLevelParameter().level;

    /// <summary>Tells the game core how many event points the player has spent on lotteries.</summary>
    public void WriteUsedEventPoint(KorvoUsedEventPointParameter used) => Send(MsgV8.WriteUsedEventPoint, callSite: 4170, used);
    public KorvoEventPointResult ReadInnerEventPointAll() => Read<KorvoEventPointResult>(MsgV8.ReadInnerEventPointAll, callSite: 3323);

    static int ReadMoney(int slot, int callSite) => Read<KorvoMoneyParameter>(MsgV8.ReadMoney, callSite, slot).value;
}
