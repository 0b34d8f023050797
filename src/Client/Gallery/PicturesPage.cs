/*
 * Shows a small scene of toys and lays another camera effect over it at each tap.
 * PicturesPage.Build places the toys, the camera and the title, then hands the title and a
 * starting number to a PictureShow, which does the rest. PicturesPage.Names ties the two together:
 * its order is the order of the taps, and its texts serve as title, as cases in PictureShow.Show
 * and as what the walkthrough in Players waits for. Show clears the camera before it adds an
 * effect, so that effects do not pile up.
 */
using DiviveZeri.lib_Ordwin.ImageEffects;
using Kit;

namespace Client.Gallery;

/// <summary>What cameras can do with their pictures; a tap shows the next one.</summary>
internal sealed class PicturesPage : Page
{
    /// <summary>
    /// A name without a case in PictureShow.Show leaves the picture plain, as "As it is" does, so
    /// whoever renames an entry must rename its case too.
    /// </summary>
    public static readonly string[] Names = ["As it is", "Blur", "Grey", "Sepia", "Twist", "Waves", "Squares", "Vignette", "Bloom", "Dark corners", "Outline"];

    public override string Name => "pictures";

    public override string About => "blur, twist, bloom, outlines and other effects of a camera";

    public override Tile Tile => new("Lenses", "camera", "violet");

    public override IReadOnlyDictionary<string, Action<Stage>> Players { get; } = new Dictionary<string, Action<Stage>>
    {
        ["try"] = stage =>
        {
            // Counts from the first name, so it expects the page at level 1. The last round waits
            // for Names[11 % 11], the plain picture, and so proves that the taps come full circle.
            for (var i = 1; i <= Names.Length; i++)
            {
                var title = stage.Find("Title").Get<Text>()!;
                stage.Press(360, 640);
                stage.Until(() => title.Content == Names[i % Names.Length], 5, Names[i % Names.Length]);
                stage.Frames(20);
            }
        },
    };

    public override void Build(World world, int level)
    {
        world.Instantiate(world.Assets.Get<SceneObject>("grounds/playroom"));
        foreach (var (toy, x, z, turn, size) in new[]
        {
            ("captain", -1.2f, -1.5f, 170f, 1f), ("dragon", 1.5f, 0.6f, 205, 1.3f), ("carousel floor", 0, 5, 180, 1), ("carousel roof", 0, 5, 180, 1),
            ("girl", 0.5f, -2.8f, 185, 0.8f), ("red balloon", -2.3f, 0.8f, 180, 1.5f), ("yellow balloon", -1.2f, 1.6f, 180, 1.5f),
            ("duck", 2.2f, -2.4f, 220, 0.8f),
        })
        {
            // The roof shares its x and z with the floor of the carousel and is lifted by 2.6 to
            // sit above it.
            var made = world.Instantiate(world.Assets.Get<SceneObject>("toys/" + toy), new Vector3(x, toy == "carousel roof" ? 2.6f : 0, z));
            made.Transform.LocalEuler = new(0, turn, 0);
            made.Transform.LocalScale = new(size);
        }

        var eye = world.Create<Camera>("Camera");
        eye.FieldOfView = 34;
        eye.Transform.Position = new(0, 4.6f, -15);
        eye.Transform.LocalEuler = new(9, 0, 0);
        var canvas = Widgets.Canvas(world, "Signs", 100);
        var widgets = new Widgets(world.Assets);
        var title = widgets.PictureLabel(canvas.Transform, "", 44);
        title.Object.Name = "Title";
        title.Rectangle.Pin(0.5f, 0).Put(0, 60, 600, 70);
        var show = world.Create<PictureShow>("Show");
        show.Title = title;
        // Levels count from 1 and names from 0: level 3 starts with "Grey", and a level beyond
        // either end takes the nearest name.
        show.Number = Math.Clamp(level - 1, 0, Names.Length - 1);
    }
}

internal sealed class PictureShow : Component
{
    /// <summary>
    /// Must be set before OnStart runs, because Show writes to it without asking for null.
    /// </summary>
    public Text? Title;
    public int Number;

    private Camera camera = null!;
    /// <summary>
    /// The material that OnUpdate changes with time, or null while the effect stands still.
    /// </summary>
    private Material? moving;

    protected override void OnStart()
    {
        camera = World.MainCamera!;
        Show();
    }

    protected override void OnUpdate()
    {
        if (World.Input.WentDown)
        {
            // Wraps around: after "Outline", number 10, comes (10 + 1) % 11 = 0.
            Number = (Number + 1) % PicturesPage.Names.Length;
            Show();
        }

        if (moving == null) return;
        // Both values are set whichever effect is moving, so nothing here has to know whether it
        // is "Twist" or "Waves".
        moving.Values.Set("_Phase", Clock.Time * 3);
        // Swings between -240 and 240, once to and fro in about 4.2 of the clock's units (2π /
        // 1.5).
        moving.Values.Set("_Angle", MathF.Sin(Clock.Time * 1.5f) * 240);
    }

    private void Show()
    {
        Title!.Content = PicturesPage.Names[Number];
        // Walks over a copy, because destroying a part changes the list of components.
        foreach (var part in camera.Object.Components.ToArray())
            if (part is IPictureHook) part.DestroyNow();
        camera.Effects.Clear();
        camera.DepthMode = DepthMode.None;
        // Without this OnUpdate would go on feeding a material that the camera no longer uses.
        moving = null;
        switch (PicturesPage.Names[Number])
        {
            case "Blur": Add("Blur", ("_Strength", 1)); break;
            case "Grey": Add("Colors", ("_Grayness", 1)); break;
            case "Sepia": Add("Colors", ("_Grayness", 0.8f), ("_Contrast", 0.1f), ("_Light", 0.04f)).Values.Set("_Tint", Color.Rgb(0xFFD9A0)); break;
            case "Twist":
                moving = Add("Twist", ("_Radius", 0.55f));
                moving.Values.Set("_Center", new Vector4(0.5f, 0.5f, 0, 0));
                break;
            case "Waves": moving = Add("Waves", ("_Height", 0.012f), ("_Length", 0.22f)); break;
            case "Squares": Add("Pixels", ("_Size", 64)); break;
            case "Vignette": Add("Vignette", ("_Strength", 1)).Values.Set("_Tint", Color.Rgb(0x4A2E86)); break;
            case "Bloom":
                var bloom = camera.Object.Add<Bloom>();
                // Effects that are components hold their material themselves, so it comes from
                // Step and not from Add, which would also put it into camera.Effects.
                bloom.material = Step("Bloom");
                bloom.BloomThreshold = 0.97f;
                bloom.BloomSoftness = 0.1f;
                bloom.BloomAmount = 0.6f;
                bloom.BloomDiffusion = 0.7f;
                break;
            case "Dark corners":
                // The depth mode was reset above, so this is called at each visit, even if the
                // component is there already.
                camera.Object.GetOrAdd<SetCameraDepth>().SetCameraDepthCore();
                var corners = camera.Object.Add<Occlusion_Transparent>();
                corners.material = Step("Occlusion");
                corners.Radius = 0.8f;
                corners.Intensity = 1.5f;
                break;
            case "Outline":
                camera.Object.GetOrAdd<SetCameraDepth>().SetCameraDepthCore();
                var lines = camera.Object.Add<OutlineImageEffect>();
                lines.material = Step("Outline");
                lines.edgeColor = Color.Rgb(0x2E2145);
                lines.thickness = 1.6f;
                // Comes last, after material, colour and thickness have been set.
                lines.UpdateShader();
                break;
        }
    }

    /// <summary>
    /// Puts an effect on the camera with its plain numbers. The material is returned for what does
    /// not fit the list, such as a colour or a vector, and for effects that are to move.
    /// </summary>
    private Material Add(string shader, params ReadOnlySpan<(string Name, float Value)> values)
    {
        var material = Step(shader);
        foreach (var (name, value) in values) material.Values.Set(name, value);
        camera.Effects.Add(material);
        return material;
    }

    private static Material Step(string shader) => new("Pictures/" + shader) { WritesDepth = false, TestsDepth = false, IsTwoSided = true };
}
