using static Quorlane.Records.Const;
using static Quorlane.Records.Const.ResultCode;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// How characters grow. Each step can be checked before, which tells what it costs and brings.
public sealed partial class GameData
{
    // A character learns from others. The outcome, also that of a check, is read afterwards.
    public void SetCharacterStrengtheningCheckSynthParty(KorvoSynthPartyParameter synthPartyParameter) =>
        Send(MsgV8.CheckSynthParty, 169, synthPartyParameter);
    public void SetCharacterStrengtheningExecuteSynthParty(KorvoSynthPartyParameter synthPartyParameter) =>
        Send(MsgV8.ExecuteSynthParty, 170, synthPartyParameter);
    public KorvoSynthPartyResult GetCharacterStrengtheningReadSynthPartyResult() => Read<KorvoSynthPartyResult>(MsgV8.ReadSynthPartyResult, 171);

    /// <summary>Others cannot teach the character a higher rank.</summary>
    public bool IsCharacterRankMax(int xid) =>
        (ResultCode)Send(MsgV8.CheckSynthPartyLite, 878722, new KorvoSynthPartyParameter { sourceXID = (uint)xid })
            is CheckSynthPartyLiteError_MaxRank or CheckSynthPartyLiteError_MaxLevelAndMaxRank;

    // Limit breaks raise the rarity.
    public KorvoPartyLimitterResult CheckPartyLimitterParam(KorvoPartyLimitterParameter limitParam, int optionValue) =>
        Ask<KorvoPartyLimitterResult>(MsgV8.CheckPartyLimitter, 172212, limitParam, optionValue);
    public KorvoPartyLimitterResult ExcusePartyLimitterParam(KorvoPartyLimitterParameter limitParam) =>
        Ask<KorvoPartyLimitterResult>(MsgV8.ExecutePartyLimitter, 172212, limitParam);

    /// <summary>The character itself is ready. Whoever helps and the money may still be missing.</summary>
    public bool IsCharacterOverLimitProssible(int xid) => CheckLimit(xid) is not (
        PartyLimitterError_LostParty or PartyLimitterError_MaxRarity or PartyLimitterError_InvalidFeedParty or PartyLimitterError_DuplicateFeedParty or
        PartyLimitterError_NotOnGround or PartyLimitterError_NoMaxLevel);
    public bool IsPartyLimitterMaxRarity(int xid) => CheckLimit(xid) is PartyLimitterError_MaxRarity or PartyLimitterError_InvalidCharacter;

    // By awakening a character becomes another.
    public KorvoPartyAwakeResult CheckPartyAwakeParam(KorvoPartyAwakeParameter awakeParam, bool parameterCheck) =>
        Ask<KorvoPartyAwakeResult>(MsgV8.CheckPartyAwake, 91443, awakeParam, parameterCheck ? 1 : 0);
    public KorvoPartyAwakeResult ExecutePartyAwake(KorvoPartyAwakeParameter awakeParam) =>
        Ask<KorvoPartyAwakeResult>(MsgV8.ExecutePartyAwake, 91443, awakeParam);

    /// <summary>The character itself is ready. Materials and money may still be missing.</summary>
    public bool IsCharacterAwakeProssible(int xid) =>
        (ResultCode)CheckPartyAwakeParam(AwakeningOf(xid), false).result is < PartyAwakeError_LostParty or > PartyAwakeError_NotRiseForScenario;

    /// <summary>An awakening today.</summary>
    public static KorvoPartyAwakeParameter AwakeningOf(int xid)
    {
        var now = GetNow();
        return new() { xid = (uint)xid, year = now.Year, month = (short)now.Month, day = (short)now.Day };
    }

    ResultCode CheckLimit(int xid) => (ResultCode)CheckPartyLimitterParam(new() { targetXID = (uint)xid }, 0).result;
}
