using PitchDribble;

namespace Client.Games;

/// <summary>Sees where ball and men are, thinks ahead how some ways to the goal would end, and takes the best.</summary>
internal sealed class Dribbler
{
    /// <summary>Ways that it weighs at once.</summary>
    private const int Thoughts = 300;

    /// <summary>Seconds that it thinks ahead, and those of each step on the way.</summary>
    private const float Ahead = 4, Step = FlickTime / 4;

    /// <summary>
    /// Speeds that a flick gives the ball, along the ground and up, seconds until a finger has done it, and how much it leads the ball meanwhile.
    /// </summary>
    private const float Kick = 16.7f, Rise = 12.2f, FlickTime = 0.22f, Pull = 0.6f;

    /// <summary>What is left of its speed when it bounces.</summary>
    private const float Hop = 0.35f;

    /// <summary>How hard it is to turn a ball, as a share of how hard it is to move it.</summary>
    private const float Round = 0.4f;

    /// <summary>Seconds by which it comes down earlier or later.</summary>
    private const float Doubt = 0.05f;

    /// <summary>A slide takes so long, and gets a ball that is so near and not higher.</summary>
    private const float SlideTime = 0.62f, Near = 2.5f, Tall = 3.6f;

    private const float There = 1.8f, Falls = 200, Meets = 120;

    /// <summary>Who is on his way early is better off: else any detour is as good as none while something ahead holds him up anyway.</summary>
    private const float Haste = 0.005f;

    private const float InGoal = 4;

    /// <summary>By so much the ball may be faster or slower than it seems.</summary>
    private static readonly Vector2[] Slips = [new(0.7f, 0), new(-0.7f, 0), new(0, 0.7f), new(0, -0.7f)];

    /// <summary>About so far a flicked ball goes.</summary>
    private static readonly Vector2 Flight = new(0, 30);

    /// <summary>Whoever leans against something is not in it yet.</summary>
    private const float Narrow = 0.95f;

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
        var now = new Motion(Ball);
        if (!best.Flicks && best.Begins(now)) best = best.Next(goal);
        // What was thought best a moment ago may still be.
        var (old, worth) = (best, float.MaxValue);
        for (var i = 0; i < Thoughts; i++)
        {
            var plan = i == 0 ? old : Idea(i % 3 == 0 ? null : best, now.Place);
            var cost = Weigh(plan, now, worth);
            if (cost < worth)
            {
                best = plan;
                worth = cost;
            }
        }

        hopeless = Imagine(best, now) > Falls - Ahead ? hopeless + 1 : 0;
        if (!best.Flicks || now.Height > 0 || !best.Begins(now)) return (Way(best.First - now.Place, now.Speed), false);
        var way = FlickWay(best.Second - now.Place);
        best = best.Next(goal).Next(goal);
        return (way, true);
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
            var flicks = ideas.Next(2) == 0;
            var first = flicks && ideas.Next(2) == 0 ? place : Beyond(place);
            return new(first, Beyond(first), flicks ? Beyond(first + Flight) : goal, flicks);
        }

        return ideas.Next(4) switch
        {
            0 => like with { First = Beyond(place) },
            1 => like with { Second = Beyond(like.First) },
            2 => like with { Third = ideas.Next(2) == 0 ? goal : Beyond(like.Flicks ? like.First + Flight : like.Second) },
            _ => like with { First = like.First + new Vector2(ideas.NextSingle() - 0.5f, ideas.NextSingle() - 0.5f) * 3 },
        };
    }

    private Vector2 Beyond(Vector2 place) => new(ideas.NextSingle() * 11 - 5.5f, place.Y - 8 + ideas.NextSingle() * 20);

    /// <returns>How badly it would end on average if the ball were a little faster or slower; not exactly so if it is worse than the limit.</returns>
    private float Weigh(Plan plan, Motion ball, float limit)
    {
        var cost = Imagine(plan, ball);
        if (cost >= limit) return cost;
        foreach (var slip in Slips) cost += Imagine(plan, ball with { Speed = ball.Speed + slip });
        return cost / (Slips.Length + 1);
    }

    /// <returns>How badly it would end.</returns>
    private float Imagine(Plan plan, Motion ball)
    {
        var start = Remaining(ball.Place);
        var cost = -start;
        var flick = float.MaxValue;
        var kick = Vector2.Zero;
        men.Clear();
        foreach (var man in level.Defenders)
            if (!man.IsDead) men.Add(new(man, this));
        for (var time = 0f; time < Ahead; time += Step)
        {
            if (flick == float.MaxValue && plan.Begins(ball))
            {
                if (plan.Flicks && ball.Height == 0)
                {
                    flick = time + FlickTime - Step / 2;
                    kick = FlickWay(plan.Second - ball.Place);
                    plan = plan.Next(goal);
                }

                plan = plan.Next(goal);
            }

            if (time >= flick)
            {
                ball.Speed += kick * Kick;
                ball.Rise = Rise;
                ball.Height = 0.01f;
                flick = float.MaxValue;
                cost += 5;
            }

            var flew = ball.Height > 0;
            // The finger that flicks has to come down first.
            Vector2? way = flick == float.MaxValue ? Way(plan.First - ball.Place, ball.Speed) : flick - time > 3 * Step ? null : kick * Pull;
            var isDown = ball.Push(way, Ball, level.World.Physics3D.Gravity.Y);
            if (!IsBlocked(ball.Place, ball.Height))
            {
                if (IsBlocked(ball.Place + ball.Speed with { Y = 0 } * Step, ball.Height)) ball.Speed.X *= -Hop;
                if (IsBlocked(ball.Place + ball.Speed * Step, ball.Height)) ball.Speed.Y *= -Hop;
            }

            ball.Place += ball.Speed * Step;
            cost += Haste * (Remaining(ball.Place) - start);
            if (ball.Place.Y > goal.Y - 3 && MathF.Abs(ball.Place.X) < 3.8f && ball.Height < 4) return cost - 70 + time * 10;
            if (isDown)
            {
                var danger = Danger(ball.Place);
                if (danger == Falls) return Falls - time;
                cost += danger;
                // No flick is quite as long as it was thought.
                if (flew && (Danger(ball.Place - ball.Speed * Doubt) == Falls || Danger(ball.Place + ball.Speed * Doubt) == Falls)) cost += 60;
            }

            foreach (var man in men)
                if (man.Meets(ball.Place, ball.Height, Step)) return Meets - time * 5;
        }

        return cost + Remaining(ball.Place);
    }

    /// <summary>How far it still is to the goal.</summary>
    private float Remaining(Vector2 place) => Vector2.Distance(place, new(Math.Clamp(place.X, -3, 3), goal.Y - 2));

    private bool IsBlocked(Vector2 place, float height)
    {
        foreach (var thing in things)
        {
            var above = MathF.Max(0, height + Ball.Radius - thing.Max.Y);
            var beside = MathF.Max(0, Outside(thing, place));
            if (above * above + beside * beside < Narrow * Narrow * Ball.Radius * Ball.Radius) return true;
        }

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

    /// <summary>Where the ball is and how it moves.</summary>
    private struct Motion
    {
        public Vector2 Place, Speed;
        public float Height, Rise;

        /// <summary>How fast it would roll if the ground held it.</summary>
        public Vector2 Spin;

        public Motion(BallBehaviour ball)
        {
            var body = ball.Body;
            var turning = body.Spin * (MathF.PI / 180 * ball.Radius);
            Place = Flat(ball.Transform.Position);
            Speed = Flat(body.Velocity);
            Height = ball.IsOnGround ? 0 : ball.Transform.Position.Y - ball.Radius;
            Rise = body.Velocity.Y;
            Spin = new(-turning.Z, turning.X);
        }

        /// <param name="way">Where the stick leads it, if a finger is on it.</param>
        /// <returns>Whether it touches the ground.</returns>
        public bool Push(Vector2? way, BallBehaviour ball, float gravity)
        {
            var body = ball.Body;
            if (Height == 0)
            {
                // Whatever rolls has to be turned as well.
                var drag = 1 + body.Mass * (body.Drag + Round * body.SpinDrag);
                if (way is { } to) Speed += (to * (ball.mBallSpeed / drag) - Speed) * (1 - MathF.Exp(-Step * drag / ((1 + Round) * body.Mass)));
                Spin = Speed;
                return true;
            }

            Speed *= 1 - body.Drag * Step;
            Spin *= 1 - body.SpinDrag * Step;
            Height += (Rise + gravity * Step / 2) * Step;
            Rise += (gravity - body.Drag * Rise) * Step;
            if (Height > 0) return false;
            // The ground turns it until it rolls, and it hops on.
            Speed = (Speed + Spin * Round) / (1 + Round);
            Spin = Speed;
            Rise *= -Hop;
            Height = Rise > 2 ? 0.01f : 0;
            return true;
        }
    }

    /// <summary>Places to roll to, one after the other.</summary>
    /// <param name="Flicks">At the first the ball is flicked up towards the second, and goes on to the third.</param>
    private sealed record Plan(Vector2 First, Vector2 Second, Vector2 Third, bool Flicks)
    {
        /// <summary>Whether its first place is reached. Nobody flicks a ball that rolls back.</summary>
        public bool Begins(Motion ball) => Vector2.Distance(ball.Place, First) < There && (!Flicks || ball.Speed.Y >= 0);

        public Plan Next(Vector2 last) => new(Second, Third, last, false);
    }

    /// <summary>What somebody will probably do.</summary>
    private sealed class Man(DefenderBehaviour who, Dribbler eye)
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
            else if (isAwake |= height == 0 && distance < rules.warningDis)
            {
                var next = place + way / distance * (rules.moveSpeed * step);
                if (eye.Danger(next) < Falls) place = next;
            }
            else place += who.NavAgent.Velocity * step;
            return height < Tall && Vector2.Distance(ball, place) < Near;
        }
    }
}
