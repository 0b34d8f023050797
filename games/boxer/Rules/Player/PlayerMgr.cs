/*
 * Follows one finger at a time and makes two things of its stroke: while it is drawn, each counted
 * step flings the fighter in ItemView, and when it ends, the whole stroke goes to the recognizer,
 * which may set off a skill. Pointer messages lead through OnCtrlDown, OnCtrlDrag and OnCtrlUp,
 * which share ctrlDown, finger, line and the point lists. Init needs an arena that LevelMgr has
 * already built, and StartBattle needs the fighter that CreateView makes. The class also passes on
 * damage, bonuses and the death of the fighter, and works out the arrows that point to unseen
 * enemies.
 */
namespace RazoRadidEnter;

/// <summary>The player's side: turns strokes of the finger into punches, and shapes into skills.</summary>
public sealed class PlayerMgr : Manager<PlayerMgr>
{
    public const int DEFAULT_PLAYER_BLOOD = 200;

    private const float RAY_DIS = 100, LIMIT_DRAW = 15, scoreToAccept = 0.75f;
    private const int MostPoints = 1000, BezierPoints = 10, MostArrows = 20;
    private const string Drawn = "Drawn";

    /// <summary>Where a stroke can begin: points of the screen, and places of the surface behind them.</summary>
    private static readonly Rect Screen = new(25, 130, 655, 950), Surface = new(-2.6f, -4.3f, 5.2f, 8.1f);

    private readonly List<LineProxy> lineProxyList = [];
    /// <summary>
    /// What is drawn, at most MostPoints long; data keeps the whole stroke for the recognizer.
    /// </summary>
    private readonly List<Vector3> linePosList = [];
    private readonly List<Vector2> data = [];
    private readonly List<float> angles = [];
    private readonly List<string> names = [];
    /// <summary>
    /// Holds the two lists themselves and is sent again and again, so a hearer that keeps them will
    /// see them change with the next message.
    /// </summary>
    private readonly object[] anglesMessage;
    private Recognizer recognizer = null!;
    private Camera? camera;
    private LineProxy? line;
    private GoalBar? health;
    private SceneObject? heart;
    private Vector2 lastInputPos;
    /// <summary>
    /// On the drawing surface: the last point of the line, the last counted place of the finger,
    /// and, despite its name, a direction of length 1.
    /// </summary>
    private Vector3 lastPos, lastHitPos, lastMovePos;
    /// <summary>
    /// A stroke is under way; it may still earn its one extra move; no skill is running.
    /// </summary>
    private bool ctrlDown, moveContinus, CanMove = true;
    private int finger;

    public PlayerMgr() => anglesMessage = [angles, names];

    public PlayerItemView? ItemView { get; private set; }

    /// <summary>He has begun to fight; before that everybody waits.</summary>
    public bool IsPlayerMove { get; private set; }

    /// <summary>Whether a shape was ever recognised: then nobody has to show it any more.</summary>
    public static bool HasDrawn(string shape) => LocalSave.GetBool(Drawn + shape);

    /// <summary>Who is on the left of somebody that looks from the origin along a is at a positive angle.</summary>
    public static float GetAngle(Vector3 a, Vector3 b, Vector3 origin)
    {
        var u = Vector3.Normalize(a - origin);
        var v = Vector3.Normalize(b - origin);
        // Rounding can push the product just past 1, where Acos gives no number. Looking along +Z,
        // somebody at +X has a cross product with Y = 1 and gets -90; at -X it is 90.
        var angle = MathF.Acos(Math.Clamp(Vector3.Dot(u, v), -1, 1)) * 180 / MathF.PI;
        return Vector3.Cross(u, v).Y > 0 ? -angle : angle;
    }

    public void Init()
    {
        recognizer = ObjectPool.Instance.Get("Env", "Recognizer")!.Get<Recognizer>()!;
        health = World.Find<GoalBar>();
        // LevelMgr announced its first arena before this manager was listening, so the first
        // fighter is made here and later ones on LevelCreateComplete.
        CreateView();
        InitMsg();
    }

    public void StartBattle()
    {
        IsPlayerMove = false;
        ItemView!.TakeControls();
        GetATKTarget();
    }

    public void GetATKTarget()
    {
        if (ItemView is { } view) view.SetTarget(EnemyMgr.Instance.GetNearEnemy(view.BodyTR));
    }

    public void Update()
    {
        if (BattleMgr.Instance.state is not (BattleState.Game or BattleState.GameOver)) return;
        if (ItemView!.TargetTR == null) ItemView.TargetTR = EnemyMgr.Instance.GetNearEnemy(ItemView.BodyTR);
        ItemView.Update();
        // Keys can begin the fight without any stroke.
        if (ItemView.IsLedByKeys) BeginToMove();
        if (health != null) health.Value = ItemView.BloodShare;
        foreach (var drawn in lineProxyList) drawn.Update();
    }

    public void FixedUpdate() => ItemView!.FixedUpdate();

    /// <summary>
    /// The casts must fit what the senders put in: damage has to be a boxed int, for a boxed float
    /// would throw.
    /// </summary>
    private void InitMsg()
    {
        Hear(SendType.CtrlUp, values => OnCtrlUp((PointerEvent)values[0]));
        Hear(SendType.HideLine, _ => OnHideLine());
        Hear(SendType.CtrlDown, values => OnCtrlDown((PointerEvent)values[0]));
        Hear(SendType.CtrlDrag, values => OnCtrlDrag((PointerEvent)values[0]));
        Hear(SendType.EnemyATK, values => OnEnemyATK((int)values[0]));
        Hear(SendType.SkillStart, _ => CanMove = false);
        Hear(SendType.SkillComplete, _ => CanMove = true);
        // BattleMgr decides whether this counts: it ignores the loss once all enemies are beaten.
        Hear(SendType.PlayerDeath, _ => Send.SendMsg(SendType.GameLoss));
        Hear(SendType.TryShowNearEnemy, values => OnShowNearEnemy((List<Vector3>)values[0]));
        Hear(SendType.BeforeBattleBonus, values => OnBeforeBattleBonus((BonusType)values[0]));
        Hear(SendType.GameWin, _ => ItemView!.Celebrate());
        Hear(SendType.PlayerMoveComplete, _ => OnPlayerMoveComplete());
        Hear(SendType.LevelCreateComplete, _ => CreateView());
    }

    private void CreateView()
    {
        // Without a place to stand, the former fighter is kept.
        if (LevelMgr.Instance.PlayerPointTR is not { IsDestroyed: false } spawn) return;
        ItemView?.ClearData();
        ItemView = new();
        ItemView.Init(ObjectPool.Instance.Get("Role", "Player")!);
        ItemView.SetData(spawn);
        ItemView.SetBlood(DEFAULT_PLAYER_BLOOD);
        // Sent last, so that hearers find the fighter placed and with full health.
        Send.SendMsg(SendType.CreatePlayerComplete);
    }

    private void OnCtrlDown(PointerEvent pointer)
    {
        var p = pointer.Position;
        if (!Screen.Contains(p)) return;
        // The newest finger draws.
        EndStroke();
        finger = pointer.Id;
        lastInputPos = p;
        // A miss leaves ctrlDown false, so the next drag tries to begin the stroke again.
        if (CheckHit(p) is not { } hit) return;
        lastHitPos = hit;
        line ??= CreateLine();
        // Set before AddLinePos, which then adds a single point and no curve from the stroke
        // before.
        lastPos = hit;
        AddLinePos(hit);
        ctrlDown = moveContinus = true;
    }

    private void OnCtrlDrag(PointerEvent pointer)
    {
        var p = pointer.Position;
        if (CheckHit(p) is not { } hit) return;
        if (!ctrlDown)
        {
            // A finger that slid in from outside the drawing area begins its stroke here.
            OnCtrlDown(pointer);
            return;
        }

        // Small steps add up, as lastInputPos stays until one counts: from (300, 500), a drag to
        // (312, 509) is exactly 15 away and waits, and (312, 510) counts. An unchanged hit would
        // leave no direction to normalize.
        if (pointer.Id != finger || Vector2.Distance(lastInputPos, p) <= LIMIT_DRAW || hit == lastHitPos) return;
        lastMovePos = Vector3.Normalize(hit - lastHitPos);
        // During a skill the line still grows, but the fighter is not flung.
        if (CanMove)
        {
            // Whoever is near now is the one that he shoots at.
            ItemView!.TargetTR = EnemyMgr.Instance.GetNearEnemy(ItemView.BodyTR);
            ItemView.MoveToTarget(lastMovePos.X, lastMovePos.Y);
        }

        lastInputPos = p;
        lastHitPos = hit;
        AddLinePos(hit);
        BeginToMove();
    }

    private void BeginToMove()
    {
        if (IsPlayerMove) return;
        IsPlayerMove = true;
        GameSigns.HideHint(World);
    }

    private void OnCtrlUp(PointerEvent pointer)
    {
        if (pointer.Id == finger) EndStroke();
    }

    private void EndStroke()
    {
        if (!ctrlDown) return;
        // The recognizer gets a copy, because data is emptied below while another thread reads.
        CoDelegator.Coroutine(RecognizeShape([.. data]));
        line?.HideLine();
        ctrlDown = false;
        // The old line fades by itself in lineProxyList, and the next stroke takes another.
        line = null;
        data.Clear();
        linePosList.Clear();
    }

    private void OnBeforeBattleBonus(BonusType type)
    {
        Log.Info($"bonusType {type}");
        ItemView!.SetBonusEffect(type);
        ParticleMgr.Instance.CreateParticle(ParticleType.Fx_skill_3, ItemView.ItemGO.Transform, default);
    }

    private void OnEnemyATK(int damage)
    {
        ItemView!.BeAtk(damage);
        if (heart == null && health != null) heart = health.Transform.FindDeep(health.Icon) is { } sign ? sign.Object : null;
        if (heart != null) ToolMgr.Instance.FlashGo(heart, 1);
    }

    private void OnPlayerMoveComplete()
    {
        // Only while the finger is still down, and once for each stroke.
        if (!ctrlDown || !moveContinus) return;
        ItemView!.MoveContinus(lastMovePos.X, lastMovePos.Y);
        moveContinus = false;
    }

    private System.Collections.IEnumerator RecognizeShape(List<Vector2> stroke)
    {
        var world = World;
        world.BeginWork();
        var work = Task.Run(() =>
        {
            try
            {
                return recognizer.Recognize(stroke);
            }
            finally
            {
                // Matches BeginWork even if the recognizer throws.
                world.EndWork();
            }
        });
        // Known a frame later, on busy machines too: the same strokes make the same fight.
        yield return null;
        // Result waits if the work is not done yet. The fight may have ended since the stroke, so
        // the state is checked now.
        if (work.Result is var (template, score) && score >= scoreToAccept && BattleMgr.Instance.state == BattleState.Game) RecognizeCallBack(template.Id);
    }

    private void RecognizeCallBack(string id)
    {
        // Templates whose id is not a DrawType set off nothing.
        if (!Enum.TryParse<DrawType>(id, out var shape)) return;
        LocalSave.SetBool(Drawn + id, true);
        ItemView!.UseSkill(shape);
    }

    /// <summary>The place on the drawing surface that a point of the screen shows.</summary>
    private Vector3? CheckHit(Vector2 p)
    {
        if (camera == null) camera = World.FindTagged("UICamera")!.Get<Camera>();
        return ToolMgr.Instance.RayToPoint(p, RAY_DIS, "Default", camera!);
    }

    private LineProxy CreateLine()
    {
        // A fading line is still in Use, so the list grows only when none is free.
        if (lineProxyList.Find(static free => free.State == ItemState.None) is not { } made)
        {
            made = new(ObjectPool.Instance.Get("Env", "Line")!);
            lineProxyList.Add(made);
        }

        made.SetData();
        return made;
    }

    private void AddLinePos(Vector3 q)
    {
        // Points outside are dropped and lastPos stays, so the line goes on from its last point
        // inside.
        if (!Surface.Contains(new Vector2(q.X, q.Y))) return;
        // The middle point lies halfway, so the curve is straight and merely fills the gap with
        // points.
        if (q == lastPos) AddPos(q);
        else
            foreach (var point in ToolMgr.Instance.Bezier(lastPos, (lastPos + q) / 2, q, BezierPoints)) AddPos(point);
        lastPos = q;
        line?.SetLine(linePosList);
    }

    private void AddPos(Vector3 point)
    {
        if (linePosList.Count >= MostPoints) linePosList.RemoveAt(0);
        linePosList.Add(point);
        data.Add(new(point.X, point.Y));
    }

    private void OnHideLine()
    {
        // Unlike EndStroke, this drops the stroke unrecognised and frees the lines without a fade.
        foreach (var drawn in lineProxyList) drawn.ClearData();
        line = null;
        ctrlDown = false;
        data.Clear();
        linePosList.Clear();
    }

    /// <summary>Arrows at the edge show where those are who cannot be seen.</summary>
    private void OnShowNearEnemy(List<Vector3> places)
    {
        var own = ItemView!.BodyTR.Position;
        // Nearest first, so that the limit of MostArrows leaves out the farthest. This reorders
        // the sender's own list.
        places.Sort((a, b) => Vector3.DistanceSquared(a, own).CompareTo(Vector3.DistanceSquared(b, own)));
        angles.Clear();
        names.Clear();
        foreach (var place in places)
        {
            var seen = CameraMgr.Instance.camera.WorldToView(place);
            // Both view coordinates run from 0 to 1 inside the picture, and Z is positive in front
            // of the camera.
            if (seen is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 }) continue;
            angles.Add(GetAngle(own + Vector3.UnitZ, place, own));
            names.Add(NameAt(place));
            if (angles.Count == MostArrows) break;
        }

        // Sent with empty lists too, when nobody is out of sight.
        Send.SendMsg(SendType.ShowNearEnemy, anglesMessage);
    }

    private static string NameAt(Vector3 place)
    {
        // Found by exactly equal position, so an enemy that has moved since the list was made gets
        // an empty name.
        foreach (var enemy in EnemyMgr.Instance.EnemyItemViewList)
            if (enemy.BodyTR.Position == place) return enemy.ItemGO.Name;
        return "";
    }
}
