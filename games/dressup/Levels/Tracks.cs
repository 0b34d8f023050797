/*
 * Holds the levels as short rows of signs and turns each into what the game loads: a line of the
 * level table and a JSON list of placed pieces. ToJson walks through the words of a track with a
 * position, a direction and the length of the current straight stretch. An ordinary word moves
 * forward and places pieces; a bend first lays the carpet of the stretch behind it and then starts
 * a new one, turned by 90 degrees. The names written here must be those under which Pieces and
 * Places make their prefabs.
 */
using System.Text.Json;
using lvInfo = ZaziZideZad.lvInfo;

namespace Content.DressupGame;

/// <param name="Place">"Castle", "Fair", "Garden" or "Evening".</param>
/// <param name="Need">The score at which one is let in.</param>
/// <param name="Rows">
/// What lies on the carpet, row after row, each with five places from left to right: s soap, S soap in the air, b brush, t burr, m mud, p pig, q pig that
/// walks across, f farmer, k punk, o grandmother, g gardener, ^ spring, F bath, H booth. L and R are bends, with three rows behind a colon. "mat+-" are two
/// mats, the good one on the left; "disc" and "tower" are as wide as the carpet.
/// </param>
internal sealed record Track(string Name, string Hint, string Place, int Need, string Rows)
{
    /// <summary>From row to row, from place to place, and from the middle of a bend to that of the carpet.</summary>
    public const float Row = 3, Lane = 0.9f, Bend = 5.5f;

    /// <summary>From the last row to the ball.</summary>
    public const float Last = 26;

    /// <summary>
    /// A pattern is 4 long, so they follow each other without a gap; sights are set 7 apart.
    /// </summary>
    private const float Pattern = 4, Sights = 7;

    /// <summary>Where the four better states begin.</summary>
    public const string States = "0,20,40,60,80";

    /// <summary>They look at whoever comes.</summary>
    private static readonly string[] People = ["Pig", "Farmer", "Punk", "Grandmother", "Gardener"];

    /// <summary>
    /// The order gives the level numbers, so a track put in between renumbers those after it. Words
    /// are parted by exactly one space, since an empty word would fail when its first letter is
    /// read. A word that begins with L or R is taken for a bend.
    /// </summary>
    public static readonly Track[] All =
    [
        new("Soap first", "Drag her to the soap", "Castle", 40,
            "..... .s... .s... .s... ..... .s... .s... .s... ....m ...s. ...s. ...s. ..... ...s. ...s. ...s. m.... .s... .s... .s... .s... ..... ....."),
        new("Through the bath", "A bath is worth a detour", "Castle", 50,
            "..... ....s ...sm ....s ..... F.... ..... ....s m...m s.... sm... s.... ..... ....b ..... ...F. ..... s.... .m... s...m ....s ..m.. ....."),
        new("Round the corner", "Hold her in the bend", "Castle", 50,
            "..... s.... t.... s.... ..t.. ....s ....t ....s R:...tt,s..tt,s..tt s.... t.... s.... ..... ..b.. ..t.. ..s.. L:tt...,tt..s,tt..s ....s ....t ....s ..t.. s.... t.... s.... ..... s...s t...t s...s ..m.. ....."),
        new("Roll, Poppy!", "Bristles clean, leaves stick", "Fair", 66,
            "..... ..s.. ..t.. ..s.. ...s. mat+- ..... ...s. ...m. ...s. t...t .b... .m... .s... L:tt...,tt..s,tt... ....s ....t mat+- ..... s.... m.... s.... ..t.. ....s ....m ....s ..m.. ....."),
        new("Nice people", "Who of them is clean?", "Fair", 56,
            "..... s.... f.... o.... ..... ....s ..q.. s...s ....k ....g ..... ..q.. ....s R:...tt,s..tt,...tt ..... .s... .f... .o... ..... ..q.. s.... m.... s.... ..... ..s.. ..k.. ..g.. ..m.. ....."),
        new("Boing", "Look before you leap", "Fair", 66,
            "..... s.... t.... s.... ..... ..^.. ..... ..S.. ..S.. ..... ..m.. s.... t.... s.... ..... ^...^ ..... S...S S.... ..... m...m m.... ..b.. ..t.. L:tt...,tt..s,tt..s ..... ..^.. ..... ..S.. ..S.. ..... ..m.. ....s ....t ....s ..m.. ....."),
        new("The curtain", "Luck can be left out", "Garden", 70,
            "..... s.... m.... s.... H...s ....m ....s ..... ..b.. ..t.. ..s.. ...H. s.... m.... s.... ..m.. R:...tt,s..tt,s..tt ..... ....s ....m H...s ....s ..... ..t.. s.... m.... s.... ..b.. ..t.. ..... ....s ..m.. ....."),
        new("Carousel", "Wait for the gap", "Garden", 78,
            "..... ..s.. ..t.. ..s.. ..... disc ..... s.... t.... s.... ..... disc ..... ....s ....t ..b.. ..t.. L:tt...,tt..s,tt..s ..... disc ..... s.... m.... s.... ..F.. ..... disc ..... ..s.. ..m.. ..s.. ..m.. ....."),
        new("Up and over", "High above the mud", "Garden", 78,
            "..... s.... t.... s.... tower ..... ....s ....t ....s ..b.. ..t.. tower ..... ..F.. ..m.. s.... R:...tt,s..tt,s..tt ..... tower ..... s.... m.... s.... ..m.. ..s.. ..m.. ..s.. ..m.. ....."),
        new("The ball", "Spotless to the very end", "Evening", 80,
            "..... s.... t.... s.... ..... p.... F.... m.... ..... ..^.. ..... ..S.. ..S.. ..... ..m.. mat+- ..... L:tt...,tt..s,tt..s ..... ..... disc ..... H..b. ...m. tower ..... .q... R:...tt,s..tt,...tt ....s ....m ....s ..s.. ..m.. ..s.. ..m.. ....."),
    ];

    /// <summary>A line of the level table.</summary>
    public string ToRow(int number) => $"{Name.Replace(",", "")},,{number},12,{Need},{States},1,2,3,4,{Place switch { "Fair" => 6, "Garden" => 7, _ => 5 }}";

    /// <summary>As the game reads it.</summary>
    public string ToJson()
    {
        var pieces = new List<lvInfo>();
        // The start of the current stretch; with yaw it turns a distance along the stretch into a
        // place in the world. As length starts at 14, the first row comes to 14 + 3 - 14, that is
        // z = 3.
        var place = new Vector3(0, 0, -14);
        var yaw = 0f;
        // Counts the sights over the whole track and not for each stretch, so the three kinds go
        // on in turn after a bend.
        var begun = 0f;
        var length = 14f;
        foreach (var word in Rows.Split(' '))
        {
            if (word[0] is 'L' or 'R')
            {
                // The carpet needs the old start and direction, so it has to be laid before Turn
                // changes them.
                Lay(length);
                Turn(word);
                continue;
            }

            length += Row;
            switch (word)
            {
                case "mat+-" or "mat-+":
                    Add(word == "mat+-" ? "Mats_Left" : "Mats_Right", 0, length);
                    // The mats begin at their row and are 7.4 long; three more rows keep the next
                    // word clear of them.
                    length += 3 * Row;
                    break;
                case "disc":
                    // A disc is placed by its middle, so half a row goes before it and half
                    // behind. It lies 4.5 after the last row and 4.5 before the next, with a
                    // radius of 2.3.
                    length += Row / 2;
                    Add("Disc", 0, length);
                    length += Row / 2;
                    break;
                case "tower":
                    Add("Tower", 0, length);
                    // At height 1.9 it lies on the stage, which is 1.8 high. The puddles, at 2,
                    // 4.4 and 6.8, fill the way beside it.
                    Add("Brush", -1.3f, length + 5, 1.9f);
                    for (var z = 2f; z < 8; z += 2.4f) Add("Puddle", 1.2f, length + z);
                    length += 3 * Row;
                    break;
                default: Fill(word, (x, name, high, number, way) => Add(name, x, length, high, number, way)); break;
            }
        }

        length += Row;
        Add("Finish", 0, length);
        Add(Place, 0, length);
        // The carpet goes on under the ball, but the sights stop at the finish. The first track
        // has 23 rows: 14 + 69 + 3 puts its finish at 86 and makes the carpet 112 long.
        Lay(length + Last, length);
        // The property names become the keys of the JSON, so they must stay as they are spelled.
        return JsonSerializer.Serialize(new
        {
            mLvInfo = pieces.Select(piece => new
            {
                piece.mName, piece.t_Int1, piece.t_Float1, mPosition = Axes(piece.mPosition), mRotation = Axes(piece.mRotation), mSacle = Axes(piece.mSacle),
            }),
        });

        // With a yaw of 90, after a right bend, 10 forward becomes 10 along the x axis of the
        // world.
        Vector3 At(float x, float z) => place + Vector3.Transform(new(x, 0, z), Quaternion.CreateFromYawPitchRoll(yaw * MathF.PI / 180, 0, 0));

        void Add(string name, float x, float z, float y = 0, int number = 0, float way = 0) =>
            pieces.Add(new(name, number, At(x, z) + new Vector3(0, y, 0), new(0, yaw + (People.Contains(name) ? 180 : 0), 0), Vector3.One, way));

        // The carpet of a straight stretch, and what stands beside it.
        void Lay(float whole, float sights = 0)
        {
            // The piece is one unit long, so its scale is the length of the stretch.
            pieces.Add(new("Carpet_Variant", 0, place, new(0, yaw, 0), new(1, 1, whole), 0));
            // Only patterns that fit whole are laid: a stretch of 14 gets them at 1, 5 and 9.
            for (var z = 1f; z + Pattern <= whole; z += Pattern) Add("Pattern", 0, z);
            for (var z = 3f; z < (sights > 0 ? sights : whole - 2); z += Sights) Add($"{Place}_{begun++ % 3 + 1}", 0, z);
        }

        void Turn(string word)
        {
            var isLeft = word[0] == 'L';
            var side = isLeft ? -1 : 1;
            Add(isLeft ? "Left_Variant" : "Right_Variant", 0, length);
            Add(isLeft ? $"{Place}_Left" : $"{Place}_Right", 0, length);
            foreach (var (i, row) in word[2..].Split(',').Index())
            {
                // Three rows come to 22.5, 45 and 67.5 degrees, evenly spread between the two
                // ends.
                var angle = (i + 1) * 22.5f;
                Fill(row, (x, name, high, number, way) =>
                {
                    var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
                    // The same reckoning as Pieces.On, so things lie on the curved cloth. In the
                    // middle at 45 degrees this is 1.61 to the side and 3.89 forward.
                    var radius = Bend - side * x;
                    pieces.Add(new(name, number, At(side * (Bend - radius * cos), length + radius * sin) + new Vector3(0, high, 0),
                        new(0, yaw + side * angle, 0), Vector3.One, way));
                });
            }

            // Comes before the change of yaw, because At still has to reckon in the old direction.
            place = At(side * Bend, length + Bend);
            yaw += side * 90;
            length = 0;
        }
    }

    private static void Fill(string row, Action<float, string, float, int, float> add)
    {
        for (var i = 0; i < row.Length; i++)
        {
            // Five places from -1.8 to 1.8, the third in the middle. A dot or an unknown sign adds
            // nothing.
            var x = (i - 2) * Lane;
            switch (row[i])
            {
                case 's': add(x, "Soap", 0, 0, 0); break;
                case 'S': add(x, "Soap", 2.2f, 0, 0); break;
                case 'b': add(x, "Brush", 0, 0, 0); break;
                case 't': add(x, "Burr", 0, 0, 0); break;
                case 'm': add(x, "Puddle", 0, 0, 0); break;
                case 'p': add(x, "Pig", 0, 0, 0); break;
                // The place in the row doesn't count: it always starts at the far left. 3.6 is the
                // distance from the first place to the fifth.
                case 'q': add(-1.8f, "Pig", 0, 1, -3.6f); break;
                case 'f': add(x, "Farmer", 0, 0, 0); break;
                case 'k': add(x, "Punk", 0, 0, 0); break;
                case 'o': add(x, "Grandmother", 0, 0, 0); break;
                case 'g': add(x, "Gardener", 0, 0, 0); break;
                case '^': add(x, "Spring", 0, 0, 0); break;
                // Half a carpet wide.
                case 'F': add(i < 2 ? -1.2f : i > 2 ? 1.2f : 0, "Bath", 0, 0, 0); break;
                // Has no middle place, unlike the bath: a sign in the third place puts it on the
                // right.
                case 'H': add(i < 2 ? -1.2f : 1.2f, "Booth", 0, 0, 0); break;
            }
        }
    }

    private static object Axes(Vector3 v) => new { x = v.X, y = v.Y, z = v.Z };
}
