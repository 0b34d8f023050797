namespace SheepHoming;

public enum AnimalsType
{
    /// <summary>A sheep.</summary>
    Yang,

    /// <summary>A wolf, whatever he wears.</summary>
    Lang,
}

/// <summary>Stands on the meadow until a rope lies round it; then it goes where that pulls.</summary>
public sealed class Animals : Component
{
    private const float WalkForce = 16, HopHeight = 0.1f, HopSpeed = 11;
    private const float RadiusOfSheep = 0.4f, RadiusOfWolf = 0.46f;

    /// <summary>How far a wolf jumps aside, so that he lies in nobody's way.</summary>
    private const float Aside = 5.2f, AsideTime = 1.1f;

    public AnimalsType AnimalsType;

    /// <summary>What one sees of it.</summary>
    public Transform Figure = null!;

    private float hop;
    private Mood mood;

    /// <summary>It is on its way home.</summary>
    [field: NotStored] public bool IsCaught { get; private set; }

    public Vector2 Place => new(Transform.Position.X, Transform.Position.Z);

    /// <summary>It sees where the line goes.</summary>
    public void Watch(bool isInside)
    {
        var next = !isInside ? AnimalsType == AnimalsType.Yang ? Mood.Smile : Mood.Grim : Mood.Grin;
        if (next == mood) return;
        mood = next;
        Figure.Object.Feel(next);
    }

    /// <summary>The rope takes it along.</summary>
    public void Run()
    {
        if (IsCaught) return;
        IsCaught = true;
        Get<Body3D>()!.Kind = BodyKind.Dynamic;
        ChangeRadius();
        World.Sounds.Play(AnimalsType == AnimalsType.Yang ? "sheep" : "wolf", 0.8f);
    }

    /// <summary>It takes more room than before.</summary>
    public void ChangeRadius() => Get<CapsuleCollider>()!.Radius = AnimalsType == AnimalsType.Yang ? RadiusOfSheep : RadiusOfWolf;

    /// <summary>It stays outside: the rope slips below it, and wolves run off.</summary>
    public void Leave()
    {
        Object.Layer = SheepHomingLevel.Outside;
        if (AnimalsType == AnimalsType.Yang) Figure.Object.Feel(Mood.Sad);
        else
        {
            Figure.Object.Feel(Mood.Scared);
            var side = Transform.Position.X < 0 ? -1 : 1;
            Transform.MoveXTo(side * Aside, AsideTime).Ease(Ease.QuadIn);
        }
    }

    protected override void OnStart()
    {
        var level = SheepHomingLevel.Instance!;
        if (AnimalsType == AnimalsType.Yang) level.TotalNum++;
        level.Animals.Add(this);
    }

    protected override void OnUpdate()
    {
        if (!IsCaught) return;
        var body = Get<Body3D>()!;
        hop += HopSpeed * Clock.Delta;
        Figure.LocalPosition = new(0, MathF.Abs(MathF.Sin(hop)) * HopHeight * Math.Min(1, body.Velocity.Length()), 0);
    }

    protected override void OnFixedUpdate()
    {
        if (!IsCaught) return;
        var way = SheepHomingLevel.Instance!.Door.Position - Transform.Position;
        if (way.LengthSquared() > 0.01f) Get<Body3D>()!.AddForce(Vector3.Normalize(way with { Y = 0 }) * WalkForce);
    }
}

/// <summary>Where no line can begin or go.</summary>
public sealed class EnterCollision : Component
{
    protected override void OnCreate() => Object.Layer = SheepHomingLevel.NoLine;
}

/// <summary>Puts something under its object when the level begins; it is still there when that is gone.</summary>
public sealed class SpawnMask : Component
{
    public SceneObject Mask = null!;

    protected override void OnStart() => World.Instantiate(Mask, Transform.Position, Quaternion.Identity, SheepHomingLevel.Instance!.Transform).SetActive(true);
}

/// <summary>A hedge that sinks into the ground when the rope lies, unless it is to stay.</summary>
public sealed class ChangeRoot : Component
{
    private const float Depth = -1.6f, SinkTime = 0.4f;

    public bool NeedSave;

    protected override void OnStart() => EventManager.AddEvent("LevelStart", LevelStart);

    private void LevelStart()
    {
        if (NeedSave) return;
        foreach (var wall in Object.GetAllBelow<Collider3D>()) wall.Enabled = false;
        Transform.MoveYTo(Depth, SinkTime).Ease(Ease.BackIn).OnDone(() => Object.Destroy());
    }
}
