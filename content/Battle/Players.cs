/*
 * Yields the prefab that plays battles, an emitter that lasts for a breath, and the timelines that
 * open and close a battle. Make builds the player with its stages, the plane that dims the cards,
 * and a curtain. Opening and Closing write their clips key by key and wrap each in a timeline with
 * a single track. These clips find what they move by paths such as "Node/Node 3", so the stages
 * must use the same names.
 */
using Zuz.Battle;

namespace Content.Battle;

/// <summary>What plays battles, and how the cards come in.</summary>
public static class Players
{
    private const float Outside = 9, Flight = 0.34f, Apart = 0.05f, Settling = 0.3f, Breath = 0.75f;

    /// <summary>
    /// Used only at no opacity, as the colour from which the dimming starts.
    /// </summary>
    private static readonly Color Veil = Color.Rgb(0xBFA3DC);

    [Parcels]
    public static IEnumerable<Parcel> All()
    {
        yield return new("battle/player.prefab", art => [Make(art)]);
        yield return Parcel.Of("battle/breath.prefab", place => place.With<Emitter>(nothing => (nothing.Duration, nothing.PlaysWhenEnabled) = (Breath, false)));
        // Twelve cards are nodes 0 to 5 on one side and 6 to 11 on the other. Against a boss only
        // the first six fly, and node 6 is the boss.
        yield return new("battle/opening.playable", _ => [Opening("Opening", 12, null)]);
        yield return new("battle/boss opening.playable", _ => [Opening("Boss opening", 6, 6)]);
        yield return new("battle/closing.playable", _ => [Closing()]);
    }

    private static SceneObject Make(AssetStore art)
    {
        var made = new SceneObject("Battle");
        var player = made.Add<BattlePlayer>();
        made.Add<TimelinePlayer>().PlaysOnCreate = false;
        made.Add<BattleAssistant>();
        player.layoutDirectory = new()
        {
            Name = "Stages", directory = "battle/stages", names = ["a_F3B3_F3B3_x", "a_F1B0_F1B0_x"], bossNames = ["b_F3B3_1_x"],
            defaultName = "battle/stages/a_F3B3_F3B3_x.prefab",
        };
        // A whole path, which must match the one that Grounds makes for its entry "desert".
        player.backgroundDirectory = new() { Name = "Grounds", names = ["battle/grounds/desert.prefab"] };

        var plane = made.Transform.Make<SpriteRenderer>("DimPlane");
        plane.Transform.LocalPosition = new(0, 0, Field.Above);
        // Four white pixels of four bytes each make the 16 bytes. At 0.1 pixels per unit the
        // picture is 2 / 0.1 = 20 units to a side, more than the 2 * 6.4 units that
        // Field.HalfHeight gives for the height of the view.
        plane.Sprite = new(new Texture(2, 2, [.. Enumerable.Repeat((byte)255, 16)]), pixelsPerUnit: 0.1f) { Name = "White" };
        plane.Material = Field.Flat;
        // Between the plain and the lit layers: it covers cards and bars on 0 and 1, while those
        // raised to 3 and 4 stay bright.
        plane.SortingLayer = Field.Dim;
        plane.Color = Color.Clear;
        var veil = plane.Object.Add<DimPlaneConfig>();
        veil.initColor = Veil.Fade(0);
        veil.fadeDuration = 0.13f;
        plane.Object.Add<DimPlaneRenderer>();
        player.mask = Curtain(made.Transform, new(art));
        return made;
    }

    /// <summary>Hides the stage until all have come.</summary>
    private static SceneObject Curtain(Transform parent, Widgets widgets)
    {
        var canvas = parent.Make<Canvas>("Curtain");
        canvas.Order = 20;
        canvas.Object.Add<CanvasScaler>();
        var cloth = canvas.Transform.Make<Image>("Cloth");
        cloth.Color = Color.Rgb(0x3A2A63);
        cloth.Rectangle.Fill();
        var sign = widgets.Icon(canvas.Transform, "swords", 150, Color.Rgb(0xFFB01F));
        sign.Object.Add<ClipPlayer>().Clip = new Clip("beat", 0.9f, isLoop: true)
            .Add("", "Scale", Curve.Flat((0, 1), (0.12f, 1.12f), (0.3f, 1), (0.9f, 1)), Curve.Flat((0, 1), (0.12f, 1.12f), (0.3f, 1), (0.9f, 1)));
        // Starts hidden; the player holds it as its mask.
        canvas.Object.SetActive(false);
        return canvas.Object;
    }

    /// <summary>Cards fly into their places, the front rows first. A boss drops out of the sky.</summary>
    private static Timeline Opening(string name, int cards, int? boss)
    {
        // Starts with no length, and each Move stretches it to the end of its own squash.
        var clip = new Clip(name, 0);
        for (var i = 0; i < cards; i++)
        {
            var side = i < 6 ? -1 : 1;
            // The count starts again at 6, so both sides come in together. The last card of a side
            // starts at 5 * 0.05 = 0.25, lands at 0.59 and is at rest at 0.89.
            var start = i % 6 * Apart;
            var landing = start + Flight;
            // The first key holds the card outside until its turn. It leaves at a slope of 9 * 5 =
            // 45 units a second, while the whole flight averages 9 / 0.34, about 26, so it starts
            // fast and brakes into its place.
            Move(i, $"Hud {i}", new(new CurveKey(0, side * Outside), new CurveKey(start, side * Outside, 0, -side * Outside * 5), new CurveKey(landing, 0)),
                Squash(landing, 0.07f));
        }

        if (boss is { } number)
        {
            const float start = 0.7f, landing = 1;
            // The other way round from the cards: no slope at the start and 45 units a second at
            // the landing, so the boss falls ever faster and hits hard. He starts at 0.7, after
            // the last card has landed at 0.59, and the empty name leaves out bars.
            Move(number, "", new(new CurveKey(0, Outside), new CurveKey(start, Outside), new CurveKey(landing, 0, -Outside * 5, 0)), Squash(landing, 0.2f));
        }

        var track = new AnimationTrack { Name = "Cards" };
        // Must follow all calls of Move, because only then is the length final.
        track.Add(new AnimationAsset(clip), 0, clip.Length);
        return new() { Name = name, Tracks = [track] };

        void Move(int node, string bars, Curve way, Curve size)
        {
            clip.Length = MathF.Max(clip.Length, size.Length);
            // Node and mask get the same way and the same size, so the window stays over its
            // figure.
            Add($"Node/Node {node}", 1);
            Add($"Mask/Mask {node}", 1);
            clip.Tracks.Add(new($"Node/Node {node}", "Scale", size, size));
            clip.Tracks.Add(new($"Mask/Mask {node}", "Scale", size, size));
            // Bars live on a canvas, where a unit of the world is 100: the 9 units outside become
            // 900.
            if (bars != "") Add("CanvasHud/Bars/" + bars, 100);

            void Add(string path, float factor) => clip.Tracks.Add(new(path, "Position", null, way.Times(factor)) { Rest = Curve.Constant(1) });
        }
    }

    /// <summary>All take a breath before somebody says the last word. Windows hang in a mirrored space.</summary>
    private static Timeline Closing()
    {
        // The width of "Mask" goes from -1 to -1.035 and back. With plain positive sizes its
        // mirrored space would flip over while the clip plays.
        var size = Curve.Flat((0, 1), (0.18f, 1.035f), (0.45f, 1));
        var clip = new Clip("Closing", 0.45f).Add("Node", "Scale", size, size).Add("Mask", "Scale", size.Times(-1), size)
            .Add("CanvasHud/Bars", "Scale", size, size);
        var track = new AnimationTrack { Name = "Cards" };
        track.Add(new AnimationAsset(clip), 0, clip.Length);
        return new() { Name = "Closing", Tracks = [track] };
    }

    /// <summary>
    /// Flat at landing, then a little too big, then at rest. For a landing at 0.34 and 0.07 the
    /// sizes are 1 at 0.34, 0.93 at 0.4, 1.035 at 0.49 and 1 at 0.64. The last key also sets how
    /// long the opening lasts.
    /// </summary>
    private static Curve Squash(float landing, float by) =>
        Curve.Flat((landing, 1), (landing + 0.06f, 1 - by), (landing + 0.15f, 1 + by / 2), (landing + Settling, 1));
}
