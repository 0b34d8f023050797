using System.Collections;

namespace RurireziVodevezod;

/// <summary>Somebody on a tower: he aims, throws, is hit, and gets up again.</summary>
public abstract class Role : Component
{
    /// <summary>What can be hit, from the feet up.</summary>
    private const float HeadHeight = 2.55f, HeadRadius = 1, BodyTop = 1.7f, LegTop = 0.7f, HalfWidth = 0.8f;

    private const float Shoulder = 1.5f, DownTime = 0.9f, MostBend = 34;

    public WeaponType weaponType;

    /// <summary>What one sees of him, looking along x.</summary>
    public Transform Figure = null!;

    /// <summary>Of the client's portraits.</summary>
    public Sprite icon = null!;

    /// <summary>1 to 5: whose name he has.</summary>
    public int Number = 1;

    private Vector3 rest;
    private Quaternion turn;

    public Vector2 Feet => Transform.Position.AsVector2();

    /// <summary>Where shots begin.</summary>
    public Vector2 Hand => Feet + new Vector2(Side * 0.7f, Shoulder);

    /// <summary>1 looks to the right.</summary>
    public abstract float Side { get; }

    /// <summary>When it is up to him.</summary>
    public STATE Turn => this is Player ? STATE.PLAYER : STATE.ENEMY;

    /// <summary>He lies down, or is about to get up.</summary>
    public bool IsDown { get; private set; }

    protected static RurireziVodevezodLevelEnter Duel => RurireziVodevezodLevelEnter.Ins!;

    /// <summary>What a point of a shot touches of him.</summary>
    public BodyPart? Touched(Vector2 point)
    {
        var at = point - Feet;
        if (Vector2.Distance(at, new(0, HeadHeight)) < HeadRadius) return BodyPart.Head;
        if (MathF.Abs(at.X) > HalfWidth || at.Y < 0 || at.Y > BodyTop) return null;
        return at.Y < LegTop ? BodyPart.Legs : BodyPart.Body;
    }

    /// <summary>Bends with the aim.</summary>
    /// <param name="way">Where the shot will go.</param>
    public void SetRotate(Vector2 way)
    {
        var up = MathF.Atan2(way.Y, way.X * Side) * 180 / MathF.PI;
        Pose(weaponType == WeaponType.Bow ? "draw bow" : "throw", 0.5f);
        Figure.FindDeep("body")!.LocalEuler = new(Math.Clamp(-(up - 10) * 0.5f, -MostBend, MostBend), 0, 0);
    }

    public void StopRotate()
    {
        Figure.FindDeep("body")!.LocalEuler = Vector3.Zero;
        Play("idle");
    }

    /// <summary>Lets go: one weapon, or three arrows.</summary>
    public void AddForce(Vector2 lo)
    {
        StopRotate();
        Play(weaponType == WeaponType.Bow ? "idle" : "throw");
        World.Sounds.Play(weaponType switch { WeaponType.Bow => "bow", WeaponType.Bomb => "throw", _ => "javelin" });
        Duel.Launch(this, lo);
    }

    /// <summary>Something has hit him.</summary>
    public void BeHit(BodyPart part, Vector2 from)
    {
        if (IsDown) return;
        IsDown = true;
        Figure.Object.Feel(Mood.Surprised);
        if (part == BodyPart.Head) LoseHat(from);
        StartRoutine(Fall(part, MathF.Sign(Feet.X - from.X)));
    }

    /// <summary>That was close.</summary>
    public void Miss()
    {
        Figure.Object.Feel(Mood.Scared);
        Figure.PunchScale(new(0.05f, -0.25f, 0.05f), 0.6f, 5);
        CallLater(() => Figure.Object.Feel(Mood.Smile), 1);
    }

    /// <summary>Stars round the head: he can't do anything any more.</summary>
    public void LastAnimation()
    {
        Play("dizzy");
        Figure.Object.Feel(Mood.Sleepy);
        World.Effects.Play("stars", new(Feet + new Vector2(0, 4), -1));
    }

    /// <summary>Sails off his tower.</summary>
    public void FlyOff()
    {
        Figure.Object.Feel(Mood.Surprised);
        Transform.JumpTo(Transform.Position + new Vector3(-Side * 9, -9, 0), 5, 1.6f);
        Figure.SpinBy(new(0, 0, -Side * 540), 1.6f);
    }

    /// <summary>The duel is over.</summary>
    public void LastAnimation(bool success)
    {
        Play(success ? "cheer" : "dizzy");
        Figure.Object.Feel(success ? Mood.Grin : Mood.Sad);
    }

    protected override void OnStart() => (rest, turn) = (Figure.LocalPosition, Figure.LocalRotation);

    protected void Play(string motion) => Figure.Object.GetBelow<ClipPlayer>()!.Play(motion, 0.12f);

    private void Pose(string motion, float seconds)
    {
        var player = Figure.Object.GetBelow<ClipPlayer>()!;
        player.Play(motion);
        player.Time = seconds;
        player.Stop();
        player.Step(0);
    }

    private void LoseHat(Vector2 from)
    {
        if (Figure.FindDeep("hat") is not { } hat || hat.Object.Name == "lost") return;
        hat.Object.Name = "lost";
        hat.SetParent(null);
        hat.JumpTo(hat.Position + new Vector3(MathF.Sign(Feet.X - from.X) * 6, -4, 0), 3.4f, 1.5f);
        hat.SpinBy(new(0, 0, -500), 1.5f);
        hat.Object.Destroy(2.5f);
    }

    private IEnumerator Fall(BodyPart part, float way)
    {
        // A bald head shall be seen.
        var leans = part switch { BodyPart.Head => -20, BodyPart.Body => -62, _ => 24 };
        Figure.LocalTurnTo(turn * Rotation.FromEuler(leans, 0, 0), 0.16f);
        Figure.LocalMoveTo(rest + new Vector3(way * 0.5f, 0, 0), 0.16f);
        yield return Wait.Seconds(DownTime);
        Figure.LocalTurnTo(turn, 0.3f).Ease(Ease.BackOut);
        Figure.LocalMoveTo(rest, 0.3f);
        yield return Wait.Seconds(0.35f);
        IsDown = false;
        Figure.Object.Feel(Mood.Grim);
        Duel.Recovered(this);
    }
}

public sealed class Player : Role
{
    public override float Side => 1;
}

/// <summary>Aims by himself: well as often as his level says, else as well as he can.</summary>
public sealed class Enemy : Role
{
    private const float Thinks = 0.6f, Pulls = 0.9f, MostOff = 0.2f, Highest = 14;

    public override float Side => -1;

    public void EnemyAttack() => StartRoutine(Shoot());

    private IEnumerator Shoot()
    {
        yield return Wait.Seconds(Thinks);
        var goal = Duel.player.Feet + new Vector2(0, World.Dice.Chance(0.3f) ? 2.5f : 1.2f);
        var above = World.Dice.Range(1.5f, 3.4f);
        while (above < Highest && !Duel.IsFree(Hand, Flight.Exact(Hand, goal, above), goal.X)) above += 0.5f;
        var exact = Flight.Exact(Hand, goal, above);
        var isExact = World.Dice.Range(0, 100) < Duel.GetExactPro();
        var off = World.Dice.Range(0.5f, 1) * MostOff * (World.Dice.Chance(0.5f) ? 1 : -1);
        var way = isExact ? exact : exact * (1 + off);
        World.Sounds.Play("bow draw", 0.6f);
        for (var time = 0f; time < Pulls; time += Clock.Delta)
        {
            SetRotate(Vector2.Lerp(new(-1, 0), Vector2.Normalize(way), time / Pulls));
            yield return null;
        }

        AddForce(way);
    }
}
