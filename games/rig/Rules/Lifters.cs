using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Lifts what it holds, until something pricks it.</summary>
public sealed class Ele_Balloon : EleMono
{
    /// <summary>How it turns back upright.</summary>
    private const float Upright = 120, Calm = 14;

    /// <summary>Goes with it.</summary>
    public Transform? otherDie;

    public void Die()
    {
        if (!Object.IsActive) return;
        Sound("ballon_explode");
        Shake(HapticType.MediumImpact);
        Effect("burst", draggable!.Grip, 0.8f);
        magnet!.Split(magnet.otherMagAbsorbed);
        if (otherDie != null) otherDie.Object.SetActive(false);
        Object.SetActive(false);
    }

    protected override void OnFixedUpdate()
    {
        var angle = Transform.Euler.Z;
        if (angle > 180) angle -= 360;
        rb!.AddTorque(new(0, 0, -angle * Upright - rb.Spin.Z * Calm), Push.Acceleration);
    }
}

/// <summary>A coil between two places.</summary>
public sealed class QuibSpring : QuibMono
{
    public List<QuibSpringPart> partList = [];
    public Transform? from, to;

    /// <summary>From end to end when nothing pulls.</summary>
    public Vector2 initOffset;

    /// <summary>Takes the present shape for that at rest.</summary>
    public void Remember()
    {
        initOffset = (to!.Position - from!.Position).AsVector2();
        foreach (var part in partList)
        {
            part.initScale = part.Transform.LocalScale;
            part.initPercent = Vector2.Distance(part.Transform.Position.AsVector2(), from.Position.AsVector2()) / initOffset.Length();
        }
    }

    protected override void OnLateUpdate()
    {
        var way = (to!.Position - from!.Position) with { Z = 0 };
        var stretch = way.Length() / initOffset.Length();
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X) - MathF.Atan2(initOffset.Y, initOffset.X));
        foreach (var part in partList)
        {
            part.Transform.LocalScale = part.initScale with { Y = part.initScale.Y * stretch };
            part.Transform.SetPose(from.Position + way * part.initPercent, turn);
        }
    }
}

public sealed class QuibSpringPart : QuibMono
{
    /// <summary>How far along the spring it sits.</summary>
    public float initPercent;

    public Vector3 initScale = Vector3.One;
}
