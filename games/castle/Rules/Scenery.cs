/*
 * Lays out plants, roads and walls from their public fields when they start; their refresh methods
 * do it again after a field has changed, while a GrassRaidRoadBlock is placed only when Refresh is
 * called. Where a sprite is set by its path, sizing waits for the callback. DTAGear writes the
 * ends of its slot into the PingPangMoveEffect on its gear, which then slides by itself each
 * frame. GrassRaidDogface and SelfRotationEffect depend on none of the others.
 */
namespace RediziVovi;

// What shapes the ground of a level, and what moves on it. None of it knows of the storm.

/// <summary>Lies with its left edge at a place.</summary>
public sealed class GrassRaidPlant : Component
{
    public SpriteRenderer spriteRender = null!;
    public string spritePath = "";
    public Vector2 size, pos;

    /// <summary>
    /// A callback given here takes the place of SetSpriteCallback, so its caller has to size and
    /// place the plant himself.
    /// </summary>
    public void RefershSprite(Action? callback = null) => SetSprite(spriteRender, spritePath, callback ?? SetSpriteCallback);

    public void SetSprite(SpriteRenderer renderer, string path, Action? callback) => GrassRaidHelp.SetSprite(renderer, path, callback);

    public void SetSpriteCallback()
    {
        GrassRaidHelp.SetSpriteSizeAndCollider(spriteRender.Transform, size.X, size.Y);
        // The transform is the middle of the picture, hence half the width: with pos.X 50 and a
        // width of 200 it goes to 150, and the left edge lies at 50.
        Transform.LocalPosition = new(size.X * 0.5f + pos.X, pos.Y, Transform.LocalPosition.Z);
    }

    protected override void OnStart() => RefershSprite();
}

public sealed class GrassRaidRoad : Component
{
    public SpriteRenderer roadSprite = null!;
    public Vector2 RoadSize;

    public void RefreshWay()
    {
        roadSprite.Style = SpriteStyle.Tiled;
        // Twice the road's height, then lifted by half of it: a RoadSize.Y of 300 gives a picture
        // from -150 to 450.
        roadSprite.Size = new(RoadSize.X, RoadSize.Y * 2);
        roadSprite.Transform.LocalPosition = new(0, RoadSize.Y * 0.5f, roadSprite.Transform.LocalPosition.Z);
    }

    protected override void OnStart() => RefreshWay();
}

public sealed class GrassRaidRoadBlock : Component
{
    public Vector2 pos;

    public void Refresh() => Transform.LocalPosition = new(pos, 0);
}

/// <summary>Walls along both edges of a road.</summary>
public sealed class GrassRaidRoadSide : Component
{
    public SpriteRenderer roadSideLeftSprite = null!, roadSideRightSprite = null!;
    public EdgeCollider2D roadSideLeftEdgeCollider2D = null!, roadSideRightEdgeCollider2D = null!;
    public string roadLeftSpritePath = "", roadRightSpritePath = "";
    public Vector2 roadSize;

    public void RefreshRoadSide()
    {
        GrassRaidHelp.SetSprite(roadSideLeftSprite, roadLeftSpritePath, () => SetRoadSide(roadSideLeftSprite, false));
        GrassRaidHelp.SetSprite(roadSideRightSprite, roadRightSpritePath, () => SetRoadSide(roadSideRightSprite, true));
    }

    public void SetRoadSide(SpriteRenderer picture, bool isRight)
    {
        // The height is the picture's own, so this may run only once the sprite is set;
        // RefreshRoadSide passes it as the callback for that reason.
        var height = picture.Size.Y;
        GrassRaidHelp.SetSpriteSizeAndCollider(picture.Transform, roadSize.X, height);
        // The inner edge of the wall meets the edge of the road. A road of 400 and a picture 60
        // high give 230 from the middle, and 230 - 30 = 200. Right means below, left means above.
        picture.Transform.LocalPosition = new(roadSize.X * 0.5f, (isRight ? -1 : 1) * (roadSize.Y + height) * 0.5f, picture.Transform.LocalPosition.Z);
    }

    protected override void OnStart()
    {
        Object.Layer = roadSideLeftSprite.Object.Layer = roadSideRightSprite.Object.Layer = 0;
        roadSideLeftEdgeCollider2D.Radius = roadSideRightEdgeCollider2D.Radius = 3;
        RefreshRoadSide();
    }
}

/// <summary>Something that slides up and down its slot.</summary>
public sealed class DTAGear : Component
{
    public Vector2 Pos, Size;
    public Transform Gear = null!;
    public SpriteRenderer? Bg;

    public void Refresh()
    {
        // A place in the world, whereas plants and road blocks are placed relative to their
        // parent.
        Transform.Position = new(Pos, Transform.Position.Z);
        if (Bg != null) Bg.Size = Bg.Size with { Y = Size.Y };
        if (Gear.Object.Get<PingPangMoveEffect>() is not { } slide) return;
        // Without a slot both ends would be 0 and the gear would tremble around them, so it is
        // stopped.
        if (Size.Y == 0) slide.speed = 0;
        slide.minVector = new(0, -Size.Y / 2);
        slide.maxVector = new(0, Size.Y / 2);
    }

    protected override void OnStart() => Refresh();
}

/// <summary>A body that is pushed to the right for ever.</summary>
public class GrassRaidDogface : Component
{
    public Body2D rigidbody2D = null!;
    public float speed = 1;
    public bool useForce = true;

    private Vector3 forceVec2;

    public Action<SceneObject, Collider>? TriggerEnterHandle { get; private set; }

    public void SetGravityScale(float share)
    {
        if (rigidbody2D != null) rigidbody2D.GravityShare = share;
    }

    /// <summary>
    /// There is room for one handler: another one replaces it.
    /// </summary>
    public void RegisterTriggerEnterHandle(Action<SceneObject, Collider> handler) => TriggerEnterHandle = handler;

    /// <summary>
    /// Decided once, by where he starts: to the right from any X below 99999, otherwise to the
    /// left.
    /// </summary>
    protected override void OnStart() => forceVec2 = Transform.Position.X < 99999 ? Vector3.UnitX : -Vector3.UnitX;

    protected override void OnUpdate()
    {
        if (useForce) rigidbody2D.AddForce(speed * forceVec2);
    }
}

public sealed class DTAPlayerDogface : GrassRaidDogface
{
    public void Init() { }
}

public sealed class PingPangMoveEffect : Component
{
    public float speed = 100;
    public Vector2 minVector, maxVector;

    /// <summary>Up, in truth.</summary>
    public bool moveLeft;

    public void Move()
    {
        var y = Transform.LocalPosition.Y;
        // The turn is checked before the step, so an end may be overshot by one step. With an end
        // at 50 and steps of 2 it goes from 49 to 51, turns, and is at 49 again.
        if (moveLeft ? y >= maxVector.Y : y <= minVector.Y) moveLeft = !moveLeft;
        Transform.LocalPosition += new Vector3(0, (moveLeft ? 1 : -1) * Clock.Delta * speed, 0);
    }

    protected override void OnUpdate() => Move();
}

public sealed class SelfRotationEffect : Component
{
    public bool playToogle = true;

    /// <summary>Degrees in each frame.</summary>
    public float rotationpeed = 2;

    protected override void OnUpdate()
    {
        // At 60 frames a second the default of 2 makes 120 degrees a second.
        if (playToogle) Transform.LocalEuler += new Vector3(0, 0, rotationpeed);
    }
}
