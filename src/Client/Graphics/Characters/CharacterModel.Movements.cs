using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

// What somebody holds, and how it moves with that.
public sealed partial class CharacterModel
{
    const string RightHand = "PT_R_Hand", LeftHand = "PT_L_Hand";

    static readonly string[] hands = [RightHand, LeftHand];

    /// <summary>Movements that look different with something in the hands.</summary>
    static readonly string[] heldMovements = ["attack", "avoid", "charge_burst", "damage", "sleeploop", "victory", "wait00", "walk"];

    readonly Dictionary<string, (string Key, bool Loop, float Blend)> current = [], next = [];
    /// <summary>What hangs from each bone.</summary>
    readonly Dictionary<string, (GraphicsSystem.EquipGraphicsDatabaseParameter Look, SceneObject Model)> held = [];
    readonly Dictionary<string, Vector3> grips;
    readonly Bundle? motions;

    public override void SetCurrentAnimation(string parts, string key, bool bLoop, float fBlendSec)
    {
        next.Remove(parts);
        current[parts] = (key, bLoop, fBlendSec);
    }

    public override void SetNextAnimation(string parts, string key, bool bLoop, float fBlendSec)
    {
        next[parts] = (key, bLoop, fBlendSec);
        // What goes on for ever would never give way.
        if (current.TryGetValue(parts, out var now) && Player.Find(ClipOf(parts, now.Key)) is { } state) state.Wrap = ClipWrap.Own;
        if (Player.IsPlaying(ClipOf(parts, current.GetValueOrDefault(parts).Key ?? ""))) Follow(parts);
    }

    public override void PlayAnimation(string parts)
    {
        if (!current.TryGetValue(parts, out var motion) || !Know(ClipOf(parts, motion.Key), motion.Loop)) return;
        Player.Play(ClipOf(parts, motion.Key), motion.Blend);
        Follow(parts);
    }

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
        if (Know(clip, motion.Loop)) Player.Find(clip)!.Speed = fSpeed;
    }

    /// <summary>Gives something into the hand that it belongs to. What was there goes, also for nothing.</summary>
    public void SetEquip(uint gfxSymbol)
    {
        var look = GraphicsSystem.Instance.GetEquipGraphicsDataFromNativeDatabase(gfxSymbol);
        string hand = look.stAttachBoneName;
        if (gfxSymbol == 0) ClearEquip(RightHand);
        else if (Root.Find(hand) is { } bone)
        {
            ClearEquip(hand);
            held[hand] = (look, Models.Create($"equip/{look.stDataName}", bone));
            held[hand].Model.Position = grips.GetValueOrDefault(hand);
            ShowLook();
        }
        MoveAnew();
    }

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
        foreach (string parts in current.Keys) PlayAnimation(parts);
    }

    /// <summary>The clip for a movement with what is in the hands.</summary>
    string ClipOf(string parts, string key)
    {
        string clip = $"{parts}_{key}";
        if (parts != "bd" || !heldMovements.Contains(key)) return clip;
        string[] ways = [.. hands.Where(held.ContainsKey).Select(hand => held[hand].Look.stEquipMotionName)];
        return ways.Length switch { 0 => clip, 1 => $"{clip}_{ways[0]}", _ => clip + "_w11" };
    }

    /// <summary>Some movements leave the hands empty.</summary>
    void ShowHeld()
    {
        if (held.Count == 0) return;
        bool isHidden = current.TryGetValue("bd", out var motion) && Player.IsPlaying(ClipOf("bd", motion.Key))
            && GraphicsSystem.Instance.GetCharacterMotionDatabaseParameter(motion.Key) is { bEquipVisibleOff: true };
        foreach (var (_, model) in held.Values) model.Active = !isHidden;
    }

    void Follow(string parts)
    {
        if (!next.TryGetValue(parts, out var motion)) return;
        string clip = ClipOf(parts, motion.Key);
        if (Know(clip, motion.Loop)) Player.PlayNext(clip, motion.Blend);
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
}
