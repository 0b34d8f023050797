namespace KeshPuzzlewick.SampleFrame02.Scripts.Componet;

public interface IComponent
{
    ComponentMgr Owner { get; }

    bool Enable { get; set; }

    void Update();
}

/// <summary>Something small that an object does, without being a component of its own.</summary>
public abstract class BaseComponent(ComponentMgr owner) : IComponent
{
    public virtual ComponentMgr Owner => owner;

    public virtual bool Enable { get; set; } = true;

    public virtual void Update() { }

    public virtual void Start() { }

    public virtual void Destory() { }
}

public class AData
{
    protected int id = -1;

    public int ID => id;
}

public sealed class MoveableData : AData
{
    public float Speed = 1;

    public MoveableData(int id) => this.id = id;
}

/// <summary>Runs the small parts of its object, one of each kind, and keeps the data they share.</summary>
public sealed class ComponentMgr : Component
{
    private readonly Dictionary<Type, BaseComponent> components = [];
    private readonly List<AData> datas = [];

    public void AddComponent<T>(T component) where T : BaseComponent
    {
        component.Start();
        components.Add(typeof(T), component);
    }

    public bool RemoveComponent<T>(T component) where T : BaseComponent
    {
        component.Destory();
        return components.Remove(typeof(T));
    }

    public T? GetComponentInCM<T>() where T : BaseComponent => components.GetValueOrDefault(typeof(T)) as T;

    public AData AddData(AData data)
    {
        datas.Add(data);
        return data;
    }

    public bool RemoveData(AData data) => datas.Remove(data);

    public T? GetData<T>() where T : AData => datas.OfType<T>().FirstOrDefault();

    public void SetActive<T>(bool enable) where T : BaseComponent
    {
        foreach (var part in components.Values.OfType<T>()) part.Enable = enable;
    }

    protected override void OnUpdate()
    {
        foreach (var part in components.Values) part.Update();
    }
}

/// <summary>Grows and shrinks: some legs to and fro, or for ever.</summary>
public sealed class ScaleComp(ComponentMgr owner) : BaseComponent(owner)
{
    public bool isLoop;
    public Vector3 toScale = Vector3.One, fromScale = Vector3.One;
    public Action? callBack;
    public int maxCount = 1;

    private Vector3 oriScale = Vector3.One;
    private float timer, scaleTime = 1;
    private int curCount;

    public float ScaleTime
    {
        get => scaleTime;
        set => scaleTime = value > 0 ? value : 1;
    }

    public void SetFromScale(Vector3 scale) => fromScale = oriScale = Owner.Transform.LocalScale = scale;

    public void SetToScale(Vector3 scale) => toScale = scale;

    public void SetCallBack(Action? callback) => callBack = callback;

    public void SetCount(int count) => maxCount = count;

    public void Scale() => Owner.Transform.LocalScale = Vector3.Lerp(fromScale, toScale, timer / scaleTime);

    public void Stop()
    {
        Owner.Transform.LocalScale = oriScale;
        isLoop = false;
        timer = scaleTime;
    }

    public override void Update()
    {
        if (!Enable || timer == scaleTime) return;
        timer += Owner.Clock.Delta;
        var hasEnded = timer >= scaleTime;
        var isTold = hasEnded && (isLoop || curCount >= maxCount);
        if (isTold && !isLoop) timer = scaleTime;
        else if (hasEnded)
        {
            (fromScale, toScale, timer) = (toScale, fromScale, 0);
            if (!isLoop) curCount++;
        }

        Scale();
        // Last: whoever hears it may stop it or take its object away.
        if (isTold) callBack.Tell();
    }
}

/// <summary>Trembles now and then.</summary>
public sealed class ShakedComp(ComponentMgr owner, bool isLocal) : BaseComponent(owner)
{
    public float delayTime = 2, ShakedTime = 0.5f, strength = 10;
    public int frequency = 1;
    public bool loop = true;

    private float timer;
    private int count;
    private bool isShaked;
    private Vector3? defaultPos;

    private Vector3 Place
    {
        get => isLocal ? Owner.Transform.LocalPosition : Owner.Transform.Position;
        set
        {
            if (isLocal) Owner.Transform.LocalPosition = value;
            else Owner.Transform.Position = value;
        }
    }

    public void Shaked() => isShaked = true;

    public void Stop() => isShaked = false;

    public override void Update()
    {
        if (!Enable || !isShaked) return;
        if (timer <= delayTime)
        {
            timer += Owner.Clock.Delta;
            return;
        }

        defaultPos ??= Place;
        if (timer > delayTime + ShakedTime)
        {
            if (loop) timer = 0;
            return;
        }

        if (count == frequency)
        {
            count = 0;
            Place = defaultPos.Value;
        }
        else
        {
            var dice = Owner.World.Dice;
            Place += new Vector3(dice.Range(0, strength), dice.Range(0, strength), 0);
            count++;
        }

        timer += Owner.Clock.Delta;
    }
}

/// <summary>Goes to and fro along points, at the speed of the data beside it.</summary>
public class MoveOnPathComp(ComponentMgr componentMgr) : BaseComponent(componentMgr)
{
    public List<Vector3> Path = [];

    private protected readonly List<Vector3> moveDirs = [];
    private protected int index;
    private MoveableData? data;
    private int moveDirFactor = -1;

    public override void Start()
    {
        moveDirs.Clear();
        for (var k = 0; k + 1 < Path.Count; k++) moveDirs.Add(Path[k] == Path[k + 1] ? Vector3.Zero : Vector3.Normalize(Path[k + 1] - Path[k]));
        data = Owner.GetData<MoveableData>();
        if (data is null || moveDirs.Count == 0) Enable = false;
    }

    public override void Update()
    {
        if (Enable) Owner.Transform.Position = Go(out _);
    }

    /// <summary>One step along the part of the way where it is, however far beside that. It stops at each point, and turns at both ends.</summary>
    /// <param name="reached">The point of the way where it stops.</param>
    private protected Vector3 Go(out Vector3? reached)
    {
        var position = Owner.Transform.Position;
        var way = moveDirs[index] * moveDirFactor;
        var goal = Path[moveDirFactor > 0 ? index + 1 : index];
        var left = Vector3.Dot(goal - position, way);
        var step = data!.Speed * Owner.Clock.Delta;
        reached = step < left ? null : goal;
        if (reached is not null) index += moveDirFactor;
        if (index < 0 || index == moveDirs.Count)
        {
            moveDirFactor = -moveDirFactor;
            index += moveDirFactor;
        }

        return position + way * MathF.Min(step, left);
    }
}

/// <summary>The same for a body, which is pushed there by physics.</summary>
public sealed class MoveOnPanthPhyComp(ComponentMgr componentMgr, Body body) : MoveOnPathComp(componentMgr)
{
    public override void Update()
    {
        // One that has nowhere to go is left to physics.
        if (!Enable || moveDirs[index] == Vector3.Zero) return;
        var next = Go(out var reached);
        // What has pushed it aside is forgotten there.
        body.MoveTo(reached is { } point ? point with { Z = next.Z } : next);
    }
}
