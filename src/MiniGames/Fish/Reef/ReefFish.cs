using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>What the fish of all three games have: a look, a number that decides who eats whom, and a way to eat.</summary>
public abstract class ReefFish : QuibMono
{
    private const float SwallowSeconds = 1;
    private const float BiteDistance = 0.5f;
    private const float ShrinkDelay = 0.2f;
    private const float Swallowed = 0.2f;

    /// <summary>The number over it.</summary>
    public BubbleFightFollow? fightGo;

    [NotStored] public BubbleFightFollow? currentfight;

    /// <summary>Its look, which also opens and closes its mouth.</summary>
    [NotStored] public FishSkin? _skeletonAnim;

    /// <summary>The bubbles that it leaves behind where it swims.</summary>
    private SceneObject? trail;

    /// <summary>The stronger eats the weaker.</summary>
    public abstract int Strength { get; }

    protected ZoraZavGameMgr Game => Root.Any<ZoraZavGameMgr>()!;

    /// <summary>Behind the others when it is about to be eaten.</summary>
    public void SetDisplayLayer(bool isWaitToEat)
    {
        if (_skeletonAnim != null) _skeletonAnim.SetOrder(isWaitToEat ? -1 : 0);
    }

    public void HideFightUI()
    {
        if (currentfight != null) currentfight.Object.SetActive(false);
    }

    public void DestroyFightUI()
    {
        if (currentfight != null) currentfight.Object.Destroy();
    }

    /// <summary>Makes the number over it.</summary>
    protected void AddLabel()
    {
        if (fightGo == null || Root.Any<UIMgr>() is not { gameCanvas: { } canvas }) return;
        currentfight = World.Instantiate(fightGo, canvas.Transform);
        currentfight.Object.SetActive(true);
        currentfight.Init(Transform);
    }

    /// <summary>Changes its look.</summary>
    protected void Dress(int skin, Transform parent)
    {
        if (_skeletonAnim != null) _skeletonAnim.Object.Destroy();
        _skeletonAnim = Root.Any<FishSuitCache>()!.GetSkeletonById(skin, parent);
    }

    protected void OpenMouth(bool open)
    {
        if (_skeletonAnim != null) _skeletonAnim.Open = open;
    }

    /// <summary>Swims onto another fish, which vanishes in its mouth.</summary>
    protected void Swallow(ReefFish prey, Action onBite, Action onDone)
    {
        var hasBitten = false;
        Transform.MoveTo(prey.Transform.Position, SwallowSeconds).OnUpdate(() =>
        {
            if (hasBitten || prey == null || Distance(prey.Transform.Position) >= BiteDistance) return;
            hasBitten = true;
            OpenMouth(false);
            onBite();
        }).OnDone(onDone);
        prey.Transform.ScaleTo(Swallowed, SwallowSeconds).Delay(ShrinkDelay);
    }

    protected float Distance(Vector3 place) => Vector2.Distance(Transform.Position.AsVector2(), place.AsVector2());

    protected void PlaySfx(string sound)
    {
        if (Root.Any<QuibSfxMgr>() is { } sounds) sounds.PlaySfx(sound);
    }

    protected void Shake(HapticType how)
    {
        if (Root.Any<VibrationMgr>() is { } device) device.PlayPreset(how);
    }

    protected void PlayVfx(string effect, float seconds, Vector3 place)
    {
        if (Root.Any<QuibVfxMgr>() is { } effects) effects.PlayVfxForAWhile(effect, seconds, place);
    }

    protected void AddTrail() =>
        trail = Root.Any<VfxMgr>()!.PlayVfxWithFollow("EF_ZoraZav_07youdongpaopao", Transform.Position, Quaternion.Identity, Transform, Vector3.Zero);

    protected override void OnDestroy()
    {
        if (trail != null && FindRoot() is { Pools: { } pools }) pools.releaseObject(trail);
        DestroyFightUI();
        base.OnDestroy();
    }
}
