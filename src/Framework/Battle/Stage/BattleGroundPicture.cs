namespace Zuz.Battle;

/// <summary>
/// Shows one picture of the ground below a stage. Nothing moves there, and drawing it anew each time would be a third of all that a battle
/// asks for.
/// </summary>
[NotPatchable]
public class BattleGroundPicture : BattleComponent
{
    /// <summary>It is taken larger than it is shown, so that edges are smooth.</summary>
    private const int Fineness = 2;

    private static readonly Material Plain = new("sprite") { Name = "Ground", WritesDepth = false, TestsDepth = false, IsTwoSided = true };

    /// <summary>They look at the ground in turn, and are off.</summary>
    public List<Camera> eyes = [];

    public SpriteRenderer? shown;

    /// <summary>How much more than the screen they see, because the stage may shake.</summary>
    public float margin = 1;

    private RenderTexture? picture;

    /// <summary>All have come, and the curtain is still closed.</summary>
    public override void NotifyBattleBegin()
    {
        if (picture != null || shown == null || hub == null || hub.battleCamera == null) return;
        // Dot by dot as the screen has them: then each is one look into the picture.
        var (size, half) = (World.Device.ScreenSize * (margin * World.Device.PixelScale), hub.battleCamera.HalfHeight * margin);
        picture = new((int)size.X, (int)size.Y) { Name = "Ground", IsSmooth = false };
        var large = new RenderTexture(picture.Width * Fineness, picture.Height * Fineness) { Name = "Large ground" };
        foreach (var eye in eyes)
        {
            eye.Target = large;
            if (eye.IsFlat) eye.HalfHeight = half;
            eye.TakePicture();
        }

        World.Drawing.Copy(large, picture, Plain);
        shown.Sprite = new(picture, pixelsPerUnit: picture.Height / (2 * half)) { Name = "Ground" };
    }

    /// <summary>The next battle has another ground.</summary>
    public override void Clear()
    {
        if (shown != null) shown.Sprite = null;
        if (picture != null) picture.Destroy();
        picture = null;
        // The stage waits for its next fight, and the large one takes four times as much of the graphics card.
        foreach (var eye in eyes)
        {
            if (eye.Target != null) eye.Target.Destroy();
            eye.Target = null;
        }
    }
}
