using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Engine;

namespace Quorlane.Client.Hub;

/// <summary>The place before the gate, with those who set out first.</summary>
[Pending]
public sealed class HomeStage : Component
{
    static readonly (string Name, float X, float Z, float Turn)[] people = [("akari", -0.55f, 0.2f, 10), ("minato", 0.55f, 0, -12)];

    protected override void OnCreate()
    {
        var stage = new SceneObject("Stage");
        new SceneObject("Air", stage).Add<Atmosphere>();
        Light(stage, new(50, 215, 0), new(1, 0.88f, 0.7f), 0.55f);
        Light(stage, new(30, 60, 0), new(0.5f, 0.75f, 1), 0.12f);
        LayFloor(stage);
        foreach (var (name, x, z, turn) in people) Place(stage, name, new(x, 0, z), turn);
        board = GimmickModel.Create("noticeboard");
        board.TransformObject.SetParent(stage, keepWorld: false);
        board.SetPosition(0, 0, -2.6f);
        board.SetBanners(GameData.Instance.GetActiveHomeBannerArray().Select(banner => Bundles.Find<Sprite>(GameData.Instance.ConvertKorvoString(banner.HomeBanner))).OfType<Sprite>());
    }

    /// <summary>Tells what is on in the city.</summary>
    GimmickModel? board;

    protected override void OnDestroy() => lunet.Frame.Destroy(board);

    static void Light(SceneObject stage, Vector3 angles, Color color, float intensity)
    {
        var light = new SceneObject("Light", stage) { Angles = angles }.Add<DirectionalLight>();
        (light.Color, light.Intensity) = (color, intensity);
    }

    static void LayFloor(SceneObject stage)
    {
        var parts = Bundles.Find<SceneObject>("terrain_city1/terrain_city1");
        for (int x = -4; x <= 4; x++)
            for (int z = -4; z <= 5; z++) Put(z > -4 ? $"floor{1 + (x * 3 + z * 5 + 40) % 4}" : x == 0 ? "stairsdown" : $"wall{1 + (x + 8) % 5}", x, z);

        void Put(string part, float x, float z)
        {
            if (parts?.Find(part) is { } template) template.Copy(stage).Position = new(x, 0, z);
        }
    }

    static void Place(SceneObject stage, string name, Vector3 at, float turn)
    {
        if (Bundles.Find<SceneObject>($"{name}/{name}")?.Copy(stage) is not { } figure) return;
        (figure.Position, figure.Angles) = (at, new(0, turn, 0));
        var player = figure.Add<ClipPlayer>();
        if (Bundles.Find<ClipFile>("body/bd_wait00") is { } clip) player.AddClip(clip);
        player.Play("bd_wait00");
    }
}
