/*
 * Moves a ray across the stage and settles what it does to the things it meets. Fly arms it once;
 * after that OnUpdate casts ahead each frame, Go moves the tip, and Meet chooses by tag between
 * hitting, cutting and bouncing. Bounce changes the direction and uses up a turn, while
 * DestroyBullet ends the flight and Fade lets the trail die away. isShoot holds it together: once
 * Fade clears it, neither the loop nor later frames move the ray.
 */
namespace ZoDoziruZoveravi;

/// <summary>A ray: it turns at walls, goes through ropes, and ends at the first one it hits. One sees its whole way for a moment.</summary>
public sealed class Bullet : Component
{
    /// <summary>In units a second.</summary>
    private const float speed = 70;

    /// <summary>
    /// The impulse is 40, scaled by what is hit: a person gets 40 · 0.7 = 28, iron 40 · 1.55 = 62.
    /// </summary>
    private const float force = 40, IronShare = 1.55f, PersonShare = 0.7f;

    /// <summary>So far from a wall it goes on.</summary>
    private const float Gap = 0.01f;

    private const float HigherEachTime = 1.06f, FadeTime = 0.5f;

    /// <summary>
    /// The 1 at the end is layer 0, where things stay that are given no layer, such as the walls.
    /// Without it the ray would fly out of the room.
    /// </summary>
    private const int Mask = (1 << LevelGameController.canDetectLayer) | (1 << LevelGameController.playerLayer)
        | (1 << LevelGameController.bodyDetectLayer) | 1;

    /// <summary>The bright middle and the glow round it.</summary>
    public List<LineRenderer> Trail = [];

    /// <summary>Where it ends.</summary>
    public Sound? bulletHitAudio;

    /// <summary>
    /// The last point is the moving tip, those before it are the start and the corners.
    /// </summary>
    private readonly List<Vector3> way = [];
    private Vector2 direction;
    private int collideCount;
    private bool isShoot, isLastBullet;

    private static LevelGameController Level => LevelGameController.Instance!;

    /// <summary>
    /// Meant for one call on a fresh ray: way must be empty, as the second point is copied from the
    /// first to serve as the tip.
    /// </summary>
    public void Fly(Vector2 direction, int bounces, bool isLast)
    {
        this.direction = direction;
        collideCount = bounces;
        isLastBullet = isLast;
        isShoot = true;
        way.Add(Transform.Position with { Z = -1 });
        way.Add(way[0]);
        foreach (var line in Trail) line.Points = way;
    }

    protected override void OnUpdate()
    {
        if (!isShoot) return;
        // If the game is decided in mid-flight the ray only fades, without a burst and without
        // starting WatchTheLast.
        if (Level.isGameOver)
        {
            Fade();
            return;
        }

        var step = speed * Clock.Delta;
        // Several turns fit into a frame when walls are near.
        while (isShoot && step > 0)
        {
            var from = Transform.Position;
            if (World.Physics2D.Ray(from, new(direction, 0), step, Mask, triggers: false) is not { } hit)
            {
                Go(from + new Vector3(direction * step, 0));
                return;
            }

            // At least Gap is taken off even at distance 0, so the loop must come to an end.
            step -= Math.Max(hit.Distance, Gap);
            // Has to come before Meet, since Bounce takes the tip as the new corner.
            Go(hit.Point with { Z = 0 });
            Meet(hit);
        }
    }

    private void Go(Vector3 to)
    {
        Transform.Position = to;
        way[^1] = to with { Z = -1 };
    }

    private void Meet(in RayHit hit)
    {
        var thing = hit.Collider.Object;
        var push = new Vector3(direction, 0) * force;
        switch (thing.Tag)
        {
            case LevelGameController.woodTag or LevelGameController.tntTag:
                Push(hit, push);
                if (thing.Get<StruckObject>() is var struck && struck != null) struck.TakeHit(1);
                DestroyBullet();
                break;
            case LevelGameController.playerTag:
                DestroyBullet();
                Level.player.TakeHit(hit.Point.AsVector2(), push * PersonShare);
                break;
            case LevelGameController.enemyTag or LevelGameController.hostageTag or LevelGameController.bodyTag:
                DestroyBullet();
                var person = StruckObject.Of(thing);
                if (person != null) person.TakeHit(hit.Point.AsVector2(), push * PersonShare);
                break;
            case LevelGameController.linkTag:
                thing.GetAbove<Rope>()!.Cut(thing);
                break;
            default:
                Push(hit, push * (thing.Tag == LevelGameController.ironTag ? IronShare : 1));
                Bounce(hit);
                break;
        }
    }

    private static void Push(in RayHit hit, Vector3 push)
    {
        // Walls without a body and the kinematic lift are left alone; only dynamic bodies take the
        // impulse.
        if (hit.Collider.Object.GetAbove<Body2D>() is { Kind: BodyKind.Dynamic } body) body.AddForceAt(push, hit.Point, Engine.Push.Impulse);
    }

    private void Bounce(in RayHit hit)
    {
        var normal = Vector2.Normalize(hit.Normal.AsVector2());
        direction = Vector2.Normalize(Vector2.Reflect(direction, normal));
        // Steps off the surface, so that the next cast does not start on the wall just left.
        Transform.Position += new Vector3(normal * Gap, 0);
        // Doubles the tip: the old point stays behind as the corner, the new one moves on.
        way.Add(way[^1]);
        World.Effects.Play("hit", hit.Point with { Z = -2 }, 0.7f);
        var voice = Get<SoundSource>()!;
        voice.Pitch *= HigherEachTime;
        voice.Play();
        // With 2 bounces the count goes 1, 0, -1: two walls turn the ray and the third ends it.
        if (--collideCount < 0) DestroyBullet();
    }

    /// <summary>It has ended here. After the last one the level is over.</summary>
    private void DestroyBullet()
    {
        World.Effects.Play("burst", Transform.Position with { Z = -2 }, 0.8f);
        World.Sounds.Play(bulletHitAudio, 0.7f);
        // Runs on the level, because this object is gone a second later.
        if (isLastBullet) Level.StartRoutine(Level.WatchTheLast());
        Fade();
    }

    private void Fade()
    {
        isShoot = false;
        foreach (var line in Trail)
        {
            var wide = line.Look.StartWidth;
            // Waits half a second, then narrows for another half; the object is destroyed after 2
            // · 0.5 = 1 second, just as the width reaches 0.
            this.Count(wide, 0, FadeTime, width => line.Look.Width = width).Delay(FadeTime);
        }

        Object.Destroy(2 * FadeTime);
    }
}
