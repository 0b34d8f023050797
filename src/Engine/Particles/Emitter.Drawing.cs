/*
 * Turns the living particles into quads or meshes once they have been moved. OnDraw loads the two
 * curves into the LifeTable that the emitters of a world share, then hands over either meshes
 * alone or trails and pictures. Pictures go out in one batch per texture, from lists that
 * FindPictures rebuilds in each draw. Local particles are kept in the object's space and get its
 * matrix and scale here; the others are already in world space and must not be scaled again.
 */
namespace Engine;

public sealed partial class Emitter
{
    private static readonly Material Paint = MakeMaterial("Particles", Blending.Alpha);
    private static readonly Material Light = MakeMaterial("Light particles", Blending.Add);
    /// <summary>
    /// Stands in when no sprite can be used, and lends its texture to the trails.
    /// </summary>
    private static readonly Picture Dot = new(MakeDot(), new(0, 0, 1, 1), new(0.5f));

    /// <summary>Swings a second of what sways.</summary>
    private const float Swings = 0.6f;

    /// <summary>The back of a fluttering picture lies in the shade.</summary>
    private const float Shade = 0.8f;

    /// <summary>
    /// Both lists are filled by FindPictures and hold good only for the draw that follows it;
    /// PictureOf needs at least one entry.
    /// </summary>
    private readonly List<Picture> pictures = [];
    private readonly List<Texture> textures = [];
    /// <summary>
    /// Kept from the last change of parent; it may have been destroyed since, so IsOverlay checks
    /// that.
    /// </summary>
    private Canvas? canvas;

    /// <summary>Below a canvas over the screen.</summary>
    public override bool IsOverlay => canvas is { IsDestroyed: false, IsOverlay: true };

    /// <summary>Round all that can be seen now.</summary>
    public override Bounds Bounds
    {
        get
        {
            var bounds = default(Bounds);
            foreach (ref readonly var particle in particles.AsSpan(0, count))
                bounds = bounds.With(Bounds.Around(IsLocal ? Transform.ToWorld(particle.Position) : particle.Position, new(particle.Size)));
            return bounds;
        }
    }

    protected override Material DefaultMaterial => IsLight ? Light : Paint;

    /// <summary>
    /// OnEnable calls this as well, so the canvas is known before the first draw.
    /// </summary>
    protected override void OnParentChanged() => canvas = Object.GetAbove<Canvas>(true);

    protected override void OnDraw(Painter painter)
    {
        if (count == 0) return;
        var life = World.Effects.Life;
        // Must come before any life.At: the table is shared, and would otherwise still hold the
        // curves of another emitter.
        life.Read(SizeOverLife, ColorOverLife);
        if (Mesh != null)
        {
            DrawMeshes(painter, life);
            return;
        }

        if (HasTrails) DrawTrails(painter, life);
        FindPictures();
        var material = UsedMaterial!;
        foreach (var texture in textures)
        {
            // Nearly always all pictures share one texture.
            var some = count;
            // Quads needs the number beforehand, so this count must follow the same test as the
            // skip in DrawPictures. Counting too few would run past the span, too many would leave
            // corners unset.
            if (textures.Count > 1)
            {
                some = 0;
                foreach (ref readonly var particle in particles.AsSpan(0, count))
                    if (ReferenceEquals(PictureOf(particle).Texture, texture)) some++;
            }

            if (some > 0) DrawPictures(painter, life, texture, painter.Quads(some, material, texture));
        }
    }

    private void DrawPictures(Painter painter, LifeTable life, Texture texture, Span<FlatVertex> corners)
    {
        var matrix = Transform.Matrix;
        // Emit has already multiplied the size of world particles by the scale, so only local ones
        // get it here.
        var size = IsLocal ? scale : 1;
        var followsWay = FollowsWay || Stretch > 0;
        var corner = 0;
        foreach (ref readonly var particle in particles.AsSpan(0, count))
        {
            var picture = PictureOf(particle);
            if (textures.Count > 1 && !ReferenceEquals(picture.Texture, texture)) continue;

            var (grown, tint) = life.At(particle.Age);
            var color = particle.Color * tint;
            // A picture twice as wide as high has a HalfSize of (0.5, 0.25); at size 0.3 and no
            // growth that gives 0.15 by 0.075.
            var half = picture.HalfSize * (particle.Size * size * grown);
            var middle = IsLocal ? Vector3.Transform(particle.Position, matrix) : particle.Position;
            var right = painter.Right;
            var up = painter.Up;
            if (followsWay)
            {
                var way = IsLocal ? Vector3.TransformNormal(particle.Velocity, matrix) : particle.Velocity;
                // Takes away the part along the view, so that the speed is what the viewer sees. A
                // particle flying straight at the viewer keeps the plain axes and is not
                // stretched.
                way -= painter.Forward * Vector3.Dot(way, painter.Forward);
                var speed = way.Length();
                if (speed > 1e-5f)
                {
                    right = way / speed;
                    up = Vector3.Cross(painter.Forward, right);
                    // Half on each side: a speed of 10 with a Stretch of 0.05 makes the picture
                    // 0.5 longer, 0.25 at either end.
                    half.X += speed * Stretch / 2;
                }
            }
            else if (particle.Turn != 0)
            {
                var (sin, cos) = MathF.SinCos(particle.Turn * (MathF.PI / 180));
                (right, up) = (right * cos + up * sin, up * cos - right * sin);
            }

            // Grows from nothing to full over the first quarter of the life, so that a particle
            // does not jump aside at birth. Only the picture is moved; hits and trails go by the
            // stored position.
            if (Sway != 0) middle += painter.Right * (Sway * scale * Swing(particle, Swings) * MathF.Min(particle.Age * 4, 1));
            if (Flutter != 0)
            {
                // The cosine squeezes the height; below zero the picture is upside down and shows
                // its back, which needs a two-sided material.
                var facing = Swing(particle, Flutter);
                half.Y *= facing;
                if (facing < 0) color *= new Vector4(Shade, Shade, Shade, 1);
            }

            right *= half.X;
            up *= half.Y;
            var packed = Pack(color);
            var uv = picture.Uv;
            // Corners run lower left, upper left, upper right, lower right, and uv.Y belongs to
            // the lower edge.
            corners[corner + 3] = new(middle + right - up, new(uv.Z, uv.Y), packed);
            corners[corner] = new(middle - right - up, new(uv.X, uv.Y), packed);
            corners[corner + 1] = new(middle - right + up, new(uv.X, uv.W), packed);
            corners[corner + 2] = new(middle + right + up, new(uv.Z, uv.W), packed);
            corner += 4;
        }
    }

    private void DrawMeshes(Painter painter, LifeTable life)
    {
        // Without a material of its own nothing is drawn; DefaultMaterial is for pictures.
        if (Material is not { } material) return;
        var matrix = IsLocal ? Transform.Matrix : Matrix4x4.Identity;
        foreach (ref readonly var particle in particles.AsSpan(0, count))
        {
            var (grown, tint) = life.At(particle.Age);
            Values.Set("_Color", particle.Color * tint);
            // Each about an axis of its own.
            var (sin, cos) = MathF.SinCos(particle.Character * 2 * MathF.PI);
            // Character stays the same for life, so the axis does too: 0 gives (1, 0.5, 0), 0.25
            // gives (0, 0.5, 1).
            var turn = Rotation.About(new(cos, 0.5f, sin), particle.Turn);
            // Size first, then turn, then place: in another order the particle would swing round
            // the origin. The object's matrix comes last.
            var place = Matrix4x4.CreateScale(particle.Size * grown) * Matrix4x4.CreateFromQuaternion(turn)
                * Matrix4x4.CreateTranslation(particle.Position);
            for (var part = 0; part < Mesh!.PartCount; part++) painter.Mesh(Mesh, part, material, place * matrix);
        }
    }

    /// <summary>
    /// With four pictures an Age of 0.6 gives index 2. Age walks through them all, while Character
    /// keeps to one; the limit guards against a value of 1.
    /// </summary>
    private Picture PictureOf(in Particle particle) =>
        pictures.Count == 1 ? pictures[0]
        : pictures[Math.Min((int)((FlipsPictures ? particle.Age : particle.Character) * pictures.Count), pictures.Count - 1)];

    private void FindPictures()
    {
        pictures.Clear();
        textures.Clear();
        foreach (var sprite in Pictures)
        {
            if (sprite is not { IsDestroyed: false, Texture: { } texture }) continue;
            var uv = sprite.Uv;
            var size = sprite.Area.Size;
            // The longer side becomes 0.5, so that a particle's size means its longer side
            // whatever the sprite measures.
            pictures.Add(new(texture, new(uv.X, uv.Y, uv.X + uv.Width, uv.Y + uv.Height), size / MathF.Max(size.X, size.Y) / 2));
        }

        if (pictures.Count == 0) pictures.Add(Dot);
        foreach (var picture in pictures)
            if (!textures.Contains(picture.Texture)) textures.Add(picture.Texture);
    }

    /// <summary>-1 to 1, each particle at another moment.</summary>
    private static float Swing(in Particle particle, float timesASecond) =>
        MathF.Cos(2 * MathF.PI * (particle.Age / particle.Pace * timesASecond + particle.Character));

    /// <summary>
    /// Red goes into the lowest byte, alpha into the highest. Clamping keeps each part within its
    /// byte, and the added half rounds: 0.5 becomes 128, 1 becomes 255.
    /// </summary>
    private static uint Pack(Vector4 color)
    {
        color = Vector4.Clamp(color, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return (uint)color.X | (uint)color.Y << 8 | (uint)color.Z << 16 | (uint)color.W << 24;
    }

    /// <summary>
    /// Depth is not written, so that the clear rim of one picture cannot hide another behind it.
    /// </summary>
    private static Material MakeMaterial(string name, Blending blending) => new("sprite")
    {
        Name = name, Queue = Material.Queues.Clear, Blending = blending, WritesDepth = false, IsTwoSided = true,
    };

    private static Texture MakeDot()
    {
        const int size = 32;
        var texture = new Texture(size, size);
        for (var i = 0; i < size * size; i++)
        {
            // Measured from the middle of the square, in halves of its width.
            var distance = new Vector2(i % size - (size - 1) / 2f, i / size - (size - 1) / 2f).Length() / (size / 2f);
            texture.Pixels.AsSpan(i * 4, 4).Fill((byte)(255 * (1 - Maths.Share(0.4f, 1, distance))));
        }

        return texture;
    }

    /// <summary>
    /// Uv holds two opposite corners, not a corner and a size.
    /// </summary>
    private readonly record struct Picture(Texture Texture, Vector4 Uv, Vector2 HalfSize);
}
