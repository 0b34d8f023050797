using DiviveZeri.JaroPlatformDuel;

namespace Content.Games;

/// <summary>Puts duellists, and what protects them or doesn't, on columns in the sea.</summary>
internal sealed class DuelSite(Place bout)
{
    private const float Width = 1.15f, Deep = -1.4f;
    private static readonly Color Foam = Color.Rgb(0xC9F4FF);

    private int foes;

    public void Hero(string toy, float x, float top, float z, EWeaponType weapon)
    {
        Column("grass block", x, top, z);
        Duellist(toy, x, top, z, 0).With<PlatformDuelPlayer>(player => player.isPlayer = true)
            .With<PlatformDuelWeaponGun>(gun => (gun.type, gun.force) = (weapon, weapon == EWeaponType.GunB ? 4 : 10));
    }

    public void Foe(string toy, float x, float top, float z)
    {
        Column("sand block", x, top, z);
        var number = ++foes;
        Duellist(toy, x, top, z, 180).Named($"Foe {number}").With<PlatformDuelAI>(mind => mind.seed = number * 31);
    }

    public void Steel(float x, float top, float z) => Wall("metal block", x, top, z);

    public void Bricks(float x, float top, float z) => Wall("brick block", x, top, z).With<PlatformDuelCubeBrick>();

    public void Keg(float x, float top, float z)
    {
        Column("wood block", x, top, z);
        bout.Put("toys/tnt barrel").Named("Keg").At(x, top, z).Turned(180).Solid().With<PlatformDuelCubeBomb>();
    }

    /// <summary>Turned so that a shot of the player leaves it sideways.</summary>
    public void Rubber(float x, float top, float z)
    {
        Column("wood block", x, top, z);
        var pad = bout.Group("Rubber").At(x, top, z).Turned(232).With<PlatformDuelCubeBounce>();
        pad.With<BoxCollider>(box => (box.Size, box.Offset) = (new(1.7f, 2.2f, 0.3f), new(0, 1.1f, 0)));
        for (var row = 0; row < 4; row++) pad.Put("toys/bounce wall").At(0, row * 0.56f, 0).Sized(0.85f);
    }

    private Place Duellist(string toy, float x, float top, float z, float turn)
    {
        var man = bout.Put($"toys/{toy}").At(x, top, z).Turned(turn).Knows("idle", "volley", "cheer").With<PlatformDuelPlayer>().With<PlatformDuelWeaponGun>();
        var muzzle = man.Group("Muzzle").At(0.2f, 1.15f, 1);
        man.With<PlatformDuelWeaponGun>(gun => gun.muzzle = muzzle.Object.Transform);
        return man.With<PlatformDuelPlayer>(player => player.weapon = man.Object.Get<PlatformDuelWeaponGun>());
    }

    private Place Wall(string block, float x, float top, float z)
    {
        Column("wood block", x, top, z);
        var wall = bout.Group("Wall").At(x, top, z).With<BoxCollider>(box => (box.Size, box.Offset) = (new(1.5f, 2.4f, 0.4f), new(0, 1.2f, 0)));
        for (var row = 0; row < 2; row++) wall.Put($"toys/{block}").At(0, row * 1.2f, 0).Object.Transform.LocalScale = new(1.5f, 1.2f, 0.4f);
        return wall;
    }

    private void Column(string block, float x, float top, float z)
    {
        var column = bout.Group("Column").At(x, 0, z).With<BoxCollider>(box => (box.Size, box.Offset) = (new(Width, top - Deep, Width), new(0, (top + Deep) / 2, 0)));
        column.Put($"toys/{block}").At(0, top - 1, 0).Object.Transform.LocalScale = new(Width, 1, Width);
        for (var y = top - 2; y > -1; y--) column.Put("toys/wood block").At(0, y, 0).Object.Transform.LocalScale = new(Width * 0.86f, 1, Width * 0.86f);
        column.Shape(Sea.Disc(0.95f, Foam)).At(0, 0.03f, 0).With<MeshRenderer>(shown => shown.CastsShadow = false);
    }
}

/// <summary>The water, wide and in two tones.</summary>
internal static class Sea
{
    private const uint Paint = 2u << 24;
    private static readonly Color Deep = Color.Rgb(0x2AA7D8), Light = Color.Rgb(0x55C8E8);

    public static Mesh Surface()
    {
        const int Cells = 90;
        const float Size = 1.5f;
        var mesh = new Mesh { Name = "Sea" };
        for (var row = 0; row <= Cells; row++)
        {
            for (var column = 0; column <= Cells; column++)
            {
                var (x, z) = ((column - Cells / 2) * Size * 0.6f, row * Size * 0.7f - 14);
                var wave = MathF.Sin(x * 0.5f + MathF.Sin(z * 0.6f) * 1.4f) + MathF.Sin(z * 1.3f - MathF.Sin(x * 0.4f));
                Add(mesh, new(x, 0, z), Color.Lerp(Deep, Light, Math.Clamp(wave * 0.9f + 0.4f, 0, 1)));
                if (row == 0 || column == 0) continue;
                var corner = row * (Cells + 1) + column;
                var below = corner - Cells - 1;
                mesh.Triangles.AddRange([below - 1, corner - 1, corner, below - 1, corner, below]);
            }
        }

        return mesh;
    }

    public static Mesh Disc(float radius, Color color)
    {
        const int Corners = 32;
        var mesh = new Mesh { Name = "Foam" };
        Add(mesh, default, color);
        for (var i = 0; i < Corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2 * MathF.PI / Corners);
            Add(mesh, new Vector3(sin, 0, cos) * radius * (1 + 0.07f * MathF.Sin(i * 1.2f)), color);
            mesh.Triangles.AddRange([0, i + 1, (i + 1) % Corners + 1]);
        }

        return mesh;
    }

    private static void Add(Mesh mesh, Vector3 position, Color color)
    {
        mesh.Positions.Add(position);
        mesh.Normals.Add(Vector3.UnitY);
        mesh.Colors.Add(color.Packed & 0xFFFFFF | Paint);
    }
}
