using System.Numerics;

namespace Quorlane.Client.Graphics;

// The items in a figure's hands, and the movements that go with them.
public sealed partial class CharacterModel
{
    const string RightHand = "PT_R_Hand", LeftHand = "PT_L_Hand";

    /// <summary>The endings of movements for the undead, and for figures that hold an item in each hand.</summary>
    const string UndeadEnding = "_z", BothHandsEnding = "_w11";

    static readonly string[] hands = [RightHand, LeftHand];

    /// <summary>Movements that have a variant for each kind of held item.</summary>
    internal static readonly string[] HeldMovements = ["attack", "avoid", "cast", "charge_burst", "damage", "sleeploop", "throw", "victory", "wait00", "walk", "whirl"];

    /// <summary>The item in each hand, by the name of the hand's bone.</summary>
    readonly Dictionary<string, (GraphicsSystem.EquipGraphicsDatabaseParameter Look, SceneObject Model)> heldItems = [];
    /// <summary>Where the item in each hand is, measured from the hand's bone.</summary>
    readonly Dictionary<string, Vector3> gripOffsets;

    public override void SetCurrentAnimation(string parts, string key, bool bLoop, float fBlendSec) =>
        AnimationController.SetCurrent(parts, VariantOf(parts, key), key, fBlendSec, bLoop);

    public override void SetNextAnimation(string parts, string key, bool bLoop, float fBlendSec) =>
        AnimationController.SetNext(parts, VariantOf(parts, key), key, fBlendSec, bLoop);

    /// <summary>Puts an item into the hand that it belongs to, in place of the item there. With 0 the right hand becomes empty.</summary>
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
            item.Find("Hanging")?.Add<Hanging>();
            heldItems[hand] = (look, item);
            AddAttachment(item);
        }
        RestartMovements();
    }

    public void ClearEquip(uint gfxSymbol, bool bMotionUpdate)
    {
        ClearEquip(GraphicsSystem.Instance.GetEquipGraphicsDataFromNativeDatabase(gfxSymbol).stAttachBoneName);
        if (bMotionUpdate) RestartMovements();
    }

    void ClearEquip(string hand)
    {
        if (heldItems.Remove(hand, out var item)) RemoveAttachment(item.Model);
    }

    /// <summary>Restarts the current movements in the variants that fit the items in the hands.</summary>
    void RestartMovements() => AnimationController.Rename(VariantOf);

    /// <summary>Returns the variant of a movement that fits the figure and the items in its hands, such as "walk_swd".</summary>
    string VariantOf(string parts, string key)
    {
        string undead = IsZombi && AnimationController.IsExist(parts, key + UndeadEnding) ? UndeadEnding : "";
        if (parts != "bd" || !HeldMovements.Contains(key)) return key + undead;
        string[] itemKinds = [.. hands.Where(heldItems.ContainsKey).Select(hand => heldItems[hand].Look.stEquipMotionName)];
        return itemKinds.Length switch { 0 => key, 1 => $"{key}_{itemKinds[0]}", _ => key + BothHandsEnding } + undead;
    }

    /// <summary>Whether the current movement needs empty hands.</summary>
    bool hidesHeldItems;

    void UpdateHeldItems()
    {
        bool isVisible = !hidesHeldItems && !hidesItemsInCutscene && IsVisibled;
        foreach (var (_, item) in heldItems.Values) item.Active = isVisible;
    }
}
