using DiviveZeri.JaroHostageRig;
using DiviveZeri.JaroHostageRig.QuibG;
using Kit;

namespace Content.Games;

public static class RigLevels
{
    [Scene("divivezeri/jarohostagerig/entry.prefab")]
    public static void Entry(Place game)
    {
        game.Root<QuibGame>();
        game.Group("Flow").With<ProgressMgr>();
        game.Song("puzzle");
        game.Light("day");
        var camera = game.FlatCamera().Object.Get<Camera>();
        game.Group("Cameras").With<CameraMgr>(cameras => cameras.mainCam = camera);
        game.Room("Touch", 0, 0, 720, 1280).With<TouchArea>(area => area.Rectangle.Fill()).With<UIInputMgr>();
        var levels = game.Group("Levels");
        levels.With<QuibLevelMgr>(manager =>
        {
            for (var i = 0; i < RigPlans.All.Length; i++)
            {
                var (place, plan, number) = (levels.Group($"Template {i + 1}").Hidden(), RigPlans.All[i], i + 1);
                place.Backdrop(plan.Mood);
                var site = new RigSite(place, plan.Mood);
                plan.Build(site);
                place.With<GearTrain>().With<SampleQuibLevel>(level => (level.levelIndex, level.solution) = (number, [.. plan.Way.Split('|')]));
                place.With<GameSigns>(signs => (signs.Goal, signs.Level, signs.Hint, signs.Hand) = ("Lift the cage", $"{number} · {plan.Name}", plan.Hint, site.Guide));
                manager.levelParts[number] = place.Object.Get<SampleQuibLevel>()!;
            }
        });
    }
}
