using Kit;
using Quib;

namespace DiviveZeri.JaroPlatformDuel;

/// <summary>Bullets bounce off.</summary>
public sealed class PlatformDuelCubeBounce : QuibMono;

/// <summary>A bullet blows it up, and with it all that is near.</summary>
public sealed class PlatformDuelCubeBomb : QuibMono
{
    public float boomRange = 3, boomForcePlayer = 190;

    public bool isBreak { get; private set; }

    public void BreakCube()
    {
        if (isBreak) return;
        isBreak = true;
        var middle = Transform.Position + new Vector3(0, 0.4f, 0);
        var thrown = new HashSet<PlatformDuelPlayer>();
        var near = World.Physics3D.OverlapAll(Probe.Ball(boomRange), middle, triggers: false, into: []);
        Object.SetActive(false);
        foreach (var thing in near)
        {
            if (thing.Object.GetAbove<PlatformDuelCubeBomb>() is { } other) other.BreakCube();
            else if (thing.Object.GetAbove<PlatformDuelCubeBrick>() is { } wall) wall.Shatter();
            else if (thing.Object.Get<FigurePart>() is { } part && part.Figure.Get<PlatformDuelPlayer>() is { } player && thrown.Add(player))
            {
                var chest = player.figure.Trunk.Transform.Position;
                player.BeHit(boomForcePlayer * Vector3.Normalize(Vector3.Normalize(chest - middle) + new Vector3(0, 0.35f, 0)), chest);
            }
        }

        Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("explosion", 3, middle);
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("explosion 2", 3);
        Root.Any<VibrationMgr>()!.PlayPreset(HapticType.SoftImpact);
    }
}

/// <summary>The first bullet cracks it, the second one shatters it.</summary>
public sealed class PlatformDuelCubeBrick : QuibMono
{
    private const float Lean = 9;

    public bool isPreBreak { get; private set; }

    public bool isBreak { get; private set; }

    public void Crack()
    {
        if (isPreBreak)
        {
            Shatter();
            return;
        }

        isPreBreak = true;
        Transform.Rotation = Rotation.FromEuler(0, 0, Lean) * Transform.Rotation;
        Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("dust", 1, Transform.Position);
    }

    public void Shatter()
    {
        if (isBreak) return;
        isBreak = true;
        Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("pieces", 2, Transform.Position);
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("stone break", 2);
        Object.SetActive(false);
    }
}
