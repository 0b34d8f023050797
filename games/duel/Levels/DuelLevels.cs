using DiviveZeri.JaroPlatformDuel;
using DiviveZeri.JaroPlatformDuel.QuibG;
using Kit;

namespace Content.Games;

public static class DuelLevels
{
    private static readonly (string Toy, float X, float Y, float Z, float Size)[] Scenery =
    [
        ("sand block", -7.2f, -3.6f, 29, 4), ("palm", -7.2f, 0.35f, 29, 1.8f), ("lighthouse", 8, -0.3f, 34, 1.7f), ("rock", 6, -0.3f, 26, 1.8f),
        ("cloud", -5, 10, 40, 1.6f), ("cloud", 6, 12, 44, 2), ("buoy", -3.1f, -0.2f, 11, 0.8f),
    ];

    [Scene("divivezeri/jaroplatformduel/entry.prefab")]
    public static void Entry(Place game)
    {
        game.Root<QuibGame>();
        game.Group("Flow").With<ProgressMgr>();
        game.Song("battle");
        var camera = game.Camera(6.1f, -11.5f, 12).With<Camera>(eye => eye.FieldOfView = 46).Object.Get<Camera>();
        game.Group("Cameras").With<CameraMgr>(cameras => cameras.mainCam = camera);
        game.Room("Touch", 0, 0, 720, 1280).With<TouchArea>(area => area.Rectangle.Fill()).With<PlatformDuelInputMgr>().Object.Transform.SetAsFirst();
        AddSea(game);
        var levels = game.Group("Levels");
        levels.With<QuibLevelMgr>(manager =>
        {
            for (var i = 0; i < DuelPlan.All.Length; i++) manager.levelParts[i + 1] = Level(levels, i + 1, DuelPlan.All[i]);
        });
    }

    private static void AddSea(Place game)
    {
        var land = game.Put("grounds/day");
        if (land.Object.Transform.Find("scenery") is { } around) around.Object.DestroyNow();
        land.At(0, -0.5f, 0);
        game.Shape(Sea.Surface()).With<MeshRenderer>(shown => shown.CastsShadow = false);
        foreach (var (toy, x, y, z, size) in Scenery) game.Put($"toys/{toy}").At(x, y, z).Turned(180).Sized(size);
        var shark = game.Put("toys/shark").At(0.9f, -0.68f, 1.5f).Turned(70).With<PlatformDuelPatrol>(fish => fish.areaCenter = new(0, 0, 2.4f));
        game.Group("Water").At(0, -1.1f, 10).With<BoxCollider>(box => (box.Size, box.IsTrigger) = (new(900, 2, 900), true))
            .With<PlatformDuelWater>(water => water.shark = shark.Object.Get<PlatformDuelPatrol>());
    }

    private static JaroPlatformDuelQuibLevel Level(Place levels, int number, DuelPlan plan)
    {
        JaroPlatformDuelQuibLevel? next = null;
        for (var bout = plan.Bouts.Length; bout > 0; bout--)
        {
            var place = levels.Group($"Template {number}.{bout}").Hidden();
            var site = new DuelSite(place);
            site.Hero("rifleman", -0.8f, 1.35f, -3, plan.Weapon);
            plan.Bouts[bout - 1](site);
            var bullet = place.Group("Bullet").Hidden().With<PlatformDuelBullet>();
            bullet.Put("toys/cannonball").Sized(0.32f);
            place.Group("Bullets").With<PlatformDuelBulletPool>(pool => pool.bullet = bullet.Object.Get<PlatformDuelBullet>());
            var part = plan.Bouts.Length > 1 ? $" {bout}/{plan.Bouts.Length}" : "";
            place.With<GameSigns>(signs =>
                (signs.Goal, signs.Level, signs.Hint) = (bout == 1 ? "Knock them off" : "Knock these off too", $"{number} · {plan.Name}{part}", bout == 1 ? plan.Hint : ""));
            var after = next;
            next = place.With<JaroPlatformDuelQuibLevel>(level =>
                    (level.levelIndex, level.next, level.aiShootTime, level.bulletPool) = (number, after, plan.Pace, place.Object.GetBelow<PlatformDuelBulletPool>(true)))
                .Object.Get<JaroPlatformDuelQuibLevel>();
        }

        return next!;
    }
}
