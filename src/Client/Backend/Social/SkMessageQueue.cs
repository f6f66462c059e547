using System.Text.Json.Nodes;

namespace Quorlane.Client.Backend.Social;

/// <summary>A message from another player's game. The server keeps the message until the receiving game has read it.</summary>
public sealed class SkMessageQueue
{
    public int Id { get; private set; }
    public int FromPlayerId { get; private set; }
    public JsonNode? Message { get; private set; }
    public DateTime CreatedAt { get; private set; }
    public bool ServerDeleteFlag { get; private set; }
    public int Label { get; private set; }

    public CCommandMessage GetCommandMessage() => new SkJsonNode(Message).As<CCommandMessage>();

    /// <summary>The content of a message that changes the receiver's data. The meaning of the values depends on the kind.</summary>
    public sealed class CCommandMessage
    {
        public string? Kind { get; set; }
        public string? StrVal1 { get; set; }
        public int IntVal1 { get; set; }
        public int IntVal2 { get; set; }
        public long LongVal1 { get; set; }

        /// <summary>Returns the message as JSON text, as it is sent.</summary>
        public string Write() => SkJson.Write(this).ToJsonString();
    }
}
