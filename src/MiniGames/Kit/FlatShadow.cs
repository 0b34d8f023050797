using System.Numerics;
using Engine;

namespace Kit;

/// <summary>The shadow of something that is seen from above: it falls to the same side however that thing turns.</summary>
public sealed class FlatShadow : Component
{
    public Vector3 Offset;

    protected override void OnLateUpdate() => Transform.Position = Transform.Parent!.Position + Offset;
}
