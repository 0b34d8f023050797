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
    private const float Near = 0.1f, Height = 0.3f, Stretch = 0.45f;

    /// <summary>Of the thread.</summary>
    public float mConnectSpeed = 20;

    public LineRenderer mColorLine = null!;

    /// <summary>What is stretched to an egg on its way.</summary>
    public Transform body = null!;

    private Transform? mAttractTrans;
    private float mConnectLength, whole;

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

    public void OnRecoverToPool() => (IsThere, GroupID, Role, mAttractTrans, LineState) = (false, -1, null, null, ELineState.None);

    /// <summary>It lies there for everybody.</summary>
    public void SetEmptyDrop(Color color)
    {
        (IsThere, Role, mAttractTrans, LineState) = (true, null, null, ELineState.None);
        Jellies.Dye(Object, color);
        mColorLine.Enabled = false;
        (body.LocalScale, body.LocalRotation) = (Vector3.One, Quaternion.Identity);
    }

    public void StartAttract(RoleBehaviour role, Transform trans)
    {
        (Role, mAttractTrans, LineState, mConnectLength) = (role, trans, ELineState.Fetch, 0);
        mColorLine.Look.Color = role.RoleColor.Fade(0.8f);
        mColorLine.Enabled = true;
        role.AddDrop(this);
        if (role is PlayerBehaviour) SoundManager.Instance!.PlayAttract();
        UpdateLine(0);
    }

    /// <returns>True when it has arrived.</returns>
    public bool UpdateLine(float seconds)
    {
        if (Role == null || mAttractTrans == null) return false;
        var (role, start, to) = (Role, mAttractTrans.Position, Transform.Position);
        var way = to - start;
        var distance = way.Length();
        if (distance > 0) way /= distance;
        if (LineState == ELineState.Fetch)
        {
            mConnectLength += mConnectSpeed * seconds;
            if (distance <= mConnectLength)
            {
                (mConnectLength, whole, LineState) = (distance, Math.Max(distance, 0.3f), ELineState.Pull);
                Jellies.Dye(Object, role.RoleColor);
                if (role is PlayerBehaviour) World.Effects.Play("sparks", to, 0.6f, color: role.RoleColor);
            }
        }
        else
        {
            if (mConnectLength <= Near) return true;
            mConnectLength -= mConnectSpeed * 0.5f * seconds;
            Transform.Position = start + way * Math.Max(0, mConnectLength);
            // Longer towards the mouth, and smaller the nearer it is.
            var (left, side) = (Math.Clamp(mConnectLength / whole, 0.35f, 1), MathF.Atan2(way.X, way.Z));
            body.LocalRotation = Rotation.FromEuler(0, side * 180 / MathF.PI, 0);
            body.LocalScale = new Vector3(1 - Stretch * 0.5f, 1, 1 + Stretch) * left;
        }

        var end = start + way * mConnectLength;
        mColorLine.Points = [new(start.X, Height, start.Z), new(end.X, Height, end.Z)];
        return false;
    }
}

/// <summary>How jellies are coloured: their parts called "body" are white.</summary>
public static class Jellies
{
    public static void Dye(SceneObject jelly, Color color)
    {
        foreach (var part in jelly.GetAllBelow<MeshRenderer>(true))
            if (part.Object.Name == "body") part.Values.Set("_Color", color);
    }
}
