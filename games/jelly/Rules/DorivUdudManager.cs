using System.Collections;

namespace DorivUdud;

/// <summary>Runs a level: keeps the tray in order, turns pieces into jellies, and looks at the line when all of them have come to rest.</summary>
public sealed partial class DorivUdudManager : ComponentSingleton<DorivUdudManager>
{
    private const int JellyLayer = 13;
    private const int TrayHolder = 3;
    private const int MostWithoutScrolling = 3;
    private const float TimeToLookAgain = 0.5f;

    // Sizes of a piece at rest, in the hand, and over the glass.
    public static readonly Vector3 originScale = new(0.5f);
    public static readonly Vector3 midScale = new(0.65f);
    public static readonly Vector3 targetScale = Vector3.One;

    // Set by the level.
    public Camera jellyGameCamera = null!;

    /// <summary>Shows the interface, in levels whose pieces lie on a canvas.</summary>
    public Camera? jellyUICamera;

    public Rectangle? jellyCanvas;

    public Transform jellyTemplateParent = null!;

    /// <summary>Its children are what is seen of it; the first one marks where it begins.</summary>
    public Transform line = null!;

    public Transform leftWall = null!;
    public Transform rightWall = null!;
    public Transform? guideHand;

    /// <summary>Put on top of a glass that is filled as it should be.</summary>
    public SceneObject? cherries;

    /// <summary>Less than 1 comes nearer.</summary>
    public float nearness = 1;

    public SceneObject? vfxFairWork;

    /// <summary>By <see cref="JellyType"/>, without <see cref="JellyType.Null"/>.</summary>
    public List<SceneObject> jellyList = [];

    /// <summary>By <see cref="JellySound"/>.</summary>
    public List<Sound> sfxList = [];

    /// <summary>Whether the tray closes its gaps.</summary>
    public bool isNeddOrder = true;

    /// <summary>The places in the tray, from left to right.</summary>
    private readonly List<float> childPosX = [];

    /// <summary>How often a jelly has found its place taken.</summary>
    private int count;

    /// <summary>The tray has moved.</summary>
    public event Action? ChangeJellyStartPosEvent;

    /// <summary>A piece was dropped.</summary>
    public event Action<Transform>? OrderJellyEvent;

    /// <summary>How many pieces are left.</summary>
    public int interactionObjCount { get; private set; }

    /// <summary>What was dropped, in order.</summary>
    public List<SceneObject> tempJellyList { get; } = [];

    /// <summary>The piece that hangs over the glass.</summary>
    [NotStored] public Transform? Hanging;

    /// <summary>What all jellies look at: the piece that hangs there, or the one that falls.</summary>
    public Transform? Sight => Hanging != null ? Hanging
        : tempJellyList is [.., { IsDestroyed: false } last] && !IsAtRest(last) ? last.Transform : null;

    public SoundSource sfxSource { get; private set; } = null!;

    private static DorivUdudEnter Game => DorivUdudEnter.Instance;

    private static bool IsOn => !Game.isEnd && Game.state == GAME_STATE.PLAYING;

    private Transform Tray => Transform[TrayHolder][0];

    protected override void OnCreate()
    {
        base.OnCreate();
        OnAdaptiveCamera();
        World.Input.IsMultiTouch = false;
    }

    protected override void OnStart()
    {
        sfxSource = Object.GetOrAdd<SoundSource>();
        foreach (var source in Object.GetAllBelow<SoundSource>()) source.Volume = DorivUdudEnter.bgmVolume;
        interactionObjCount = Tray.ChildCount;
        Log.Info($"interactionObjCount ={interactionObjCount}");
        Guide();
        LimitTray();
    }

    /// <summary>Long screens see more.</summary>
    public void OnAdaptiveCamera()
    {
        jellyGameCamera.HalfHeight = nearness * (DeviceInfo.CurrentDevice(World.Device.ScreenSize) <= DeviceType.Normal ? 7.5f : 9);
        if (jellyUICamera != null) jellyUICamera.HalfHeight = jellyGameCamera.HalfHeight;
    }

    public void PlaySFX(JellySound sound) => sfxSource.PlayOnce(sfxList[(int)sound]);

    public void CreateJelly(JellyType type, Vector3 position, float height, float turn)
    {
        if (type != JellyType.Null && (int)type <= jellyList.Count)
        {
            var place = new Vector3(position.X, height, 0);
            tempJellyList.Add(World.Instantiate(jellyList[(int)type - 1], place, Rotation.FromEuler(0, 0, turn), jellyTemplateParent));
        }

        PlaySFX(JellySound.Splat);
        Leave();
    }

    /// <summary>One less waits in the tray.</summary>
    public void Leave()
    {
        if (--interactionObjCount != 0) return;
        Log.Info(new('>', 64));
        GameOver();
    }

    /// <summary>A piece has left the tray.</summary>
    public void Drop(Transform piece)
    {
        CloseGap(piece.Parent!);
        OrderJellyEvent.Tell(piece);
        GameSigns.HideHint(World);
    }

    public void TellTrayMoved() => ChangeJellyStartPosEvent.Tell();

    public void KillTweens()
    {
        lineTween?.Kill();
        KillGuide();
    }

    public void WaitTime(float seconds, Action action) => StartRoutine(WaitAndExecute(seconds, action));

    public static IEnumerator WaitAndExecute(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }

    /// <summary>What lies under a place as the player sees it, at a depth of its own.</summary>
    public Vector3 UiToWorld(Vector3 target, float z)
    {
        var distance = jellyGameCamera.WorldToScreen(Transform.Position).Z;
        return jellyGameCamera.ScreenToWorld(jellyGameCamera.WorldToScreen(target) with { Z = distance }) with { Z = z };
    }

    /// <summary>Holds a jelly in the air while another one is in its place, and waits longer each time before it looks again.</summary>
    public void ChangeCollider(SceneObject jelly)
    {
        if (jelly == null) return;
        var box = Probe.Box(jelly.Get<Collider>()!.Bounds.Size / 2);
        var isTaken = World.Physics2D.OverlapAll(box, jelly.Transform.Position, 1 << JellyLayer).Exists(other => !other.Transform.IsBelow(jelly.Transform));
        Hold(jelly, isTaken);
        count = isTaken ? count + 1 : 0;
        if (isTaken) WaitTime(count * TimeToLookAgain, () => ChangeCollider(jelly));
    }

    /// <summary>A held jelly stays where it is, and nothing but its own trigger feels the others.</summary>
    public static void Hold(SceneObject jelly, bool isHeld)
    {
        foreach (var part in jelly.GetAllBelow<Collider>(true)) part.Enabled = !isHeld || part.Object == jelly;
        jelly.Get<Body2D>()!.Frozen = isHeld ? Axes.All : Axes.None;
    }

    private void CloseGap(Transform slot)
    {
        if (!isNeddOrder) return;
        if (Tray.ChildCount <= MostWithoutScrolling)
        {
            if (InteractionObjDrag.Instance is var drag && drag != null) drag.isCanDrag = false;
            return;
        }

        GetChildAndPos();
        slot.KillTweens();
        slot.SetParent(Tray.Parent);
        // The others move up, wherever they are on their way, and also where a script has taken one away.
        Tween? move = null;
        for (var i = 0; i < Tray.ChildCount; i++)
        {
            if (Tray[i].LocalPosition.X == childPosX[i]) continue;
            Tray[i].KillTweens();
            move = Tray[i].LocalMoveXTo(childPosX[i], 0.2f);
        }

        if (move is null) Settle();
        else move.OnDone(Settle);

        void Settle()
        {
            LimitTray();
            TellTrayMoved();
        }
    }

    /// <summary>A script may have added some.</summary>
    private void GetChildAndPos()
    {
        for (var i = childPosX.Count; i < Tray.ChildCount; i++) childPosX.Add(Tray[i].LocalPosition.X);
    }

    private void LimitTray()
    {
        GetChildAndPos();
        if (InteractionObjDrag.Instance is var drag && drag != null && Tray.ChildCount > 0) drag.endPosX = 2 - childPosX[Tray.ChildCount - 1];
    }
}
