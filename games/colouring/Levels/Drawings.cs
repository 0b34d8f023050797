/*
 * Holds the ten pictures as data: SVG paths, three colours for each area, and faces that are there
 * from the start. Parts are listed from the back, and Drawing hides whatever a later area covers,
 * so their order shapes both the pieces and the edges to trace. Piece makes a part whose edge and
 * area are the same; a part written out with new has an open edge, with an area of its own or
 * none. Static fields are set in the order of the text, so shared shapes have to stand above the
 * drawings that use them, and All below every drawing.
 */
using Skin;
using static Skin.Shape;

namespace Content.ColouringGame;

/// <summary>Ten pictures, each with a thought of its own for whoever traces it.</summary>
public static class Drawings
{
    // The palette. Neither white nor cream: they can't be told from paper.
    public const int Cherry = 0, Lemon = 1, Sky = 2, Mint = 3, Violet = 4, Marigold = 5, Rose = 6, Brown = 7, Leaf = 8;

    /// <summary>
    /// Indexed by the constants above, in step with the Wax of ColouringLevels. The names are also
    /// part of the paths of the crayon toys, so renaming one changes which toy is loaded.
    /// </summary>
    public static readonly string[] Crayons = ["cherry", "lemon", "sky", "mint", "violet", "marigold", "rose", "brown", "leaf"];

    /// <summary>
    /// The spiral has no area: it is traced but never coloured, and hides nothing. Its half circles
    /// have radii of 22, 44, 66 and 88, each starting where the last one ends. It comes after the
    /// shell, which would otherwise hide it.
    /// </summary>
    private static readonly Drawing Snail = new("snail",
    [
        Piece("M-238 120Q-150 92 -60 104L70 108Q118 96 112 20Q106 -88 178 -92Q250 -90 246 -16Q244 44 222 100Q196 170 112 170L-196 170Q-252 166 -252 142Q-250 124 -238 120Z", Lemon, Sky, Cherry),
        Piece(Circle(-50, -14, 146), Sky, Violet, Cherry),
        new("M-50 -6A22 22 0 0 1 -6 -6A44 44 0 0 1 -94 -6A66 66 0 0 1 38 -6A88 88 0 0 1 -138 -6"),
        Piece("M136 -80L178 -184L222 -82Q180 -102 136 -80Z", Cherry, Lemon, Leaf),
    ], Line("M122 -70L98 -122", 9) + Dot(15).At(94, -134) + Line("M238 -66L250 -116", 9) + Dot(15)
        .At(252, -126) + Eyes(158, 212, -24) + Line("M168 14Q186 36 206 12", 8));

    /// <summary>
    /// Each scoop covers a bit of the ones before it, and the cone comes last to cover the bottoms
    /// of the lower two.
    /// </summary>
    private static readonly Drawing IceCream = new("ice cream",
    [
        Piece(Circle(0, -108, 84), Rose, Lemon, Violet),
        Piece(Circle(-66, -8, 78), Mint, Sky, Brown),
        Piece(Circle(66, -8, 78), Brown, Rose, Marigold),
        Piece("M-112 24Q0 62 112 24L16 206Q0 222 -16 206Z", Marigold, Lemon, Cherry),
    ], Eyes(-28, 28, -128) + Line("M-18 -96Q0 -78 18 -96", 8));

    /// <summary>
    /// Written upright; Turn and Size are applied to areas, edges and face alike, so the numbers
    /// here can be changed without thinking of the slant. The body comes after flame and fins and
    /// hides where they join it.
    /// </summary>
    private static readonly Drawing Rocket = new("rocket",
    [
        Piece("M-38 112L0 214L38 112Z", Marigold, Lemon, Cherry),
        Piece("M-52 10L-132 110L-132 170L-52 122Z", Cherry, Sky, Violet),
        Piece("M52 10L132 110L132 170L52 122Z", Cherry, Sky, Violet),
        Piece("M-64 124L-64 -60Q-64 -150 0 -214Q64 -150 64 -60L64 124Z", Sky, Lemon, Rose),
        Piece("M-62 -86Q-52 -160 0 -214Q52 -160 62 -86Z", Cherry, Marigold, Mint),
        Piece(Circle(0, -14, 36), Lemon, Mint, Violet),
    ], Eyes(-12, 12, -18, 0.55f)) { Turn = 58, Size = 1.12f };

    /// <summary>
    /// Must stay above Fish: a static field further down would still be null when the fish is
    /// built. It has the numbers of the fish's body, and both have to change together, or the
    /// stripes no longer fit.
    /// </summary>
    private static readonly Shape Trout = Solid(Oval(-34, 6, 184, 122));

    /// <summary>
    /// The stripes are stacked areas, each reaching from its curve to the far left and cut to the
    /// body; only the curve is traced. The curves bulge to x = 72, -10 and -93, and each stripe
    /// covers the left of the one before. What remains is marigold right of 72, then sky, marigold,
    /// and lemon at the head.
    /// </summary>
    private static readonly Drawing Fish = new("fish",
    [
        Piece("M112 4L236 -104Q204 4 236 112Z", Marigold, Cherry, Violet),
        Piece("M-92 -92Q-40 -196 84 -168L58 -84Z", Violet, Rose, Sky),
        Piece(Oval(-34, 6, 184, 122), Marigold, Sky, Leaf),
        new("M52 -104Q92 6 52 116") { Area = Drawing.Cut(Trout, Solid("M52 -104Q92 6 52 116L-300 240L-300 -240Z")), Colors = (Sky, Marigold, Leaf) },
        new("M-32 -116Q12 6 -32 128") { Area = Drawing.Cut(Trout, Solid("M-32 -116Q12 6 -32 128L-300 240L-300 -240Z")), Colors = (Marigold, Sky, Leaf) },
        new("M-112 -106Q-74 6 -112 118") { Area = Drawing.Cut(Trout, Solid("M-112 -106Q-74 6 -112 118L-300 240L-300 -240Z")), Colors = (Lemon, Rose, Mint) },
    ], Eyes(-156, -156, -18) + Line("M-206 34Q-184 52 -164 36", 8));

    /// <summary>
    /// The handle's area is an outer shape less an inner one and reaches in to x = 40, under the
    /// belly that comes later, so no gap shows at the joint. Its two curves are left open there and
    /// traced as separate parts, the inner one without an area.
    /// </summary>
    private static readonly Drawing Teapot = new("teapot",
    [
        Piece("M-104 92Q-196 74 -232 -62L-180 -70Q-158 -4 -108 6Z", Mint, Cherry, Violet),
        new("M92 -30C196 -96 262 -10 222 62C196 116 132 136 96 112")
        {
            Area = Solid("M60 -20L92 -30C196 -96 262 -10 222 62C196 116 132 136 96 112L40 100Z") - Solid("M60 14L100 14C156 -26 206 4 184 44C166 78 130 88 104 76L40 76Z"), Colors = (Marigold, Mint, Rose),
        },
        new("M100 14C156 -26 206 4 184 44C166 78 130 88 104 76"),
        Piece("M-120 -52Q-176 170 -70 178L70 178Q176 170 120 -52Z", Sky, Rose, Leaf),
        Piece("M-114 -58Q0 -156 114 -58Q0 -30 -114 -58Z", Cherry, Lemon, Violet),
    ], Dot(20).At(0, -124) + Eyes(-40, 40, 40) + Line("M-20 78Q0 100 20 78", 8)) { Place = "kitchen table", Size = 1.08f };

    /// <summary>
    /// Here the eyes are pieces to be coloured, so the face has only the pupils. The beak comes
    /// last, as it overlaps the belly and both eyes.
    /// </summary>
    private static readonly Drawing Owl = new("owl",
    [
        Piece("M-116 -176Q-60 -136 0 -140Q60 -136 116 -176Q150 -20 126 90Q92 196 0 196Q-92 196 -126 90Q-150 -20 -116 -176Z", Brown, Violet, Marigold),
        Piece("M-126 0Q-216 60 -160 160Q-112 122 -112 40Z", Marigold, Violet, Leaf),
        Piece("M126 0Q216 60 160 160Q112 122 112 40Z", Marigold, Violet, Leaf),
        Piece(Oval(0, 104, 72, 84), Lemon, Mint, Rose),
        Piece(Circle(-54, -62, 50), Mint, Violet, Marigold),
        Piece(Circle(54, -62, 50), Mint, Violet, Marigold),
        Piece("M-26 -28Q0 -44 26 -28L0 22Z", Marigold, Cherry, Lemon),
    ], Dot(17).At(-46, -62) + Dot(17).At(46, -62)) { Place = "kitchen table" };

    /// <summary>
    /// One line draws all eight edges of the house, each once. The coloured triangles have no edges
    /// of their own, or these would have to be traced again. The line lies on their borders, which
    /// is where Drawing still shows an edge behind an area. The diagonals cross at 0, 81, halfway
    /// between -34 and 196, and there the four triangles meet.
    /// </summary>
    private static readonly Drawing House = new("house",
    [
        Piece(Circle(-212, -146, 44), Lemon, Violet, Marigold),
        // Without lifting the pencil.
        new("M-130 196L130 196L-130 -34L130 -34L0 -196L-130 -34L-130 196L130 -34L130 196"),
        Piece("M-130 -34L130 -34L0 -196Z", Cherry, Violet, Brown, isEdged: false),
        Piece("M-130 -34L0 81L-130 196Z", Lemon, Sky, Rose, isEdged: false),
        Piece("M130 -34L0 81L130 196Z", Lemon, Sky, Rose, isEdged: false),
        Piece("M-130 -34L130 -34L0 81Z", Marigold, Mint, Violet, isEdged: false),
        Piece("M-130 196L130 196L0 81Z", Leaf, Brown, Cherry, isEdged: false),
    ], Eyes(-24, 24, -92, 0.8f) + Line("M-14 -66Q0 -52 14 -66", 7)) { Place = "kitchen table" };

    /// <summary>
    /// Each spike overlaps the one before it, and the body covers the feet of them all, so the
    /// spikes may reach into it freely.
    /// </summary>
    private static readonly Drawing Dragon = new("dragon",
    [
        Piece("M-146 -118L-66 -168L-84 -40Z", Cherry, Sky, Violet), Piece("M-96 -66L-24 -128L-10 -10Z", Marigold, Mint, Cherry),
        Piece("M-26 -38L48 -112L62 0Z", Lemon, Violet, Sky), Piece("M48 -30L124 -82L124 24Z", Mint, Cherry, Marigold),
            Piece("M104 0L184 -20L168 74Z", Sky, Lemon, Rose),
        Piece("M-236 -70Q-246 -140 -170 -142Q-104 -142 -94 -76Q-84 -26 -20 -34Q90 -52 150 42Q190 102 250 92Q226 156 146 146L128 192L74 192L68 156L-58 156L-66 192L-120 192L-126 110Q-152 40 -160 -12Q-230 -16 -236 -70Z", Leaf, Violet, Rose),
        Piece("M-104 60Q-20 4 84 70Q60 150 -20 150Q-92 150 -104 60Z", Lemon, Rose, Sky),
    ], Eyes(-176, -176, -88) + Line("M-222 -52Q-196 -34 -172 -48", 8)) { Place = "kitchen table" };

    /// <summary>
    /// Needed by Lantern, so it stands above it, and has the same numbers as the lantern's middle
    /// piece.
    /// </summary>
    private static readonly Shape Globe = Solid(Oval(0, 8, 150, 136));

    /// <summary>
    /// Stacked like the stripes of the fish, with curves that bulge to x = 68 and -68. The right
    /// side is what is left of the whole globe, the left side a piece of its own. Both have the
    /// same three colours, so that they can match.
    /// </summary>
    private static readonly Drawing Lantern = new("lantern",
    [
        Piece("M-60 -170L60 -170L48 -116L-48 -116Z", Cherry, Marigold, Violet),
        Piece("M-48 130L48 130L60 184L-60 184Z", Cherry, Marigold, Violet),
        Piece(Oval(0, 8, 150, 136), Marigold, Rose, Mint),
        new("M44 -122Q92 8 44 138") { Area = Drawing.Cut(Globe, Solid("M44 -122Q92 8 44 138L-300 240L-300 -240Z")), Colors = (Lemon, Sky, Rose) },
        new("M-44 -122Q-92 8 -44 138") { Area = Drawing.Cut(Globe, Solid("M-44 -122Q-92 8 -44 138L-300 240L-300 -240Z")), Colors = (Marigold, Rose, Mint) },
    ], Line("M0 -170L0 -222", 9) + Eyes(-26, 26, -4) + Line("M-20 36Q0 60 20 36", 8)) { Place = "night garden", IsDark = true };

    /// <summary>
    /// Only the surroundings are of the night: without IsDark the page stays light and the lines
    /// are in the usual ink.
    /// </summary>
    private static readonly Drawing Camp = new("camp",
    [
        Piece("M-104 -92L-104 -196L-14 -164L-104 -130Z", Cherry, Marigold, Mint),
        Piece("M-252 136Q0 96 252 136L244 200L-244 200Z", Leaf, Brown, Violet),
        Piece("M-226 146L-104 -96L18 146Z", Marigold, Sky, Rose),
        Piece("M-142 144L-104 24L-66 144Z", Brown, Violet, Cherry),
        Piece("M58 164Q52 62 124 62Q196 62 190 164Z", Sky, Cherry, Mint),
        Piece(Circle(124, 8, 62), Rose, Marigold, Lemon),
        Piece("M48 0Q54 -84 124 -84Q194 -84 200 0Q124 -30 48 0Z", Leaf, Violet, Brown),
        Piece("M196 -206A52 52 0 1 0 252 -134A58 58 0 0 1 196 -206Z", Lemon, Sky, Rose),
    ], Eyes(102, 146, 16, 0.8f) + Line("M112 42Q124 54 136 42", 7)) { Place = "night garden" };

    /// <summary>
    /// The order is that of the levels, starting with level 1. Placed above any of the drawings,
    /// the array would take up a null for it.
    /// </summary>
    public static readonly Drawing[] All = [Snail, IceCream, Rocket, Fish, Teapot, Owl, House, Dragon, Lantern, Camp];

    /// <summary>
    /// Without an edge the path still gives the area, but the empty one in its place leaves nothing
    /// to trace. This suits areas whose borders another part has drawn.
    /// </summary>
    private static Part Piece(string edge, int best, int second, int third, bool isEdged = true) =>
        new(isEdged ? edge : "") { Area = Solid(edge), Colors = (best, second, third) };

    private static string Circle(float x, float y, float radius) => Oval(x, y, radius, radius);

    /// <summary>From below, clockwise.</summary>
    private static string Oval(float x, float y, float wide, float high) =>
        FormattableString.Invariant($"M{x} {y + high}A{wide} {high} 0 0 1 {x} {y - high}A{wide} {high} 0 0 1 {x} {y + high}Z");

    private static Shape Eyes(float left, float right, float y, float size = 1)
    {
        // Shape has to be named here, as the Oval of this class, which returns a path as text,
        // hides the imported one. The small dot is cut out as a glint.
        var eye = Shape.Oval(24, 34) - Dot(5).At(4, -8);
        // Scaled before being placed, so size changes the eyes but not the distance between them.
        // With left equal to right, as for the fish and the dragon, the two coincide and make the
        // one eye of a profile.
        return eye.Scaled(size).At(left, y) + eye.Scaled(size).At(right, y);
    }
}
