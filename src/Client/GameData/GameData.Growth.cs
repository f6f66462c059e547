using static Quorlane.Records.Const;
using static Quorlane.Records.Const.ResultCode;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Ways to improve characters. Methods whose names contain Check only calculate the price and the new values.
public sealed partial class GameData
{
    // A fusion uses up characters to make another one stronger.
    /// <summary>Calculates the result of a fusion without carrying it out.</summary>
    public void SetCharacterStrengtheningCheckSynthParty(KorvoSynthPartyParameter synthPartyParameter) =>
        Send(MsgV8.CheckSynthParty, callSite: 169, synthPartyParameter);
    /// <summary>Carries out a fusion.</summary>
    public void SetCharacterStrengtheningExecuteSynthParty(KorvoSynthPartyParameter synthPartyParameter) =>
        Send(MsgV8.ExecuteSynthParty, callSite: 170, synthPartyParameter);
    /// <summary>Returns the result of the fusion that was calculated or carried out last.</summary>
    public KorvoSynthPartyResult GetCharacterStrengtheningReadSynthPartyResult() => Read<KorvoSynthPartyResult>(MsgV8.ReadSynthPartyResult, callSite: 171);

    /// <summary>Returns whether the character has the highest rank.</summary>
    public bool IsCharacterRankMax(int xid) =>
        (ResultCode)Send(MsgV8.CheckSynthPartyLite, callSite: 878722, new KorvoSynthPartyParameter { sourceXID = (uint)xid })
            is CheckSynthPartyLiteError_MaxRank or CheckSynthPartyLiteError_MaxLevelAndMaxRank;

    // A limit break raises a character's rarity, and uses up other characters for it.
    /// <summary>Returns the price of a limit break and the character's values after it. Changes nothing.</summary>
    /// <param name="optionValue">1 if the player has chosen the characters to use up; 0 to check only the character itself.</param>
    public KorvoPartyLimitterResult CheckPartyLimitterParam(KorvoPartyLimitterParameter limitParam, int optionValue) =>
        Ask<KorvoPartyLimitterResult>(MsgV8.CheckPartyLimitter, callSite: 172212, limitParam, optionValue);
    /// <summary>Carries out a limit break.</summary>
    public KorvoPartyLimitterResult ExcusePartyLimitterParam(KorvoPartyLimitterParameter limitParam) =>
        Ask<KorvoPartyLimitterResult>(MsgV8.ExecutePartyLimitter, callSite: 172212, limitParam);

    /// <summary>Returns whether the character is ready for a limit break, even if the player lacks money or characters to use up.</summary>
    public bool IsCharacterOverLimitProssible(int xid) => CheckLimit(xid) is not (
        PartyLimitterError_LostParty or PartyLimitterError_MaxRarity or PartyLimitterError_InvalidFeedParty or PartyLimitterError_DuplicateFeedParty or
        PartyLimitterError_NotOnGround or PartyLimitterError_NoMaxLevel);
    public bool IsPartyLimitterMaxRarity(int xid) => CheckLimit(xid) is PartyLimitterError_MaxRarity or PartyLimitterError_InvalidCharacter;

    // Awakening turns a character into its awakened form.
    /// <summary>Returns the price of an awakening, and the character's values before and after it. Changes nothing.</summary>
    /// <param name="parameterCheck">Has no effect.</param>
    public KorvoPartyAwakeResult CheckPartyAwakeParam(KorvoPartyAwakeParameter awakeParam, bool parameterCheck) =>
        Ask<KorvoPartyAwakeResult>(MsgV8.CheckPartyAwake, callSite: 91443, awakeParam, parameterCheck ? 1 : 0);
    /// <summary>Awakens a character.</summary>
    public KorvoPartyAwakeResult ExecutePartyAwake(KorvoPartyAwakeParameter awakeParam) =>
        Ask<KorvoPartyAwakeResult>(MsgV8.ExecutePartyAwake, callSite: 91443, awakeParam);

    /// <summary>Returns whether the character itself is ready to awaken. The player may still lack money or materials.</summary>
    public bool IsCharacterAwakeProssible(int xid) =>
        (ResultCode)CheckPartyAwakeParam(AwakeningOf(xid), false).result is < PartyAwakeError_LostParty or > PartyAwakeError_NotRiseForScenario;

    /// <summary>Returns the request to awaken a character. It contains the character's id and today's date.</summary>
    public static KorvoPartyAwakeParameter AwakeningOf(int xid)
    {
        var now = GetNow();
        return new() { xid = (uint)xid, year = now.Year, month = (short)now.Month, day = (short)now.Day };
    }

    ResultCode CheckLimit(int xid) => (ResultCode)CheckPartyLimitterParam(new() { targetXID = (uint)xid }, 0).result;
}
