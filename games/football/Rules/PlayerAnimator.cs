namespace ZodeRivizaze;

/// <summary>Shows what a footballer does. While play time stands still, he does too.</summary>
public sealed class PlayerAnimator : Component
{
    public static readonly int Hash_speed = Animator.IdOf("Speed"), Hash_Attack = Animator.IdOf("Attack"), Hash_StateIdle = Animator.IdOf("IdleState"),
        Hash_StateRun = Animator.IdOf("RunState"), Hash_StateAttack = Animator.IdOf("AttackState"), Hash_StateResultTrigger = Animator.IdOf("ResultTrigger"),
        Hash_StateCelebrateID = Animator.IdOf("CelebrateID");

    private float _maxSpeed = 1;

    public Animator GetAnimator => field == null ? field = Get<Animator>()! : field;

    public AnimatorEvent GetAnimatorEvent => field == null ? field = Object.GetOrAdd<AnimatorEvent>() : field;

    public void SetSpeed(float speed) => GetAnimator.Set(Hash_speed, MathF.Min(MathF.Abs(speed), _maxSpeed));

    /// <summary>Not any more if he was hidden meanwhile: he begins anew.</summary>
    public bool IsKicking => GetAnimator.StateName == "Kick" || GetAnimator.NextStateName == "Kick";

    /// <summary>Above 0 he walks where he would run.</summary>
    public void SetWalk(float value)
    {
        GetAnimator.Set(Hash_StateRun, value);
        _maxSpeed = value <= 0 ? 1 : 0.5f;
    }

    public void SetIdle(float value)
    {
        GetAnimator.Set(Hash_StateIdle, value);
        GetAnimator.Set(Hash_speed, 0);
    }

    /// <param name="callBack">At the moment when boot and ball meet.</param>
    public void ShootBall(CallBack callBack)
    {
        GetAnimator.Trigger(Hash_Attack);
        GetAnimator.Set(Hash_StateAttack, 0);
        GetAnimatorEvent.ClearEvent();
        GetAnimatorEvent.RegisterEvent(1, callBack);
    }

    public void ReceiveBall(bool isJump)
    {
        GetAnimator.Trigger(Hash_Attack);
        GetAnimator.Set(Hash_StateAttack, isJump ? 0.5f : 1);
    }

    /// <param name="state">0 on his knees, 1 with both arms up.</param>
    public void Win(int state) => Celebrate(state * 0.5f, Mood.Grin);

    public void Fail() => Celebrate(1, Mood.Sad);

    protected override void OnCreate() => TimeSet.BindEvent(OnTime);

    protected override void OnDestroy() => TimeSet.UnBindEvent(OnTime);

    private void Celebrate(float id, Mood mood)
    {
        GetAnimator.Speed = 1;
        GetAnimator.Set(Hash_StateCelebrateID, id);
        GetAnimator.Trigger(Hash_StateResultTrigger);
        Object.Feel(mood);
    }

    private void OnTime(bool isRun) => GetAnimator.Speed = isRun ? 1 : 0;
}

/// <summary>Hears the moments that are marked in the clips of its object.</summary>
public sealed class AnimatorEvent : Component
{
    private readonly Dictionary<int, CallBack> _events = [];

    /// <summary>One for each number: the last.</summary>
    public void RegisterEvent(int id, CallBack callback) => _events[id] = callback;

    public void ClearEvent() => _events.Clear();

    public void OnKeyEvent(int keyIndex)
    {
        Log.Info("--进入事件-->");
        if (_events.TryGetValue(keyIndex, out var call)) call();
    }

    protected override void OnDestroy() => ClearEvent();
}

public enum TeamType
{
    Blue,
    Red,
}

/// <summary>Dresses a footballer for his side: the disc he stands on, and somebody of his own in its shirt.</summary>
public sealed class FootballPlayerSkin : Component
{
    public MeshRenderer skinnedMeshRenderer = null!;

    /// <summary>One for each side.</summary>
    public Material[] clothMaterial = [];

    public TeamType teamType;

    /// <summary>Who plays on each side, in the order in which they come on.</summary>
    public List<SceneObject> Blue = [], Red = [];

    /// <summary>How those of each side wait for the ball, if not as all do.</summary>
    public Clip[] Watching = [];

    public Transform Body = null!;

    public void SetTeamType(TeamType teamType)
    {
        this.teamType = teamType;
        UpdateMaterial(teamType);
        var side = teamType == TeamType.Blue ? Blue : Red;
        if (side.Count == 0) return;
        while (Body.ChildCount > 0) Body[0].Object.DestroyNow();
        World.Instantiate(side[Number() % side.Count], Body).SetActive(true);
        if (Watching.Length > 0) Body.Get<Animator>()!.Replace("Watch", Watching[(int)teamType]);
    }

    public void UpdateMaterial(TeamType teamType) => skinnedMeshRenderer.Materials[0] = clothMaterial[(int)teamType];

    /// <summary>How many came on before him.</summary>
    private int Number()
    {
        var before = 0;
        if (Transform.Parent == null) return 0;
        foreach (var mate in Transform.Parent)
        {
            if (mate == Transform) break;
            if (mate.Object.Get<InFieldPlayerFSM>() != null) before++;
        }

        return before;
    }
}
