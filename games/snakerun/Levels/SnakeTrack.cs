/*
 * Lays a snake level piece by piece: road, water, berries, gates, rivals, obstacles and at last
 * the pillars. Each call puts its objects into the given level at once and returns the same track,
 * so calls can be chained. Way is the state they share: Go adds a point, Berries and Pillars add
 * theirs through Go, and the other pieces leave it alone, so somebody has to lead the way round or
 * through them with Go. Pillars comes last, since it continues the road, sets the border along the
 * whole length and ends the way.
 */
namespace Content.SnakeGame;

using SnakeRunner;
using static SnakeRunner.GameDefine;

/// <summary>A road that is being laid, and what lies on it. It begins at z = 0.</summary>
internal sealed class SnakeTrack(Place level, SnakeLand land)
{
    private const float PillarGap = 2.9f, Aside = 1.6f, BeforePillars = 6;

    private static readonly Color Pink = Color.Rgb(0xFF7FA8), Kerb = Color.Rgb(0xE5F1E4), Rose = Color.Rgb(0xFFA9C4);

    /// <summary>Where somebody crawls who knows the level: from side to side, and along the road.</summary>
    public readonly List<Vector2> Way = [new(0, 0)];

    public Place Level => level;

    /// <summary>Here one should come by.</summary>
    public SnakeTrack Go(float x, float z)
    {
        // The second number of the vector is z, not height. Points stay in the order of the calls
        // and are not sorted.
        Way.Add(new(x, z));
        return this;
    }

    public SnakeTrack Road(float from, float to, float x = 0, float width = ROAD_WIDTH)
    {
        var road = level.Group("Road").At(x, 0, (from + to) / 2);
        // The box is 0.5 high and sunk by 0.25, so its top lies at height 0 where the things
        // stand. Road(8, 17, -1.4, 1.8) has its middle at z 12.5, is 9 long and reaches from x
        // -2.3 to -0.5; the next plank begins at -0.9, so the two can be crossed where they meet.
        road.Box(new(width, 0.5f, to - from), new(0, -0.25f, 0))
            .With<RoadBehaviour>(made => made.mRoadWidth = width);
        road.Object.Layer = LAYER_GROUND;
        var stones = new Paving();
        var dark = Color.Rgb(land.Stones.Dark);
        var pale = Color.Rgb(land.Stones.Pale);
        // Light and dark follow z itself, not the start of the piece, so the stripes go on evenly
        // where two roads meet. Floor keeps that right below 0, where a plain cast would round
        // towards 0. The last row is cut off at the end if the length is no whole number.
        for (var z = from; z < to; z++) stones.Area(x - width / 2, z, x + width / 2, MathF.Min(z + 1, to), 0.01f, (int)MathF.Floor(z) % 2 == 0 ? dark : pale);
        foreach (var side in new[] { -1, 1 }) stones.Band(0.22f, 0.03f, Kerb, (x + side * (width / 2 + 0.08f), from), (x + side * (width / 2 + 0.08f), to));
        stones.On(level.Group("Stones"));
        return this;
    }

    /// <summary>Who misses the planks falls into it.</summary>
    public SnakeTrack Water(float from, float to)
    {
        var pond = new Paving();
        // Lies at -0.01, under the stones at 0.01, so a road across it hides it. The strips are 2
        // deep: from z 8 the halves are 4, 5, 6, and the two blues take turns.
        for (var z = from; z < to; z += 2) pond.Area(-3, z, 3, MathF.Min(z + 2, to), -0.01f, (int)(z / 2) % 2 == 0 ? Color.Rgb(0x2C6FA8) : Color.Rgb(0x327BB5));
        pond.On(level.Group("Pond"));
        level.With<WaterBehaviour>(water => water.mFogColor = Color.Rgb(0x6A9CC4));
        return this;
    }

    public SnakeTrack Berry(float x, float z, int worth = 1)
    {
        var berry = level.Toy("sugar drop").At(x, 0.08f, z).Sized(worth > 1 ? 1.9f : 1.25f)
            .With<SphereCollider>(ball =>
            {
                ball.Radius = 0.3f;
                ball.Offset = new(0, 0.17f, 0);
                ball.IsTrigger = true;
            });
        foreach (var part in berry.Object.GetAllBelow<MeshRenderer>(true))
            if (part.Object.Name == "body") part.Values.Set("_Color", Pink);
        berry.With<ScoreBall>(ball => ball.mAddScoreVal = worth);
        return this;
    }

    /// <summary>In a row from one place to another; one crawls along it.</summary>
    public SnakeTrack Berries(int count, float fromX, float fromZ, float toX, float toZ)
    {
        for (var i = 0; i < count; i++)
        {
            // A single berry lies at the start; without this case 0 would be divided by 0 and its
            // place would be no number. Five berries from (0, 6) to (1.6, 12) have shares of 0,
            // 0.25, 0.5 and so on, which puts the third at (0.8, 9).
            var share = count == 1 ? 0 : i / (count - 1f);
            Berry(float.Lerp(fromX, toX, share), float.Lerp(fromZ, toZ, share));
        }

        return Go(fromX, fromZ).Go(toX, toZ);
    }

    /// <param name="x">0 for one across the whole road, else its side.</param>
    public SnakeTrack Gate(int sum, float x, float z)
    {
        // Only an x of exactly 0 makes the gate wide, with a zone of 4 instead of 2, so it cannot
        // be passed by on one side as easily as a half gate.
        var isWide = x == 0;
        var gate = level.Put("toys/" + $"{(isWide ? "wide " : "")}{(sum > 0 ? "good" : "bad")} gate").At(x, 0, z).Turned(180).Sized(1.2f).With<Passed>();
        gate.Zone(new(isWide ? 4 : 2, 2, 0.3f), new(0, 1, 0));
        var sign = gate.Object.Transform.Find("text")!.Object;
        var text = sign.Add<TextRenderer>();
        text.Text = sum > 0 ? $"+{sum}" : $"{sum}";
        text.Color = Color.White;
        text.Order = 5;
        text.Settings = text.Settings with { Size = 62 };
        sign.Add<CanvasGroupAlphaByCameraDis>();
        gate.With<ScoreChangeDoor>(door =>
        {
            // The sign goes into the type and only the size into the number: -6 becomes SubPoint
            // with 6. The text needs its plus added, while a minus is written by itself.
            door.mChangeType = sum > 0 ? ScoreChangeDoor.EChangeType.AddPoint : ScoreChangeDoor.EChangeType.SubPoint;
            door.mChangeNum = Math.Abs(sum);
            door.mUICanvas = sign;
            door.curtain = gate.Object.Transform.Find("curtain")!.Object;
        });
        return this;
    }

    /// <param name="isLazy">It lies where it is.</param>
    public SnakeTrack Rival(int points, float x, float z, float turn = 0, bool isLazy = false)
    {
        var snake = SnakeToys.Add(level).Named($"Rival {points}").At(x, 0, z).Turned(turn);
        snake.With<EnemyBehaviour>(enemy => (enemy.mInitPoint, enemy.isLazy) = (points, isLazy));
        return this;
    }

    /// <summary>Throws the snake back.</summary>
    public SnakeTrack Wall(float x, float z, float width, float turn = 0)
    {
        var wall = level.Toy("bounce wall").At(x, 0, z).Turned(turn);
        // The box is 2 wide before scaling, so half the width gives the right measure: for a width
        // of 3 the scale is 1.5, and the box 3 wide.
        wall.Object.Transform.LocalScale = new(width / 2, 1.3f, 1.3f);
        wall.Box(new(2, 0.7f, 0.58f), new(0, 0.35f, 0)).With<IsBounce>();
        wall.Object.Layer = LAYER_OBSTACLE;
        return this;
    }

    public SnakeTrack Thorns(float x, float z, float size = 1)
    {
        level.Toy("spiked plate").At(x, 0, z).Sized(size)
            .Zone(new(0.9f, 0.6f, 0.9f), new(0, 0.3f, 0)).With<Damage>();
        return this;
    }

    /// <summary>Goes to and fro across the road.</summary>
    public SnakeTrack Saw(float from, float z)
    {
        var saw = level.Toy("circular saw").At(from, 0, z)
            .Zone(new(1, 0.9f, 0.3f), new(0, 0.5f, 0)).With<Damage>();
        // The other end is the start mirrored at the middle of the road: from -2.2 it goes to 2.2.
        // A start of 0 would leave it no way to go.
        saw.With<Shuttle>(shuttle => (shuttle.to, shuttle.blade) = (-from, saw.Object.Transform.Find("blade")!));
        return this;
    }

    /// <summary>The end of the road, and its pillars.</summary>
    public SnakeTrack Pillars(float z, params int[] weights)
    {
        // Leaves 6 before the first pillar, 2.9 for each and 14 behind them. With z 46 and two
        // pillars the road ends at 71.8, and the border is set up to there, which is why it is
        // only built here.
        var end = z + BeforePillars + weights.Length * PillarGap + 14;
        Road(z, end);
        land.Border(level, end);
        var line = level.Put("toys/finish ribbon").At(0, 1.5f, z).Turned(180).Sized(1.25f).With<Passed>().Named("Finish line");
        line.Zone(new(5, 3, 0.4f), new(0, -0.6f, 0)).With<FinishTrigger>();
        var items = new List<PillarItem>();
        for (var i = 0; i < weights.Length; i++)
        {
            var isLast = i == weights.Length - 1;
            // The last pillar stands in the middle, the others in turn left and right. Four
            // weights after z 96 give x -1.6, 1.6, -1.6 and 0, at z 102, 104.9, 107.8 and 110.7. A
            // single one stands in the middle.
            var pillar = level.Put("toys/twine pillar").At(isLast ? 0 : i % 2 == 0 ? -Aside : Aside, 0, z + BeforePillars + i * PillarGap);
            items.Add(new()
            {
                trans = pillar.Object.Transform, starGo = pillar.Object.Transform.Find("star")!.Object,
                    pillarRenderer = pillar.Object.Transform.Find("shaft")!.Object.Get<MeshRenderer>()!,
                completeFx = pillar.Put("effects/stars").At(0, 3.6f, 0).Hidden().Object, completeColor = Rose, radius = 0.5f, weight = weights[i],
                    passY = 0.05f, bottomY = 0.35f,
            });
        }

        var win = level.Put("effects/fireworks").At(0, 5, z + BeforePillars + weights.Length * PillarGap).Hidden();
        // One only watches here: not for long.
        level.With<FinishBehaviour>(finish =>
        {
            finish.mPillarArr = [.. items];
            finish.mWinFx = win.Object;
            finish.mTwineRotSpeed = 225;
            finish.mTwineYSpeed = 0.45f;
            finish.mPassSpeed = 1.3f;
        });
        // The second point lies 3 behind the line, so that whoever follows the way crosses it and
        // does not stop on it.
        return Go(0, z).Go(0, z + 3);
    }
}
