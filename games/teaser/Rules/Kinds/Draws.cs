/*
 * Runs the questions in which the player draws: lines between pairs, one cut through a thing, and
 * rubbing away a cover. The connecting level gets its steps from the event bus, keeps a fixed set
 * of lines and judges them again after each new join. The cutting level takes touches directly,
 * works out the share cut off, counts it up on screen in a routine and then judges the numbers
 * shown. The rubbing level collects records from its erasers in DrawBack, clears dots in the
 * shared picture and calls Win when enough are gone; a single DrawMask calls Win by itself.
 */
using System.Collections;
using KeshPuzzlewick.SampleFrame02.Scripts.Activity._2D;
using KeshPuzzlewick.SampleFrame02.Scripts.Utilities.Utilities;
using KeshPuzzlewick.Scripts.Common;
using KeshPuzzlewick.Scripts.UI;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;
using ConnectInfo = KeshPuzzlewick.Scripts.ConnectBehavior.ConnectInfo;
using Util = KeshPuzzlewick.SampleFrame02.Scripts.Utilities.Utilities.Utilities;

namespace KeshPuzzlewick.Scripts.Level;

/// <summary>Three things on each side, and lines between those that belong together.</summary>
public sealed class ConnectLevelBehavior0 : TitledLevel, IColliderTouch
{
    private static readonly Color Right = Color.Rgb(0x2CC295), WrongColor = Color.Rgb(0xE8473F);

    /// <summary>The number on side B, then that on side A.</summary>
    public List<Vector2> winTable = [];

    /// <summary>Copied for each line.</summary>
    public SceneObject Line = null!;

    /// <summary>
    /// One for each entry of winTable, made at creation and used again after an undo. A link
    /// without From is free.
    /// </summary>
    private readonly List<Link> links = [];
    /// <summary>
    /// The link being drawn and the end it started from. Both are null when nothing is being drawn.
    /// </summary>
    private Link? current;
    private ConnectInfo? curInfo;

    /// <summary>A line, and the pair that it joins.</summary>
    private sealed record Link(LineRenderer Line)
    {
        public ConnectInfo? From { get; set; }

        public ConnectInfo? To { get; set; }

        /// <summary>
        /// Two equal points mean no line, so Show(default, default) hides it.
        /// </summary>
        public void Show(Vector3 from, Vector3 to) => Line.Points = from == to ? [] : [from, to];
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        var bus = Bus.Instance;
        bus.AddListener<ConnectInfo>(EventDefine.STARTCONNECT, OnItemMouseDown);
        bus.AddListener<Vector3>(EventDefine.ONCONNECT, OnItemMouseDrag);
        bus.AddListener<ConnectInfo>(EventDefine.OVERCONNECT, OnItemMouseOver);
        bus.AddListener(EventDefine.ENDCONNECT, OnItemMouseUp);
        for (var number = 1; number <= winTable.Count; number++)
        {
            var made = World.Instantiate(Line, Transform);
            (made.Name, var line) = ($"{number}", made.Get<LineRenderer>()!);
            made.SetActive(true);
            line.Points = [];
            links.Add(new(line));
        }
    }

    /// <summary>
    /// May come in addition to the ENDCONNECT event; a second run finds both fields null and does
    /// nothing.
    /// </summary>
    void IColliderTouch.OnTouchUp() => OnItemMouseUp();

    private void OnItemMouseDown(ConnectInfo info)
    {
        curInfo = info;
        // The old line is undone before a free one is looked for. If all are in use, this is what
        // makes one free; starting from an unjoined end always leaves one, as long as the ends are
        // not more than the lines on either side.
        if (links.Find(link => link.From == info || link.To == info) is { } old) Undo(old);
        current = links.Find(link => link.From is null);
        World.Sounds.Play("tap 1");
    }

    private void OnItemMouseDrag(Vector3 position)
    {
        // Takes its depth from the start, so the line does not tilt towards the camera.
        if (curInfo is { } from) current?.Show(from.position, Util.ScreenToWorldPos(position) with { Z = from.position.Z });
    }

    private void OnItemMouseOver(ConnectInfo info)
    {
        // Joins only when a line is being drawn, the other end is of the other type and nothing is
        // joined to it yet.
        if (curInfo is not { } from || current is not { } link || info.type == from.type || info.target != null) return;
        link.Show(from.position, info.position);
        link.From = from;
        link.To = info;
        from.target = info.owner;
        info.target = from.owner;
        from.targetIndex = info.index;
        info.targetIndex = from.index;
        from.line = link.Line;
        info.line = link.Line;
        // Cleared as soon as the join stands, so that lifting the finger does not wipe the
        // finished line.
        curInfo = null;
        current = null;
        foreach (var joined in links.Where(joined => joined.From is not null))
        {
            // IsRight puts the pair in the order of winTable first. An entry (2, 0) fits number 2
            // on side B with number 0 on side A, whichever end the drawing began from.
            var isRight = IsRight(joined);
            joined.Line.Look.Color = isRight ? Right : WrongColor;
            Frame(joined.From!, isRight, !isRight);
            Frame(joined.To!, isRight, !isRight);
        }

        World.Sounds.Play(IsRight(link) ? "check mark" : "error");
        if (!IsRight(link)) Joke.Of(link.From.owner!);
        // A free link is not right, so the end needs all lines drawn and all of them fitting.
        if (links.TrueForAll(IsRight)) Game.PlayEndParticle();
    }

    private void OnItemMouseUp()
    {
        // Only an unfinished line is still current here, and it vanishes.
        current?.Show(default, default);
        if (curInfo is { frame: { } frame }) frame.SetActive(false);
        curInfo = null;
        current = null;
    }

    /// <summary>From whichever side it was drawn.</summary>
    private bool IsRight(Link link) =>
        link is { From: { } from, To: { } to } && winTable.Contains(from.aorb ? new(to.index, from.index) : new(from.index, to.index));

    private static void Undo(Link link)
    {
        // From and To are set together, so a link found by one end has the other as well.
        foreach (var end in new[] { link.From!, link.To! })
        {
            Frame(end, false, false);
            end.Clear();
        }

        link.From = null;
        link.To = null;
        link.Show(default, default);
    }

    private static void Frame(ConnectInfo end, bool isRight, bool isWrong)
    {
        // Relies on the order of children: the first is the frame for right, the second the one
        // for wrong.
        end.owner!.Transform[0].Object.SetActive(isRight);
        end.owner.Transform[1].Object.SetActive(isWrong);
    }
}

/// <summary>One cut, and both parts should be about equal.</summary>
public sealed class DivideLevelBehavior0 : TitledLevel, IColliderTouch
{
    /// <summary>
    /// Twenty steps of 0.05 seconds make the count last about one second.
    /// </summary>
    private const int Steps = 20, AllowedDifference = 7;
    private const float StepSeconds = 0.05f;

    public SceneObject line = null!, mainItem = null!, cut = null!;
    public SceneObject? hand, hint;
    public TextRenderer textLeft = null!, textRight = null!;

    private Vector3 start, end;
    /// <summary>
    /// Raised from a valid cut until a wrong verdict is over. After a fair cut it stays up, so no
    /// further cut begins.
    /// </summary>
    private bool onUpdateText;

    /// <summary>A finger that came down while the last cut was still judged cuts nothing.</summary>
    private bool IsCutting => cut.IsSelfActive;

    /// <summary>The two shares as they are shown after each step of the count. They are drawn a little towards each other.</summary>
    public static (int Left, int Right) Count(int area, int steps)
    {
        var a = 0f;
        var b = 0f;
        var delta1 = area / (float)Steps;
        var delta2 = (100 - area) / (float)Steps;
        for (var i = 0; i < steps; i++)
        {
            a += delta1;
            b += delta2;
        }

        var left = (int)MathF.Floor(a);
        var right = (int)MathF.Floor(b);
        // Whole-number division drops the rest. Area 45 gives 45 and 55 at the last step; left
        // gains 10 / 4 = 2 and is 47, then right loses (55 - 47) / 4 = 2 and is 53. The second
        // line already uses the new left.
        left += (right - left) / 4;
        right -= (right - left) / 4;
        // Rounding down can lose a point, which right gets back. Only at the last step, since
        // before it the shares have not reached 100 anyway.
        return (left, steps == Steps && left + right < 100 ? right + 1 : right);
    }

    /// <summary>
    /// Judges the shares as shown, so a real 45 to 55 passes as 47 to 53, a difference of 6.
    /// </summary>
    public static bool IsFair((int Left, int Right) shares) => Math.Abs(shares.Left - shares.Right) < AllowedDifference;

    protected override void OnDestroy()
    {
        // A cut locks the panel, and only a wrong verdict unlocks it during play.
        GamePanel.Use(true);
        base.OnDestroy();
    }

    void IColliderTouch.OnTouchDown()
    {
        if (onUpdateText) return;
        foreach (var gone in new[] { hint, hand })
            if (gone != null) gone.SetActive(false);
        start = end = Util.GetWorldMousePos() with { Z = 0 };
        // From the start to itself, so the line of the last cut is not seen again when it is
        // switched on.
        Utilities2D.VectorStretch(start, start, line.Transform, LineControll.Length);
        cut.Transform.Position = start with { Z = cut.Transform.Position.Z };
        line.SetActive(true);
        cut.SetActive(true);
        ShowTexts(false);
    }

    void IColliderTouch.OnTouchDrag()
    {
        if (!IsCutting) return;
        end = Util.GetWorldMousePos() with { Z = 0 };
        Utilities2D.VectorStretch(start, end, line.Transform, LineControll.Length);
        cut.Transform.Position = end with { Z = cut.Transform.Position.Z };
        // Without any movement there is no direction to turn to.
        if (end != start) cut.Transform.Euler = Utilities2D.VectorRotate(end - start) + new Vector3(0, 0, 180);
    }

    void IColliderTouch.OnTouchUp()
    {
        if (!IsCutting) return;
        var bounds = mainItem.Get<BoxCollider2D>()!.Bounds;
        var rect = new Rect(bounds.Center.X, bounds.Center.Y, bounds.Size.X, bounds.Size.Y);
        // The share in whole percent, rounded down: 0.456 becomes 45.
        var area = (int)MathF.Floor(Utilities2D.DividedRectArea(rect, start, end, out _) / (rect.Width * rect.Height) * 100);
        cut.SetActive(false);
        // A cut that misses, or takes less than one percent, is not judged; the line goes and the
        // player can try again.
        if (area == 0)
        {
            line.SetActive(false);
            return;
        }

        onUpdateText = true;
        World.Sounds.Play("chop");
        GamePanel.Use(false);
        StartRoutine(UpdateText(area));
    }

    private IEnumerator UpdateText(int area)
    {
        ShowTexts(true);
        (int Left, int Right) shares = default;
        for (var step = 1; step <= Steps; step++)
        {
            shares = Count(area, step);
            textLeft.Text = $"{shares.Left}%";
            textRight.Text = $"{shares.Right}%";
            yield return Wait.Seconds(StepSeconds);
        }

        if (IsFair(shares))
        {
            mainItem.SetActive(false);
            Show(Transform, "DividedItem");
            Game.PlayEndParticle();
            yield break;
        }

        // Everything a cut has changed is put back in the callback, so a new one can start only
        // after the verdict.
        Judge.Wrong(this, mainItem, () =>
        {
            onUpdateText = false;
            ShowTexts(false);
            line.SetActive(false);
            GamePanel.Use(true);
        });
    }

    private void ShowTexts(bool isShown)
    {
        textLeft.Object.SetActive(isShown);
        textRight.Object.SetActive(isShown);
    }
}

/// <summary>Something has to be rubbed away, with one thing that counts by itself or with several.</summary>
public sealed class DrawLevelBehavior0 : TitledLevel
{
    public DrawMask? drawMask;
    public List<DrawMask2> drawMask2 = [];

    /// <summary>Stands up straight in the end.</summary>
    public Transform? MainItem;

    public float Limit = 0.9f;

    /// <summary>
    /// The dots cleared so far, each as y * width + x: in a picture 100 wide, dot (5, 2) is 205.
    /// </summary>
    private readonly HashSet<int> drawIndex = [];
    private dV2[] DV2 = [];
    /// <summary>
    /// How many dots were clear from the beginning; they don't count as work to be done.
    /// </summary>
    private int countOfTargetAlphaPixel, DrawCount;
    private bool isOver;

    /// <summary>A round is done when as many erasers as there are have told something.</summary>
    public void DrawBack(dV2 record)
    {
        // Each eraser has its own slot, so a newer record replaces its older one. Reports are
        // counted, not erasers: with two of them, the second report closes the round, whoever sent
        // it.
        DV2[record.index] = record;
        if (++DrawCount < drawMask2.Count) return;
        DrawCount = 0;
        // The picture of the first eraser stands for all, so they have to work on the same one.
        var picture = drawMask2[0].maskTexture;
        foreach (var place in DV2) Rub(picture, place);
        if (!Check(picture)) return;
        // Once the limit is reached, the rest of the cover goes in one stroke.
        picture.Pixels.AsSpan().Clear();
        picture.Apply();
        Win();
    }

    /// <summary>Clears the round middle of a rectangle and counts each dot once, whoever cleared it.</summary>
    public void Rub(Texture picture, dV2 place)
    {
        if (place.maxX <= place.minX) return;
        var middleX = (place.minX + place.maxX) / 2;
        var middleY = (place.minY + place.maxY) / 2;
        // The middle is taken before this trimming, so a circle at the rim keeps its place. The
        // lower bounds are not trimmed and must not be negative.
        var top = Math.Min(place.maxY, picture.Height - 1);
        var right = Math.Min(place.maxX, picture.Width - 1);
        for (var y = place.minY; y <= top; y++)
            for (var x = place.minX; x <= right; x++)
            {
                var dx = x - middleX;
                var dy = y - middleY;
                // Squares are compared, so no root is needed: with radius 5 a dot 3 across and 4
                // up is still inside. Adding to the set comes last, so only visible dots inside
                // the circle are counted.
                if (dx * dx + dy * dy > place.radius * place.radius || picture[x, y].A <= CoverPicture.Faint || !drawIndex.Add(y * picture.Width + x)) continue;
                picture[x, y] = Color.Clear;
            }

        // Passes on only the rows that were gone through: 10 to 14 make 5.
        if (top >= place.minY) picture.Apply(place.minY, top - place.minY + 1);
    }

    /// <summary>
    /// Of 10000 dots with 2000 clear from the start, 8000 count, and a Limit of 0.9 asks for 7200.
    /// </summary>
    public bool Check(Texture picture) => drawIndex.Count / (float)(picture.Width * picture.Height - countOfTargetAlphaPixel) >= Limit;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (drawMask != null) drawMask.WinBack = Win;
        DV2 = new dV2[drawMask2.Count];
        foreach (var (number, eraser) in drawMask2.Index())
        {
            eraser.index = number;
            eraser.Object.SetActive(true);
            eraser.DrawBack = DrawBack;
        }

        // Counted before any rubbing, or rubbed dots would be taken off the total.
        if (drawMask2.Count > 0) countOfTargetAlphaPixel = CoverPicture.CountClear(drawMask2[0].maskTexture);
    }

    private void Win()
    {
        // Both kinds of eraser can lead here, and the end must be played only once.
        if (isOver) return;
        isOver = true;
        foreach (var eraser in drawMask2)
        {
            eraser.DrawBack = null;
            eraser.Enabled = false;
        }

        if (drawMask != null) drawMask.WinBack = null;
        if (MainItem == null)
        {
            Game.PlayEndParticle();
            return;
        }

        // The wheel is stopped first, so it does not turn on while MainItem straightens. The end
        // waits for that half second.
        if (Transform.Find("Bg") is { } ground && ground.Object.Get<DragToRotation>() is { } wheel) wheel.speed = 0;
        MainItem.SpinTo(default, 0.5f).Ease(Ease.Linear).OnDone(Game.PlayEndParticle);
    }
}
