using nkast.Aether.Physics2D.Collision;
using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Dynamics;
using Flat = nkast.Aether.Physics2D.Common.Vector2;
using FlatPlace = nkast.Aether.Physics2D.Common.Transform;

namespace Engine;

/// <summary>A shape of the library with what it takes to measure distances to it: the library would allocate that each time.</summary>
internal sealed class Piece2D
{
    /// <summary>Where one shape goes exactly through the middle of another, the library leaves a rest instead of 0.</summary>
    private const float Nothing = 1e-6f;

    private readonly DistanceProxy[] proxies;

    public Piece2D(Collider2D? owner, Shape shape, float radius)
    {
        Owner = owner;
        Shape = shape;
        Radius = radius;
        proxies = new DistanceProxy[shape.ChildCount];
        for (var i = 0; i < proxies.Length; i++) proxies[i] = new(shape, i);
    }

    public Collider2D? Owner { get; }

    /// <summary>The library's own copy, once there is a fixture.</summary>
    public Shape Shape { get; private set; }

    /// <summary>How far it reaches round its corners.</summary>
    public float Radius { get; }

    public Fixture? Fixture { get; private set; }

    public void Attach(nkast.Aether.Physics2D.Dynamics.Body body, bool isTrigger)
    {
        Fixture = body.CreateFixture(Shape);
        Fixture.Tag = this;
        Fixture.IsSensor = isTrigger;
        Shape = Fixture.Shape;
    }

    /// <summary>How far two parts are from each other, below 0 or 0 when they share room, and the nearest point on the second.</summary>
    public float DistanceTo(int part, in FlatPlace place, Piece2D other, int otherPart, in FlatPlace otherPlace, out Flat point, out Flat away)
    {
        var question = new DistanceInput
        {
            ProxyA = proxies[part],
            ProxyB = other.proxies[otherPart],
            TransformA = place,
            TransformB = otherPlace,
        };
        Distance.ComputeDistance(out var answer, out _, question);
        var way = answer.PointB - answer.PointA;
        away = answer.Distance > 1e-7f ? way * (-1 / answer.Distance) : Flat.Zero;
        point = answer.PointB + away * other.Radius;
        return (answer.Distance > Nothing ? answer.Distance : 0) - Radius - other.Radius;
    }
}
