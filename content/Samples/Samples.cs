/*
 * Builds three scenes by calls on the Place that is handed in, and keeps nothing for itself. A
 * scene sets its camera and ground first, then places its toys by chained calls. What happens
 * later is wired by Does, which ties a button or trigger to a method of another object by name.
 */
namespace Content;

/// <summary>Three small scenes to start from: toys that move, things that fall, a panel to press.</summary>
public static class Samples
{
    [Scene]
    public static void Parade(Place scene)
    {
        scene.Camera(y: 5, z: -20, down: 11);
        scene.Ground("dusk");
        scene.Song("victory hall");
        scene.Toy("windmill").At(2.4f, 0, 9).Turned(200).Sized(1.2f);
        scene.Toy("tent").At(-2.8f, 0, 6).Turned(160);

        var crew = new[] { "bomber", "sailor", "captain", "chef", "wizard" };
        // Taking 2 from i centres the five on x = 0, from -2.5 to 2.5. Even ones stand at z = -1,
        // nearer the camera, odd ones at 0.8.
        for (var i = 0; i < crew.Length; i++) scene.Toy(crew[i]).At((i - 2) * 1.25f, 0, i % 2 * 1.8f - 1).Turned(180).Plays("dance");

        var confetti = scene.Burst("confetti").At(0, 1, -1);
        var cheer = scene.Sound("cheer large");
        scene.Button("Cheer!", 210, 1120, 300).Does(confetti, "Play").Does(cheer, "Play");
    }

    [Scene]
    public static void Topple(Place scene)
    {
        scene.Camera(y: 8, z: -23, down: 14);
        scene.Ground("day");
        // The lowest row has crates at x = -2.55, -0.85, 0.85 and 2.55; the top one stands alone
        // at x = 0, 4.5 high.
        for (var row = 0; row < 4; row++)
            for (var i = 0; i < 4 - row; i++) scene.Toy("crate").At((i - (3 - row) / 2f) * 1.7f, row * 1.5f, 0).Body();
        scene.Toy("cannonball").Sized(2).At(0.6f, 14, 0).Ball(mass: 20);

        var stars = scene.Burst("stars").At(0, 7, 0);
        var bell = scene.Sound("gem");
        // The ball starts at 14, so it falls through here before it meets the crates.
        scene.Trigger(12, 1, 12).At(0, 7.5f, 0).Does(stars, "Play").Does(bell, "Play");
    }

    [Scene]
    public static void Market(Place scene)
    {
        scene.Camera(y: 3.4f, z: -13.4f, down: 17);
        scene.Ground("desert");
        scene.Toy("shop").At(-1.6f, 0, 6).Turned(165);
        scene.Toy("chef").At(0.6f, 0, 0).Turned(170).Plays("wave");

        var panel = scene.Panel("Market", 24, 640, 672, 560);
        var coin = scene.Sound("coin");
        var wares = new[] { ("apple", "Apple", 0.9f), ("fish", "Fish", 0.5f), ("cake", "Cake", 0.2f) };
        for (var i = 0; i < wares.Length; i++)
        {
            var (toy, name, left) = wares[i];
            var y = 60 + i * 160;
            panel.Picture($"portraits/{toy}", 24, y, 130, 130);
            panel.Label(name, 170, y + 16, 240, size: 34);
            panel.Bar("good", left, 170, y + 74, 240);
            panel.Button("Buy", 440, y + 26, 200, 80, i == 0 ? Tone.Marigold : Tone.Plum).Does(coin, "Play");
        }
    }
}
