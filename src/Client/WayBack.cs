using Kit;

namespace Client;

/// <summary>A sign in the corner, in a world of its own that no page can touch.</summary>
internal sealed class WayBack : Component
{
    private const int Height = 15;

    /// <summary>Seconds after which nobody believes any more that his tap was felt.</summary>
    private const float LongWait = 1;

    private Action leave = () => { };
    private Image? word;
    private Canvas? cover;

    public SlabButton Sign = null!;
    public Func<bool> IsOpen = () => true;
    public Action? Opened;

    public static WayBack Above(World client, Action leave)
    {
        var world = new World(parent: client);
        client.Device.Worlds.Add(world, Height);
        using var _ = world.Use();
        var back = world.Create<WayBack>("Way back");
        back.leave = leave;
        var widgets = new Widgets(world.Assets);
        var place = Widgets.Canvas(world).Transform;
        var sign = back.Sign = widgets.SignButton(place, "back", 68);
        sign.Rectangle.At(20, 20, 68, 72);
        sign.Clicked.Add(leave);
        // All other touches are for the page.
        world.Input.Wants = point => sign.IsActive && sign.Rectangle.ContainsScreenPoint(point, null);
        back.CallLater(() => back.AskForPatience(widgets, place), LongWait);
        return back;
    }

    /// <summary>What was on show before stays in sight until there is something else.</summary>
    public void Cover(Texture picture)
    {
        cover = Widgets.Canvas(World, "Before", -1);
        cover.FillsScreen = true;
        var photo = World.Create<RawImage>("Picture", cover.Transform);
        photo.Rectangle.Fill();
        photo.Picture = picture;
    }

    protected override void OnUpdate()
    {
        if (Opened is { } opened && IsOpen())
        {
            Opened = null;
            if (cover != null) cover.Object.DestroyNow();
            if (word != null) word.Object.DestroyNow();
            opened();
        }

        if (World.Input.DidKeyGoDown(Key.Back)) leave();
    }

    /// <summary>A slow disk takes many seconds for a game with crowds.</summary>
    private void AskForPatience(Widgets widgets, Transform place)
    {
        if (Opened is null) return;
        word = widgets.Cloth(place, "One moment ...", 40, Tone.Player);
        word.Rectangle.Pin(0.5f, 0.5f).Put(0, 0, 420, 84);
    }
}
