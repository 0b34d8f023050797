/*
 * Lists the assets under "effects/" and lays out one caption for each on a canvas, in a grid of
 * four columns. The caption's object also carries an EffectShow, which gets its effect name and
 * scale from the page and then plays that effect above the caption on a repeating timer.
 */
namespace Client.Gallery;

/// <summary>All ready effects side by side, again and again.</summary>
internal sealed class EffectsPage : Page
{
    private const int Columns = 4;
    private static readonly Vector2 Cell = new(170, 172);

    public override string Name => "effects";

    public override string About => "all ready effects by name";

    public override Tile Tile => new("Fireworks", "party balloon", "violet");

    public override void Build(World world, int level)
    {
        var camera = world.Create<Camera>("Camera");
        camera.Clearing = Clearing.Color;
        camera.Background = Color.Rgb(0x6A4BBF);
        var canvas = world.Create<Canvas>("Canvas");
        var names = world.Assets.List("effects/").Select(path => path["effects/".Length..]).ToArray();
        for (var i = 0; i < names.Length; i++)
        {
            var text = world.Create<Text>(names[i], canvas.Transform);
            // The whole division gives the row and the remainder the column: i = 5 lands at x = 20
            // + 1 * 170 = 190 and y = -(1 + 0.82) * 172 = -313.04.
            text.Rectangle.Pin(0, 1).Put(20 + i % Columns * Cell.X, -(i / Columns + 0.82f) * Cell.Y, Cell.X, 30);
            text.Content = names[i];
            text.Size = 19;
            text.Alignment = TextAlignment.MiddleCenter;
            var show = text.Object.Add<EffectShow>();
            // Weather fills a whole view.
            (show.Effect, show.Scale) = (names[i], names[i] is "snow" or "rain" ? 11 : 40);
        }
    }
}

/// <summary>Plays an effect above its object, and once more when it is over.</summary>
internal sealed class EffectShow : Component
{
    private const float Pause = 2.5f;
    public string Effect = "";
    public float Scale = 1;
    private Emitter? playing;

    protected override void OnStart() => CallLater(Play, 0, Pause);

    private void Play()
    {
        // A looping effect goes on by itself, so it is started once; starting it again every 2.5
        // seconds would pile up emitters. Others are played again at each call, by the timer and
        // not by their end.
        if (playing != null && playing.Loops) return;
        var place = ((Rectangle)Transform).Middle + new Vector3(0, 70, 0);
        playing = World.Effects.Play(Effect, place, Scale, Transform);
    }
}
