using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

// The player has ordered something, and sees how it is made.
public sealed partial class GroundItemDetailCraft
{
    CraftOrder? order;

    public SceneObject createMultipleNumber_ { get; set; } = null!;

    public override async Routine AfterActivate(FrameOption opt)
    {
        if (order is not { } open) return;
        if (!open.IsDone) await Make(open);
        // Whom midnight has led home in the midst of it finds nothing here on the way back.
        GroundMain.Back(1);
    }

    async Routine Make(CraftOrder open)
    {
        open.CarryOut();
        if (open.Made > 0)
        {
            await UiaData.Instance.KeepWhatIsDone();
            SoundSystem.Instance.GroundPlayVoice("VO_102_SHOP_05");
            await Production.Play(targetPane_, "SE_SYS_ITEM_CRAFT", show => baseCommon_.Forge(show, Object), ShowMade);
        }
        if (open.Refusal != 0) await GameData.ShowRefusal(open.Refusal);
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
        SoundSystem.Instance.GroundPlayVoice("VO_102_SHOP_06");
    }
}
