using System.Numerics;
using Quorlane.Client.Characters;
using Quorlane.Client.Graphics;
using Quorlane.Client.Sound;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Hub;

// Moves the party in the home room: to the gate, to the lottery machine, and back to where the members usually stand.
public sealed partial class GroundSchool3DbjectManager
{
    public enum GroundCharacterMoveType { GOTO_DUNGEON, GOTO_BASE, GOTO_GACHA, GOTO_BASE_FROM_GACHA, MAX }

    const string GachaPlayerPath = "SetPath_Gacha_A";
    const float TurnTime = 0.25f;

    /// <summary>Where the members of the party stand while the home screen is open, in the order of their models.</summary>
    readonly List<(Vector3 Position, Vector3 Angles)> usualPlaces = [];

    static PartyUnit? Party => GameData.Instance.GetPartyUnit(GameData.Instance.currentPrisetNo);

    /// <param name="transTime">The duration of the movement in seconds; 0 to move at once.</param>
    public void PartyCharacterMoveTo(GroundCharacterMoveType groundCharacterMoveType, float transTime)
    {
        switch (groundCharacterMoveType)
        {
            case GroundCharacterMoveType.GOTO_DUNGEON:
                // A PathPlace is where a member of the party walks when the party leaves.
                var placesForDeparture = ground3DObject_.Places<PathPlace>().Select(place => (place.position, place.angles));
                Walk([.. placesForDeparture], transTime);
                PlayDeparture();
                break;
            case GroundCharacterMoveType.GOTO_BASE:
                Walk(usualPlaces, transTime);
                break;
            case GroundCharacterMoveType.GOTO_GACHA:
                // "Gacha" is the lottery. Only the leader walks to its machine.
                if (GetGachaPath(GachaPlayerPath) is { } placeAtMachine) WalkLeader((placeAtMachine.position, placeAtMachine.angles), transTime);
                break;
            case GroundCharacterMoveType.GOTO_BASE_FROM_GACHA when usualPlaces.Count > 0:
                WalkLeader(usualPlaces[0], transTime);
                break;
        }
    }

    /// <summary>Plays the voice of a character who leaves for a dungeon with a party.</summary>
    public void PlayGotoDungeonSound(dg.creature.Index creatureIndex) => CharacterVoice.Say(creatureIndex, voices => voices.EnterDungeonVoice[0]);

    /// <summary>Lets a member of the party react to a tap with a gesture and a few words. Members in hospital do not react.</summary>
    public void Greet(int uniqueId)
    {
        if (Party?.GetMemberPartyList(updateStatus: false).Find(member => member.GetUniqueId() == uniqueId)?.IsInHospital() != false) return;
        var model = ground3DObject_.CharacterModelList.Find(resident => resident.UniqueId == uniqueId)!.Model;
        Ground3DObject.PlayOnce(model, "victory");
        CharacterVoice.Say(model.CreatureIndex, voices => voices.AddPartyVoice[0]);
    }

    void RememberPlacesOfParty()
    {
        usualPlaces.Clear();
        foreach (var resident in ground3DObject_.CharacterModelList)
        {
            var modelObject = resident.Model.TransformObject;
            usualPlaces.Add((modelObject.WorldPosition, Turn.ToDegrees(modelObject.WorldRotation)));
        }
    }

    /// <summary>Lets each member of the party walk to his target, and turn to the target's angles. Members in hospital stay in bed.</summary>
    void Walk(IReadOnlyList<(Vector3 Position, Vector3 Angles)> targets, float seconds)
    {
        var members = Party?.GetMemberPartyList(updateStatus: false) ?? [];
        foreach (var (resident, target) in ground3DObject_.CharacterModelList.Zip(targets))
            if (members.Find(member => member.GetUniqueId() == resident.UniqueId)?.IsInHospital() != true) Walk(resident.Model, target, seconds);
    }

    void WalkLeader((Vector3 Position, Vector3 Angles) target, float seconds)
    {
        var leader = GameData.Instance.SchoolTopLeadStatus;
        if (leader?.GetUniqueId() >= 1) leader.readStatusByUniqueId(leader.GetUniqueId(), PartyStatus.EXTRACT_TYPE.NOMARL);
        if (leader?.IsInHospital() != true && ground3DObject_.CharacterModelList is [var leaderModel, ..]) Walk(leaderModel.Model, target, seconds);
    }

    static void Walk(CharacterModel model, (Vector3 Position, Vector3 Angles) target, float seconds)
    {
        var modelObject = model.TransformObject;
        if (seconds <= 0)
        {
            modelObject.StopTweens();
            modelObject.WorldPosition = target.Position;
            modelObject.Angles = target.Angles;
            Ground3DObject.Play(model, "wait00");
            return;
        }
        Ground3DObject.Play(model, "walk");
        modelObject.TurnTo(ByShortestTurn(modelObject.Angles, target.Angles), TurnTime, Ease.OutQuad);
        modelObject.MoveWorldTo(target.Position, seconds, Ease.OutQuad).AtEnd(() =>
        {
            if (model.IsEnable) Ground3DObject.Play(model, "wait00");
        });
    }

    /// <summary>Plays the leader's voice and the footsteps of the party when it leaves for a dungeon.</summary>
    void PlayDeparture()
    {
        if (Party is not { } party || party.GetMenberCount() < 1) return;
        var leader = GameData.Instance.SchoolTopLeadStatus;
        if (leader != null && Ground3DObject.IsAtHome(leader) && !leader.IsInHospital()) PlayGotoDungeonSound(leader.GetCreatureIndex());
        if (!party.GetMemberPlayingStatusAllDungeon() && party.IsMemberNotAppliedHospital()) SoundSystem.Instance.PlaySe("SE_SYS_HOME_FOOT_DUNGEON");
    }
}
