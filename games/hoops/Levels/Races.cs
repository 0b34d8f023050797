using System.Text.Json;
using DaroVova;
using lvInfo = DaroVova.lvInfo;

namespace Content.HoopsGame;

/// <param name="Seconds">Between two throws of the other one.</param>
/// <param name="Rate">How many of a hundred he hits as long as nobody leads.</param>
/// <param name="Stops">
/// What hangs before each trampoline, the same in both lanes: the name of its template, how high its hoop is, then "glass" or a stack of boxes
/// from the top (0 is long, 1 short, 2 explodes).
/// </param>
internal sealed record Race(string Name, string Hint, float Seconds, int Rate, params string[] Stops)
{
    public const float Lane = 1.75f, Next = 11, Throw = 6.8f;

    /// <summary>From the middle of a ring to its board, and of a disc to its baskets: these stay on their own lane.</summary>
    public const float Board = 1.08f, Carousel = 1.02f;

    /// <summary>Where the hoops of all templates are; layouts lift them.</summary>
    public const float Ring = 7.3f;

    /// <summary>Below the boxes that carry a cup.</summary>
    public const float Plinth = 5.1f;

    /// <summary>He is a little worse for each hoop that he leads, and better for each that he trails.</summary>
    private const int Less = 5, More = 8, Most = 2;

    public static readonly Race[] All =
    [
        new("One small hop", "Tap near the top of the bounce", 5, 25, "StandingHoop 7.3", "StandingHoop 7.3", "StandingHoop 7.3"),
        new("Up and down", "The hoop comes to you", 4.5f, 30, "StandingHoop 7.3", "BackboardUpDown 6.2", "BackboardUpDown 6.2"),
        new("Near and far", "Higher when it is further", 0.4f, 50, "BackboardFrontBack 6.8", "BackboardFrontBack 6.8", "BackboardFrontBack 6.8"),
        new("Sorry, closed", "The same spot twice", 0.4f, 60, "StandingHoop 6.6 glass", "StandingHoop 6.3", "StandingHoop 6.4 glass"),
        new("Nodding", "Wait until it looks at you", 0.4f, 30, "BackboardRotateLR 6.5", "BackboardRotateLR 6.5", "BackboardRotateLR 6.5"),
        new("Three to a round", "A hit brings the next cup", 1.6f, 70, "Turntable 6.2", "LiftCup 6.2", "Turntable 6.2"),
        new("Too high", "Throw low first", 0.4f, 50, "Backboard_With_StackBox 0 01", "Turntable 6.2", "Backboard_With_StackBox 0 111"),
        new("Better not... do", "One box does it all", 0.4f, 50,
            $"Cup_With_StackBox {Ring + Plinth} 22", "Backboard_With_StackBox 0 121", "Turntable 6.2"),
        new("Tug of war", "Send all cups over to him", 2.2f, 85, "Lift 6.2", "Turntable 6.2", "Boss 6"),
        new("Last rocket", "Be quick: he is good", 2.4f, 74, "BackboardUpDown 6.2 glass", "Turntable 6.2", "Boss 6"),
    ];

    /// <summary>A line of the level table.</summary>
    public string ToRow(int number) => string.Join(',',
        [Name.Replace(",", ""), "", $"{number}", $"{Seconds}", .. new[] { 4, 3, 2, 1 }.Select(lead => $"{Rate - Less * Math.Min(lead, Most)}"), $"{Rate}",
            .. new[] { 1, 2, 3, 4 }.Select(behind => $"{Rate + More * Math.Min(behind, Most)}")]);

    /// <summary>As the game reads it.</summary>
    public string ToJson()
    {
        var pieces = new List<lvInfo>();
        for (var i = 0; i < Stops.Length; i++)
        {
            var words = Stops[i].Split(' ');
            var isBoss = words[0] == "Boss";
            var height = float.Parse(words[1]);
            var extra = words.ElementAtOrDefault(2) ?? "";
            foreach (var isAI in new[] { false, true })
            {
                var x = isAI ? -Lane : Lane;
                pieces.Add(new("Trampoline", isAI, [], 0, false, new(x, 0, -i * Next), default, Vector3.One));
                if (isBoss && isAI) continue;
                StackBoxType[] boxes = extra is "" or "glass" ? [] : [.. extra.Select(kind => (StackBoxType)(kind - '0'))];
                pieces.Add(new(words[0], isAI, boxes, 0, extra == "glass",
                    new(isBoss ? 0 : x, height == 0 ? 0 : height - Ring, -i * Next - Throw - BehindHoop(words[0])), default, Vector3.One));
            }
        }

        pieces.Add(new("Moon_End", false, [], 0, false, new(0, 0, -Stops.Length * Next - 12), default, Vector3.One));
        return JsonSerializer.Serialize(new
        {
            mLvInfo = pieces.Select(piece => new
            {
                piece.mName, piece.isAI, piece.tempArr, piece.temp1, piece.temp_bool1,
                mPosition = Axes(piece.mPosition), mRotation = Axes(piece.mRotation), mSacle = Axes(piece.mSacle),
            }),
        });
    }

    /// <summary>How far behind its hoop a part stands that turns about itself.</summary>
    private static float BehindHoop(string name) => name switch { "Turntable" => Carousel, "BackboardRotateLR" => Board, _ => 0 };

    private static object Axes(Vector3 v) => new { x = v.X, y = v.Y, z = v.Z };
}
