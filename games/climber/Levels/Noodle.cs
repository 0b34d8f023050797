/*
 * Lays a snake out along given points and wires it up for the rules. Lay spreads the points at
 * even gaps; the first place takes the head, the others take body parts. Beside them it builds
 * hidden templates, which the rules copy when the snake grows, gets a new tail or loses a piece.
 * The wings come last because they hold a reference to the finished Snake.
 */
using VoduduvIdevar;

namespace Content.ClimberGame;

/// <summary>The snake with the hat.</summary>
internal static class Noodle
{
    /// <summary>
    /// Interval is less than twice Radius (1.28 against 1.8), so neighbouring parts overlap and
    /// leave no gap between them.
    /// </summary>
    private const float Radius = 0.9f, Interval = 1.28f;
    /// <summary>
    /// Goes to the tube as Steps and to the snake as growAroundBodyCount, by which meals are moved
    /// in rings; the two have to agree.
    /// </summary>
    private const int Steps = 10;

    private static readonly Color Skin = Color.Rgb(0x2DB9AE), Band = Color.Rgb(0xFCE24F), Stripe = Color.Rgb(0x17927F);

    private static readonly Curve Profile = Curve.Smooth((0, 1), (0.35f, 1), (0.7f, 0.82f), (1, 0.26f));

    /// <param name="way">From its head to its tail, in the world. It has as many parts as fit on it.</param>
    public static Snake Lay(Place root, Sound gulp, params ReadOnlySpan<Vector3> way)
    {
        // The way has to yield at least one place, as places[0] is read unchecked for the head.
        var places = Strokes.Spread([.. way], Interval);
        var snake = root.Group("Noodle");
        var head = Part<SnakeHead>(snake, "Head", Snake.HeadLayer).At(places[0].X, places[0].Y, places[0].Z);
        head.Group("Figure").Turned(52).Put("toys/noodle head").Sized(2);

        var bones = snake.Group("Bones");
        var wings = bones.Put("toys/noodle wings").Sized(2.6f);
        foreach (var place in places.Skip(1)) Part<SnakeBody>(bones, "Part", Snake.BodyLayer).At(place.X, place.Y, place.Z);

        var templates = snake.Group("Templates").Hidden();
        var part = Part<SnakeBody>(templates, "Part", Snake.BodyLayer).Hidden();
        var tail = Part<SnakeBody>(templates, "Tail", Snake.BodyLayer).Hidden();
        var broken = templates.Group("Broken").Hidden();
        var pieces = broken.Group("Pieces");
        // Holds child 0 of the pieces. BrokenSnake reads and clears its children from 1 on, so
        // without it the first part cut off would be passed over.
        pieces.Group("Start");
        var skin = Tube(broken);
        broken.With<BrokenSnake>(made =>
        {
            made.bodyRenderer = skin;
            made.root = pieces.Object.Transform;
            made.bodyRadius = Radius;
            made.bodyRadiusCurve = Curve.Smooth((0, 0.8f), (0.6f, 0.75f), (1, 0.3f));
        });

        var body = Tube(snake);
        var eye = snake.Group("Seen");
        var made = snake.Part<Snake>(made =>
        {
            made.head = head.Object.Get<Body3D>()!;
            made.root = bones.Object.Transform;
            made.wingGO = wings.Object;
            made.bodyRenderer = body;
            made.snakeBodyTemplate = part.Object;
            made.SnakeTailTemplate = tail.Object;
            made.brokenSnakeTemplate = broken.Object;
            made.cameraPoint = eye.Object.Transform;
            made.eatEffectClip = gulp;
            made.snakeSectionInterval = -Interval;
            made.bodyRadiusCurve = Profile;
            made.speedAddCurve = Curve.Constant(0.86f);
            made.growAroundBodyCount = Steps;
            // The head is not counted: 12 places give SupportFor(11).
            made.minContactGroundBodyCount = Snake.SupportFor(places.Count - 1);
            made.speed = 6;
        });
        wings.With<SnakeWings>(pair => pair.snake = made);
        return made;
    }

    private static SoftTube Tube(Place place) => place.Part<SoftTube>(tube =>
    {
        tube.Steps = Steps;
        tube.Sides = 22;
        tube.Coat = [Skin, Skin, Skin, Skin, Stripe, Band, Band, Stripe, Skin, Skin];
    });

    private static Place Part<T>(Place place, string name, int layer) where T : SnakePart
    {
        var part = place.Group(name).With<Body3D>(body => body.Kind = BodyKind.Kinematic);
        // TouchDisappearObject takes notice of this tag alone.
        part.Object.Tag = Tags.own;
        part.Object.Layer = layer;
        part.With<CapsuleCollider>(room => (room.Radius, room.Height) = (Radius, 0));
        var feeler = part.Object.Add<CapsuleCollider>();
        // A trigger of 1.26 around a solid of 0.9, so contact is felt 0.36 before the bodies meet.
        feeler.Radius = Radius * 1.4f;
        feeler.Height = 0;
        feeler.IsTrigger = true;
        return part.With<T>(made => made.contactTrigger = feeler);
    }
}
