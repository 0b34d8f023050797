using Quib;

namespace DiviveZeri.JaroNodeRope;

public enum EPointType
{
    Normal,

    /// <summary>Whoever builds up to it has won.</summary>
    Finish,

    /// <summary>It belongs to something of the level.</summary>
    Prop,
}

/// <summary>A joint of the tower.</summary>
public sealed class JaroNodeRopePoint : QuibMono
{
    private const float WorkingDrag = 200;

    /// <summary>A joint without one stays where it is, and beams to it keep the length that they have.</summary>
    public Body2D? rig2D;
    public EPointType type;

    /// <summary>Beams can be tied to it.</summary>
    public bool isActive = true;

    /// <summary>It belongs to the tower, or is tied to it.</summary>
    public bool isMainPoint;

    /// <summary>A beam was tied to it.</summary>
    public bool isConnected;

    public SceneObject? normalSprite;
    public SceneObject? blackSprite;

    private int working;

    public List<JaroNodeRopeLine> listConLines { get; } = [];

    public List<JaroNodeRopePoint> listConPoints { get; } = [];

    /// <summary>It does not move any more.</summary>
    public bool isFixed { get; private set; }

    public Vector3 Place => rig2D == null ? Transform.Position : rig2D.DrawnPosition;

    /// <summary>A beam that is still stretching holds it in the air.</summary>
    public void Work(int change)
    {
        working += change;
        rig2D!.Drag = working > 0 ? WorkingDrag : 1;
    }

    public void SetBlack() => Show(true);

    public void SetNormal() => Show(false);

    public void OnFixed()
    {
        if (isFixed) return;
        isFixed = true;
        SetBlack();
        if (rig2D != null) rig2D.Kind = BodyKind.Static;
        Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("003_MINI_EF_build_02_lianjiedian", 0.8f, Transform.Position, scaler: new(0.5f));
    }

    private void Show(bool black)
    {
        if (normalSprite != null) normalSprite.SetActive(!black);
        if (blackSprite != null) blackSprite.SetActive(black);
    }
}
