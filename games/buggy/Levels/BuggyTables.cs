/*
 * Holds the races as data and turns them into the text tables that the game reads. A course names
 * its land, its rival and its way, which is a row of stretches with things written on them in a
 * short notation. Levels and PartTable turn the courses and the parts into comma-separated rows
 * through Table, and the race scene hands both to StaticPool. Part numbers come from NumberOf for
 * the table and for the pick-ups on the road alike, which is how a thing one touches finds its
 * row.
 */
using PartsRace;

namespace Content.BuggyGame;

/// <summary>Where a race takes place, and what one drives past.</summary>
internal sealed record BuggyLand(string Ground, string Song, int Soil, int SkyTop, int Sky, (string Toy, float Size)[] Near, (string Toy, float Size)[] Far)
{
    /// <summary>
    /// Colours are written as red, green and blue, two hexadecimal digits each. SkyTop and Sky also
    /// go into the level table, as camera_color and fog_color. The same toy may be listed again at
    /// another size, as the cactus is at 3.4 and 4.2.
    /// </summary>
    public static readonly BuggyLand
        Canyon = new("canyon", "chase", 0xF0A06C, 0x58C4EE, 0xFFDDB0,
            [("cactus", 3.4f), ("small mesa", 1.3f), ("sandstone", 3), ("cactus", 4.2f), ("dry grass", 3), ("barrel", 2.4f)],
            [("mesa", 2.8f), ("wide mesa", 2.8f), ("small mesa", 3.2f)]),
        Harbour = new("harbour", "rush hour", 0x4FC3DC, 0x4FB8F0, 0xD8F4FF,
            [("barrel", 2.6f), ("crate", 2.6f), ("buoy", 3.2f), ("anchor", 3), ("street lamp", 3)],
            [("sailing ship", 5), ("lighthouse", 5), ("sailing ship", 7)]),
        Peaks = new("peaks", "winter", 0xF0F6FF, 0x7DB4F2, 0xEAF4FF, [("pine", 5), ("snowman", 2.8f), ("pine", 6.4f), ("snow heap", 3), ("sledge", 2.6f)],
            [("soft peak", 26), ("pine", 11), ("soft peak", 34)]);
}

/// <summary>A part of the way.</summary>
/// <param name="Things">What lies on it: name, place from side to side, and along it, such as "frame1:-5@20".</param>
internal abstract record Stretch(string Things);

/// <summary>
/// Length and the places after "@" share one measure, so things have to stay below it: the first
/// road is 170 long and its last thing lies at 146. Things goes on to the base record, which owns
/// the property.
/// </summary>
internal sealed record Road(float Length, string Things = "") : Stretch(Things);

/// <summary>One drives off a ramp.</summary>
internal sealed record Ramp(float Length, string Things = "") : Stretch(Things);

/// <summary>
/// A corner has no length and carries nothing, so what should lie near it belongs to the stretch
/// before or after.
/// </summary>
internal sealed record Corner(TurnAroundType Way) : Stretch("");

/// <summary>What lies on its bed only matters to those who wade.</summary>
internal sealed record Canal(float Length, string Things = "") : Stretch(Things);

/// <inheritdoc cref="Canal"/>
internal sealed record SnowField(float Length, string Things = "") : Stretch(Things);

/// <summary>Nothing keeps one on it.</summary>
internal sealed record Ridge(float Length, string Things = "") : Stretch(Things);

/// <param name="Thought">Stands over the picture.</param>
/// <param name="Rival">Speed, takes and swerves in a hundred; null races alone.</param>
internal sealed record BuggyCourse(string Name, string Thought, BuggyLand Land, (int Speed, int Takes, int Swerves, bool CatchesUp)? Rival,
    params Stretch[] Way);

/// <summary>
/// Names in the notation have to be ones that BuggyLevels.Add knows. Parts end in one digit for
/// their level, and wheels are written in the singular: "wheel2:6@80" is a pair of steel wheels 6
/// to the side and 80 along.
/// </summary>
internal static class BuggyTables
{
    /// <summary>
    /// Static fields are set in the order they are written, so these two have to stand above
    /// Courses; below it, the courses would be filled with null corners. A corner cannot be
    /// changed, so courses can share it.
    /// </summary>
    private static readonly Corner Left = new(TurnAroundType.Left), Right = new(TurnAroundType.Right);

    /// <summary>
    /// The order is the order of the levels: the first course becomes id 1, "Level1" and difficulty
    /// 0, so moving one renumbers those after it. Skis lie on the road before a canal, and tracks
    /// before a snow field, so that one can be fitted out in time. A rival is written as speed,
    /// takes, swerves and whether it catches up; the second course has one of 90, 40 and 30 that
    /// does not.
    /// </summary>
    public static readonly BuggyCourse[] Courses =
    [
        new("First wheels", "Touch what shines", BuggyLand.Canyon, null,
            new Road(170, "frame1:-6@28 wheel1:5@48 rock:-1.5@70 wheel1:5@88 rock:0@108 engine1:-5@126 body1:5@146"), Right,
                new Road(120, "rock:0@40 wheel1:-5@60 turbo:0@80")),
        new("The biker", "Be there first", BuggyLand.Canyon, (90, 40, 30, false),
            new Road(130, "frame1:-5@18 wheel1:5@30 rock:0@48 wheel1:-5@66 engine1:5@84 body1:-5@104"), Left,
                new Road(110, "totem:0@36 wheel1:5@56 body1:0@76"), Right, new Road(110, "rock:-4@36 turbo:4@52 rock:3@76")),
        new("Wood or steel", "Green is better", BuggyLand.Canyon, (80, 50, 40, true),
            new Road(150, "frame1:1.8@18 totem:-1.5@34 frame2:-6@48 wheel1:1@50 totem:2@70 wheel2:6@80 wheel2:-6@82 engine1:0@100 totem:0@116 engine2:6@124"),
                Left, new Road(140, "body1:0@30 totem:-3@50 body3:-5@66 totem:4@86 wheel2:5@100")),
        new("Bends", "A bottle behind each", BuggyLand.Canyon, (97, 60, 50, true),
            new Road(90, "frame2:5@18 wheel1:-5@32 rock:-1.5@46 wheel2:5@62"), Right, new Road(80, "turbo:-5@18 engine2:5@34 rock:0@50"), Left,
                new Road(80, "turbo:5@18 totem:-3@40 body1:4@56"), Left, new Road(120, "turbo:0@16 rock:4@50 rock:-4@70 wheel2:4@86")),

        new("Wet feet", "Skis before water", BuggyLand.Harbour, (85, 60, 60, true),
            new Road(120, "frame2:4@22 wheel2:-4@38 rock:-1.5@52 engine1:-5@66 skis:-4@84 propeller:4@106"),
                new Canal(70, "rock:-5@20 rock:0@34 rock:5@48"),
                new Road(60, "wheel2:4@20 body3:-4@36"), Right, new Road(110, "rock:0@36 turbo:5@54 totem:-4@76")),
        new("Ramps", "Leave the road", BuggyLand.Harbour, (78, 60, 60, true),
            new Road(80, "frame2:-5@18 wheel2:5@34 rock:-1.5@50"), new Ramp(60, "engine2:0@36 push:-5@46 push:5@48"), new Road(40, "wheel2:-5@20"), Left,
                new Ramp(60, "body3:0@36 push:0@50"), new Road(50, "totem:0@26"), new Ramp(60, "turbo:0@34"), new Road(70, "rock:-4@26 rock:4@44")),
        new("Paint shop", "Look like a winner", BuggyLand.Harbour, (92, 80, 95, true),
            new Road(130, "frame2:5@18 wheel2:-5@32 rock:-1.5@46 body1:5@62 red:-4@84 slider:4@86 wheel3:-5@104"), Right,
                new Road(110, "slider:-4@30 green:4@32 engine2:4@48 rock:0@60 yellow:-4@74 slider:4@76"), Left,
                new Road(100, "turbo:0@20 rock:-5@34 slider:0@50 wheel3:5@66 rock:-1@82")),

        new("First snow", "Tracks and a plough", BuggyLand.Peaks, (81, 80, 95, true),
            new Road(120, "frame2:-5@18 wheel2:5@32 rock:-1.5@48 engine2:-5@64 rock:4@80 tracks:6@92 plough:-5@100 rock:0.5@112"),
                new SnowField(80, "rock:-5@18 rock:1@32 rock:5@46 rock:-2@58"), new Road(60, "wheel3:-4@18 body3:4@34 rock:0@48"), Left,
                new Road(110, "rock:-4@20 rock:4@36 turbo:-5@50 totem:0@68 rock:-5@86 rock:2@98")),
        new("Lost and found", "Take back what you lost", BuggyLand.Peaks, (80, 80, 95, true),
            new Road(150, "frame2:5@18 wheel2:-5@32 rock:-1.5@46 wheel2:5@60 body3:0@76 engine2:-5@90 crates:0@116"), Right,
                new Road(120, "wheel3:5@20 rock:-1@36 crates:0@56 rock:4@74 turbo:0@92"), Left,
                new Road(110, "wheel3:-5@20 rock:1@34 crates:0@52 rock:-4@72 rock:3@90")),
        new("The great canyon", "Everything", BuggyLand.Canyon, (86, 90, 90, true),
            new Road(110, "frame3:-6@18 rock:-1.5@34 wheel3:5@46 wheel2:-5@60 engine3:5@74 skis:-5@92"), new Canal(60, "rock:0@20 rock:5@32 rock:-5@40"),
                new Road(50, "wheel2:4@16 body3:-4@32"), Left,
            new Road(60, "totem:0@20 tracks:5@40"), new SnowField(60, "rock:-4@18 rock:3@32"), new Ramp(60, "wheel3:0@36"), Right,
                new Ridge(90, "rock:4@30 turbo:-2@46 rock:-4@66"), new Road(50, "slider:0@20")),
    ];

    /// <summary>Names, three lines of notes, and then a line for each; the first two columns are notes as well.</summary>
    public static TextAsset Levels =>
        Table("id,lv,ai_speed,ai_collect_pro,ai_avoid_pro,camera_color,fog_color,difficulty,ai_action", Courses.Index().Select(item =>
    {
        // A course without a rival still needs numbers in its columns, so it gets speed 100 and
        // zeros.
        var (speed, takes, swerves, catches) = item.Item.Rival ?? (100, 0, 0, false);
        // The values have to follow the order of the column names above. X6 writes a colour as six
        // digits without a prefix and keeps leading zeros, so the first course gives
        // "1,Level1,100,0,0,58C4EE,FFDDB0,0,0".
        return $"{item.Index + 1},Level{item.Index + 1},{speed},{takes},{swerves},{item.Item.Land.SkyTop:X6},{item.Item.Land.Sky:X6},{item.Index},{(catches ? 1 : 0)}";
    }));

    /// <summary>The number of a part is its level and its kind.</summary>
    public static readonly (CollectableType Type, int Level, int Speed, int Priority)[] Parts =
    [
        (CollectableType.Frame, 1, 1, 1), (CollectableType.Wheels, 1, 2, 3), (CollectableType.Engine, 1, 3, 4), (CollectableType.Body, 1, 3, 5),
        (CollectableType.Frame, 2, 2, 1), (CollectableType.Wheels, 2, 3, 3), (CollectableType.Engine, 2, 4, 4), (CollectableType.Body, 2, 4, 5),
        (CollectableType.Frame, 3, 3, 1), (CollectableType.Wheels, 3, 3, 3), (CollectableType.Engine, 3, 5, 4), (CollectableType.Body, 3, 5, 5),
        (CollectableType.WaterPropeller, 4, 4, 0), (CollectableType.WaterSkis, 4, 3, 0), (CollectableType.SnowTracks, 5, 3, 0),
        (CollectableType.SnowPlough, 5, 2, 0),
    ];

    /// <summary>
    /// The speed shown is four times the one in the list, so a frame of level 2 with speed 2 has 8
    /// in ui_speed and 2 in actual_speed. As in Levels, the values follow the order of the names.
    /// </summary>
    public static TextAsset PartTable => Table("id,lv,type,ui_speed,actual_speed,model,priority", Parts.Select(part =>
        $"{NumberOf(part.Type, part.Level)},{part.Level},{(int)part.Type},{part.Speed * 4},{part.Speed},{ModelOf(part.Type, part.Level)},{part.Priority}"));

    /// <summary>
    /// The kind takes the last digit, so a kind numbered 3 at level 2 is 23. Numbers stay apart
    /// only while the kinds stay below 10: a kind 11 at level 1 would give 21, the same as a kind 1
    /// at level 2. Pick writes the same number into configId.
    /// </summary>
    public static int NumberOf(CollectableType type, int level) => level * 10 + (int)type;

    /// <summary>
    /// Joins the name of the kind and the level, as in "Wheels2", so renaming a kind changes the
    /// model column too.
    /// </summary>
    public static string ModelOf(CollectableType type, int level) => $"{type}{level}";

    /// <summary>
    /// Puts the names on the first line, leaves three empty and starts the rows on the fifth. The
    /// two commas before a row fill the two columns of notes, so its id falls below "id". Nothing
    /// is quoted, so a comma or a line break within a value would shift the columns.
    /// </summary>
    private static TextAsset Table(string names, IEnumerable<string> rows) =>
        new(string.Join('\n', [$"note,note,{names}", "", "", "", .. rows.Select(row => ",," + row)]));
}
