using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Shell;
using Quorlane.Engine;
using Quorlane.GameCore.Presentation;
using Wrap = Quorlane.Client.Graphics.CameraAnimationController.WrapMode;

namespace Quorlane.Tests;

/// <summary>Tests how the camera rides around the point at which the game core looks. Here this point is ten metres in front of the camera rig.</summary>
public sealed class CameraRideTests : GameTest
{
    static readonly Vector3 eye = new(0, 5, 0), at = new(0, 0, 10);

    public CameraRideTests()
    {
        EnterGame();
        MainCamera.Instance.NativeCameraUpdateEnable = true;
        Frames(2);
    }

    static CameraAnimationController Rides => MainCamera.Instance.CameraAnimationCtrl;
    static Camera Lens => MainCamera.Instance.GetMainCamera();
    static (Vector3, float) View => (Lens.Object.WorldPosition, Lens.FieldOfView);

    protected override object? OnCoreCall(string name, object?[] arguments)
    {
        switch (name)
        {
            case "UpdateCameraParameterFromPlugin":
                new float[] { eye.X, eye.Y, eye.Z, at.X, at.Y, at.Z, 0.5f, 50, 40, 1, 0, 0, 0, 1 }.CopyTo((float[])arguments[1]!, 0);
                break;
            case nameof(Client.Native.Bind.DataCommand_ManagedToNativeData):
                foreach (var told in ClientEvent.Read(((byte[])arguments[0]!)[..(int)arguments[1]!]))
                    if (told.What == ToNativeCommand.CAMERA__FINISHED_ANIMATION) AddNote($"end of {told.Values[0]}");
                break;
        }
        return null;
    }

    /// <summary>Half-way, only the clip moves the camera. It is then 2.8 metres in front of the point and 3.4 metres above it.</summary>
    [Fact]
    public void It_goes_where_the_clip_leads_and_comes_back()
    {
        var before = View;
        Rides.PlayFromFileName("Stairs", 7, default, Wrap.Default);
        Frames(37);
        Assert.True(Rides.IsPlayingClip("Stairs") && !MainCamera.Instance.IsDepthOfField);
        Assert.True(Vector3.Distance(new(0, 3.4f, 7.2f), View.Item1) < 0.05f && View.Item2 > 63 && MainCamera.Instance.GetMotionBlur()!.IsValid, $"{View}");
        Frames(40);
        Assert.False(Rides.IsPlaying || MainCamera.Instance.GetMotionBlur()!.IsValid);
        Assert.Equal(before, View);
        Assert.Equal("end of 7", TakeNotes());
    }

    /// <summary>A ride can end in several ways. Each time, the game core must be told exactly once, and the camera must be back in its place.</summary>
    [Theory]
    [InlineData("nothing", Wrap.Default, "")]
    [InlineData("Stairs", Wrap.Loop, "stop")]
    [InlineData("Stairs", Wrap.PingPong, "stop")]
    [InlineData("Stairs", Wrap.ClampForever, "stop")]
    [InlineData("Boss", Wrap.Default, "stop")]
    [InlineData("Boss", Wrap.Default, "another")]
    public void Its_end_is_always_told(string name, Wrap wrap, string end)
    {
        var before = View;
        Rides.PlayFromFileName(name, 7, new(0, 90, 0), wrap);
        Frames(end == "" ? 1 : 100);
        Assert.Equal(end != "", Rides.IsPlaying);
        if (end == "stop") Rides.Stop();
        if (end == "another")
        {
            Rides.PlayFromFileName("Arrival", 8, default, Wrap.Default);
            Frames(100);
        }
        Rides.Stop();
        Frames(2);
        Assert.Equal(before, View);
        Assert.Equal(end == "another" ? "end of 7 end of 8" : "end of 7", TakeNotes());
    }
}
