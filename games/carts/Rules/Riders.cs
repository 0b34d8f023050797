using static Kesh.MiniGameBase.MiniVibration;

namespace InkCarts;

/// <summary>
/// Whoever sits on a chariot. He is out when he meets water, the ground, a weapon or a fast ball of the other side, or the great wheels.
/// His object has a seat, and below him two faces: one for whoever is out, one for whoever is not.
/// </summary>
public sealed class RoleController : BaseItem, IContactHooks, ITriggerHooks
{
    public const string Water = "tag1", Ground = "tag2", Seat = "P_Chair (1)";

    private const float ShownEmoji = 0.4f, SitHeight = 0.02f;

    /// <summary>For whoever has won, and for one who flies.</summary>
    private static readonly Vector3 FromNear = new(-9, 0.9f, 0), FromFar = new(-12, 0.6f, 0);

    public Transform emoji = null!;
    public bool isEnemy;

    private bool isOut, hasLanded;

    /// <summary>What was heard when he was out.</summary>
    [field: NotStored] public AudioType? Fate { get; private set; }

    private static GameManager Fight => GameManager._gameManager!;

    private static CameraController Eye => Fight.cameraController;

    private ClipPlayer Figure => GetBelow<ClipPlayer>()!;

    /// <summary>The fight begins.</summary>
    public void Wake() => Figure.Play("drive");

    public void ShowEmoji(int hidden, float seconds)
    {
        emoji.Object.SetActive(true);
        emoji[0].Object.SetActive(hidden != 0);
        emoji[1].Object.SetActive(hidden != 1);
        emoji.LocalScale = Vector3.Zero;
        emoji.ScaleTo(ShownEmoji, seconds).Ease(Ease.Linear);
    }

    /// <summary>Something has hit him: he flies off in a high arc, his seat and his wheels after him.</summary>
    public void KnockOut(Vector3 from, AudioType sound)
    {
        if (isOut || Fight.state != GameState.Battle) return;
        PlayPreset(PresetType.Success);
        var other = Fight.OtherSide(this);
        Fall(sound);
        World.Sounds.Play("knock out", 0.6f);
        World.Effects.Play("stars", from, 0.6f);
        World.Effects.Play("explosion", from, 0.35f);
        var side = Transform.Position.Z >= other.Transform.Position.Z ? 1 : -1;
        var body = GetAbove<Body3D>()!;
        body.Velocity = new(0, 6.4f, side * 0.9f);
        body.Spin = new(side * 330, 0, 0);
        Figure.Play("scared");
        Object.Feel(Mood.Surprised);
        this.StartDelayCall(1.9f, () => LookAt(other));
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != Water || Fight.state == GameState.Start || hasLanded) return;
        hasLanded = true;
        World.Effects.Play("splash", Transform.Position, 0.8f);
        if (isOut) return;
        var winner = Fight.OtherSide(this);
        if (Fight.state == GameState.End) Eye.Enabled = false;
        Fall(AudioType.waterfall);
        this.StartDelayCall(0.6f, () => LookAt(winner));
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.Other.Object.Tag != Ground || Fight.state == GameState.Start || hasLanded) return;
        if (isOut)
        {
            Sit();
            return;
        }

        if (Fight.state != GameState.Battle) return;
        var winner = Fight.OtherSide(this);
        Fall(AudioType.Fallin);
        Fight.ShowDieCircle(this);
        Sit();
        Transform.Punch(new(0, 0.5f, 0), 0.5f, 2, 0.4f);
        this.StartDelayCall(1, () => LookAt(winner));
    }

    private static void LookAt(RoleController rider)
    {
        Eye.ChangeTarget(rider.Transform);
        Eye.FocusTarget(FromNear);
    }

    private void Fall(AudioType sound)
    {
        isOut = true;
        Fate = sound;
        var winner = Fight.OtherSide(this);
        Fight.GameOver(this);
        Fight.DisintegrateCarByRole(this);
        Fight.LockRole(winner);
        AudioManager.instance!.PlayAudio(sound, false);
        World.Sounds.Play("crowd gasp", 0.6f);
        winner.ShowEmoji(0, 0.5f);
        winner.Object.Feel(Mood.Grin);
        winner.Figure.Play("cheer");
        if (Transform.Find(Seat) is { } seat)
        {
            // It falls for itself.
            seat.Parent = Fight.AllprefabsParent;
            seat.Object.Add<CapsuleCollider>();
            seat.Get<CapsuleCollider>()!.Radius = 0.3f;
            seat.Get<CapsuleCollider>()!.Height = 0.7f;
            var body = seat.Object.Add<Body3D>();
            body.Velocity = new(0, 4, isEnemy ? -1.5f : 1.5f);
            body.Spin = new(200, 40, 0);
        }

        Eye.ChangeTarget(Transform);
        Eye.FocusTarget(FromFar);
        Eye.speed = 5;
    }

    /// <summary>In the sand, and sees stars.</summary>
    private void Sit()
    {
        hasLanded = true;
        if (GetAbove<Body3D>() is { } body) body.Kind = BodyKind.Kinematic;
        foreach (var shape in Object.GetAllBelow<Collider>()) shape.Enabled = false;
        var place = Transform.Position;
        Transform.Position = new(-0.3f, SitHeight, place.Z);
        Transform.Rotation = Quaternion.Identity;
        World.Effects.Play("dust", Transform.Position, 0.6f);
        World.Effects.Play("stars", Transform.Position + new Vector3(0, 1.1f, 0), 0.5f);
        World.Sounds.Play("land");
        Figure.Play("dizzy");
        ShowEmoji(1, 0.5f);
    }
}

/// <summary>Stays beside the head of whom it belongs to, however he turns.</summary>
public sealed class EmojiBehaviour : Component
{
    private static readonly Vector3 Beside = new(-0.4f, 1.35f, 0.55f);

    protected override void OnLateUpdate() =>
        Transform.SetPose(Transform.Parent!.Position + Beside, Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2));
}
