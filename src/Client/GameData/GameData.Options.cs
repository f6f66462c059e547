using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Client.Shell;

namespace Quorlane.Client;

public sealed partial class GameData
{
    int? quality;

    public uint[] ReadGameOption()
    {
        var words = new uint[Const.GameData.GameOptionIndexMax];
        int count = Bind.KorvoCall_EdiAPI_V8(KorvoConst.MsgV8.ReadGameOption, new(3193), words);
        return count == words.Length ? words : throw new InvalidOperationException($"EdiAPI.ReadGameOption failed, result = {count}");
    }

    public void WriteGameOption(int idx, uint val)
    {
        int result = Bind.KorvoCall_EdiAPI_V8(KorvoConst.MsgV8.WriteGameOption, new(3194), idx, (int)val);
        if (result != 0) throw new InvalidOperationException($"EdiAPI.WriteGameOption failed, result = {result}");
    }

    public int ReadExOptionData(int idx) => Bind.KorvoCall_EdiAPI_V8(KorvoConst.MsgV8.ReadExOptionData, new(3495), idx);
    public int WriteExOptionData(int idx, int val) => Bind.KorvoCall_EdiAPI_V8(KorvoConst.MsgV8.WriteExOptionData, new(3496), idx, val);

    /// <summary>Trades beauty for speed.</summary>
    /// <param name="qua_no">0 for the fastest picture to 2 for the best.</param>
    public void SetQualityNo(int qua_no, bool bForce)
    {
        if (!bForce && qua_no == quality) return;
        quality = qua_no;
        if (qua_no is < 0 or > 2) return;
        bool fast = qua_no == 0;
        GlobalDirectionalLight.Instance.SetShadowType(fast ? 0 : 1);
        GraphicsSystem.Instance.SetFrameBuffer3dResolutionType((GraphicsSystem.FrameBuffer3dResolutionType)qua_no, true);
        GameSystem.Instance.UpdateNormalShadowSetting();
        var camera = MainCamera.Instance;
        camera.SetDepthOfFieldLevel(fast ? MainCamera.DepthOfFieldLevel.LEVEL_0 : MainCamera.DepthOfFieldLevel.LEVEL_1);
        camera.SetPostBloom((MainCamera.PostBloomLevel)qua_no);
        camera.SetPostAddTexLevel(MainCamera.PostAddTexLevel.LEVEL_1);
    }
}
