/*
 * Checks when a particle system emits, when its particles run out and when the promise from Play
 * resolves. The constructor resets the game loop and sets up an emitter that gives nothing by
 * itself, so each test adds only the burst or rate it needs. CountsDuring then drives the loop in
 * fixed steps of a sixtieth of a second, which makes the counts repeatable.
 */
using Quorlane.Engine;

namespace Quorlane.Tests;

public class ParticleTests
{
    readonly Particles particles;

    public ParticleTests()
    {
        GameLoop.Reset();
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        particles = new SceneObject("Sparks", canvas).Add<Particles>();
        particles.Clear();
        particles.Rate = 0;
        // Lives lie between half a second and one second, and the times in the tests depend on
        // these bounds.
        particles.Life = new(0.5f, 1);
    }

    /// <summary>Lets time pass. Returns the number of particles after each tenth of a second.</summary>
    List<int> CountsDuring(float seconds)
    {
        var counts = new List<int>();
        for (int frame = 1; frame <= seconds * 60; frame++)
        {
            GameLoop.Update(1 / 60f);
            if (frame % 6 == 0) counts.Add(particles.Count);
        }
        return counts;
    }

    [Fact]
    public void A_burst_comes_at_once_and_runs_out()
    {
        particles.Burst = 40;
        var finished = particles.Play();
        // No particle dies before 0.5 seconds, so all 40 must remain. After 1.1 seconds in total
        // none can be left.
        Assert.Equal([40, 40, 40, 40], CountsDuring(0.4f));
        Assert.False(particles.IsFinished);
        CountsDuring(0.7f);
        Assert.True(particles.IsFinished && finished.IsResolved);
    }

    [Fact]
    public void A_steady_stream_ends_softly()
    {
        particles.Rate = 30;
        particles.Duration = 0;
        var finished = particles.Play();
        // At 30 per second, three particles come in each tenth. The first are too young to die
        // here.
        Assert.Equal([3, 6, 9, 12], CountsDuring(0.4f));
        particles.Stop();
        Assert.Equal(12, CountsDuring(0.1f)[0]);
        Assert.False(finished.IsSettled);
        // The last particle came at 0.4 seconds and lives at most until 1.4, which is before this
        // wait ends at 1.5.
        CountsDuring(1);
        Assert.True(finished.IsResolved);
    }

    [Fact]
    public void The_seed_decides_alone()
    {
        particles.Rate = 200;
        particles.Duration = 1;
        List<int> Course(int seed)
        {
            particles.Seed = seed;
            particles.Play();
            // One second of emission and one of the longest life fit into 2.2 seconds, so no
            // particle of one course is counted in the next.
            return CountsDuring(2.2f);
        }
        var first = Course(1);
        Assert.NotEqual(first, Course(2));
        Assert.Equal(first, Course(1));
    }

    [Fact]
    public void Nobody_waits_for_hidden_particles()
    {
        particles.Rate = 10;
        var finished = particles.Play();
        particles.Object.Active = false;
        // No frame runs here: hiding the object resolves the running promise, and Play on a hidden
        // object returns a resolved one.
        Assert.True(finished.IsResolved && particles.Play().IsResolved && particles.IsFinished);
    }
}
