namespace RurireziVodevezod;

/// <summary>Pull back anywhere on the screen: the shot goes the other way, the farther the harder.</summary>
public sealed class TouchControl : Component
{
    /// <summary>Levels that show the way that hits.</summary>
    public const int GuidedLevels = 8;

    private const float minDistance = 0.5f, LongestPull = 3, SpeedOfPull = 15;

    /// <summary>So near to the right speed the dots turn green.</summary>
    private const float Exactness = 0.9f;

    /// <summary>Dots of the screen that a unit has while nobody pulls.</summary>
    private const float DotsOfUnit = 79;

    public Parabola _parabola = null!;

    private Vector2 start, lixiangliang, exactVel;
    private float maxDistance = LongestPull;
    private bool isDragging;

    private static RurireziVodevezodLevelEnter Duel => RurireziVodevezodLevelEnter.Ins!;

    private static bool IsGuided => Duel.levelId <= GuidedLevels;

    protected override void OnUpdate()
    {
        var input = World.Input;
        if (Duel.state != STATE.PLAYER || !Duel.Eye.IsThere && !isDragging)
        {
            isDragging = false;
            return;
        }

        if (input.WentDown && !World.Pointers.IsOverInterface(input.Position)) OnDragStart();
        if (!isDragging) return;
        if (input.WentUp) OnDragEnd();
        else OnDrag();
    }

    /// <summary>Back from the finger to where it began, in units of the screen's middle: the camera steps back meanwhile.</summary>
    private Vector2 Pull() => (start - World.Input.Position) / DotsOfUnit;

    private void OnDragStart()
    {
        (isDragging, start) = (true, World.Input.Position);
        GameSigns.HideHint(World);
        Duel.CloseFingerTip();
        if (!IsGuided) return;
        var (from, rival) = (Duel.player.Hand, Duel.enemy.Feet + new Vector2(0, 1.3f));
        exactVel = Flight.Exact(from, rival, Flight.GuideTop);
        maxDistance = exactVel.Length() / SpeedOfPull;
        _parabola.ShowExact(from, exactVel);
    }

    private void OnDrag()
    {
        var pull = Pull();
        var distance = Math.Min(pull.Length(), maxDistance);
        if (distance < minDistance)
        {
            lixiangliang = Vector2.Zero;
            _parabola.Hide();
            Duel.player.StopRotate();
            return;
        }

        lixiangliang = Vector2.Normalize(pull) * distance * SpeedOfPull;
        var percent = (distance - minDistance) / (maxDistance - minDistance) * 100;
        Duel.Eye.SetView(percent);
        Duel.player.SetRotate(lixiangliang);
        var isExact = IsGuided && Vector2.Distance(lixiangliang, exactVel) < Exactness;
        _parabola.Show();
        _parabola.updatefather(Duel.player.Hand, lixiangliang, isExact);
        _parabola.CalculateAngle((int)(MathF.Atan2(lixiangliang.Y, lixiangliang.X) * 180 / MathF.PI), (int)percent);
    }

    private void OnDragEnd()
    {
        isDragging = false;
        _parabola.Hide();
        _parabola.HideLast();
        Duel.Eye.SetView(0);
        if (lixiangliang == Vector2.Zero) Duel.player.StopRotate();
        else
        {
            if (!IsGuided) _parabola.UpdateLast(Duel.player.Hand, lixiangliang);
            Duel.player.AddForce(lixiangliang);
        }

        lixiangliang = Vector2.Zero;
    }
}

/// <summary>Draws the first stretch of a flight: the rest is skill. From the ninth level on also that of the last shot.</summary>
public sealed class Parabola : Component
{
    private const int pointCount = 10;
    private const float addFloat = 0.0165f, Above = 4.2f;

    private static readonly Color Exact = Color.Rgb(0x35D69C);

    public SpriteRenderer Dot = null!;
    public TextRenderer Label = null!;

    private readonly List<SpriteRenderer> line = [], other = [];
    private (Vector2 From, Vector2 Speed)? last;

    /// <summary>The numbers, and beside them the last shot.</summary>
    public void Show()
    {
        Label.Object.SetActive(true);
        ShowLast();
    }

    /// <summary>The shot as it is aimed now.</summary>
    public void updatefather(Vector2 bird, Vector2 push, bool exactFlag)
    {
        Draw(line, bird, push, exactFlag ? Exact : Color.White, 0.3f);
        Label.Transform.Position = new(bird.X - 0.4f, bird.Y - 1.5f + Above, -2);
    }

    public void CalculateAngle(int angle, int forcePercent) => Label.Text = $"{angle}°  {forcePercent}%";

    /// <summary>The one that hits.</summary>
    public void ShowExact(Vector2 bird, Vector2 push) => Draw(other, bird, push, Exact, 0.36f);

    /// <summary>That was a shot: the next one is aimed beside it.</summary>
    public void UpdateLast(Vector2 bird, Vector2 push) => last = (bird, push);

    public void ShowLast()
    {
        if (last is { } before) Draw(other, before.From, before.Speed, Color.White.Fade(0.45f), 0.24f);
    }

    public void Hide()
    {
        foreach (var dot in line) dot.Object.SetActive(false);
        Label.Object.SetActive(false);
    }

    public void HideLast()
    {
        foreach (var dot in other) dot.Object.SetActive(false);
    }

    private void Draw(List<SpriteRenderer> dots, Vector2 from, Vector2 speed, Color color, float size)
    {
        while (dots.Count < pointCount) dots.Add(World.Instantiate(Dot, Transform));
        foreach (var (i, dot) in dots.Index())
        {
            var time = (i + 1) * addFloat;
            dot.Object.SetActive(true);
            dot.Color = color;
            dot.Transform.Position = new(Flight.At(from, speed, time), -1.6f);
            dot.Transform.LocalScale = new(size * (1.4f - i * 0.06f) / 0.14f);
        }
    }
}
