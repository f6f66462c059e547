using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The screen that shows a character and the list of its episodes.</summary>
public sealed class GroundCharacterEpisode : FrameBase
{
    public GroundCharacterCommonParam characterCommonParam_ { get; set; } = null!;
    public GrouhdCharacterNameParam characterNameBaseUI_ { get; set; } = null!;
    public MemberEpisodeList memberEpisodeList_ { get; set; } = null!;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(CATALOG_EPISODE_LIST__CAPTION).Get();
        opt.InfoButtonEntry = "LIST_PLAYER_INFO";
        opt.Particle = FrameParticleType.Fire;
        var character = new PartyStatus();
        character.ReadBaseParameter((dg.creature.Index)opt.GetIntParam("CreatureIndex", 0), level: 1);
        characterCommonParam_.SetCharacter(character);
        characterNameBaseUI_.ValueSet(character);
        memberEpisodeList_.Setup(character);
    }
}
