using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class WorldTests : EngineTest
{
    static ModelVertex Corner(float x, float y, int boneA, int boneB, float weight) => new(new(x, y, 0), Vector3.UnitZ, default, 0, (ushort)boneA, (ushort)boneB, weight);

    static ModelMesh Triangle(string name, int boneA, int boneB, float weight) =>
        new(name, "flat", [Corner(0, 1, boneA, boneB, weight), Corner(0, 2, boneA, boneB, weight), Corner(1, 1, boneA, boneB, weight)], [0, 1, 2])
        {
            Levels = [new(0.5f, [0, 1, 2])],
        };

    static readonly ModelFile model = new(
        [new("Root", -1, Transform.Identity), new("Hand", 0, Transform.Identity with { Position = new(0, 1, 0) })],
        [Triangle("Sleeve", 0, 1, 0.5f), Triangle("Glove", 1, 1, 1)]);

    [Fact]
    public void A_model_becomes_objects_that_others_can_hold_on_to()
    {
        var file = new MemoryStream();
        model.Write(file);
        file.Position = 0;
        var template = Models.Build("Somebody", ModelFile.Read(file), name => new Material(name));
        var one = template.Copy();
        var other = template.Copy();

        other.Position = new(5, 0, 0);
        other.Find("Hand")!.Angles = new(0, 0, 90);
        var lamp = new SceneObject("Lamp", other.Find("Hand")) { Position = new(0, 1, 0) };
        Assert.True(Vector3.Distance(new(4, 1, 0), lamp.WorldPosition) < 1e-5f);
        // The glove is attached to one bone. It must move with the bone of its own copy, and not with the other copy.
        Assert.True(Vector3.Distance(new(4.5f, 1.5f, 0), other.Find("Glove")!.Get<MeshRenderer>()!.Bounds.Center) < 1e-5f);
        Assert.True(Vector3.Distance(new(0.5f, 1.5f, 0), one.Find("Glove")!.Get<MeshRenderer>()!.Bounds.Center) < 1e-5f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    [InlineData(200)]
    public void A_broken_model_is_told_and_not_read(int length)
    {
        var file = new MemoryStream();
        model.Write(file);
        Assert.True(Record.Exception(() => ModelFile.Read(new MemoryStream(file.ToArray()[..length]))) is IOException or InvalidDataException);
    }

    [Fact]
    public void Something_stands_where_a_model_is_missing()
    {
        var shown = Models.Create("ui/Nobody");
        Assert.Contains("ui/Nobody", Assert.Single(TakeErrors()));
        Assert.True(shown.GetBelow<MeshRenderer>().Single().Bounds.Size.Y > 0.5f);
    }

    /// <summary>Creates an effect with two emitters. One emits a single burst of particles, and the other emits particles for half a second.</summary>
    static Effect MakeEffect()
    {
        var root = SceneObject.Template("Effect");
        var effect = root.Add<Effect>();
        var burst = new SceneObject("Burst", root).Add<ParticleEmitter>();
        burst.Burst = 5;
        burst.Rate = 0;
        burst.Life = new(0.2f);
        var stream = new SceneObject("Stream", root).Add<ParticleEmitter>();
        stream.Rate = 20;
        stream.Duration = 0.5f;
        stream.Life = new(0.2f);
        return root.Copy().Get<Effect>()!;
    }

    [Theory]
    [InlineData("", 0.75f)]
    [InlineData("stop", 0.45f)]
    [InlineData("clear", 0.25f)]
    [InlineData("hide", 0.25f)]
    [InlineData("double step", 0.35f)]
    public void An_effect_ends_with_its_last_particle(string how, float end)
    {
        var effect = MakeEffect();
        if (how == "double step") effect.FixedStep = FrameTime * 2;
        var finished = effect.Play();
        Frames(14);
        if (how == "stop") effect.Stop();
        if (how == "clear") effect.Clear();
        if (how == "hide") effect.Object.Active = false;
        int frames = 14;
        for (; !finished.IsSettled && frames < 600; frames++) Frames();
        Assert.Equal(end, frames * FrameTime, 0.1f);
        Assert.True(effect.IsFinished);
    }

    [Fact]
    public void A_loop_goes_on_until_it_is_stopped()
    {
        var effect = MakeEffect();
        effect.Loops = true;
        var finished = effect.Play();
        Frames(300);
        Assert.False(finished.IsSettled);
        effect.Stop();
        Frames(30);
        Assert.True(finished.IsResolved);
    }

    [Fact]
    public void Cameras_call_in_order_also_without_a_display()
    {
        foreach (int order in (int[])[2, 1])
        {
            var camera = new SceneObject("Camera").Add<Camera>();
            camera.Order = order;
            camera.BeforeCull += () => AddNote($"{order}:cull");
            camera.BeforeRender += () => AddNote("render");
            camera.AfterRender += () => AddNote("done");
        }
        Frames();
        Assert.Equal("1:cull render done 2:cull render done", TakeNotes());
    }
}
