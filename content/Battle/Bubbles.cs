/*
 * Builds the speech bubbles, introduction sheets and lasting signs of a battle, all with empty
 * texts. Collection makes one speech and one sheet for each BubbleStyle and turns the style into
 * two flags, isLeft and isTop, from which Hang and Sheet derive on which side of its point a
 * bubble lies. Sign stands apart: it makes its object straight under a given parent and adds it to
 * no collection.
 */
using Zuz.Battle;

namespace Content.Battle;

/// <summary>What heroes say beside their cards, and the sheet that tells who they are.</summary>
internal static class Bubbles
{
    /// <summary>
    /// Both curves run 1.87 seconds. The bubble grows from 0.3 past its full size, rests at 1 from
    /// 0.22 to 1.75, then shrinks and fades over the same last 0.12 seconds, so whoever moves the
    /// end of one curve has to move the other.
    /// </summary>
    public static readonly BattleTalkingBubbleStyle Style = new()
    {
        Name = "Bubbles",
        scale = Curve.Flat((0, 0.3f), (0.14f, 1.08f), (0.22f, 1), (1.75f, 1), (1.87f, 0.6f)),
        alpha = Curve.Linear((0, 1), (1.75f, 1), (1.87f, 0)),
    };

    /// <summary>The signs of Tin Banner, Lantern Crew, Bramble Court and the North.</summary>
    private static readonly string[] Camps = ["shield", "lantern", "clover tree", "snowman"];

    public static BattleTalkingBubbleCollection Collection(Widgets widgets, AssetStore art, List<EngineObject> things)
    {
        var collection = new BattleTalkingBubbleCollection { Name = "Bubbles", camps = [.. Camps.Select(camp => art.Get<Sprite>("portraits/" + camp))] };
        // Both lists grow in the same pass, so one index means the same style in each.
        foreach (var style in Enum.GetValues<BubbleStyle>())
        {
            var isLeft = style is BubbleStyle.TopLeft or BubbleStyle.BottomLeft;
            var isTop = style is BubbleStyle.TopLeft or BubbleStyle.TopRight;
            collection.bubbles.Add(Speech(widgets, style, isLeft, isTop));
            collection.introductionBubbles.Add(Sheet(widgets, art, style, isLeft, isTop));
        }

        things.AddRange(collection.bubbles);
        things.AddRange(collection.introductionBubbles);
        return collection;
    }

    private static SceneObject Speech(Widgets widgets, BubbleStyle style, bool isLeft, bool isTop)
    {
        var made = new SceneObject($"{style} speech", typeof(Rectangle));
        var image = made.Add<Image>();
        image.Sprite = widgets.Picture("bubble/speech");
        image.Kind = ImageKind.Sliced;
        image.CatchesPointer = false;
        var bubble = made.Add<BattleTalkingBubble>();
        bubble.style = style;
        bubble.maxWidth = 250;
        var text = widgets.Label(made.Transform, "", 23, Look.Ink, TextAlignment.MiddleCenter);
        text.Rectangle.Fill(22, 14, 22, 14);
        Hang(widgets, made, isLeft, isTop);
        return made;
    }

    /// <summary>Hangs beside somebody as long as he stands. The scripts know what is written on it; the number in its name is that of his place.</summary>
    public static BattleStaticBubble Sign(Widgets widgets, Transform parent, int node, Vector2 card)
    {
        var sign = parent.Make<Image>($"Sign_{node}");
        sign.Sprite = widgets.Picture("bubble/speech");
        sign.Kind = ImageKind.Sliced;
        sign.CatchesPointer = false;
        // A unit of the card's place is 100 here: a card at (1, 2) puts the sign at (-132, 160).
        sign.Rectangle.Pin(0.5f, 0.5f).Put(card.X * 100 - 232, card.Y * 100 - 40, 150, 96);
        sign.Transform.LocalEuler = new(0, 0, 5);
        var text = widgets.Label(sign.Transform, "", 24, Look.Ink, TextAlignment.MiddleCenter);
        text.LeastSize = 14;
        text.Rectangle.Fill(14, 10, 14, 10);
        return sign.Object.Add<BattleStaticBubble>();
    }

    private static SceneObject Sheet(Widgets widgets, AssetStore art, BubbleStyle style, bool isLeft, bool isTop)
    {
        var made = new SceneObject($"{style} sheet", typeof(Rectangle));
        made.Add<BattleIntroductionBubble>().style = style;
        var place = ((Rectangle)made.Transform).Pin(0.5f, 0.5f);
        place.Put(0, 0, 320, 170);
        // A pivot outside the sheet pushes it off its point by a tenth of its size: at 320 by 170
        // that is 32 to the side and 17 up or down.
        place.Pivot = new(isLeft ? 1.1f : -0.1f, isTop ? -0.1f : 1.1f);
        var frame = widgets.Show(made.Transform, "bubble/speech", "BubbleFrame");
        frame.Rectangle.Fill();
        widgets.Show(frame.Transform, art.Get<Sprite>("portraits/medal"), "Camp").Rectangle.At(248, 12, 56, 56);
        Line("Name", 20, 12, 220, 34, 27, Look.Ink);
        Line("Star", 20, 44, 220, 26, 19, Look.InkSoft);
        Frame("TextFrame1", 76);
        Frame("TextFrame2", 114);
        // Words and TipsWord cover the room of the lines and frames above, so either can be read
        // only while the others are empty or hidden.
        var words = Line("Words", 20, 16, 280, 138, 25, Look.Ink);
        // Line turns wrapping off, so it has to be turned on again after the call.
        words.Wraps = true;
        words.Alignment = TextAlignment.MiddleCenter;
        Line("TipsWord", 20, 16, 280, 138, 25, Look.Ink).Alignment = TextAlignment.MiddleCenter;
        return made;

        Text Line(string name, float x, float y, float width, float height, float size, Color color)
        {
            var text = widgets.Label(frame.Transform, "", size, color);
            text.Name = name;
            text.Wraps = false;
            text.LeastSize = 14;
            text.Rectangle.At(x, y, width, height);
            return text;
        }

        void Frame(string name, float y)
        {
            var room = frame.Transform.Make<Rectangle>(name).At(20, y, 280, 32);
            var text = widgets.Label(room, "", 22, Look.Ink);
            text.Name = "Text";
            text.LeastSize = 14;
            text.Rectangle.Fill();
        }
    }

    /// <summary>Its corner beside the head, with a tail towards it.</summary>
    private static void Hang(Widgets widgets, SceneObject bubble, bool isLeft, bool isTop)
    {
        var place = (Rectangle)bubble.Transform;
        place.Pin(0.5f, 0.5f).Put(0, 0, 200, 60);
        // The gap to the head is a fifth of the width sideways and 1.1 heights up or down: 40 and
        // 66 at 200 by 60. As shares of the size, both grow with the bubble.
        place.Pivot = new(isLeft ? 1.2f : -0.2f, isTop ? -1.1f : 2.1f);
        var tail = widgets.Show(bubble.Transform, isTop ? "bubble/speech-tail-down" : "bubble/speech-tail-up", "Tail");
        var x = isLeft ? 1 : 0;
        var y = isTop ? 0 : 1;
        tail.Rectangle.Pin(x, y).Put(isLeft ? -16 : 16, isTop ? -32 : 32, 34, 36);
        // The tail sits at the edge nearest the head. Its picture suits a bubble on the right, so
        // one on the left mirrors it.
        if (isLeft) tail.Transform.LocalScale = new(-1, 1, 1);
    }
}
