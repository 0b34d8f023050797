/*
 * Checks the reading of the memory report, the binding of fields to scene objects by name, and a
 * screenshot written as a picture file. The last two need a stage; the screenshot also needs
 * MainThread initialised and some frames to pass before its file is read.
 */
using Zuz.Base;

namespace Tests.Common;

[Collection("client")]
public sealed class DeviceTests
{
    [Fact]
    public void TheMemoryReportIsReadByWholeNames()
    {
        // 999999 kB / 1024 is cut to 976. "Active(anon)" must not overwrite the 10 of "Active",
        // and a value that is no number reads as 0.
        meminfo.Read(["MemAvailable:  999999 kB", "Active:  10 kB", "Active(anon):  20 kB", "SwapFree: x"]);
        Assert.Equal((976, 10, 0), (meminfo.getAvailableMem(), meminfo.minf.active, meminfo.minf.swapfree));
    }

    [Fact]
    public void FieldsFindTheirPlacesBelowAnObject()
    {
        using var stage = new Stage();
        var root = stage.World.Create("Root");
        var label = stage.World.Create<Text>("title", stage.World.Create("panel", stage.World.Create("Window", root.Transform).Transform).Transform);
        var screen = new Screen();
        // The field name gives the way, panel and then title, and the search finds it although
        // Window lies between. Named takes its path from the attribute, and a field without a
        // match stays null.
        EmbbedUI.MakeEmbbedUI(screen, root);
        Assert.Same(label, screen.panel_title_txt);
        Assert.Same(label.Object.Parent, screen.Named);
        Assert.Null(screen.nowhere_txt);
    }

    [Fact]
    public void APictureOfTheScreenIsSavedAsOne()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        using (var stage = new Stage(new World(new Device(new Folders(folder, folder)))))
        {
            using (stage.World.Use())
            {
                MainThread.Initialise();
                CaptureImage.CaptureScreenshotMgr.Instance.CaptureScreenshot();
            }

            stage.Frames(3);
            // Single also fails on a second picture, so one call must write exactly one file.
            var picture = PictureFile.Read(File.ReadAllBytes(Directory.GetFiles(CaptureImage.CaptureScreenshotMgr.Instance.ScreenshotPath(), "*.png")
                .Single()));
            Assert.Equal((720, 1280), (picture!.Width, picture.Height));
        }

        Directory.Delete(folder, true);
    }

    /// <summary>
    /// The field names are part of the test: renaming one changes which object is looked for.
    /// </summary>
    private sealed class Screen
    {
        [EmbbedUI] public Text? panel_title_txt = null;
        [EmbbedUI("Window/panel")] public SceneObject? Named = null;
        [EmbbedUI] public Text? nowhere_txt = null;
    }
}
