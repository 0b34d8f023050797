namespace DiviveZeri.ZoraZav.PullRope;

/// <summary>Bubbles that run along a way and show it.</summary>
public sealed class WayBubbles : Component
{
    private const float Gap = 0.3f, Speed = 1.1f, Fade = 0.4f;

    /// <summary>The first of them.</summary>
    public SpriteRenderer Bubble = null!;

    private readonly List<Vector2> way = [];
    private readonly List<SpriteRenderer> bubbles = [];
    private float size, passed;

    private float Length => (way.Count - 1) * PRPathFinder.Grid;

    /// <param name="places">Each a step from the one before; none to hide them.</param>
    public void Show(List<Vector2>? places)
    {
        way.Clear();
        foreach (var place in places ?? [])
            if (way.Count == 0 || way[^1] != place) way.Add(place);
        var count = way.Count < 2 ? 0 : (int)(Length / Gap);
        while (bubbles.Count < count) bubbles.Add(World.Instantiate(Bubble.Object, Transform).Get<SpriteRenderer>()!);
        for (var i = 0; i < bubbles.Count; i++) bubbles[i].Object.SetActive(i < count);
        passed = 0;
        OnUpdate();
    }

    protected override void OnStart() => size = Bubble.Transform.LocalScale.X;

    protected override void OnUpdate()
    {
        if (way.Count < 2) return;
        passed += Speed * Clock.Delta;
        var count = (int)(Length / Gap);
        for (var i = 0; i < count; i++)
        {
            var at = (passed + i * Length / count) % Length;
            var step = Math.Min((int)(at / PRPathFinder.Grid), way.Count - 2);
            var place = bubbles[i].Transform;
            place.Position = new(Vector2.Lerp(way[step], way[step + 1], at / PRPathFinder.Grid - step), Transform.Position.Z);
            // They grow out of the fish, and burst where it would come to rest.
            place.LocalScale = new(size * Math.Clamp(MathF.Min(at, Length - at) / Fade, 0.2f, 1));
        }
    }
}
