namespace Content;

/// <summary>What the camp tells its people. The update service has a newer one than the program came with.</summary>
public static class Notices
{
    [Scene]
    public static void Notice(Place scene) => Write(scene, "dawn", "captain", "The fair is being built", "Come back soon!");

    [Scene("published/scenes/notice")]
    public static void NewNotice(Place scene) => Write(scene, "day", "chef", "The fair is open!", "This notice came while you played.");

    private static void Write(Place scene, string mood, string toy, string title, string text)
    {
        scene.Camera(y: 4, z: -14, down: 11);
        scene.Ground(mood);
        scene.Toy("tent").At(-2.6f, 0, 5).Turned(160);
        scene.Toy("windmill").At(2.8f, 0, 8).Turned(200);
        scene.Toy(toy).Turned(180).Plays("wave");
        scene.Panel(title, 60, 900, 600, 200).Label(text, 40, 80, 520, 60, 25);
    }
}
