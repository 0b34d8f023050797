namespace DiviveZeri.JaroGridWorm;

/// <summary>One piece of the worm.</summary>
public sealed class WormPart : GridMono
{
    private const float LookAside = 24;
    private const float LookUp = 16;
    private const float BumpWay = 0.16f;

    private readonly Dictionary<SceneObject, SceneObject> models = [];
    private SceneObject? shown;
    private float angle;

    public EWormPart eType { get; private set; }

    /// <summary>Where the part before it lies.</summary>
    public ENear eNear1 { get; private set; }

    /// <summary>Where the part after it lies.</summary>
    public ENear eNear2 { get; private set; }

    /// <summary>Something to eat is beside it, and its mouth is open.</summary>
    [field: NotStored] public bool hasingFood { get; set; }

    public void UpdateState(WormPart? previous, WormPart? next, EWormPart type)
    {
        eType = type;
        eNear1 = SideOf(previous);
        eNear2 = SideOf(next);
    }

    public void UpdateRender(WormPartSkin skin)
    {
        angle = skin.angle;
        if (skin.model is var model && model != null) Show(model);
    }

    /// <summary>The same part with another face.</summary>
    public void Show(SceneObject template)
    {
        if (!models.TryGetValue(template, out var model))
        {
            model = models[template] = World.Instantiate(template, rotator);
            // Toys look along z, and the player is on the other side.
            model.Transform.LocalEuler = new(0, 180, 0);
        }

        if (shown != null) shown.SetActive(false);
        (shown = model).SetActive(true);
        // Only the neck of a head turns, its face stays upright and looks where it goes.
        rotator!.LocalEuler = new(0, 0, eType == EWormPart.Head ? 0 : angle);
        if (eType != EWormPart.Head) return;
        var (up, right) = MathF.SinCos(angle * MathF.PI / 180);
        if (model.Transform.Find("neck") is { } neck) neck.LocalEuler = new(0, 0, -angle);
        if (model.Transform.Find("head") is { } head) head.LocalEuler = new(-LookUp * up, -LookAside * right, 0);
    }

    /// <summary>A wall, or itself: it knocks its nose.</summary>
    public void HeadPlayCannotMoveAnim(Cell dir)
    {
        rotator!.KillTweens();
        rotator!.LocalPosition = Vector3.Zero;
        rotator!.Punch(new(dir.X * BumpWay, dir.Y * BumpWay, 0), 0.3f, 6);
    }

    public void Blink(float seconds)
    {
        if (shown != null && shown.Transform.FindDeep("eyes") is { } eyes) eyes.ScaleTo(new Vector3(1, 0.1f, 1), seconds).PingPong(2);
    }

    /// <summary>It has gone home.</summary>
    public void Disappear() => rotator!.Object.SetActive(false);

    /// <summary>Back again, small and happy, with its neck in the house, whichever way it came.</summary>
    public void Greet(Vector3 place)
    {
        Appear();
        if (shown!.Transform.Find("neck") is { } neck) neck.LocalEuler = new(0, 0, -90);
        if (shown!.Transform.Find("head") is { } head) head.LocalEuler = Vector3.Zero;
        rotator!.KillTweens();
        rotator!.Position = place + new Vector3(0, 0.1f, -1.2f);
        rotator!.LocalScale = Vector3.Zero;
        rotator!.ScaleTo(0.62f, 0.35f).Ease(Ease.BackOut);
    }

    public void Appear() => rotator!.Object.SetActive(true);

    protected override void Vanish()
    {
        if (GetAbove<Worm>() is { } worm) worm.partList.Remove(this);
        base.Vanish();
    }

    private ENear SideOf(WormPart? other)
    {
        if (other == null) return ENear.None;
        var way = other.gridIndex - gridIndex;
        return way == Cell.Left ? ENear.Left : way == Cell.Down ? ENear.Down : way == Cell.Right ? ENear.Right : way == Cell.Up ? ENear.Up : ENear.Error;
    }
}
