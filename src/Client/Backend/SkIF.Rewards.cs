/*
 * Turns calls about login bonuses and achievements into server requests. Each method packs its
 * parameters into an anonymous object, whose property names become the argument names, and passes
 * it to Ask. Ask takes the request name from the calling method unless one is given, so renaming a
 * method or parameter here can change what is sent. Variants that tolerate errors pass Accept,
 * which makes the listed errors count as success.
 */
using Sections = System.Collections.Generic.IReadOnlyDictionary<string, System.Text.Json.Nodes.JsonNode>;
using static Quorlane.Client.Backend.BrennikErrorId;

namespace Quorlane.Client.Backend;

// Requests for login bonuses and achievements.
public abstract partial class SkIF
{
    public Promise<SkJsonNode> GetLoginBonuses(int page, int ipp) => Ask(new { page, ipp });
    public Promise<SkJsonNode> GetLoginBonusRecord(int id, int page, int ipp) => Ask(new { id, page, ipp });
    public Promise<SkJsonNode> GetLoginBonusRecord(int id, bool allPrizes, int page, int ipp) => Ask(new { id, allPrizes, page, ipp });
    public Promise<SkJsonNode> GetLoginBonusStatuses(IReadOnlyList<int> ids) => Ask(new { ids });
    public Promise<SkJsonNode> IncrementLoginCount() => Ask();
    /// <summary>
    /// Sends the same request name as the overload without ids, but here a bonus that was already
    /// received counts as success.
    /// </summary>
    public Promise<SkJsonNode> IncrementLoginCount(IReadOnlyList<int> ids) => Ask(new { ids }, Accept(LOGIN_BONUS_ALREADY_RECEIVED));

    public Promise<SkJsonNode> GetAchievements() => Ask();
    public Promise<SkJsonNode> GetAchievementRecords(IReadOnlyList<string> keys) => Ask(new { keys });
    public Promise<SkJsonNode> ClaimAchievementPrizes(IReadOnlyList<string> keys) => Ask(new { keys });
    /// <summary>
    /// The name is given explicitly, because Ask would otherwise send this method's longer name.
    /// </summary>
    public Promise<SkJsonNode> ClaimAchievementPrizesIgnoreAchievementPrizeAlreadyReceived(IReadOnlyList<string> keys) =>
        Ask(new { keys }, Accept(ACHIEVEMENT_PRIZE_ALREADY_RECEIVED), request: "ClaimAchievementPrizes");
    public Promise<SkJsonNode> ClaimAchievementPrizesIgnoreKeyErrors(IReadOnlyList<string> keys) =>
        Ask(new { keys }, Accept(KEYS_EXPIRED, KEYS_NOT_FOUND, ACHIEVEMENT_PRIZE_ALREADY_RECEIVED), request: "ClaimAchievementPrizes");
    /// <summary>
    /// DataOf clones each section, because a JsonNode can have only one parent; the caller's data
    /// stays usable and later changes to it do not reach this request.
    /// </summary>
    public Promise<SkJsonNode> ClaimAchievementPrizesAndSaveIgnoreKeyErrors(IReadOnlyList<string> keys, bool asReceived, Sections player) =>
        Ask(new { keys, asReceived, data = DataOf(player) }, Accept(KEYS_EXPIRED, KEYS_NOT_FOUND, ACHIEVEMENT_PRIZE_ALREADY_RECEIVED), request: "ClaimAchievementPrizesAndSave");

    public Promise<SkJsonNode> GetAchievementsForRepeated() => Ask(request: "RepeatedGetAchievements");
    public Promise<SkJsonNode> GetAchievementRecordsForRepeated(IReadOnlyList<string> keys) =>
        Ask(new { keys }, request: "RepeatedGetAchievementRecords");
    /// <summary>
    /// Accepts no errors, so a prize that was already received is still an error here.
    /// </summary>
    public Promise<SkJsonNode> ClaimAchievementPrizesForRepeated(IReadOnlyList<string> keys) =>
        Ask(new { keys }, request: "RepeatedClaimAchievementPrizes");
    public Promise<SkJsonNode> ClaimAchievementPrizesAndSaveForRepeated(IReadOnlyList<string> keys, bool asReceived, Sections player) =>
        Ask(new { keys, asReceived, data = DataOf(player) }, request: "RepeatedClaimAchievementPrizesAndSave");
}
