namespace Content.JellyGame;

// What may stand, hang or lie in a glass. All is measured in cubes: x from the middle, y from the floor.
public static partial class JellyLevels
{
    private const float Thickness = 0.25f;

    private static readonly Surface Slippery = new(0) { FrictionMixing = Mixing.Least };

    /// <summary>Stands on the floor.</summary>
    private static Action<Place> Post(float x, float width, float height) => glass =>
        Block(glass, "post", x, height / 2 - 0.03f, width, height + 0.06f);

    /// <param name="y">Of its upper side.</param>
    private static Action<Place> Shelf(float x, float y, float width) => glass => Block(glass, "post", x, y - Thickness / 2, width, Thickness);

    /// <summary>Everything slides down on it.</summary>
    private static Action<Place> Slope(float x, float y, float toX, float toY) => glass =>
    {
        var way = new Vector2(toX - x, toY - y);
        Block(glass, "ice", x + way.X / 2, y + way.Y / 2, way.Length(), Thickness).Turned(0, 0, MathF.Atan2(way.Y, way.X) * (180 / MathF.PI))
            .With<BoxCollider2D>(ice => ice.Surface = Slippery);
    };

    private static Action<Place> Peg(float x, float y, float radius) => glass =>
        glass.Flat("skin/jelly/peg", -4).At(x, y, 0).Sized(2 * radius).With<CircleCollider2D>();

    /// <summary>Tips about its middle.</summary>
    private static Action<Place> Seesaw(float x, float y, float width) => glass =>
        Hinged(glass, x, y, width, 0).With<HingeJoint>(hinge => hinge.Limits = new(-20, 20));

    /// <summary>A board that hangs on a wall by its end, and gives way under a load.</summary>
    /// <param name="width">Below 0 it reaches to the left.</param>
    /// <param name="strength">Of the spring that holds it up.</param>
    private static Action<Place> Flap(float x, float y, float width, float strength) => glass =>
        Hinged(glass, x, y, MathF.Abs(width), width / 2).With<Body2D>(board => board.GravityShare = 0).With<HingeJoint>(hinge =>
            (hinge.Spring, hinge.Limits) = (new(strength, strength / 4), width > 0 ? new(-80, 0) : new(0, 80)));

    /// <summary>Lies there, and rolls where one pushes it.</summary>
    private static Action<Place> Marble(float x, float radius) => glass =>
        glass.Flat("skin/jelly/marble", -2).At(x, radius, 0).Sized(2 * radius).With<CircleCollider2D>()
            .With<Body2D>(body => (body.Mass, body.SpinDrag) = (0.5f, 0.6f));

    /// <summary>Stands there until something pushes it.</summary>
    private static Action<Place> Domino(float x, float width, float height) => glass =>
        Block(glass, "plank", x, height / 2, width, height).With<Body2D>(body => body.Mass = 0.5f);

    private static Place Hinged(Place glass, float x, float y, float width, float middle)
    {
        var board = glass.Group("Board").At(x, y, 0).With<Body2D>();
        Block(board, "plank", middle, 0, width, Thickness);
        board.Flat("skin/jelly/hinge", -2);
        return board;
    }

    private static Place Block(Place glass, string look, float x, float y, float width, float height) =>
        glass.Flat($"skin/jelly/{look}", -3, width, height).At(x, y, 0).Box2D(new(width, height));
}
