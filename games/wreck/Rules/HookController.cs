using Kesh.MiniGameBase;

namespace RopeWrecker;

/// <summary>Flies where the finger steers it, lands on whatever it touches, and tears at it when the car pulls.</summary>
public sealed class HookController : Component, IContactHooks
{
    /// <summary>Seconds; what lies in the grass brings nothing, however long one pulls.</summary>
    private const float LongestPull = 15, LongestEmptyPull = 4;

    private const float SlowSeconds = 0.5f, SlowShare = 0.2f;
    private const float MostStretch = 1.18f, TearingStretch = 1.15f, TightStretch = 1.06f;

    /// <summary>Metres of rope that are wound up in a second: while it hangs loose from a building, and else.</summary>
    private const float SlackPace = 6, TightPace = 2;

    private const float Reach = 1, ShakeSeconds = 0.2f;

    /// <summary>Of a second. A stroke turns it as far where fewer are drawn.</summary>
    private const float Frame = 1 / 60f;

    /// <summary>Newtons at the most stretch.</summary>
    private const float Strength = 150;

    private readonly List<Collider> near = [];
    private ParticleRope rope = null!;
    private bool isDown;
    private float downTime;
    private Vector2 lastMousePos;
    private bool creatOneBreakEffect = true;
    private float vibrateInterTime;
    private float flown;
    private bool hasLanded;

    /// <summary>Seconds in which nothing could still break, and how many pieces had gone by then.</summary>
    private float idle;
    private int seen;

    /// <summary>Two points on it that the rope is tied to.</summary>
    public Transform hook = null!, hook2 = null!;

    /// <summary>Degrees for sixty dots.</summary>
    public float horizontalRotateSpeed = 10, verticalRotateSpeed = 20;

    public float moveSpeed = 3.5f;

    /// <summary>Metres: that of the level, and what is left of it.</summary>
    [NotStored] public float ropeLength = 10, overLength = 10;

    public SceneObject inGroundEffect = null!;

    /// <summary>What it holds, and whether that belongs to the building.</summary>
    [NotStored] public Transform? buildDebris;

    [NotStored] public bool OnBuild;

    private static GameManager Game => GameManager.Instance!;

    private static LevelEnter Level => VintryToolKit.GetCurrentLevel<LevelEnter>()!;

    private Body3D Rig => Get<Body3D>()!;

    public ParticleRope ropeActor => rope;

    /// <summary>How hard it pulls at the building, from 0 to 1.</summary>
    public float Strain => isDown && OnBuild ? Math.Clamp((GetTheStretchOfTheRope() - TightStretch) / (TearingStretch - TightStretch), 0, 1) : 0;

    /// <summary>Between its claws.</summary>
    public Vector3 Tip => Transform.ToWorld(new(0, 0, 1.3f));

    public void Take(ParticleRope actor)
    {
        rope = actor;
        ChangeRopeLength(0.4f * rope.Length);
    }

    public void ChangeRopeLength(float length)
    {
        rope.Length = MathF.Max(rope.Length + length, 1);
        rope.Give = (MostStretch - 1) * rope.Length / Strength;
        Level.levelBehaviour.carReel.LocalEuler -= new Vector3(200 * MathF.Sign(length) * Clock.Delta, 0, 0);
    }

    public float GetTheStretchOfTheRope() => rope.CurrentLength / rope.Length;

    public void HookMoveOver()
    {
        if (Game.currentGameState == GameState.MoveHooking) Game.ChangeGameState(GameState.MoveCar);
    }

    public void OnPlayerMouseDown(Vector2 position)
    {
        isDown = true;
        downTime = Clock.Time;
        lastMousePos = position;
        UIManager.Instance!.HintMouseSlide.SetActive(false);
    }

    public void OnPlayerMouseUp(Vector2 position) => isDown = false;

    public void OnPlayerMouseDowning(Vector2 position)
    {
        if (Game.currentGameState != GameState.MoveHooking) return;
        if (!Level.RopeMoveAudio.IsPlaying) Level.RopeMoveAudio.Play();
        var slide = position - lastMousePos;
        var angles = Transform.LocalEuler;
        var pitch = Rotation.Wrap(angles.X - slide.Y * verticalRotateSpeed * Frame);
        if (pitch is >= 90 and < 180) pitch = 89;
        else if (pitch is >= 180 and < 270) pitch = 271;
        Transform.LocalEuler = new(pitch, angles.Y + slide.X * horizontalRotateSpeed * Frame, angles.Z);

        if (overLength > 0)
        {
            overLength = Math.Clamp(overLength - 2 * Clock.Delta, 0, ropeLength);
            ChangeRopeLength(1.3f * Clock.Delta);
            if (overLength == 0)
            {
                ChangeRopeLength(2);
                Drop();
            }
        }

        if (overLength == 0) return;
        var way = moveSpeed * Clock.Delta * (Clock.Time - downTime < SlowSeconds ? SlowShare : 1);
        Transform.Position += Transform.Forward * way;
        // It must arrive slack, however far it went.
        flown += way;
        if (rope.CurrentLength > 0.95f * rope.Length) ChangeRopeLength(1.08f * way);
        lastMousePos = position;
    }

    public void OnContactEnter(Contact contact)
    {
        if (hasLanded || Game.currentGameState != GameState.MoveHooking || flown < 0.3f) return;
        hasLanded = true;
        Rig.Kind = BodyKind.Kinematic;
        hook.KillTweens();
        var box = Get<BoxCollider>()!;
        box.Size = new(0.5f);
        box.IsTrigger = true;
        HookMoveOver();
        ChangeRopeLength(1);
        inGroundEffect.Transform.SetParent(Transform.Parent);
        inGroundEffect.Transform.Position = contact.Point;
        inGroundEffect.SetActive(true);
        MiniVibration.PlayPreset(MiniVibration.PresetType.Success);
        Level.HookDownAudio.Play();
        Level.gameCamera.Transform.Shake(new(0.12f), 0.25f);
    }

    public void OnContactStay(Contact contact) => OnContactEnter(contact);

    protected override void OnUpdate()
    {
        if (buildDebris != null && buildDebris.Position.Y < -2) PutBack(buildDebris);
        vibrateInterTime += Clock.Delta;
        var state = Game.currentGameState;
        var input = World.Input;
        if (state == GameState.Over) return;
        if (input.WentDown && !VintryToolKit.IsOnUI(input.Position)) OnPlayerMouseDown(input.Position);
        if (isDown) OnPlayerMouseDowning(input.Position);
        if (!input.IsHeld) OnPlayerMouseUp(input.Position);
        if (state == GameState.MoveHooking) ShowLength();
        if (state != GameState.MoveCar) return;
        if (buildDebris == null) Hold();
        if (isDown) Pull();
        // It came off with its piece: whoever lets go then waits for nothing.
        else if (buildDebris != null && buildDebris.Object.Get<Debris>() is { hadBreak: true }) EndIfIdle();
    }

    private void ShowLength()
    {
        var label = UIManager.Instance!.overLengthText;
        ((Rectangle)label.Transform).PutOver(Transform.Position + Transform.Right * 0.3f + Transform.Up * 0.3f);
        label.Content = overLength.ToString("0.0", System.Globalization.CultureInfo.InvariantCulture) + "m";
        label.Color = overLength <= 5 ? Color.Rgb(0xFF6B5E) : Color.White;
    }

    /// <summary>It fell through the ground, and would at once do so again.</summary>
    private static void PutBack(Transform piece)
    {
        piece.Position = piece.Position with { Y = 1 };
        if (piece.Object.Get<Body3D>() is not { } body) return;
        body.Velocity = default;
        body.Spin = default;
    }

    /// <summary>No rope is left.</summary>
    private void Drop()
    {
        Rig.Frozen = Axes.None;
        Rig.GravityShare = 1;
        World.Sounds.Play("rope stretch");
    }

    /// <summary>Holds on to the nearest piece that it touches.</summary>
    private void Hold()
    {
        near.Clear();
        World.Physics3D.OverlapAll(Probe.Ball(Reach), Tip, triggers: false, into: near);
        var held = near.Where(other => other.Object.Get<Debris>() != null).MinBy(other => Vector3.DistanceSquared(other.Bounds.Center, Tip));
        if (held == null) return;
        OnBuild = held.Object.Layer == LevelBehaviour.BuildingLayer;
        foreach (var own in Object.GetAllBelow<Collider>()) own.Enabled = false;
        // From now on the rope pulls whatever the piece belongs to.
        Rig.DestroyNow();
        Transform.SetParent(held.Transform);
        buildDebris = held.Transform;
    }

    /// <summary>What laughs at the hook may still fall by the rope, but soon after that is tight.</summary>
    private bool MayTear(float stretch) => buildDebris != null && buildDebris.Object.Get<Debris>() is { hadBreak: false } held
        && (held.weakness == Weakness.Anything || stretch < TearingStretch);

    private bool EndIfIdle()
    {
        var gone = Level.levelBehaviour.Build_Debris.Get<BuilderBroken>()!.builder.completeNumber;
        idle = gone > seen || MayTear(GetTheStretchOfTheRope()) ? 0 : idle + Clock.Delta;
        seen = gone;
        if (Game.dragTime < LongestPull && idle < LongestEmptyPull || Game.hadStartGoSuccess) return false;
        Game.GameOver(false);
        return true;
    }

    private void Pull()
    {
        var stretch = GetTheStretchOfTheRope();
        if (stretch < MostStretch) ChangeRopeLength(-(OnBuild && stretch < TightStretch ? SlackPace : TightPace) * Clock.Delta);
        Game.dragTime += Clock.Delta;
        if (EndIfIdle()) return;

        if (vibrateInterTime > ShakeSeconds)
        {
            vibrateInterTime = 0;
            MiniVibration.PlayPreset(MiniVibration.PresetType.SoftImpact);
        }

        if (stretch <= TearingStretch || !OnBuild) return;
        if (creatOneBreakEffect && Game.dragTime > Game.startBreakTime / 2)
        {
            creatOneBreakEffect = false;
            World.Sounds.Play("creak");
            Game.CreatBreakEffect(burst => Debris.Show(burst, Transform.Position, buildDebris!.Object.Get<MeshRenderer>()!, 0.3f));
        }

        if (Game.dragTime <= Game.startBreakTime) return;
        near.Clear();
        World.Physics3D.OverlapAll(Probe.Ball(Reach), Tip, triggers: false, into: near);
        foreach (var other in near)
            if (other.Body != null && other.Object.Get<Debris>() is { hadRegisterBreak: false, weakness: Weakness.Anything } piece
                && other.Object.Get<BuilderBroken>() == null)
                piece.Break(new(0, -Math.Clamp(1 - Vector3.Distance(other.Bounds.Center, Tip), 0, 1), 0));
    }
}
