/*
 * Keeps the count of broken toys, the clock and the button for a new round. PhysicsHand calls
 * Begin at each grab and PhysicsFragile calls Add when it breaks; Write then renews the title and,
 * once the count reaches the total, shows the button. Refill resets the round, has PhysicsYard
 * stock the yard and counts again.
 */
namespace Client.Gallery;

/// <summary>Counts what is broken and brings new toys when nothing is left.</summary>
internal sealed class PhysicsScore : Component
{
    private Text title = null!;
    private SceneObject hint = null!;
    private SceneObject again = null!;
    private int total;
    /// <summary>
    /// Below zero means that no toy has been grabbed in this round.
    /// </summary>
    private float started = -1;

    public int Smashed { get; private set; }

    public void Add()
    {
        Smashed++;
        PhysicsNoise.Play(World, "coin", 0.5f);
        Write();
    }

    /// <summary>The first toy was grabbed: time runs.</summary>
    public void Begin()
    {
        // Later grabs leave the clock alone, so the time runs from the first one.
        if (started < 0) started = Clock.Time;
        hint.SetActive(false);
    }

    protected override void OnStart()
    {
        var canvas = World.Create("Canvas", null, typeof(CanvasRaycaster)).Transform;
        title = Label(Box(canvas, World.Assets.Get<Sprite>("skin/pill/cream"), 1, -40, 430, 76), 34, Color.Rgb(0x2E2145));
        var tip = Label(Box(canvas, World.Assets.Get<Sprite>("skin/pill/dark"), 0, 74, 470, 56), 25, Color.White);
        tip.Content = "Grab, throw and hang up";
        // The box round the label, so that hiding the hint takes its background along.
        hint = tip.Object.Parent!;
        var button = Box(canvas, World.Assets.Get<Sprite>("skin/button/marigold"), 0, 80, 340, 100);
        var text = Label(button, 48, Color.White);
        text.Content = "More toys";
        text.OutlineWidth = 3.5f;
        text.OutlineColor = Color.Rgb(0xAF6A1B);
        again = button.Object;
        again.Add<Button>().Clicked.Add(Refill);
        again.SetActive(false);
        Count();
    }

    private void Refill()
    {
        again.SetActive(false);
        // Both are reset before Count, which writes the title from them at once.
        Smashed = 0;
        started = -1;
        PhysicsYard.Stock(World);
        PhysicsNoise.Play(World, "pop");
        Count();
    }

    private void Count()
    {
        // Taken from the world and not from a list, so it must follow the stocking. The yard as
        // stocked gives 9: five crates, two pumpkins, a gift and a melon.
        total = World.FindAll<PhysicsFragile>().Length;
        Write();
    }

    private void Write()
    {
        title.Content = Smashed < total ? $"Smash them!  {Smashed} / {total}" : $"All smashed in {Clock.Time - started:0} s";
        // A visible button means that the win has been announced, so the sound is not played
        // twice.
        if (Smashed < total || again.IsSelfActive) return;
        hint.SetActive(false);
        again.SetActive(true);
        PhysicsNoise.Play(World, "win short");
    }

    private static Image Box(Transform canvas, Sprite picture, float edge, float y, float width, float height)
    {
        var image = canvas.World.Create<Image>("Box", canvas);
        image.Rectangle.Pin(0.5f, edge).Put(0, y, width, height);
        image.Sprite = picture;
        image.Kind = ImageKind.Sliced;
        return image;
    }

    private static Text Label(Image box, float size, Color color)
    {
        var text = box.World.Create<Text>("Text", box.Transform);
        text.Rectangle.Fill();
        text.Size = size;
        text.Color = color;
        text.Alignment = TextAlignment.MiddleCenter;
        return text;
    }
}
