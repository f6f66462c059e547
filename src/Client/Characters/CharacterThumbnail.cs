using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.Characters;

/// <summary>A character's icon.</summary>
[Pending]
public sealed class CharacterThumbnail : Component
{
    /// <summary>Whom it shows, if anybody.</summary>
    [NotAuthored] public PartyStatus? PartyStatus { get; set; }
}
