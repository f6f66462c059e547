using System.Text.Json.Nodes;

namespace Quorlane.Client.Backend.Social;

/// <summary>What the game of another player has left at the server for this one.</summary>
public sealed class SkMessageQueue
{
    public int Id { get; private set; }
    public int FromPlayerId { get; private set; }
    public JsonNode? Message { get; private set; }
    public DateTime CreatedAt { get; private set; }
    public bool ServerDeleteFlag { get; private set; }
    public int Label { get; private set; }

    public CCommandMessage GetCommandMessage() => new SkJsonNode(Message).As<CCommandMessage>();

    /// <summary>Tells the game what to change in its own player's record. What the values mean depends on the kind.</summary>
    public sealed class CCommandMessage
    {
        public string? Kind { get; set; }
        public string? StrVal1 { get; set; }
        public int IntVal1 { get; set; }
        public int IntVal2 { get; set; }
        public long LongVal1 { get; set; }

        /// <summary>The text that is sent.</summary>
        public string Write() => SkJson.Write(this).ToJsonString();
    }
}
