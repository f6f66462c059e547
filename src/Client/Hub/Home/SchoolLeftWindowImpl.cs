namespace Quorlane.Client.Hub;

/// <summary>The buttons and badges of the workshop menu.</summary>
public sealed class SchoolLeftWindowImpl : Component
{
    public AppButton itemWarehouseButton_ { get; set; } = null!;
    public AppButton memberWarehouseButton_ { get; set; } = null!;
    public AppButton EquipmentStrButton_ { get; set; } = null!;
    public AppButton EquipmentAwakeButton_ { get; set; } = null!;
    public AppButton EquipmentSkillButton_ { get; set; } = null!;
    public AppButton EquipmentLimitBreakButton_ { get; set; } = null!;
    public AppButton MemberStrButton_ { get; set; } = null!;
    public AppButton MemberOverLimitButton_ { get; set; } = null!;
    public AppButton MemberAwakeButton_ { get; set; } = null!;
    public AppButton MemberClassButton_ { get; set; } = null!;
    public AppButton CraftWeaponButton_ { get; set; } = null!;
    public AppButton CraftArmorButton { get; set; } = null!;
    public AppButton CraftRingButton { get; set; } = null!;
    public AppButton CraftExpendablesButton { get; set; } = null!;
    public AppButton sozaiWindowButton_ { get; set; } = null!;

    // Marks for recipes that the player has not seen yet, one for each kind of item.
    public SceneObject NewBatchWeapon_ { get; set; } = null!;
    public SceneObject NewBatchArmor_ { get; set; } = null!;
    public SceneObject NewBatchRing_ { get; set; } = null!;
    public SceneObject NewBatchExpendables_ { get; set; } = null!;

    /// <summary>The badge with the number of class ranks that the player's characters can learn now.</summary>
    public SceneObject NewBatchClass_ { get; set; } = null!;

    /// <summary>The mark that is visible during an event that improves what characters gain in the workshop.</summary>
    public SceneObject boostIcon_ { get; set; } = null!;
}
