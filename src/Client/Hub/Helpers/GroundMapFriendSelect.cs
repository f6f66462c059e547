using Quorlane.Client.Characters;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Hub;

/// <summary>Offers helpers for a run.</summary>
[Pending]
public sealed partial class GroundMapFriendSelect : FrameBase
{
    /// <summary>All members are at home and well.</summary>
    public static bool IsPartyAvailable(PartyUnit partyUnit) =>
        partyUnit.PlayingStatus == PartyUnitPlayingStatus.OnGround && partyUnit.GetMemberPlayingStatus() == PartyUnitPlayingStatus.OnGround
        && !partyUnit.GetMemberPartyList(false).Any(member => member.IsInHospital());
}
