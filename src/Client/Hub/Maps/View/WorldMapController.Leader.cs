using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Hub;

// Moves the leader of the party along the road, from area to area.
public sealed partial class WorldMapController
{
    /// <summary>The speed of the leader, in areas per second.</summary>
    const float LeaderSpeed = 2;
    const float LeaderScale = 1.9f;

    /// <summary>The angle in degrees by which the leader leans back, so that the camera above him sees more than his hair.</summary>
    const float LeaderTilt = 32;

    Vector3[] areaPoints_ = [];
    /// <summary>The leader's position on the road: 0 at the first area, 1 at the second, and a fraction between them.</summary>
    float characterPosCur_;
    /// <summary>The position on the road to which the leader is walking: 0 at the first area, 1 at the second.</summary>
    float characterPosTo_;
    bool walking_;

    public CharacterModel? CharacterModel { get; private set; }

    /// <param name="areaIndex">0 lets the leader stay. If the area does not belong to the story, he goes to the beginning of the road.</param>
    public void MoveCharacterTo(world.area.Index areaIndex, bool anim)
    {
        if (areaIndex == 0) return;
        activeArea_ = areaIndex;
        var area = Array.Find(Areas, area => area.AreaIndex == areaIndex);
        // FillNumber is the number of the area in the story. It begins at 1, but positions on the road begin at 0.
        characterPosTo_ = area != null ? area.FillNumber - 1 : 0;
        SetWalking(anim && characterPosCur_ != characterPosTo_);
        if (!anim) characterPosCur_ = characterPosTo_;
        PlaceLeader();
    }

    async Routine LoadLeader()
    {
        var leader = GameData.Instance.GetPartyUnitCurrent()?.GetMemberPartyList(updateStatus: false).Find(member => member.IsCharacterEnable());
        // Show the hero of the story if the party is empty.
        var creature = leader?.GetCreatureIndex() ?? (dg.creature.Index)Const.CreatureIndex.DEFAULT_HERO;
        string file = CharacterModel.FileOf(CharacterModel.LookOf(creature));
        // Load the files of the model, and keep them loaded as long as the map exists. Settled also returns if this fails.
        await ResourceCache.LoadAndRefCount<SceneObject>($"{file}/{file}", refCountOwner: Object).Settled();
        var model = CharacterModel.CreateFromCreatureIndexForGround(creature);
        CharacterModel = model;
        model.TransformObject.SetParent(Object, keepWorld: false);
        model.TransformObject.Scale = new(LeaderScale);
        SetWalking(false);
        PlaceLeader();
    }

    void Walk()
    {
        if (!walking_) return;
        float distanceLeft = characterPosTo_ - characterPosCur_;
        float step = Clock.Delta * LeaderSpeed;
        characterPosCur_ = Math.Abs(distanceLeft) <= step ? characterPosTo_ : characterPosCur_ + Math.Sign(distanceLeft) * step;
        if (characterPosCur_ == characterPosTo_) SetWalking(false);
        PlaceLeader();
    }

    void SetWalking(bool walks)
    {
        walking_ = walks;
        CharacterModel?.SetCurrentAnimation("bd", walks ? "walk" : "wait00", bLoop: true, 0);
        CharacterModel?.PlayAnimation("bd");
    }

    void PlaceLeader()
    {
        if (CharacterModel?.TransformObject is not { } leader || areaPoints_.Length == 0) return;
        // The leader can be between two areas: position 1.5 is halfway from the second to the third.
        int areaBehind = Math.Clamp((int)characterPosCur_, 0, areaPoints_.Length - 1);
        int areaAhead = Math.Min(areaBehind + 1, areaPoints_.Length - 1);
        var oldPlace = leader.WorldPosition;
        var place = Vector3.Lerp(areaPoints_[areaBehind], areaPoints_[areaAhead], characterPosCur_ - areaBehind);
        leader.WorldPosition = place;
        // Hide the leader while a list lies over the map, because the list would cover most of him.
        leader.Active = viewMode_ == ViewMode.NORMAL;
        const float TowardsCamera = 180;
        var movement = place - oldPlace;
        if (walking_ && movement.LengthSquared() > 0) Face(float.RadiansToDegrees(MathF.Atan2(movement.X, movement.Z)));
        else if (!walking_) Face(TowardsCamera);

        void Face(float degrees) => leader.Rotation = Engine.Turn.Degrees(LeaderTilt, 0, 0) * Engine.Turn.Degrees(0, degrees, 0);
    }
}
