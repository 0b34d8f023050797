/*
 * Checks the state machine of the Animator: changes by parameters and triggers, fades, blends,
 * replaced clips, and what survives when its object is switched off and on. The constructor builds
 * a toy with one child, arm, and a controller whose states hold the arm at different heights. The
 * Y of the arm therefore tells which state is posed, or how far a fade or blend has come. Tests
 * set parameters or ask for a state, let the stage run, then read the state names and that height.
 */
namespace Tests.Motion;

public sealed class AnimatorTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly SceneObject toy;
    private readonly Transform arm;
    private readonly Animator animator;
    private readonly List<string> entered = [];

    public AnimatorTests()
    {
        toy = stage.World.Create("Toy");
        arm = stage.World.Create("arm", toy.Transform).Transform;
        animator = toy.Add<Animator>();
        // Subscribed before the controller is set, so the entry into idle is recorded too and a
        // test has to skip it.
        animator.StateEntered += entered.Add;
        animator.Controller = new()
        {
            Parameters = [new("speed", ParameterKind.Number), new("cheer", ParameterKind.Trigger), new("pace", ParameterKind.Number, 1)],
            States =
            [
                new("idle", Raise("idle", 0), new AnimatorTransition("move", new Condition("speed", Test.Above, 0.1f)) { Seconds = 0 }),
                new("move", null, new AnimatorTransition("idle", new Condition("speed", Test.Below, 0.1f)))
                {
                    // Speed picks the mix: 1 is all walk at height 1, 3 is all run at height 3,
                    // and 2 is half of both at height 2.
                    Blend = [new(Raise("walk", 1), 1), new(Raise("run", 3), 3)], BlendX = "speed",
                },
                new("cheer", new Clip("cheer", 0.5f).Add("arm", "Position", null, Curve.Constant(10)).AddEvent(0.5f, "Heard"),
                    AnimatorTransition.AtEnd("idle")) { SpeedBy = "pace" },
            ],
            FromAnywhere = [new("cheer", new Condition("cheer")) { Seconds = 0.2f }],
        };
    }

    public void Dispose() => stage.Dispose();

    public sealed class Ear : Component
    {
        public int Count;
        public void Heard() => Count++;
    }

    private static Clip Raise(string name, float height) => new Clip(name, 1, true).Add("arm", "Position", null, Curve.Constant(height));

    [Fact]
    public void FollowsItsParameters()
    {
        Assert.Equal("idle", animator.StateName);
        animator.Set("speed", 2);
        stage.Frames(2);
        Assert.Equal("move", animator.StateName);
        Assert.Equal(2, arm.LocalPosition.Y);
        // Beyond the last blend point the mix stays at run, so the height is 3 and not 9.
        animator.Set("speed", 9);
        stage.Frames();
        Assert.Equal(3, arm.LocalPosition.Y);
    }

    /// <summary>
    /// The controller is already in use, and empty, when its lists are filled. Set must find speed
    /// even so.
    /// </summary>
    [Fact]
    public void AControllerThatIsFilledLaterKnowsItsParameters()
    {
        var (states, parameters) = (animator.Controller!.States, animator.Controller.Parameters);
        animator.Controller = new();
        animator.Controller.Parameters.AddRange(parameters);
        animator.Controller.States.AddRange(states);
        animator.Set("speed", 2);
        stage.Frames(2);
        Assert.Equal("move", animator.StateName);
    }

    [Fact]
    public void ATriggerIsUsedOnceAndAnEndedStateGoesOn()
    {
        var ear = toy.Add<Ear>();
        animator.Trigger("cheer");
        stage.Frames();
        Assert.Equal(("idle", "cheer"), (animator.StateName, animator.NextStateName));
        // Half of the fade of 0.2 seconds has passed, so the arm is about halfway between 0 and
        // 10.
        stage.Seconds(0.1f);
        Assert.InRange(arm.LocalPosition.Y, 4, 6);
        stage.Seconds(0.15f);
        Assert.Equal(("cheer", ""), (animator.StateName, animator.NextStateName));
        stage.Seconds(0.6f);
        Assert.Equal("idle", animator.StateName);
        // cheer appears once: the trigger is used up by the change, or the transition from
        // anywhere would start it again.
        Assert.Equal(["cheer", "idle"], entered.Skip(1));
        Assert.Equal(1, ear.Count);
    }

    [Fact]
    public void ChangesAtOnceWhenAskedAndPosesWithoutTime()
    {
        animator.Play("cheer", 0.5f);
        // A step of no time still poses the arm, and leaves the progress at the 0.5 that Play was
        // given.
        animator.Step(0);
        Assert.Equal(10, arm.LocalPosition.Y);
        Assert.Equal(0.5f, animator.Progress);
        // An id is made from the layer and state name together, while Play also takes the bare
        // state name.
        animator.Play(Animator.IdOf("Base Layer.cheer"));
        Assert.Equal(0, animator.Progress);
        Assert.Equal(Animator.IdOf("Base Layer.cheer"), animator.StateId);
    }

    [Fact]
    public void AFadeInAFadeDoesNotJump()
    {
        animator.Play("cheer");
        animator.Step(0);
        animator.CrossFade("idle", 0.4f);
        stage.Seconds(0.1f);
        var before = arm.LocalPosition.Y;
        Assert.InRange(before, 3, 7);
        // The second fade starts while the first is under way. It must begin at the mixed height,
        // not at the 0 of idle or the 10 of cheer.
        animator.CrossFade("cheer", 1);
        stage.Frames();
        Assert.Equal(before, arm.LocalPosition.Y, 0.5f);
    }

    [Fact]
    public void ReplacedClipsAndSpeedsAreItsOwn()
    {
        animator.Replace("cheer", Raise("bow", -5));
        animator.Play("cheer");
        // At speed 0 the replacement is posed but does not advance.
        animator.Speed = 0;
        stage.Seconds(1);
        Assert.Equal((-5, 0), (arm.LocalPosition.Y, animator.Progress));
        animator.Speed = 1;
        animator.Set("pace", 0.5f);
        stage.Seconds(1);
        // The replacing clip lasts 1 second, so one second at pace 0.5 is half of it. The replaced
        // clip of 0.5 seconds would be at its end.
        Assert.Equal(0.5f, animator.Progress, 0.05f);
    }

    [Fact]
    public void BeginsAgainWhenItsObjectComesBack()
    {
        animator.Set("speed", 3);
        stage.Frames(2);
        toy.SetActive(false);
        // Switching off leaves the pose as it was. Switching on goes back to the first state and
        // to the initial parameters.
        Assert.Equal(3, arm.LocalPosition.Y);
        toy.SetActive(true);
        Assert.Equal(("idle", 0), (animator.StateName, animator.Get("speed")));
    }

    [Fact]
    public void HearsWhoComesBackAMomentEarlier()
    {
        var parent = stage.World.Create("Page");
        // Told is set after Add has returned, so an enable during Add finds nobody to tell.
        parent.Add<Crier>().Told = animator;
        toy.Transform.SetParent(parent.Transform);
        // The parent is enabled before the toy below it, so the trigger arrives just before the
        // animator starts anew and must outlast that. The second round shows that it works again
        // after a change has begun.
        for (var time = 0; time < 2; time++)
        {
            parent.SetActive(false);
            parent.SetActive(true);
            stage.Frames();
            Assert.Equal("cheer", animator.NextStateName);
        }
    }

    [Fact]
    public void HearsWhatItIsToldBeforeItIsSeen()
    {
        var page = stage.World.Create("Page");
        page.SetActive(false);
        // The copy is made below an inactive page, so it gets its trigger before it has ever been
        // enabled.
        var twin = stage.World.Instantiate(animator, page.Transform);
        twin.Trigger("cheer");
        page.SetActive(true);
        stage.Frames();
        Assert.Equal("cheer", twin.NextStateName);
    }

    private sealed class Crier : Component
    {
        public Animator? Told;

        protected override void OnEnable()
        {
            if (Told != null) Told.Trigger("cheer");
        }
    }

    [Fact]
    public void UnknownNamesChangeNothing()
    {
        animator.Play("fly");
        animator.Set("wings", 2);
        stage.Frames();
        Assert.Equal("idle", animator.StateName);
    }

    [Fact]
    public void AFrameAllocatesNothing()
    {
        var track = new AnimationTrack();
        track.Add(new AnimationAsset(Raise("wave", 2)), 0, 100);
        var player = stage.World.Create<TimelinePlayer>("Player");
        player.Timeline = new() { Tracks = [track] };
        player.Bind(track, stage.World.Create("arm"));
        player.Play();
        toy.Transform.SpinBy(new(0, 360, 0), 2).Loop();
        toy.Transform.MoveXTo(4, 1).PingPong();
        animator.Set("speed", 2);
        // The first steps start the player, the tweens and the change to move, which may allocate.
        // Only the step after them is measured.
        stage.World.Step(0.01f);
        stage.World.Step(0.01f);

        Allocation.None(() => stage.World.Step(0.01f));
    }
}
