using zezoraridadadude.Script.GameCore.Level;

namespace zezoraridadadude.look;

/// <summary>What is left of those who are gone: they fly off in an arc, hop once, or sink into what lies beside the way.</summary>
public sealed class Tossed : Component
{
    private const float Gravity = 30, HalfWay = 6.7f, SeaDepth = -5.4f, Bounce = 0.35f, Life = 0.9f;

    [NotStored] public Vector3 Speed;
    [NotStored] public Vector3 Spin;

    /// <summary>It stays where it comes to rest.</summary>
    [NotStored] public bool IsHeavy;

    private float since = -1;

    /// <param name="spin">Degrees a second.</param>
    public static void Throw(Transform look, Vector3 speed, Vector3 spin, bool isHeavy = false)
    {
        look.SetParent(RunLevel.Instance!.LevelRoot);
        if (isHeavy && spin.X != 0)
        {
            // In whole turns, to come down on their feet.
            var time = (speed.Y + MathF.Sqrt(speed.Y * speed.Y + 2 * Gravity * MathF.Max(0, look.Position.Y))) / Gravity;
            spin.X = 360 * MathF.Sign(spin.X) * MathF.Max(1, MathF.Round(MathF.Abs(spin.X) * time / 360)) / time;
        }

        var tossed = look.Object.Add<Tossed>();
        tossed.Speed = speed;
        tossed.Spin = spin;
        tossed.IsHeavy = isHeavy;
    }

    protected override void OnUpdate()
    {
        var time = Clock.Delta;
        if (since >= 0 && (since += time) > Life && !IsHeavy)
        {
            Object.Destroy();
            return;
        }

        Speed.Y -= Gravity * time;
        var place = Transform.Position + Speed * time;
        Transform.Euler += Spin * time;
        var isBeside = MathF.Abs(place.X) > HalfWay;
        if (!isBeside && place.Y < 0 && Speed.Y < 0) place = Land(place);
        else if (isBeside && place.Y < SeaDepth)
        {
            World.Effects.Play("splash", place with { Y = SeaDepth + 0.3f }, 1.6f);
            Object.Destroy();
        }

        Transform.Position = place;
        if (since >= 0 && !IsHeavy) Transform.LocalScale *= MathF.Max(0, 1 - 3 * time);
    }

    private Vector3 Land(Vector3 place)
    {
        if (since < 0)
        {
            since = 0;
            World.Effects.Play("dust", place with { Y = 0.2f }, IsHeavy ? 1.6f : 0.7f);
            if (IsHeavy) ComeToFeet();
        }

        Speed = new(Speed.X * 0.4f, -Speed.Y * Bounce, Speed.Z * 0.4f);
        if (IsHeavy && Speed.Y < 2) Enabled = false;
        return place with { Y = 0 };
    }

    /// <summary>People look at us, and are not amused.</summary>
    private void ComeToFeet()
    {
        var books = Object.GetAllBelow<FlipBook>();
        var motions = Object.GetBelow<ClipPlayer>();
        foreach (var book in books) book.Play("sad", World.Dice.Value);
        if (motions != null)
        {
            motions.Play(World.Assets.Get<Clip>("motions/dizzy"), 0.2f);
            Object.Feel(Mood.Sad);
        }
        else if (!books.Any()) return;

        Spin = default;
        Transform.Euler = new(0, 180, 0);
    }
}

/// <summary>Fired out of the cannon: the look flies in an arc while its owner already runs below.</summary>
public sealed class Flight : Component
{
    private const float Seconds = 0.62f, Muzzle = 2.6f, Height = 2.4f;

    /// <summary>Copies fly on.</summary>
    public float Time;

    /// <summary>To which side they look, in degrees.</summary>
    public float Facing;

    protected override void OnUpdate()
    {
        Time += Clock.Delta;
        var share = MathF.Min(1, Time / Seconds);
        Transform.LocalPosition = new(0, Muzzle * (1 - share) + 4 * Height * share * (1 - share), 0);
        Transform.LocalEuler = new(360 * share, Facing, 0);
        if (share < 1) return;
        World.Effects.Play("dust", Transform.Position, 0.6f);
        Enabled = false;
    }
}
