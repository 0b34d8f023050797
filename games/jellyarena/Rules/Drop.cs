namespace JellyArena;

public enum ELineState
{
    /// <summary>It lies there.</summary>
    None,

    /// <summary>Somebody's thread is on its way to it.</summary>
    Fetch,

    /// <summary>It is reeled in.</summary>
    Pull,
}

/// <summary>Sugar, or what is left of somebody. A jelly that comes near throws a thread at it and reels it in.</summary>
public sealed class Drop : Component, IPrize, PrefabPool.IPoolItem
{
    private const float Near = 0.1f, Stretch = 0.45f, SplashTime = 2;

    /// <summary>Of the thread.</summary>
    public float mConnectSpeed = 12;

    public LineRenderer mColorLine = null!, mHeightLine = null!;
    public SpriteRenderer mHeightSprite = null!, mColorSprite = null!;

    /// <summary>What is stretched to an egg on its way.</summary>
    public Transform body = null!;

    /// <summary>What it is as long as it is hard, and what it is when it has melted. Jellies are always soft.</summary>
    public SceneObject hard = null!, soft = null!;

    /// <summary>Of the skin over it.</summary>
    public float height;

    /// <summary>Whole heads need an open mouth.</summary>
    public bool isHead;

    /// <summary>From the jelly to where the thread ends.</summary>
    private readonly List<Vector3> line = [default, default];

    private Transform? mAttractTrans;
    private float mConnectLength, whole;
    private Color before;

    public Transform? AttractTrans => mAttractTrans;
    public RoleBehaviour? Role { get; private set; }
    public ELineState LineState { get; private set; }
    public bool IsAttracting => LineState != ELineState.None;
    [field: NotStored] public int Score { get; set; } = 1;

    /// <summary>Those that were laid out together.</summary>
    [field: NotStored] public int GroupID { get; set; } = -1;

    public bool IsThere { get; private set; }
    public Vector2 Place => new(Transform.Position.X, Transform.Position.Z);

    public void OnSpawnFromPool() { }

    public void OnRecoverToPool()
    {
        IsThere = false;
        GroupID = -1;
        Role = null;
        mAttractTrans = null;
        LineState = ELineState.None;
        before = default;
        hard.SetActive(true);
        soft.SetActive(false);
    }

    /// <summary>It lies there for everybody.</summary>
    public void SetEmptyDrop(Color color)
    {
        IsThere = true;
        Role = null;
        mAttractTrans = null;
        LineState = ELineState.None;
        if (GroupID < 0) Melt();
        // A head that was nearly swallowed is still somebody's.
        if (!isHead || before == default) before = color;
        Dye(isHead ? before : color);
        mColorLine.Enabled = mHeightLine.Enabled = false;
        body.LocalRotation = Quaternion.Identity;
        Squeeze(1, 0);
    }

    public void StartAttract(RoleBehaviour role, Transform trans)
    {
        Role = role;
        mAttractTrans = trans;
        LineState = ELineState.Fetch;
        mConnectLength = 0;
        mColorLine.Look.Color = role.RoleColor;
        mColorLine.Enabled = mHeightLine.Enabled = true;
        role.AddDrop(this);
        if (role is PlayerBehaviour) SoundManager.Instance!.PlayAttract();
        UpdateLine(0);
    }

    /// <returns>True when it has arrived.</returns>
    public bool UpdateLine(float seconds)
    {
        if (Role == null || mAttractTrans == null) return false;
        var role = Role;
        var start = mAttractTrans.Position;
        var to = Transform.Position;
        var way = to - start;
        var distance = way.Length();
        if (distance > 0) way /= distance;
        if (LineState == ELineState.Fetch)
        {
            mConnectLength += mConnectSpeed * seconds;
            if (distance <= mConnectLength)
            {
                mConnectLength = distance;
                whole = Math.Max(distance, 0.3f);
                LineState = ELineState.Pull;
                before = mColorSprite.Color;
                Melt();
                AddAttractFx(role.RoleColor);
            }
        }
        else
        {
            if (mConnectLength <= Near) return true;
            mConnectLength -= mConnectSpeed * seconds;
            Transform.Position = start + way * Math.Max(0, mConnectLength);
            // Longer towards the mouth, smaller the nearer it is, and more and more of the other's colour. Eyes look at us to the last.
            var (left, side) = (Math.Clamp(mConnectLength / whole, 0.35f, 1), MathF.Atan2(way.X, way.Z));
            mColorSprite.Color = Color.Lerp(role.RoleColor, before, mConnectLength / whole);
            if (!isHead) body.LocalRotation = Rotation.FromEuler(0, side * 180 / MathF.PI, 0);
            Squeeze(left, isHead ? 0 : Stretch);
        }

        var end = start + way * mConnectLength;
        line[0] = start;
        line[1] = end;
        return false;
    }

    protected override void OnCreate() => mColorLine.Points = mHeightLine.Points = line;

    /// <summary>It splashes when the thread reaches it.</summary>
    public void AddAttractFx(Color color)
    {
        var splash = PrefabPoolManager.Instance!.Get(GameDefine.PREFAB_KEY_FXATTRACT)!;
        splash.Transform.SetParent(Transform.Parent);
        splash.Transform.Position = Transform.Position;
        foreach (var emitter in splash.GetAllBelow<Emitter>(true))
        {
            var keys = emitter.ColorOverLife!.Keys;
            for (var i = 0; i < 2; i++) keys[i] = keys[i] with { Color = color };
            emitter.Play();
        }

        PrefabPoolManager.Instance!.Recycle(splash, SplashTime);
    }

    private void Squeeze(float size, float stretch)
    {
        body.LocalScale = new Vector3(1 - stretch * 0.5f, 1, 1 + stretch) * size;
        mHeightSprite.Color = Liquid.HeightOf(0.1f, height * size * Transform.LocalScale.Y);
    }

    private void Melt()
    {
        hard.SetActive(false);
        soft.SetActive(true);
    }

    private void Dye(Color color)
    {
        mColorSprite.Color = color;
        foreach (var part in hard.GetAllBelow<MeshRenderer>(true))
            if (part.Object.Name == "body") part.Values.Set("_Color", color);
    }
}
