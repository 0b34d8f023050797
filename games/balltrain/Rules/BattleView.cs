namespace ZavorUzaz;

/// <summary>Shows how far the player has come, and counts balls beside the place where they are.</summary>
public sealed class BattleView : LevelSigns
{
    /// <summary>The screen's height in the units of the distance to what is marked.</summary>
    private const float DesignHeight = 1280;

    public SceneObject Text_Tip = null!;
    public Image Img_Bar = null!;
    public Text? textBallNum;

    /// <summary>How far the number stands from its place.</summary>
    public Vector2 def_textBallNum = new(84, 26);

    protected override SceneObject Tip => Text_Tip;

    public void UpdateBar(float cur, float count) => Img_Bar.Fill = cur / count;

    public void showUIBallNum()
    {
        textBallNum!.Object.SetActive(true);
        UpdateBallNumValue(1);
    }

    public void UpdateBallNumValue(int v) => textBallNum!.Content = $"{v}";

    public void hideUIBallNum() => textBallNum!.Object.SetActive(false);

    public void UpdateBallNumPos(Vector3 pos)
    {
        if (textBallNum != null)
            SetUIScreenPositionByWorldPosition(World.MainCamera!, textBallNum.Object.GetAbove<Canvas>()!, textBallNum.Rectangle, pos, def_textBallNum);
    }

    /// <summary>Puts something on a canvas beside a place in the world.</summary>
    /// <returns>False when the place lies behind the camera; then nothing moves.</returns>
    public static bool SetUIScreenPositionByWorldPosition(Camera camera, Canvas canvas, Rectangle rectangle, Vector3 position, Vector2 Def)
    {
        if (Vector3.Dot(position - camera.Transform.Position, camera.Transform.Forward) < 0) return false;
        var size = canvas.Rectangle.Size;
        var share = camera.WorldToScreen(position).AsVector2() / camera.PixelSize;
        rectangle.AnchoredPosition = size * (share - (rectangle.AnchorMin + rectangle.AnchorMax) / 2) + Def * (size.Y / DesignHeight);
        return true;
    }
}
