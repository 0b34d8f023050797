/*
 * Plays small visual effects on scene objects and passes on trigger contacts by layer. The curve
 * classes share one pattern: CurveShow supplies curValue, and UpdateValue writes it to an opacity,
 * a light colour, an angle or a scale. Each remembers the value it found first, so that later
 * writes start from that and not from their own last result. The ring rebuilds its line from a
 * count, a width and a radius. The ragdoll works through its list of bones, which has to be filled
 * by hand or by FindObjects before its setters can reach a bone.
 */
namespace ZizuVere;

public sealed class FXUtils : EffectSwitch;

public sealed class FXExplosion : PushAway;

public static class LayerMaskUtils
{
    /// <summary>
    /// Bit n of the mask stands for layer n: a mask of 5 (binary 101) takes layers 0 and 2 and
    /// refuses layer 1.
    /// </summary>
    public static bool Includes(int layerMask, int layer) => (layerMask & (1 << layer)) > 0;
}

/// <summary>Tells of what comes into its trigger and what leaves it, if that is on one of some layers.</summary>
public sealed class ColliderTriggerEventReceiver : Component, ITriggerHooks
{
    /// <summary>
    /// -1 has all bits set.
    /// </summary>
    public int layerMask = -1;

    public event Action<Collider>? onTriggerEnter, onTriggerExit;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (LayerMaskUtils.Includes(layerMask, other.Object.Layer)) onTriggerEnter.Tell(other);
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (LayerMaskUtils.Includes(layerMask, other.Object.Layer)) onTriggerExit.Tell(other);
    }
}

public static class ColliderUtils
{
    /// <summary>Anywhere in the upright box round it.</summary>
    public static Vector3 RandomPoint(BoxCollider boxCollider)
    {
        // These bounds follow the axes of the world, so for a turned box a point may lie outside
        // the box itself: one 2 by 2, turned 45 degrees about Y, has bounds about 2.83 wide.
        var room = boxCollider.Bounds;
        var dice = boxCollider.World.Dice;
        return new(dice.Range(room.Min.X, room.Max.X), dice.Range(room.Min.Y, room.Max.Y), dice.Range(room.Min.Z, room.Max.Z));
    }
}

/// <summary>Fades a group or a picture on a canvas.</summary>
public sealed class FXAlphaCurve : CurveShow
{
    /// <summary>Times what it had when it was made.</summary>
    public bool mutiplier = true;

    public bool ignoreTimeScale, destroyWhenComplete;

    private float originValue = 1;

    /// <summary>
    /// With ignoreTimeScale the fade keeps its pace while game time is slowed or stopped.
    /// </summary>
    protected override float Step => ignoreTimeScale ? Clock.UnscaledDelta : Clock.Delta;

    public override void UpdateValue()
    {
        // An image that began at 0.5 gets 0.2 when the curve is at 0.4, or 0.4 without mutiplier.
        var value = curValue * (mutiplier ? originValue : 1);
        var group = Get<CanvasGroup>();
        var image = Get<Image>();
        if (group != null) group.Opacity = value;
        if (image != null) image.Color = image.Color with { A = value };
    }

    protected override void OnCreate()
    {
        var group = Get<CanvasGroup>();
        var image = Get<Image>();
        // The image goes before the group. Where both exist, both are later written with the same
        // value, based on the image's alpha.
        originValue = image != null ? image.Color.A : group != null ? group.Opacity : 1;
    }

    protected override void OnEnable() => Restart();

    protected override void OnEnd()
    {
        // Takes the whole object with it, not just this fade.
        if (destroyWhenComplete) Object.Destroy();
    }
}

public sealed class FXIntensityCurve : CurveShow
{
    public bool mutiplier = true;

    private Color? originValue;

    public override void UpdateValue()
    {
        var light = Get<SceneLight>();
        if (light == null) return;
        // Read once only: after the next line Sun holds a scaled colour, and reading that again
        // would multiply the curve in at each update.
        originValue ??= light.Surroundings.Sun;
        light.Surroundings.Sun = (mutiplier ? originValue.Value : Color.White) * curValue;
    }
}

/// <summary>In degrees, about some of its axes.</summary>
public sealed class FXRotationCurve : CurveShow
{
    public bool x, y, z;

    private Vector3? originValue;

    public override void UpdateValue()
    {
        // Axes that are not chosen are set back to their first angles at each update. From (10,
        // 20, 30) with only y chosen, a curve at 90 gives (10, 90, 30): the angle is replaced, not
        // added.
        var turn = originValue ??= Transform.LocalEuler;
        Transform.LocalEuler = new(x ? curValue : turn.X, y ? curValue : turn.Y, z ? curValue : turn.Z);
    }
}

public sealed class FXScaleCurve : CurveShow
{
    public bool mutiplier = true;

    private Vector3? originValue;

    public override void UpdateValue()
    {
        originValue ??= Transform.LocalScale;
        // Keeps the proportions: (2, 1, 1) at 0.5 becomes (1, 0.5, 0.5). Without mutiplier all
        // three axes get the bare curve value.
        Transform.LocalScale = (mutiplier ? originValue.Value : Vector3.One) * curValue;
    }

    protected override void OnEnable() => Restart();
}

/// <summary>A ring that lies on the ground.</summary>
public sealed class FXLineRendererCircle : Component
{
    /// <summary>
    /// Writing these fields directly does not redraw the ring; the properties do, and so does
    /// enabling it.
    /// </summary>
    public int vertexCount = 40;
    public float lineWidth = 0.2f, radius = 2;

    public int VertexCount
    {
        get => vertexCount;
        set
        {
            vertexCount = value;
            UpdateLineRenderer();
        }
    }

    public float LineWitdh
    {
        get => lineWidth;
        set
        {
            lineWidth = value;
            UpdateLineRenderer();
        }
    }

    public float Radius
    {
        get => radius;
        set
        {
            radius = value;
            UpdateLineRenderer();
        }
    }

    public void UpdateLineRenderer()
    {
        var line = Get<LineRenderer>()!;
        line.Look.Width = lineWidth;
        line.Points.Clear();
        for (var i = 0; i < vertexCount; i++)
        {
            // 40 points lie 9 degrees apart. The last stops one step short of the first, and
            // IsClosed joins them. A count of zero or less leaves the line empty.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / vertexCount);
            line.Points.Add(new(radius * cos, 0, radius * sin));
        }
    }

    protected override void OnEnable()
    {
        var line = Get<LineRenderer>()!;
        line.IsInWorld = false;
        line.IsClosed = true;
        UpdateLineRenderer();
    }
}

/// <summary>A figure that is moved by its clips, or falls as its bones do. What it wears loosely falls off as copies.</summary>
public sealed class FXRagdoll : Component
{
    public ClipPlayer? animator;
    public List<Body3D> rigidbodies = [];
    public List<SceneObject> detachableObjects = [];

    /// <summary>Above all bones.</summary>
    public Transform? rigRoot;

    private bool enableRagdoll;

    public bool IsKinematic
    {
        set
        {
            // Kinematic bones can follow the clips; dynamic ones are left to the physics.
            foreach (var bone in rigidbodies) bone.Kind = value ? BodyKind.Kinematic : BodyKind.Dynamic;
        }
    }

    public bool IsTrigger
    {
        set
        {
            foreach (var bone in rigidbodies)
                if (bone.Get<Collider>() is var shape && shape != null) shape.IsTrigger = value;
        }
    }

    public string LayerName
    {
        set
        {
            foreach (var bone in rigidbodies) bone.Object.Layer = World.Layers.Find(value);
        }
    }

    public Detection CollisionDetecionMode
    {
        set
        {
            foreach (var bone in rigidbodies) bone.Detection = value;
        }
    }

    /// <summary>
    /// Bodies, colliders and clips change over together, since clips still running would pull
    /// against the falling bones. Loose pieces are hidden while it falls and shown again when it is
    /// switched back.
    /// </summary>
    public bool EnableRagdoll
    {
        get => enableRagdoll;
        set
        {
            enableRagdoll = value;
            IsKinematic = !value;
            IsTrigger = !value;
            if (animator != null) animator.Enabled = !value;
            foreach (var loose in detachableObjects)
            {
                if (value)
                {
                    if (!loose.IsActive) return;
                    // The copy is taken before the original is hidden below.
                    Detach(loose);
                }

                loose.SetActive(!value);
            }
        }
    }

    public void FindObjects()
    {
        // Without a root the old list stays as it is.
        if (rigRoot == null) return;
        rigidbodies.Clear();
        rigidbodies.AddRange(rigRoot.Object.GetAllBelow<Body3D>());
        if (animator == null) animator = Get<ClipPlayer>();
    }

    /// <summary>It is nothing but a figure any more.</summary>
    public void RemoveAll()
    {
        foreach (var bone in rigidbodies)
        {
            // Joint and collider go before the body that they belong to. The list is emptied
            // afterwards, or the setters would still reach for destroyed bodies.
            if (bone.Get<Joint>() is var joint && joint != null) joint.DestroyNow();
            if (bone.Get<Collider>() is var shape && shape != null) shape.DestroyNow();
            bone.DestroyNow();
        }

        rigidbodies.Clear();
    }

    private void Detach(SceneObject loose)
    {
        var copy = World.Instantiate(loose);
        // No parent is given to the copy, so it takes the world scale as its own: a piece of scale
        // 1 under a parent of scale 2 gets 2 and keeps its visible size.
        copy.Transform.LocalScale = loose.Transform.WorldScale;
        var effect = copy.Get<FXUtils>();
        if (effect != null) effect.DestroyNow();
        (copy.Transform.Position, copy.Transform.Rotation) = (loose.Transform.Position, loose.Transform.Rotation);
        var body = copy.Get<Body3D>();
        if (body != null) body.Kind = BodyKind.Dynamic;
    }
}
