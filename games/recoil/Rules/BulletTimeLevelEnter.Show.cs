/*
 * Shows what the fight does: effects at hits, floating words, flying shells, shots of the
 * burglars, the dark mask and the arrows to those out of sight. It shares camera, canvas, lists
 * and Gun with the rest of the class, whose OnLateUpdate calls SetLocate and whose End calls
 * MaskOperation and HideLocate. Words, shells and shots come from ObjectPool; words and shells go
 * back when their tween is done. PositionConvert reaches the same camera and canvas through
 * BulletTimeLevelEnter.Ins, so it needs a living level. TextType and UiGradient stand by
 * themselves and work on a text's words and colours.
 */
namespace BulletTime;

// What one sees and hears of shots, hits and those who are out of sight.
public sealed partial class BulletTimeLevelEnter
{
    private const float blackTime = 0.08f, Dark = 0.52f, GlowTime = 0.2f, Glow = 0.2f, MarkerTop = 170, MarkerSide = 46;
    private const float HeadTip = 4.1f, HeadTipSide = 196, AboveTheHint = 250, BelowTheHint = 104, Tip = 2.6f;

    private static readonly Color Gold = Color.Rgb(0xFFD23F), HurtColor = Color.Rgb(0xFF6A5A), HealColor = Color.Rgb(0x8CFFB8);

    /// <summary>Lies over the house while the world stands still; whoever is aimed at stays bright.</summary>
    public SpriteRenderer blackMask = null!;

    /// <summary>All of the screen turns green for a moment when the gun gets better.</summary>
    public Image addBloodMask = null!;

    /// <summary>At the edge of the screen, towards the next burglars.</summary>
    public List<Rectangle> locateImgList = [];

    public SceneObject textTipPrefab = null!, enemyBullet = null!, shellPrefab = null!;

    private readonly List<Enemy> outside = [];
    private Tween? fade;

    public void LaunchEffect(Transform parent, Vector3 localPos) => World.Effects.Play("muzzle", parent.ToWorld(localPos), 0.9f);

    public void ExplosionEffect(Vector3 worldPos) => World.Effects.Play("explosion", worldPos with { Z = -1 }, 1.6f);

    public void AttackPeople(Vector3 pos)
    {
        World.Effects.Play("burst", pos with { Z = -1 }, 1.2f);
        World.Effects.Play("stars", pos with { Z = -1.2f });
    }

    public void AttackWall(Vector3 pos) => World.Effects.Play("dust", pos with { Z = -1 });

    public void AttackOther(Vector3 pos) => World.Effects.Play("chips", pos with { Z = -1 });

    /// <param name="rage">In many colours.</param>
    public void TextTip(Vector3 worldPos, string text, bool rage, bool head)
    {
        var tip = ObjectPool.Instance.GetObj(textTipPrefab, tempCanvas.Transform);
        var words = tip.Get<Text>()!;
        var place = (Rectangle)tip.Transform;
        place.LocalScale = Vector3.One;
        place.PutOver(worldPos + new Vector3(0, head ? HeadTip : Tip, 0), tempMainCamera);
        // Nobody reads half a word at the edge.
        var room = tempCanvas.Rectangle.Size.X / 2 - (head ? HeadTipSide : MarkerSide);
        // Local X counts from the middle. On a canvas 750 wide, room is 375 - 196 = 179 for a head
        // shot and 375 - 46 = 329 for other words.
        place.LocalPosition = place.LocalPosition with { X = Math.Clamp(place.LocalPosition.X, -room, room) };
        if (head) place.LocalPosition = place.LocalPosition with { Y = MathF.Max(place.LocalPosition.Y, AboveTheHint - tempCanvas.Rectangle.Size.Y / 2) };
        words.Content = head ? BulletTimeEnter.HeadTitle : text;
        words.Color = head ? Color.White : Gold;
        tip.Get<UiGradient>()!.Enabled = rage;
        // The world may stand still; what is read does not.
        var show = head ? place.Shake(new(8, 8, 0), 0.7f) : place.LocalMoveYTo(place.LocalPosition.Y + 30, 0.7f);
        // The tip goes back to the pool with its old place, words and colours, which is why they
        // are set afresh above at each use.
        show.RealTime().OnDone(() => ObjectPool.Instance.RecycleObj(tip));
    }

    public void BulletShell(Vector3 pos, Vector3 dir, float angleZ)
    {
        var shell = ObjectPool.Instance.GetObj(shellPrefab, levelParent).Transform;
        // Turned so that the shell does not start downwards: dir (0, -1) times -0.5 gives (0,
        // 0.5), the same as dir (0, 1) times 0.5.
        var way = new Vector3(dir.X, dir.Y, 0) * (dir.Y > 0 ? 0.5f : -0.5f);
        shell.LocalPosition = (pos + way) with { Z = 0.2f };
        shell.LocalEuler = new(0, 0, angleZ);
        var away = (pos + way * 2) with { Z = -1 };
        shell.Sequence().Append(shell.LocalMoveTo(away, 0.2f)).Append(shell.LocalMoveTo(away - new Vector3(0, 10, 0), 0.4f).Ease(Ease.QuadIn))
            .OnDone(() => ObjectPool.Instance.RecycleObj(shell.Object));
    }

    public void EnemyLaunchBullet(Vector3 localPos, Vector3 dir)
    {
        var shot = ObjectPool.Instance.GetObj(enemyBullet, levelParent);
        shot.Transform.LocalPosition = localPos;
        shot.Get<EnemyBullet>()!.Launch(dir);
    }

    /// <param name="flag">Darken, or lighten.</param>
    public void MaskOperation(bool flag)
    {
        var goal = flag ? Dark : 0;
        // Nothing to do when the mask is there and at rest. While a fade runs, the opacity alone
        // proves nothing: just after darkening began it may be 0.005, and a call to lighten must
        // still stop that fade.
        if (MathF.Abs(blackMask.Color.A - goal) < 0.01f && fade is not { IsRunning: true }) return;
        fade?.Kill();
        fade = blackMask.OpacityTo(goal, blackTime).RealTime();
    }

    public bool IsInScreen(Vector3 point) =>
        PositionConvert.WorldPointToScreenPoint(point) is var seen && seen is { X: > 0, Y: > 0 } && seen.X < World.Device.ScreenSize.X
            && seen.Y < World.Device.ScreenSize.Y;

    /// <summary>Arrows to the nearest of those whom one does not see.</summary>
    public void SetLocate()
    {
        outside.Clear();
        // A script may have taken somebody away: the way out opens as if he had fallen.
        while (enemyList.Find(static enemy => enemy == null) is { } gone) RemoveEnemy(gone);
        // The search above has to come first: RemoveEnemy shortens enemyList, which must not
        // happen while this loop walks it.
        foreach (var enemy in enemyList)
            if (!IsInScreen(HeadOf(enemy))) outside.Add(enemy);
        if (outside.Count > 1) outside.Sort((a, b) => Distance(a).CompareTo(Distance(b)));
        // The nearest come first, so with too few markers the farther burglars go without. With
        // three markers and one burglar, marker 0 is placed while 1 and 2 are switched off.
        for (var i = 0; i < locateImgList.Count; i++)
        {
            var marker = locateImgList[i];
            marker.Object.SetActive(i < outside.Count);
            if (i >= outside.Count) continue;
            var head = HeadOf(outside[i]);
            marker.PutOver(head, tempMainCamera);
            // On a canvas of 750 by 1334, a marker stays between -329 and 329 sideways, and
            // between 104 - 667 = -563 and 667 - 170 = 497 in height.
            var room = tempCanvas.Rectangle.Size / 2 - new Vector2(MarkerSide, MarkerTop);
            var lowest = BelowTheHint - tempCanvas.Rectangle.Size.Y / 2;
            marker.LocalPosition = new(Math.Clamp(marker.LocalPosition.X, -room.X, room.X), Math.Clamp(marker.LocalPosition.Y, lowest, room.Y), 0);
            // The angle is taken from the gun, not from the middle of the screen: 0 degrees is to
            // the right, 90 straight up. Gun must be there, which OnLateUpdate checks before it
            // calls SetLocate.
            var way = head - Gun!.Transform.Position;
            marker.LocalEuler = new(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
        }
    }

    /// <summary>
    /// Sets the colour at once and lets it fade back to white, so it suits skins whose resting
    /// colour is white.
    /// </summary>
    internal static void Tint(SceneObject toy, Color color, float seconds)
    {
        foreach (var skin in toy.GetAllBelow<MeshRenderer>())
        {
            skin.Values.Set("_Color", color);
            skin.ColorTo(Color.White, seconds).Ease(Ease.QuadIn).RealTime();
        }
    }

    private static Vector3 HeadOf(Enemy enemy) => enemy.Transform.Position + new Vector3(0, 2, 0);

    private float Distance(Enemy enemy) => Vector3.DistanceSquared(HeadOf(enemy), Gun!.Transform.Position);

    private void HideLocate()
    {
        foreach (var marker in locateImgList) marker.Object.SetActive(false);
    }
}

/// <summary>Between the world, the screen and what lies on it.</summary>
public static class PositionConvert
{
    private static BulletTimeLevelEnter Level => BulletTimeLevelEnter.Ins;

    public static Vector2 WorldPointToScreenPoint(Vector3 point) => Level.tempMainCamera.WorldToScreen(point).AsVector2();

    public static Vector3 ScreenPointToWorldPoint(Vector2 point, float planeZ) => Level.tempMainCamera.ScreenToWorld(new(point, planeZ));

    /// <summary>
    /// Gives zero when the rectangle yields no point, which a caller cannot tell from a real point
    /// at zero.
    /// </summary>
    public static Vector3 ScreenPointToUIPoint(Rectangle rectangle, Vector2 point) => rectangle.ScreenToWorld(point, Level.tempCanvas.PointerCamera) ?? default;

    public static Vector2 ScreenPointToUILocalPoint(Rectangle rectangle, Vector2 point) =>
        rectangle.ScreenToLocal(point, Level.tempCanvas.PointerCamera) ?? default;

    /// <summary>What lies on the screen is measured in its own units.</summary>
    public static Vector2 UIPointToScreenPoint(Vector3 point) => point.AsVector2();
}

public enum TipType
{
    LevelTitle,
    ReloadTitle,
    FloipTitle,
    ShootTitle,
    ClearTitle,
    LowAmmoTitle,
    StartTip,
}

/// <summary>Words that the host may have put into its own language.</summary>
public sealed class TextType : Component
{
    public TipType type;

    public string GetText() => type switch
    {
        TipType.LevelTitle => BulletTimeEnter.LevelTitle,
        TipType.ReloadTitle => BulletTimeEnter.ReloadTitle,
        TipType.FloipTitle => BulletTimeEnter.FloipTitle,
        TipType.ShootTitle => BulletTimeEnter.ShootTitle,
        TipType.ClearTitle => BulletTimeEnter.ClearTitle,
        TipType.LowAmmoTitle => BulletTimeEnter.LowAmmoTitle,
        TipType.StartTip => BulletTimeEnter.StartTip,
        _ => "",
    };

    /// <summary>
    /// Reads the words once: a title put into BulletTimeEnter later does not reach a text that has
    /// already started. With both kinds of text present, Text is the one that is filled.
    /// </summary>
    protected override void OnStart()
    {
        if (Get<Text>() is { } words) words.Content = GetText();
        else if (Get<TextRenderer>() is { } letters) letters.Text = GetText();
    }
}

/// <summary>Lays the colours of a rainbow over a text.</summary>
public sealed class UiGradient : MeshEffect
{
    public enum DirType
    {
        None,
        Horizontal,
        Vertical,
    }

    /// <summary>
    /// None and Override both put the gradient's colour in place of the corner's own, since Change
    /// singles out Multiply and Add.
    /// </summary>
    public enum BlendType
    {
        None,
        Override,
        Add,
        Multiply,
    }

    public DirType _dir = DirType.Horizontal;
    public BlendType _blend = BlendType.Override;
    public float _offset;
    public Gradient _gradient = new();

    /// <summary>
    /// Two passes: the first finds how far the text reaches along the direction, the second colours
    /// its corners by their share of that length.
    /// </summary>
    public override void Change(MeshBuffer mesh)
    {
        var low = float.MaxValue;
        var high = float.MinValue;
        foreach (var corner in mesh.Corners)
        {
            low = MathF.Min(low, Along(corner));
            high = MathF.Max(high, Along(corner));
        }

        for (var i = 0; i < mesh.Count; i++)
        {
            var corner = mesh[i];
            var own = Color.Unpack(corner.Color);
            // With low 10, high 50 and offset 0.1, a corner at 20 takes the gradient at 0.25 - 0.1
            // = 0.15. A mesh without any extent takes 0, which avoids a division by zero.
            var color = _gradient.At(high > low ? (Along(corner) - low) / (high - low) - _offset : 0);
            mesh[i] = corner with { Color = (_blend switch { BlendType.Multiply => own * color, BlendType.Add => own + color, _ => color }).Packed };
        }
    }

    private float Along(in Corner corner) => _dir == DirType.Vertical ? corner.Position.Y : corner.Position.X;
}
