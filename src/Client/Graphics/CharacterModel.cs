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

    /// <summary>Each kind of body has its movements in a bundle of such a name.</summary>
    const string MotionBundles = "body", Waiting = "bd_wait00";

    readonly Dictionary<string, (string Clip, bool Loop, float Blend)> current = [], next = [];
    readonly Bundle? motions;

    CharacterModel(int nativeControlId, string path) : base(nativeControlId, path)
    {
        motions = Bundles.Available.Where(name => name.StartsWith(MotionBundles)).Select(Bundles.Load).FirstOrDefault(Fits);
        SetCurrentAnimation("bd", "wait00", bLoop: true, 0);
        PlayAnimation("bd");
    }

    public static CharacterModel CreateFromNative(int nativeControlId, int creatureIndex, uint gfxSymbol, MarkerType eMarkerType, BuildMode buildMode)
    {
        string name = LookNames.Model(gfxSymbol);
        return new(nativeControlId, $"{name}/{name}");
    }

    public override void SetCurrentAnimation(string parts, string key, bool bLoop, float fBlendSec)
    {
        next.Remove(parts);
        current[parts] = ($"{parts}_{key}", bLoop, fBlendSec);
    }

    public override void SetNextAnimation(string parts, string key, bool bLoop, float fBlendSec)
    {
        next[parts] = ($"{parts}_{key}", bLoop, fBlendSec);
        // What goes on for ever would never give way.
        if (current.TryGetValue(parts, out var now) && Player.Find(now.Clip) is { } state) state.Wrap = ClipWrap.Own;
        if (Player.IsPlaying(current.GetValueOrDefault(parts).Clip ?? "")) Follow(parts);
    }

    public override void PlayAnimation(string parts)
    {
        if (!current.TryGetValue(parts, out var motion) || !Know(motion.Clip, motion.Loop)) return;
        Player.Play(motion.Clip, motion.Blend);
        Follow(parts);
    }

    public override void ClearCurrentAnimation(string parts) => current.Remove(parts);
    public override void ClearNextAnimation(string parts) => next.Remove(parts);

    public override void StopAnimation(string parts)
    {
        if (current.TryGetValue(parts, out var motion)) Player.Stop(motion.Clip);
    }

    public override void ChangeSpeedAnimation(string parts, float fSpeed)
    {
        if (current.TryGetValue(parts, out var motion) && Know(motion.Clip, motion.Loop)) Player.Find(motion.Clip)!.Speed = fSpeed;
    }

    [Pending] public void SetEquip(uint gfxSymbol) { }
    [Pending] public void ClearEquip(uint gfxSymbol, bool bMotionUpdate) { }
    [Pending] public void AddManpu(uint gfxSymbol) { }
    [Pending] public void RemoveManpu(uint gfxSymbol) { }
    [Pending] public void SetManpuVisible(bool bVisible) { }

    // Where marks and attachments hang.
    [Pending] public void SetNullPointOffstHead(float x, float y, float z) { }
    [Pending] public void SetNullPointOffstMouth(float x, float y, float z) { }
    [Pending] public void SetNullPointOffstRightHand(float x, float y, float z) { }
    [Pending] public void SetNullPointOffstLeftHand(float x, float y, float z) { }

    [Pending] public void SetZombi(bool bEnable) { }
    [Pending] public void SetSpotJudgePosition(Vector3 vPosition) { }
    [Pending] public void SetTurnMarkerFromNativeState(int state, bool bParty) { }
    [Pending] public void SetCountDownValue(int value, Color color, bool bStillStatus) { }
    [Pending] public void DestroyCountDownValue() { }

    /// <summary>The game core waits for its end.</summary>
    [Pending]
    public void PlayCutin(string upperText, string underText, bool autoDelete) =>
        ToNativeController.Instance.MakeCommand_CutInPlayFinished(NativeControlId);
    [Pending] public void RemoveCutin() { }

    /// <summary>Its number, then where each of the bones is that the game core knows.</summary>
    [Pending]
    public void ToNativeCalcBonePosition(DataExchangeByteMemoryStream stream)
    {
        stream.WriteS32(NativeControlId);
        stream.WriteS32(0);
    }

    void Follow(string parts)
    {
        if (next.TryGetValue(parts, out var motion) && Know(motion.Clip, motion.Loop)) Player.PlayNext(motion.Clip, motion.Blend);
    }

    /// <summary>Movements are looked up when they are first needed.</summary>
    bool Know(string clip, bool loop)
    {
        if (!Player.Has(clip))
        {
            if (motions?.Find<ClipFile>(clip) is not { } found)
            {
                Log.WarnOnce($"\"{Root.Name}\" cannot play \"{clip}\".");
                return false;
            }
            Player.AddClip(found);
        }
        Player.Find(clip)!.Wrap = loop ? ClipWrap.Loop : ClipWrap.Own;
        return true;
    }

    /// <summary>The movements are made for a body with these bones.</summary>
    bool Fits(Bundle bundle) => bundle.Find<ClipFile>(Waiting) is { } clip && clip.Tracks.All(track => Root.Find(track.Bone) != null);
}
