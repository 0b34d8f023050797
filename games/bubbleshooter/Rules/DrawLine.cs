namespace ZiredozEdarazEnter;

/// <summary>
/// Aims: the barrel follows the finger, dots march to where the shot will end, a ring shows its place there, and those that it would burst
/// lean towards it. Letting go shoots; a tap on the next bubble loads that one.
/// </summary>
public sealed class DrawLine : Component
{
    /// <summary>A finger counts between these heights.</summary>
    private const float lowerLineAngle = -2.5f, Highest = 6;

    private const float Gap = 0.36f, MarchSpeed = 0.9f, TapReach = 0.7f, LeanWay = 0.07f;

    /// <summary>Dots after the first bounce.</summary>
    private const int ShortLine = 3;

    public SpriteRenderer pointer = null!;
    public SpriteRenderer ring = null!;

    private readonly Shot shot = new();
    private readonly List<SpriteRenderer> dots = [];
    private readonly List<Ball> leaning = [];
    private Square? shown;
    private bool isSwapping;

    private static mainscript Game => mainscript.Instance!;

    protected override void OnUpdate()
    {
        var input = World.Input;
        if (input.WentDown) isSwapping = IsOnSpare();
        if (!input.IsHeld && !input.WentUp || !Game.IsReady)
        {
            Hide();
            return;
        }

        var finger = Finger();
        if (isSwapping)
        {
            if (input.WentUp && IsOnSpare()) Game.ChangeBoost();
            return;
        }

        if (finger.Y is <= lowerLineAngle or >= Highest)
        {
            Hide();
            return;
        }

        var foot = new Vector2(Game.barrel.Position.X, Game.barrel.Position.Y);
        var way = finger - foot;
        Game.barrel.LocalEuler = new(0, 0, MathF.Atan2(way.X, way.Y) * 180 / MathF.PI);
        var muzzle = Game.boxCatapult.Position;
        shot.Aim(Game.Grid, new(muzzle.X, muzzle.Y), finger, Game.lauchingBall!.fireBall);
        if (!input.WentUp)
        {
            Show();
            return;
        }

        Hide();
        GameSigns.HideHint(World);
        // It goes on aiming while this one flies.
        var flight = new Shot();
        flight.Aim(Game.Grid, shot.Way[0], finger, Game.lauchingBall.fireBall);
        Game.Launch(flight, finger);
    }

    private Vector2 Finger()
    {
        var place = World.MainCamera!.ScreenToWorld(new(World.Input.Position, 10));
        return new(place.X, place.Y);
    }

    private bool IsOnSpare() => Game.Spare != null && Vector2.Distance(Finger(), new(Game.boxSecond.Position.X, Game.boxSecond.Position.Y)) < TapReach;

    private void Show()
    {
        var color = Bubble.ColorOf(Game.lauchingBall!.itemKind.color);
        var used = 0;
        var late = Clock.Time * MarchSpeed % Gap;
        for (var corner = 1; corner < shot.Way.Count; corner++)
        {
            var (from, to) = (shot.Way[corner - 1], shot.Way[corner]);
            var length = Vector2.Distance(from, to);
            var most = corner == 1 || BoostVariables.AimBoost ? int.MaxValue : corner == 2 ? ShortLine : 0;
            for (var far = late; far < length && most > 0; far += Gap, most--) Put(used++, Vector2.Lerp(from, to, far / length), color);
            late = Gap / 2;
        }

        for (var i = used; i < dots.Count; i++) dots[i].Object.SetActive(false);
        var isSeen = BoostVariables.AimBoost || shot.Way.Count < 3;
        ring.Object.SetActive(isSeen);
        ring.Transform.Position = shot.Cell!.Transform.Position with { Z = -3 };
        if (shown == shot.Cell) return;
        Relax();
        shown = shot.Cell;
        if (!isSeen || Game.GroupAt(shown, Game.lauchingBall.itemKind.color, Game.lauchingBall.colorBoost) is not { Count: > 1 } found) return;
        leaning.AddRange(found);
        foreach (var ball in leaning) ball.Lean(Vector3.Normalize((shown.Transform.Position - ball.Transform.Position) with { Z = 0 }) * LeanWay);
    }

    private void Put(int index, Vector2 place, Color color)
    {
        if (index == dots.Count) dots.Add(World.Instantiate(pointer, Transform));
        var dot = dots[index];
        dot.Object.SetActive(true);
        dot.Transform.Position = new(place, -3);
        dot.Color = color;
    }

    private void Hide()
    {
        if (shown == null && !ring.Object.IsSelfActive) return;
        foreach (var dot in dots) dot.Object.SetActive(false);
        ring.Object.SetActive(false);
        Relax();
        shown = null;
    }

    private void Relax()
    {
        foreach (var ball in leaning)
            if (ball != null && !ball.Destroyed) ball.Lean(Vector3.Zero);
        leaning.Clear();
    }
}

/// <summary>Colours as one sees them.</summary>
public static class Bubble
{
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
