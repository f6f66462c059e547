/*
 * Shows one figure, plays its movements and manages its held items and the signs around it. Two
 * tables, keyed by the parts name, keep the current and the next movement: the Set methods record
 * them, and PlayAnimation starts the current one and queues the next behind it. Clip names are
 * worked out anew at each use from the movement and the held items, so MoveAnew has to run after
 * the items change for the figure to move to match. Know fetches a missing clip from the motion
 * bundle before the player needs it.
 */
using System.Numerics;
using Quorlane.Client.lunet.graphics;
using Quorlane.Client.Native;
using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

/// <summary>Somebody: a member of the party, another person or a monster.</summary>
public sealed class CharacterModel : NormalModel
{
    /// <summary>What it is shown for.</summary>
    [Pending] public enum BuildMode { DUNGEON }

    const string RightHand = "PT_R_Hand", LeftHand = "PT_L_Hand";

    /// <summary>The shadow of somebody who reaches out of the dark.</summary>
    const float BigSize = 3;

    /// <summary>Movements that look different with something in the hands.</summary>
    static readonly string[] heldMovements = ["attack", "avoid", "charge_burst", "damage", "sleeploop", "victory", "wait00", "walk"];

    /// <summary>
    /// Both hold the plain movement key, without the ending for held items, so that ClipOf can
    /// choose another clip for the same movement when the items change.
    /// </summary>
    readonly Dictionary<string, (string Key, bool Loop, float Blend)> current = [], next = [];
    /// <summary>What hangs from each bone.</summary>
    readonly Dictionary<string, (GraphicsSystem.EquipGraphicsDatabaseParameter Look, SceneObject Model)> held = [];
    readonly GraphicsSystem.CharacterDatabaseParameter look;
    readonly Bundle? motions;
    readonly SceneObject? neck;
    readonly ManpuRotation marks;
    readonly GroundMark turnMarker;
    readonly CutInPlayer cutIns;
    IPopupValue? countdown;
    Vector3? spotPosition;

    CharacterModel(int nativeControlId, GraphicsSystem.CharacterDatabaseParameter look, MarkerType markerType)
        : base(nativeControlId, $"{look.stFileName}/{look.stFileName}", markerType)
    {
        (this.look, neck, marks, turnMarker, cutIns) = (look, Root.Find("PG_Neck"), new(this), new(this), new(nativeControlId));
        SetSpotDependent(look.bMonster ? SpotDependentType.COLOR_AND_VISIBLE_OFF : SpotDependentType.COLOR);
        float size = MathF.Max(look.fShadowW, look.fShadowH);
        // A shadow side of 4 gives a length of 1.5, and the smallest big one, 3, gives 1. Smaller
        // figures keep the default.
        if (size >= BigSize) SetSpotDecayCorrectionLength(size / 2 - 0.5f);
        string bundle = GraphicsSystem.Instance.GetFileNameFromNativeDatabase(look.gfxSymbol, GraphicsSystem.DatabaseGetFileType.CHARACTER_MOTION_BASE_FILE);
        // Without a bundle motions stays null, and Know can then only accept clips that the player
        // already has.
        if (bundle != "") motions = Bundles.Load(bundle);
        // The movement has to be recorded first, because PlayAnimation does nothing for parts
        // without a current one.
        SetCurrentAnimation("bd", "wait00", bLoop: true, 0);
        PlayAnimation("bd");
    }

    public static CharacterModel CreateFromNative(int nativeControlId, int creatureIndex, uint gfxSymbol, MarkerType eMarkerType, BuildMode buildMode) =>
        new(nativeControlId, GraphicsSystem.Instance.GetCharacterDataFromNativeDatabase(gfxSymbol), eMarkerType);

    public override void SetCurrentAnimation(string parts, string key, bool bLoop, float fBlendSec)
    {
        // The recorded successor belonged to the previous movement. SetNextAnimation must
        // therefore be called after this method, or its entry is lost.
        next.Remove(parts);
        current[parts] = (key, bLoop, fBlendSec);
    }

    public override void SetNextAnimation(string parts, string key, bool bLoop, float fBlendSec)
    {
        next[parts] = (key, bLoop, fBlendSec);
        // What goes on for ever would never give way.
        if (current.TryGetValue(parts, out var now) && Player.Find(ClipOf(parts, now.Key)) is { } state) state.Wrap = ClipWrap.Own;
        // A clip that already plays gets its successor at once; otherwise PlayAnimation queues it
        // later. Without a current movement the name is only the parts and an underscore, such as
        // "bd_".
        if (Player.IsPlaying(ClipOf(parts, current.GetValueOrDefault(parts).Key ?? ""))) Follow(parts);
    }

    public override void PlayAnimation(string parts)
    {
        // Know also adds the clip to the player, so it must succeed before Play is called.
        if (!current.TryGetValue(parts, out var motion) || !Know(ClipOf(parts, motion.Key), motion.Loop)) return;
        Player.Play(ClipOf(parts, motion.Key), motion.Blend);
        Follow(parts);
    }

    /// <summary>
    /// Only forgets the movement and stops no clip. StopAnimation needs this entry to find the
    /// clip, so it has to be called before.
    /// </summary>
    public override void ClearCurrentAnimation(string parts) => current.Remove(parts);
    public override void ClearNextAnimation(string parts) => next.Remove(parts);

    public override void StopAnimation(string parts)
    {
        if (current.TryGetValue(parts, out var motion)) Player.Stop(ClipOf(parts, motion.Key));
    }

    public override void ChangeSpeedAnimation(string parts, float fSpeed)
    {
        if (!current.TryGetValue(parts, out var motion)) return;
        string clip = ClipOf(parts, motion.Key);
        // The speed is set on this clip alone; a queued successor keeps its own.
        if (Know(clip, motion.Loop)) Player.Find(clip)!.Speed = fSpeed;
    }

    /// <summary>Gives something into the hand that it belongs to. What was there goes.</summary>
    public void SetEquip(uint gfxSymbol)
    {
        var look = GraphicsSystem.Instance.GetEquipGraphicsDataFromNativeDatabase(gfxSymbol);
        if (Root.Find(look.stAttachBoneName) is not { } bone) return;
        // The old model must go before its entry is overwritten, because held has the reference
        // through which it is destroyed.
        ClearEquip(look.stAttachBoneName);
        held[look.stAttachBoneName] = (look, Models.Create($"equip/{look.stDataName}", bone));
        ShowLook();
        MoveAnew();
    }

    /// <summary>
    /// Empties the bone that the symbol's data names, whatever item hangs there. If bMotionUpdate
    /// is false, the clip for the old item plays on until the movement is started again.
    /// </summary>
    public void ClearEquip(uint gfxSymbol, bool bMotionUpdate)
    {
        ClearEquip(GraphicsSystem.Instance.GetEquipGraphicsDataFromNativeDatabase(gfxSymbol).stAttachBoneName);
        if (bMotionUpdate) MoveAnew();
    }

    void ClearEquip(string bone)
    {
        if (held.Remove(bone, out var thing)) thing.Model.Destroy();
    }

    void MoveAnew()
    {
        // PlayAnimation must not add entries to current, because this loop would then throw.
        foreach (string parts in current.Keys) PlayAnimation(parts);
    }

    /// <summary>The clip for a movement with what is in the hands.</summary>
    string ClipOf(string parts, string key)
    {
        string clip = $"{parts}_{key}";
        // Only "bd" movements from the list have variants. With nothing held, "walk" stays
        // "bd_walk".
        if (held.Count == 0 || parts != "bd" || !heldMovements.Contains(key)) return clip;
        bool isRight = held.TryGetValue(RightHand, out var right), isLeft = held.TryGetValue(LeftHand, out var left);
        // One item whose motion name is "swd" gives "bd_walk_swd"; items in both hands give
        // "bd_walk_w11", whatever they are.
        return isRight && isLeft ? clip + "_w11" : $"{clip}_{(isRight ? right : left).Look.stEquipMotionName}";
    }

    public void AddManpu(uint gfxSymbol) => marks.Add(gfxSymbol);
    public void RemoveManpu(uint gfxSymbol) => marks.Remove(gfxSymbol);
    public void SetManpuVisible(bool bVisible) => marks.SetVisible(bVisible);

    /// <summary>Signs float over it.</summary>
    public Vector3 HeadPosition => neck?.WorldPosition ?? Root.WorldPosition;

    // Where marks and attachments hang.
    [Pending] public void SetNullPointOffstHead(float x, float y, float z) { }
    [Pending] public void SetNullPointOffstMouth(float x, float y, float z) { }
    [Pending] public void SetNullPointOffstRightHand(float x, float y, float z) { }
    [Pending] public void SetNullPointOffstLeftHand(float x, float y, float z) { }

    [Pending] public void SetZombi(bool bEnable) { }

    /// <summary>Light falls on it as it does there, wherever it is shown.</summary>
    public void SetSpotJudgePosition(Vector3 vPosition) => spotPosition = vPosition;
    /// <summary>
    /// Once a position has been set, it replaces the figure's own place in the light calculation,
    /// even when the figure moves.
    /// </summary>
    protected override Vector3 GetSpotCalcPosition() => spotPosition ?? base.GetSpotCalcPosition();

    /// <param name="state">How many turns are prepared in the lower four bits, and whether it is its turn in the next one.</param>
    public void SetTurnMarkerFromNativeState(int state, bool bParty)
    {
        // The lower four bits are tested first, so 0x10 alone shows no marker. 0x11 and 0x12 give
        // "Action", 1 gives "Prep", and 2 or more gives "Double".
        string turn = (state & 0xF) == 0 ? "" : (state & 0x10) != 0 ? "Action" : (state & 0xF) == 1 ? "Prep" : "Double";
        turnMarker.Change(turn == "" ? "" : $"{(bParty ? "Party" : "")}Turn{turn}", new(look.fShadowW, 1, look.fShadowH));
    }

    /// <param name="bStillStatus">It does not go on at the moment.</param>
    public void SetCountDownValue(int value, Color color, bool bStillStatus)
    {
        var type = bStillStatus ? popup.ValueType.COUNT_DOWN_STOP : popup.ValueType.COUNT_DOWN;
        // A popup of the same type only gets the new value. When the countdown stops or goes on,
        // the type differs and the popup is replaced; without a popup the comparison is false,
        // too.
        if (countdown?.ValueType == type) countdown.ReSetKetaValue(value, color);
        else
        {
            DestroyCountDownValue();
            countdown = PopupValueController.Instance.CreatePopup(value, type, this, color, true, 0, 0);
        }
    }

    public void DestroyCountDownValue()
    {
        countdown?.RequestManualDestroy();
        countdown = null;
    }

    public override void Update()
    {
        base.Update();
        turnMarker.Update(ShowsMarker);
        marks.Update();
        cutIns.Update();
    }

    protected override void OnTerminate()
    {
        marks.Clear();
        cutIns.Remove();
        turnMarker.Destroy();
        DestroyCountDownValue();
        base.OnTerminate();
    }

    public void PlayCutin(string upperText, string underText, bool autoDelete) =>
        cutIns.Play(look.stCutPictureName, upperText, underText, autoDelete);

    public void RemoveCutin() => cutIns.Remove();

    /// <summary>Its number, then where each of the bones is that the game core knows.</summary>
    [Pending]
    public void ToNativeCalcBonePosition(DataExchangeByteMemoryStream stream)
    {
        stream.WriteS32(NativeControlId);
        stream.WriteS32(0);
    }

    void Follow(string parts)
    {
        // The entry stays in next after it is queued, so that MoveAnew can queue it again in the
        // variant for the new items.
        if (!next.TryGetValue(parts, out var motion)) return;
        string clip = ClipOf(parts, motion.Key);
        if (Know(clip, motion.Loop)) Player.PlayNext(clip, motion.Blend);
    }

    /// <summary>Movements are looked up when they are first needed.</summary>
    bool Know(string clip, bool loop)
    {
        if (!Player.Has(clip))
        {
            // A missing bundle and a missing clip end alike: one warning, and false, so that
            // callers leave the player alone.
            if (motions?.Find<ClipFile>(clip) is not { } found)
            {
                Log.WarnOnce($"\"{Root.Name}\" cannot play \"{clip}\".");
                return false;
            }
            Player.AddClip(found);
        }
        // SetNextAnimation can change the wrap of a clip that the player already has, so it is set
        // on each successful call, not only when the clip is added.
        Player.Find(clip)!.Wrap = loop ? ClipWrap.Loop : ClipWrap.Own;
        return true;
    }
}
