/*
 * Turns the pointer's state into a shot, frame by frame. OnUpdate first sorts out presses that
 * belong to the interface or the spare bubble and fingers at an unusable height. The rest goes to
 * Aim, which turns the barrel and fills the one shared Shot, then to Show while the finger is
 * held, or to Launch on release. Show may cut the way of that Shot in place, so Aim has to run
 * before it in the same frame. Dots, ring, cross and leaning bubbles stay as they are until Hide
 * takes them back.
 */
namespace ZiredozEdarazEnter;

/// <summary>
/// Aims: the barrel follows the finger, dots march to where the shot will end, a ring shows its place there, and those that it would burst
/// lean towards it. Where nothing would stop it, a grey way ends at a cross, and letting go keeps the shot. A tap on the next bubble loads that one.
/// </summary>
public sealed class DrawLine : Component
{
    /// <summary>A finger counts between these heights.</summary>
    private const float lowerLineAngle = -2.5f, Highest = 6;

    /// <summary>
    /// Gap, TapReach and LeanWay are lengths in the world; MarchSpeed is such a length per second.
    /// </summary>
    private const float Gap = 0.36f, MarchSpeed = 0.9f, TapReach = 0.7f, LeanWay = 0.07f;

    private const float TeachSpeed = 1.6f;

    /// <summary>Dots after the first bounce.</summary>
    private const int ShortLine = 3;

    /// <summary>Where a way that leads out of the picture ends for the eye: below the signs.</summary>
    private const float CrossHeight = 4.6f;

    private static readonly Color Pale = Color.Rgb(0x8C93A8, 0.8f);

    public SpriteRenderer pointer = null!;
    public SpriteRenderer ring = null!;

    /// <summary>No shot is possible there.</summary>
    public SpriteRenderer cross = null!;

    /// <summary>A hand that aims until the player does.</summary>
    public Transform teacher = null!;

    /// <summary>The hand goes to and fro between these places.</summary>
    public Vector2 teachFrom, teachTo;

    /// <summary>
    /// Refilled by each Aim and perhaps shortened by EndAt, so a shot that is to fly needs a Shot
    /// of its own.
    /// </summary>
    private readonly Shot shot = new();
    private readonly List<SpriteRenderer> dots = [];
    private readonly List<Ball> leaning = [];
    /// <summary>
    /// The cell for which bubbles lean now; null after Hide.
    /// </summary>
    private Square? shown;
    private bool isSwapping, isElsewhere, isSeen;

    private static mainscript Game => mainscript.Instance!;

    protected override void OnUpdate()
    {
        var input = World.Input;
        if (input.WentDown)
        {
            // Both answers are settled at the press and hold until the next one, so a drag that
            // begins on the interface does not aim even after leaving it.
            isSwapping = IsOnSpare();
            isElsewhere = World.Pointers.IsOverInterface();
        }

        // The frame of the release has to pass here too, for that is the one that shoots.
        if (!input.IsHeld && !input.WentUp || isElsewhere || !Game.IsReady)
        {
            if (Game.IsReady && teacher != null && teacher.Object.IsActive) Teach();
            else Hide();
            return;
        }

        var finger = Finger();
        if (isSwapping)
        {
            // Press and release must both lie on the spare bubble; sliding off it neither swaps
            // nor shoots.
            if (input.WentUp && IsOnSpare()) Game.ChangeBoost();
            return;
        }

        // Letting go outside this band, its limits included, keeps the bubble loaded.
        if (finger.Y is <= lowerLineAngle or >= Highest)
        {
            Hide();
            return;
        }

        Aim(finger);
        if (!input.WentUp)
        {
            Show();
            return;
        }

        Hide();
        if (input.WasTaken) return;
        // Only a fire ball may leave without a cell to settle in; any other bubble is nudged and
        // stays.
        if (shot.Cell == null && !Game.lauchingBall!.fireBall)
        {
            Game.lauchingBall.Push(new(0.12f, 0, 0));
            SoundBase.Instance!.PlaySound(SoundBase.Instance.hit);
            return;
        }

        GameSigns.HideHint(World);
        // It goes on aiming while this one flies.
        var flight = new Shot();
        flight.Aim(Game.Grid, shot.Way[0], finger, Game.lauchingBall!.fireBall);
        Game.Launch(flight, finger);
    }

    private void Aim(Vector2 finger)
    {
        var way = finger - new Vector2(Game.barrel.Position.X, Game.barrel.Position.Y);
        // With X first, Atan2 measures from straight up: a way of (0, 1) gives 0 degrees, (1, 1)
        // gives 45.
        Game.barrel.LocalEuler = new(0, 0, MathF.Atan2(way.X, way.Y) * 180 / MathF.PI);
        var muzzle = Game.boxCatapult.Position;
        shot.Aim(Game.Grid, new(muzzle.X, muzzle.Y), finger, Game.lauchingBall!.fireBall);
    }

    private void Teach()
    {
        // The cosine slows the hand at both ends: the share is 0 at first, 1 after about 2 s, and
        // 0 again after about 3.9 s (2π / 1.6).
        var place = Vector2.Lerp(teachFrom, teachTo, (1 - MathF.Cos(Clock.Time * TeachSpeed)) / 2);
        teacher.Position = teacher.Position with { X = place.X, Y = place.Y };
        Aim(place);
        Show();
    }

    private Vector2 Finger()
    {
        var place = World.MainCamera!.ScreenToWorld(new(World.Input.Position, 10));
        return new(place.X, place.Y);
    }

    private bool IsOnSpare() => Game.Spare != null && Vector2.Distance(Finger(), new(Game.boxSecond.Position.X, Game.boxSecond.Position.Y)) < TapReach;

    private void Show()
    {
        isSeen = true;
        var cell = shot.Cell;
        var loaded = Game.lauchingBall!;
        var isLost = cell == null && !loaded.fireBall;
        var isWhole = isLost || BoostVariables.AimBoost;
        if (isLost) EndAt(CrossHeight);
        ShowDots(isWhole, isLost ? Pale : Bubble.ColorOf(loaded.itemKind.color));
        cross.Object.SetActive(isLost);
        if (isLost) cross.Transform.Position = new(shot.Way[^1], -3);

        // Without the boost the ring appears only for a straight shot, whose way has two points; a
        // bounce adds a third.
        var hasRing = cell != null && (isWhole || shot.Way.Count < 3);
        ring.Object.SetActive(hasRing);
        if (hasRing) ring.Transform.Position = cell!.Transform.Position with { Z = -3 };
        // The group is looked up and leaned only when the cell changes, not in each frame.
        if (shown == cell) return;
        Relax();
        shown = cell;
        if (!hasRing || Game.GroupAt(cell!, loaded.itemKind.color, loaded.colorBoost) is not { Count: > 1 } found) return;
        leaning.AddRange(found);
        foreach (var ball in leaning) ball.Lean(Vector3.Normalize((cell!.Transform.Position - ball.Transform.Position) with { Z = 0 }) * LeanWay);
    }

    private void ShowDots(bool isWhole, Color color)
    {
        var used = 0;
        // Grows from 0 to 0.36 in 0.4 s and starts again. As that is just the gap between dots,
        // the jump back looks like steady marching.
        var late = Clock.Time * MarchSpeed % Gap;
        for (var corner = 1; corner < shot.Way.Count; corner++)
        {
            var from = shot.Way[corner - 1];
            var to = shot.Way[corner];
            var length = Vector2.Distance(from, to);
            // Dots allowed on this leg: no limit on the first, three on the second, none after
            // that, unless the whole way is shown.
            var most = corner == 1 || isWhole ? int.MaxValue : corner == 2 ? ShortLine : 0;
            for (var far = late; far < length && most > 0; far += Gap, most--) Put(used++, Vector2.Lerp(from, to, far / length), color);
            // Later legs begin at a fixed 0.18, so their dots stand still.
            late = Gap / 2;
        }

        for (var i = used; i < dots.Count; i++) dots[i].Object.SetActive(false);
    }

    /// <summary>Cuts the way where it first gets so high.</summary>
    private void EndAt(float height)
    {
        var way = shot.Way;
        // Some corner after the start must reach the height; otherwise FindIndex gives -1 and the
        // next line throws.
        var last = way.FindIndex(1, corner => corner.Y >= height);
        var from = way[last - 1];
        var to = way[last];
        // From Y 2 to Y 7 with height 4.6, the share is 2.6 / 5 = 0.52 of that leg.
        way[last] = Vector2.Lerp(from, to, (height - from.Y) / (to.Y - from.Y));
        way.RemoveRange(last + 1, way.Count - last - 1);
    }

    private void Put(int index, Vector2 place, Color color)
    {
        // Dots are kept and used again. Indexes must come in order from 0, since the list grows by
        // just one at a time.
        if (index == dots.Count) dots.Add(World.Instantiate(pointer, Transform));
        var dot = dots[index];
        dot.Object.SetActive(true);
        dot.Transform.Position = new(place, -3);
        dot.Color = color;
    }

    private void Hide()
    {
        // Idle frames call this again and again; the flag makes them cost nothing.
        if (!isSeen) return;
        isSeen = false;
        foreach (var dot in dots) dot.Object.SetActive(false);
        ring.Object.SetActive(false);
        cross.Object.SetActive(false);
        Relax();
        shown = null;
    }

    private void Relax()
    {
        // A bubble may have burst since it began to lean, so destroyed ones are passed over.
        foreach (var ball in leaning)
            if (ball != null && !ball.Destroyed) ball.Lean(Vector3.Zero);
        leaning.Clear();
    }
}

/// <summary>Colours as one sees them.</summary>
public static class Bubble
{
    /// <summary>
    /// random and Unbreakable have no colour of their own here and come out white.
    /// </summary>
    public static Color ColorOf(ItemColor color) => Color.Rgb(color switch
    {
        ItemColor.BLUE => 0x2F86F0,
        ItemColor.GREEN => 0x2CC295,
        ItemColor.RED => 0xE0402F,
        ItemColor.VIOLET => 0xA967E0,
        ItemColor.YELLOW => 0xFFE654,
        ItemColor.ORANGE => 0xFFAFC0,
        _ => 0xFFFFFF,
    });
}
