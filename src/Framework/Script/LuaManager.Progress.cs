/*
 * Moves the bar by the clock, not by how much has been loaded. Begin sets the start time, calls
 * PrepareProgress once and then ShowLoading whenever it checks whether scripts have come;
 * ShowLoading works out the share and ShowProgress draws it. The pieces of the bar are looked up
 * by path, and where one is missing its drawing is left out while loading goes on.
 */
namespace Zuz.Script;

/// <summary>Shows on the start-up screen that scripts are being loaded: up to a fifth of the bar, which then belongs to them.</summary>
public partial class LuaManager
{
    private const string Bar = "StartupCanvas/Tips/content/progressBg";
    private const float LoadingShare = 0.2f;
    private const float BackgroundWidth = 0.9777778f, FillWidth = 0.9513889f;
    private static readonly Vector2 FullBar = new(458, 19);

    private Rectangle? progressTrans;
    private Text? progressTxt;
    private float decryptorStartTime;
    private float decryptorDuration = 4;
    private float decryptorPercent = -1;

    /// <summary>-1 before scripts are loaded, then 0 to 0.2.</summary>
    public float GetDecryptorPercent() => decryptorPercent;

    private void PrepareProgress()
    {
        if (progressTrans == null) progressTrans = FindRectangle(Bar + "/progressFill");
        var background = FindRectangle(Bar);
        var canvas = FindRectangle("StartupCanvas");
        if (progressTrans == null || background == null || canvas == null) return;
        background!.SetLength(0, canvas!.Width * BackgroundWidth);
        progressTrans!.SetLength(0, canvas.Width * FillWidth);
        background.Object.SetActive(true);
    }

    private void ShowLoading()
    {
        // Two of the four seconds give 0.5 * 0.2 = 0.1, shown as 10%. After four it stays at 0.2,
        // however long the loading takes.
        var share = Math.Clamp(((float)Clock.RealTime - decryptorStartTime) / decryptorDuration, 0, 1) * LoadingShare;
        if (share == decryptorPercent) return;
        decryptorPercent = share;
        ShowProgress(share);
    }

    private void ShowProgress(float share)
    {
        if (progressTxt == null && World.Find("StartupCanvas/Tips/content/percent") is { } label) progressTxt = label.Get<Text>();
        // Without the label the fill is not moved either; the next change of share looks for it
        // again.
        if (progressTxt == null) return;
        share = Math.Clamp(share, 0, 1);
        if (progressTrans != null)
        {
            progressTrans!.SetLength(0, share * FullBar.X);
            progressTrans.SetLength(1, FullBar.Y);
        }

        progressTxt!.Content = $"{(int)(share * 100)}%";
    }

    private Rectangle? FindRectangle(string path) => World.Find(path) is { } place ? place.Get<Rectangle>() : null;
}
