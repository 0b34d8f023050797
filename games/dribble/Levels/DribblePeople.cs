/*
 * Makes the defenders and the goalkeeper. Add and AddKeeper both let Body build the figure, with
 * its colliders, ragdoll, thought bubble and animator, and then set the DefenderBehaviour on it
 * with the numbers of the pitch. Life builds the animator's states, and events within its clips
 * call back into DefenderBehaviour at fixed times. Renaming a state, flag or trigger here
 * therefore also concerns the code that uses it by name.
 */
using PitchDribble;

namespace Content.DribbleGame;

/// <summary>Pirates, each with a hat of his own, and their captain in the goal.</summary>
internal static class DribblePeople
{
    public const float WaterLevel = -1.7f;

    private const float Size = DribbleLevels.Size, SlideTime = 0.62f;

    private static readonly string[] Pirates = ["corsair", "sailor", "red corsair", "blue corsair"];

    private static readonly string[] Thoughts = ["warning", "rage", "bolt"];

    public static void Add(Place enemies, Man man, int number, bool hasWater)
    {
        // The remainder lets any number choose a hat: 5 % 4 = 1 is the sailor.
        var made = Body(enemies, Pirates[number % Pirates.Length], "idle", man.X, man.Z, hasWater);
        if (man.Hearts > 0)
        {
            var hearts = made.Group("HP").At(0, 4.7f, 0).With<FaceCamera>();
            // Centres the row over his head: two hearts are at -0.45 and 0.45, three at -0.9, 0
            // and 0.9. The 2f matters, since whole numbers would put two hearts off centre.
            for (var i = 0; i < man.Hearts; i++)
                hearts.Flat("skin/icon/heart", 30).At((i - (man.Hearts - 1) / 2f) * 0.9f, 0, 0).Sized(1.5f)
                .With<SpriteRenderer>(heart => heart.Color = Color.Rgb(0xF0486A));
        }

        made.With<DefenderBehaviour>(defender =>
        {
            defender.mRushConfig = new() { moveSpeed = man.Speed, warningDis = man.Sees, tackleDis = man.Slides, tackleForce = man.Force };
            // He starts at his own place, so the other end comes first in the list. Without To no
            // wander config is set here.
            if (man.To is { } to) defender.mWanderConfig = new() { moveSpeed = 3, posArr = [new(to.X, 0, to.Y), new(man.X, 0, man.Z)] };
        });
    }

    public static void AddKeeper(Place enemies, Keeper keeper, float z, bool hasWater) => Body(enemies, "captain gloam", "keep goal", 0, z, hasWater)
        .With<DefenderBehaviour>(defender =>
    {
        defender.mIsGoalKeeper = true;
        defender.mGoalKeepConfig = new() { isNeedMove = true, isNeedWait = keeper.Pauses, waitTime = 1, moveSpeed = keeper.Speed };
        defender.mRushConfig = new() { moveSpeed = 7, warningDis = 6, tackleDis = 4, tackleForce = 13 };
    });

    private static Place Body(Place enemies, string toy, string rest, float x, float z, bool hasWater)
    {
        var man = enemies.Group(toy).At(x, 0, z).Turned(180);
        man.With<CapsuleCollider>(body =>
        {
            body.Radius = 0.8f;
            body.Height = 3.4f;
            // Half of 3.4 is 1.7, so the capsule ends 0.02 above the ground and does not scrape
            // along it.
            body.Offset = new(0, 1.72f, 0);
            body.Surface = new(0.15f, 0.1f);
        });
        man.With<Body3D>(body =>
        {
            body.Mass = 10;
            body.Frozen = Axes.Turn;
            body.GravityShare = 0;
            // A kinematic body is not moved by forces or blows, so the ball bounces off him while
            // he is on his feet. Only the figure below, with its small mass, can be shoved.
            body.Kind = BodyKind.Kinematic;
        });
        man.With<WalkAgent>(agent => (agent.Radius, agent.Reach) = (0.8f, 0.5f)).With<BlobShadow>(spot => spot.Radius = 1.1f);
        var body = man.Put($"close/{toy}").Sized(Size).Feels(Engine.Mood.Grim);
        // Light enough for a ball to shove them aside.
        var figure = body.Part<Figure>(figure => (figure.Mass, figure.Rises) = (2, false));
        var bubble = man.Group("Emote").At(0, 4.9f, 0).With<FaceCamera>();
        var back = bubble.Flat("skin/badge/enemy", 30).Sized(1.6f);
        // Slightly in front of its badge, or the two flat pictures would fight for the same depth.
        var sign = bubble.Flat("skin/icon/warning", 31).At(0, 0.03f, -0.02f).Sized(1.8f);
        bubble.With<EmoteBehaviour>(emote =>
        {
            emote.mBgRenderer = back.Object.Get<SpriteRenderer>()!;
            emote.mEmoteRenderer = sign.Object.Get<SpriteRenderer>()!;
            emote.mEmoteArr = [.. Thoughts.Select(icon => man.SpriteOf($"skin/icon/{icon}"))];
        });
        // Each man gets a controller of his own, for Life builds a new one at every call.
        return man.With<Animator>(animator => animator.Controller = Life(man, rest))
            .With<RagdollBehaviour>(ragdoll => (ragdoll.mFigure, ragdoll.WaterLevel) = (figure, hasWater ? WaterLevel : -6));
    }

    private static AnimatorController Life(Place art, string rest)
    {
        var life = new AnimatorController { Name = "Defender" };
        foreach (var flag in new[] { "IsGoalKeeperMove", "IsGoalKeeper", "IsRush", "IsWalk" }) life.Parameters.Add(new(flag, ParameterKind.Bool));
        foreach (var number in new[] { "MoveLR", "MoveFB" }) life.Parameters.Add(new(number, ParameterKind.Number));
        foreach (var trigger in new[] { "TriggerTackle", "TriggerPounceL", "TriggerPounceR" }) life.Parameters.Add(new(trigger, ParameterKind.Trigger));
        // Events are added to a copy, because the clip itself may be shared, and others would then
        // call methods they do not have.
        var run = (Clip)art.MotionOf("run").Copy();
        // One event for each foot, at a fifth and at seven tenths of the clip, so the steps still
        // fit when its length changes.
        foreach (var share in new[] { 0.2f, 0.7f }) run.AddEvent(run.Length * share, nameof(DefenderBehaviour.OnStepDown));
        var slide = (Clip)art.MotionOf("slide").Copy();
        life.States.Add(new("Idle", art.MotionOf(rest), new("Run", new Condition("IsRush")), new("Walk", new Condition("IsWalk"))));
        life.States.Add(new("Walk", art.MotionOf("walk"), new("Run", new Condition("IsRush")), new("Idle", new Condition("IsWalk", Test.IsFalse))));
        life.States.Add(new("Run", run, new AnimatorTransition("Idle", new Condition("IsRush", Test.IsFalse))));
        // No transition leads out of this state. The event at 0.62 s hands him over to the ragdoll
        // instead.
        life.States.Add(new("Tackle", slide.AddEvent(SlideTime, nameof(DefenderBehaviour.OnTriggerRagdollMode))));
        // No transition here leads to this state or the two below it, so code has to start them by
        // name. Only this one returns to Idle by itself.
        life.States.Add(new("StandUp", art.MotionOf("get up"), AnimatorTransition.AtEnd("Idle")));
        life.States.Add(new("Sulk", art.MotionOf("sad")));
        life.States.Add(new("Swim", art.MotionOf("swim")));
        // A tackle may begin in any state, so this transition belongs to none of them.
        life.FromAnywhere.Add(new("Tackle", new Condition("TriggerTackle")) { Seconds = 0.06f });
        return life;
    }
}
