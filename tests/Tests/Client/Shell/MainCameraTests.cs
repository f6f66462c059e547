using System.Buffers.Binary;
using System.Numerics;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Tests;

public sealed class MainCameraTests : GameTest
{
    /// <summary>
    /// The game core's values for the camera: its place, the point at which it looks, near and far limit, field of view, blending, three unused
    /// values, and the speed of the field of view.
    /// </summary>
    float[] told = [0, 5, 0, 0, 0, 10, 0.5f, 50, 40, 1, 0, 0, 0, 1];
    byte[] cells = [];

    static MainCamera Rig => MainCamera.Instance;
    static Camera Lens => Rig.GetMainCamera();

    protected override object? OnCoreCall(string name, object?[] arguments)
    {
        switch (name)
        {
            case "UpdateCameraParameterFromPlugin": told.CopyTo((float[])arguments[1]!, 0); break;
            case "CameraGraphicsDatabase_GetParameter": return WritePreset((byte[])arguments[0]!);
            case "DungeonMap_IsNativeDungeonMapScreenPositionRequest": return true;
            case "DungeonMap_SendNativeDungeonMapScreenPosition": cells = ((byte[])arguments[0]!)[..(int)arguments[1]!]; break;
        }
        return null;
    }

    /// <summary>Writes the same preset for all views: 45 degrees down, with a field of view of 30 degrees.</summary>
    static object WritePreset(byte[] record)
    {
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(record);
        foreach (float value in (float[])[0, 8, -8, 45, 0, 0, 30, 1, 60, 1, 0.5f, 0.8f, 0, 1, 12, 3, 20]) stream.WriteFixedF32(value);
        return record;
    }

    public MainCameraTests()
    {
        EnterGame();
        Rig.NativeCameraUpdateEnable = true;
    }

    void Tell(float blend)
    {
        told[9] = blend;
        Frames();
    }

    static void AssertNear(Vector3 expected, Vector3 actual) => Assert.True((expected - actual).Length() < 0.01f, $"{actual} instead of {expected}");

    [Theory]
    [InlineData(1, 40)]
    [InlineData(0.0001f, 40)]
    [InlineData(0, 30)]
    public void Only_a_blend_of_exactly_nothing_lets_the_camera_follow_the_party(float blend, float fieldOfView)
    {
        Tell(blend);
        Assert.Equal((blend == 0, fieldOfView), (Rig.NearCameraEnable, Lens.FieldOfView));
        var view = Vector3.Transform(Vector3.UnitZ, Lens.Object.WorldRotation);
        float distance = new Vector3(0, 5, -10).Length();
        if (blend == 0) AssertNear(new Vector3(0, 0, 10) - view * distance, Lens.Object.WorldPosition);
        else AssertNear(new(0, 5, 0), Lens.Object.WorldPosition);
        AssertNear(Vector3.Normalize(blend == 0 ? new(0, -1, 1) : new(0, -5, 10)), view);
    }

    [Fact]
    public void The_close_camera_begins_at_the_party_and_then_catches_up_with_it()
    {
        Tell(1);
        Tell(0);
        AssertNear(new(0, 0, 10), Rig.GetMainCameraAtForEffect());
        told[5] = 12;
        Frames(3);
        Assert.InRange(Rig.GetMainCameraAtForEffect().Z, 10.1f, 11.5f);
        Frames(60);
        AssertNear(new(0, 0, 12), Rig.GetMainCameraAtForEffect());

        told[5] = 20;
        Rig.NearCameraInitFlag = true;
        Frames();
        AssertNear(new(0, 0, 20), Rig.GetMainCameraAtForEffect());
    }

    [Fact]
    public void A_zoom_brings_the_camera_to_a_part_of_its_distance()
    {
        Rig.SetZoomRate(0.5f, 0);
        Tell(1);
        AssertNear(new(0, 2.5f, 5), Lens.Object.WorldPosition);
        AssertNear(new(0, 5, 0), Rig.GetMainCameraEye());

        Rig.SetCutSceneOverWriteCamereMode(true);
        Frames();
        AssertNear(Vector3.Zero, Lens.Object.WorldPosition);
    }

    [Fact]
    public void A_mode_that_does_not_exist_changes_nothing()
    {
        Rig.SetCameraMode(MainCamera.CameraMode.CAMERA_MODE_BOSS);
        Rig.SetCameraMode((MainCamera.CameraMode)7);
        Tell(0);
        Assert.Equal(MainCamera.CameraMode.CAMERA_MODE_BOSS, Rig.GetCameraMode());
    }

    [Fact]
    public void A_zoom_stays_where_it_is_when_nobody_else_moves_the_camera()
    {
        Rig.NativeCameraUpdateEnable = false;
        Frames();
        var before = Lens.Object.WorldPosition;
        Rig.SetZoomRate(0.9f, 0);
        Frames();
        var near = Lens.Object.WorldPosition;
        Assert.NotEqual(before, near);
        Frames(30);
        AssertNear(near, Lens.Object.WorldPosition);
        Rig.SetZoomRate(1, 0);
        Frames();
        AssertNear(before, Lens.Object.WorldPosition);
    }

    [Fact]
    public void The_core_learns_where_its_cells_are_on_the_screen()
    {
        // Put the camera straight above the middle of a cell. This cell is then in the middle of the screen.
        told = [-3.5f, 10, 2.49f, -3.5f, 0, 2.5f, 0.5f, 50, 40, 1, 0, 0, 0, 1];
        Frames();
        int Number(int at) => BinaryPrimitives.ReadInt32LittleEndian(cells.AsSpan(at));
        int cell = 8 + 12 * (64 * 2 + 3);
        Assert.Equal((8 + 4096 * 12, 64, 64), (cells.Length, Number(0), Number(4)));
        Assert.Equal((360, 640, 10), (Number(cell) / 1024f, Number(cell + 4) / 1024f, MathF.Round(Number(cell + 8) / 1024f)));
    }

    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(0.25f, 0.5f, 0.5f)]
    [InlineData(0.5f, 0, 1)]
    public void A_places_filters_give_way_to_each_other_with_the_camera(float blend, float near, float normal)
    {
        Material close = new("close"), far = new("far");
        Rig.SetMainCameraFilter(far, close, null, null);
        Rig.SetIgnorePostEffect(false);
        Tell(blend);
        Assert.Equal((near, normal), (close.Values.Find<float>("_Rate") ?? 0, far.Values.Find<float>("_Rate") ?? 0));
    }

    [Fact]
    public void Effects_run_only_while_somebody_lets_them()
    {
        Rig.SetPostBloom(MainCamera.PostBloomLevel.LEVEL_2);
        Tell(1);
        Assert.Equal((false, false), (Lens.Get<Bloom>()!.Enabled, Lens.Get<DepthOfField>()!.Enabled));
        Rig.SetIgnorePostEffect(false);
        Rig.SetZoomRate(0.5f, 0);
        Frames();
        Assert.Equal((true, 4, 0.5f), (Lens.Get<Bloom>()!.Enabled, Lens.Get<Bloom>()!.Rounds, Lens.Get<Bloom>()!.Intensity));
        Assert.Equal((true, 6, 3), (Lens.Get<DepthOfField>()!.Enabled, Lens.Get<DepthOfField>()!.Distance, Lens.Get<DepthOfField>()!.Aperture));
    }

    [Fact]
    public void A_still_picture_stands_for_the_world_until_the_last_who_wanted_it_goes()
    {
        Rig.Begin3dObjectStopScreen();
        Rig.Begin3dObjectStopScreen();
        Frames();
        Assert.True(Rig.IsExistDramaScreenShotTexture);
        Rig.End3dObjectStopScreen();
        Assert.True(Rig.IsExistDramaScreenShotTexture);
        Rig.End3dObjectStopScreen();
        Assert.False(Rig.IsDramaScreenShotTextureShowMode);

        // If the request is cancelled at once, no picture may be taken.
        Rig.Begin3dObjectStopScreen();
        Rig.End3dObjectStopScreen();
        Frames();
        Assert.False(Rig.IsDramaScreenShotTextureShowMode);
    }
}
