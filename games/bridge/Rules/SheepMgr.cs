namespace StrokeBridge;

public enum CompleteState
{
    Default,
    Fail,
    Succ,
}

/// <summary>Walks to the right until she is with her lamb, falls, or has no time left.</summary>
public sealed class SheepMgr : Component, IContactHooks, ITriggerHooks
{
    /// <summary>"L12".</summary>
    private const int Ground = 12;

    /// <summary>A step down like this turns her over. What is lower doesn't stop her upwards either: no hand cuts quite level.</summary>
    private const float Tumble = 0.3f;

    /// <summary>So near before her feet is the step that stops her.</summary>
    private const float Ahead = 0.05f;

    /// <summary>From her feet to her back, at her smallest.</summary>
    private const float Tall = 1.15f;

    public ClipPlayer Sheep = null!;

    private Body2D _rig2d = null!;
    private Collider? _collider, _exitCollider;
    private Vector3 _colliderExitPos, _bornPos, feet;
    private Quaternion look;
    private Vector2 _speed;
    private bool _startMove, hasLeft;
    private CompleteState _state;

    private event Action<bool>? _evtOver;

    public void AddEvtOverListener(Action<bool> listener) => _evtOver += listener;

    public void StartMove(float speed)
    {
        _speed = new(speed, 0);
        _startMove = true;
        Sheep.Play("trot", 0.15f);
        World.Sounds.Play("sheep");
        Object.Feel(Mood.Scared);
    }

    public void Succ()
    {
        if (_state != CompleteState.Default) return;
        End(CompleteState.Succ);
        // Else she would slide on, and hide her lamb.
        _rig2d.Velocity = default;
        Sheep.Play("idle", 0.2f);
        Object.Feel(Mood.Grin);
        World.Effects.Play("hearts", Transform.Position + new Vector3(1, 2, -5), 1.5f);
        World.Sounds.Play("sheep");
        _evtOver.Tell(true);
    }

    public void Fail()
    {
        if (_state != CompleteState.Default) return;
        End(CompleteState.Fail);
        Object.Feel(Mood.Sad);
        // She turns about her feet, and comes to lie on her back.
        Sheep.Transform.LocalTurnTo(look * Rotation.FromEuler(0, 0, 170), 0.5f).Ease(Ease.BackOut);
        Sheep.Transform.LocalMoveYTo(feet.Y + Tall * Sheep.Transform.LocalScale.Y, 0.5f);
        World.Effects.Play("stars", Transform.Position + new Vector3(0, 1, -5));
        _evtOver.Tell(false);
    }

    public void Restart()
    {
        End(CompleteState.Default);
        _collider = null;
        _exitCollider = null;
        _rig2d.Velocity = default;
        Transform.Position = _bornPos;
        Sheep.Transform.KillTweens();
        Sheep.Transform.LocalRotation = look;
        Sheep.Transform.LocalPosition = feet;
        Sheep.Play("idle");
        Object.Feel(Mood.Surprised);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (_exitCollider != null)
        {
            if (_exitCollider.Object == contact.Other.Object && _collider is { IsDestroyed: false, Object.Layer: Ground }) Log.Info("no change");
            else if (MathF.Abs(_colliderExitPos.Y - Transform.Position.Y) >= Tumble) Fail();
        }

        _collider = contact.Other;
        hasLeft = false;
    }

    void IContactHooks.OnContactStay(Contact contact)
    {
        // Between two pieces of ground she may have met the one first that she leaves last.
        if (hasLeft)
        {
            _collider = contact.Other;
            hasLeft = false;
        }

        // Also on a sloping road: only a step counts.
        (_exitCollider, _colliderExitPos) = (contact.Other, Transform.Position);
    }

    void IContactHooks.OnContactExit(Contact contact)
    {
        _exitCollider = contact.Other;
        _colliderExitPos = Transform.Position;
        hasLeft |= contact.Other == _collider;
    }

    void ITriggerHooks.OnTriggerEnter(Collider other) => CheckGoal(other);

    void ITriggerHooks.OnTriggerStay(Collider other) => CheckGoal(other);

    protected override void OnCreate()
    {
        _rig2d = Get<Body2D>()!;
        _bornPos = Transform.Position;
        look = Sheep.Transform.LocalRotation;
        feet = Sheep.Transform.LocalPosition;
    }

    protected override void OnStart() => Object.Feel(Mood.Surprised);

    protected override void OnFixedUpdate()
    {
        if (!_startMove) return;
        var isStopped = _rig2d.Velocity.X < _speed.X / 2;
        // She does not glide over a road that goes down.
        _rig2d.Velocity = new(_speed.X, MathF.Min(0, _rig2d.Velocity.Y), 0);
        if (!isStopped) return;
        var foot = Get<Collider2D>()!.Bounds;
        var above = new Vector3(foot.Max.X + Ahead, foot.Min.Y + Tumble, 0);
        if (World.Physics2D.Ray(above, -Vector3.UnitY, Tumble, triggers: false) is { Distance: > 0 } step)
            Transform.Position += new Vector3(0, Tumble - step.Distance, 0);
    }

    private void CheckGoal(Collider other)
    {
        if (other.Object.Name == "SheepDes" && _collider is { IsDestroyed: false, Object.Name: "ground" }) Succ();
    }

    private void End(CompleteState state)
    {
        _state = state;
        _speed = default;
        _startMove = false;
    }
}

/// <summary>The lamb on the other side. Earth on her head is no joke.</summary>
public sealed class SheepDesMgr : Component, IContactHooks
{
    public SheepMgr mother = null!;

    [field: NotStored] public bool IsBuried { get; private set; }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.OtherObject.Get<Thud>() == null) return;
        IsBuried = true;
        Object.Feel(Mood.Sad);
        mother.Fail();
    }
}
