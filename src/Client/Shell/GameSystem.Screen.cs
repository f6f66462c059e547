using Quorlane.Client.Graphics;

namespace Quorlane.Client.Shell;

public sealed partial class GameSystem
{
    /// <summary>Where the player is: shadows reach as far as a room or as a floor needs.</summary>
    public enum NormalShadowSetting { Dungeon, Ground }

    /// <summary>Metres.</summary>
    const float DungeonShadowDistance = 40, NearShadowDistance = 15;

    readonly MoveFloat moveGroundShadowDistance_ = new(NearShadowDistance);
    NormalShadowSetting eNormalShadowSetting_ = NormalShadowSetting.Ground;
    SceneObject? commonCanvas_;

    /// <summary>The interface that lies over every scene of the playing game.</summary>
    public SceneObject? CommonCanvas => commonCanvas_;

    public void AttachCommonCanvas(SceneObject obj) => obj.SetParent(commonCanvas_, keepWorld: false);

    public void DetachCommonCanvas(SceneObject? obj)
    {
        if (obj.IsAlive() && obj.Parent == commonCanvas_ && commonCanvas_ != null) obj.SetParent(null);
    }

    /// <summary>The size that interfaces are laid out in.</summary>
    public static float GetVirtualResolutionW() => GraphicsSystem.BaseScreenW;
    public static float GetVirtualResolutionH() => GraphicsSystem.BaseScreenH;

    /// <summary>Virtual units for one pixel.</summary>
    public static float GetResolutionRateW() => GetVirtualResolutionW() / Screen.Pixels.X;
    public static float GetResolutionRateH() => GetVirtualResolutionH() / Screen.Pixels.Y;

    public void RequestUpdateResolution() => bResolutionLevel_ = true;

    /// <summary>The window scales the picture to whatever size the player gives it.</summary>
    public static void DirectUpdateResolution() => Screen.CanvasSize = new(GetVirtualResolutionW(), GetVirtualResolutionH());

    public static void DirectFirstUpdateScreenAspect() => GraphicsSystem.SetEnableResolution(Screen.Pixels.X / Screen.Pixels.Y);

    public static void InitalizeGraphicsEnvironmentForBootstrap()
    {
        DirectFirstUpdateScreenAspect();
        DirectUpdateResolution();
    }

    public float GetGroundShadowDistance() => moveGroundShadowDistance_.Get();
    public void SetGroundShadowDistance(float fTarget, float fTime) => moveGroundShadowDistance_.Linear(fTarget, fTime);

    public NormalShadowSetting GetNormalShadowSetting() => eNormalShadowSetting_;
    public void SetNormalShadowSetting(NormalShadowSetting setting) => SetNormalShadowSetting(setting, bForce: false);

    public void SetNormalShadowSetting(NormalShadowSetting setting, bool bForce)
    {
        if (!bForce && setting == eNormalShadowSetting_) return;
        eNormalShadowSetting_ = setting;
        bClearFlagUpdate_ = true;
    }

    public void UpdateNormalShadowSetting() => SetNormalShadowSetting(eNormalShadowSetting_, bForce: true);

    void UpdateShadows(MainCamera camera)
    {
        moveGroundShadowDistance_.Tick();
        Atmosphere.Current.ShadowDistance = eNormalShadowSetting_ == NormalShadowSetting.Ground ? GetGroundShadowDistance()
            : camera.NearCameraEnable ? NearShadowDistance : DungeonShadowDistance;
    }
}
