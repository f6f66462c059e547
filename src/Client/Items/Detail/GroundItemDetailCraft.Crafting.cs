using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

// This part of the class makes the items that the player has ordered, and shows how they are made.
public sealed partial class GroundItemDetailCraft
{
    CraftOrder? order;

    public SceneObject createMultipleNumber_ { get; set; } = null!;

    public override async Routine AfterActivate(FrameOption opt)
    {
        if (order is not { } currentOrder) return;
        // Make the items only once. The player can come back to this screen with an order that is already done.
        if (!currentOrder.IsDone) await MakeItems(currentOrder);
        GroundMain.Back(1);
    }

    async Routine MakeItems(CraftOrder currentOrder)
    {
        currentOrder.CarryOut();
        if (currentOrder.Made > 0)
        {
            await UiaData.Instance.SaveFinishedChanges();
            SoundSystem.Instance.GroundPlayVoice(ShopVoices.WorkBegins);
            // A production only plays animations. The items are already made.
            await Production.Play(targetPane_, "SE_SYS_ITEM_CRAFT", scenes: PlayAnimations, showResult: ShowMade);
        }
        if (currentOrder.Refusal != 0) await GameData.ShowRefusal(currentOrder.Refusal);

        Routine PlayAnimations(Production show)
        {
            ItemDetailBaseCommon pictureOfItem = baseCommon_;
            return pictureOfItem.PlayCraftAnimation(show, parent: Object);
        }
    }

    void BeginCraft(FrameOption opt)
    {
        opt.Caption = new XString.ID(CRAFT_TOP__CAPTION_NEW_CREATE).Get();
        opt.HeaderItems = [HeaderItem.Gold, HeaderItem.Garakuta];
        opt.Background = FrameBackgroundType.Craft;
        opt.Particle = FrameParticleType.Fire;
        Show(order!.Product, null);
    }

    void ShowMade()
    {
        baseCommon_.Object.Active = true;
        createMultipleNumber_.Active = order!.Made > 1;
        createMultipleNumber_.Part<Label>("Text").Text = $"×{order.Made}";
        SoundSystem.Instance.GroundPlayVoice(ShopVoices.ItemFinished);
    }
}
