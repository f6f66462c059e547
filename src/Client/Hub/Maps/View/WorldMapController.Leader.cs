using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Hub;

// The leader of the party walks from area to area, along the road.
public sealed partial class WorldMapController
{
    /// <summary>Areas a second.</summary>
    const float Pace = 2;
    const float Size = 1.9f;

    /// <summary>Degrees that he leans back, whichever way he goes: the camera looks down on him, and should see more than his hair.</summary>
    const float Lean = 32;

    Vector3[] areaPoints_ = [];
    float characterPosCur_, characterPosTo_;
    bool walking_;

    public CharacterModel? CharacterModel { get; private set; }

    /// <param name="areaIndex">One that is not on the road sends the leader back to its beginning.</param>
    public void MoveCharacterTo(world.area.Index areaIndex, bool anim)
    {
        if (areaIndex == 0) return;
        activeArea_ = areaIndex;
        characterPosTo_ = Array.Find(Areas, area => area.AreaIndex == areaIndex) is { } area ? area.FillNumber - 1 : 0;
        SetWalking(anim && characterPosCur_ != characterPosTo_);
        if (!anim) characterPosCur_ = characterPosTo_;
        PlaceLeader();
    }

    async Routine LoadLeader()
    {
        var who = GameData.Instance.GetPartyUnitCurrent()?.GetMemberPartyList(false).Find(member => member.IsCharacterEnable());
        // While nobody is in the party, the hero looks around alone.
        var creature = who?.GetCreatureIndex() ?? (dg.creature.Index)Const.CreatureIndex.DEFAULT_HERO;
        string file = CharacterModel.FileOf(CharacterModel.LookOf(creature));
        await ResourceCache.LoadAndRefCount<SceneObject>($"{file}/{file}", Object).Settled();
        CharacterModel = CharacterModel.CreateFromCreatureIndexForGround(creature);
        CharacterModel.TransformObject.SetParent(Object, keepWorld: false);
        CharacterModel.TransformObject.Scale = new(Size);
        SetWalking(false);
        PlaceLeader();
    }

    void Walk()
    {
        if (!walking_) return;
        float left = characterPosTo_ - characterPosCur_, step = Clock.Delta * Pace;
        characterPosCur_ = Math.Abs(left) <= step ? characterPosTo_ : characterPosCur_ + Math.Sign(left) * step;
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
        int from = Math.Clamp((int)characterPosCur_, 0, areaPoints_.Length - 1), to = Math.Min(from + 1, areaPoints_.Length - 1);
        var old = leader.WorldPosition;
        var place = Vector3.Lerp(areaPoints_[from], areaPoints_[to], characterPosCur_ - from);
        leader.WorldPosition = place;
        // Lists that lie over the map would leave only a part of him.
        leader.Active = viewMode_ == ViewMode.NORMAL;
        var way = place - old;
        if (walking_ && way.LengthSquared() > 0) Face(float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)));
        else if (!walking_) Face(180);

        void Face(float degrees) => leader.Rotation = Engine.Turn.Degrees(Lean, 0, 0) * Engine.Turn.Degrees(0, degrees, 0);
    }
}
