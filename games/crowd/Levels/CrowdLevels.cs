using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.GameCore.Actor;
using BriskCrowdAges.Script.GameCore.Collision.Crowd;
using BriskCrowdAges.Script.GameCore.Collision.Crowd.CustomScene;
using BriskCrowdAges.Script.GameCore.Collision.Runner;
using BriskCrowdAges.Script.GameCore.Collision.Runner.xianjing;
using BriskCrowdAges.Script.GameCore.Level;
using BriskCrowdAges.Script.UI;
using Kit;

namespace Content.Games;

/// <summary>Tracks in the sky, along z.</summary>
public static class CrowdLevels
{
    private const float Half = 6, GateScale = 2.4f, Lane = 2.75f;

    /// <summary>From the place where the crowd lines up to the enemies there.</summary>
    private const float Field = 17;

    private static readonly Dictionary<char, EnemyType> Kinds = new()
    {
        ['r'] = EnemyType.HongSeEnemy, ['a'] = EnemyType.JinJiaEnemy, ['n'] = EnemyType.RenZheEnemy, ['b'] = EnemyType.BuQiangEnemy, ['x'] = EnemyType.BossEnemy,
    };

    [Scene("divivezeri/briskcrowdages/data/so/leveldata.asset")]
    public static void All(Place place)
    {
        var shared = place.Group("Shared");
        var (avatars, motions) = (CrowdFigures.MakeAvatars(shared), CrowdFigures.MakeMotions());
        place.With<LevelData>(data => data.Levels = [.. CrowdTracks.All.Select((track, i) => Build(place.Group($"Level {i + 1}"), track, avatars, motions))]);
    }

    private static SceneObject Build(Place level, CrowdTrack track, AvatarData avatars, AnimationData motions)
    {
        var templates = level.Group("Templates").Hidden();
        var actor = Figure(templates.Group("Member"));
        level.With<RunLevel>(run =>
        {
            (run.AvatarData, run.AnimationData, run.uiData, run.Actor) = (avatars, motions, Screens(templates), actor.Object);
            (run.LightRoot, run.Startpingtai, run.UpLevelAudio) = (Light(templates), StartPlatform(templates), level.SoundOf("evolve"));
        });
        level.Group("Signs").With<GameSigns>(signs => (signs.Goal, signs.Hint) = ("Win the last fight", track.Hint));
        level.Song("runner");
        Floor(level, track.Length + Field + 8);
        foreach (var piece in track.Pieces) Add(level.Group($"{piece.GetType().Name} {piece.At}").At(0, 0, piece.At), piece);
        AddEnd(level.Group("End").At(0, 0, track.Length), track.Last);
        AddSky(level, track.Length + Field);
        return level.Object;
    }

    private static Place Figure(Place root) => root.With<ActorBase>(actor =>
    {
        (actor.render, actor.logic) = (root.Group("render").Object.Transform, root.Group("logic").Object.Transform);
        actor.Radius = 0.42f;
    });

    private static ActorBase Enemy(Place at, EnemyType kind)
    {
        var enemy = Figure(at.Group("Enemy")).Turned(180);
        return enemy.With<ActorBase>(actor => (actor.ActorType, actor.EnemyType, actor.CanFire) = (ActorType.EnemyActor, kind, true)).Object.Get<ActorBase>()!;
    }

    private static void Add(Place at, TrackPiece piece)
    {
        switch (piece)
        {
            case Gates(_, var left, var right):
                var (a, b) = (Gate(at.Group("Left").At(-Lane, 0, 0), left), Gate(at.Group("Right").At(Lane, 0, 0), right));
                (a.FriendDoor, b.FriendDoor) = (b, a);
                break;
            case SlidingGate(_, var sign):
                var slider = at.Group("Slider");
                Gate(slider, sign);
                slider.With<MoveDoor>(door => (door.LeftPos, door.RightPos) = (at.Group("From").At(-Lane, 0, 0).Object.Transform, at.Group("To").At(Lane, 0, 0).Object.Transform));
                break;
            case Foes(_, var count):
                at.With<BoxCollider>(box => (box.Size, box.Offset) = (new(2 * Half, 4, 12), new(0, 1, -3))).With<CrowdPoint>(point =>
                {
                    for (var i = 0; i < count; i++) point.Enemies.Add(Enemy(at.Group("Place").At(i % 7 * 1.3f - Math.Min(count - 1, 6) * 0.65f, 0, 4 + i / 7 * 1.3f), EnemyType.HongSeEnemy));
                });
                break;
            case Saw(_, var x):
                at.Group("Saw").At(x, 0, 0).With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(1.9f, 2, 0.5f), new(0, 0.8f, 0), true)).With<DamageActor>()
                    .Put("crowd/circular saw").Sized(1.3f);
                break;
            case Spinner(_, var x, var speed):
                var turning = at.Group("Spinner").At(x, 0, 0).With<CustomRotate>(turn => turn.Speed = new(0, speed, 0));
                turning.With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(4.6f, 1, 0.5f), new(0, 0.8f, 0), true)).With<DamageActor>();
                turning.Put("crowd/spinning bar").Sized(1.2f);
                break;
            case Drum(_, var x, var bullets):
                at.Group("Drum").At(x, 0, 0).With<youtong>(drum =>
                {
                    (drum.num, drum.Radius, drum.baoZha, drum.baoZhaAudio) = (bullets, 0.6f, at.Art<SceneObject>("effects/explosion"), at.SoundOf("explosion 1"));
                }).Put("crowd/oil drum").Sized(0.9f);
                for (var i = 0; i < 5; i++) Enemy(at.Group("Place").At(x - 1.6f + i * 0.8f, 0, 1.4f), EnemyType.HongSeEnemy);
                break;
            case Lost(_, var x, var count):
                for (var i = 0; i < count; i++)
                    at.Group("Lost").At(x + i % 2 * 0.9f - 0.4f, 0, i * 1.1f).Turned(180).With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(0.9f, 1.6f, 0.9f), new(0, 0.8f, 0), true))
                        .With<qiujiuxiaoren>().Put("crowd/hostage").Sized(0.62f);
                break;
            case Trap(_, var count):
                var spikes = at.Group("Spikes").At(0, -1, 6).With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(2 * Half, 1, 2), new(0, 0.5f, 0), true)).With<dicixianjing>();
                for (var i = 0; i < 5; i++) spikes.Put("crowd/spike strip").At(-4.8f + i * 2.4f, 0, 0).Sized(1.1f);
                var plate = at.Group("Plate").Turned(0, 90);
                plate.Put("crowd/floor button").Turned(0, -90).Sized(1.6f);
                at.With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(2 * Half, 3, 2), new(0, 1, 0), true)).With<xianjingTrigger>(trap =>
                    (trap.xianjing, trap.time, trap.Button) = (spikes.Object.Get<dicixianjing>()!, 2, plate.Object));
                var group = at.Group("Guards").At(0, 0, 8);
                group.With<ChangeEnemyState>(guards =>
                {
                    guards.TargetState = AttackState.MoveAttack;
                    for (var i = 0; i < count; i++) guards.Enemies.Add(Enemy(group.Group("Place").At(i * 1.2f - count * 0.55f, 0, 2), EnemyType.HongSeEnemy));
                });
                group.With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(2 * Half, 4, 4), new(0, 1, -9), true));
                break;
        }
    }

    private static CollisionDoor Gate(Place at, string sign)
    {
        var kind = sign[^1] switch { 'd' => 4, 'w' => 6, 'm' => 8, 'y' => 10, _ => 0 };
        var number = int.Parse(kind == 0 ? sign[1..] : sign[1..^1]);
        // Years can be multiplied as people can; their kinds follow those that add and take.
        var type = (DoorType)(sign[0] switch { '+' => kind, '-' => kind + 1, 'x' => kind + 2, _ => kind + 3 });
        var isGood = sign[0] is '+' or 'x';
        var gate = at.Put(isGood ? "toys/good gate" : "toys/bad gate").Turned(180).Named("Gate");
        gate.Object.Transform.LocalScale = new(GateScale, 1.5f, 1.5f);
        CollisionDoor? door = null;
        at.With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(2 * Lane - 0.4f, 3, 0.6f), new(0, 1.5f, 0), true)).With<CollisionDoor>(made =>
        {
            made.Init(type, number);
            (made.Root, made.Numtext, made.text) = (gate.Object, Sign("Number", -0.8f, 1), Sign("Unit", 1.25f, 0.52f));
            door = made;
        });
        return door!;

        TextRenderer Sign(string name, float x, float size)
        {
            // Beside the gate's own place for texts, which is as stretched as the gate.
            var text = at.Group(name).At(x, 4.05f, -0.3f);
            text.Object.Transform.SetParent(gate.Object.Transform);
            text.With<TextRenderer>(letters =>
            {
                letters.Settings = letters.Settings with { Size = 100 * size, OutlineWidth = 8, OutlineColor = Look.Ink };
                letters.Text = sign;
            });
            return text.Object.Get<TextRenderer>()!;
        }
    }

    private static void AddEnd(Place end, string last)
    {
        var line = end.Group("Line");
        end.Group("Arrival").At(0, 0, -4).With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(2 * Half, 4, 1), new(0, 1, 0), true))
            .With<EndTrigger>(trigger => (trigger.endPosition, trigger.jianju) = (line.Object.Transform, 0.8f));
        for (var i = 0; i < 3; i++) end.Put("crowd/finish line").At(-4 + i * 4, 0, -1.6f);
        var guard = end.Group("Guard").At(0, 0, -4);
        guard.With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(2 * Half, 4, 1), new(0, 1, 0), true)).With<ChangeEnemyState>(group =>
        {
            (group.TargetState, group.bEnd) = (AttackState.Attack, true);
            for (var i = 0; i < last.Length; i++)
            {
                var (row, place) = Math.DivRem(i, 7);
                var width = Math.Min(last.Length - row * 7, 7);
                group.Enemies.Add(Enemy(end.Group("Place").At((place - (width - 1) / 2f) * 1.5f, 0, Field + row * 1.6f), Kinds[last[i]]));
            }
        });
        end.Put("crowd/fort").At(0, 0, Field + 7).Turned(180).Sized(1.4f);
    }

    private static void Floor(Place level, float length)
    {
        Color cream = Color.Rgb(0xFBE7C8), sand = Color.Rgb(0xF4DAB4);
        var floor = new Paving();
        for (var z = -4f; z < length; z += 4)
            for (var i = 0; i < 3; i++)
                floor.Area(-Half + i * 4, z, -Half + i * 4 + 4, z + 4, 0, ((int)(z / 4) + i) % 2 == 0 ? cream : sand);
        floor.On(level.Group("Floor"));
        for (var z = -2f; z < length; z += 4)
        {
            level.Put("crowd/track edge").At(Half, -0.1f, z);
            level.Put("crowd/track edge").At(-Half, -0.1f, z).Turned(180);
        }

    }

    private static SceneObject StartPlatform(Place templates)
    {
        var platform = templates.Group("Start");
        // It is put one unit below the track.
        new Paving().Area(-Half, -9, Half, 7.8f, 1, Color.Rgb(0xFFF1DA)).Area(-Half, 6.6f, Half, 7.2f, 1.01f, Color.White).On(platform);
        platform.Put("crowd/flag").At(-Half + 0.6f, 1, 6.8f);
        platform.Put("crowd/flag").At(Half - 0.6f, 1, 6.8f);
        return platform.Object;
    }

    private static SceneObject Light(Place templates)
    {
        var day = templates.Art<SceneObject>("grounds/day").Get<SceneLight>()!.Surroundings;
        return templates.Group("Light").With<SceneLight>(light => light.Surroundings = new()
        {
            Shade = day.Shade, Bounce = day.Bounce, Sun = day.Sun, ShadowDistance = 50, FogStart = 45, FogEnd = 120,
        }).Object;
    }

    private static void AddSky(Place level, float length)
    {
        string[] things = ["floating island", "cloud", "air balloon", "small cloud"];
        for (var i = 0; i * 22 < length; i++)
        {
            var thing = level.Group("Template").Hidden().Put($"crowd/{things[i % things.Length]}").Sized(1.6f);
            level.Group("Sky").At(0, -7, i * 22 + 10).With<Spawnfz>(sky => (sky.fz, sky.percent) = (thing.Object, 0.85f));
        }
    }

    private static UIData Screens(Place templates)
    {
        var screens = new UIData { Name = "Screens" };
        var widgets = templates.Widgets;
        Add(UIType.UIStart, screen => screen.Add<UIStart>());
        Add(UIType.UIMain, screen => screen.Add<UIMain>());
        Add(UIType.UIHeadBar, screen => widgets.AgeBar<UIHeadBar>(screen));
        Add(UIType.UIBlood, screen =>
        {
            var bar = widgets.Bar(screen.Transform, "theirs", new(74, 16));
            ((Rectangle)bar.Transform).Pin(0, 0).Put(0, 0, 74, 16);
            bar.Object.SetActive(false);
            screen.Add<UIBlood>().BloodImage = bar.Object;
        });
        return screens;

        void Add(UIType kind, Action<SceneObject> fill)
        {
            var screen = templates.Group(kind.ToString()).With<Canvas>(canvas => canvas.Order = 20).With<CanvasScaler>().With<CanvasRaycaster>();
            fill(screen.Object);
            screens.uiList.Add(new(kind, screen.Object));
        }
    }
}
