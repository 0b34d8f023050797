namespace ZevireVirevav;

/// <summary>The head of the arm. A finger anywhere on the screen steers it, at one speed however far it is pulled.</summary>
public sealed class MoveCtrl : Component
{
    private const float Mass = 10;
    private const float Loudness = 0.3f;

    /// <summary>From this share of the fuel on, the gauge warns.</summary>
    private const float Low = 0.25f;

    /// <summary>Less than this cannot be seen in the bar, so it is gone.</summary>
    private const float Dregs = 0.02f;

    private static readonly Color Warning = Color.Rgb(0xFF5B45);

    /// <summary>Units a second.</summary>
    public float armMoveSpeed = 4.5f;

    /// <summary>How far the knob goes.</summary>
    public float touchMoveRadius = 65;

    /// <summary>The other end of the arm.</summary>
    public Body pArmRg = null!;

    public Image scope = null!;
    public Image thumb = null!;
    public Image FuelBar = null!;

    /// <summary>On the gauge: for two stars, and for three.</summary>
    public List<Image> stars = [];

    // What the arm reaches and the player sees.
    public Vector2 lowest;
    public Vector2 highest;

    private StarMark[] marks = [];
    private Body rg = null!;
    private SoundSource? motor;
    private Body[] armRgs = [];
    private Vector2 touchPos;

    public bool canMove { get; private set; }

    public float totalFuelCount { get; private set; }

    public float currentFuelCount { get; private set; }

    protected override void OnCreate()
    {
        ZevireVirevavEnter.Instance.SetProjectSetting();
        // A finger that rests on the screen must not keep the next one from steering.
        World.Input.IsMultiTouch = false;
        motor = GetBelow<SoundSource>();
        EndDraw();
        armRgs = pArmRg.Object.GetAllBelow<Body>();
    }

    protected override void OnStart()
    {
        totalFuelCount = currentFuelCount = BreakerManager.Instance!.TotalFuelCount;
        marks = [.. stars.Select(static (star, i) => new StarMark(star, i == 0 ? GamePanel.TwoStars : GamePanel.ThreeStars))];
        rg = Get<Body>()!;
        rg.Mass = Mass;
    }

    protected override void OnUpdate()
    {
        // The elbows rise while it works, and rest with it.
        foreach (var part in armRgs) part.Velocity = canMove ? Vector3.UnitY : Vector3.Zero;
        if (World.Input.Touches is not [var first, ..])
        {
            // The finger was lifted during a pause.
            EndDraw();
            return;
        }

        if (first.Phase == TouchPhase.Began && !World.Pointers.IsOverInterface(first.Id)) BeginDraw();
        if (first.Phase >= TouchPhase.Ended) EndDraw();
    }

    protected override void OnFixedUpdate()
    {
        if (canMove && World.Input.Touches.Length > 0 && !World.Pointers.IsOverInterface()) Draw();
    }

    private void BeginDraw()
    {
        canMove = true;
        touchPos = World.Input.Position;
        ShowJoystick(true);
        GameSigns.HideHint(World);
        scope.Transform.Position = thumb.Transform.Position = new(touchPos, 0);
    }

    /// <summary>Lets go of the saw.</summary>
    public void EndDraw()
    {
        canMove = false;
        ShowJoystick(false);
    }

    private void Draw()
    {
        if (BreakerManager.Instance!.gameState != GameState.Playing)
        {
            ShowJoystick(false);
            return;
        }

        var pull = World.Input.Position - touchPos;
        var distance = pull.Length();
        if (distance > 0.01f)
        {
            var step = pull / distance * Math.Clamp(Clock.FixedStep * armMoveSpeed, 0, 1);
            var from = Transform.Position.AsVector2();
            var place = Vector2.Clamp(Transform.Position.AsVector2() + step, lowest, highest);
            // Whoever only pushes against the edge of its room burns nothing.
            if (place != from) CalFuelCount();
            Transform.Position = new(place, Transform.Position.Z);
        }

        thumb.Transform.Position = new(touchPos + pull * MathF.Min(1, touchMoveRadius / MathF.Max(distance, 0.01f)), 0);
    }

    private void CalFuelCount()
    {
        var before = FuelBar.Fill;
        currentFuelCount -= Clock.FixedStep;
        FuelBar.Fill = currentFuelCount / totalFuelCount;
        foreach (var mark in marks) mark.Show(FuelBar.Fill);
        if (before > Low && FuelBar.Fill <= Low) Warn();
        if (FuelBar.Fill <= Dregs) BreakerManager.Instance!.RunDry();
    }

    private void Warn()
    {
        World.Sounds.Play("error", 0.6f);
        FuelBar.ColorTo(Warning, 0.25f).PingPong();
    }

    private void ShowJoystick(bool shows)
    {
        if (scope.Enabled == shows) return;
        scope.Enabled = thumb.Enabled = shows;
        if (motor != null) motor.Fade(shows ? Loudness : 0, 0.2f);
    }
}
