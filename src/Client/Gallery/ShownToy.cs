/*
 * Presents the asset whose path is given to Show, and chooses how by the start of that path:
 * "skin/" is a picture, "toys/" a toy, and the rest is played as sound. Title, Picture and Motions
 * must be set before the first call. The toy outlives pictures and sounds: it is hidden behind a
 * picture and comes back with the next sound. Turn may be changed from outside at any time and
 * reaches the toy in OnUpdate.
 */
using System.Numerics;
using Engine;
using Kit;

namespace Client.Gallery;

/// <summary>What was chosen from the shelf: a toy that moves, a picture, or a sound to which the toy hops.</summary>
internal sealed class ShownToy : Component
{
    private const float Height = 2.5f;
    private const float Width = 3.3f;
    private const int MostMotions = 40;

    /// <summary>What people and animals do when nobody asks for more.</summary>
    private static readonly string[] Calm = ["idle", "breathe", "float"];

    public Text? Title;
    public Image? Picture;
    public Rectangle? Motions;

    private SceneObject? toy;
    /// <summary>
    /// Made for the first sound and then reused. Toys and pictures do not touch it, so a song plays
    /// on until another sound is chosen.
    /// </summary>
    private SoundSource? music;

    public string Path { get; private set; } = "";

    /// <summary>Degrees.</summary>
    public float Turn { get; set; } = 155;

    public void Show(string path)
    {
        // Set before anything is shown, because ShowPicture picks its colour by it.
        Path = path;
        // Cuts off the first folder only: "skin/icon/star" becomes "icon/star". A path without a
        // slash stays whole, as IndexOf then gives -1.
        Title!.Content = path[(path.IndexOf('/') + 1)..];
        var isPicture = path.StartsWith("skin/", StringComparison.Ordinal);
        Picture!.Object.SetActive(isPicture);
        Motions!.Object.SetActive(!isPicture);
        if (toy != null) toy.SetActive(!isPicture);
        if (isPicture) ShowPicture(World.Assets.Get<Sprite>(path));
        else if (path.StartsWith("toys/", StringComparison.Ordinal)) ShowToy(World.Assets.Get<SceneObject>(path));
        else Play(World.Assets.Get<Sound>(path), path.StartsWith("songs/", StringComparison.Ordinal));
    }

    /// <summary>Signs are white, to take any colour.</summary>
    public static Color ColorOf(string path) => path.StartsWith("skin/icon", StringComparison.Ordinal) ? Look.Ink : Color.White;

    /// <summary>A little joy.</summary>
    public void Hop()
    {
        if (toy == null) return;
        World.Sounds.Play("jump");
        // The target is where the toy stands already, so it jumps on the spot.
        toy.Transform.JumpTo(toy.Transform.Position, 0.8f, 0.4f);
        World.Effects.Play("dust", toy.Transform.Position);
    }

    protected override void OnUpdate()
    {
        // Turn belongs to this component and not to the toy, so a new toy faces the way the last
        // one was turned.
        if (toy != null) toy.Transform.LocalEuler = new(0, Turn, 0);
    }

    private void ShowToy(SceneObject template)
    {
        if (toy != null) toy.DestroyNow();
        toy = World.Instantiate(template);
        var bounds = new Bounds();
        // Measured before the scale is set, since the scale is worked out from this size.
        foreach (var part in toy.GetAllBelow<MeshRenderer>()) bounds = bounds.With(part.Bounds);
        var size = bounds.Size;
        // The larger of width and depth counts, because the toy can be turned. A toy of 2 by 5 by
        // 1 gets min(2.5 / 5, 3.3 / 2) = 0.5 and is then 2.5 high.
        var scale = MathF.Min(Height / size.Y, Width / MathF.Max(size.X, size.Z));
        toy.Transform.LocalScale = new(scale);
        // Lifts or lowers the toy until its lowest point is at height 0: with a lowest point of
        // -0.4 and a scale of 0.5 it goes up by 0.2.
        toy.Transform.Position = new(0, -bounds.Min.Y * scale, 0);
        var shadow = toy.Add<BlobShadow>();
        shadow.Radius = MathF.Max(size.X, size.Z) * scale * 0.5f;
        toy.Transform.PunchScale(new Vector3(-0.12f, 0.18f, -0.12f) * scale, 0.35f, 4);
        ListMotions(toy);
    }

    private void ListMotions(SceneObject moving)
    {
        while (Motions!.ChildCount > 0) Motions[0].Object.DestroyNow();
        // A clip fits if the toy has more than 70% of the parts that it moves: 8 of 10 will do, 6
        // will not, and a clip without tracks is left out. Calm clips come first, so that one of
        // them starts if any fits.
        var fitting = World.Assets.List("motions/").Select(World.Assets.Get<Clip>)
            .Where(clip => clip.Tracks.Count(track => moving.Transform.FindDeep(track.Path) != null) > clip.Tracks.Count * 0.7f)
            .OrderByDescending(clip => Calm.Contains(clip.Name)).Take(MostMotions).ToArray();
        if (fitting.Length == 0) return;

        var player = moving.Add<ClipPlayer>();
        player.Play(fitting[0]);
        var widgets = new Widgets(World.Assets);
        var row = widgets.Row(Motions, Motions.Size);
        // Motions stays when the toy changes, so its group may be there from the last toy.
        var group = Motions.Object.GetOrAdd<ToggleGroup>();
        foreach (var clip in fitting)
        {
            var tab = widgets.Tab(row, clip.Name, clip == player.Clip, group);
            ((Rectangle)tab.Transform).Size = new(34 + 12 * clip.Name.Length, 48);
            tab.Changed.Add(on =>
            {
                // The tab that goes off reports a change as well, and must not start its clip.
                if (on) player.Play(clip, 0.15f);
            });
        }
    }

    private void ShowPicture(Sprite sprite)
    {
        Picture!.Sprite = sprite;
        Picture.Color = ColorOf(Path);
        Picture.Kind = sprite.Border == Vector4.Zero ? ImageKind.Simple : ImageKind.Sliced;
        // Size without the overhang, at 100 pixels a unit. An area of 256 by 256 with an overhang
        // of 3 on each side and 100 pixels per unit gives 250 by 250.
        var natural = (sprite.Area.Size - new Vector2(sprite.Overhang.X + sprite.Overhang.Z, sprite.Overhang.Y + sprite.Overhang.W)) * 100 / sprite.PixelsPerUnit;
        // Fits the picture into 560 by 400 and at most doubles it: 250 by 250 grows by min(2,
        // 2.24, 1.6) = 1.6 to 400 by 400, and its corner then lies at 160, 130.
        var shown = natural * MathF.Min(2, MathF.Min(560 / natural.X, 400 / natural.Y));
        Picture.Rectangle.At(360 - shown.X / 2, 330 - shown.Y / 2, shown.X, shown.Y);
        Picture.Transform.PunchScale(new Vector3(0.1f), 0.3f, 4);
    }

    private void Play(Sound sound, bool isSong)
    {
        if (music == null) music = Object.Add<SoundSource>();
        music.Stop();
        (music.Sound, music.Loops) = (sound, isSong);
        music.Play();
        if (toy != null) toy.Transform.PunchScale(toy.Transform.LocalScale * 0.12f, 0.3f, 4);
    }
}
