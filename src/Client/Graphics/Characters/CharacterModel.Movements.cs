using System.Numerics;

namespace Quorlane.Client.Graphics;

// The items in a figure's hands, and the movements that go with them.
public sealed partial class CharacterModel
{
    const string RightHand = "PT_R_Hand", LeftHand = "PT_L_Hand";

    static readonly string[] hands = [RightHand, LeftHand];

    /// <summary>Movements that have a variant for each kind of held item.</summary>
    internal static readonly string[] HeldMovements = ["attack", "avoid", "cast", "charge_burst", "damage", "sleeploop", "throw", "victory", "wait00", "walk", "whirl"];

    /// <summary>The item in each hand, by the name of the hand's bone.</summary>
    readonly Dictionary<string, (GraphicsSystem.EquipGraphicsDatabaseParameter Look, SceneObject Model)> held = [];
    readonly Dictionary<string, Vector3> grips;

    public override void SetCurrentAnimation(string parts, string key, bool bLoop, float fBlendSec) =>
        AnimationController.SetCurrent(parts, WithHands(parts, key), key, fBlendSec, bLoop);

    public override void SetNextAnimation(string parts, string key, bool bLoop, float fBlendSec) =>
        AnimationController.SetNext(parts, WithHands(parts, key), key, fBlendSec, bLoop);

    /// <summary>Puts an item into the hand that it belongs to, in place of the item there. With 0 the right hand becomes empty.</summary>
    public void SetEquip(uint gfxSymbol)
    {
        var look = GraphicsSystem.Instance.GetEquipGraphicsDataFromNativeDatabase(gfxSymbol);
        string hand = look.stAttachBoneName;
        if (gfxSymbol == 0) ClearEquip(RightHand);
        else if (ModelObject.Find(hand) is { } bone)
        {
            ClearEquip(hand);
            held[hand] = (look, Models.Create($"equip/{look.stDataName}", bone));
            held[hand].Model.Position = grips.GetValueOrDefault(hand);
            held[hand].Model.Find("Hanging")?.Add<Hanging>();
            TakeAlong(held[hand].Model);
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
        if (held.Remove(bone, out var thing)) LetGo(thing.Model);
    }

    /// <summary>Restarts the current movements in the variants that fit the items in the hands.</summary>
    void MoveAnew() => AnimationController.Rename(WithHands);

    string WithHands(string parts, string key)
    {
        string undead = IsZombi && AnimationController.IsExist(parts, key + "_z") ? "_z" : "";
        if (parts != "bd" || !HeldMovements.Contains(key)) return key + undead;
        string[] ways = [.. hands.Where(held.ContainsKey).Select(hand => held[hand].Look.stEquipMotionName)];
        return ways.Length switch { 0 => key, 1 => $"{key}_{ways[0]}", _ => key + "_w11" } + undead;
    }

    bool hidesHeld;

    void ShowHeld()
    {
        foreach (var (_, model) in held.Values) model.Active = !hidesHeld && !bEquipCutVisibleOff_ && IsVisibled;
    }
}
