/*
 * Runs an emitter from its start to its end. OnEnable enters it in EffectSystem, which calls Step
 * in each frame: living particles move first, then new ones are added. TakeEnd is asked after each
 * step, and RaiseEnded follows when all emitters have been stepped, since it may destroy objects.
 * The living fill the first count slots of one array, in order of birth; whatever lies behind them
 * is stale. Play, Stop, Pause, Clear and Simulate reach the emitters below through Each.
 */
namespace Engine;

public sealed partial class Emitter
{
    private const float LongestStep = 1 / 30f, MostSimulated = 600;
    /// <summary>
    /// Keeps a Duration of 0 from dividing by zero, or from endless rounds in Emit.
    /// </summary>
    private const float ShortestRound = 0.01f;

    private Particle[] particles = [];
    private int count;
    /// <summary>
    /// Starts at minus Delay, and particles come only once it is above zero.
    /// </summary>
    private double time;
    /// <summary>
    /// The object's height scale, read anew in each Step.
    /// </summary>
    private float scale = 1;
    /// <summary>
    /// The part of a particle left over from the last step, so that low rates add up: 10 a second
    /// at 60 frames gives one every sixth frame.
    /// </summary>
    private float owed;
    private bool isPaused;
    private bool isStopping;
    /// <summary>
    /// Tells EndObject which emitters have finished; it stays set until Rewind.
    /// </summary>
    private bool hasEnded;
    private Vector3 lastPosition;

    /// <summary>The last particle is gone, and no more will come.</summary>
    public event Action<Emitter>? Ended;

    /// <summary>It throws particles, or some are still alive.</summary>
    public bool IsPlaying { get; private set; }

    public bool IsPaused => isPaused;

    /// <summary>Living particles.</summary>
    public int Count => count;

    /// <summary>Seconds since it began to play.</summary>
    public float Time => (float)Math.Max(time, 0);

    /// <summary>Starts over, or goes on after a pause. What still flies keeps flying.</summary>
    /// <param name="below">Also those on the same object and below it.</param>
    public void Play(bool below = true) => Each(below, static emitter => emitter.PlayThis());

    /// <summary>Lets nothing new come. What flies lives on.</summary>
    public void Stop(bool below = true) => Each(below, static emitter => emitter.isStopping = true);

    /// <summary>
    /// Time and particles stand still, and a paused emitter cannot end.
    /// </summary>
    public void Pause(bool below = true) => Each(below, static emitter => emitter.isPaused = true);

    /// <summary>Takes all particles away.</summary>
    public void Clear(bool below = true) => Each(below, static emitter => emitter.count = 0);

    public void Restart(bool below = true)
    {
        // Needed because Play leaves flying particles alone.
        Clear(below);
        Play(below);
    }

    /// <summary>Shows what it looks like some time later; whether it plays or rests stays as it is.</summary>
    /// <param name="restart">From the start, otherwise from now.</param>
    public void Simulate(float seconds, bool below = true, bool restart = true) =>
        Each(below, emitter => emitter.SimulateThis(seconds, restart));

    /// <summary>
    /// Moving comes before emitting, because a new particle is already placed for its age within
    /// this step and would otherwise move twice. An emitter that does not play still moves what it
    /// has.
    /// </summary>
    internal void Step(float seconds)
    {
        if (isPaused || seconds <= 0) return;
        scale = Transform.WorldScale.Y;
        Move(seconds);
        if (IsPlaying) Emit(seconds);
    }

    /// <summary>True once, when all is over.</summary>
    internal bool TakeEnd()
    {
        // A looping one ends only after Stop. As time starts below zero, a Delay of 0.5 and a
        // Duration of 1 end after 1.5 seconds at the earliest, and then only when no particle is
        // left.
        if (!IsPlaying || isPaused || count > 0 || !(isStopping || (!Loops && time >= Duration))) return false;
        IsPlaying = false;
        return hasEnded = true;
    }

    /// <summary>Ends one that fails, and would fail again in each frame.</summary>
    internal void GiveUp()
    {
        // OnDisable takes it out of EffectSystem's list, so this must not be called while that
        // list is being walked.
        Enabled = false;
        hasEnded = true;
    }

    internal void RaiseEnded()
    {
        Ended.Tell(this);
        // Climbs as long as nothing on or below the place still plays. Of two emitters below one
        // root, the first to end stops short of the root and the last one reaches it. A listener
        // that starts this emitter again stops the climb at once.
        for (var place = Object; place != null && !IsAnyPlaying(place); place = place.Parent) EndObject(place);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        World.Effects.Add(this);
        OnParentChanged();
        if (PlaysWhenEnabled) PlayThis();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        World.Effects.Remove(this);
        // Nothing survives being disabled; enabling starts with no particles.
        count = 0;
        IsPlaying = false;
        isPaused = false;
    }

    private static void EndObject(SceneObject place)
    {
        foreach (var part in place.Components)
        {
            // Emitters that have not finished since their last start have no say in what becomes
            // of the object.
            if (part is not Emitter { hasEnded: true } emitter) continue;
            if (emitter.End == EmitterEnd.Destroy) place.Destroy();
            else if (emitter.End == EmitterEnd.Deactivate) place.SetActive(false);
        }
    }

    private static bool IsAnyPlaying(SceneObject place)
    {
        foreach (var part in place.Components)
            if (part is Emitter { IsPlaying: true }) return true;
        foreach (var child in place.Transform)
            if (IsAnyPlaying(child.Object)) return true;
        return false;
    }

    private void Each(bool below, Action<Emitter> action)
    {
        if (below) Each(Object, action);
        else action(this);
    }

    private static void Each(SceneObject place, Action<Emitter> action)
    {
        foreach (var part in place.Components)
            if (part is Emitter emitter) action(emitter);
        foreach (var child in place.Transform) Each(child.Object, action);
    }

    private void PlayThis()
    {
        if (!IsActive) return;
        // Only a paused emitter that was playing goes on where it was; any other starts over.
        var goesOn = isPaused && IsPlaying;
        isPaused = false;
        if (goesOn) return;
        Rewind();
        IsPlaying = true;
    }

    private void Rewind()
    {
        time = -Delay;
        owed = 0;
        isStopping = false;
        hasEnded = false;
        // Otherwise the way moved since the last run would count for RatePerUnit at the first
        // step.
        lastPosition = Transform.Position;
    }

    /// <summary>
    /// Runs Step many times in one call, with the flags set so that it moves and emits, and puts
    /// them back afterwards. A restart also lifts an earlier Stop for good.
    /// </summary>
    private void SimulateThis(float seconds, bool restart)
    {
        if (!IsActive) return;
        var wasPlaying = IsPlaying;
        var wasPaused = isPaused;
        var wasStopping = isStopping;
        if (restart)
        {
            count = 0;
            Rewind();
        }

        IsPlaying = true;
        isPaused = false;
        // What goes on for ever looks the same by then.
        for (var left = MathF.Min(seconds, MostSimulated); left > 0; left -= LongestStep) Step(MathF.Min(left, LongestStep));
        IsPlaying = wasPlaying;
        isPaused = wasPaused;
        isStopping = wasStopping && !restart;
    }

    private void Move(float seconds)
    {
        // Local particles get the scale from the object's matrix when drawn.
        var pull = Pull * (seconds * (IsLocal ? 1 : scale));
        // Dividing keeps the factor between 0 and 1 however long the step, so drag never turns a
        // particle round: a Drag of 1 over 1/60 second leaves about 0.984.
        var keep = 1 / (1 + Drag * seconds);
        var all = particles;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            ref var particle = ref all[i];
            // Age is the share of life that is over, not seconds; at 1 the particle is dropped, as
            // kept does not grow.
            particle.Age += particle.Pace * seconds;
            if (particle.Age >= 1) continue;
            particle.Velocity = (particle.Velocity + pull) * keep;
            var from = particle.Position;
            particle.Position += particle.Velocity * seconds;
            // Meet may change place and speed, and returns false for a particle that ends at the
            // hit.
            if (Hits != ParticleHits.Nothing && !IsLocal && !Meet(ref particle, from)) continue;
            particle.Turn += particle.Spin * seconds;
            // In order, so that what lies on top stays there.
            if (kept != i)
            {
                all[kept] = particle;
                // Past places belong to a slot, so they must move with the particle or it would
                // take over the trail of a dead one.
                if (HasTrails) PastOf(i).CopyTo(PastOf(kept));
            }

            kept++;
        }

        count = kept;
        // After count is set, since it goes through the closed-up slots.
        if (HasTrails) RememberPlaces(seconds);
    }

    private void Emit(float seconds)
    {
        var from = time;
        var to = time + seconds;
        var way = Transform.Position - lastPosition;
        // Time and place go on even when nothing is emitted, so that no backlog bursts out later.
        time = to;
        lastPosition += way;
        var length = Math.Max(Duration, ShortestRound);
        if (!IsEmitting || isStopping || to <= 0 || (!Loops && from >= length)) return;

        // Cuts the step where rounds end. With a looping Duration of 1, a step from 0.95 to 1.05
        // becomes 0.95 to 1 and 0 to 0.05, so a burst at 0 comes in the second piece.
        for (var start = Math.Max(from, 0); start < to && (Loops || start < length);)
        {
            // A little more, because the end of a round may fall a last digit short of it.
            var round = Math.Floor(start / length + 1e-9) * length;
            var end = Math.Min(to, round + length);
            EmitBursts((float)(start - round), (float)(end - round), (float)(to - end));
            owed += Rate * (float)(end - start);
            start = end;
        }

        // Measured in the object's own units: at scale 100 a move of 200 with a RatePerUnit of 3
        // owes 6.
        if (RatePerUnit > 0 && scale != 0) owed += RatePerUnit * way.Length() / MathF.Abs(scale);
        // Limits the work of one step; what finds no room below Most is dropped, not put off.
        owed = Math.Min(owed, Most);
        var due = (int)owed;
        owed -= due;
        for (var i = 0; i < due && count < Most; i++)
        {
            // Spreads births over the step and the way: 2.5 owed makes two, at shares 0.25 and
            // 0.75, and leaves 0.5.
            var share = (i + owed) / due;
            Emit(seconds * share, way * share);
        }
    }

    /// <summary>
    /// The start counts and the end does not, so a burst on the border between two pieces comes
    /// once. The times lie within the round; late is what remains of the step after this piece.
    /// </summary>
    private void EmitBursts(float from, float to, float late)
    {
        foreach (var burst in Bursts)
            for (var i = 0; i < burst.Times && count < Most; i++)
            {
                var at = burst.Time + i * burst.Interval;
                // Later repeats come later still, so the rest can be skipped; this relies on an
                // Interval that is not negative.
                if (at >= to) break;
                if (at < from) continue;
                for (var left = (int)MathF.Round(burst.Count.Pick(World.Effects.Dice)); left > 0 && count < Most; left--)
                    Emit(to - at + late, Vector3.Zero);
            }
    }

    /// <param name="age">Seconds since it came: a frame is long for something fast.</param>
    /// <param name="behind">How far the object has moved since.</param>
    private void Emit(float age, Vector3 behind)
    {
        if (count >= Most) return;
        // Doubles from 32 up to Most. Since count is below Most here, there is room for at least
        // one more.
        if (count == particles.Length) Array.Resize(ref particles, Math.Min(Math.Max(count * 2, 32), Most));
        var dice = World.Effects.Dice;
        var (place, direction) = PickPlace(dice);
        var velocity = direction * Speed.Pick(dice);
        var size = Size.Pick(dice);
        if (!IsLocal)
        {
            // Puts it where the object was at the moment of birth, so a fast one leaves an even
            // line.
            place = Transform.ToWorld(place) - behind;
            velocity = Transform.DirectionToWorld(velocity) * scale;
            size *= scale;
        }

        ref var particle = ref particles[count];
        particle.Pace = 1 / MathF.Max(Lifetime.Pick(dice), 0.001f);
        particle.Age = age * particle.Pace;
        // Its life was shorter than its age; the slot stays free because count has not grown.
        if (particle.Age >= 1) return;
        particle.Velocity = velocity;
        particle.Position = place + velocity * age;
        particle.Size = size;
        particle.Turn = Turn.Pick(dice);
        particle.Spin = Spin.Pick(dice);
        particle.Character = dice.Value;
        particle.Color = Color.Pick(Maths.Repeat((float)time / MathF.Max(Duration, ShortestRound), 1), dice);
        // The slot may hold places of a dead particle; filled like this, the trail starts with no
        // length.
        if (HasTrails) PastOf(count).Fill(particle.Position);
        count++;
    }

    private (Vector3 Place, Vector3 Direction) PickPlace(Dice dice)
    {
        Vector3 place, direction;
        switch (Source)
        {
            case EmitterSource.Ball:
                direction = dice.OnSphere();
                // The cube root spreads them evenly through the volume, as the square root does
                // over the circle: there a draw of 0.25 lands at half the radius.
                place = direction * (Radius * (FromEdge ? 1 : MathF.Cbrt(dice.Value)));
                break;
            case EmitterSource.Circle:
                var (sin, cos) = MathF.SinCos(dice.Value * 2 * MathF.PI);
                direction = new(cos, sin, 0);
                place = direction * (Radius * (FromEdge ? 1 : MathF.Sqrt(dice.Value)));
                break;
            case EmitterSource.Box:
                place = new Vector3(dice.Value - 0.5f, dice.Value - 0.5f, dice.Value - 0.5f) * Extent;
                direction = Vector3.UnitY;
                break;
            default:
                // The further out on the disc, the more it leans outwards.
                var (spot, spread) = (dice.InCircle(), MathF.Tan(Math.Clamp(Angle, 0, 89.9f) * MathF.PI / 180));
                if (FromEdge) spot /= MathF.Max(spot.Length(), 1e-6f);
                place = new Vector3(spot.X, 0, spot.Y) * Radius;
                // The lean comes from the spot before Radius is applied, so a Radius of 0 still
                // gives a full cone.
                direction = Vector3.Normalize(new(spot.X * spread, 1, spot.Y * spread));
                break;
        }

        if (SourceTurn == Vector3.Zero) return (place, direction);
        var turn = Rotation.FromEuler(SourceTurn);
        return (Vector3.Transform(place, turn), Vector3.Transform(direction, turn));
    }
}
