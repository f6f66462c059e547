using System.Numerics;
using System.Text;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;
using Quorlane.Client.Native;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>
/// Tests effects in the 3D world. The test provides their records. Their particles come from the effect "Heal", which lasts less than two seconds
/// unless it loops.
/// </summary>
public sealed class EffectTests : GameTest
{
    bool loops, attached;
    float fades;
    PlacementType place;

    public EffectTests()
    {
        EnterGame();
        Frames(2);
    }

    protected override object? OnCoreCall(string name, object?[] arguments)
    {
        switch (name)
        {
            case nameof(Bind.EffectDatabase_GetParameter): return Write((byte[])arguments[0]!, (uint)arguments[2]! == Crc32.Of("nothing") ? "nothing" : "Heal");
            case "NativeController_EventCallback": AddNote($"end of {arguments[0]}"); break;
        }
        return null;
    }

    object Write(byte[] record, string file)
    {
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(record);
        stream.WriteString(file, Encoding.ASCII);
        for (int i = 0; i < 3; i++) stream.WriteS32(0);
        foreach (bool flag in (bool[])[loops, attached, false, false]) stream.WriteBool(flag);
        stream.WriteS32((int)place);
        stream.WriteFixedF32(fades);
        return record;
    }

    static BMEffect Begin(string symbol = "some")
    {
        var effect = BMEffect.CreateFromNative(9, Crc32.Of(symbol), new(1, 0, 2), default);
        effect.StartEffect();
        return effect;
    }

    static CharacterModel Somebody()
    {
        var model = CharacterModel.CreateFromNative(1, 0, Crc32.Of("minato"), NormalModel.MarkerType.NONE, CharacterModel.BuildMode.DUNGEON);
        model.SetPosition(5, 0, 5);
        Frames();
        return model;
    }

    /// <summary>`from` and `to` limit how many frames the effect may last after it was asked to end, or after its begin if it ends by itself.</summary>
    [Theory]
    [InlineData("by itself", false, 0, 40, 150)]
    [InlineData("by fading", true, 0.5f, 29, 33)]
    [InlineData("by running out", true, 0, 10, 80)]
    [InlineData("at once", true, 0, 1, 2)]
    [InlineData("without particles", true, 0, 1, 2)]
    public void The_core_hears_once_when_it_is_over(string how, bool loops, float fades, int from, int to)
    {
        this.loops = loops;
        this.fades = fades;
        var effect = Begin(how == "without particles" ? "nothing" : "some");
        if (loops && how != "without particles")
        {
            Frames(200);
            Assert.True(effect.IsValid);
            if (how == "at once") effect.RetireAlpha(0);
            else effect.Retire();
        }
        int lasted = 0;
        for (; effect.IsEnable && lasted < 400; lasted++) Frames();
        Frames(2);
        Assert.InRange(lasted, from, to);
        Assert.Equal("end of 9", TakeNotes());
        Assert.Null(SceneObjectManager.Instance.FindFromNativeControlId(9));
    }

    /// <summary>An effect that begins on a figure must stay in its place, unless it is attached to the figure.</summary>
    [Theory]
    [InlineData(PlacementType.ROOT, false)]
    [InlineData(PlacementType.HEAD, false)]
    [InlineData(PlacementType.ROOT, true)]
    [InlineData(PlacementType.R_HAND, true)]
    [InlineData(PlacementType.WEAPON, true)]
    public void It_follows_a_body_only_when_it_should(PlacementType place, bool attached)
    {
        this.place = place;
        this.attached = attached;
        var effect = Begin();
        var model = Somebody();
        effect.SetMasterAttachOrAppearCharacterModelForDefaultParameter(model);
        Frames();
        var before = effect.TransformObject.WorldPosition;
        Assert.InRange(Vector3.Distance(before, new(5, 0, 5)), place == PlacementType.ROOT ? 0 : 0.2f, 1.5f);
        model.SetPosition(8, 0, 5);
        Frames();
        Assert.Equal(attached ? 3 : 0, effect.TransformObject.WorldPosition.X - before.X, 0.1f);
        Frame.Destroy(model);
        Frames(2);
        Assert.True(effect.IsEnable);
    }

    /// <summary>The camera determines the place of these effects. So the game core must not be able to move them.</summary>
    [Theory]
    [InlineData(PlacementType.CAMERA_DEPTH_OFF, true)]
    [InlineData(PlacementType.CAMERA_LAND, false)]
    [InlineData(PlacementType.CAMERA, false)]
    public void Before_the_camera_it_goes_with_it(PlacementType place, bool fills)
    {
        this.place = place;
        var effect = Begin();
        effect.SetPosition(new(50, 50, 50));
        Frames();
        var camera = Client.Shell.MainCamera.Instance.GetMainCamera();
        var seen = camera.WorldToScreen(effect.TransformObject.WorldPosition);
        Assert.InRange(Vector2.Distance(seen.AsVector2(), camera.Pixels / 2), 0, 8);
        // These effects are made for a field of view of 60 degrees. Calculate half the height of the picture for this field of view, and for the real one.
        float height = MathF.Tan(float.DegreesToRadians(30)) * effect.TransformObject.Scale.Y, seenHeight = MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2)) * seen.Z;
        Assert.Equal(fills, MathF.Abs(height - seenHeight) < 0.01f);
    }

    [Theory]
    [InlineData(1.23f, 1.5f)]
    [InlineData(1, 1)]
    [InlineData(0.05f, 0)]
    [InlineData(0.1f, 0.5f)]
    [InlineData(-1.23f, -1.5f)]
    public void Light_falls_on_the_cell_that_it_is_in(float x, float cell) => Assert.Equal(new(cell, 7, cell), BMEffect.RoundAwayFromZero(new(x, 7, x)));

    [Fact]
    public void A_place_breathes_again_and_again()
    {
        var curve = new BlinkAnimationCurve(Curve.Read("0: 0, 2: 1"));
        Assert.Equal((2, 0.25f, 0.25f), (curve.MaxTime, curve.Evaluate(0.5f), curve.Evaluate(2.5f)));
        Assert.NotNull(BlinkAnimationCurve.Find("Breathing"));
        Assert.Null(BlinkAnimationCurve.Find("nothing"));
    }
}
