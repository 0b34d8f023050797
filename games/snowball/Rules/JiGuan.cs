namespace ZizuVere;

/// <summary>Carries a racer over something, one at a time.</summary>
public abstract class JiGuan : Component
{
    /// <summary>So near one gets on.</summary>
    private const float Reach = 1.1f;

    public float doTime = 3;

    /// <summary>The way it takes, in the world.</summary>
    public List<Vector3> pathPoints = [];

    /// <summary>What moves; the racer stands on it.</summary>
    public Transform? Plane;

    /// <summary>It goes only once.</summary>
    public virtual bool IsUsedOnce => false;

    /// <summary>Computers wait for it or leave it alone.</summary>
    public virtual bool IsForEverybody => true;

    [field: NotStored] public Racer? Rider { get; private set; }

    public bool IsFree => Rider == null && IsActive;

    public Vector3 Start => pathPoints[0];

    public bool IsNear(Racer racer) => IsFree && Vector2.Distance(racer.Place, new(Start.X, Start.Z)) < Reach;

    public void DoPathMove(Racer racer)
    {
        Rider = racer;
        racer.IsInJiGuan = true;
        World.Sounds.Play("whoosh 1");
        var way = new Spline(pathPoints);
        racer.Transform.MoveTo(Start, 0.25f).OnDone(() =>
        {
            if (Plane != null) Plane.MoveAlong(way, doTime).Ease(Ease.QuadInOut);
            racer.Transform.MoveAlong(way, doTime).Ease(Ease.QuadInOut).OnDone(() => End(racer));
        });
    }

    private void End(Racer racer)
    {
        racer.IsInJiGuan = false;
        Rider = null;
        if (IsUsedOnce) Object.SetActive(false);
        // It comes back for the next one.
        else if (Plane != null) Plane.MoveTo(Start, doTime * 0.7f).Ease(Ease.QuadInOut);
    }
}

public sealed class CarJiGuan : JiGuan
{
    public override bool IsUsedOnce => true;
}

public sealed class DianTi : JiGuan;

public sealed class HuaDaoJiGuan : JiGuan;

/// <summary>A slide on a playground: only the player thinks of it.</summary>
public sealed class HuaTiJiGuan : JiGuan
{
    public override bool IsForEverybody => false;
}
