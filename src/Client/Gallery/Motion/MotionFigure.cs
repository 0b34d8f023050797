/*
 * Sets up the room where a captain toy goes round a closed path and takes four orders: stand,
 * walk, run and cheer. Build gives him a path follower, an animator and an Orders component, and
 * wires the buttons to Orders.Follow. Orders turns an order into a wanted speed, and OnUpdate
 * moves the follower's speed towards it and passes the result to the animator. The cheer does not
 * depend on speed but is fired as a trigger.
 */
using Kit;

namespace Client.Gallery;

/// <summary>A soldier on his round. What he does follows from three parameters.</summary>
internal static class MotionFigure
{
    public static void Build(World world, Widgets widgets, Transform canvas)
    {
        MotionPage.Field(world);
        var soldier = world.Instantiate(world.Assets.Get<SceneObject>("toys/captain"));
        soldier.Transform.LocalScale = new(1.3f);
        soldier.Add<BlobShadow>();
        soldier.Add<Animator>().Controller = Drill(world.Assets);
        var round = soldier.Add<SplineFollower>();
        round.Path = new([new(-2.3f, 0, 0.4f), new(0, 0, -3), new(2.3f, 0, 0.4f), new(0, 0, 3.4f)], SplineKind.Smooth, true);
        round.IsLoop = true;
        var orders = soldier.Add<Orders>();
        string[] words = ["Stand", "Walk", "Run", "Cheer"];
        for (var i = 0; i < words.Length; i++)
        {
            // A for loop shares one i among its lambdas, so without this copy each button would
            // send 4, past the end of Speeds.
            var order = i;
            var button = widgets.Button(canvas, words[i], i == 3 ? Tone.Marigold : Tone.Player, new(159, 72));
            button.Rectangle.At(24 + i * 171, 1092, 159, 72);
            button.Clicked.Add(() => orders.Follow(order));
        }
    }

    private static AnimatorController Drill(AssetStore assets)
    {
        Clip Motion(string name) => assets.Get<Clip>($"motions/{name}");
        return new()
        {
            Name = "drill",
            Parameters = [new("speed", ParameterKind.Number), new("cheer", ParameterKind.Trigger)],
            States =
            [
                new("stand", Motion("idle"), new AnimatorTransition("move", new Condition("speed", Test.Above, 0.1f))),
                new("move", null, new AnimatorTransition("stand", new Condition("speed", Test.Below, 0.1f)))
                {
                    // The blend points equal the walk and run entries in Speeds, so a steady 1.6
                    // or 4.4 lands on one clip alone, while 3.0 lies halfway between them.
                    Blend = [new(Motion("walk"), 1.6f), new(Motion("run"), 4.4f)], BlendX = "speed",
                },
                new("cheer", Motion("cheer"), new AnimatorTransition("stand") { After = 4, Seconds = 0.25f }),
            ],
            FromAnywhere = [new("cheer", new Condition("cheer")) { Seconds = 0.2f }],
        };
    }

    /// <summary>Carries out what was touched last; without a touch it goes through everything by itself.</summary>
    private sealed class Orders : Component
    {
        private static readonly float[] Speeds = [0, 1.6f, 4.4f, 0];
        private Animator animator = null!;
        private SplineFollower round = null!;
        private float wanted;

        public void Follow(int order)
        {
            CancelCalls();
            Carry(order);
        }

        protected override void OnStart()
        {
            animator = Get<Animator>()!;
            round = Get<SplineFollower>()!;
            round.Speed = 0;
            round.Fraction = 0.1f;
            int[] show = [1, 2, 3, 0];
            for (var i = 0; i < show.Length; i++)
            {
                var order = show[i];
                // Walk, run, cheer and stand come at 0.3, 3.8, 7.3 and 10.8 seconds. Four steps of
                // 3.5 make up the repeat of 14, so the rounds join evenly until Follow cancels
                // them.
                CallLater(() => Carry(order), 0.3f + i * 3.5f, 14);
            }
        }

        protected override void OnUpdate()
        {
            // The speed changes by at most 7 a second, so going from rest to a run takes 4.4 / 7,
            // about 0.63 seconds.
            round.Speed = Maths.Approach(round.Speed, wanted, 7 * Clock.Delta);
            animator.Set("speed", round.Speed);
        }

        private void Carry(int order)
        {
            wanted = Speeds[order];
            // He looks where he goes, and at us when he stands.
            Transform.KillTweens();
            // The follower must not steer while a tween turns him. Turns comes back when the turn
            // towards the path is done, and stays off for orders 0 and 3, whose speed is 0.
            round.Turns = false;
            if (wanted == 0) Transform.TurnTo(new Vector3(0, 180, 0), 0.4f).Delay(0.2f);
            else Transform.TurnTo(Rotation.Towards(round.Path.DirectionAt(round.Fraction)), 0.2f).OnDone(() => round.Turns = true);
            if (order == 3) animator.Trigger("cheer");
            else if (animator.StateName == "cheer") animator.CrossFade("stand", 0.3f);
        }
    }
}
