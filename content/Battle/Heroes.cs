/*
 * Builds a card prefab for each hero in a table. Cards makes the parcels, and Make puts a card
 * together from a coloured ground, a frame chosen by rank, and a copy of the toy as its figure.
 * Moves then gives the figure a controller in which a trigger named like a motion plays that
 * motion once and falls back to idle. Ground and frame go to one layer and the figure to another,
 * so that the two can be drawn apart.
 */
using Zuz.Battle;

namespace Content.Battle;

/// <summary>The cards: a ground in the hero's colour, a frame, and the living toy that looks out of it.</summary>
public static class Heroes
{
    private const float Turn = 196, Tip = -4, Size = 1.01f, Near = 15;

    /// <summary>What a card can do, by the names of the motions; "chuchang" is how one comes in.</summary>
    private static readonly string[] Motions =
    [
        "bless", "block", "bow down", "cast", "cheer", "cower", "dance", "dizzy", "draw bow", "flee", "get up", "hit", "jump", "let fly", "lie",
        "march", "point", "pound", "punch", "roar", "sad", "scared", "sneak", "stagger", "stomp", "stumble", "sway", "swim", "swing", "throw",
        "twirl", "uppercut", "volley", "wave",
    ];

    /// <summary>
    /// Toy must exist under both "close/" and "card/", and names the finished prefab too. Rank
    /// picks the picture "card/player-{rank}", and Color tints the ground.
    /// </summary>
    private static readonly (string Toy, int Rank, int Color)[] All =
    [
        ("rondel", 4, 0x9FD4FF), ("drumlin", 2, 0xF2CFA8), ("cogwyn", 3, 0xA8E3D6), ("velda", 3, 0xB9C9EE), ("old kettle", 2, 0xF0D49A),
        ("queen amberline", 4, 0xFFD3DC), ("tocktock", 3, 0xF0D49A), ("petronel", 4, 0xFFB7AE), ("captain gloam", 4, 0xB9C9EE), ("coralie", 3, 0xA8E3D6),
        ("tiptoe", 3, 0xDDB0EE), ("pumpernell", 2, 0xB7B5F2), ("madame orbel", 4, 0xDDB0EE), ("fizzlebeard", 2, 0xE0B9B0), ("rattlebones", 1, 0xB7B5F2),
        ("lunetta", 4, 0x9FD4FF), ("thistlewick", 3, 0xA9DDB5), ("fenna", 3, 0xFFD3DC), ("oakram", 4, 0xF2CFA8), ("bearnadette", 4, 0xFFD3DC),
        ("pip acorn", 1, 0xF0D49A), ("mirabog", 3, 0xDDB0EE), ("sorrel", 3, 0xA9DDB5), ("bumbeline", 2, 0x9FD4FF), ("frost giant", 3, 0xB9C9EE),
        ("postman", 2, 0xFFD3DC), ("ghost", 3, 0xB7B5F2),
    ];

    [Parcels]
    public static IEnumerable<Parcel> Cards() =>
        All.Select(hero => new Parcel($"battle/heroes/{hero.Toy}.prefab", art => [Make(art, hero.Toy, hero.Rank, hero.Color)]));

    private static SceneObject Make(AssetStore art, string toy, int rank, int color)
    {
        var card = new SceneObject(toy);
        var place = card.Transform;
        var config = card.Add<CardConfig>();
        config.size = new(Field.Width, Field.Height);
        config.aligment = CardConfig.Alignment.MiddleFit;
        config.anchor = new(0, 0.28f);
        config.shifaPoint = new(0, 0.1f);
        config.shoujiPoint = new(0, 0);
        place.Show(art, "card/ground", default, Field.Back, color: Color.Rgb(color)).Object.Layer = Field.Backdrop;
        // Frame and figure both go down by Field.Lift, while the ground stays in the middle; move
        // one of them alone and the toy no longer sits right in its frame.
        var frame = place.Show(art, $"card/player-{rank}", new(0, -Field.Lift), Field.Frame);
        frame.Name = "Frame";
        frame.Object.Layer = Field.Backdrop;

        // A copy, because what follows renames it, moves it and changes its renderers, which must
        // not reach the shared asset.
        var figure = art.Get<SceneObject>("close/" + toy).Copy();
        figure.Name = "Figure";
        figure.Transform.SetParent(place, keepPose: false);
        // The z of -1 brings the toy nearer to the eye, which is at -20, than the flat pictures at
        // 0. A turn of 196 degrees is half a circle and 16 more, so he looks a little aside.
        figure.Transform.SetLocalPose(new(0.05f, -1.05f - Field.Lift, -1), Rotation.FromEuler(Tip, Turn, 0), new(Size));
        // Only who leaps out of his card needs the finest ones.
        MeshRenderer.AddFar(figure, art.Get<SceneObject>("card/" + toy), Near);
        // This and the loop come after AddFar, so that any renderers it puts below the figure are
        // treated alike.
        figure.SetLayer(Field.Figure);
        foreach (var part in figure.GetAllBelow<MeshRenderer>(true))
        {
            part.Order = Field.Hero;
            // What is below the window of one card would darken the hats and wings on the next; and software drawing gets a quarter quicker.
            part.CastsShadow = false;
        }

        // The animator sits on the figure and not on the card, so motions move the toy while the
        // card can be moved by others.
        figure.Add<Animator>().Controller = Moves(art);
        return card;
    }

    /// <summary>
    /// Each call makes a new controller, so no two cards share one.
    /// </summary>
    private static AnimatorController Moves(AssetStore art)
    {
        var moves = new AnimatorController { Name = "Hero", States = [new("idle", Clip("idle"))] };
        // A trigger, a state and a way into it from anywhere all bear the same name, and must keep
        // doing so. Setting "hit" blends into the state "hit" within 0.06 seconds, plays
        // "motions/hit", and returns to "idle" at its end.
        foreach (var name in Motions.Append("chuchang"))
        {
            moves.Parameters.Add(new(name, ParameterKind.Trigger));
            // "chuchang" has no clip of its own and borrows that of "jump", so these are two
            // states with one motion.
            moves.States.Add(new(name, Clip(name == "chuchang" ? "jump" : name), AnimatorTransition.AtEnd("idle")));
            moves.FromAnywhere.Add(new(name, new Condition(name)) { Seconds = 0.06f });
        }

        return moves;

        Clip Clip(string name) => art.Get<Clip>("motions/" + name);
    }
}
