using Quib;

namespace DiviveZeri.JaroNodeRope;

/// <summary>
/// Builds where the finger is lifted: a new joint, tied to the nearest ones. While the finger is down it shows the beams that there would be.
/// </summary>
public sealed partial class JaroNodeRopePlayer : QuibMono
{
    private const int MostBeams = 3;
    private const int Few = 3;
    private const float FirstPause = 0.5f;

    /// <summary>How near to a joint something may be without hiding it.</summary>
    private const float Elbowroom = 0.3f;

    private const int Walls = 1 << Layer.Ground | 1 << Layer.Obstacle;

    private readonly List<Collider> near = [];
    private readonly List<JaroNodeRopePoint> chosen = [];
    private JaroNodeRopeQuibLevel level = null!;
    private JaroNodeRopeInputMgr? input;

    public JaroNodeRopePoint? point;
    public JaroNodeRopeLine? line;
    public SceneObject? pointInBox;

    /// <summary>All joints and beams are below it, also those that a level begins with.</summary>
    public Transform? pointPool;

    public JaroNodeRopePointBox? pointBox;

    /// <summary>Beams that are only planned, one unit long along x.</summary>
    public List<Transform> listPreviewLine = [];

    /// <summary>Marks the height that was reached.</summary>
    public SceneObject? resultLine;

    public SceneObject? flag;

    /// <summary>How far a joint may be from those that it is tied to.</summary>
    public float BuildRange = 2.8f;

    /// <summary>How far above the tower the camera looks.</summary>
    public float CameraPosOffset = 2;

    public float clickCD = 0.2f;

    /// <summary>How many joints there are at the start; the level's row in the table decides.</summary>
    public int pointNum = 5;

    /// <summary>The tower reached its goal.</summary>
    public bool isArrived;

    public List<JaroNodeRopePoint> listPoint { get; } = [];

    public List<JaroNodeRopeNode> listNode { get; } = [];

    /// <summary>The joints in the box, the next one first.</summary>
    public List<SceneObject> listPointUsable => pointBox!.Content;

    public int usablePointNum => listPointUsable.Count;

    public JaroNodeRopePoint? highestPoint { get; private set; }

    public bool isLongPress { get; private set; }

    public bool canClick { get; private set; }

    private UIMgr Signs => Root.Manager<UIMgr>()!;

    private QuibVfxMgr Effects => Root.Manager<QuibVfxMgr>()!;

    private QuibSfxMgr Sounds => Root.Manager<QuibSfxMgr>()!;

    /// <summary>Fills the box.</summary>
    public void InitPointBox()
    {
        listPointUsable.Clear();
        AddPointToBox(pointNum);
    }

    public void AddPointToBox(int num)
    {
        for (var i = 0; i < num; i++)
        {
            var loose = World.Instantiate(pointInBox!, level.Transform);
            loose.Transform.Position = pointBox!.NextPlace;
            loose.SetActive(true);
            loose.Get<Body2D>()!.AddForce(new(World.Dice.Range(-1f, 1f), World.Dice.Range(0f, 2f), 0), Push.Velocity);
            listPointUsable.Add(loose);
        }
    }

    /// <summary>The joints that one at a place would be tied to: the nearest that nothing hides, if one of them belongs to the tower.</summary>
    public IReadOnlyList<JaroNodeRopePoint> GetClosetPoint(Vector3 place)
    {
        near.Clear();
        chosen.Clear();
        World.Physics2D.OverlapAll(Probe.Ball(BuildRange), place, into: near);
        var nearest = near.Select(collider => collider.Get<JaroNodeRopePoint>()).OfType<JaroNodeRopePoint>().Where(joint => joint.isActive).Distinct()
            .OrderBy(joint => Vector3.DistanceSquared(joint.Transform.Position, place)).Take(MostBeams);
        foreach (var joint in nearest)
        {
            var way = joint.Transform.Position - place;
            var length = way.Length() - Elbowroom;
            if (length <= 0 || World.Physics2D.Ray(place, way, length, Walls, triggers: false) is null) chosen.Add(joint);
        }

        if (!chosen.Exists(joint => joint.isMainPoint)) chosen.Clear();
        return chosen;
    }

    public JaroNodeRopeNode CreatNode(JaroNodeRopePoint start, JaroNodeRopePoint end)
    {
        start.isMainPoint = end.isMainPoint |= start.isMainPoint;
        var beam = World.Instantiate(line!, pointPool);
        beam.m_startPoint = start;
        beam.m_endPoint = end;
        beam.Object.SetActive(true);
        var node = Know(beam);
        foreach (var joint in new[] { start, end })
        {
            if (joint is { type: EPointType.Prop, isConnected: false })
            {
                Effects.PlayVfxForAWhile("003_MINI_EF_build_02_lianjiedian", 3, joint.Transform.Position, parent: joint.Transform);
                if (joint.GetAbove<JaroNodeRopeRope>() != null) joint.SetBlack();
            }

            joint.isConnected = true;
        }

        foreach (var joint in new[] { start, end })
            if (joint.type == EPointType.Finish && joint.GetAbove<JaroNodeRopeFinishNode>() is { } goal) goal.SetFinish();
        return node;
    }

    /// <summary>From now on these two and their beam stay where they are.</summary>
    public void FixNode(JaroNodeRopeNode node)
    {
        node.startPoint.OnFixed();
        node.endPoint.OnFixed();
        node.line.OnFixed();
        Effects.PlayVfxForAWhile("003_MINI_EF_build_09_gangjinbaozha", 0.5f, node.position, scaler: new(0.6f));
    }

    public void FixAllNode(float delayTime) => this.CallLater(() =>
    {
        foreach (var node in listNode.ToArray()) FixNode(node);
    }, delayTime);

    protected override void OnCreate()
    {
        level = GetAbove<JaroNodeRopeQuibLevel>(true)!;
        foreach (var joint in pointPool!.Object.GetAllBelow<JaroNodeRopePoint>()) listPoint.Add(joint);
        foreach (var beam in pointPool.Object.GetAllBelow<JaroNodeRopeLine>()) Know(beam);
        UpDateHighestNode();
        this.CallLater(() =>
        {
            canClick = true;
            World.Input.PressAgain();
        }, FirstPause);
    }

    protected override void OnEnable()
    {
        input = Root.Manager<JaroNodeRopeInputMgr>()!;
        input.onPointerDown += OnPointerDown;
        input.onPointerUp += OnPointerUp;
    }

    protected override void OnDisable()
    {
        if (input == null) return;
        input.onPointerDown -= OnPointerDown;
        input.onPointerUp -= OnPointerUp;
    }

    protected override void OnUpdate()
    {
        if (isLongPress && input!.ped != null && PlaceOf(input.ped) is var place) UpdateLineRenderer(GetClosetPoint(place), place);
        // The level has ended below the finger, and nobody hears it leave.
        else if (isLongPress) OnPointerUp();
        UpDateHighestNode();
        Signs.uiDistance!.Refresh((int)MathF.Max(0, (level.finishNode!.Transform.Position.Y - highestPoint!.Transform.Position.Y) * 10));
    }

    private void OnPointerDown()
    {
        if (usablePointNum < 1 || input!.ped is not { } finger) return;
        Effects.PlayVfxForAWhile("003_MINI_EF_build_03_dianji", 3, PlaceOf(finger));
        Sounds.PlaySfxForAWhile("ClickPoint", 1);
        pointBox!.SetFade();
        isLongPress = canClick;
    }

    private void OnPointerUp()
    {
        pointBox!.ResetFade();
        HideLineRenderer();
        var wasPressed = isLongPress;
        isLongPress = false;
        if (!canClick || !wasPressed || World.Input.WasTaken || input!.ped is not { } finger) return;
        var place = PlaceOf(finger);
        if (usablePointNum > 0 && GetClosetPoint(place).Count > 0) Build(place);
        if (usablePointNum > Few)
        {
            pointBox.StopeWarning();
            return;
        }

        pointBox.Warning();
        level.CheckGameResult();
    }

    private void Build(Vector3 place)
    {
        level.MoveGuide();
        GameSigns.HideHint(World);
        TakeFromBox();
        var made = AddPoint(place);
        foreach (var joint in chosen) joint.isMainPoint = true;
        foreach (var joint in chosen.ToArray()) CreatNode(joint, made);
        UpDateHighestNode();
        UpDateCameraPos();
        canClick = false;
        this.CallLater(() => canClick = true, clickCD);
    }

    private JaroNodeRopePoint AddPoint(Vector3 place)
    {
        var made = World.Instantiate(point!, pointPool);
        made.Transform.Position = place with { Z = 0 };
        made.Object.SetActive(true);
        listPoint.Add(made);
        return made;
    }

    private void TakeFromBox()
    {
        listPointUsable[0].Destroy();
        listPointUsable.RemoveAt(0);
    }

    private JaroNodeRopeNode Know(JaroNodeRopeLine beam)
    {
        var start = beam.m_startPoint!;
        var end = beam.m_endPoint!;
        foreach (var (one, other) in new[] { (start, end), (end, start) })
        {
            if (!one.listConLines.Contains(beam)) one.listConLines.Add(beam);
            if (!one.listConPoints.Contains(other)) one.listConPoints.Add(other);
        }

        var node = new JaroNodeRopeNode(start, end, beam, (start.Transform.Position + end.Transform.Position) / 2);
        listNode.Add(node);
        return node;
    }

    public void UpDateHighestNode()
    {
        if (listNode.Count == 0) return;
        // What the fire took is no longer part of the tower.
        var top = listNode.MaxBy(node => node.line.Object.IsActive ? node.position.Y : float.MinValue);
        highestPoint = top.startPoint.Transform.Position.Y > top.endPoint.Transform.Position.Y ? top.startPoint : top.endPoint;
    }

    /// <summary>The camera goes up with the tower, never down.</summary>
    public void UpDateCameraPos()
    {
        var height = highestPoint!.Transform.Position.Y + CameraPosOffset;
        var eye = Root.Manager<CameraMgr>()!.mainCam!;
        if (eye.Transform.Position.Y < height && eye.Get<JaroNodeRopeCameraFollow>() is { } follower) follower.UpdateCameraPos(height);
    }

    /// <summary>Shows the beams that there would be.</summary>
    public void UpdateLineRenderer(IReadOnlyList<JaroNodeRopePoint> joints, Vector3 place)
    {
        for (var i = 0; i < listPreviewLine.Count; i++)
        {
            var beam = listPreviewLine[i];
            beam.Object.SetActive(i < joints.Count);
            if (i >= joints.Count) continue;
            var way = joints[i].Place - place;
            beam.SetPose(place, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X)));
            beam.LocalScale = new(way.Length(), 1, 1);
        }
    }

    public void HideLineRenderer()
    {
        foreach (var beam in listPreviewLine) beam.Object.SetActive(false);
    }

    private Vector3 PlaceOf(PointerEvent finger)
    {
        var camera = Root.Manager<CameraMgr>()!.mainCam!;
        return camera.ScreenToWorld(new(finger.Position, -camera.Transform.Position.Z)) with { Z = 0 };
    }
}
