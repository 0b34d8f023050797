/*
 * Takes a level from its first piece to its verdict. OnStart counts the pieces in the tray and
 * notes where the slots lie; Drop closes the gap a piece leaves and tells listeners. CreateJelly
 * puts a jelly in the scene and lowers the count, and at 0 it starts ChangeWinOrFail, which waits
 * for rest and casts a ray along the line. ShowSuccess or ShowFailure then plays out before the
 * game is told. Slots and places are parallel lists that ReadTray refills together after the tray
 * has changed.
 */
using System.Collections;

namespace DorivUdud;

/// <summary>Runs a level: keeps the tray in order, turns pieces into jellies, and looks at the line when all of them have come to rest.</summary>
public sealed partial class DorivUdudManager : ComponentSingleton<DorivUdudManager>
{
    private const int JellyLayer = 13;
    private const int TrayHolder = 3;
    private const int MostWithoutScrolling = 3;
    private const float TimeToSettle = 3;
    private const float TimeToLookAgain = 0.5f;
    private const float RestingSpeed = 0.5f;
    private const float LineLength = 100;

    // Set by the level.
    public Camera jellyGameCamera = null!;
    public Transform jellyTemplateParent = null!;

    /// <summary>Its children are what is seen of it; the first one marks where it begins.</summary>
    public Transform line = null!;

    public Transform leftWall = null!;
    public Transform rightWall = null!;
    public Transform? guideHand;
    public SceneObject? vfxFairWork;

    /// <summary>By <see cref="JellyType"/>, without <see cref="JellyType.Null"/>.</summary>
    public List<SceneObject> jellyList = [];

    /// <summary>By <see cref="JellySound"/>.</summary>
    public List<Sound> sfxList = [];

    /// <summary>Whether the tray closes its gaps.</summary>
    public bool isNeddOrder = true;

    private readonly List<Transform> slots = [];
    private readonly List<float> places = [];
    private Tween? lineTween;

    /// <summary>The tray has moved.</summary>
    public event Action? ChangeJellyStartPosEvent;

    /// <summary>A piece was dropped.</summary>
    public event Action<Transform>? OrderJellyEvent;

    /// <summary>How many pieces are left.</summary>
    public int interactionObjCount { get; private set; }

    /// <summary>What was dropped, in order.</summary>
    public List<SceneObject> tempJellyList { get; } = [];

    public SoundSource sfxSource { get; private set; } = null!;

    private static DorivUdudEnter Game => DorivUdudEnter.Instance;

    /// <summary>
    /// Asked again after each wait, since the game may have ended in the meantime.
    /// </summary>
    private static bool IsOn => !Game.isEnd && Game.state == GAME_STATE.PLAYING;

    /// <summary>
    /// Found by position, as the first child of this object's fourth child, so reordering those
    /// children breaks it.
    /// </summary>
    private Transform Tray => Transform[TrayHolder][0];

    protected override void OnCreate()
    {
        base.OnCreate();
        jellyGameCamera.HalfHeight = DeviceInfo.CurrentDevice(World.Device.ScreenSize) <= DeviceType.Normal ? 7.5f : 9;
        World.Input.IsMultiTouch = false;
    }

    protected override void OnStart()
    {
        sfxSource = Object.GetOrAdd<SoundSource>();
        sfxSource.Volume = DorivUdudEnter.bgmVolume;
        // Counted once, here. Afterwards only CreateJelly lowers it, so that must be called once
        // for each piece.
        interactionObjCount = Tray.ChildCount;
        Guide();
        ReadTray();
    }

    public void PlaySFX(JellySound sound) => sfxSource.PlayOnce(sfxList[(int)sound]);

    public void CreateJelly(JellyType type, Vector3 position, float height, float turn)
    {
        // The list has no entry for Null, hence the minus 1: type 3 takes entry 2. A type without
        // an entry makes no jelly but still splats and counts as used.
        if (type != JellyType.Null && (int)type <= jellyList.Count)
        {
            var place = new Vector3(position.X, height, 0);
            tempJellyList.Add(World.Instantiate(jellyList[(int)type - 1], place, Rotation.FromEuler(0, 0, turn), jellyTemplateParent));
        }

        PlaySFX(JellySound.Splat);
        if (--interactionObjCount == 0) StartRoutine(ChangeWinOrFail());
    }

    /// <summary>A piece has left the tray.</summary>
    public void Drop(Transform piece)
    {
        // Done before the event, while the piece still hangs in its slot; a listener may give it
        // another parent.
        CloseGap(piece.Parent!);
        OrderJellyEvent?.Invoke(piece);
        GameSigns.HideHint(World);
    }

    public void TellTrayMoved() => ChangeJellyStartPosEvent?.Invoke();

    public void KillTweens()
    {
        lineTween?.Kill();
        KillGuide();
    }

    private IEnumerator ChangeWinOrFail()
    {
        // After these 3 seconds the last jelly in the list is checked every half second until it
        // is slower than 0.5. An empty list adds no wait.
        yield return Wait.Seconds(TimeToSettle);
        while (tempJellyList.Count > 0 && tempJellyList[^1].Get<Body2D>()!.Velocity.Length() >= RestingSpeed) yield return Wait.Seconds(TimeToLookAgain);
        if (!IsOn) yield break;
        // Looks to the right from the line's first child and sees only the jelly layer, as the
        // mask has just bit 13 set. No hit means that nothing reaches the line, which wins.
        if (World.Physics2D.Ray(line[0].Position, Vector3.UnitX, LineLength, 1 << JellyLayer) is null) ShowSuccess();
        else ShowFailure();
    }

    private void ShowSuccess()
    {
        var show = this.Sequence();
        // Inserted at 0, so the parts turn green together rather than one after another.
        foreach (var part in line.Object.GetAllBelow<SpriteRenderer>()) show.Insert(0, part.ColorTo(new(0, 1, 0), 0.5f));
        show.CallAt(0.6f, () =>
        {
            if (vfxFairWork != null) vfxFairWork.SetActive(true);
            PlaySFX(JellySound.Fireworks);
        });
        lineTween = show.Wait(1).OnDone(() =>
        {
            if (IsOn) Game.Success();
        });
    }

    private void ShowFailure()
    {
        var show = this.Sequence();
        foreach (var part in line.Object.GetAllBelow<SpriteRenderer>())
        {
            part.ColorTo(new(1, 0, 0), 0.5f);
            show.Insert(0, part.OpacityTo(0, 0.2f).PingPong(4));
        }

        PlaySFX(JellySound.Alarm);
        lineTween = show.OnDone(() =>
        {
            PlaySFX(JellySound.TooHigh);
            // Replaces the finished sequence in lineTween, so KillTweens can still stop the wait
            // before Fail. It runs in real time, whatever the game's clock does.
            lineTween = this.Sequence().Wait(1).RealTime().OnDone(() =>
            {
                if (IsOn) Game.Fail();
            });
        });
    }

    private void CloseGap(Transform slot)
    {
        if (!isNeddOrder) return;
        // The emptied slot still counts here. With three or fewer the slots stay where they are
        // and dragging the tray is switched off.
        if (Tray.ChildCount <= MostWithoutScrolling)
        {
            if (InteractionObjDrag.Instance is { } drag) drag.isCanDrag = false;
            return;
        }

        var index = slots.IndexOf(slot);
        // Taken out of the tray, so that ReadTray and the child count no longer include it.
        slot.SetParent(Tray.Parent);
        // Each later slot takes its predecessor's place: with places 0, 2, 4, 6 and slot 1 gone,
        // slot 2 goes to 2 and slot 3 to 4.
        for (var i = index + 1; i < slots.Count; i++)
        {
            var move = slots[i].LocalMoveXTo(places[i - 1], 0.2f);
            // The moves take equally long, so one of them is enough to report the end.
            if (i == index + 1) move.OnDone(Settle);
        }

        // Behind the last slot nothing moves, so no tween would call Settle.
        if (index == slots.Count - 1) Settle();

        void Settle()
        {
            ReadTray();
            TellTrayMoved();
        }
    }

    private void ReadTray()
    {
        slots.Clear();
        places.Clear();
        foreach (var slot in Tray)
        {
            slots.Add(slot);
            places.Add(slot.LocalPosition.X);
        }

        // The further right the last slot, the further left the tray may be dragged: a last place
        // of 6 gives -4. An empty tray has no last place to read.
        if (InteractionObjDrag.Instance is { } drag && places.Count > 0) drag.endPosX = 2 - places[^1];
    }
}
