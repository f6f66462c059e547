using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

// The player's answers to the questionnaire. They exist before his other data, so they are saved separately.
public sealed partial class UiaData
{
    public Promise SaveEnquete()
    {
        // "Enquete" is a questionnaire. Its answers are one section of the player's data.
        var answers = new Dictionary<string, JsonNode> { [SkConst.PD_CS_PLAYER_ENQUETE] = SkJson.Write(Player.PlayerEnquete) };
        long[] noReceivedPresents = [];
        return Run(_Retry(async () =>
        {
            // "IgnoreResourceCheck" means that the save succeeds even if the server has new content files for the game.
            await sk.SavePlayerDataIgnoreResourceCheck(answers, noReceivedPresents);
            SendLogUserQuestionnarire();
        })).AsPromise();
    }

    public Promise DeleteEnquete() => sk.DeletePlayerData([SkConst.PD_CS_PLAYER_ENQUETE]);

    /// <summary>Loads the player's answers to the questionnaire. If the answers are damaged, the player continues without them.</summary>
    async Routine _LoadEnquete() => await _Retry(async () =>
    {
        var reply = await sk.GetPlayerDataIgnoreResourceCheck([SkConst.PD_CS_PLAYER_ENQUETE]);
        try { Player.PlayerEnquete = new SkJsonNode(reply["player"].AsIDictionary[SkConst.PD_CS_PLAYER_ENQUETE]).As<UiaPlayer.CPlayerEnquete>(); }
        catch (JsonException damage) { DebugSystem.PrintError($"The player's answers are damaged: {damage.Message}"); }
    });
}
