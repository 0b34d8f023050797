using System.Globalization;
using Zuz.Base;

namespace CaptureImage;

/// <summary>Saves pictures of the screen where the player finds them.</summary>
[NotForContent]
public class CaptureScreenshotMgr : Component
{
    private static CaptureScreenshotMgr? mInstance;

    public static CaptureScreenshotMgr Instance
    {
        get
        {
            if (mInstance == null) mInstance = MainThread.Instance.World.Create<CaptureScreenshotMgr>("CaptureScreenshotObj");
            return mInstance!;
        }
    }

    /// <summary>Takes one when this frame has been drawn.</summary>
    public void CaptureScreenshot() => StartRoutine(ScreenShoot());

    public string ScreenshotPath() =>
        Directory.CreateDirectory(Path.Combine(World.Device.Folders.Persistent, "Screenshots")).FullName + "/";

    /// <summary>A copy that can be changed.</summary>
    public Texture DeCompress(Texture source) => (Texture)source.Copy();

    /// <summary>Tells the system's gallery of new pictures; desktops look for themselves.</summary>
    public void ScanFile(string[] path) => Log.Info($"Saved {string.Join(", ", path)}");

    private System.Collections.IEnumerator ScreenShoot()
    {
        yield return Wait.EndOfFrame;
        var picture = World.Device.Photograph(1);
        yield return null;
        var path = ScreenshotPath() + DateTime.Now.ToString("yyyyMMddHHmmss", CultureInfo.InvariantCulture) + ".png";
        File.Replace(path, PictureFile.Write(picture, isOpaque: true));
        ScanFile([path]);
    }
}
