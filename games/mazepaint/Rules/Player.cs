/*
 * Rolls the ball through the maze and charges for its swipes. GameReset puts it at the origin;
 * then GameUpdate, in each frame, reads the finger and either lets SetOff start a way, if the ball
 * is Idle, or lets Roll take it one step on. OnFixedUpdate paints what lay between two fixed
 * steps. A swipe is charged when its way ends, not when it starts, and m_FixedMoveCount notes that
 * this has been done.
 */
namespace DiviveZeri.Doderezorar;

public enum PlayerState
{
    None,
    Idle,
    Move,
}

/// <summary>The ball: a swipe sends it on until a wall stops it, and it paints every tile on its way.</summary>
public sealed class Player : Component
{
    /// <summary>How long a swipe must be on a screen of 720 dots.</summary>
    private const float MoveThreshold = 50;

    private const float Radius = 0.5f;

    public float m_MoveSpeed = 2;
    public Emitter[] m_MoveEffects = [];

    /// <summary>Whom one sees in place of the ball.</summary>
    public Blot? Look;

    private SphereCollider? m_SCollider;
    private MeshRenderer? m_MRenderer;
    private Direction m_MoveDirection;

    /// <summary>A swipe that came while it was still rolling.</summary>
    private Direction next;

    /// <summary>
    /// Stays true from the press until a way starts, so a finger that is merely held down neither
    /// repeats a way nor leaves one waiting.
    /// </summary>
    private bool isNewSwipe;
    /// <summary>
    /// End of the last way that was charged; Roll measures the next one from here.
    /// </summary>
    private Vector3 m_CachePosition;
    private Vector3 m_PreviousPosition;
    private bool m_PlayAudio;
    private bool m_OnWall;
    private bool m_FixedMoveCount;

    public SphereCollider SCollider => m_SCollider == null ? m_SCollider = Get<SphereCollider>()! : m_SCollider;

    public MeshRenderer MRenderer => m_MRenderer == null ? m_MRenderer = Get<MeshRenderer>()! : m_MRenderer;

    public PlayerState State { get; private set; } = PlayerState.Idle;

    public bool OnWall => m_OnWall;

    public Color PlayerColor
    {
        get => MRenderer.Values.Get("_Color", Color.White);
        set
        {
            MRenderer.Values.Set("_Color", value);
            if (Look != null) Look.Paint(value);
        }
    }

    private static DoderezorarGame Game => DoderezorarGame.Instance!;

    public void GameReset()
    {
        State = PlayerState.Idle;
        Transform.Position = default;
        m_CachePosition = default;
        // Otherwise the next OnFixedUpdate would sweep from the old place to the start and paint
        // tiles between them.
        m_PreviousPosition = default;
        next = Direction.None;
        m_PlayAudio = false;
        m_OnWall = false;
        m_FixedMoveCount = false;
        foreach (var effect in m_MoveEffects)
        {
            effect.Stop();
            effect.Clear();
        }

        // A ball at rest sweeps nothing, so the tile under the start is painted here.
        if (World.Physics3D.Overlap(Probe.Ball(SCollider.Radius), Transform.Position, 1 << GameLayers.Ground)?.Get<GroundNode>() is { } first)
            first.Trigger(PlayerColor);
    }

    /// <summary>Once in each frame, called by the game.</summary>
    public void GameUpdate()
    {
        var onWall = m_OnWall;
        m_OnWall = false;
        if (State == PlayerState.None || DoderezorarGame.Instance == null) return;
        if (Game.Completed)
        {
            State = PlayerState.Idle;
            // After a win Roll is no longer called, so a way cut short is charged here; the flag
            // keeps later frames from charging again.
            if (!onWall && !m_FixedMoveCount) Game.MoveCount--;
            m_FixedMoveCount = true;
            return;
        }

        // The count falls at the end of a way, so the last swipe still rolls with 1 left.
        if (Game.MoveCount < 1)
        {
            State = PlayerState.Idle;
            return;
        }

        if (Game.State != GAME_STATE.PLAYING) return;
        var swipe = ReadSwipe();
        if (State == PlayerState.Idle) SetOff(swipe);
        else Roll();
    }

    /// <summary>Fast as it is, it misses no tile.</summary>
    protected override void OnFixedUpdate()
    {
        var way = Transform.Position - m_PreviousPosition;
        var length = way.Length();
        // This also avoids a division by zero at rest. At speed 400, 0.02 s makes a way of 8, far
        // more than the radius of 0.5.
        if (length > Radius)
            foreach (var hit in World.Physics3D.SweepAll(Probe.Ball(SCollider.Radius), m_PreviousPosition, way / length, length, 1 << GameLayers.Ground))
                if (hit.Object.Get<GroundNode>() is { IsTrigged: false } tile) tile.Trigger(PlayerColor);
        m_PreviousPosition = Transform.Position;
    }

    /// <summary>Which way the finger goes. While the ball rolls, the last new swipe waits for its turn.</summary>
    private Direction ReadSwipe()
    {
        var finger = Game.Inputer;
        isNewSwipe |= finger.Down;
        // Up counts too, since press and release may fall into one frame and leave the finger no
        // longer on.
        if (!finger.On && !finger.Up) return Direction.None;
        var offset = finger.Offset;
        if (offset.Length() < MoveThreshold * DoderezorarGame.PixelScale) return Direction.None;
        var swipe = DirectionUtils.ToDirection(offset);
        if (State == PlayerState.Move && isNewSwipe) next = swipe;
        return swipe;
    }

    private void SetOff(Direction swipe)
    {
        if (next != Direction.None) swipe = next;
        if (swipe == Direction.None) return;
        // A finger that goes on towards the same wall has said so before.
        if (swipe == m_MoveDirection && !isNewSwipe && next == Direction.None) return;
        State = PlayerState.Move;
        m_MoveDirection = swipe;
        next = Direction.None;
        isNewSwipe = false;
        m_PlayAudio = true;
        m_FixedMoveCount = false;
        if (Look != null) Look.SetOff(swipe);
        foreach (var effect in m_MoveEffects) effect.Play();
    }

    private void Roll()
    {
        var step = Clock.Delta * m_MoveSpeed;
        var way = DirectionUtils.ToVector3(m_MoveDirection);
        Transform.Rotation = Rotation.Towards(way, -Vector3.UnitZ);
        // The centre must stop one radius before the wall, so the ray looks that much further.
        // With a step of 0.2 and a wall at 0.6, only 0.1 is allowed, and the way ends.
        if (World.Physics3D.Ray(Transform.Position, way, step + Radius, 1 << GameLayers.Wall) is { } wall)
        {
            var allowed = Math.Clamp(wall.Distance - Radius, 0, step);
            m_OnWall = allowed != step;
            step = allowed;
        }

        Transform.Position += way * step;
        if (!m_OnWall && !Game.Completed)
        {
            // A bump at the wall beside it never gets here, so it stays silent.
            if (m_PlayAudio) Game.PlayAudio(GameAudios.BallMove);
            m_PlayAudio = false;
            return;
        }

        State = PlayerState.Idle;
        foreach (var effect in m_MoveEffects) effect.Stop();
        if (Game.Completed) return;
        var length = Vector3.Distance(Transform.Position, m_CachePosition);
        if (Look != null) Look.Stop(m_MoveDirection, length);
        // Towards a wall beside it, it only bumps its nose: that costs nothing.
        if (length <= Radius) return;
        // Being an equality, this worries the painter on the swipe that leaves 2, not on those
        // after it.
        if (--Game.MoveCount == UIRoot.Few && Look != null) Look.Studio.Worry();
        m_CachePosition = Transform.Position;
        m_FixedMoveCount = true;
    }
}
