/*
 * Keeps one piece of a jelly's tail: its place on the flat table, its colour and its spot in the
 * height picture. Begin ties it to an owner and restarts its growth. FollowTarget then only
 * changes Place, and nothing is seen to move until Show writes it to the Transform.
 */
namespace JellyArena;

/// <summary>One of a tail.</summary>
public sealed class Cell : Component
{
    /// <summary>Times the size of its jelly.</summary>
    private const float Size = 1.05f, Shape = 0.73f;

    public SpriteRenderer mHeightSprite = null!, mColorSprite = null!;

    private float birth, body;

    [field: NotStored] public RoleBehaviour? Owner { get; set; }
    [field: NotStored] public Transform? Follower { get; set; }
    [field: NotStored] public int Score { get; set; }
    public bool IsAlive => Owner is { IsAlive: true };

    [field: NotStored] public Vector2 Place { get; set; }

    /// <summary>From the head; kept while the tail is sorted.</summary>
    internal float Distance { get; set; }

    public void Begin(RoleBehaviour owner, Vector2 place)
    {
        Owner = owner;
        Place = place;
        birth = 0;
        UpdateColor(owner.RoleColor);
    }

    public void UpdateColor(Color c) => mColorSprite.Color = c;

    /// <summary>Of the skin over it.</summary>
    public void UpdateHeight(float height) => body = height;

    /// <summary>Keeps so far behind somebody.</summary>
    public void FollowTarget(Vector2 target, float distance, float most)
    {
        var way = target - Place;
        if (way == Vector2.Zero) return;
        // Aims at the point that lies distance short of the target: from (0, 0) towards (5, 0)
        // with distance 1, that is (4, 0).
        Place = Maths.Approach(Place, target - Vector2.Normalize(way) * distance, most);
    }

    public void Show(float scale, float breath)
    {
        // Full grown after a fifth of a second.
        birth = Math.Min(1, birth + World.Clock.Delta * 5);
        var size = Size * scale * Ease.BackOut.At(birth);
        Transform.LocalPosition = new(Place.X, 0, Place.Y);
        Transform.LocalScale = new(size * (1 - breath), size * (1 + breath), size * (1 - breath));
        mHeightSprite.Color = Liquid.HeightOf(body, Shape * birth * (1 + breath));
    }
}
