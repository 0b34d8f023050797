using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>
/// The look of a fish, and what it shows by mouth, fins and face: its appetite when the player is smaller, its fear when he is bigger.
/// It is always seen a little from the front, whichever way the fish swims.
/// </summary>
public sealed class FishSkin : QuibMono
{
    private const float LookInterval = 0.2f;
    private const float Sight = 4.5f;
    private const float ToRight = 112;
    private const float ToLeft = 68;

    /// <summary>The toy, which knows the motions below.</summary>
    public ClipPlayer? toy;

    private double nextLook;
    private ReefFish? fish;
    private string calm = "paddle";
    private bool open;
    private bool? isMirrored;

    /// <summary>The mouth; when it closes, something is in it.</summary>
    public bool Open
    {
        get => open;
        set
        {
            if (open == value) return;
            open = value;
            if (value) Loop("hunt");
            else toy!.Play("gulp", 0.05f);
        }
    }

    /// <summary>It is eating something small, or bubbles; kept for scripts.</summary>
    [field: NotStored] public bool IsEatGrade { get; set; }

    /// <inheritdoc cref="IsEatGrade"/>
    [field: NotStored] public bool IsBubble { get; set; }

    /// <summary>It has just got this look.</summary>
    public void Switch()
    {
        open = false;
        Loop(calm);
    }

    public void Dash() => toy!.Play("dash", 0.05f);

    /// <summary>Behind others or not.</summary>
    public void SetOrder(int order)
    {
        foreach (var part in Object.GetAllBelow<Renderer>(true)) part.Order = order;
    }

    protected override void OnStart()
    {
        fish = GetAbove<ReefFish>(true);
        // Not all in step.
        toy!.Speed = World.Dice.Range(0.85f, 1.15f);
        toy.Ended += _ => Loop(open ? "hunt" : calm);
    }

    protected override void OnUpdate()
    {
        if (Clock.Time < nextLook || fish == null) return;
        nextLook = Clock.Time + LookInterval;
        if (Root.Any<ZoraZavGameMgr>() is not { Hero: { } hero } || hero == null) return;
        if (hero == fish) return;
        var own = fish.Strength;
        var other = hero.Strength;
        if (fish.currentfight is { IsDestroyed: false } label && label != null) label.Danger = own.CompareTo(other);
        var isNear = Vector3.DistanceSquared(hero.Transform.Position, fish.Transform.Position) < Sight * Sight;
        Feel(!isNear || own == other ? "paddle" : own > other ? "hunt" : "tremble");
    }

    protected override void OnLateUpdate()
    {
        var turned = Transform.Forward.Z < 0;
        if (turned == isMirrored) return;
        isMirrored = turned;
        toy!.Transform.LocalEuler = new(0, turned ? ToLeft : ToRight, 0);
    }

    private void Feel(string next)
    {
        if (calm == next) return;
        calm = next;
        toy!.Object.Feel(next switch { "hunt" => Mood.Grim, "tremble" => Mood.Scared, _ => Mood.Usual });
        if (!open) Loop(next);
    }

    private void Loop(string motion) => toy!.Play(motion, 0.15f);
}

/// <summary>The looks of all fish, by number.</summary>
public sealed class FishSuitCache : QuibMonoSingleton<FishSuitCache>
{
    public UDictionary<int, Sprite> dic = [];
    public UDictionary<int, FishSkin> SkeletonAnimDic = [];

    public FishSkin? GetSkeletonById(int id, Transform parent)
    {
        if (SkeletonAnimDic.TryGetValue(id, out var template))
        {
            var skin = World.Instantiate(template, parent);
            skin.Object.SetActive(true);
            return skin;
        }

        Log.Warn($"There is no skin {id}.");
        return null;
    }
}
