/*
 * Fits the rescue puzzle into the frame that all games share: texts, level count and scripted
 * play. The page keeps no state of its own; loss text, crew order and quick-win time are worked
 * out from the running world at each call, and most of them have a fallback for when there is
 * none. Win plays the level's stored solution through Put, Lazy matches knobs to sockets without
 * it, and Lose just waits for the hostage to die. All scripted moves go through the player's
 * finger, so the magnets' own rules decide what holds.
 */
using DiviveZeri.JaroHostageRig;

namespace Client.Games;

public sealed class RigPage : GamePage
{
    /// <summary>
    /// Crew compares these with the object name of the hostage's figure. The sort is stable, so the
    /// others keep this order: "gardener" gives gardener, girl, postman.
    /// </summary>
    private static readonly string[] Friends = ["girl", "postman", "gardener"];

    private static readonly LossText Usual = new("Still locked up!", "Your friend is not free yet.", "Things of the same colour snap together.");

    private static readonly LossText Late = new("Soaked!", "The spy's fuse had burnt down.", "Stop him first, then free your friend.");

    private static readonly Dictionary<Harm, LossText> Losses = new()
    {
        [Harm.Soaking] = new("Soaked!", "The spy was faster than you.", "He shoots as soon as he sees your friend free."),
        [Harm.Blast] = new("Boom!", "The powder went off.", "Keep an eye on its fuse."),
        [Harm.Blow] = new("Ouch!", "That was your friend's head.", "First see what will fall where."),
        [Harm.Cage] = new("Trapped again!", "The cage came down once more.", "Something strong must hold it up."),
        [Harm.Fire] = new("Too hot!", "That was a bit too warm.", "Water puts fires out."),
        [Harm.Spikes] = new("Ouch!", "Spikes are no friends.", "Look where everybody will land."),
    };

    public override string Name => "rig";

    public override string About => "balloons, gears and springs free a friend";

    public override Tile Tile => new("Cage Lift", "lift balloon", "ice", "Think");

    public override GameEntry Game => HostageRigEnter.Instance;

    public override int Levels => 14;

    public override string Cheer => "Free at last!";

    /// <summary>
    /// Soaking has two texts: Late if some spy's shootTimer has run down to 0, else the one from
    /// the table. A harm without an entry, or no hostage, gives Usual.
    /// </summary>
    public override LossText Loss => Game.World?.Find<Ele_Hostage>() is not { harm: var harm } ? Usual
        : harm == Harm.Soaking && Game.World.FindAll<Ele_Spy>().Any(spy => spy.shootTimer <= 0) ? Late : Losses.GetValueOrDefault(harm, Usual);

    /// <summary>One has seen it for a while already.</summary>
    public override float Farewell => 0.9f;

    /// <summary>Whoever was to be saved comes first.</summary>
    public override string[] Crew =>
        [.. Friends.OrderByDescending(friend => friend == (Game.World?.Find<Ele_Hostage>() is { ani: { } figure } ? figure.Object.Name : ""))];

    /// <summary>
    /// Three steps give 14 + 18 = 32; without a level one step is assumed, which gives 20.
    /// </summary>
    public override float QuickWin => 14 + 6 * (Game.World?.Find<SampleQuibLevel>() is { solution.Count: var steps } ? steps : 1);

    public override Transform? FindHero(World game, bool isWon) => game.Find<Ele_Hostage>()?.Transform;

    protected override void Win(GamePlayer player)
    {
        player.Seconds(1);
        foreach (var step in player.Find<SampleQuibLevel>().solution) Put(player, step);
    }

    /// <summary>Puts each piece, from left to right, on whatever is nearest and takes it.</summary>
    protected override void Lazy(GamePlayer player)
    {
        player.Seconds(1);
        var level = player.Find<SampleQuibLevel>().Object;
        foreach (var piece in level.GetAllBelow<Ele2_Draggable>().OrderBy(static piece => piece.Transform.Position.X))
        {
            if (Array.Find(piece.Object.GetAllBelow<Ele2_Magnet>(), static magnet => !magnet.isMagnetStatic) is not { } knob) continue;
            // Looked up anew for each piece, since a socket filled by an earlier drag no longer
            // counts.
            var socket = level.GetAllBelow<Ele2_Magnet>()
                .Where(other => other.isMagnetStatic && !other.isAbsorbing && other.magnetType == knob.magnetType && other.rb != knob.rb)
                .MinBy(other => Vector3.Distance(other.Transform.Position, knob.Transform.Position));
            if (socket == null) continue;
            // The finger aims beside the socket by as much as the grip is off the knob: grip
            // (0,1), knob (0,0) and socket (2,3) end at (2,4).
            player.Drag(1, player.PointOf(piece.Grip), player.PointOf(piece.Grip + socket.Transform.Position - knob.Transform.Position));
            player.Seconds(0.5f);
        }
    }

    /// <summary>Looks on until it is too late.</summary>
    protected override void Lose(GamePlayer player) => player.Until(() => player.Find<Ele_Hostage>().isDie, 60, "the end of the fuse");

    /// <param name="step">A piece and where it goes, by way of other places: "Hook>Ring 1", "Rope B>-3,-2.5", "Powder>2,0>-3,-3". Or "Wait>3".</param>
    public static void Put(GamePlayer player, string step)
    {
        const float Seconds = 1;
        var names = step.Split('>');
        if (names[0] == "Wait")
        {
            player.Seconds(float.Parse(names[1]));
            return;
        }

        var level = player.Find<SampleQuibLevel>().Transform;
        var piece = level.FindDeep(names[0])!.Object.Get<Ele2_Draggable>()!;
        var start = piece.Grip;
        // Places are meant for the piece's origin, so the finger keeps this offset from them.
        var hold = piece.Grip - piece.Transform.Position;
        // One takes hold first.
        var gone = -0.1f / Seconds;
        // Some sockets move: the finger goes where they are.
        player.Follow(() =>
        {
            gone += player.FrameTime / Seconds;
            // All legs share the one second equally. With two legs, gone = 0.75 gives 1.5: leg 1,
            // half done. A step needs at least one place, or the upper bound falls below 0 and
            // Clamp throws.
            var leg = Math.Clamp((int)(gone * (names.Length - 1)), 0, names.Length - 2);
            var from = leg == 0 ? start : PlaceOf(names[leg]) + hold;
            return player.PointOf(Vector3.Lerp(from, PlaceOf(names[leg + 1]) + hold, Math.Clamp(gone * (names.Length - 1) - leg, 0, 1)));
        }, () => gone > 1.05f);
        // A magnet's pull lasts up to 0.3 seconds and should be over before the next step.
        player.Seconds(0.5f);

        Vector3 PlaceOf(string name) => name.Split(',') is [var x, var y] ? new(float.Parse(x), float.Parse(y), 0) : level.FindDeep(name)!.Position;
    }
}
