/*
 * Makes the level data of the untangle game by simulating it. Tie hangs one rope per character of
 * Start on a bare stage, lets them settle, carries out the moves one by one, and hands the final
 * seats and ropes to Write, which turns them into a Level. The measures, Shape and Board also
 * serve the real scene, so saved particles fit the ropes and the board they are loaded onto.
 * Places and ropes count from 0 here, but from 1 and 'a' in a Tangle.
 */
namespace Content.UntangleGame;

using ZedovaVuvavuMiniGame;
using GameConfig = ZedovaVuvavuMiniGame.GameConfig;

/// <summary>Ties the levels: lets real ropes hang down, moves their plugs as a player would, and writes down where they come to rest.</summary>
internal static class Knots
{
    /// <summary>The game counts in smaller units than the deck is built in.</summary>
    public const float Scale = 1.3f / 0.74f;

    /// <summary>
    /// The heights of the yard that the nuts hang from and of the rail that holds the plug places,
    /// in the deck's units.
    /// </summary>
    public const float Yard = 7.5f, Rail = 2;

    /// <summary>Of a plug in its place, and how far it is lifted out: up, and past all ropes in front.</summary>
    public const float Seat = 0.34f, Lift = 0.5f, Reach = 1.3f;

    /// <summary>Where the rope comes out of its plug.</summary>
    public const float Neck = 0.99f;

    /// <summary>The middle of a nut, and where its rope begins below.</summary>
    public const float Nut = -0.3f, Root = -0.1f;

    public const float Radius = 0.15f;

    /// <summary>
    /// Rest gives up after LongestRest seconds, so ropes that never fall asleep cannot hold up the
    /// build.
    /// </summary>
    private const float MoveSeconds = 0.25f, LongestRest = 8;

    /// <summary>
    /// From a rope's beginning straight down to its plug's neck: 7.5 - 0.3 - 0.1 - 2 - 0.34 - 0.99
    /// = 3.77.
    /// </summary>
    private static float Drop => Yard + Nut + Root - Rail - Seat - Neck;

    /// <summary>Each rope of the game is like this: elastic, slippery, and drawn towards the board behind it.</summary>
    public static void Shape(ParticleRope rope)
    {
        rope.Particles = 60;
        rope.Radius = Radius;
        rope.Mass = 0.5f;
        rope.Friction = 0.05f;
        rope.Drag = 3;
        rope.Give = 0.1f;
        rope.Gravity = new(0, -2, 6);
        // About 3.2, shorter than even the straight way down, so a rope is stretched in every
        // place and does not sag.
        rope.Length = 0.85f * Drop;
    }

    /// <summary>
    /// The board is 1 deep with its middle at z 0.65, so its face is at 0.15, one rope radius
    /// behind the ropes' plane at z 0.
    /// </summary>
    public static void Board(Place board)
    {
        board.At(0, 5, Radius + 0.5f).Box(new(20, 20, 1));
        board.Object.Layer = ZedovaVuvavuEnter.RopeLayer;
    }

    public static Level Tie(Tangle tangle)
    {
        using var stage = new Stage();
        Board(new(stage.World.Create("Board"), stage.World.Assets));
        var ropes = new List<(ParticleRope Rope, Transform Plug)>();
        var seats = new int[tangle.Start.Length];
        for (var i = 0; i < seats.Length; i++)
        {
            seats[i] = tangle.Start[i] - '1';
            var nut = stage.World.Create("Nut").Transform;
            var plug = stage.World.Create("Plug").Transform;
            nut.Position = new(GameConfig.RopePosInfo[seats.Length - 1].vector3s[i].X * Scale, Yard + Nut + Root, 0);
            plug.Position = Place(seats[i]);
            var made = stage.World.Create("Rope");
            made.Layer = ZedovaVuvavuEnter.RopeLayer;
            var rope = made.Add<ParticleRope>();
            Shape(rope);
            rope.Way = [nut.Position, plug.Position];
            rope.Tie(0, nut);
            rope.Tie(-1, plug);
            ropes.Add((rope, plug));
        }

        Rest();
        foreach (var move in tangle.Moves.Split(' '))
        {
            var from = move[0] - '1';
            var to = move[2] - '1';
            // Seats change with each move, so the rope is looked up by where its plug is now. A
            // move from an empty place finds -1 and fails at the next line.
            var moved = Array.IndexOf(seats, from);
            // Up and forward first, then down into the new place: so the moved rope comes to lie
            // in front of those it crosses.
            Glide(ropes[moved].Plug, Place(from) + new Vector3(0, Lift, -Reach));
            Glide(ropes[moved].Plug, Place(to));
            seats[moved] = to;
            Rest();
        }

        return Write(tangle, seats, ropes);

        Vector3 Place(int seat) => new(GameConfig.PlugPlacePosInfo[tangle.Places - 1].vector3s[seat].X * Scale, Rail + Seat + Neck, 0);

        void Glide(Transform plug, Vector3 to)
        {
            var from = plug.Position;
            // Runs one frame past the end, and Min holds the share at 1, so the plug stops exactly
            // at its goal.
            for (var t = stage.FrameTime; t < MoveSeconds + stage.FrameTime; t += stage.FrameTime)
            {
                plug.Position = Vector3.Lerp(from, to, Math.Min(t / MoveSeconds, 1));
                stage.Frames();
            }
        }

        void Rest()
        {
            for (var time = 0f; time < LongestRest && ropes.Exists(rope => !rope.Rope.IsAsleep); time += stage.FrameTime) stage.Frames();
        }
    }

    private static Level Write(Tangle tangle, int[] seats, List<(ParticleRope Rope, Transform Plug)> ropes)
    {
        var level = new Level
        {
            _numberOfRope = ropes.Count, _numberOfPlugPlace = tangle.Places, _numberOfSteps = tangle.Steps,
            _levelHanger = new() { pos = new(0, UntangleLevels.HangerHeight, 0) },
        };
        for (var i = 0; i < ropes.Count; i++)
        {
            var name = (char)('a' + i);
            // With "cad", rope c gets the keys 0 and 3, while a and d are marked as locked.
            // Without locks, no rope gets either.
            var keys = tangle.Locks.StartsWith(name) ? tangle.Locks[1..].Select(other => other - 'a').ToList() : null;
            level._levelRope.Add(new(i, LevelsManager.SaveActorState(ropes[i].Rope), i, seats[i], new(keys is null && tangle.Locks.Contains(name), keys),
                tangle.Bomb == name ? 1 : -1, GameConfig.RopePosInfo[ropes.Count - 1].vector3s[i]));
            if (keys is not null) level._levelLock = new() { ID = i, pos = UntangleLevels.Padlock };
        }

        for (var i = 0; i < tangle.Places; i++)
        {
            // "1c" gives the first place colour 2. Other places get MostRopes, which is one past
            // the last rope's index.
            var color = tangle.Home.StartsWith((char)('1' + i)) ? tangle.Home[1] - 'a' : GameConfig.MostRopes;
            level._levelPlugPlace.Add(new() { ID = i, colorID = color, pos = GameConfig.PlugPlacePosInfo[tangle.Places - 1].vector3s[i] });
        }

        return level;
    }
}
