namespace Content;

// Toys as pieces of games that lie flat in x and y.
public sealed partial class Place
{
    /// <summary>How much of its frame a toy fills.</summary>
    private const float PortraitWidth = 1.45f;

    /// <summary>The light of a mood on toys. They throw no shadows, since there is no ground to lie on.</summary>
    public Place Light(string mood)
    {
        var from = art.Get<SceneObject>($"grounds/{mood}").Get<SceneLight>()!.Surroundings;
        return With<SceneLight>(light => light.Surroundings = new() { Shade = from.Shade, Bounce = from.Bounce, Sun = from.Sun, HasShadows = false });
    }

    /// <summary>The picture of a toy that just fits into a disc round this place.</summary>
    public Place Disc(string toy, float radius, int order = 0) => Flat($"portraits/{toy}", order).Sized(2 * radius / PortraitWidth);

    /// <summary>The same, and it falls and rolls.</summary>
    public Place Roller(string toy, float radius, float mass = 1)
    {
        var body = Group(toy).With<CircleCollider2D>(disc => disc.Radius = radius).With<Body2D>(body => (body.Mass, body.SpinDrag) = (mass, 0.4f));
        body.Disc(toy, radius);
        return body;
    }

    /// <summary>Motions that code and scripts can play by their names.</summary>
    public Place Knows(params string[] motions) => With<ClipPlayer>(player =>
    {
        player.Clips = [.. motions.Select(motion => art.Get<Clip>($"motions/{motion}"))];
        player.Clip = player.Clips[0];
    });
}
