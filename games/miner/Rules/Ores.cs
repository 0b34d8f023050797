namespace ZaviZaror;

/// <summary>Something in the mine: what it is, and how it looks.</summary>
public class OreCtrl : IComparer<OreCtrl>
{
    public OreView view { get; set; } = null!;

    public OreData data { get; set; } = null!;

    /// <summary>Where it is now, from the middle of the mine.</summary>
    public virtual Vector2 Place => new(data.X, data.Y);

    public virtual int Compare(OreCtrl? x, OreCtrl? y) => Comparer<float?>.Default.Compare(x?.data.Radius, y?.data.Radius);

    public virtual void ClearSelf()
    {
        if (view != null) view.Object.Destroy();
    }
}

/// <summary>On everything that the hook can touch.</summary>
public sealed class OreView : Component
{
    private const float SootTime = 0.25f, CrumbleTime = 0.3f;
    private const int HangingOrder = -5;

    public OreCtrl oreCtrl { get; set; } = null!;

    public Rectangle rectTransform => (Rectangle)Transform;

    /// <summary>It is pulled out: the hollow stays in the ground.</summary>
    public void LeaveHollow()
    {
        Get<Collider2D>()!.Enabled = false;
        if (Transform.Find("hollow") is { } hollow) hollow.SetParent(Transform.Parent);
        foreach (var picture in Object.GetAllBelow<SpriteRenderer>()) picture.Order = HangingOrder;
    }

    /// <summary>An explosion was too near.</summary>
    public void Crumble()
    {
        Get<Collider2D>()!.Enabled = false;
        foreach (var picture in Object.GetAllBelow<SpriteRenderer>())
            Tweens.Make(picture, static p => p.Color, static (p, v) => p.Color = v, Look.Ink, SootTime);
        Transform.Punch(new(0, 40, 0), SootTime);
        CallLater(() => World.Effects.Play("pieces", Transform.Position), SootTime);
        Transform.ScaleTo(0, CrumbleTime).Delay(SootTime).Ease(Ease.BackIn);
        Object.Destroy(SootTime + CrumbleTime);
    }
}

public static class OreObjectFactory
{
    /// <summary>Nothing lies quite straight, but nothing has fallen over.</summary>
    private const float MostTurn = 14;

    /// <summary>One of a level, in the mine.</summary>
    public static OreCtrl Create(OreDataBase found) => Make(new OreCtrl(), new(found), GameCanvas.Mine.OrePool);

    /// <summary>One that is yet to be put somewhere.</summary>
    public static OreCtrl Create(int type) => Make(new OreCtrl(), GI.Data.OreConfig.Of(type).Clone(), GameCanvas.Mine.tempPoolRoot);

    public static Squirrel CreateSquirrel(int localtion, bool hasDiamond)
    {
        var made = Make(new Squirrel { Location = localtion }, GI.Data.OreConfig.Of(hasDiamond ? OreKind.Squirrel_Diamond : OreKind.Squirrel)
            .Clone(), GameCanvas.Mine.OrePool);
        made.Init();
        return made;
    }

    private static T Make<T>(T made, OreData data, Transform place) where T : OreCtrl
    {
        var view = World.Current.Instantiate(TemplateConfig.OreObjects(data.Type), place);
        made.data = data;
        made.view = view.GetOrAdd<OreView>();
        made.view.oreCtrl = made;
        if (made is not Squirrel) view.Transform.LocalEuler = new(0, 0, World.Current.Dice.Range(-MostTurn, MostTurn));
        return made;
    }
}

/// <summary>Runs to and fro through one of the burrows. Some carry a diamond.</summary>
public sealed class Squirrel : OreCtrl
{
    private const float Reach = 800, Highest = 450, Apart = 200;
    private const int Quickest = 5, Slowest = 9;

    /// <summary>Where there are burrows: high up the claw hangs, and others would hide too much.</summary>
    public static readonly int[] Lanes = [2, 3, 6, 7];

    private Tween? tween;

    /// <summary>0 to 7: two for each burrow, the even ones from the left.</summary>
    public int Location { get; set; }

    public bool IsLeft => Location % 2 == 0;

    public bool IsMoving { get; private set; }

    /// <summary>Units a second, to the right.</summary>
    public float Speed { get; private set; }

    public override Vector2 Place => view.rectTransform.AnchoredPosition;

    private static LevelGManager Level => GameManager.Instance!.levelManager;

    public static float HeightOf(int location) => Highest - Apart * (location / 2);

    public void Init()
    {
        view.rectTransform.AnchoredPosition = new(IsLeft ? -Reach : Reach, HeightOf(Location));
        view.Get<SquirrelFigure>()!.Run(IsLeft, data.Type == OreKind.Squirrel_Diamond);
        MoveToTarget();
    }

    public void MoveToTarget()
    {
        if (IsMoving) return;
        IsMoving = true;
        var seconds = World.Current.Dice.Range(Quickest, Slowest + 1);
        Speed = (IsLeft ? 2 : -2) * Reach / seconds;
        tween = view.rectTransform.SlideTo(new(IsLeft ? Reach : -Reach, Place.Y), seconds).Ease(Ease.Linear).OnDone(Leave);
    }

    /// <summary>It runs no further, and won't be back.</summary>
    public void KillAnimation()
    {
        IsMoving = false;
        tween?.Kill();
    }

    public override void ClearSelf()
    {
        KillAnimation();
        base.ClearSelf();
    }

    private void Leave()
    {
        IsMoving = false;
        Level.SquirrelQueue.Enqueue(data.Type);
        Level.oreList.Remove(this);
        Level.CheckQueue();
        base.ClearSelf();
    }
}

/// <summary>What one sees of a squirrel.</summary>
public sealed class SquirrelFigure : Component
{
    private const float Aside = 90, AwayTime = 0.9f;

    public Transform plain = null!, withDiamond = null!;

    private Transform figure = null!;

    public void Run(bool toRight, bool hasDiamond)
    {
        figure = hasDiamond ? withDiamond : plain;
        (hasDiamond ? plain : withDiamond).Object.SetActive(false);
        figure.LocalEuler = new(0, toRight ? Aside : -Aside, 0);
    }

    /// <summary>It hangs there, and looks at us.</summary>
    public void Hang()
    {
        figure.LocalTurnTo(new Vector3(0, 165, 0), 0.15f);
        figure.Object.Feel(Mood.Surprised);
        figure.Object.GetBelow<ClipPlayer>()!.Play("scared", 0.1f);
    }

    /// <summary>Nobody harms a squirrel: it waves and hops away.</summary>
    public void Leave()
    {
        Transform.SetParent(GameCanvas.Mine.OrePool);
        figure.Object.Feel(Mood.Grin);
        figure.Object.GetBelow<ClipPlayer>()!.Play("wave", 0.1f);
        Transform.JumpTo(Transform.Position + new Vector3(-5, 1, 0), 1.5f, AwayTime, 2);
        Object.Destroy(AwayTime);
    }
}
