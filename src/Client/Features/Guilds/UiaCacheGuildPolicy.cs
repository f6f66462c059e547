using System.Text.Json.Serialization;
using Quorlane.Client.Backend;

namespace Quorlane.Client.Features.Guilds;

/// <summary>What guilds can stand for. Each has chosen one of these.</summary>
public sealed class UiaCacheGuildPolicy
{
    /// <summary>By their numbers.</summary>
    public List<CGuildPolicy> Policies { get; private set; } = [];

    public CGuildPolicy? Find(int id) => Policies.Find(policy => policy.Id == id);

    /// <param name="sjn">None empties the list.</param>
    public void Set(SkJsonNode? sjn) =>
        Policies = sjn == null ? [] : [.. sjn["guild_policies"].Select(policy => policy.As<CGuildPolicy>()).OrderBy(policy => policy.Id)];

    public sealed class CGuildPolicy
    {
        public int Id { get; private set; }
        public string? Name { get; private set; }
        public string? Description { get; private set; }

        /// <summary>Its last digit names the icon.</summary>
        public string? Extra { get; private set; }

        [JsonIgnore] public string PolicyIconNo => Extra?.TrimEnd('\n') is [.., >= '0' and <= '9' and var digit] ? $"{digit}" : "1";
    }
}
