using Quib;

namespace DiviveZeri.ZoraZav.Bubble;

/// <summary>The water before a fish from which it sucks bubbles into its mouth.</summary>
public sealed class AdsorptionBubble : QuibMono
{
    private const float PullRate = 8;

    /// <summary>So near to the mouth a bubble counts.</summary>
    public float ReachedDistance = 0.8f;

    /// <summary>Shows the stream; it is made for water that reaches one unit.</summary>
    public Emitter? effect;

    private readonly List<Collider> found = [];
    private BaseFish? fish;
    private ReceiveJoyStick? stick;
    private Vector2 detectBoxSize;
    private float offset;

    /// <summary>It does not suck.</summary>
    [field: NotStored] public bool pause { get; private set; }

    /// <summary>It is tilted like the player.</summary>
    public float detectAngle => stick == null ? 0 : stick.currentAngle;

    private Vector3 Mouth => Transform.Position;

    /// <param name="offset">How far ahead of the mouth the middle of that water is.</param>
    public void Init(float size_x, float size_y, float offset)
    {
        fish = GetAbove<BaseFish>(true);
        detectBoxSize = new(size_x, size_y);
        this.offset = offset;
        if (effect == null) return;
        var reach = offset + size_x / 2;
        effect.Transform.LocalPosition = new(reach, 0, 0);
        effect.Transform.LocalScale = new(reach);
    }

    public void SwitchState(bool toPause) => pause = toPause;

    protected override void OnFixedUpdate()
    {
        if (pause || fish == null) return;
        if (stick == null) stick = GetAbove<ReceiveJoyStick>();
        found.Clear();
        var turn = Rotation.FromEuler(0, 0, detectAngle);
        var center = Mouth + Vector3.Transform(Transform.Right * offset, turn);
        World.Physics2D.OverlapAll(Probe.Box(new(detectBoxSize, 1), turn), center with { Z = 0 }, LayerUtils.GetFD_Bubble_BubbleMask(), true, found);
        foreach (var bubble in found)
        {
            var place = bubble.Transform;
            if (Vector2.Distance(place.Position.AsVector2(), Mouth.AsVector2()) < ReachedDistance)
            {
                bubble.Object.GetOrAdd<BubbleFakeFly>().FakeReachProgress(Transform);
                fish.AddFightWithBubble();
                // It may have become somebody else, who begins anew.
                if (pause) return;
            }
            else place.Position = Maths.Blend(place.Position, Mouth with { Z = place.Position.Z }, PullRate * Clock.Delta);
        }
    }
}

/// <summary>A bubble that is counted flies the rest of its way.</summary>
public sealed class BubbleFakeFly : QuibMono
{
    private const float Rate = 15;
    private const float Close = 0.5f;

    private Transform? target;

    public void FakeReachProgress(Transform trans)
    {
        target = trans;
        // Nobody finds it again.
        Get<Collider2D>()!.Enabled = false;
    }

    protected override void OnUpdate()
    {
        if (target == null) return;
        if (Vector2.Distance(Transform.Position.AsVector2(), target.Position.AsVector2()) < Close)
        {
            target = null;
            Object.SetActive(false);
        }
        else Transform.Position = Maths.Blend(Transform.Position, target.Position, Rate * Clock.Delta);
    }
}

/// <summary>On the player: pulls in fish and bubbles as long as there are any near.</summary>
public sealed class BubbleMagnet : BaseItem
{
    private const float Reach = 5;
    private const float Close = 1;
    private const float PullRate = 8;
    private const float Small = 0.25f;

    private readonly List<Collider> found = [];

    /// <summary>What it has gathered.</summary>
    [field: NotStored] public int totalNum { get; private set; }

    public override void SendEndItem()
    {
        base.SendEndItem();
        Root.Any<MessageCenter>()!.SendMessage(BubbleMessageType.ItemDone, new ItemMsgPackage(totalNum, ItemType.Magnet));
    }

    protected override void OnUpdate()
    {
        if (itemEffectDone) return;
        found.Clear();
        var place = Transform.Position;
        World.Physics2D.OverlapAll(Probe.Ball(Reach), place with { Z = 0 }, LayerUtils.GetFD_Bubble_FishMask() | LayerUtils.GetFD_Bubble_BubbleMask(),
            true, found);
        var pulls = false;
        foreach (var near in found)
        {
            var fish = near.Object.Get<BaseFish>();
            if (fish == null ? near.Object.Tag != ZoraZavString.FS_Bubble_Bubble_Tag : fish.FishType == FishType.Player) continue;
            pulls = true;
            if (Vector2.Distance(near.Transform.Position.AsVector2(), place.AsVector2()) < Close)
            {
                totalNum += fish == null ? 1 : fish.Strength;
                if (fish != null) fish.Die();
                else near.Object.SetActive(false);
                continue;
            }

            near.Transform.Position = Maths.Blend(near.Transform.Position, place with { Z = near.Transform.Position.Z }, PullRate * Clock.Delta);
            if (fish == null) continue;
            fish.SetDisplayLayer(true);
            fish.Transform.LocalScale = Maths.Approach(fish.Transform.LocalScale, new(Small), Clock.Delta);
        }

        if (!pulls) SendEndItem();
    }
}
