/*
 * Lets an ordinary enemy dash at a smaller player that enters its search trigger, and sends it
 * back to its old course when the player leaves. Two trigger handlers, hooked up in OnStart, drive
 * it: entering may start Dash, leaving starts Return. They share isSprintOver, which holds the
 * return back until the dash sequence has ended. The dash itself is only tweens and a new
 * destination; the eating is done by CEatFishFish.
 */
using System.Collections;
using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>Shoots at the player when he comes near and is smaller. One sees it coming.</summary>
public sealed class CEatFishAI : QuibMono
{
    private const float Rest = 10;
    private const float TurnSeconds = 0.7f;
    private const float DashWay = 6;
    private const float DashSeconds = 1.5f;

    public CEatFishFish? fish;

    /// <summary>So far it swims by itself.</summary>
    public float distance = 120;

    public QuibFunc_OnTriggerEnter2D? serachTriggerEnter2D;
    public QuibFunc_OnTriggerExit2D? serachTriggerExit2D;

    /// <summary>The sign over its head.</summary>
    public SpriteRenderer? gantanhao;

    private Vector3 temp;
    private float tempRotateZ;
    private bool isSprintOver;

    /// <summary>It does not shoot again so soon.</summary>
    [field: NotStored] public bool isColdTime { get; private set; }

    public void StopSearch()
    {
        // Drops the handler for entering only, so a fish that is already dashing still turns back
        // when the player leaves.
        if (serachTriggerEnter2D != null) serachTriggerEnter2D.onTriggerEnter = null;
    }

    protected override void OnStart()
    {
        if (fish!.FishType != EFishType.NormalEnemy) return;
        temp = fish.destination;
        tempRotateZ = Transform.Euler.Z;
        if (gantanhao != null) gantanhao.Object.SetActive(false);
        if (serachTriggerEnter2D != null) serachTriggerEnter2D.onTriggerEnter += OnSearchTriggerEnter;
        if (serachTriggerExit2D != null) serachTriggerExit2D.onTriggerExit += OnSearchTriggerExit;
    }

    private void OnSearchTriggerEnter(Collider other)
    {
        // Strictly smaller: at 30 against 30 it stays calm.
        if (!isColdTime && !fish!.isBeingEat && other.Object.GetAbove<CEatFishFish>() is { FishType: EFishType.Player } target
            && target.fishValue < fish.fishValue) Dash(target.Transform.Position);
        CallLater(() => isColdTime = false, Rest);
    }

    private void Dash(Vector3 target)
    {
        isSprintOver = false;
        isColdTime = true;
        var way = Vector3.Normalize(target - Transform.Position);
        // The angle has no sign, so side supplies it, mirrored for a fish that faces left. Facing
        // right with the player 30 degrees below, side is positive and turn becomes -30; facing
        // left, below comes out negative too.
        var turn = Maths.Angle(way, Transform.Right);
        // The dash covers 6 units, whether the player was nearer or farther than that.
        var end = Transform.Position + way * DashWay;
        var side = Vector3.Cross(way, Transform.Right).Z;
        if (Transform.Right.X > 0 ? side > 0 : side <= 0) turn = -turn;

        if (gantanhao != null)
        {
            gantanhao.Object.SetActive(true);
            gantanhao.Color = gantanhao.Color with { A = 0 };
            gantanhao.OpacityTo(1, 0.5f);
            gantanhao.Transform.ShakeScale(Vector3.One * 0.3f, 1);
        }

        // The turn runs from 0.5 to 1.2 seconds and the dash from 1.5 to 3, so the player has a
        // second and a half to get away.
        this.Sequence()
            .Insert(0.5f, Transform.TurnTo(Transform.Euler with { Z = turn }, TurnSeconds))
            .Insert(1.2f, Transform.Shake(new(0.3f), 0.3f, 15))
            .CallAt(1.25f, () =>
            {
                if (fish!._skeletonAnim is { IsDestroyed: false } skin) skin.Dash();
                if (Root.Any<QuibSfxMgr>() is { } sounds) sounds.PlaySfx("fish dash");
            })
            .Insert(1.5f, Transform.MoveTo(end, DashSeconds))
            .OnDone(() => isSprintOver = true);
        fish!.destination = target;
    }

    private void OnSearchTriggerExit(Collider other)
    {
        if (other.Object.GetAbove<CEatFishFish>() is { FishType: EFishType.Player }) StartRoutine(Return());

        IEnumerator Return()
        {
            while (!isSprintOver) yield return null;
            fish!.destination = temp;
            Transform.TurnTo(Transform.Euler with { Z = tempRotateZ }, TurnSeconds);
            if (gantanhao != null) gantanhao.OpacityTo(0, 0.5f);
        }
    }
}
