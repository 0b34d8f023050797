/*
 * Turns one finger stroke into the path of the flight, and shows while drawing where it is blocked
 * or too low. DrawController drives a Pen: SetDrawInfo sets start and callback, OnStartDraw opens
 * the input, OnUpdate feeds it, and the pen's Done event hands over the points and closes the
 * input again. Ghost only reads the same pen, and tests the room below its tip for obstacles.
 */
namespace PathGlider;

/// <summary>One stroke becomes the way of the flight. It begins at the handle, and does not go through candy floss.</summary>
public sealed class DrawController : Component, IBattleStateListener
{
    public delegate void DrawCompleteEvent(Vector3[] posArr, int posNum);

    /// <summary>From where the line was stopped to the finger.</summary>
    public LineRenderer mInvalidLine = null!;

    /// <summary>Where the finger must come back to; as wide as it is.</summary>
    public SceneObject mInvalidCircleObj = null!;

    private Pen pen = null!;
    private DrawCompleteEvent? mOnComplete;
    private bool mIsEnable;

    public void SetDrawInfo(Vector3 startPos, DrawCompleteEvent onComplete)
    {
        mOnComplete = onComplete;
        pen.Start = startPos.AsVector2();
        pen.Clear();
        ShowStop();
    }

    public void OnStartDraw() => mIsEnable = true;

    public void OnResetBattle(float duration)
    {
        mIsEnable = false;
        pen.Clear();
        ShowStop();
    }

    public bool IsTouchEnable(Vector2 screenPos) => !IsOverGUI(screenPos) && !IsOverDisableZone(screenPos);

    public bool IsOverGUI(Vector2 screenPos) => World.Pointers.IsOverInterface(screenPos);

    public bool IsOverDisableZone(Vector2 screenPos)
    {
        // A ray from the camera through the finger, tested against the layer of the floss alone;
        // hitting nothing means the place is free.
        var sight = World.MainCamera!.ScreenToRay(screenPos);
        return World.Physics3D.Ray(sight.Origin, sight.Direction, mask: 1 << GameDefine.LAYER_DISABLEZONE) is not null;
    }

    protected override void OnCreate()
    {
        // The pen is disabled as a component because OnUpdate here calls its Begin, Draw and End.
        // It is blocked by the same layer that bars a touch from starting.
        pen = Get<Pen>()!;
        (pen.Enabled, pen.Is3D, pen.Blocks, pen.Return) = (false, true, 1 << GameDefine.LAYER_DISABLEZONE, mInvalidCircleObj.Transform.LocalScale.X);
        pen.Began += () => GameSigns.HideHint(World, forGood: true);
        pen.Drawn += ShowStop;
        pen.Done += () =>
        {
            ShowStop();
            // An empty stroke leaves the input open, so the player can simply try again.
            if (pen.Stroke.Points.Count == 0) return;
            mIsEnable = false;
            mOnComplete?.Invoke([.. pen.Points], pen.Points.Count);
        };
    }

    protected override void OnUpdate()
    {
        if (!mIsEnable) return;
        var input = World.Input;
        if (input.WentDown && IsTouchEnable(input.Position)) pen.Begin(input.Position);
        else if (input.IsHeld || input.WentUp) pen.Draw(input);
        // Comes last: in the frame of release Draw still takes the final position before the
        // stroke is closed.
        if (!input.IsHeld) pen.End();
    }

    private void ShowStop()
    {
        // Both conditions are needed, so that the calls after a stroke and on reset hide the
        // marks.
        var isStopped = pen is { IsDrawing: true, IsStopped: true };
        mInvalidCircleObj.SetActive(isStopped);
        mInvalidLine.Object.SetActive(isStopped);
        if (!isStopped) return;
        var tip = new Vector3(pen.Tip, 0);
        mInvalidCircleObj.Transform.Position = tip with { Z = -3 };
        mInvalidLine.Points = [tip, new(pen.Finger, 0)];
    }
}

/// <summary>A pale acrobat hangs below the pencil: one sees how low he will fly, and red where that is too low.</summary>
public sealed class Ghost : Component
{
    private static readonly Color Pale = Color.White.Fade(0.4f), Red = Color.Rgb(0xFF6A5A).Fade(0.75f);

    public Pen pen = null!;
    public SceneObject figure = null!;

    /// <summary>Of his body, below his hands.</summary>
    public Vector2 size = new(0.9f, 2.6f);

    private readonly List<Collider> near = [];
    private MeshRenderer[] parts = [];

    protected override void OnStart() => parts = figure.GetAllBelow<MeshRenderer>(true);

    protected override void OnLateUpdate()
    {
        var isShown = pen.IsDrawing && pen.Stroke.Length > 0.5f;
        figure.SetActive(isShown);
        if (!isShown) return;
        Transform.Position = new(pen.Tip, 1);
        // The box is centred 1.3 + 0.4 = 1.7 below the tip and is 2.6 high, so it covers what lies
        // 0.4 to 3 below the hands.
        World.Physics3D.OverlapAll(Probe.Box(new(size, 0.5f)), new(pen.Tip - new Vector2(0, size.Y / 2 + 0.4f), 0), into: near);
        // The DamageObstacle may sit above the collider's object, as with the head of the hammer.
        // Things that only knock him off turn the ghost red too.
        var isSafe = !near.Exists(thing => thing.Object.GetAbove<DamageObstacle>() != null);
        foreach (var part in parts) part.Values.Set("_Color", isSafe ? Pale : Red);
    }
}
