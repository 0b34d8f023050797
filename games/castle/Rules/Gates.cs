/*
 * Names the kinds of things on the meadow and runs the gates with numbers. A DTAType on an object
 * tells its kind; GrassRaidChangeNum reads it through GrassRaidHelp when it starts and writes its
 * letters accordingly. DoTrigger then flashes the gate and, where it subtracts, counts it down
 * until it is gone; it adds or removes no soldiers itself.
 */
namespace RediziVovi;

public enum DTAEntityType
{
    /// <summary>
    /// Also the answer for an object without a DTAType.
    /// </summary>
    None,
    PlayerDogface,
    EnemyDogface,
    ChangeNumMUL,
    ChangeNumSUB,
    BlockNumSUB,
    NeutralSodier,
    RotateStick,
}

/// <summary>What somebody meets there.</summary>
public sealed class DTAType : Component
{
    public DTAEntityType entityType;
}

/// <summary>Makes several of each who passes, or takes the next few and goes.</summary>
public sealed class GrassRaidChangeNum : Component
{
    private const float FlashTime = 0.1f, FlashSize = 1.35f, RestTime = 0.25f;

    /// <summary>Its board, and how that looks for a moment when somebody passes.</summary>
    public SpriteRenderer? bgSprite;

    public Sprite? colliderSprite;
    public TextRenderer textMesh = null!;
    public Vector2 pos, size;

    /// <summary>The picture that the board is expected to have.</summary>
    public string bgSpritePath = "";

    public int num = 1;

    /// <summary>
    /// The board's picture from the start, put back after each flash.
    /// </summary>
    private Sprite? sprite;

    /// <summary>
    /// A copy taken by SetText. If the DTAType changes later, this follows only with the next
    /// SetText or Refresh.
    /// </summary>
    public DTAEntityType entityType { get; private set; }

    public void Refresh()
    {
        if (bgSprite != null) GrassRaidHelp.SetSpriteSizeAndCollider(bgSprite.Transform, size.X, size.Y);
        // Takes x and y from pos and keeps z, so pos has to be set before the start.
        Transform.LocalPosition = new(pos, Transform.LocalPosition.Z);
        SetText();
    }

    public void SetText()
    {
        entityType = GrassRaidHelp.GetDTAEntityType(Object);
        textMesh.Text = entityType switch { DTAEntityType.ChangeNumMUL => $"*{num}", DTAEntityType.ChangeNumSUB => $"-{num}", _ => "" };
    }

    public void SetBgSprite(Action? callback = null) => GrassRaidHelp.SetSprite(bgSprite, bgSpritePath, callback ?? Refresh);

    public void DoTrigger()
    {
        if (entityType == DTAEntityType.ChangeNumSUB)
        {
            // One call takes one. A gate of -4 shows -3, -2 and -1, and the fourth call hides it;
            // the early return skips the flash on a hidden gate.
            if (--num <= 0)
            {
                World.Effects.Play("pieces", Transform.Position + new Vector3(0, 60, -200), 80);
                Object.SetActive(false);
                return;
            }

            SetText();
        }

        if (bgSprite != null && colliderSprite != null) bgSprite.Sprite = colliderSprite;
        textMesh.Color = Color.Rgb(0xFFD23F);
        // Ends the shrinking of an earlier flash, which would otherwise pull against the new size.
        textMesh.Transform.KillTweens();
        textMesh.Transform.LocalScale = new(FlashSize);
        textMesh.Transform.ScaleTo(1, RestTime);
        // When passers follow closely, the earlier call would end the new flash too soon.
        CancelCalls();
        CallLater(RevertSprite, FlashTime);
    }

    public void RevertSprite()
    {
        if (bgSprite != null) bgSprite.Sprite = sprite;
        textMesh.Color = Color.White;
    }

    protected override void OnStart()
    {
        if (Get<Renderer>() is { } own) textMesh.SortingLayer = own.SortingLayer;
        // Has to be kept before the first flash swaps the picture.
        if (bgSprite != null) sprite = bgSprite.Sprite;
        Refresh();
    }
}

public static class GrassRaidHelp
{
    public static DTAEntityType GetDTAEntityType(SceneObject thing) => thing.Get<DTAType>() is { } type ? type.entityType : DTAEntityType.None;

    public static void SetSpriteSizeAndCollider(Transform? transform, float w, float h)
    {
        if (transform == null) return;
        if (transform.Object.Get<SpriteRenderer>() is { } picture)
        {
            picture.Style = SpriteStyle.Sliced;
            picture.Size = new(w, h);
        }

        // An edge is an open line, so the first corner is repeated as the fifth point to close the
        // rectangle.
        if (transform.Object.Get<EdgeCollider2D>() is { } edge)
            edge.Points = [new(-w / 2, h / 2), new(w / 2, h / 2), new(w / 2, -h / 2), new(-w / 2, -h / 2), new(-w / 2, h / 2)];
    }

    /// <summary>Calls back when the picture is the one of that path; it loads nothing.</summary>
    public static void SetSprite(SpriteRenderer? renderer, string path, Action? callback)
    {
        // Without a renderer, a path or a living picture the callback is simply left out, and
        // nobody is told.
        if (renderer == null || path == "" || renderer.Sprite is not { IsDestroyed: false } sprite) return;
        // Folders do not count, and the ending is cut from the path alone: "a/gate.png" fits a
        // picture named "b/gate".
        if (Path.GetFileName(sprite.Name) == Path.GetFileNameWithoutExtension(path)) callback?.Invoke();
    }

    public static T GetOrAddComponent<T>(SceneObject thing) where T : Component => thing.GetOrAdd<T>();

    /// <summary>Whether grass stands between two.</summary>
    internal static bool IsBlocked(Transform from, Vector3 way) =>
        from.World.Physics2D.Ray(from.Position, Vector3.Normalize(way), way.Length(), 1 << from.World.Layers.Find(GrassGloabelSetting.OBSTACLE_LAYER))
            is not null;
}
