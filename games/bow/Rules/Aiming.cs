namespace RurireziVodevezod;

/// <summary>Pull back anywhere on the screen: the shot goes the other way, the farther the harder.</summary>
public sealed class TouchControl : Component
{
    /// <summary>Levels that show the way that hits.</summary>
    public const int GuidedLevels = 8;

    private const float minDistance = 0.5f, SpeedOfPull = 15;

    /// <summary>So near to the right speed the dots turn green.</summary>
    private const float Exactness = 0.7f;

    /// <summary>Dots of the screen that a unit has while nobody pulls.</summary>
    private const float DotsOfUnit = 79;

    public Parabola _parabola = null!;

    /// <summary>How far one can pull. Where the way is shown, exactly as far as it takes.</summary>
    public float maxDistance = 3;

    /// <summary>How heavy shots are, and how high above both ends the way goes that is shown.</summary>
    public float exactGravity = 2, YThanTarget = 3;

    private Player _player = null!;
    private Vector2 m_StartPosition, lixiangliang, exactVel;
    private bool m_isDragging;

    /// <summary>A finger is down already, and begins to pull as soon as one can aim.</summary>
    private bool isEarly;

    /// <summary>The player's shots.</summary>
    public Flight Flight => new(exactGravity * -World.Physics2D.Gravity.Y);

    private static RurireziVodevezodLevelEnter Duel => RurireziVodevezodLevelEnter.Ins;

    private static bool IsGuided => Duel.levelId <= GuidedLevels;

    /// <summary>Both are there.</summary>
    public object? Init(object[] arg)
    {
        _player = Duel.player;
        return null;
    }

    /// <summary>The shot that is shown, which hits where nothing is in its way.</summary>
    public Vector2 ExactShot() => Flight.Exact(Duel.player.Hand, Duel.enemy.Feet + new Vector2(0, 1.3f), YThanTarget);

    protected override void OnCreate() => EventMgr.RegisterEvent(nameof(EventEnum.Init), Init);

    protected override void OnUpdate()
    {
        var input = World.Input;
        if (Duel.state != STATE.PLAYER || !m_isDragging && !Duel.Eye.IsThere)
        {
            m_isDragging = false;
            isEarly = input.IsHeld;
            return;
        }

        if ((input.WentDown || isEarly) && !World.Pointers.IsOverInterface(input.Position)) OnDragStart();
        isEarly = false;
        if (!m_isDragging) return;
        if (input.IsHeld) OnDrag();
        else OnDragEnd();
    }

    private void OnDragStart()
    {
        m_isDragging = true;
        // A quick finger has moved on in the frame in which it came.
        m_StartPosition = World.Input.WentDown ? World.Input.Way[0] : World.Input.Position;
        GameSigns.HideHint(World);
        Duel.CloseFingerTip();
        if (IsGuided) ExactShoot();
    }

    private void ExactShoot()
    {
        exactVel = ExactShot();
        maxDistance = exactVel.Length() / SpeedOfPull;
        _parabola.ShowExact(Flight, _player.Hand, exactVel);
    }

    private void OnDrag()
    {
        // Back from the finger to where it began, in units of the screen's middle: the camera sees more and more meanwhile.
        var pull = (m_StartPosition - World.Input.Position) / DotsOfUnit;
        var distance = Math.Min(pull.Length(), maxDistance);
        if (distance < minDistance)
        {
            if (lixiangliang != Vector2.Zero) _player.StopRotate();
            lixiangliang = Vector2.Zero;
            _parabola.Hide();
            // The last shot is there to aim beside it, the green dots for the whole pull.
            if (!IsGuided) _parabola.HideLast();
            return;
        }

        lixiangliang = Vector2.Normalize(pull) * distance * SpeedOfPull;
        var forcePercent = (int)((distance - minDistance) / (maxDistance - minDistance) * 100);
        Duel.Eye.SetView(forcePercent);
        _player.SetRotate(lixiangliang);
        _parabola.Show(Flight, _player.Hand);
        _parabola.updatefather(Flight, _player.Hand, lixiangliang, IsGuided && Vector2.Distance(lixiangliang, exactVel) < Exactness);
        _parabola.CalculateAngle((int)(MathF.Atan2(lixiangliang.Y, lixiangliang.X) * 180 / MathF.PI), forcePercent);
    }

    private void OnDragEnd()
    {
        m_isDragging = false;
        _parabola.Hide();
        _parabola.HideLast();
        if (lixiangliang == Vector2.Zero) return;
        // Nobody has let go of it here.
        if (World.Input.WasTaken || !World.Input.WentUp)
        {
            _player.StopRotate();
            Duel.Eye.SetView(0);
        }
        else
        {
            if (!IsGuided) _parabola.UpdateLast(lixiangliang);
            _player.AddForce(lixiangliang);
        }

        lixiangliang = Vector2.Zero;
    }
}

/// <summary>Draws the first stretch of a flight: the rest is skill. From the ninth level on also that of the last shot.</summary>
public sealed class Parabola : Component
{
    private const int pointCount = 10;
    private const float addFloat = 0.0165f, Above = 2.7f, Depth = -1.6f;

    private static readonly Color Exact = Color.Rgb(0x35D69C), Pale = Color.White.Fade(0.45f);

    /// <summary>The shot as it is aimed now, and beside it the one that hits, or the one before.</summary>
    public LineRenderer line = null!, lastLine = null!;

    public TextRenderer angleText = null!, forceText = null!;

    private Vector2 lastVec;
    private (int Angle, int Force) shown = (0, -1);

    /// <summary>The numbers, and beside them the last shot, from where one stands now.</summary>
    public void Show(Flight flight, Vector2 bird)
    {
        var group = angleText.Transform.Parent!;
        group.Object.SetActive(true);
        group.Position = new(bird.X - 0.4f, bird.Y + Above, -2);
        if (lastVec != Vector2.Zero) Draw(lastLine, flight, bird, lastVec, Pale);
    }

    public void updatefather(Flight flight, Vector2 bird, Vector2 push, bool exactFlag) => Draw(line, flight, bird, push, exactFlag ? Exact : Color.White);

    public void CalculateAngle(int angle, int forcePercent)
    {
        if (shown == (angle, forcePercent)) return;
        shown = (angle, forcePercent);
        angleText.Text = $"{angle}°";
        forceText.Text = $"{forcePercent}%";
    }

    /// <summary>The one that hits.</summary>
    public void ShowExact(Flight flight, Vector2 bird, Vector2 push) => Draw(lastLine, flight, bird, push, Exact);

    /// <summary>That was a shot: the next one is aimed beside it.</summary>
    public void UpdateLast(Vector2 push) => lastVec = push;

    public void Hide()
    {
        line.Object.SetActive(false);
        angleText.Transform.Parent!.Object.SetActive(false);
    }

    public void HideLast() => lastLine.Object.SetActive(false);

    private static void Draw(LineRenderer way, Flight flight, Vector2 from, Vector2 speed, Color color)
    {
        way.Points.Clear();
        for (var i = 1; i <= pointCount; i++) way.Points.Add(new(flight.At(from, speed, i * addFloat), Depth));
        way.Look.Color = color;
        way.Object.SetActive(true);
    }
}

/// <summary>Lets the picture of its line run along it.</summary>
public sealed class TextureOffset : Component
{
    /// <summary>How much of the picture runs by in each sixtieth of a second.</summary>
    public float moveSpeed = 0.05f;

    private ValueSet mat = null!;
    private float offset;

    protected override void OnStart() => mat = Get<LineRenderer>()!.Values;

    protected override void OnUpdate()
    {
        offset = (offset + moveSpeed * 60 * Clock.Delta) % 1;
        mat.Set("_MainTex_ST", new Vector4(1, 1, -offset, 0));
    }
}
