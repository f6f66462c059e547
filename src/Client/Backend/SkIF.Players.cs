/*
 * Builds the requests that load, save, search and delete player data, and those for player
 * counters. Player data is addressed by section names, and saved sections pass through DataOf into
 * the member "data". Shortcuts for all sections call the methods that take names, which call Ask.
 */
using Sections = System.Collections.Generic.IReadOnlyDictionary<string, System.Text.Json.Nodes.JsonNode>;

namespace Quorlane.Client.Backend;

// Requests that load and save the data of players, or search for other players.
public abstract partial class SkIF
{
    public Promise<SkJsonNode> GetPlayerDataAll() => GetPlayerData(SkConst.PD_NAMES_ALL);
    /// <summary>
    /// Sends "LoadPlayerData", although the overload with ids sends "GetPlayerData". The explicit
    /// name keeps the two requests apart, so do not remove it.
    /// </summary>
    public Promise<SkJsonNode> GetPlayerData(IReadOnlyList<string> names) => Ask(new { names }, request: "LoadPlayerData");
    public Promise<SkJsonNode> GetPlayerDataIgnoreResourceCheck(IReadOnlyList<string> names) =>
        Ask(new { names }, NoChecks, request: "LoadPlayerData");
    public Promise<SkJsonNode> GetPlayerDataIgnoreError(IReadOnlyList<string> names) => Ask(new { names }, Quiet, request: "LoadPlayerData");
    public Promise<SkJsonNode> SavePlayerData(Sections p, IReadOnlyList<long> inventoryIds) => Ask(new { data = DataOf(p), inventoryIds });
    public Promise<SkJsonNode> SavePlayerDataIgnoreResourceCheck(Sections p, IReadOnlyList<long> inventoryIds) =>
        Ask(new { data = DataOf(p), inventoryIds }, NoChecks, request: "SavePlayerData");
    public Promise<SkJsonNode> SearchForPlayer(PlayerSearchCriteria criteria, IReadOnlyList<string> names, PlayerSearchOrder order, int page, int ipp) =>
        Ask(new { criteria, names, order, page, ipp });
    public Promise<SkJsonNode> SearchForPlayerIgnoreError(PlayerSearchCriteria criteria, IReadOnlyList<string> names, PlayerSearchOrder order, int page, int ipp) =>
        Ask(new { criteria, names, order, page, ipp }, Quiet, request: "SearchForPlayer");
    /// <summary>
    /// Loads sections of the players with these ids. Unlike the overload with names only, it skips
    /// the checks.
    /// </summary>
    public Promise<SkJsonNode> GetPlayerData(IReadOnlyList<int> ids, IReadOnlyList<string> names) => Ask(new { ids, names }, NoChecks);
    public Promise<SkJsonNode> GetPlayerDataIngnoreError(IReadOnlyList<int> ids, IReadOnlyList<string> names) =>
        Ask(new { ids, names }, Quiet, request: "GetPlayerData");
    /// <summary>
    /// Leaves out the section "base", so it remains after the call. For example, the names "base"
    /// and "x" would give a request for "x" only.
    /// </summary>
    public Promise<SkJsonNode> DeletePlayerDataAll() => DeletePlayerData([.. SkConst.PD_NAMES_ALL.Where(name => name != "base")]);
    public Promise<SkJsonNode> DeletePlayerData(IReadOnlyList<string> names) => Ask(new { names }, NoChecks);

    public Promise<SkJsonNode> GetPlayerCounterMasters(int? label, int page, int ipp) => Ask(new { label, page, ipp });
    /// <summary>
    /// The request takes a list of players, so the single id is wrapped: player 7 is sent as
    /// "playerIds": [7].
    /// </summary>
    public Promise<SkJsonNode> GetPlayerCounter(string playerCounterMasterName, int playerId) =>
        Ask(new { playerCounterMasterName, playerIds = new[] { playerId } }, request: "GetPlayerCounters");
    /// <summary>
    /// Sends a plain playerId, not a list as GetPlayerCounter does.
    /// </summary>
    public Promise<SkJsonNode> UpdatePlayerCounter(string playerCounterMasterName, int playerId, int countDelta) =>
        Ask(new { playerCounterMasterName, playerId, countDelta });
}
