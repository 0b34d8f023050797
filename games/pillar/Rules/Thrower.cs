namespace PillarRace;

/// <summary>Throws knives into one side of the tower, from slot to slot. They are the steps of the ball on that side.</summary>
public abstract class Thrower : PillarPart
{
    public const float SlotHeight = 0.5f;

    /// <summary>Shows the next slot.</summary>
    public SceneObject miaozhun = null!;

    /// <summary>After a mishap one more than this many are pulled out.</summary>
    public int banumzon = 4;

    private const float FirstThrow = 0.1f;

    private float batime;
    private int banum;

    /// <summary>One for each slot that was reached.</summary>
    public List<DaoziScr> _arrdao { get; } = [];

    /// <summary>The marks of all slots.</summary>
    public List<SceneObject> _caoarr { get; } = [];

    /// <summary>The next slot; those below it have their knives.</summary>
    public int chanum { get; protected set; }

    /// <summary>The colour of the next knife: it changes while the ball jumps high.</summary>
    public int tuonum;

    /// <summary>Ready to throw. Otherwise knives are pulled out.</summary>
    public bool isclick { get; protected set; } = true;

    public int SlotCount => 2 * Game.changezi.gezinum;

    public abstract BallScr Ball { get; }

    /// <summary>1 on the right, -1 on the left.</summary>
    protected abstract int Side { get; }

    /// <summary>How far above the slot the ball must be.</summary>
    protected abstract float Gap { get; }

    /// <summary>Knives pulled out in a second.</summary>
    protected abstract float PullRate { get; }

    protected abstract SceneObject Mark { get; }
    protected abstract SceneObject Knife { get; }
    protected abstract BanCiControl Pieces { get; }

    /// <summary>The first knife comes by itself, so that the ball has something to land on.</summary>
    public virtual void OnsetChadao() => CallLater(Chayidao, FirstThrow);

    /// <summary>Throws the knife in hand, unless a script has just hidden whoever throws.</summary>
    public virtual void Chayidao()
    {
        if (!IsActive) return;
        if (chanum >= SlotCount)
        {
            Log.Info("游戏完成，结束啦");
            return;
        }

        var slot = chanum;
        var knife = _arrdao[chanum];
        var height = knife.Transform.Position.Y;
        if (Ball.Transform.Position.Y - height <= Gap)
        {
            Stab(knife);
            chanum = slot + 1;
            return;
        }

        var bounces = Pieces.Getistui(height);
        if (bounces) OnBounceAhead();
        OnThrow(height, bounces);
        knife.Charu(bounces ? () => Bounce(height, knife) : () => Stick(height));
        chanum = slot + 1;
        if (chanum == SlotCount)
        {
            Win();
            return;
        }

        if (chanum == _arrdao.Count) Getdao();
        _arrdao[chanum].Object.SetActive(!bounces);
    }

    /// <summary>Makes the knife of the next slot.</summary>
    public void Getdao()
    {
        var knife = World.Instantiate(Knife, Transform).Get<DaoziScr>()!;
        knife.Object.SetActive(true);
        knife.Onset(this, chanum, Side);
        _arrdao.Add(knife);
    }

    /// <summary>The mark of the next slot goes there.</summary>
    public void ShowMiaoZhun()
    {
        miaozhun.Transform.Position = new(0, chanum * SlotHeight, 0);
        miaozhun.SetActive(chanum < SlotCount);
        ShowCao();
    }

    /// <summary>Each slot that has its knife is marked.</summary>
    public void ShowCao()
    {
        for (var slot = 0; slot < _caoarr.Count; slot++) _caoarr[slot].SetActive(slot < chanum);
    }

    protected abstract void Win();
    protected abstract void OnThrow(float height, bool bounces);
    protected abstract void OnBounceAhead();

    /// <summary>It hits the ball instead of the slot.</summary>
    protected virtual void Stab(DaoziScr knife)
    {
        Ball.BeiZha(Ball.Transform.Position with { X = 0.65f * Side });
        knife.Charu(null);
    }

    /// <summary>It has arrived.</summary>
    protected virtual void Stick(float height)
    {
        Pieces.Zhaci(height);
        ShowMiaoZhun();
    }

    /// <summary>It has met a red piece.</summary>
    protected virtual void Bounce(float height, DaoziScr knife)
    {
        Pieces.Zhaci(height);
        knife.Object.SetActive(false);
        ShowMiaoZhun();
    }

    /// <param name="seconds">Until the first one is pulled out.</param>
    protected void PullOut(float seconds) => (isclick, batime, banum) = (false, 1 - seconds * PullRate, banumzon);

    protected virtual void BaChuOnedao()
    {
        chanum--;
        _arrdao[chanum].Bachu();
        ShowMiaoZhun();
    }

    protected virtual void BadaoOver()
    {
        isclick = true;
        _arrdao[chanum].Show();
        Ball.HuiFu();
    }

    protected override void OnStart()
    {
        for (var slot = 0; slot < SlotCount; slot++)
            _caoarr.Add(World.Instantiate(Mark, new(0, slot * SlotHeight, 0), parent: Transform));
        Getdao();
        ShowMiaoZhun();
    }

    protected override void OnUpdate()
    {
        if (isclick) return;
        batime += PullRate * Clock.Delta;
        if (batime <= 1) return;
        // The lowest one stays.
        if (banum < 0 || chanum < 2)
        {
            BadaoOver();
            return;
        }

        BaChuOnedao();
        batime = 0;
        banum--;
    }
}
