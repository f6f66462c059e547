using System.Text.Json.Serialization;
using Quorlane.Client.Backend;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The policies that a guild can have, such as "beginners welcome". Each guild has one of them.</summary>
public sealed class UiaCacheGuildPolicy
{
    /// <summary>All policies, sorted by ID.</summary>
    public List<CGuildPolicy> Policies { get; private set; } = [];

    public CGuildPolicy? Find(int id) => Policies.Find(policy => policy.Id == id);

    /// <param name="sjn">The reply of the server; null empties the list.</param>
    public void Set(SkJsonNode? sjn) =>
        Policies = sjn == null ? [] : [.. sjn["guild_policies"].Select(policy => policy.As<CGuildPolicy>()).OrderBy(policy => policy.Id)];

    public sealed class CGuildPolicy
    {
        public int Id { get; private set; }
        public string? Name { get; private set; }
        public string? Description { get; private set; }

        /// <summary>The name of the icon, such as "icon3". The client uses only its last digit.</summary>
        public string? Extra { get; private set; }

        [JsonIgnore] public string PolicyIconNo
        {
            get
            {
                char last = (Extra ?? "").TrimEnd('\n').LastOrDefault();
                return char.IsAsciiDigit(last) ? $"{last}" : "1";
            }
        }
    }
}
