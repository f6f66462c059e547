/*
 * Swaps in both item icons before showing the object, then keeps the screen locked while the
 * animation runs.
 */
namespace Quorlane.Client.Items;

/// <summary>Plays the effect that turns one material into another.</summary>
public sealed class SynthesisEffect : Component
{
    public Image Before_Item { get; set; } = null!;
    public Image After_Item { get; set; } = null!;

    public async Routine Play(Item before, Item after)
    {
        Before_Item.Sprite = IconManager.GetItemIcon(before.IconImage);
        After_Item.Sprite = IconManager.GetItemIcon(after.IconImage);
        ScreenLocker.Lock();
        Object.Active = true;
        // Even if the animation fails or the Animator is missing, the finally block hides the
        // object and releases the lock.
        try { await Get<Animator>()!.Play("Play"); }
        finally
        {
            Object.Active = false;
            ScreenLocker.Unlock();
        }
    }
}
