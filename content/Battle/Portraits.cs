/*
 * Builds one prefab that shows a single card at three times its size, together with the timeline
 * that makes it blush. Blush runs first, because Make hands its timeline to the player on the
 * portrait. Make sets up the node with its bounds, its window, three lights that start switched
 * off, and a fader that waits to be played.
 */
using Zuz.Battle;

namespace Content.Battle;

/// <summary>A place for one card alone, for screens that show a hero.</summary>
public static class Portraits
{
    private const float Size = 3;

    [Parcels]
    public static IEnumerable<Parcel> All()
    {
        yield return new("battle/portrait.prefab", art =>
        {
            var (hearts, blush) = Blush(art);
            // The portrait points to the timeline and the timeline to the hearts, so all three go
            // into the parcel.
            return [Make(art, blush), blush, hearts];
        });
    }

    private static SceneObject Make(AssetStore art, Timeline blush)
    {
        var made = new SceneObject("Portrait");
        var node = made.Add<UIActorNode>();
        var player = made.Add<TimelinePlayer>();
        player.PlaysOnCreate = false;
        player.Timeline = blush;
        var size = new Vector2(Field.Width, Field.Height) * Size;
        var middle = new Vector2(0, Field.Lift) * Size;
        node.flags = BattleActorNode.Flag.ManualBound;
        // Set by hand, as the flag says. The card is 5.34 by 5.01 and its middle is lifted by
        // 0.105, so it reaches from -2.4 to 2.61 in height.
        node.bounds = new(new(middle - size / 2, 0), new(middle + size / 2, 0));
        // Must be set before the next line reads it: bit 1 makes the window write 1 << 1 = 2.
        node.MaskID = 1;
        node.Mask = Field.WindowOf(made.Transform, "Window", default, Size, node.MaskID, Field.Window);
        node.Backgrounds = [Light("rays", 0xFFD36B), Light("glow", 0xBFD8FF), Light("burst", 0xC98BFF)];

        // The last one has no colours, which only numbers of its material can say.
        var gray = node.Backgrounds[^1]!;
        // Goes by position: whichever light stands last in the list becomes the gray one.
        gray.Get<SpriteRenderer>()!.Material = new("sprite")
        {
            Name = "Gray", Keywords = ["GRAY_ON"], Queue = Material.Queues.Clear, Blending = Blending.Alpha, WritesDepth = false, TestsDepth = false,
                IsTwoSided = true,
        };
        gray.Add<MaterialPropertyHelper>().SetFloatValue("_Grayness", 1);

        var fader = made.Transform.Make<AniAlpha>("Fader").Object.Add<ClipPlayer>();
        fader.PlaysOnStart = false;
        // Gone after 0.5 seconds, stays away until 1, and is back at 1.6.
        fader.Clip = new Clip("fade", 1.6f).Add("", "AniAlpha.alpha", Curve.Flat((0, 1), (0.5f, 0), (1, 0), (1.6f, 1)));
        return made;

        SceneObject Light(string picture, int color)
        {
            // An order of -1 puts the lights beneath the card, whose parts start at 1.
            var shown = made.Transform.Show(art, "effect/" + picture, default, -1, color: Color.Rgb(color));
            shown.Transform.LocalScale = new(1.6f * Size);
            shown.Object.SetActive(false);
            return shown.Object;
        }
    }

    /// <summary>He turns red, and hearts rise.</summary>
    private static (SceneObject Hearts, Timeline Timeline) Blush(AssetStore art)
    {
        // A copy, since its place, size and emitters are changed here.
        var hearts = art.Get<SceneObject>("effects/hearts").Copy();
        // In front of his whole figure.
        hearts.Transform.SetLocalPose(new(0, 0.3f, -2), Quaternion.Identity, new(0.7f));
        foreach (var emitter in hearts.GetAllBelow<Emitter>(true))
        {
            emitter.SortingLayer = Field.Front;
            emitter.End = EmitterEnd.Stay;
        }

        // Both assets share this one reference, so binding "card" once serves the tint and the
        // hearts.
        var card = new ExposedReference("card");
        var track = new TimelineTrack { Name = "Blush" };
        track.Add(new PlayableColorAsset { card = card, template = { sourceColor = Color.Rgb(0xFF9AA8), destColor = Color.White } }, 0, 0.9f);
        // Starts with the tint but runs 0.6 seconds longer, so hearts still rise when his colour
        // is back.
        track.Add(new PlayablePrefabAsset { source = card, template = { objectTemplate = hearts } }, 0, 1.5f);
        return (hearts, new() { Name = "Blush", Tracks = [track] });
    }
}
