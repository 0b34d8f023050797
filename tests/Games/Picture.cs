/*
 * Judges the picture at the start of a game and yields each broken rule with a sentence that
 * explains it. Check asks the page for hero and goal, puts a box round what is drawn of them
 * through BoxOf, and leaves the signs to LookAtSigns. Things of the world pass through the camera,
 * flat graphics through AreaOf, and both end in Add, which turns them into the same measure with y
 * running downwards. Only then can they be compared with the limits and with each other.
 */
using Client.Games;
using Kit;

namespace Tests.Games;

/// <summary>Measures what a player sees of a game that has just begun: hero, goal and signs. From the top left corner, on a screen of 720 by 1280.</summary>
internal static class Picture
{
    /// <summary>An eighth of the picture; whoever breathes may be a little smaller now and then.</summary>
    private const float LeastHeight = 148;

    /// <summary>A tip of a hat is no fault.</summary>
    private const float Top = 140, Bottom = 1170;

    private static readonly string OutOfSight = $"not all of it on the screen and from {Top} to {Bottom} down";

    /// <summary>
    /// Runs lazily: the game is measured while the caller goes through the results, so it must
    /// still be open then.
    /// </summary>
    public static IEnumerable<(PictureRule Rule, string Text)> Check(GamePage page)
    {
        var game = page.Game.World!;
        var hero = page.FindPlayed(game) is { } played ? BoxOf(played) : null;
        var goal = page.FindGoal(game) is { } aim ? BoxOf(aim) : null;
        // A hero of whom nothing is drawn has no box either and is reported like a missing one.
        if (hero is not var (min, max))
        {
            yield return (PictureRule.LargeHero, "there is no hero: FindPlayed tells who it is.");
        }
        else
        {
            if (max.Y - min.Y < LeastHeight) yield return (PictureRule.LargeHero, $"the hero is only {max.Y - min.Y:0} high, not {LeastHeight}.");
            if (!IsInSight(min, max)) yield return (PictureRule.InSight, $"the hero stands between {min:0} and {max:0}, {OutOfSight}.");
        }

        // A game without a goal is in order; only one that is found has to be in sight.
        if (goal is var (from, to) && !IsInSight(from, to)) yield return (PictureRule.InSight, $"the goal lies between {from:0} and {to:0}, {OutOfSight}.");
        foreach (var fault in LookAtSigns(game)) yield return (PictureRule.FreeSigns, fault);
        // Numbers that go along with things may leave with them.
        foreach (var words in game.FindAll<Text>().Where(words => words.Content.Contains(' ') && IsSeen(words)))
            if (AreaOf(words.Rectangle) is var (start, end) && (start.X < 0 || end.X > 720))
                yield return (PictureRule.FreeSigns, $"'{words.Content}' leaves the screen.");
    }

    /// <summary>
    /// Strict in height, lenient in width: the whole box must fit between Top and Bottom, but a
    /// part of it is enough from side to side. A box from x -50 to 30 passes, one that starts at y
    /// 130 does not.
    /// </summary>
    private static bool IsInSight(Vector2 min, Vector2 max) => min.Y >= Top && max.Y <= Bottom && max.X > 0 && min.X < 720;

    /// <summary>Round all that is seen of a toy.</summary>
    private static (Vector2 Min, Vector2 Max)? BoxOf(Transform thing)
    {
        var eye = thing.World.MainCamera!;
        var min = new Vector2(float.MaxValue);
        var max = new Vector2(float.MinValue);
        foreach (var part in thing.Object.GetAllBelow<Renderer>())
        {
            var box = part.LocalBounds;
            if (part is not (MeshRenderer or SpriteRenderer) || box.Size == Vector3.Zero) continue;
            // The three bits of the number choose the smaller or larger end on each axis: 5 is
            // binary 101, so larger X, smaller Y, larger Z. All eight are needed, since a turned
            // part or perspective can make any of them the outermost.
            for (var corner = 0; corner < 8; corner++)
            {
                var place = new Vector3((corner & 1) == 0 ? box.Min.X : box.Max.X, (corner & 2) == 0 ? box.Min.Y : box.Max.Y, (corner & 4) == 0 ? box.Min.Z
                    : box.Max.Z);
                Add(ref min, ref max, eye.WorldToScreen(part.Transform.ToWorld(place)));
            }
        }

        // The bounds start the wrong way round and stay so if no part was added; that is how an
        // empty toy is told from a small one.
        return min.X > max.X ? null : (min, max);
    }

    private static IEnumerable<string> LookAtSigns(World game)
    {
        if (game.Find<GameSigns>() is not { } signs || signs == null) yield break;
        // What lies below the signs themselves is left out, or each sign would be in its own way.
        var others = game.FindAll<Graphic>().Where(graphic => graphic is Image or Text && IsSeen(graphic) && !graphic.Transform.IsBelow(signs.Transform))
            .ToArray();
        foreach (var name in new[] { "Back", "Again", "Goal" })
        {
            if (signs.Transform.FindDeep(name) is not Rectangle sign) continue;
            var (min, max) = AreaOf(sign);
            // The smaller end minus the larger start is the overlap, negative when the two are
            // apart. Up to 4 is allowed: a sign ending at 100 and a text starting at 97 overlap by
            // 3 and pass.
            foreach (var other in others)
                if (AreaOf(other.Rectangle) is var (from, to) && Vector2.Min(max, to) - Vector2.Max(min, from) is { X: > 4, Y: > 4 })
                    yield return $"'{other.Name}' and the sign '{name}' are in each other's way.";
        }
    }

    /// <summary>Not a veil for the whole screen either.</summary>
    private static bool IsSeen(Graphic graphic) =>
        graphic.Enabled && graphic.Canvas is { IsOverlay: true } && graphic.Opacity > 0.05f && graphic.Object.GetAllAbove<CanvasGroup>()
            .All(group => group.Opacity > 0.05f)
        && AreaOf(graphic.Rectangle) is var (min, max) && max.Y - min.Y < 1000;

    /// <summary>
    /// Two opposite corners are enough for a rectangle that is not turned. Add sorts them, so it
    /// does not matter which becomes the top one after the flip.
    /// </summary>
    private static (Vector2 Min, Vector2 Max) AreaOf(Rectangle rectangle)
    {
        var min = new Vector2(float.MaxValue);
        var max = new Vector2(float.MinValue);
        Add(ref min, ref max, rectangle.ToWorld(new(rectangle.Area.Min, 0)));
        Add(ref min, ref max, rectangle.ToWorld(new(rectangle.Area.Max, 0)));
        return (min, max);
    }

    private static void Add(ref Vector2 min, ref Vector2 max, Vector3 seen)
    {
        // Heights come in counted from the bottom and are turned round here: 1200 becomes 80 from
        // the top.
        var point = new Vector2(seen.X, 1280 - seen.Y);
        min = Vector2.Min(min, point);
        max = Vector2.Max(max, point);
    }
}
