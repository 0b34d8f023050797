using PitchDribble;

namespace Client.Games;

/// <summary>Sees where ball and men are, thinks ahead how some ways to the goal would end, and takes the best.</summary>
internal sealed class Dribbler
{
    /// <summary>Ways that it weighs at once.</summary>
    private const int Thoughts = 300;

    /// <summary>Seconds that it thinks ahead, and those of each step on the way.</summary>
    private const float Ahead = 4, Step = 0.05f;

    /// <summary>Speeds of a flicked ball, along the ground and up, and seconds until a finger has done it.</summary>
    private const float Kick = 16.5f, Rise = 12, FlickTime = 0.22f;

    /// <summary>What is left of its speed when it comes down, along the ground and up.</summary>
    private const float Landing = 0.77f, Hop = 0.3f;

    /// <summary>Seconds by which it comes down earlier or later.</summary>
    private const float Doubt = 0.15f;

    /// <summary>A slide takes so long, and gets a ball that is so near and not higher.</summary>
    private const float SlideTime = 0.62f, Near = 2.5f, Tall = 3.6f;

    private const float There = 1.8f, Falls = 200;

    /// <summary>Who is on his way early is better off: else any detour is as good as none while something ahead holds him up anyway.</summary>
    private const float Haste = 0.005f;

    private const float InGoal = 4;

    private readonly LevelBehaviour level = WorldManager.Instance!.Level;
    private readonly Random ideas;
    private readonly List<Bounds> decks = [], things = [];
    private readonly List<Vector2> holes = [];
    private readonly List<Man> men = [];
    private readonly Vector2 goal;
    private int hopeless;
    private Plan best;

    /// <param name="ideas">They go on when it begins again: the same ones would end the same way.</param>
    public Dribbler(Random ideas)
    {
        this.ideas = ideas;
        goal = Flat(level.GoalTrans.Position) + new Vector2(0, InGoal);
        best = new(goal, goal, goal, false);
        decks.AddRange(level.Object.GetAllBelow<GroundBehaviour>().Select(ground => ground.Bounds));
        holes.AddRange(level.Object.GetAllBelow<HoleBehaviour>().Select(hole => Flat(hole.Transform.Position)));
        if (level.Transform.Find("Obstacles") is { } group) things.AddRange(group.Object.GetAllBelow<Collider3D>().Select(thing => thing.Bounds));
    }

    /// <summary>Whatever one does, the ball will fall.</summary>
    public bool IsLost => hopeless > 2;

    private BallBehaviour Ball => level.Ball;

    /// <returns>Where to roll, as a share of the greatest speed, and whether to flick the ball up that way.</returns>
    public (Vector2 Way, bool IsFlick) Decide()
    {
        var place = Flat(Ball.Transform.Position);
        var speed = Flat(Ball.Body.Velocity);
        if (Vector2.Distance(place, best.First) < There)
        {
            // Whoever has got there in another way than he thought does not flick.
            var isFlick = best.Flicks && Ball.IsOnGround && Imagine(best, place, speed) < 50;
            best = best.Next(goal);
            if (isFlick) return (FlickWay(best.First - place), true);
        }

        // What was thought best a moment ago may still be.
        var (old, worth) = (best, float.MaxValue);
        for (var i = 0; i < Thoughts; i++)
        {
            var plan = i == 0 ? old : Idea(i % 3 == 0 ? null : best, place);
            var cost = Imagine(plan, place, speed);
            if (cost < worth)
            {
                best = plan;
                worth = cost;
            }
        }

        hopeless = worth > Falls - Ahead ? hopeless + 1 : 0;
        return (Way(best.First - place, speed), false);
    }

    private static Vector2 Flat(Vector3 place) => new(place.X, place.Z);

    /// <summary>Where to push a ball that rolls already.</summary>
    private static Vector2 Way(Vector2 to, Vector2 speed)
    {
        var way = (Vector2.Normalize(to) * 20 - speed * 0.6f) / 12;
        return way.Length() > 1 ? Vector2.Normalize(way) : way;
    }

    /// <summary>Only what goes up the screen lifts the ball.</summary>
    private static Vector2 FlickWay(Vector2 to) => Vector2.Normalize(new(Math.Clamp(to.X / MathF.Max(to.Y, 1), -0.5f, 0.5f), 1));

    private Plan Idea(Plan? like, Vector2 place)
    {
        if (like is null)
        {
            var first = Beyond(place);
            return new(first, Beyond(first), goal, ideas.Next(4) == 0);
        }

        return ideas.Next(4) switch
        {
            0 => like with { First = Beyond(place) },
            1 => like with { Second = Beyond(like.First) },
            2 => like with { Third = ideas.Next(2) == 0 ? goal : Beyond(like.Second) },
            _ => like with { First = like.First + new Vector2(ideas.NextSingle() - 0.5f, ideas.NextSingle() - 0.5f) * 3 },
        };
    }

    private Vector2 Beyond(Vector2 place) => new(ideas.NextSingle() * 11 - 5.5f, place.Y - 4 + ideas.NextSingle() * 16);

    /// <returns>How badly it would end.</returns>
    private float Imagine(Plan plan, Vector2 place, Vector2 speed)
    {
        var start = Remaining(place);
        var cost = -start;
        var flick = float.MaxValue;
        var kick = Vector2.Zero;
        var (height, rise) = Ball.IsOnGround ? (0, 0) : (Ball.Transform.Position.Y - Ball.Radius, Ball.Body.Velocity.Y);
        men.Clear();
        foreach (var man in level.Defenders)
            if (!man.IsDead) men.Add(new(man));
        for (var time = 0f; time < Ahead; time += Step)
        {
            if (Vector2.Distance(place, plan.First) < There)
            {
                if (plan.Flicks && height <= 0)
                {
                    flick = time + FlickTime;
                    kick = FlickWay(plan.Second - place) * Kick;
                }

                plan = plan.Next(goal);
            }

            if (time >= flick)
            {
                speed += kick;
                rise = Rise;
                height = 0.01f;
                flick = float.MaxValue;
                cost += 20;
            }

            var flew = height > 0;
            Move(ref speed, ref height, ref rise, flick == float.MaxValue ? plan.First - place : kick);
            if (!IsBlocked(place, height))
            {
                if (IsBlocked(place + speed with { Y = 0 } * Step, height)) speed.X = 0;
                if (IsBlocked(place + speed * Step, height)) speed.Y = 0;
            }

            place += speed * Step;
            cost += Haste * (Remaining(place) - start);
            if (place.Y > goal.Y - 3 && MathF.Abs(place.X) < 3.8f && height < 4) return cost - 70 + time * 10;
            if (height == 0)
            {
                var danger = Danger(place);
                if (danger == Falls) return Falls - time;
                cost += danger;
                // No flick is quite as long as it was thought.
                if (flew && (Danger(place - speed * Doubt) == Falls || Danger(place + speed * Doubt) == Falls)) cost += 60;
            }

            foreach (var man in men)
                if (man.Meets(place, height, Step)) return 70 - time * 5;
        }

        return cost + Remaining(place);
    }

    /// <summary>How far it still is to the goal.</summary>
    private float Remaining(Vector2 place) => Vector2.Distance(place, new(Math.Clamp(place.X, -3, 3), goal.Y - 2));

    /// <param name="way">Where the stick leads it.</param>
    private void Move(ref Vector2 speed, ref float height, ref float rise, Vector2 way)
    {
        var body = Ball.Body;
        if (height > 0)
        {
            speed *= 1 - body.Drag * Step;
            rise *= 1 - body.Drag * Step;
        }
        else speed += (Way(way, speed) * Ball.mBallSpeed - speed) * (1 - MathF.Exp(-Step / (1.4f * body.Mass)));
        var next = height + rise * Step;
        rise += level.World.Physics3D.Gravity.Y * Step;
        if (next <= 0)
        {
            // It loses speed when it comes down, and hops on.
            if (height > 0) speed *= Landing;
            rise = height > 0 && rise < -2 ? -Hop * rise : 0;
        }

        height = MathF.Max(0, next);
    }

    private bool IsBlocked(Vector2 place, float height)
    {
        foreach (var thing in things)
            if (thing.Max.Y > height && Outside(thing, place) < Ball.Radius) return true;
        // The posts.
        return height < 2 && MathF.Abs(place.Y - goal.Y + 3.75f) < 1.75f && MathF.Abs(place.X) is > 3.9f and < 6.5f;
    }

    /// <summary>Great where the ball falls, and some near it.</summary>
    private float Danger(Vector2 place)
    {
        var margin = float.MinValue;
        foreach (var deck in decks) margin = MathF.Max(margin, -Outside(deck, place));
        foreach (var hole in holes) margin = MathF.Min(margin, Vector2.Distance(hole, place) - 2);
        return margin < -0.05f ? Falls : margin < 0.7f ? 1.5f : 0;
    }

    /// <summary>How far away from a box something is; below 0 inside.</summary>
    private static float Outside(Bounds box, Vector2 place) =>
        MathF.Max(MathF.Max(box.Min.X - place.X, place.X - box.Max.X), MathF.Max(box.Min.Z - place.Y, place.Y - box.Max.Z));

    /// <summary>Places to roll to, one after the other.</summary>
    /// <param name="Flicks">At the first the ball is flicked up.</param>
    private sealed record Plan(Vector2 First, Vector2 Second, Vector2 Third, bool Flicks)
    {
        public Plan Next(Vector2 last) => new(Second, Third, last, false);
    }

    /// <summary>What somebody will probably do.</summary>
    private sealed class Man(DefenderBehaviour who)
    {
        private Vector2 place = Flat(who.RagdollAgent.Place), slide = who.State == EDefenderState.Tackle ? Flat(who.RigidAgent.Velocity) : default;
        private bool isAwake = who.State == EDefenderState.Rush;
        private float slideTime = who.State == EDefenderState.Tackle ? SlideTime : 0;

        /// <summary>Whether he gets the ball within the next moment.</summary>
        public bool Meets(Vector2 ball, float height, float step)
        {
            // He dives at whatever flies to the goal.
            if (who.IsGoalKeeper && height > 0 && ball.Y > place.Y - 1) return true;
            var way = ball - place;
            var rules = who.RushConfig;
            var distance = way.Length();
            if (slide != default)
            {
                // Afterwards he lies there.
                if ((slideTime -= step) < 0) return false;
                place += slide * step;
            }
            else if (height == 0 && distance < rules.tackleDis)
            {
                slide = way / distance * rules.tackleForce;
                slideTime = SlideTime;
            }
            else if (isAwake |= height == 0 && distance < rules.warningDis) place += way / distance * (rules.moveSpeed * step);
            else place += who.NavAgent.Velocity * step;
            return height < Tall && Vector2.Distance(ball, place) < Near;
        }
    }
}
