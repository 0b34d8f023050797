namespace BriskJuJiJuRen.BriskJuJiJuRen;

/// <summary>A finger anywhere turns the view: it aims while it is down, and weapons fire while it is down or when it leaves.</summary>
public sealed class TouchController : Component, IOneFinger, IPointerDown, IDrag, IPointerUp
{
    private const float DegreesPerDot = 0.05f, HighestTurn = 60, WidestTurn = 80;

    public Camera camera = null!;

    /// <summary>In each frame while a finger is down.</summary>
    public EventList JQFire = new();

    public EventList JJFire = new();
    public EventList JJAim = new();

    [field: NotStored] public bool onFire { get; private set; }

    void IPointerDown.OnPointerDown(PointerEvent pointer)
    {
        onFire = BriskJuJiJuRenEnter.Instance.State() == GAME_STATE.PLAYING && !LevelEnter.Instance!.BeEnd;
        if (!onFire) return;
        GameSigns.HideHint(World);
        JJAim.Raise();
    }

    void IDrag.OnDrag(PointerEvent pointer)
    {
        if (!onFire) return;
        var turn = Rotation.Wrap(camera.Transform.LocalEuler);
        var way = pointer.Movement * DegreesPerDot;
        camera.Transform.LocalEuler = new(Limit(turn.X - way.Y, HighestTurn), Limit(turn.Y + way.X, WidestTurn), turn.Z);
    }

    void IPointerUp.OnPointerUp(PointerEvent pointer)
    {
        if (!onFire) return;
        onFire = false;
        if (!World.Input.WasTaken) JJFire.Raise();
        PlayingUIManage.Instance!.OnCloseAim();
    }

    /// <summary>It would not hear the finger go.</summary>
    protected override void OnDisable()
    {
        if (onFire && !World.IsClosed) PlayingUIManage.Instance!.OnCloseAim();
        onFire = false;
    }

    protected override void OnUpdate()
    {
        if (onFire) JQFire.Raise();
    }

    private static float Limit(float degrees, float most) => Math.Clamp(degrees > 180 ? degrees - 360 : degrees, -most, most);
}

/// <summary>The sight, what was hit, and how strong a shot is.</summary>
public sealed class PlayingUIManage : Component
{
    private const float WideView = 80, ZoomSeconds = 0.3f, MarkSeconds = 0.7f;

    /// <summary>One child for each kind of weapon.</summary>
    public Transform Aim = null!;

    /// <summary>For a hit on head, arm and leg.</summary>
    public List<Sprite> MinzhongSprites = [];

    public Image MinZhongIcon = null!;

    /// <summary>What balloons add. Its parent is hidden until then.</summary>
    public Text HarmAdd = null!;

    /// <summary>What a shot does.</summary>
    public Text HarmText = null!;

    public Text Magazine = null!;
    public GoalBar Saved = null!;

    private int people;
    private int shownBullets = -1;

    public static PlayingUIManage? Instance => Only<PlayingUIManage>.Instance;

    public void OnSelectAim(int type)
    {
        foreach (var sight in Aim) sight.Object.SetActive(sight.SiblingIndex == type);
    }

    public void OnOpenAim(float viewValue) => Show(true, viewValue);

    public void OnCloseAim() => Show(false, WideView);

    public void OnMingzhong(int type)
    {
        MinZhongIcon.KillTweens();
        MinZhongIcon.Transform.KillTweens();
        MinZhongIcon.Sprite = MinzhongSprites[type];
        MinZhongIcon.Opacity = 1;
        MinZhongIcon.Transform.LocalScale = Vector3.One;
        MinZhongIcon.Object.SetActive(true);
        MinZhongIcon.Transform.PunchScale(new(0.4f), 0.3f);
        MinZhongIcon.OpacityTo(0, 0.3f).Delay(MarkSeconds);
    }

    /// <summary>The weapon is ready, or has become stronger.</summary>
    public void ShowHarm(float harm, float factor)
    {
        HarmText.Content = $"{harm:0}";
        if (factor <= 1) return;
        HarmAdd.Content = $"x{factor:0.0}";
        HarmAdd.Transform.Parent!.Object.SetActive(true);
        foreach (var sign in new[] { HarmAdd, HarmText }) sign.Transform.Parent!.PunchScale(new(0.5f), 0.5f);
    }

    protected override void OnCreate() => Only<PlayingUIManage>.Instance = this;

    protected override void OnStart() => people = LevelEnter.Instance!.XiaoRen.ChildCount;

    protected override void OnUpdate()
    {
        var level = LevelEnter.Instance!;
        Saved.Value = level.XiaoRen.ChildCount / (float)people;
        if (shownBullets != level.gun.danJia) Magazine.Content = $"{shownBullets = level.gun.danJia}";
    }

    private void Show(bool isAiming, float view)
    {
        Aim.Object.SetActive(isAiming);
        LevelEnter.Instance!.gameCamera.FieldOfViewTo(view, ZoomSeconds);
    }
}

/// <summary>How strong a giant still is, over its head; at the edge of the screen an arrow while it is elsewhere, and how far it has to go.</summary>
public sealed class TaiTanXueTiao : Component
{
    private const float Edge = 46, Top = 190, Above = 14, DistanceAside = 78, RowHeight = 112, BelowFace = 48;

    /// <summary>Of a head, from the neck on.</summary>
    private const float AboveHead = 1.3f;

    public TaiTanController Giant = null!;
    public Bar Health = null!;

    /// <summary>The same as a number, to be compared with what a shot does.</summary>
    public Text Number = null!;

    public Image Arrow = null!;
    public Text Distance = null!;

    /// <summary>Who it is that the arrow tells of.</summary>
    public Image Face = null!;

    /// <summary>All giants stand on the horizon: so that their arrows do not lie on each other, each has a height of its own.</summary>
    public int Row;

    private int shownHealth = -1, shownDistance = -1;

    protected override void OnLateUpdate()
    {
        var isThere = Giant != null && !Giant.IsDown && !LevelEnter.Instance!.BeEnd;
        Health.Object.SetActive(false);
        Arrow.Object.SetActive(false);
        Distance.Object.SetActive(false);
        Face.Object.SetActive(false);
        if (!isThere) return;
        var eye = World.MainCamera!;
        var head = Giant!.Head.ToWorld(new(0, AboveHead, 0));
        var size = eye.PixelSize;
        var place = eye.WorldToScreen(head).AsVector2();
        var isAhead = eye.WorldToView(head).Z > 0;
        if (!isAhead) place = size - place;
        var kept = Vector2.Clamp(place, new(Edge), size - new Vector2(Edge, Top));
        if (isAhead && MathF.Abs(place.X - kept.X) < Edge && place.Y > 0 && place.Y < size.Y)
        {
            Health.Object.SetActive(true);
            Health.Value = Math.Max(0, Giant.bloodVolume / Giant.defultBV);
            var health = (int)Giant.bloodVolume;
            if (shownHealth != health) Number.Content = $"{shownHealth = health}/{(int)Giant.defultBV}";
            ((Rectangle)Health.Transform).AnchoredPosition = kept + new Vector2(0, Above);
            return;
        }

        Arrow.Object.SetActive(true);
        Distance.Object.SetActive(true);
        Face.Object.SetActive(true);
        if (kept.Y == place.Y) kept.Y = size.Y / 2 + (Row - 1) * RowHeight;
        Arrow.Rectangle.AnchoredPosition = kept;
        var way = place - size / 2;
        Arrow.Transform.LocalEuler = new(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
        var distance = (int)Vector3.Distance(Giant.Transform.Position, eye.Transform.Position);
        if (shownDistance != distance) Distance.Content = $"{shownDistance = distance} m";
        var aside = kept + new Vector2(place.X < size.X / 2 ? DistanceAside : -DistanceAside, 0);
        Face.Rectangle.AnchoredPosition = aside;
        Distance.Rectangle.AnchoredPosition = aside - new Vector2(0, BelowFace);
    }
}
