using System.Collections;

namespace TracePaint;

public enum PaintState
{
    /// <summary>The picture is being traced.</summary>
    DrawLine,

    /// <summary>A crayon is to be chosen.</summary>
    WaitColor,

    /// <summary>The crayon rubs.</summary>
    Painting,
}

/// <summary>The pieces of a traced picture, which take colour one by one where a crayon rubs.</summary>
public sealed class Painting : Component
{
    /// <summary>Of a piece; then the rest fills by itself.</summary>
    private const float Enough = 0.92f;

    /// <summary>Larger pieces take a broader crayon.</summary>
    private const int Large = 40000, Broader = 16;

    /// <summary>Dots of a piece for each unit.</summary>
    private const float Dots = 100;

    /// <summary>Of the wave that fills the rest, for each frame.</summary>
    private const int Wave = 22;

    private const uint Paper = uint.MaxValue;

    /// <summary>Whoever rubs that many dots a frame is heard best.</summary>
    private const float Loud = 10;

    /// <summary>In dots.</summary>
    public int PaintRadius = 30;

    /// <summary>In the order in which they are coloured.</summary>
    public List<SpriteRenderer> paintings = [];

    public Pen pen = null!;

    /// <summary>Lies over the piece that is due.</summary>
    public SpriteRenderer Mask = null!;

    /// <summary>What is there while one colours.</summary>
    public List<SceneObject> EndShowObj = [];

    [NotStored] public Color curColor;

    private readonly List<Sprite> blank = [];
    private uint[] laid = [];
    private Texture texture = null!;
    private Vector2 lastPos;
    private int count, PrintPointCount, radius;
    private bool hasPrint, mouseDown;

    [field: NotStored] public int PaintPieceIndex { get; private set; }

    [field: NotStored] public PaintState paintstate { get; private set; }

    /// <summary>The piece that is due.</summary>
    public SpriteRenderer? CurImage => PaintPieceIndex < paintings.Count ? paintings[PaintPieceIndex] : null;

    private static UIManager Show => UIManager.Instance!;

    public PaintState GetState() => paintstate;

    public void SetState(PaintState _paintState) => (paintstate, mouseDown) = (_paintState, false);

    /// <summary>All lines are traced.</summary>
    public void BeginColouring()
    {
        SetPaintOn(PaintPieceIndex);
        SetMask();
        Show.SetChooseColorScale(1);
        Show.TeachColours();
    }

    /// <summary>Rubs colour onto the piece that is due, once.</summary>
    /// <param name="pos">From the middle of the picture, in dots.</param>
    public void PrintColor(Vector2 pos, int piexlcount, Color color)
    {
        if (paintstate != PaintState.Painting || CurImage == null) return;
        var middle = MiddleOn(CurImage, pos);
        var low = int.MaxValue;
        var high = 0;
        var ink = color.Packed;
        for (var y = Math.Max((int)middle.Y - piexlcount, 0); y <= Math.Min((int)middle.Y + piexlcount, texture.Height - 1); y++)
        for (var x = Math.Max((int)middle.X - piexlcount, 0); x <= Math.Min((int)middle.X + piexlcount, texture.Width - 1); x++)
        {
            if (Vector2.DistanceSquared(new(x, y), middle) >= piexlcount * piexlcount || !PiexlIsLucency(x, y, ink)) continue;
            Lay(texture, laid, x, y, color);
            low = Math.Min(low, y);
            high = Math.Max(high, y);
            hasPrint = true;
            count++;
        }

        if (high >= low) texture.Apply(low, high - low + 1);
        if (count >= Enough * PrintPointCount) Show.ShowNextColorConfirmBtn();
    }

    /// <summary>Whether a crayon there touches the piece at all: only then it is heard.</summary>
    public bool CanPrintColor(Vector2 pos, int piexlcount)
    {
        if (paintstate != PaintState.Painting || CurImage == null) return false;
        var middle = MiddleOn(CurImage, pos);
        var size = new Vector2(texture.Width, texture.Height);
        return Vector2.DistanceSquared(middle, Vector2.Clamp(middle, Vector2.Zero, size)) < piexlcount * piexlcount;
    }

    /// <summary>Whether a crayon of that colour leaves anything there.</summary>
    public bool PiexlIsLucency(int x, int y, uint ink) => laid[y * texture.Width + x] is not 0 and var there && there != ink;

    /// <summary>The piece that is due becomes white again.</summary>
    public void CopyTexture()
    {
        var piece = CurImage!;
        var source = blank[PaintPieceIndex];
        var from = source.Texture!;
        var area = source.Area;
        texture = new((int)area.Width, (int)area.Height);
        laid = new uint[texture.Width * texture.Height];
        for (var y = 0; y < texture.Height; y++)
        for (var x = 0; x < texture.Width; x++)
        {
            var opacity = from.Pixels[(((int)area.Y + y) * from.Width + (int)area.X + x) * 4 + 3];
            if (opacity == 0) continue;
            laid[y * texture.Width + x] = Paper;
            texture.Pixels.AsSpan((y * texture.Width + x) * 4, 4).Fill(opacity);
        }

        piece.Sprite = new(texture, pixelsPerUnit: source.PixelsPerUnit);
        piece.Color = Color.White;
    }

    public void SetPaintOn(int index)
    {
        count = 0;
        hasPrint = false;
        PaintPieceIndex = index;
        if (CurImage == null) return;
        CopyTexture();
        PrintPointCount = laid.Count(static dot => dot != 0);
        radius = PrintPointCount > Large ? PaintRadius + Broader : PaintRadius;
    }

    /// <summary>Colour runs through the rest of this one, and the next one is due.</summary>
    public void Nextpaint()
    {
        this.StartRoutine(DDD(texture, laid, MiddleOn(CurImage!, lastPos), curColor));
        SetPaintOn(PaintPieceIndex + 1);
        if (CurImage == null) Show.GameOver();
        else
        {
            SetMask();
            Show.ShowBrush(0);
        }
    }

    public void SetMask()
    {
        var place = Mask.Transform;
        var piece = CurImage!;
        Mask.KillTweens();
        Mask.Sprite = blank[PaintPieceIndex];
        place.LocalPosition = piece.Transform.LocalPosition;
        Mask.Object.SetActive(true);
        Mask.Color = Mask.Color.Fade(0.1f);
        Mask.Animate(() => Mask.Color, next => Mask.Color = next, Mask.Color.Fade(0.42f), 0.5f).Ease(Ease.SineInOut).PingPong();
        foreach (var shown in EndShowObj) shown.SetActive(true);
    }

    public void CancelMask() => Mask.Object.SetActive(false);

    /// <summary>The colour of this piece goes; then the one before; then one traces again.</summary>
    public void UndopaintingOperate()
    {
        CurImage!.Color = Color.White.Fade(0);
        if (PaintPieceIndex > 0 || hasPrint)
        {
            SetPaintOn(hasPrint ? PaintPieceIndex : PaintPieceIndex - 1);
            SetMask();
            Show.SetChooseColorScale(1);
            return;
        }

        SetState(PaintState.DrawLine);
        foreach (var shown in EndShowObj) shown.SetActive(false);
        Show.SetChooseColorScale(0);
        Show.ShowBrush(0);
        CancelMask();
        Show.EnablePen();
        Show.UndoOprate();
    }

    protected override void OnStart()
    {
        // Until they are due one sees the paper.
        foreach (var piece in paintings) (_, piece.Color) = (Remember(piece.Sprite!), Color.White.Fade(0));

        Sprite Remember(Sprite sprite)
        {
            blank.Add(sprite);
            return sprite;
        }
    }

    protected override void OnUpdate()
    {
        if (paintstate != PaintState.Painting) return;
        var input = World.Input;
        if (input.WentDown && !World.Pointers.IsOverInterface(input.Position))
        {
            mouseDown = true;
            lastPos = Below(input.Position);
            CancelMask();
        }

        if (!mouseDown) return;
        var from = lastPos;
        var to = Below(input.Position);
        Show.MoveBrush(Transform.ToWorld(new(to / Dots, 0)), to - from);
        // A quick hand leaves no gaps.
        for (var step = 0; step * radius / 2 <= Vector2.Distance(from, to) && mouseDown; step++)
        {
            lastPos = from == to ? to : Vector2.Lerp(from, to, Math.Min(1, (step + 1) * radius / 2 / Vector2.Distance(from, to)));
            PrintColor(lastPos, radius, curColor);
        }

        if (!input.IsHeld) mouseDown = false;
        if (!mouseDown || from == to || !CanPrintColor(to, radius))
        {
            Show.StopSound();
            return;
        }

        Show.SetVolum(Math.Min(1, Vector2.Distance(from, to) / Loud) * TracePaintEnter.SoundVolume);
        Show.PlaySound();
    }

    private static void Lay(Texture to, uint[] laid, int x, int y, Color color)
    {
        var place = y * to.Width + x;
        laid[place] = color.Packed;
        // Wax lies in strokes.
        var stroke = (int)MathF.Floor((x + 0.6f * y) / 8);
        var shade = 1 - 0.045f * ((stroke * 7 % 5 + 5) % 5 % 3);
        var opacity = to.Pixels[place * 4 + 3] / 255f;
        var tone = new Color(color.R * shade * opacity, color.G * shade * opacity, color.B * shade * opacity, opacity);
        BitConverter.TryWriteBytes(to.Pixels.AsSpan(place * 4), tone.Packed);
    }

    /// <summary>A wave from where the crayon was.</summary>
    private static IEnumerator DDD(Texture texture, uint[] laid, Vector2 point, Color color)
    {
        var farthest = texture.Width + texture.Height;
        for (var radius = Wave; ; radius += Wave)
        {
            var isLast = radius > farthest;
            for (var i = 0; i < laid.Length; i++)
                if (laid[i] != 0 && laid[i] != color.Packed && Vector2.DistanceSquared(new(i % texture.Width, i / texture.Width), point) < radius * radius)
                    Lay(texture, laid, i % texture.Width, i / texture.Width, color);
            texture.Apply();
            if (isLast) yield break;
            yield return null;
        }
    }

    /// <summary>In dots from the middle of the picture.</summary>
    private Vector2 Below(Vector2 finger) => Transform.ToLocal(World.MainCamera!.ScreenToWorld(new(finger, 10))).AsVector2() * Dots;

    /// <summary>In dots of a piece, from its lower left.</summary>
    private Vector2 MiddleOn(SpriteRenderer piece, Vector2 pos) =>
        pos - piece.Transform.LocalPosition.AsVector2() * Dots + new Vector2(texture.Width, texture.Height) / 2;
}
