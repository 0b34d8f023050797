namespace Engine;

/// <summary>Moves a figure by the states of a controller: it walks, runs or cheers as its parameters say.</summary>
public sealed class Animator : MotionPlayer
{
    // A ring of transitions without conditions must not hang the frame.
    private const int MostChangesAtOnce = 8;

    [Stored] private AnimatorController? controller;

    public float Speed = 1;

    private readonly Dictionary<int, (ParameterKind Kind, float Value)> parameters = [];
    private readonly Dictionary<string, Clip> replaced = [];
    private Dictionary<Clip, List<ClipEvent>>? ownEvents;
    private Playing? current;
    private Playing? next;
    private bool blendsFromHeld;
    private bool hasBegun;
    private float blendTime;
    private float blended;

    private sealed class Playing(AnimatorState state, float progress)
    {
        public readonly AnimatorState State = state;
        public float Progress = progress;
        public float Before = progress;

        /// <summary>Whole turns that no longer count in the progress.</summary>
        public float Turns;
        public float Length = 1;
        public readonly float[] Weights = new float[state.Blend.Count];
    }

    /// <summary>Another one begins with its first state.</summary>
    public AnimatorController? Controller
    {
        get => controller;
        set
        {
            if (controller == value) return;
            controller = value;
            replaced.Clear();
            Rest();
            if (IsActive) Begin();
        }
    }

    /// <summary>Empty without a controller. While two are mixed, this is the one that goes.</summary>
    public string StateName => current?.State.Name ?? "";

    /// <summary>The state that comes, while two are mixed; else empty.</summary>
    public string NextStateName => next?.State.Name ?? "";

    public int StateId => current is null || controller == null ? 0 : IdOf($"{controller.Layer}.{current.State.Name}");

    /// <summary>1 at the end of the present state; goes on to grow.</summary>
    public float Progress => current is null ? 0 : current.Turns + current.Progress;

    /// <summary>Seconds of the present state at its normal speed.</summary>
    public float StateLength => current?.Length ?? 0;

    public bool IsBlending => next is not null;

    public event Action<string>? StateEntered;

    /// <summary>The number by which states and parameters can be named as well.</summary>
    public static int IdOf(string name)
    {
        var id = 2166136261;
        foreach (var letter in name) id = (id ^ letter) * 16777619;
        return (int)id;
    }

    public void Set(string parameter, bool value) => Set(IdOf(parameter), value ? 1 : 0, parameter);
    public void Set(string parameter, float value) => Set(IdOf(parameter), value, parameter);
    public void Set(int parameter, bool value) => Set(parameter, value ? 1 : 0, "");
    public void Set(int parameter, float value) => Set(parameter, value, "");

    /// <summary>Sets a trigger: the next transition that waits for it takes it.</summary>
    public void Trigger(string parameter) => Set(parameter, 1);

    public void Trigger(int parameter) => Set(parameter, 1);

    /// <summary>Takes a trigger back.</summary>
    public void ResetTrigger(string parameter) => Set(parameter, 0);

    public void ResetTrigger(int parameter) => Set(parameter, 0);

    public float Get(string parameter) => Get(IdOf(parameter));
    public float Get(int parameter) => parameters.TryGetValue(parameter, out var known) ? known.Value : 0;
    public bool GetBool(string parameter) => Get(parameter) != 0;
    public bool Has(string parameter) => parameters.ContainsKey(IdOf(parameter));

    /// <summary>Changes to a state at once, also to the one that plays already.</summary>
    /// <param name="from">The share of the state to begin with.</param>
    public void Play(string state, float from = 0) => Change(controller == null ? null : controller.Find(state), state, 0, from);

    /// <inheritdoc cref="Play(string, float)"/>
    public void Play(int state, float from = 0) => Change(controller == null ? null : controller.Find(state), state, 0, from);

    /// <summary>Mixes the present state into another one.</summary>
    /// <param name="share">How long, as a share of the present state's length.</param>
    public void CrossFade(string state, float share, float from = 0) =>
        Change(controller == null ? null : controller.Find(state), state, share * StateLength, from);

    /// <inheritdoc cref="CrossFade(string, float, float)"/>
    public void CrossFade(int state, float share, float from = 0) =>
        Change(controller == null ? null : controller.Find(state), state, share * StateLength, from);

    /// <summary>Lets this figure play another clip in a state.</summary>
    public void Replace(string state, Clip clip)
    {
        replaced[state] = clip;
        MyPose.Prepare(clip);
    }

    /// <summary>Adds an event to a clip for this figure alone: others that play the clip do not meet it.</summary>
    public void AddEvent(Clip clip, ClipEvent item)
    {
        ownEvents ??= [];
        if (!ownEvents.TryGetValue(clip, out var events)) ownEvents[clip] = events = [];
        Clip.Add(events, item);
    }

    public void RemoveEvent(Clip clip, ClipEvent item) => ownEvents?.GetValueOrDefault(clip)?.Remove(item);

    public override void Step(float seconds)
    {
        seconds *= Speed;
        BeginIfNew();
        if (current is null) return;
        if (next is not null)
        {
            blended += MathF.Abs(seconds);
            if (blended >= blendTime) Settle();
        }

        Advance(current, seconds);
        if (next is not null) Advance(next, seconds);
        var leaving = current;
        var coming = next;
        for (var i = 0; i < MostChangesAtOnce && next is null && TakeTransition(); i++) { }
        Show();

        // They may change everything, so they come last; also those of a state that has just ended.
        CallEvents(leaving);
        if (coming is not null && (coming == current || coming == next)) CallEvents(coming);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!hasBegun) Begin();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        hasBegun &= World.IsWholeHidden;
    }

    private void Rest()
    {
        hasBegun = false;
        current = null;
        next = null;
        blendsFromHeld = false;
        parameters.Clear();
    }

    private void Begin()
    {
        Rest();
        // Scripts give it a controller, and then fill that.
        if (controller == null || controller.States.Count == 0) return;
        hasBegun = true;
        foreach (var (name, kind, value) in controller.Parameters) parameters[IdOf(name)] = (kind, value);
        foreach (var clip in controller.Clips) MyPose.Prepare(clip);
        Enter(controller.States[0], 0, 0);
    }

    /// <summary>Others on its page may be there a moment earlier, and tell it at once what to do; or somebody does before it is ever seen.</summary>
    private void BeginIfNew()
    {
        if (hasBegun) return;
        var isUnseen = Object.World is not null && !State.HasFlag(States.Created);
        if (isUnseen || IsActive) Begin();
    }

    private void Set(int id, float value, string name)
    {
        BeginIfNew();
        if (parameters.TryGetValue(id, out var known)) parameters[id] = known with { Value = value };
        else Log.Warn($"{this} has no parameter '{(name == "" ? id : name)}'.", this);
    }

    private void Change(AnimatorState? state, object name, float seconds, float from)
    {
        BeginIfNew();
        if (state is null) Log.Warn($"{this} has no state '{name}'.", this);
        else Enter(state, seconds, from);
    }

    private void Enter(AnimatorState state, float seconds, float from)
    {
        var left = next ?? current;
        if (seconds <= 0 || current is null)
        {
            current = new(state, from);
            next = null;
            blendsFromHeld = false;
        }
        else
        {
            // In the middle of a blend the present mixture is what the new state grows out of.
            blendsFromHeld = next is not null;
            if (blendsFromHeld) MyPose.Hold();
            current = next ?? current;
            next = new(state, from);
            blendTime = seconds;
            blended = 0;
        }

        Measure(next ?? current);
        if (left is not null)
            foreach (var behaviour in left.State.Behaviours) behaviour.OnLeave(this, left.State);
        foreach (var behaviour in state.Behaviours) behaviour.OnEnter(this, state);
        StateEntered.Tell(state.Name);
    }

    private void Settle()
    {
        current = next;
        next = null;
        blendsFromHeld = false;
    }

    private void Advance(Playing playing, float seconds)
    {
        Measure(playing);
        var speed = playing.State.Speed * (playing.State.SpeedBy == "" ? 1 : Get(playing.State.SpeedBy));
        var turns = IsLoop(playing) ? Clip.TurnsToLeaveOut(playing.Progress) : 0;
        playing.Turns += turns;
        playing.Progress -= turns;
        playing.Before = playing.Progress;
        playing.Progress += seconds * speed / playing.Length;
    }

    private bool TakeTransition()
    {
        var state = current!.State;
        foreach (var way in state.Transitions)
            if (IsDue(way, current) && Take(way)) return true;
        foreach (var way in controller!.FromAnywhere)
            if (way.To != state.Name && IsDue(way, current) && Take(way)) return true;
        return false;
    }

    private bool IsDue(AnimatorTransition way, Playing playing)
    {
        if (way.After >= 0)
        {
            // A loop passes the point in every turn.
            var turn = IsLoop(playing) && way.After <= 1 ? MathF.Max(MathF.Floor(playing.Before - way.After) + 1, 0) : 0;
            if (playing.Progress + (way.After > 1 ? playing.Turns : 0) < way.After + turn) return false;
        }

        foreach (var condition in way.When)
            if (!condition.IsMet(Get(condition.Parameter))) return false;
        return way.After >= 0 || way.When.Count > 0;
    }

    private bool Take(AnimatorTransition way)
    {
        if (controller!.Find(way.To) is not { } state) return false;
        foreach (var condition in way.When)
            if (parameters.TryGetValue(IdOf(condition.Parameter), out var known) && known.Kind == ParameterKind.Trigger)
                parameters[IdOf(condition.Parameter)] = known with { Value = 0 };
        Enter(state, way.Seconds, 0);
        return true;
    }

    private void Show()
    {
        var share = next is null ? 1 : Math.Clamp(blended / blendTime, 0, 1);
        if (next is not null) Add(next, share);
        if (blendsFromHeld) MyPose.AddHeld(1 - share);
        else Add(current!, next is null ? 1 : 1 - share);
        MyPose.Apply();
    }

    private void Add(Playing playing, float weight)
    {
        if (playing.State.Blend.Count == 0)
        {
            if (ClipOf(playing) is { } clip) MyPose.Add(clip, playing.Progress * clip.Length, weight);
            return;
        }

        for (var i = 0; i < playing.Weights.Length; i++)
            if (playing.State.Blend[i].Clip is { } part) MyPose.Add(part, playing.Progress * part.Length, weight * playing.Weights[i]);
    }

    private Clip? ClipOf(Playing playing)
    {
        if (replaced.Count > 0 && replaced.TryGetValue(playing.State.Name, out var own)) return own;
        if (playing.State.Blend.Count == 0) return playing.State.Clip;
        var strongest = 0;
        for (var i = 1; i < playing.Weights.Length; i++)
            if (playing.Weights[i] > playing.Weights[strongest]) strongest = i;
        return playing.State.Blend[strongest].Clip;
    }

    private bool IsLoop(Playing playing) => ClipOf(playing) is { IsLoop: true };

    private void CallEvents(Playing playing)
    {
        if (ClipOf(playing) is not { } clip) return;
        var from = playing.Before * clip.Length;
        var to = playing.Progress * clip.Length;
        clip.CallEvents(Object, from, to);
        if (ownEvents?.GetValueOrDefault(clip) is { } events) clip.CallEvents(events, Object, from, to);
    }

    /// <summary>Finds how much each clip of a mixture counts, and how long the mixture lasts.</summary>
    private void Measure(Playing playing)
    {
        var state = playing.State;
        var weights = playing.Weights;
        if (weights.Length == 0)
        {
            playing.Length = ClipOf(playing) is { Length: > 0 } clip ? clip.Length : 1;
            return;
        }

        var place = new Vector2(state.BlendX == "" ? 0 : Get(state.BlendX), state.BlendY == "" ? 0 : Get(state.BlendY));
        var sum = 0f;
        for (var i = 0; i < weights.Length; i++) sum += weights[i] = Nearness(state.Blend, i, place);
        playing.Length = 0;
        for (var i = 0; i < weights.Length; i++)
        {
            weights[i] = sum > 0 ? weights[i] / sum : 1f / weights.Length;
            if (state.Blend[i].Clip is { } part) playing.Length += weights[i] * part.Length;
        }

        if (playing.Length <= 0) playing.Length = 1;
    }

    /// <summary>1 at the part's own place, and 0 from where the way to another part is done.</summary>
    private static float Nearness(List<BlendPart> parts, int index, Vector2 place)
    {
        var own = new Vector2(parts[index].X, parts[index].Y);
        var least = 1f;
        for (var i = 0; i < parts.Count; i++)
        {
            var way = new Vector2(parts[i].X, parts[i].Y) - own;
            if (i == index || way == Vector2.Zero) continue;
            least = MathF.Min(least, 1 - Vector2.Dot(place - own, way) / way.LengthSquared());
        }

        return MathF.Max(least, 0);
    }
}
