/*
 * Lays a world of its own over the client's, with a blurred photograph of the ended game at the
 * back, toys before it, and texts and buttons on a second canvas. The constructor builds what
 * winning and losing share, then ShowWin or ShowLoss fills it, and Close closes that world. Both
 * fill it through the same helpers: AddToy places the figures, Pop lets things grow in after a
 * delay, and AddButtons hands its buttons to Offer, which passes a press on to the client's world.
 */
using Kit;

namespace Client.Games;

/// <param name="Stars">1 to 3.</param>
/// <param name="Note">One small line below the buttons.</param>
public sealed record WinText(int Stars, int Coins, string Note);

/// <summary>Shows how a game ended, over the last thing that was seen of it. The same for all games.</summary>
internal sealed class ResultScreen
{
    /// <summary>In the <see cref="WorldStack"/>: above every game.</summary>
    private const int Height = 20;

    /// <summary>
    /// The coins' middles lie at heights 0.68, 0.88 and 1.08, and the captain in Crew stands at
    /// 1.18, half a step above the last. With another count his height must change too.
    /// </summary>
    private const int PodiumCoins = 3;
    private const float StarPause = 0.15f;
    private const float ButtonsAfter = 1;

    private static readonly (string Toy, Vector3 Place, float Turn)[] Crew =
        [("captain", new(0, 1.18f, 0), 180), ("medic", new(-1.42f, 0.66f, 0.8f), 166), ("pilot", new(1.42f, 0.66f, 0.8f), 194)];

    /// <summary>
    /// Runs a little past the end value and then settles, which gives toys, panels and buttons the
    /// same springy arrival.
    /// </summary>
    private static readonly Func<float, float> Bounce = Eases.BackOut(1.7f);

    /// <summary>
    /// X and Y are the middle of a star, not its corner. The outer two mirror each other around x
    /// 360, in place and in tilt.
    /// </summary>
    private static readonly (float X, float Y, float Size, float Tilt)[] Stars = [(181, 235, 136, 8), (360, 176, 178, 0), (539, 235, 136, -8)];

    private readonly World client;
    private readonly World world;
    private readonly Widgets widgets;
    private readonly Canvas canvas;

    /// <param name="hold">Stops the game once its picture is taken.</param>
    public ResultScreen(World client, Action hold)
    {
        this.client = client;
        // The order matters: the picture is taken while the game still runs and before this
        // screen's world joins the device's, so the screen cannot be in its own background.
        var photo = Blur.Soften(client.Device.Photograph());
        hold();
        world = new(client.Device);
        client.Device.Worlds.Add(world, Height);
        widgets = new(world.Assets);
        using var _ = world.Use();
        var camera = world.Create<Camera>("Camera");
        (camera.Clearing, camera.FieldOfView) = (Clearing.Color, 26);
        camera.Transform.Position = new(0, 1.55f, -17.5f);
        // So close, the shadows that toys throw on themselves would show each of their facets.
        world.Drawing.Surroundings.HasShadows = false;

        // The camera stands at z -17.5, so a plane 60 in front of it lies at z 42.5, far behind
        // the toys near z 0. That is why they appear before the photograph, the veil and the rays.
        var ground = Widgets.Canvas(world, "Ground", -10);
        (ground.Space, ground.Camera, ground.PlaneDistance) = (CanvasSpace.Camera, camera, 60);
        var picture = world.Create<RawImage>("Game", ground.Transform);
        picture.Rectangle.Fill();
        picture.Picture = photo;
        var veil = widgets.Show(ground.Transform, "win/ground", "Veil");
        veil.Rectangle.Fill();
        veil.Opacity = 0;
        veil.OpacityTo(0.76f, 0.25f);
        Ground = ground.Transform;
        canvas = Widgets.Canvas(world);
    }

    private Transform Ground { get; }

    public void ShowWin(WinText text, Action next, Action again, Action home)
    {
        using var _ = world.Use();
        world.Sounds.Play("win short");
        var rays = widgets.Show(Ground, "win/rays", "Rays");
        rays.Rectangle.Pin(0.5f, 0.5f).Put(0, 90, 1900, 1900);
        // One full turn a minute at an even pace ends where it began, so the loop shows no jerk.
        rays.Transform.SpinTo(new(0, 0, -360), 60).Ease(Ease.Linear).Loop();
        AddCrew();
        // All three places are filled: with 2 stars won, indexes 0 and 1 light up and index 2
        // stays dark.
        for (var i = 0; i < Stars.Length; i++) AddStar(i, i < text.Stars);
        canvas.CallLater(() => world.Effects.Play("confetti", new(360, 1000, 0), 130, canvas.Transform), 0.3f);

        var title = widgets.Cloth(canvas.Transform, "Victory!", 60, Tone.Player).Rectangle.At(125, 790, 470, 96);
        Pop(title, 0.15f);
        var reward = widgets.Panel(canvas.Transform).Rectangle.At(210, 908, 300, 102);
        Pop(reward, 0.3f);
        Portrait(reward, "coin").At(58, 16, 70, 70);
        widgets.Label(reward, $"+{text.Coins}", 40).Rectangle.At(142, 18, 140, 64);

        AddButtons("Next", "play", next, (102, "home", home), (622, "retry", again));
        var note = widgets.Label(canvas.Transform, text.Note, 21, Color.Rgb(0xD9CCF7), TextAlignment.MiddleCenter);
        note.Rectangle.At(60, 1194, 600, 36);
    }

    public void ShowLoss(LossText text, Action again, Action home)
    {
        using var _ = world.Use();
        world.Sounds.Play("loss short");
        AddToy("captain", "sad", new(0.08f, 1.34f, 0), 172, 1.5f);
        // What follows is placed relative to this panel and grows with it, as its children. The
        // title at y -44 with height 90 therefore sits across the upper edge.
        var panel = widgets.Panel(canvas.Transform).Rectangle.At(60, 688, 600, 288);
        Pop(panel, 0.1f);
        widgets.Cloth(panel, text.Title, 46, Tone.Plum).Rectangle.At(70, -44, 460, 90);
        widgets.Label(panel, text.What, 33, null, TextAlignment.MiddleCenter).Rectangle.At(90, 62, 420, 94);
        widgets.Label(panel, text.Tip, 25, Look.InkSoft, TextAlignment.MiddleCenter).Rectangle.At(100, 162, 400, 80);
        AddButtons("Try again", "retry", again, (102, "home", home));
    }

    public void Close() => world.Close();

    private void AddButtons(string main, string icon, Action press, params (float X, string Icon, Action Press)[] others)
    {
        var button = widgets.Button(canvas.Transform, main, Tone.Marigold, new(360, 110), 48, icon);
        Offer(button, button.Rectangle.At(180, 1056, 360, 110), press);
        foreach (var (x, sign, action) in others)
        {
            // X is the middle of a small button, so 102 gives a left edge of 60. Its middle
            // height, 1069 + 42 = 1111, equals that of the large one, 1056 + 55.
            var small = widgets.SignButton(canvas.Transform, sign, 84);
            Offer(small, small.Rectangle.At(x - 42, 1069, 84, 84), action);
        }
    }

    /// <summary>Comes late, so that nobody presses it by accident, and acts in the client's world: this one will be gone.</summary>
    private void Offer(SlabButton button, Rectangle place, Action press)
    {
        // Kept by the click handler for this one button, so a second click on it posts nothing.
        var isPressed = false;
        button.Clicked.Add(() =>
        {
            if (isPressed) return;
            isPressed = true;
            client.Post(press);
        });
        Pop(place, ButtonsAfter);
    }

    private void AddCrew()
    {
        for (var i = 0; i < PodiumCoins; i++) LayCoin(new(0, 0.68f + i * 0.2f, 0));
        foreach (var (toy, place, turn) in Crew) AddToy(toy, "cheer", place, turn, 1.02f);
    }

    /// <summary>
    /// Each toy given here needs the whole path down to "right tool": the result of Find is used
    /// without a check for null. The toy starts at scale zero and grows to the given size.
    /// </summary>
    private void AddToy(string toy, string motion, Vector3 place, float turn, float size)
    {
        var made = world.Instantiate(world.Assets.Get<SceneObject>($"close/{toy}"), place, Rotation.FromEuler(0, turn, 0));
        // A sword would poke the neighbours.
        made.Transform.Find("figure/body/right arm/right forearm/right hand/right tool")!.Object.SetActive(false);
        made.Add<ClipPlayer>().Play(world.Assets.Get<Clip>($"motions/{motion}"));
        made.Transform.LocalScale = Vector3.Zero;
        made.Transform.ScaleTo(size, 0.35f).Ease(Bounce).Delay(0.1f);
    }

    /// <summary>Flat, its middle at a place.</summary>
    private void LayCoin(Vector3 place)
    {
        // Scale and turn are set before ToWorld is asked, because they decide where the model's
        // point (0, 0.5, 0) ends up. Taking that offset from the place puts this point, not the
        // model's origin, there.
        var coin = world.Instantiate(world.Assets.Get<SceneObject>("toys/coin")).Transform;
        (coin.LocalScale, coin.LocalEuler) = (new(1.56f), new(-90, 0, 0));
        coin.Position = place - coin.ToWorld(new(0, 0.5f, 0));
    }

    /// <summary>
    /// A star that was not won is tinted dark and returns early: it stands there from the start,
    /// without growing, sound or burst.
    /// </summary>
    private void AddStar(int index, bool isWon)
    {
        var (x, y, size, tilt) = Stars[index];
        var star = Portrait(canvas.Transform, "star").At(x - size / 2, y - size / 2, size, size);
        star.LocalEuler = new(0, 0, tilt);
        if (!isWon)
        {
            star.Object.Get<Image>()!.Color = Color.Rgb(0x4A2F86);
            return;
        }

        // Won stars follow each other at 0.25, 0.40 and 0.55 seconds. Pop and CallLater get the
        // same delay, so that growth, sound and burst begin together.
        var delay = 0.25f + index * StarPause;
        Pop(star, delay);
        canvas.CallLater(() =>
        {
            world.Sounds.Play($"star {index + 1}");
            world.Effects.Play("burst", star.Position, 90, canvas.Transform);
        }, delay);
    }

    private Rectangle Portrait(Transform parent, string toy)
    {
        var picture = widgets.Show(parent, world.Assets.Get<Sprite>($"portraits/{toy}"), toy);
        picture.KeepsAspect = true;
        return picture.Rectangle;
    }

    private static void Pop(Rectangle what, float delay)
    {
        // Set at once, not after the delay: otherwise the thing would be seen in full size until
        // its turn came. A button with a delay of 1 is fully grown after 1.28 seconds.
        what.LocalScale = Vector3.Zero;
        what.ScaleTo(1, 0.28f).Ease(Bounce).Delay(delay);
    }
}
