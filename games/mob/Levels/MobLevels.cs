using Kit;
using zezoraridadadude.actor;
using zezoraridadadude.collision;
using zezoraridadadude.data;
using zezoraridadadude.Level;
using zezoraridadadude.Script.GameCore.Level;
using zezoraridadadude.UI;

namespace Content.Games;

/// <summary>The pieces from which the level file builds its tracks, and the places of the last fights.</summary>
public static class MobLevels
{
    private const float Half = 6.5f, Floor = 27.16247f, Mark = 5.4f;

    /// <summary>What a gate fills: its lane.</summary>
    private const float Lane = 5.6f;

    private static readonly Color Red = Color.Rgb(0xFF8A80);

    private static readonly (int Until, float Radius, string Toy, string Fort, string Tower)[] Ages =
    [
        (499, 0.56f, "viking", "log battery", "log tower"), (1399, 0.58f, "knight", "stone battery", "tower"), (3000, 0.6f, "astronaut", "steel battery", "steel tower"),
    ];

    [Scene("divivezeri/mobages/prefab/runnerlevel.prefab")]
    public static void Runner(Place level)
    {
        var templates = level.Group("Templates").Hidden();
        var member = templates.Group("Member");
        member.With<ActorBase>(actor => (actor.render, actor.logic) = (member.Group("render").Object.Transform, member.Group("logic").Object.Transform));
        var (pieces, areas) = (new SceneData { Name = "Pieces" }, new BombLevelData { Name = "Areas" });
        foreach (var kind in Enum.GetValues<SceneType>()) pieces.sceneList.Add(new(kind, Piece(templates.Group(kind.ToString()), kind).Object));
        areas.BombLevels = [.. Areas.Select((area, i) => Area(templates.Group($"Area {i + 1}"), area).Object)];
        level.With<RunLevel>(run =>
        {
            (run.AvatarData, run.SceneData, run.BombLevelData, run.uiData, run.Actor) = (Looks(templates), pieces, areas, Screens(templates), member.Object);
            (run.LightRoot, run.Startpingtai, run.PaoPao, run.UpEffect) = (Light(templates), Start(templates).Object, level.SoundOf("pop 1"), level.SoundOf("evolve"));
        });
        level.Group("Signs").With<GameSigns>(signs => (signs.Goal, signs.Hint) = ("Topple every tower", "Drag to steer, hold to fire"));
        level.Song("pirates");
    }

    /// <param name="Number">How many hits a tower or a wall takes; how many a gate makes of one.</param>
    private sealed record Spot(float X, float Z, int Number, bool Slides = false);

    /// <param name="Block">Where one stands across the whole way, to be pushed off by whoever is stronger.</param>
    private sealed record Plan(Spot[] Towers, Spot[] Gates, Spot[] Walls, float Block = 0);

    private static readonly Plan[] Areas =
    [
        new([new(0, 34, 6)], [new(0, 16, 2)], []),
        new([new(-2.5f, 36, 5), new(2.5f, 36, 5)], [new(0, 14, 3)], []),
        new([new(0, 38, 12)], [new(1.5f, 14, 2), new(-1.5f, 24, 3)], [new(4, 27, 4)]),
        new([new(-3, 36, 7), new(3, 40, 9)], [new(0, 14, 3, Slides: true), new(0, 26, 2)], []),
        new([new(-4, 38, 8), new(0, 42, 10), new(4, 38, 8)], [new(0, 13, 3), new(0, 22, 3, Slides: true)], [new(-4, 28, 6)]),
        new([new(-2.6f, 42, 8), new(2.6f, 42, 8)], [new(0, 13, 3)], [], Block: 31),
    ];

    private static Place Area(Place area, Plan plan)
    {
        Ground(area, 0.02f, 50, Color.Rgb(0xA9D483), Color.Rgb(0x98C973));
        area.With<BombLevel>(fight =>
        {
            fight.BombStartPos = area.Group("Fort").At(0, 0, 6).Object.Transform;
            foreach (var (x, z, hits, _) in plan.Towers)
            {
                var tower = area.Group("Tower").At(x, 0, z).With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(2.2f, 3, 2.2f), new(0, 1.5f, 0), true));
                tower.With<EnemyHome>(home => (home.EnemyNum, home.text) = (hits, Number(tower, 4.6f, 1.5f)));
                fight.EnemyHomes.Add(tower.Object.Transform);
            }
        });
        foreach (var (x, z, factor, slides) in plan.Gates)
        {
            var gate = area.Group("Split").At(x, 0, z).With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(5, 2, 0.8f), new(0, 1, 0), true));
            gate.Put("toys/copy gate").Turned(180).Object.Transform.LocalScale = new(2.5f, 1.2f, 1.2f);
            gate.With<ToSplit>(split => (split.SplitNum, split.text) = (factor, Number(gate, 3, 1.2f)));
            if (!slides) continue;
            var (left, right) = (area.Group("From").At(-3.6f, 0, z), area.Group("To").At(3.6f, 0, z));
            gate.With<MoveSplit>(slide => (slide.LeftPos, slide.RightPos) = (left.Object.Transform, right.Object.Transform));
        }

        foreach (var (x, z, hits, _) in plan.Walls)
        {
            var wall = area.Group("Wall").At(x, 0, z).With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(4, 2, 0.8f), new(0, 1, 0), true));
            for (var i = 0; i < 3; i++) wall.Put("crowd/brick block").At(-1.3f + i * 1.3f, 0, 0).Sized(0.65f);
            wall.With<DestroyActor>(swallow => (swallow.root, swallow.Num, swallow.text) = (wall.Object, hits, Number(wall, 2.2f, 1.2f)));
        }

        if (plan.Block > 0) AddBlock(area, plan.Block);
        area.Group("Line").At(0, 0, 2.4f).With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(2 * Half, 2, 1), new(0, 1, 0), true)).With<CollisionGameOver>();
        for (var i = 0; i < 3; i++) area.Put("crowd/finish line").At(-4.2f + i * 4.2f, 0, 2.4f);
        return area;
    }

    private static void AddBlock(Place area, float z)
    {
        var block = area.Group("Block").At(0, 0, z).With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(2 * Half, 2, 1.2f), new(0, 1, 0), true));
        var toy = block.Put("toys/push block").Turned(180);
        toy.Object.Transform.LocalScale = new(3.55f, 1.3f, 1.3f);
        var (near, far) = (area.Group("Near").At(0, 0, 8), area.Group("Far").At(0, 0, z + 4));
        block.With<MoveActor>(push =>
        {
            (push.Red, push.Blue, push.Text) = (toy.Object.Transform.Find("red")!.Object, toy.Object.Transform.Find("blue")!.Object, Number(block.Group("Face").At(0, 0, -0.4f), 1.25f, 1.4f));
            (push.Forward, push.Behind, push.Speed) = (far.Object.Transform, near.Object.Transform, 1.6f);
        });
    }

    private static Place Piece(Place root, SceneType kind)
    {
        switch (kind)
        {
            case SceneType.LeftGap or SceneType.RightGap or SceneType.NoGap:
                var side = kind == SceneType.LeftGap ? -1 : kind == SceneType.RightGap ? 1 : 0;
                Ground(root, -Floor / 2, Floor / 2, Color.Rgb(0xE2C79A), Color.Rgb(0xD9B884), side);
                foreach (var cloud in new[] { -1, 1 }) root.Put(cloud < 0 ? "crowd/cloud" : "crowd/floating island").At(cloud * 15, -6, cloud * 5).Sized(1.5f);
                foreach (var (name, x) in new[] { ("LeftPos", -Mark), ("MidPos", 0), ("RightPos", Mark) }) root.Group(name).At(x, 0, 0);
                if (side == 0) break;
                root.Group("Gap").At(side * Half / 2, 0, 0).With<BoxCollider>(box => (box.Size, box.IsTrigger) = (new(Half - 0.8f, 2, 7), true)).With<DamageActor>();
                foreach (var turn in new[] { 0, 180 }) root.Put("crowd/brink edge").Turned(turn).At(side * Half / 2, -0.1f, turn == 0 ? -4.2f : 4.2f).Object.Transform.LocalScale = new(1.55f, 1, 1);
                break;
            case SceneType.AddCollisionDoor or SceneType.SubCollisionDoor:
                var gate = root.Put(kind == SceneType.AddCollisionDoor ? "toys/good gate" : "toys/bad gate").Turned(180);
                gate.Object.Transform.LocalScale = new(2.6f, 1.5f, 1.5f);
                Trigger(root, 0.6f).With<CollisionDoor>(door => (door.Root, door.text) = (root.Object, Number(root, 4.05f, 0.95f)));
                break;
            case SceneType.SpawnEnemy:
                root.With<BoxCollider>(box => (box.Size, box.Offset) = (new(2 * Half, 3, 9), new(0, 1, -5))).With<CrowdPoint>();
                root.Put("crowd/tent camp").At(0, 0, 3).Turned(180).Sized(0.8f);
                break;
            case SceneType.ChangeGameMode or SceneType.Skeleton:
                var isEnd = kind == SceneType.Skeleton;
                root.Put(isEnd ? "toys/bomb gate" : "toys/fort gate").Turned(180).Object.Transform.LocalScale = new(2.6f, 1.6f, 1.6f);
                Trigger(root, 1).With<ChangeGameMode>(last => (last.Root, last.bGameOver) = (root.Object, isEnd));
                break;
            case SceneType.ChuiZi:
                // It hangs beside the track and sweeps over it in each turn.
                var hammer = root.With<CustomRotate>(turn => turn.Speed = 75);
                hammer.Put("crowd/steel tower").At(0, -5, 0).Sized(1.6f);
                hammer.Group("Arm").Put("crowd/beam").At(-5.5f, 1, 0).Turned(90).Object.Transform.LocalScale = new(1, 1, 5.4f);
                Blade(hammer.Group("Head").At(-11.5f, -2, 0), "wrecking ball", new(2.4f, 4, 2.4f), 1.3f);
                break;
            case SceneType.GuDingChiLun:
                Blade(root, "circular saw", new(2.4f, 2, 0.6f), 1.6f);
                break;
            case SceneType.ShuiPingYiDongChiLun:
                var slider = root.Group("Saw");
                Blade(slider, "circular saw", new(2.1f, 2, 0.6f), 1.4f);
                var (from, to) = (root.Group("From").At(-4.6f, 0, 0), root.Group("To").At(4.6f, 0, 0));
                slider.With<MoveSplit>(slide => (slide.LeftPos, slide.RightPos, slide.Speed) = (from.Object.Transform, to.Object.Transform, 0.45f));
                break;
            default:
                var rotor = root.Group("Rotor").With<CustomRotate>(turn => turn.Speed = kind == SceneType.ShuangTouZhuanZi ? 120 : 80);
                Blade(rotor, "spinning bar", new(5.6f, 1, 0.6f), 1.5f);
                break;
        }

        return root;
    }

    private static void Blade(Place at, string toy, Vector3 size, float scale) =>
        at.With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (size, new(0, size.Y / 2, 0), true)).With<DamageActor>().Put($"crowd/{toy}").Sized(scale);

    private static Place Trigger(Place root, float depth) =>
        root.Group("Trigger").With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(Lane, 3, depth), new(0, 1.5f, 0), true));

    private static TextRenderer Number(Place root, float height, float size)
    {
        var sign = root.Group("Number").At(0, height, -0.4f).With<TextRenderer>(text => text.Settings = text.Settings with { Size = 100 * size, OutlineWidth = 8, OutlineColor = Look.Ink });
        return sign.Object.Get<TextRenderer>()!;
    }

    private static void Ground(Place root, float near, float far, Color light, Color dark, int gap = 0)
    {
        var paving = new Paving();
        for (var i = 0; i < 6; i++)
            for (var side = -1; side <= 1; side += 2)
            {
                var (from, to) = (near + (far - near) * i / 6, near + (far - near) * (i + 1) / 6);
                if (side == gap && MathF.Abs(from + to) < 6) continue;
                paving.Area(side < 0 ? -Half : 0, from, side < 0 ? 0 : Half, to, 0, (i + (side + 1) / 2) % 2 == 0 ? light : dark);
            }

        paving.On(root.Group("Ground"));
        for (var z = near + 2; z < far; z += 4)
            foreach (var side in new[] { -1, 1 }) root.Put("crowd/track edge").At(side * Half, -0.1f, MathF.Min(z, far - 2)).Turned(side < 0 ? 180 : 0);
    }

    private static Place Start(Place templates)
    {
        var start = templates.Group("Start");
        new Paving().Area(-Half, -22, Half, 0.01f, 1, Color.Rgb(0xE2D6C0)).Area(-Half, -1, Half, -0.4f, 1.01f, Color.White).On(start);
        foreach (var side in new[] { -1, 1 }) start.Put("crowd/flag").At(side * (Half - 0.6f), 1, -0.7f);
        return start;
    }

    private static AvatarData Looks(Place templates)
    {
        var life = new AnimatorController { Name = "Figure" };
        life.States.AddRange([new("Idle", Hops.Breathe()), new("Run", Hops.Run(4, shoots: false))]);
        var firing = new AnimatorController { Name = "Fort" };
        firing.States.AddRange([new("Rest", null), new("Fire", Hops.Throw("fire", 0.45f, 0.05f, isLoop: false))]);
        var looks = new AvatarData { Name = "Ages" };
        foreach (var (number, (until, radius, toy, fort, tower)) in Ages.Index())
        {
            var look = templates.Group(toy).With<Animator>(animator => animator.Controller = life).With<BlobShadow>(spot => spot.Radius = 0.42f);
            var body = look.Group("Size").Sized(0.85f).Group("Body");
            body.Put($"crowd/{toy}").Named("Player");
            var enemy = body.Put($"crowd/{toy}").Named("Enemy").Hidden();
            foreach (var part in enemy.Object.GetAllBelow<MeshRenderer>(true)) part.Values.Set("_Color", Red);
            var battery = templates.Group(fort).With<Animator>(animator => animator.Controller = firing);
            battery.Put($"toys/{fort}").Named("Body");
            looks.Avatars.Add(new(number + 1, until, radius, look.Object, battery.Object, templates.Group(tower).Put($"toys/{tower}").Turned(180).Sized(1.2f).Object));
        }

        return looks;
    }

    private static SceneObject Light(Place templates)
    {
        var day = templates.Art<SceneObject>("grounds/day").Get<SceneLight>()!.Surroundings;
        return templates.Group("Light").With<SceneLight>(light => light.Surroundings = new()
        {
            SkyTop = day.SkyTop, SkyLow = day.SkyLow, Shade = day.Shade, Bounce = day.Bounce, Sun = day.Sun, ShadowDistance = 55,
            Fog = FogKind.Linear, FogColor = day.SkyLow, FogStart = 50, FogEnd = 130,
        }).Object;
    }

    private static UIData Screens(Place templates)
    {
        var screens = new UIData { Name = "Screens" };
        var widgets = templates.Widgets;
        Add(UIType.UIStart, screen => screen.Add<UIStart>());
        Add(UIType.UIMain, screen => screen.Add<UIMain>());
        Add(UIType.UIHeadBar, screen => widgets.AgeBar<UIHeadBar>(screen));
        return screens;

        void Add(UIType kind, Action<SceneObject> fill)
        {
            var screen = templates.Group(kind.ToString()).With<Canvas>(canvas => canvas.Order = 20).With<CanvasScaler>().With<CanvasRaycaster>();
            fill(screen.Object);
            screens.uiList.Add(new(kind, screen.Object));
        }
    }
}
