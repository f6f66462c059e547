using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    const int Fast = 0, Normal = 1, Beautiful = 2;

    /// <summary>The setting for the party's walking speed; 0 for the normal speed. No code changes it at present.</summary>
    public int WalkSpeed { get; private set; }

    /// <summary>The graphics quality: 0 for the fastest, 1 for normal, 2 for the most beautiful.</summary>
    public int QualityNo { get; private set; } = Normal;
    public int ResolutionNo => Normal;

    /// <summary>Whether the debug menu is open. No code opens it at present, so this is always false.</summary>
    public bool IsDebugMenu { get; private set; }

    /// <summary>Returns the values of all options. <see cref="Const.GameOptionIndex"/> contains their indexes.</summary>
    public uint[] ReadGameOption()
    {
        var words = new uint[Const.GameData.GameOptionIndexMax];
        int count = Send(MsgV8.ReadGameOption, callSite: 3193, words);
        return count == words.Length ? words : throw new InvalidOperationException($"EdiAPI.ReadGameOption failed, result = {count}");
    }

    public void WriteGameOption(int idx, uint val) => Check(Send(MsgV8.WriteGameOption, callSite: 3194, idx, (int)val), "EdiAPI.WriteGameOption");
    /// <summary>Returns the index of the set of party options that is in use.</summary>
    public int ReadGameOptionPage() => Send(MsgV8.ReadGameOptionPage, callSite: 2183);
    public void WriteGameOptionPage(int page) => Send(MsgV8.WriteGameOptionPage, callSite: 2123, page);
    public int ReadExOptionData(int idx) => Send(MsgV8.ReadExOptionData, callSite: 3495, idx);
    public int WriteExOptionData(int idx, int val) => Send(MsgV8.WriteExOptionData, callSite: 3496, idx, val);

    public void SetWalkSpeed(int speed)
    {
        if (speed == WalkSpeed) return;
        ToNativeController.Instance.MakeCommand_OptionData(speed);
        WalkSpeed = speed;
    }

    public void SetQualityNo(int qua_no, bool bForce)
    {
        int quality = qua_no;
        if (!bForce && quality == QualityNo) return;
        QualityNo = quality;
        if (quality is < Fast or > Beautiful) return;
        bool isFast = quality == Fast;
        const int NoShadows = 0, Shadows = 1;
        GlobalDirectionalLight.Instance.SetShadowType(isFast ? NoShadows : Shadows);
        // The three qualities have the same numbers as the three resolutions and the three levels of bloom.
        GraphicsSystem.Instance.SetFrameBuffer3dResolutionType((GraphicsSystem.FrameBuffer3dResolutionType)quality, bForce: true);
        GameSystem.Instance.UpdateNormalShadowSetting();
        SetCameraEffects(isFast, (MainCamera.PostBloomLevel)quality);
        lunet.SceneObjectManager.Instance.SetAllCircleShadowForOption(isFast);
    }

    static void SetCameraEffects(bool isFast, MainCamera.PostBloomLevel bloom)
    {
        var camera = MainCamera.Instance;
        camera.SetDepthOfFieldLevel(isFast ? MainCamera.DepthOfFieldLevel.LEVEL_0 : MainCamera.DepthOfFieldLevel.LEVEL_1);
        camera.SetPostBloom(bloom);
        camera.Body.SoftEdges = !isFast;
        // Turn on the colour filters of dungeons, which are the same for each graphics quality.
        camera.SetPostAddTexLevel(MainCamera.PostAddTexLevel.LEVEL_1);
    }

    /// <summary>Returns whether characters have a plain round shadow, because the quality is low.</summary>
    public bool IsCircleShadowQuality() => QualityNo == Fast;

    /// <summary>Returns whether floors show their additional effects, because the quality is high.</summary>
    public bool IsBGEffectQuality() => QualityNo == Beautiful;

    /// <summary>Prevents the operating system from switching off the screen while the player only watches. With false, allows it again.</summary>
    public void SetSleepDisable(bool disable) => ScreenSleep.IsPrevented = disable;
    public bool IsSleepDisable() => ScreenSleep.IsPrevented;

    public void SetDebugMenu(bool active)
    {
        if (active != IsDebugMenu) MainCamera.Current?.SetIgnorePostEffect(active);
        IsDebugMenu = active;
    }
}
