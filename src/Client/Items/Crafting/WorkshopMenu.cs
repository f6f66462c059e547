using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The base class of the menus of the workshop. The keeper of the workshop welcomes the player and says goodbye.</summary>
public abstract class WorkshopMenu(MESSAGE_MD_COMMON caption, string welcome) : FrameBase
{
    const string Farewell = "VO_102_SHOP_19";

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(caption).Get();
        opt.Background = FrameBackgroundType.Craft;
        opt.Particle = FrameParticleType.Fire;
        if (!opt.IsBack) SoundSystem.Instance.GroundPlayVoice(welcome);
    }

    public override Routine? OnBackKeyPushed(FrameOption opt)
    {
        SoundSystem.Instance.GroundPlayVoice(Farewell);
        return null;
    }
}

/// <summary>The menu of everything that can be made or taken apart in the workshop.</summary>
public sealed class GroundCraftCreateTop() : WorkshopMenu(GAME_MENU_CRAFT_TOP_CAPTION, welcome: "VO_102_SHOP_01")
{
    protected override bool TakesLinks => true;
    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.CraftOther;

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("CRAFT_CREATE_TOP_START");
}

/// <summary>The menu of all ways to improve equipment.</summary>
public sealed class GroundCraftTop() : WorkshopMenu(ITEM_MERGE_TOP__CAPTION, welcome: "VO_102_SHOP_10");
