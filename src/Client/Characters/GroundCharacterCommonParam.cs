using Quorlane.Engine;

namespace Quorlane.Client.Characters;

/// <summary>A view of one character, with its figure and what it wears.</summary>
[Pending]
public sealed class GroundCharacterCommonParam : Component
{
    /// <summary>Ends when the figure is shown.</summary>
    public async Routine Load3dCharacter(PartyStatus partyStatus, bool multiMode) => await Wait.NextFrame;

    /// <summary>Frees the figure.</summary>
    public void UnInit() { }
}
