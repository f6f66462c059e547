using System.Numerics;

namespace Quorlane.Client.Graphics;

// The items in a figure's hands, and the variants of its animations that fit these items.
public sealed partial class CharacterModel
{
    const string RightHand = "PT_R_Hand", LeftHand = "PT_L_Hand";

    /// <summary>The suffix of animation names for the undead.</summary>
    const string UndeadEnding = "_z";

    /// <summary>The suffix of animation names for figures that hold an item in each hand.</summary>
    const string BothHandsEnding = "_w11";

    static readonly string[] hands = [RightHand, LeftHand];

    /// <summary>The animations that have a variant for each kind of held item.</summary>
    internal static readonly string[] HeldMovements = ["attack", "avoid", "cast", "charge_burst", "damage", "sleeploop", "throw", "victory", "wait00", "walk", "whirl"];

    /// <summary>The item in each hand, by the name of the hand's bone.</summary>
    readonly Dictionary<string, (GraphicsSystem.EquipGraphicsDatabaseParameter Look, SceneObject Model)> heldItems = [];
    /// <summary>The position of the item in each hand, relative to the hand's bone.</summary>
    readonly Dictionary<string, Vector3> gripOffsets;

    public override void SetCurrentAnimation(string parts, string key, bool bLoop, float fBlendSec) =>
        AnimationController.SetCurrent(parts, VariantOf(parts, key), key, fBlendSec, bLoop);

    public override void SetNextAnimation(string parts, string key, bool bLoop, float fBlendSec) =>
        AnimationController.SetNext(parts, VariantOf(parts, key), key, fBlendSec, bLoop);

    /// <summary>Puts an item into the hand that its data names. With symbol 0, only empties the right hand.</summary>
    public void SetEquip(uint gfxSymbol)
    {
        var look = GraphicsSystem.Instance.GetEquipGraphicsDataFromNativeDatabase(gfxSymbol);
        string hand = look.stAttachBoneName;
        if (gfxSymbol == 0) ClearEquip(RightHand);
        else if (ModelObject.Find(hand) is { } bone)
        {
            ClearEquip(hand);
            var item = Models.Create($"equip/{look.stDataName}", bone);
            item.Position = gripOffsets.GetValueOrDefault(hand);
            // Some items, such as lanterns, have a part that always hangs straight down.
            item.Find("Hanging")?.Add<Hanging>();
            heldItems[hand] = (look, item);
            AddAttachment(item);
        }
        SwitchToMatchingAnimations();
    }

    public void ClearEquip(uint gfxSymbol, bool bMotionUpdate)
    {
        ClearEquip(GraphicsSystem.Instance.GetEquipGraphicsDataFromNativeDatabase(gfxSymbol).stAttachBoneName);
        if (bMotionUpdate) SwitchToMatchingAnimations();
    }

    void ClearEquip(string hand)
    {
        if (heldItems.Remove(hand, out var item)) RemoveAttachment(item.Model);
    }

    /// <summary>Restarts the current animations in the variants that fit the items in the hands.</summary>
    void SwitchToMatchingAnimations() => AnimationController.ChangeVariants(VariantOf);

    /// <summary>Returns the variant of an animation that fits the figure and the items in its hands, such as "walk_swd".</summary>
    string VariantOf(string parts, string key)
    {
        string undead = IsZombi && AnimationController.IsExist(parts, key + UndeadEnding) ? UndeadEnding : "";
        if (parts != WholeBody || !HeldMovements.Contains(key)) return key + undead;
        string[] itemKinds = [.. hands.Where(heldItems.ContainsKey).Select(hand => heldItems[hand].Look.stEquipMotionName)];
        return itemKinds.Length switch { 0 => key, 1 => $"{key}_{itemKinds[0]}", _ => key + BothHandsEnding } + undead;
    }

    /// <summary>Whether the current animation hides the items in the hands.</summary>
    bool hidesHeldItems;

    void UpdateHeldItems()
    {
        bool isVisible = !hidesHeldItems && !hidesItemsInCutscene && IsVisibled;
        foreach (var (_, item) in heldItems.Values) item.Active = isVisible;
    }
}
