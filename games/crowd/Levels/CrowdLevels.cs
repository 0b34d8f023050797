/*
 * Turns the tracks in CrowdTracks into playable levels. All makes the avatars and motions once and
 * hands them to Build for each track. Build walks the track bend by bend and keeps two values in
 * step: the place that the current straight hangs on, and the distance at which that straight
 * begins. Add puts a piece's triggers, toys and enemies on the straight, AddBend returns the
 * turned place for the next one, and AddEnd lays out the last fight. Distances in a track count
 * from its start, so Build makes them relative to the straight before use.
 */
using BriskCrowdAges.Script;
using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.GameCore.Actor;
using BriskCrowdAges.Script.GameCore.Collision;
using BriskCrowdAges.Script.GameCore.Collision.Crowd;
using BriskCrowdAges.Script.GameCore.Collision.Crowd.CustomScene;
using BriskCrowdAges.Script.GameCore.Collision.Runner;
using BriskCrowdAges.Script.GameCore.Collision.Runner.xianjing;
using BriskCrowdAges.Script.GameCore.Level;
using BriskCrowdAges.Script.UI;

namespace Content.CrowdGame;

/// <summary>Tracks through the lands of all ages, along z.</summary>
public static partial class CrowdLevels
{
    /// <summary>
    /// Half is half the width of the way, and also how far the square corner of a bend reaches from
    /// its middle. Lane is the distance of a gate's middle from the middle of the way: gates are
    /// 5.1 wide, so a pair covers 0.2 to 5.3 on either side and leaves 0.4 between them.
    /// </summary>
    private const float Half = 6, Lane = 2.75f;

    /// <summary>From the middle of a bridge to its ends.</summary>
    private const float Span = 4;

    /// <summary>From the place where the crowd lines up to the enemies there.</summary>
    private const float Field = 10;

    /// <summary>From the first enemies to the fort behind them.</summary>
    private const float ToFort = 6.5f;

    /// <summary>
    /// The letters that a track's Last may use. Another letter throws when AddEnd looks it up, so a
    /// new one must be entered here first.
    /// </summary>
    private static readonly Dictionary<char, EnemyType> Kinds = new()
    {
        ['r'] = EnemyType.HongSeEnemy, ['a'] = EnemyType.JinJiaEnemy, ['n'] = EnemyType.RenZheEnemy, ['b'] = EnemyType.BuQiangEnemy,
        ['x'] = EnemyType.BossEnemy,
    };

    [Scene("divivezeri/briskcrowdages/data/so/leveldata.asset")]
    public static void All(Place place)
    {
        var shared = place.Group("Shared");
        var avatars = CrowdFigures.MakeAvatars(shared);
        var motions = CrowdFigures.MakeMotions(shared);
        place.With<LevelData>(data =>
            data.Levels = [.. CrowdTracks.All.Select((track, i) => Build(place.Group($"Level {i + 1}"), i + 1, track, avatars, motions))]);
    }

    private static SceneObject Build(Place level, int number, CrowdTrack track, AvatarData avatars, AnimationData motions)
    {
        // Everything in this group is hidden. RunLevel gets references to the member, the screens,
        // the light and the platform that hang here.
        var templates = level.Group("Templates").Hidden();
        var actor = Figure(templates.Group("Member"));
        level.With<RunLevel>(run =>
        {
            run.AvatarData = avatars;
            run.AnimationData = motions;
            run.uiData = Screens(templates, HasYears(track));
            run.Actor = actor.Object;
            run.LightRoot = Light(templates, track.Land);
            run.Startpingtai = StartPlatform(templates, track.Land);
            run.UpLevelAudio = level.SoundOf("evolve");
        });
        level.Group("Signs").With<GameSigns>(signs =>
        {
            signs.Level = $"{number} · {track.Land.Name}";
            signs.Goal = "Storm the fort";
            signs.Hint = track.Hint;
        });
        level.Song(track.Land.Song);
        AddLand(level.Group("Land"), track);
        // Each straight part has its own place, from the middle of one bend to the middle of the next.
        var (way, from) = (level.Group("Way"), 0f);
        // The added bend of 0 degrees marks the end, 22.5 beyond Length, so that the last straight
        // reaches past the fort. Bends must therefore stand in rising order in a track, and a real
        // one can't have 0 degrees. A piece belongs to the straight where from <= At < bend.At, so
        // one at exactly the distance of a bend goes to the next straight.
        foreach (var bend in track.Pieces.OfType<Bend>().Append(new(track.Length + Field + ToFort + 6, 0)))
        {
            var isFirst = from == 0;
            var isLast = bend.Degrees == 0;
            // Floors overlap no corner twice: a straight runs on through the corner at its end,
            // and the next begins Half after the middle. With a bend at 82 and a Length of 150,
            // the first goes from -4 to 88 and the second from 6 to 90.5. The bridges are those of
            // the whole track, so some may lie outside this straight, even below 0.
            Floor(way, track.Land, isFirst ? -4 : Half, bend.At - from + (isLast ? 0 : Half), bend.Degrees, track.Pieces.OfType<Bridge>()
                .Select(bridge => bridge.At - from));
            if (isFirst) Chequer(way, 1.9f);
            foreach (var piece in track.Pieces)
                if (piece is not Bend && piece.At >= from && piece.At < bend.At)
                    Add(way.Group($"{piece.GetType().Name} {piece.At}").At(0, 0, piece.At - from), piece, track.Land);
            if (isLast) AddEnd(way.Group("End").At(0, 0, track.Length - from), track);
            else
            {
                // Both must change together, as the pieces of the next straight are placed on way
                // at their distance less from.
                way = AddBend(way.Group("Bend").At(0, 0, bend.At - from), bend.Degrees);
                from = bend.At;
            }
        }

        return level.Object;
    }

    /// <summary>A line across the way, where they start and where they end.</summary>
    private static void Chequer(Place way, float z)
    {
        for (var x = -4; x <= 4; x += 4) way.Put("crowd/finish line").At(x, 0, z);
    }

    /// <summary>Leads round a corner, and returns what goes on from its middle.</summary>
    private static Place AddBend(Place corner, int degrees)
    {
        // Turned about the middle of the corner. The next straight and its own bends hang below
        // it, so turns add up: -90 and then 90 lead back to the first heading.
        var next = corner.Group("Way").Turned(degrees);
        // The zone lies 7 before the middle of the corner and Out 7 after it on the new heading,
        // so the turn begins and ends just outside the square.
        corner.Zone(new(2 * Half, 4, 1), new(0, 1, -Half - 1))
            .With<Turn>(turn => (turn.OutForward, turn.time) = (next.Group("Out").At(0, 0, Half + 1).Object.Transform, 1.4f));
        var arrows = new Paving();
        for (var z = -2.4f; z < 3; z += 1.8f) arrows.Band(0.7f, 0.02f, Color.White, (-1.8f, z - 1), (0, z + 0.8f), (1.8f, z - 1));
        arrows.On(next.Group("Arrows"));
        return next;
    }

    /// <summary>
    /// The body that the crowd's member and the enemies have in common. ActorBase needs both child
    /// places, so they are made while it is set up.
    /// </summary>
    private static Place Figure(Place root) => root.With<ActorBase>(actor =>
    {
        actor.render = root.Group("render").Object.Transform;
        actor.logic = root.Group("logic").Object.Transform;
        actor.Radius = 0.42f;
    });

    /// <summary>
    /// Turned to face the crowd, which comes along z. Returns the component, so that callers can
    /// list it or change it further.
    /// </summary>
    private static ActorBase Enemy(Place at, EnemyType kind)
    {
        var enemy = Figure(at.Group("Enemy")).Turned(180);
        return enemy.Part<ActorBase>(actor =>
        {
            actor.ActorType = ActorType.EnemyActor;
            actor.EnemyType = kind;
            actor.CanFire = true;
        });
    }

    /// <summary>
    /// The place already stands at the piece's distance, so At is ignored here, x runs across the
    /// way from its middle, and z counts from the piece. There is no default case: a new kind of
    /// piece that isn't handled here is left out without an error.
    /// </summary>
    private static void Add(Place at, TrackPiece piece, CrowdLand land)
    {
        switch (piece)
        {
            case Gates(_, var left, var right):
                var a = Gate(at.Group("Left").At(-Lane, 0, 0), left);
                var b = Gate(at.Group("Right").At(Lane, 0, 0), right);
                // Each door must know the other one, so they are linked only when both have been
                // made.
                a.FriendDoor = b;
                b.FriendDoor = a;
                break;
            case SlidingGate(_, var sign):
                var slider = at.Group("Slider");
                Gate(slider, sign);
                // The two ends hang on the piece and not on the slider, or they would move along
                // with the gate.
                slider.With<MoveDoor>(door => (door.LeftPos, door.RightPos) =
                    (at.Group("From").At(-Lane, 0, 0).Object.Transform, at.Group("To").At(Lane, 0, 0).Object.Transform));
                break;
            case Foes(_, var count):
                // The box reaches from 9 before the piece to 3 behind it, so the crowd enters it
                // well before the enemies, who begin at 4.
                at.Box(new(2 * Half, 4, 12), new(0, 1, -3)).With<CrowdPoint>(point =>
                {
                    // Rows of seven, 1.3 apart. Only the first row is centred, and later ones
                    // begin at its left end: of 9 enemies, seven stand from -3.9 to 3.9 and two
                    // behind them at -3.9 and -2.6.
                    for (var i = 0; i < count; i++)
                        point.Enemies.Add(Enemy(at.Group("Place").At(i % 7 * 1.3f - Math.Min(count - 1, 6) * 0.65f, 0, 4 + i / 7 * 1.3f),
                            EnemyType.HongSeEnemy));
                });
                break;
            case Saw(_, var x):
                at.Group("Saw").At(x, 0, 0).Zone(new(1.9f, 2, 0.5f), new(0, 0.8f, 0))
                    .With<DamageActor>()
                    .Put("crowd/circular saw").Sized(1.5f);
                Warn(at, x, 2.5f);
                break;
            case Spinner(_, var x, var speed):
                // The zone that hurts and the bar both hang on this turning place, so they sweep
                // round together. The sign of the speed sets the direction.
                var turning = at.Group("Spinner").At(x, 0, 0).With<CustomRotate>(turn => turn.Speed = new(0, speed, 0));
                turning.Zone(new(4.6f, 1, 0.5f), new(0, 0.8f, 0)).With<DamageActor>();
                turning.Put("crowd/spinning bar").Sized(1.2f);
                Warn(at, x, 2);
                break;
            case Drum(_, var x, var bullets):
                at.Group("Drum").At(x, 0, 0).With<youtong>(drum =>
                {
                    drum.num = bullets;
                    drum.Radius = 0.6f;
                    drum.baoZha = at.Art<SceneObject>("effects/explosion");
                    drum.baoZhaAudio = at.SoundOf("explosion 1");
                }).Put("crowd/oil drum").Sized(0.9f);
                // Five enemies stand close behind the drum, from 1.6 left of it to 1.6 right of
                // it.
                for (var i = 0; i < 5; i++) Enemy(at.Group("Place").At(x - 1.6f + i * 0.8f, 0, 1.4f), EnemyType.HongSeEnemy);
                break;
            case Lost(_, var x, var count):
                // Two staggered columns: three people stand 0.4 left, 0.5 right and 0.4 left of x,
                // each 1.1 further on.
                for (var i = 0; i < count; i++)
                    at.Group("Lost").At(x + i % 2 * 0.9f - 0.4f, 0, i * 1.1f).Turned(180)
                        .Zone(new(0.9f, 1.6f, 0.9f), new(0, 0.8f, 0))
                        .With<qiujiuxiaoren>().Put("crowd/hostage").Sized(0.62f);
                break;
            case Bridge(_, var x, var count):
                var bridge = at.Group("Bridge")
                    .Zone(new(2 * Half, 2, 2 * Span), new(0, 0.8f, 0));
                var planks = bridge.Put("toys/drop bridge").At(0, -0.63f, 0);
                planks.Object.Transform.LocalScale = new(Half / 1.85f, Span / 1.95f, Span / 1.95f);
                // The first one that one comes to is the rear one of the toy.
                bridge.With<duanqiaoxianjing>(trap => (trap.qian, trap.hou) = (Plank("rear half"), Plank("front half")));
                // The plate lies 15 before the bridge. It needs the trap component, so this must
                // come after the trap has been added to the bridge.
                Plate(at.Group("Before").At(x, 0, -15), 3.4f, bridge.Object.Get<duanqiaoxianjing>()!, 0.4f);
                // Rows of six from -3.75 to 3.75. Twelve enemies make two rows, 0.8 before and 0.8
                // behind the middle of the bridge.
                for (var i = 0; i < count; i++) Enemy(at.Group("Place").At(i % 6 * 1.5f - 3.75f, 0, i / 6 * 1.6f - 0.8f), EnemyType.HongSeEnemy);
                break;

                // The names must be those of parts inside the toy, since a part that isn't found
                // throws here.
                SceneObject Plank(string part) => planks.Object.Transform.FindDeep(part)!.Object;
            case Divider(_, var length):
                // The wall's place is its middle, so it begins at the piece and ends Length
                // further on: 24 from 25.5 reaches 49.5. This is also why the kerbs below take off
                // half the length.
                var wall = at.Group("Wall").At(0, 0, length / 2)
                    .Zone(new(2, 3, length), new(0, 1, 0));
                wall.With<bianjie>(edge => edge.HalfLength = length / 2);
                for (var z = 2f; z < length; z += 4)
                    foreach (var side in new[] { -1, 1 }) wall.Put($"crowd/{land.Kerb}").At(side * 0.12f, 0, z - length / 2).Turned(side < 0 ? 180 : 0);
                break;
            case Boost(_, var x):
                at.Group("Strip").At(x, 0, 0).Zone(new(3, 3, 3), new(0, 1, 0))
                    .With<UpGrade>()
                    .Put("crowd/speed strip").Sized(1.5f);
                break;
            case Copies(_, var x, var number):
                // SplitGroup has to be on the copier before ToSplit is set up, which fetches it
                // from the same object.
                var copier = at.Group("Copier").At(x, 0, 0)
                    .Zone(new(3.6f, 2, 0.8f), new(0, 1, 0)).With<SplitGroup>();
                copier.Put("toys/copy gate").Turned(180).Object.Transform.LocalScale = new(2, 1.2f, 1.2f);
                copier.With<ToSplit>(split =>
                {
                    split.SplitNum = number;
                    split.SplitGroup = copier.Object.Get<SplitGroup>()!;
                    split.text = Number(copier, 3.25f, 1.1f);
                });
                break;
            case Swallower(_, var x, var hunger):
                var tower = at.Group("Tower").At(x, 0, 0)
                    .Zone(new(3, 3, 2.4f), new(0, 1.5f, 0));
                var walls = tower.Put("toys/tower").Turned(180).Sized(1.4f);
                tower.With<EnemyHome>(home =>
                {
                    home.EnemyNum = hunger;
                    home.text = Number(tower, 4.6f, 1.3f);
                    home.TowerRender = walls.Object;
                });
                break;
            case Rifles(_, var x, var count):
                // Centred on x, with every second one 0.8 further back: four stand at -1.8, -0.6,
                // 0.6 and 1.8 from x.
                for (var i = 0; i < count; i++)
                    Enemy(at.Group("Place").At(x + (i - (count - 1) / 2f) * 1.2f, 0, i % 2 * 0.8f), EnemyType.BuQiangEnemy).bIdleFire = true;
                break;
            case Trap(_, var count):
                // The spikes lie 1 below the way and 6 behind the plate, which is as wide as the
                // way, so nobody can pass beside it.
                var spikes = at.Group("Spikes").At(0, -1, 6)
                    .Zone(new(2 * Half, 1, 2), new(0, 0.5f, 0)).With<dicixianjing>();
                for (var i = 0; i < 5; i++) spikes.Put("crowd/spike strip").At(-4.8f + i * 2.4f, 0, 0).Sized(1.1f);
                Plate(at, 2 * Half, spikes.Object.Get<dicixianjing>()!, 2);
                var group = at.Group("Guards").At(0, 0, 8);
                group.With<ChangeEnemyState>(guards =>
                {
                    guards.TargetState = AttackState.MoveAttack;
                    for (var i = 0; i < count; i++) guards.Enemies.Add(Enemy(group.Group("Place").At(i * 1.2f - count * 0.55f, 0, 2), EnemyType.HongSeEnemy));
                });
                // Counted from the guards' place at 8, so the zone has its middle at -1 and covers
                // -3 to 1. The crowd thus meets it just before the plate, while the guards still
                // stand at 10.
                group.Zone(new(2 * Half, 4, 4), new(0, 1, -9));
                break;
        }
    }

    /// <summary>The red sign that all dangers have.</summary>
    private static void Warn(Place at, float x, float height)
    {
        var nod = new Clip("nod", 0.9f, isLoop: true);
        // The clip finds its target by name, so "Sign" must match the name given below. It writes
        // the whole position of the sign, therefore x and height are set on the parent.
        nod.Add("Sign", "Position", Curve.Constant(0), Curve.Flat((0, 0), (0.45f, 0.3f), (0.9f, 0)), Curve.Constant(0));
        at.Group("Danger").At(x, height, 0).With<DangerSign>().With<ClipPlayer>(player => player.Clip = nod).Put("crowd/exclamation mark").Named("Sign")
            .Sized(1.2f);
    }

    /// <summary>What sets off a trap.</summary>
    /// <param name="time">Until it is set again.</param>
    private static void Plate(Place at, float width, xianjingbase trap, float time)
    {
        // The button turns back what its holder turns, so it lies as the toy was made. The zone
        // belongs to the outer place, and its width keeps running across the way.
        var plate = at.Group("Plate").Turned(0, 90);
        plate.Put("crowd/floor button").Turned(0, -90).Sized(1.6f);
        at.Zone(new(width, 3, 2), new(0, 1, 0))
            .With<xianjingTrigger>(trigger =>
            {
                trigger.xianjing = trap;
                trigger.time = time;
                trigger.Button = plate.Object;
            });
    }

    /// <summary>
    /// Changes only the size and keeps the other settings. The letters aren't set here: callers
    /// give the renderer to a component along with its number.
    /// </summary>
    private static TextRenderer Number(Place at, float height, float size) =>
        at.Group("Number").At(0, height, -0.4f).With<TextRenderer>(text => text.Settings = text.Settings with { Size = 100 * size })
            .With<TextOutline>(edge => (edge.pixelSize, edge.outlineColor) = (8, Look.Ink))
            .Object.Get<TextRenderer>()!;

    /// <summary>
    /// Reads a sign such as "+300y": first what it does, then a whole number, then an optional
    /// unit. People have no unit, and an unknown letter at the end makes the parse throw.
    /// </summary>
    private static CollisionDoor Gate(Place at, string sign)
    {
        // Where each unit begins in DoorType, with adding first and taking next: "+9d" gives 4 and
        // "-800y" gives 11. Multiplying and dividing come after that, so "x2y" gives 12 and "÷2y"
        // 13. With days, "x" would land on 6, which is adding weeks, so only people and years may
        // use it.
        var kind = sign[^1] switch { 'd' => 4, 'w' => 6, 'm' => 8, 'y' => 10, _ => 0 };
        var number = int.Parse(kind == 0 ? sign[1..] : sign[1..^1]);
        // Years can be multiplied as people can; their kinds follow those that add and take.
        var type = (DoorType)(sign[0] switch { '+' => kind, '-' => kind + 1, 'x' => kind + 2, _ => kind + 3 });
        var toy = sign[0] is '-' or '÷' ? "loss gate" : kind == 0 ? "people gate" : "years gate";
        var gate = at.Put($"toys/{toy}").Turned(180).Named("Gate");
        // Set inside the callback and returned below, which relies on With running it at once.
        CollisionDoor? door = null;
        at.Zone(new(2 * Lane - 0.4f, 3, 0.6f), new(0, 1.5f, 0)).With<CollisionDoor>(made =>
        {
            made.Init(type, number);
            made.Root = gate.Object;
            // Numbers of four digits get smaller letters.
            made.Numtext = Sign("Number", 4.02f, number < 1000 ? 1.5f : 1.36f);
            made.text = Sign("Unit", 3.16f, 0.52f);
            door = made;
        });
        return door!;

        TextRenderer Sign(string name, float height, float size)
        {
            // The gate is itself turned by 180, so this second turn makes the text face the crowd
            // again, and 0.24 behind the gate becomes 0.24 before it.
            var text = gate.Group(name).At(0, height, 0.24f).Turned(180);
            text.With<TextRenderer>(letters =>
            {
                letters.Settings = letters.Settings with { Size = 100 * size, OutlineWidth = 7 * size, OutlineColor = Look.Ink };
                letters.Text = sign;
            });
            return text.Object.Get<TextRenderer>()!;
        }
    }

    /// <summary>
    /// The place stands at Length, where the crowd lines up, so Field and ToFort count from here.
    /// </summary>
    private static void AddEnd(Place end, CrowdTrack track)
    {
        var last = track.Last;
        var line = end.Group("Line");
        end.Group("Arrival").At(0, 0, -4).Zone(new(2 * Half, 4, 1), new(0, 1, 0))
            .With<EndTrigger>(trigger => (trigger.endPosition, trigger.jianju) = (line.Object.Transform, 0.74f));
        Chequer(end, -1.6f);
        // Lies exactly where the arrival zone does, so the enemies are set going at the same spot
        // where the crowd begins to line up.
        var guard = end.Group("Guard").At(0, 0, -4);
        guard.Zone(new(2 * Half, 4, 1), new(0, 1, 0)).With<ChangeEnemyState>(group =>
        {
            group.TargetState = track.Patrols ? AttackState.MoveAttack : AttackState.Attack;
            group.bEnd = true;
            for (var i = 0; i < last.Length; i++)
            {
                // Here each row is centred by its own width: of ten enemies, seven stand from -4.2
                // to 4.2 and three behind them from -1.4 to 1.4. Rows are 1.5 apart, so the fifth
                // stands at 16, and a sixth would be past the middle of the fort at 16.5.
                var (row, place) = Math.DivRem(i, 7);
                var width = Math.Min(last.Length - row * 7, 7);
                group.Enemies.Add(Enemy(end.Group("Place").At((place - (width - 1) / 2f) * 1.4f, 0, Field + row * 1.5f), Kinds[last[i]]));
            }

            end.Put($"toys/{track.Land.Fort}").At(0, 0, Field + ToFort).Turned(180).With<Fort>(fort => group.Fort = fort);
        });
        if (!track.Patrols) return;
        end.Group("Arena").At(0, 0, Field - 4).Box(new(2 * Half, 3, 1), new(0, 1, 0))
            .With<EndEnemyMove>(arena =>
            {
                // The posts lie 5 beyond the line, halfway between the crowd and the first
                // enemies.
                arena.MidPos = Post(0);
                arena.LeftPos = Post(-4.5f);
                arena.RightPos = Post(4.5f);
            });

        Transform Post(float x) => end.Group("Post").At(x, 0, Field - 5).Object.Transform;
    }

    /// <summary>
    /// True if any gate counts time, in days as well as years. Only the last character is looked
    /// at, because "x2" begins with a letter and yet counts people.
    /// </summary>
    private static bool HasYears(CrowdTrack track) =>
        track.Pieces.SelectMany(piece =>
            piece switch { Gates(_, var left, var right) => [left, right], SlidingGate(_, var sign) => [sign], _ => Array.Empty<string>() })
            .Any(sign => char.IsLetter(sign[^1]));

    /// <summary>
    /// Makes one canvas for each kind of screen below the hidden templates, and lists it with its
    /// kind in the result.
    /// </summary>
    private static UIData Screens(Place templates, bool hasYears)
    {
        var screens = new UIData { Name = "Screens" };
        var widgets = templates.Widgets;
        Add(UIType.UIStart, screen => screen.Add<UIStart>());
        Add(UIType.UIMain, screen => screen.Add<UIMain>());
        Add(UIType.UIHeadBar, screen =>
        {
            var sign = new SceneObject("Crowd", typeof(Rectangle), typeof(CanvasGroup));
            sign.Transform.SetParent(screen.Transform, keepPose: false);
            var root = (Rectangle)sign.Transform;
            root.Pin(0, 0).Put(360, 640, 260, 150);
            // The pivot is in the middle of the lower edge, so the sign stands on the point where
            // it is put.
            root.Pivot = new(0.5f, 0);
            var people = widgets.Label(root, "1", 92, Color.White, TextAlignment.MiddleCenter);
            people.OutlineWidth = 6;
            people.OutlineColor = Look.Ink;
            // Without years the number moves down by 34, into the room that the hidden pill
            // leaves.
            people.Rectangle.At(0, hasYears ? 0 : 34, 260, 96);
            var pill = widgets.Show(root, "pill/night", "Age");
            pill.Rectangle.At(66, 96, 128, 42);
            widgets.Icon(pill.Transform, "hourglass", 24, Color.White).Rectangle.At(14, 9, 24, 24);
            var years = widgets.Label(pill.Transform, "0", 25, Color.White, TextAlignment.MiddleCenter);
            years.Rectangle.Fill(38, 0, 12, 0);
            // The pill is made even if no gate counts time, so that YearsText always has a label
            // to refer to.
            pill.Object.SetActive(hasYears);
            var bar = screen.Add<UIHeadBar>();
            bar.Root = root;
            bar.PeopleText = people;
            bar.YearsText = years;
            bar.Group = sign.Get<CanvasGroup>()!;
        });
        Add(UIType.UIBlood, screen =>
        {
            var bar = widgets.Bar(screen.Transform, "theirs", new(74, 16));
            ((Rectangle)bar.Transform).Pin(0, 0).Put(0, 0, 74, 16);
            // Starts switched off, so the bar doesn't show merely because its screen does.
            bar.Object.SetActive(false);
            screen.Add<UIBlood>().BloodImage = bar.Object;
        });
        return screens;

        void Add(UIType kind, Action<SceneObject> fill)
        {
            var screen = templates.Group(kind.ToString()).With<Canvas>(canvas => canvas.Order = 20).With<CanvasScaler>().With<CanvasRaycaster>();
            // Filled before it is listed, so the list never holds an empty screen.
            fill(screen.Object);
            screens.uiList.Add(new(kind, screen.Object));
        }
    }
}
