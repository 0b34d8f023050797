/*
 * Checks how many particles an emitter throws, where they go, what they hit, and how an effect
 * ends. Each test describes its emitter through Add, which puts a copy into the world of a fresh
 * Stage, lets some seconds or frames pass, and reads Count, Bounds, IsPlaying or IsDestroyed.
 * Counts allow for one particle more or less where the edge of a frame may decide.
 */
namespace Tests.Particles;

public class EmitterTests
{
    /// <summary>
    /// Sets the values on a template outside the world and returns the emitter of the copy, so they
    /// are all in place when the copy starts. Rate and speed begin at 0: only what a test asks for
    /// is thrown, and it stays where it was thrown unless something moves it.
    /// </summary>
    private static Emitter Add(Stage stage, Action<Emitter> describe)
    {
        var template = new SceneObject("Effect");
        var emitter = template.Add<Emitter>();
        emitter.Rate = 0;
        emitter.Speed = 0;
        describe(emitter);
        return stage.World.Instantiate(emitter);
    }

    /// <summary>
    /// Rate times time, but no longer than the duration unless it loops: 30 a second gives 15 in
    /// half a second, 30 in two seconds with a duration of 1, and 75 in 2.5 seconds when looping. A
    /// burst comes at the start of each round, so at 0, 1 and 2 seconds, 3 * 4 = 12. A duration of
    /// 0 still gives its burst. The last two rows run into the limit of 100.
    /// </summary>
    [Theory]
    [InlineData(1, false, 30, 0, 0.5, 15)]
    [InlineData(1, false, 30, 0, 2, 30)]
    [InlineData(1, true, 30, 0, 2.5, 75)]
    [InlineData(1, true, 0, 4, 2.5, 12)]
    [InlineData(0, false, 0, 4, 1, 4)]
    [InlineData(1, false, 600, 0, 1, 100)]
    [InlineData(1, false, 2e9f, int.MaxValue, 1, 100)]
    public void SoManyComeInTime(float duration, bool loops, float rate, int burst, float seconds, int count)
    {
        using var stage = new Stage();
        var emitter = Add(stage, emitter =>
        {
            emitter.Duration = duration;
            emitter.Loops = loops;
            emitter.Rate = rate;
            // Longer than the test runs, so that Count is the number thrown.
            emitter.Lifetime = 100;
            emitter.Most = 100;
            if (burst > 0) emitter.Bursts.Add(new(0, burst));
        });
        stage.Seconds(seconds);
        Assert.InRange(emitter.Count, count - 1, count);
    }

    [Fact]
    public void ADamagedOneStopsNoOther()
    {
        using var stage = new Stage();
        using var log = new LogProbe("NullReference");
        var damaged = Add(stage, emitter =>
        {
            emitter.Rate = 100;
            // Makes this emitter fail while it runs. It must then be destroyed and logged once,
            // not once for each frame, while the other reaches its 10 * 0.9 = 9 particles.
            emitter.Color = null!;
            emitter.End = EmitterEnd.Destroy;
        });
        var whole = Add(stage, emitter => emitter.Rate = 10);
        stage.Seconds(0.9f);
        Assert.InRange(whole.Count, 8, 9);
        Assert.True(damaged.IsDestroyed);
        Assert.Single(log.Entries);
    }

    [Fact]
    public void AMovingObjectLeavesParticlesEvenlyBehind()
    {
        using var stage = new Stage();
        var emitter = Add(stage, emitter =>
        {
            emitter.RatePerUnit = 2;
            emitter.Lifetime = 100;
            emitter.Loops = true;
        });
        stage.Seconds(1);
        // Rate is 0 and the object has not moved, so a rate per unit gives nothing yet.
        Assert.Equal(0, emitter.Count);
        for (var i = 0; i < 30; i++)
        {
            emitter.Transform.Position += new Vector3(1, 0, 0);
            stage.Frames();
        }

        // 30 frames of one unit at 2 per unit make 60 particles. They lie half a unit apart, so
        // their 59 gaps span 29.5 units.
        Assert.InRange(emitter.Count, 59, 60);
        Assert.Equal(29.5f, emitter.Bounds.Size.X, 0.6f);
    }

    /// <summary>
    /// Notes the name of the other side of each hit, and a fixed word for being inside a trigger.
    /// </summary>
    private sealed class Ear : Component, IParticleHooks
    {
        public readonly List<string> Heard = [];

        void IParticleHooks.OnParticleHit(SceneObject other) => Heard.Add(other.Name);

        void IParticleHooks.OnParticleInTrigger() => Heard.Add("trigger");
    }

    [Theory, InlineData(false), InlineData(true)]
    public void ParticlesBounceOffWhatTheyHitAndBothSidesHearOfIt(bool flat)
    {
        using var stage = new Stage();
        var floor = Tests.Physics.Toy.Floor(stage.World, flat).Object.Add<Ear>();
        var emitter = Add(stage, emitter =>
        {
            emitter.Hits = flat ? ParticleHits.Flat : ParticleHits.Deep;
            emitter.Lifetime = 9;
            emitter.Pull = new(0, -10, 0);
            emitter.Bursts.Add(new(0, 1));
        });
        emitter.Transform.Position = new(0, 2, 0);
        // Begins the effect again, so that the burst comes from the new height and not from the
        // origin.
        emitter.Restart();
        var own = emitter.Object.Add<Ear>();
        // A fall of 2 units at 10 takes about 0.63 seconds, so by now the particle has hit the
        // floor and is on its way after the bounce.
        stage.Seconds(1.1f);
        Assert.Equal(["Block"], own.Heard.Distinct());
        Assert.Equal(["Effect(Clone)"], floor.Heard.Distinct());
        Assert.InRange(emitter.Bounds.Center.Y, 0, 1);

        own.Heard.Clear();
        // Without a bounce the hit ends the particle, so Count is 0 although its lifetime of 9 is
        // far from over. On its way down it first passes through the trigger block.
        emitter.Bounce = 0;
        Tests.Physics.Toy.Block(stage.World, flat, new(0, 1, 0), Vector3.One, true);
        emitter.Restart();
        stage.Seconds(1);
        Assert.Equal(["trigger", "Block"], own.Heard.Distinct());
        Assert.Equal(0, emitter.Count);
    }

    [Fact]
    public void LocalParticlesMoveWithTheirObjectAndOthersStay()
    {
        using var stage = new Stage();
        var both = new[] { false, true }.Select(isLocal => Add(stage, emitter =>
        {
            emitter.IsLocal = isLocal;
            emitter.Lifetime = 100;
            emitter.Bursts.Add(new(0, 1));
        })).ToArray();
        // The particles must be out before the objects move, or both would start at the new place.
        stage.Frames(2);
        foreach (var emitter in both) emitter.Transform.Position = new(5, 0, 0);
        stage.Frames(2);
        Assert.Equal([0f, 5f], both.Select(emitter => emitter.Bounds.Center.X));
    }

    [Fact]
    public void AnEffectGrowsWithItsObject()
    {
        using var stage = new Stage();
        var emitter = Add(stage, emitter =>
        {
            emitter.Speed = 1;
            emitter.Angle = 0;
            emitter.Size = 0.5f;
            emitter.Lifetime = 100;
            emitter.Bursts.Add(new(0, 1));
            emitter.Transform.LocalScale = new(10);
        });
        stage.Seconds(1);
        // The scale of 10 applies to the way and to the size: 1 * 1 second * 10 = 10 up, and 0.5 *
        // 10 = 5 wide.
        Assert.Equal(10, emitter.Bounds.Center.Y, 0.2f);
        Assert.Equal(5, emitter.Bounds.Size.X, 0.01f);
    }

    [Fact]
    public void ItTellsOnceWhenTheLastParticleIsGone()
    {
        using var stage = new Stage();
        var ends = 0;
        var emitter = Add(stage, emitter =>
        {
            emitter.Duration = 0.5f;
            emitter.Lifetime = 1;
            emitter.Bursts.Add(new(0.4f, 3));
        });
        emitter.Ended += _ => ends++;
        stage.Seconds(1.3f);
        // The duration is over at 0.5, but the burst of 0.4 lives until 1.4, and the effect plays
        // as long as that.
        Assert.True(emitter.IsPlaying);
        stage.Seconds(1);
        Assert.False(emitter.IsPlaying);
        Assert.Equal(1, ends);
        emitter.Play();
        stage.Seconds(2);
        // Playing again runs through a whole new round, which ends once more.
        Assert.Equal(2, ends);
    }

    [Fact]
    public void AnEffectGoesAlsoWhenAScriptFailsAtItsEnd()
    {
        using var stage = new Stage();
        var emitter = Add(stage, emitter => (emitter.Duration, emitter.End) = (0.1f, EmitterEnd.Destroy));
        // The exception comes up while the effect is ending, and the object must be destroyed all
        // the same.
        emitter.Ended += _ => throw new InvalidOperationException("A script fails.");
        stage.Seconds(0.2f);
        Assert.True(emitter.IsDestroyed);
    }

    [Fact]
    public void WhoeverStepsTheWorldWhenAnEffectEndsHearsOfEachOnce()
    {
        using var stage = new Stage();
        var heard = new List<string>();
        foreach (var name in new[] { "first", "last" })
        {
            Add(stage, emitter => emitter.Duration = 0.1f).Ended += _ =>
            {
                heard.Add(name);
                // Steps the world from inside the end of the first effect, when the last one is
                // due too. The nested step and the outer one must not both report the same end.
                // The check for 1 keeps it to a single nested step.
                if (heard.Count == 1) stage.World.Step(0.01f);
            };
        }

        stage.Seconds(0.2f);
        Assert.Equal(["first", "last"], heard);
    }

    [Fact]
    public void AnEffectThatEndsItselfWaitsForItsParts()
    {
        using var stage = new Stage();
        var whole = Add(stage, emitter =>
        {
            emitter.Duration = 0.1f;
            emitter.End = EmitterEnd.Destroy;
            var part = new SceneObject("Part").Add<Emitter>();
            part.Duration = 0.1f;
            part.Lifetime = 1;
            part.End = EmitterEnd.Destroy;
            part.Bursts.Add(new(0, 1));
            // Hung below the template, so the part is copied along with the whole.
            part.Transform.SetParent(emitter.Transform, false);
        }).Object;
        // The whole is through after 0.1 seconds, but the particle of its part lives for 1 second.
        // Destroying the whole at its own end would cut that short.
        stage.Seconds(0.8f);
        Assert.False(whole.IsDestroyed);
        stage.Seconds(0.5f);
        Assert.True(whole.IsDestroyed);
    }

    [Fact]
    public void StoppedOnesDieOutPausedOnesWait()
    {
        using var stage = new Stage();
        var emitter = Add(stage, emitter =>
        {
            emitter.Rate = 60;
            emitter.Loops = true;
            emitter.Lifetime = 0.5f;
        });
        stage.Seconds(1);
        emitter.Pause();
        var count = emitter.Count;
        stage.Seconds(1);
        Assert.Equal(count, emitter.Count);
        // Play lifts the pause so that the particles age again, and Stop then only keeps new ones
        // from coming. They live for half a second, so some are left after 0.25 and none after
        // 0.75.
        emitter.Play();
        emitter.Stop();
        stage.Seconds(0.25f);
        Assert.InRange(emitter.Count, 1, count - 1);
        stage.Seconds(0.5f);
        Assert.False(emitter.IsPlaying);
    }

    [Fact]
    public void SimulatingShowsALaterMoment()
    {
        using var stage = new Stage();
        var emitter = Add(stage, emitter =>
        {
            emitter.Rate = 10;
            emitter.Lifetime = 100;
            emitter.PlaysWhenEnabled = false;
        });
        emitter.Simulate(0.55f);
        // 0.55 seconds at 10 a second give 5 particles. Going on by 0.2 reaches 0.75 and gives 7,
        // and a simulation of 0 starts over and leaves none.
        Assert.Equal(5, emitter.Count);
        Assert.False(emitter.IsPlaying);
        emitter.Simulate(0.2f, restart: false);
        Assert.Equal(7, emitter.Count);
        emitter.Simulate(0);
        Assert.Equal(0, emitter.Count);
    }

    [Fact]
    public void NothingIsAllocatedWhileParticlesComeAndGo()
    {
        using var stage = new Stage();
        stage.World.Create<Camera>("Camera");
        var painter = new Painter();
        Add(stage, emitter =>
        {
            emitter.Rate = 600;
            emitter.Loops = true;
            emitter.Lifetime = (0.2f, 0.5f);
            emitter.Speed = 2;
        });
        // Lets the number of particles settle and buffers grow first, so that only the steady
        // state is measured.
        stage.Frames(120);
        Allocation.None(() =>
        {
            stage.World.Step(Stage.UsualFrame);
            stage.World.Drawing.List(stage.World.MainCamera!, painter);
        });
    }

    [Fact]
    public void ATrailReachesToWhereTheParticleWas()
    {
        using var stage = new Stage();
        stage.World.Create<Camera>("Camera").Transform.Position = new(0, 0, -30);
        Add(stage, emitter =>
        {
            emitter.Angle = 0;
            emitter.Speed = 6;
            emitter.Lifetime = 100;
            emitter.TrailSeconds = 0.5f;
            emitter.Bursts.Add(new(0, 1));
        });
        stage.Seconds(1);
        var painter = new Painter();
        stage.World.Drawing.List(stage.World.MainCamera!, painter);
        // After a second the particle is 6 units up, and a trail of half a second reaches 3 units
        // back. The range leaves room for the width of the trail and for whole frames.
        Assert.InRange(painter.Vertices.ToArray().Min(corner => corner.Position.Y), 2.5f, 3.6f);
    }
}
