using Quorlane.Client.Hub;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Characters;

/// <summary>The menu with all ways in which characters can grow. A shopkeeper comments on what the player does.</summary>
public sealed class GroundCharcterTopMenu : FrameBase
{
    const string Greeting = "VO_092_SHOP_01", Farewell = "VO_092_SHOP_14", Learning = "VO_092_SHOP_02", Breaking = "VO_092_SHOP_10", Awakening = "VO_092_SHOP_06";

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(MESSAGE_MD_COMMON.CHARACTER_STR_TOP__CAPTION).Get();
        opt.Background = FrameBackgroundType.Character;
        opt.Particle = FrameParticleType.Ash;
        GameData.Instance.CharcterMultiSelectList.Clear();
        if (!opt.IsBack) PlayVoice(Greeting);
    }

    public override Routine? OnBackKeyPushed(FrameOption opt)
    {
        PlayVoice(Farewell);
        return null;
    }

    public void OnOpenCharcterStrengtheningMenu()
    {
        PlayVoice(Learning);
        GroundMain.Instance?.OnOpenCharcterStrengtheningTargetMode();
    }

    public void OnOpenCharcterOverLimit()
    {
        PlayVoice(Breaking);
        GroundMain.Instance?.OnOpenCharcterSelectOverLimitMode();
    }

    public void OnOpenCharacterAwake()
    {
        PlayVoice(Awakening);
        GroundMain.Instance?.OnOpenCharcterAwakeMode();
    }

    static void PlayVoice(string voice) => SoundSystem.Instance.GroundPlayVoice(voice);
}
