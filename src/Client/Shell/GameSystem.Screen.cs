using Quorlane.Client.Graphics;

namespace Quorlane.Client.Shell;

public sealed partial class GameSystem
{
    /// <summary>Where the player is: in a dungeon, or in the hub. Shadows are visible at a greater distance in a dungeon.</summary>
    public enum NormalShadowSetting { Dungeon, Ground }

    /// <summary>The distance in metres up to which objects in a dungeon cast shadows, unless the near camera is in use.</summary>
    const float DungeonShadowDistance = 40;

    /// <summary>The distance in metres up to which objects in a dungeon cast shadows while the near camera is in use.</summary>
    const float NearShadowDistance = 15;

    readonly MoveFloat moveGroundShadowDistance_ = new(NearShadowDistance);
    NormalShadowSetting eNormalShadowSetting_ = NormalShadowSetting.Ground;
    SceneObject? commonCanvas_;

    /// <summary>The parent of the interface that lies over every scene while the player plays; null before that.</summary>
    public SceneObject? CommonCanvas => commonCanvas_;

    public void AttachCommonCanvas(SceneObject obj) => obj.SetParent(commonCanvas_, keepWorld: false);

    public void DetachCommonCanvas(SceneObject? obj)
    {
        if (obj.IsAlive() && obj.Parent == commonCanvas_ && commonCanvas_ != null) obj.SetParent(null);
    }

    /// <summary>Returns the width of the canvas in virtual units. All interfaces are laid out in these units.</summary>
    public static float GetVirtualResolutionW() => GraphicsSystem.BaseScreenW;
    public static float GetVirtualResolutionH() => GraphicsSystem.BaseScreenH;

    /// <summary>Returns how many virtual units one pixel is wide.</summary>
    public static float GetResolutionRateW() => GetVirtualResolutionW() / Screen.Pixels.X;
    public static float GetResolutionRateH() => GetVirtualResolutionH() / Screen.Pixels.Y;

    public void RequestUpdateResolution() => isResolutionUpdateRequested = true;

    /// <summary>Sets the canvas to its virtual size. This size never changes, because the window scales the picture to its own size.</summary>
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
        float dungeonDistance = camera.NearCameraEnable ? NearShadowDistance : DungeonShadowDistance;
        Atmosphere.Current.ShadowDistance = eNormalShadowSetting_ == NormalShadowSetting.Ground ? GetGroundShadowDistance() : dungeonDistance;
    }
}
