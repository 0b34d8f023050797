/*
 * Offers a music player with title, position, volume and skip controls, and a grid of sounds that
 * can be played over the song. MusicPage.Build makes the controls and hands those that change to
 * MusicPlayer, which writes to them from Skip and OnUpdate. MusicPlayer keeps two sources and
 * swaps them at each change of song, so one can fade out while the other fades in. Its fields must
 * be filled before it starts, since OnStart already sets the title.
 */
using Kit;

namespace Client.Gallery;

/// <summary>A music player: songs that fade into each other, and sounds to play over them.</summary>
internal sealed class MusicPage : Page
{
    private static readonly string[] Sounds = ["coin", "pop 2", "jump", "duck", "boing", "magic", "drum roll", "cheer large"];

    public override string Name => "music";

    public override string About => "all songs, and sounds to play over them";

    public override Tile Tile => new("Music Hall", "guitar", "ice");

    public override IReadOnlyDictionary<string, Action<Stage>> Players => new Dictionary<string, Action<Stage>> { ["try"] = Try };

    public override void Build(World world, int level)
    {
        var camera = world.Create<Camera>("Camera");
        camera.Clearing = Clearing.Color;
        camera.Background = Color.Rgb(0x6A4BB8);
        var widgets = new Widgets(world.Assets);
        var canvas = Widgets.Canvas(world).Transform;
        widgets.Show(canvas, "win/ground", "Ground").Rectangle.Fill();

        var player = world.Create("Player", canvas, typeof(Rectangle), typeof(MusicPlayer)).Get<MusicPlayer>()!;
        var panel = widgets.Panel(canvas);
        panel.Rectangle.At(48, 470, 624, 420);
        player.Title = widgets.Label(panel.Transform, "", 48, Look.Ink, TextAlignment.MiddleCenter);
        player.Title.Rectangle.At(24, 40, 576, 60);
        player.Counter = widgets.Label(panel.Transform, "", 25, Look.InkSoft, TextAlignment.MiddleCenter);
        player.Counter.Rectangle.At(24, 108, 576, 34);
        player.Place = widgets.Slider(panel.Transform, 520, 0);
        player.Place.Rectangle.At(52, 170, 520, 14);
        player.Place.Changed.Add(player.GoTo);

        var back = widgets.SignButton(panel.Transform, "skip-back", 88);
        back.Rectangle.At(132, 230, 88, 88);
        back.Clicked.Add(() => player.Skip(-1));
        var play = widgets.SignButton(panel.Transform, "pause", 112, Tone.Marigold);
        play.Rectangle.At(256, 218, 112, 112);
        play.Clicked.Add(player.Toggle);
        // The button's own pause sign is the first child of its face. The play sign is added to
        // the same face, and OnUpdate shows one of the two.
        player.PauseSign = play.Face!.Transform[0].Object;
        player.PlaySign = widgets.Icon(play.Face.Transform, "play", 56, Tone.Marigold).Object;
        var next = widgets.SignButton(panel.Transform, "skip", 88);
        next.Rectangle.At(404, 230, 88, 88);
        next.Clicked.Add(() => player.Skip(1));

        widgets.Icon(panel.Transform, "sound", 30, Look.InkSoft).Rectangle.At(116, 356, 30, 30);
        // The slider starts at the same 0.8 as the player's volume field. Change them together, or
        // the slider will show a wrong level until it is moved.
        var volume = widgets.Slider(panel.Transform, 340, 0.8f);
        volume.Rectangle.At(164, 364, 340, 14);
        volume.Changed.Add(player.SetVolume);

        for (var i = 0; i < Sounds.Length; i++)
        {
            var name = Sounds[i];
            // TrimEnd takes off trailing spaces and twos, so "pop 2" reads "pop", while the click
            // still plays the full name.
            var button = widgets.Button(canvas, name.TrimEnd(' ', '2'), Tone.Plum, new(144, 72), 22);
            // Four to a row: number 5, "magic", is in column 1 of row 1, at x = 208 and y = 1032.
            button.Rectangle.At(48 + i % 4 * 160, 940 + i / 4 * 92, 144, 72);
            button.Clicked.Add(() => world.Sounds.Play(name));
        }
    }

    private static void Try(Stage stage)
    {
        var player = stage.Find("Canvas/Player").Get<MusicPlayer>()!;
        stage.Seconds(1);
        var first = player.Title!.Content;
        // The centre of the skip button: 48 + 404 + 44 = 496 across and 470 + 230 + 44 = 744 down.
        // Presses count from the bottom, hence the subtraction from 1280. These numbers must
        // follow if the layout moves.
        stage.Press(360 + 136, 1280 - 744);
        stage.Seconds(1.5f);
        if (player.Title.Content == first || !player.IsPlaying) throw new InvalidOperationException("The next song does not play.");
        stage.Press(360, 1280 - 744);
        if (player.IsPlaying) throw new InvalidOperationException("The song does not pause.");
        stage.Press(360, 1280 - 744);
        stage.Press(120, 1280 - 976);
        // Counts the resumed song and the sound just pressed as two voices.
        if (stage.World.Sounds.Voices.Count < 2) throw new InvalidOperationException("No sound plays over the song.");
        stage.Seconds(1);
    }
}

/// <summary>Plays one song after another. Two sources take turns, so that one fades while the next begins.</summary>
internal sealed class MusicPlayer : Component
{
    private const float FadeTime = 0.8f;
    public Text? Title;
    public Text? Counter;
    public Slider? Place;
    public SceneObject? PauseSign;
    public SceneObject? PlaySign;

    private readonly SoundSource[] sources = new SoundSource[2];
    private string[] songs = [];
    private int song;
    private int turn;
    private float volume = 0.8f;
    private bool isPaused;

    public bool IsPlaying => Source.IsPlaying;

    /// <summary>
    /// The source whose turn it is. It is null until OnStart has made both.
    /// </summary>
    private SoundSource Source => sources[turn];

    public void Skip(int by)
    {
        // A playing song fades out and then stops. One that is paused or over has nothing to fade
        // and is stopped at once.
        if (Source.IsPlaying) Source.Fade(0, FadeTime, stops: true);
        else Source.Stop();
        turn = 1 - turn;
        // Adding the length keeps the index from going negative: with five songs, -1 from song 0
        // gives 4, where C# would otherwise leave -1. There must be at least one song, or the
        // division fails.
        song = (song + by + songs.Length) % songs.Length;
        Source.Sound = World.Assets.Get<Sound>(songs[song]);
        // Skipping also ends a pause, so the new song always starts playing.
        isPaused = false;
        Source.Play();
        Source.Volume = 0;
        Source.Fade(volume, FadeTime);
        // Cuts off the folder and raises the first letter, so "songs/river" would become "River".
        Title!.Content = char.ToUpperInvariant(songs[song]["songs/".Length]) + songs[song]["songs/".Length..][1..];
    }

    public void Toggle()
    {
        isPaused = !isPaused;
        if (isPaused) Source.Pause();
        else Source.Resume();
    }

    public void GoTo(float share) => Source.Time = share * Source.Sound!.Seconds;

    /// <summary>
    /// The level is stored as well as applied, so that Skip brings the next song up to it. The
    /// brief fade avoids a sudden jump.
    /// </summary>
    public void SetVolume(float share) => Source.Fade(volume = share, 0.05f);

    protected override void OnStart()
    {
        songs = [.. World.Assets.List("songs/")];
        for (var i = 0; i < sources.Length; i++)
        {
            sources[i] = Object.Add<SoundSource>();
            sources[i].Group = World.Device.Mixer.Find("Master/BGM")[0];
        }

        // Plays the first song, as a step of 0 leaves the index alone. The turn still changes, so
        // it sounds from the second source, and both must exist by now.
        Skip(0);
        CallLater(Sing, 0.5f, 1.2f);
    }

    protected override void OnUpdate()
    {
        // A silent source means the song is over unless the user paused it, which is why isPaused
        // is checked too. After the skip, Source is already the new one, and the lines below read
        // its time.
        if (!Source.IsPlaying && !isPaused) Skip(1);
        PauseSign!.SetActive(!isPaused);
        PlaySign!.SetActive(isPaused);
        var time = Source.Time;
        var whole = Source.Sound!.Seconds;
        // While the user holds the slider it is left alone, or it would be pulled back to the
        // playing position.
        if (!Place!.IsPressed) Place.Show(time / whole);
        // The cast comes before the division, so these are whole numbers: 65.7 seconds gives 1 and
        // 5, written "1:05".
        Counter!.Content = $"{(int)time / 60}:{(int)time % 60:00} of {(int)whole / 60}:{(int)whole % 60:00}";
    }

    private void Sing()
    {
        // Called again and again by the timer from OnStart, so notes rise only while a song is
        // heard and pause along with it.
        if (Source.IsPlaying) World.Effects.Play("notes", new(360, 920, 0), 110, Transform);
    }
}
