/*
 * Puts a figure that touches the kerb back on its inner side, one radius from the edge.
 */
using zezoraridadadude.actor;

namespace zezoraridadadude.look;

/// <summary>The kerb beside the way: nobody is pushed over it.</summary>
public sealed class Railing : CrowdTouch
{
    protected override void OnTouch(CrowdMember member)
    {
        if (member is not ActorBase) return;
        var edge = Get<Collider>()!.Bounds;
        var place = member.Transform.Position;
        // A kerb wholly at positive X is the right one: with its edge at 6 and a radius of 0.5, X
        // is at most 5.5.
        var isRight = edge.Min.X > 0;
        member.Transform.Position =
            place with { X = isRight ? MathF.Min(place.X, edge.Min.X - member.Radius) : MathF.Max(place.X, edge.Max.X + member.Radius) };
    }
}
