namespace PillarRace;

/// <summary>Has the pieces that guard one side of the tower as its children.</summary>
public class BanCiControl : PillarPart
{
    private const float Reach = 0.2f;

    private readonly List<Piece> pieces = [];

    /// <summary>Whether a knife at this height bounces off.</summary>
    public bool Getistui(float yzhi) => pieces.Exists(piece => IsAt(piece, yzhi) && piece.TuiDaoFlag());

    /// <summary>One has arrived there: what was in its way breaks, what was not stands still from now on.</summary>
    public void Zhaci(float yzhi)
    {
        foreach (var piece in pieces.FindAll(piece => IsAt(piece, yzhi)))
        {
            pieces.Remove(piece);
            if (piece.ZhaFlag()) piece.ZhaPo();
            else piece.FeiHui();
        }
    }

    protected override void OnCreate()
    {
        foreach (var child in Transform)
            if (child.Object.IsSelfActive && child.Object.Get<Piece>() is { } piece) pieces.Add(piece);
    }

    private static bool IsAt(Piece piece, float height) => MathF.Abs(piece.Transform.Position.Y + 0.25f - height) < Reach;
}

/// <summary>That of the rival.</summary>
public sealed class AIBanCiColor : BanCiControl;

/// <summary>Covers a slot from time to time. While it is red, no knife gets through it.</summary>
public abstract class Piece : PillarPart
{
    private float istinetime = 1;
    private BanCiColor bancolor = null!;
    private SceneObject posui = null!;

    /// <summary>How often it moves in a second.</summary>
    protected const float Rate = 0.5f;

    /// <summary>In the way of a knife, which breaks it.</summary>
    public abstract bool ZhaFlag();

    /// <summary>And the knife is lost too.</summary>
    public bool TuiDaoFlag() => ZhaFlag() && bancolor.yantype == PieceColor.Red;

    public void ZhaPo()
    {
        posui.Transform.SetParent(Transform.Parent);
        posui.SetActive(true);
        posui.Get<CiEff>()!.OnShow(TuiDaoFlag());
        Object.Destroy();
    }

    public void FeiHui()
    {
        Log.Info("被毁");
        Transform.KillTweens();
        bancolor.BianHui();
    }

    protected abstract void Go();

    protected override void OnCreate() => (bancolor, posui) = (Get<BanCiColor>()!, Transform.Find("sting2_break")!.Object);

    protected override void OnUpdate()
    {
        if (bancolor.yantype == PieceColor.Grey) return;
        istinetime += Rate * Clock.Delta;
        if (istinetime <= 1) return;
        istinetime = 0;
        Go();
    }
}

/// <summary>Swings aside and back, like a shutter.</summary>
public sealed class BanCiScrAa : Piece
{
    private const float Aside = 270, Seconds = 0.5f;

    private bool isFront = true;

    public override bool ZhaFlag() => isFront;

    protected override void Go()
    {
        isFront = !isFront;
        Transform.LocalTurnTo(new Vector3(0, isFront ? 0 : Aside, 0), Seconds);
    }
}

/// <summary>Slides from one side to the other, like a drawer. It covers the slot only on its way.</summary>
public sealed class BanCiScrBb : Piece
{
    private const float Way = 1.2f, Seconds = 1;

    private bool isSliding;
    private int side = -1;

    public override bool ZhaFlag() => isSliding;

    protected override void Go()
    {
        isSliding = true;
        side = -side;
        Transform.LocalMoveZTo(side * Way, Seconds).OnDone(() => isSliding = false);
    }
}

public enum PieceColor
{
    Blue,
    Red,
    Grey,
}

/// <summary>Blue and red by turns. One also sees it by the spikes.</summary>
public sealed class BanCiColor : PillarPart
{
    private const float Rate = 0.2f, FadeSeconds = 0.6f;

    public static readonly Color Red = new(0.8962f, 0.1623f, 0.1479f), Blue = new(0.2559f, 0.3075f, 0.6698f);

    public MeshRenderer _render = null!;

    /// <summary>Of the red one, and of the blue one.</summary>
    public SceneObject spikes = null!, dots = null!;

    private float istinetime = 1;

    public PieceColor yantype { get; private set; } = PieceColor.Red;

    /// <summary>The other colour.</summary>
    public void Bianse()
    {
        if (yantype == PieceColor.Blue) BianHong();
        else if (yantype == PieceColor.Red) BianLan();
    }

    public void BianHong() => Become(PieceColor.Red, Red);

    public void BianLan() => Become(PieceColor.Blue, Blue);

    /// <summary>For good.</summary>
    public void BianHui() => Become(PieceColor.Grey, Color.White);

    protected override void OnUpdate()
    {
        if (yantype == PieceColor.Grey) return;
        istinetime += Rate * Clock.Delta;
        if (istinetime <= 1) return;
        istinetime = 0;
        Bianse();
    }

    private void Become(PieceColor next, Color paint)
    {
        yantype = next;
        _render.KillTweens();
        _render.ColorTo(paint, FadeSeconds);
        spikes.SetActive(next == PieceColor.Red);
        dots.SetActive(next == PieceColor.Blue);
    }
}
