/*
 * Stages what surrounds the play: camera, aiming ground, confetti, spectators, the winners' dance,
 * slow motion and paling. The pieces stand largely by themselves: some wait to be called, some
 * look at the game in every frame, and HeldBreath listens to TimeSet. When a side has won,
 * SetDanceTeam sends CameraFollow to its closing pose and lets the winners run, while
 * BroadcastEvent reaches the spectators enabled at that moment. Suspense changes the scale of the
 * clock for everything, which is why flights and flashes that must keep their pace are marked
 * RealTime.
 */
namespace ZodeRivizaze;

public enum CameraMode
{
    /// <summary>Behind the ball.</summary>
    Follow,

    /// <summary>On its way to where a shot is aimed from, or there.</summary>
    Aim,

    /// <summary>With the winners.</summary>
    ShowTime,
}

/// <summary>
/// In Follow, OnLateUpdate places the camera; in the other modes tweens do, and the mode keeps the
/// two from pulling at once. Nothing here leads back from Aim or ShowTime by itself: that takes a
/// call of ChangeMode.
/// </summary>
[Order(500)]
public sealed class CameraFollow : Component
{
    private const float FlightTime = 0.5f, Far = 5;

    public Transform? target;
    public float smoothing = 5;

    /// <summary>Where it looks, seen from the target.</summary>
    public Vector3 lookAhead;

    private CameraMode _cameraMode;
    private Vector3 offset;

    /// <summary>From where the ball was last shot, and where it was last worth a look.</summary>
    private Vector3 spot, seen;

    /// <summary>Behind all of ours the ball is lost, and nothing to look at.</summary>
    private float farthestBack;

    public void ChangeMode(CameraMode mode)
    {
        _cameraMode = mode;
        // Following starts from where the target is now, so an old spot does not draw the view
        // back.
        if (mode == CameraMode.Follow && target != null) spot = seen = target.Position;
    }

    /// <summary>
    /// Stays in Aim after arriving. The look is worked out in each step from where the camera has
    /// got to, so the target is approached by eye during the flight as well.
    /// </summary>
    public void SetCameraPoint(Vector3 aimPos, Vector3 target, Action? callBack)
    {
        _cameraMode = CameraMode.Aim;
        Transform.KillTweens();
        Transform.MoveTo(aimPos, FlightTime).RealTime()
            .OnUpdate(() => Transform.Rotation = Rotation.Blend(Transform.Rotation, Rotation.Towards(target - Transform.Position), Clock.UnscaledTime * 2))
            .OnDone(() =>
            {
                // Comes before callBack, since a flight that callBack starts would otherwise be
                // ended along with the old one.
                Transform.KillTweens();
                Log.Info("---->callBack");
                callBack?.Invoke();
            });
    }

    public void SetShowTime(Transform camerTran)
    {
        _cameraMode = CameraMode.ShowTime;
        Transform.KillTweens();
        Transform.TurnTo(camerTran.Rotation, FlightTime);
        Transform.MoveTo(camerTran.Position, FlightTime).RealTime().OnDone(() =>
        {
            // The turn may still be under way when the move is done. It is dropped, and the exact
            // pose set outright.
            Transform.KillTweens();
            Transform.SetPose(camerTran.Position, camerTran.Rotation);
        });
    }

    protected override void OnStart()
    {
        if (target == null) return;
        spot = seen = target.Position;
        // Taken once, so the way camera and target stand at the start decides the view from then
        // on.
        offset = Transform.Position - spot;
        // Relies on teamType, so the sides must be given out before this runs. Blue is the default
        // value: one not yet dressed counts as ours.
        var ours = World.FindAll<FootballPlayerSkin>().Where(static one => one.teamType == TeamType.Blue).Select(static one => one.Transform.Position.Z);
        // The ball's own place is among them, because Min throws on an empty row. With ours at 2
        // and -3 and the ball at 0 the limit is -4.
        farthestBack = ours.Append(spot.Z).Min() - 1;
    }

    protected override void OnLateUpdate()
    {
        if (_cameraMode != CameraMode.Follow || target == null) return;
        seen = target.Position.Z > farthestBack ? target.Position : Maths.Blend(seen, spot, Clock.Share(2));
        var wanted = seen + offset;
        // The share of the remaining way covered in this frame: with smoothing 5 and 0.02 seconds
        // a tenth, but half when the camera is more than 5 away, so that it catches up.
        var step = smoothing * Clock.Delta * (Vector3.Distance(Transform.Position, wanted) > Far ? 5 : 1);
        Transform.Position = Maths.Blend(Transform.Position, wanted, step);
        Transform.LookAt(seen + lookAhead);
    }
}

/// <summary>The ground before the shooter: where he can shoot, and a dotted line for beginners.</summary>
public sealed class ScanAnim : Component
{
    private const float Pale = 0.1f, Bright = 0.3f, FlashTime = 0.2f, Up = 0.1f;

    public Material myMat = null!;

    public MeshRenderer GetAreaMeshRenderer => field == null ? field = Get<MeshRenderer>()! : field;

    /// <summary>
    /// Has to be the first child.
    /// </summary>
    public SceneObject DottedLine => field == null ? field = Transform[0].Object : field;

    /// <summary>
    /// The area itself stays unseen here, whatever isShow says; that concerns the dotted line
    /// alone.
    /// </summary>
    public void Show(Vector3 targetPos, Quaternion rotate, bool isShow)
    {
        Transform.SetPose(targetPos + Vector3.UnitY * Up, rotate);
        GetAreaMeshRenderer.Enabled = false;
        Object.SetActive(true);
        DottedLine.SetActive(isShow);
    }

    public void Hide() => Object.SetActive(false);

    /// <summary>Nobody can shoot that way: the right ones light up.</summary>
    public void LightWrong(Action? callBack)
    {
        // The area shows for the flash and is hidden again just before callBack. The dotted line
        // stays on afterwards, even if Show had left it off.
        GetAreaMeshRenderer.Enabled = true;
        DottedLine.SetActive(true);
        SetAlpha(Pale);
        World.Sounds.Play("error");
        this.Count(Pale, Bright, FlashTime, SetAlpha).Loop(2).RealTime().OnDone(() =>
        {
            SetAlpha(Pale);
            Log.Info("范围错误！");
            GetAreaMeshRenderer.Enabled = false;
            callBack?.Invoke();
        });
    }

    public void SetInside(float value) => myMat.Values.Set("_RaderInsideLengthRate", value);

    public void SetOutSide(float value) => myMat.Values.Set("_RaderLengthRate", value);

    public void SetDeltaAngle(float angle) => myMat.Values.Set("_DeltaAngle", angle);

    /// <summary>
    /// Replaces whatever myMat held. The setters write into it, so they have to wait until this has
    /// run.
    /// </summary>
    protected override void OnCreate() => myMat = GetAreaMeshRenderer.OwnMaterial()!;

    private void SetAlpha(float alpha) => myMat.Values.Set("_Alpha", alpha);
}

/// <summary>One burst after the other.</summary>
public sealed class Coinfetti : Component
{
    public List<Transform> points = [];

    private Emitter[] confetti = [];
    private Action? _callBack;
    private float _duration, _curTime;
    private int _index;
    private bool _isPlay;

    /// <summary>
    /// Borrows the bursts at first use and keeps them. Points for which the pool has nothing are
    /// left out, so there may be fewer bursts than points; if none came at all, the next call tries
    /// again.
    /// </summary>
    public Emitter[] GetConfetti
    {
        get
        {
            if (confetti.Length > 0) return confetti;
            var made = new List<Emitter>();
            var pools = PoolMananger.instance;
            foreach (var point in points)
            {
                if (pools == null || pools.SpawnFromPool("Confetti", point.Position, point.Rotation) is not { } burst) continue;
                made.Add(burst.GetBelow<Emitter>(true)!);
                burst.SetActive(false);
            }

            return confetti = [.. made];
        }
    }

    /// <param name="durtaion">Seconds from the first burst to the last.</param>
    /// <param name="callback">Called with the last one.</param>
    public void ShowConfetti(float durtaion, Action? callback)
    {
        _curTime = 0;
        _index = 0;
        _isPlay = true;
        _callBack = callback;
        // Between n bursts lie n - 1 gaps: five within 2 seconds come 0.5 apart. Max holds the
        // divisor at 1 for a single burst or none. Reading GetConfetti here also fills the field
        // that OnUpdate uses directly.
        _duration = durtaion / Math.Max(1, GetConfetti.Length - 1);
        HideAll();
    }

    public void HideAll()
    {
        foreach (var burst in GetConfetti) Root(burst).SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (!_isPlay) return;
        if (_curTime > 0)
        {
            _curTime -= Clock.Delta;
            return;
        }

        if (_index < confetti.Length)
        {
            Root(confetti[_index]).SetActive(true);
            confetti[_index].Restart();
            World.Sounds.Play("confetti", 0.6f);
        }

        _curTime = _duration;
        // The last burst does not wait out its gap. Without any bursts the first update gets past
        // this too, so the callback still comes.
        if (++_index < confetti.Length) return;
        // Closed before the callback, which may therefore start a new show.
        _isPlay = false;
        _index = 0;
        _callBack?.Invoke();
    }

    /// <summary>What the pool has lent.</summary>
    private static SceneObject Root(Emitter burst) => burst.Object;
}

public interface ILiveBroadcast
{
    void OnReceiveBroadcastEvent(bool isPlayerWin);
}

/// <summary>Tells the spectators how it has ended.</summary>
public static class LiveBroadcast
{
    private static readonly PerGame<Action<bool>?> _footballSpectators = new();

    /// <summary>Nobody is told twice.</summary>
    public static void AddPeople(ILiveBroadcast people)
    {
        // Removing somebody who is not there does nothing. Delegates are equal if object and
        // method are, so an earlier entry is found although this is another delegate.
        RemovePeople(people);
        _footballSpectators.Value += people.OnReceiveBroadcastEvent;
    }

    public static void RemovePeople(ILiveBroadcast people) => _footballSpectators.Value -= people.OnReceiveBroadcastEvent;

    public static void BroadcastEvent(bool isPlayerWin) => _footballSpectators.Value.Tell(isPlayerWin);
}

public sealed class FootballSpectator : Component, ILiveBroadcast
{
    private static readonly int hash_IsResult = Animator.IdOf("IsResult"), hash_Happly = Animator.IdOf("Happly"), hash_Fail = Animator.IdOf("Fail");

    public Animator animator = null!;

    /// <summary>Who it can be: one after the other.</summary>
    public List<SceneObject> Looks = [];

    public void OnReceiveBroadcastEvent(bool isPlayerWin)
    {
        animator.Set(hash_IsResult, true);
        animator.Trigger(isPlayerWin ? hash_Happly : hash_Fail);
        Object.Feel(isPlayerWin ? Mood.Grin : Mood.Sad);
    }

    protected override void OnCreate()
    {
        // The place among its siblings picks the look: with 4 looks, index 6 gets look 2. An empty
        // list must be passed over, as a remainder by 0 throws.
        if (Looks.Count > 0) World.Instantiate(Looks[Transform.SiblingIndex % Looks.Count], Transform);
    }

    /// <summary>
    /// Paired with OnDisable: left in the list, a hidden spectator would still be called. One who
    /// comes back is not told what he missed.
    /// </summary>
    protected override void OnEnable() => LiveBroadcast.AddPeople(this);

    protected override void OnDisable() => LiveBroadcast.RemovePeople(this);
}

/// <summary>Always faces the camera.</summary>
public sealed class Upright : Component
{
    protected override void OnLateUpdate()
    {
        // Takes over the camera's rotation instead of turning towards its place, so things at the
        // edge of the picture stand parallel to it too.
        if (World.MainCamera != null) Transform.Rotation = World.MainCamera.Transform.Rotation;
    }
}

/// <summary>The winners run together, and celebrate.</summary>
public sealed class DancePoints : Component
{
    private const float Near = 0.2f, Hurry = 7;

    public Transform cameraTran = null!;

    /// <summary>Stands in the first place.</summary>
    public Player? lastShootPlayer;

    public SceneObject confettShowerRain = null!;

    /// <summary>
    /// Shares its index with _points; Add fills both together.
    /// </summary>
    private readonly List<Player> _listPlayers = [];
    private readonly List<Transform> _points = [];
    /// <summary>
    /// Who has begun already. MoveToDance comes back in every frame until all have arrived, and
    /// would trigger Win again each time.
    /// </summary>
    private readonly HashSet<Player> celebrating = [];
    private Team? winTeam;
    /// <summary>
    /// isOK tells that in the last pass everybody stood in place, and isDance ends the passes.
    /// Before SetDanceTeam the empty list counts as complete, so nothing more happens until both
    /// are cleared there.
    /// </summary>
    private bool isOK, isDance;

    public PointArray GetPointArray => field == null ? field = Get<PointArray>()! : field;

    public void SetDanceTeam(Team team, Camera camera)
    {
        winTeam = team;
        if (lastShootPlayer != null) Add(lastShootPlayer);
        camera.Get<CameraFollow>()!.SetShowTime(cameraTran);
        foreach (var player in winTeam.peoples)
        {
            player.BodyMovement.Acceleration = player.BodyMovement.Agility = 2;
            player.BodyMovement.Speed = Hurry;
            if (!_listPlayers.Contains(player)) Add(player);
        }

        isOK = false;
        isDance = false;

        void Add(Player player)
        {
            // With more players than places the rest stay out of the dance.
            if (_listPlayers.Count >= GetPointArray.points.Count) return;
            _points.Add(GetPointArray.points[_listPlayers.Count]);
            _listPlayers.Add(player);
        }
    }

    protected override void OnUpdate()
    {
        if (!isOK && !isDance) MoveToDance();
    }

    private void MoveToDance()
    {
        isOK = true;
        for (var i = 0; i < _listPlayers.Count; i++)
        {
            var dancer = _listPlayers[i];
            var place = _points[i];
            // The player is measured at height 0 but the place at its own, so a place has to lie
            // less than 0.2 above the ground to be reached.
            if (dancer.GetDistance(place.Position) >= Near)
            {
                isOK = false;
                dancer.MoveTarget(place.Position);
                continue;
            }

            if (!confettShowerRain.IsActive) confettShowerRain.SetActive(true);
            if (celebrating.Add(dancer)) dancer.GetPlayerAnimator.Win(i == 0 ? 0 : 1);
            dancer.BodyMovement.SetSteeringOff();
            dancer.BodyMovement.SetTrackingOff();
            // Repeated until the last has come, so small shoves are undone. One pushed 0.2 or more
            // away runs back, without a second Win.
            dancer.Position = place.Position;
            dancer.Rotation = place.Rotation;
        }

        if (isOK) isDance = true;
    }
}

/// <summary>Time runs slower while a shot is about to cross the line.</summary>
public sealed class Suspense : Component
{
    private const float Slow = 0.4f, Before = 3, Aside = 2.3f, Highest = 2.9f;

    private bool isSlow;

    protected override void OnUpdate()
    {
        var isNear = IsNear();
        // The scale is written when the answer changes, not in every frame. Going back means 1,
        // whatever it was before.
        if (isNear == isSlow) return;
        isSlow = isNear;
        World.Clock.Scale = isNear ? Slow : 1;
    }

    private bool IsNear()
    {
        var ball = GlobalObject.Instance!.Football;
        var goal = GlobalObject.Instance.Goal.Position;
        var place = ball.Position - goal;
        var way = ball.Rigidbody.Velocity;
        // Watches from 3 before the line to 0.1 past it. The least speed of 3 towards the goal
        // also keeps the division below away from zero.
        if (!ball.IsFlying || !UIManager.IsGamePlay || way.Z < 3 || place.Z is > 0.1f or < -Before) return false;
        // Seconds until the ball is level with the goal: 2 before it at a speed of 10 makes 0.2.
        var time = -place.Z / way.Z;
        // After those 0.2 seconds a ball 1 aside that drifts at 5 is at 2, within 2.3. From a
        // height of 0.5, rising at 6 under a gravity of -10, it is at 0.5 + 1.2 - 0.2 = 1.5, below
        // 2.9. There is no lower limit.
        return MathF.Abs(place.X + way.X * time) < Aside && place.Y + way.Y * time + World.Physics3D.Gravity.Y / 2 * time * time < Highest;
    }
}

/// <summary>While play time stands still, all but our own turn pale.</summary>
public sealed class HeldBreath : Component
{
    private const float Time = 0.18f, MusicLeft = 0.3f;
    private static readonly Color Lilac = Color.Rgb(0xC9BCEB);

    /// <summary>Whatever hangs below these.</summary>
    public List<Transform> Pale = [];

    public SoundSource? Music;

    private readonly List<Renderer> all = [];
    /// <summary>
    /// share is how pale things are now, so a fade broken off at 0.6 runs back from 0.6 and does
    /// not jump.
    /// </summary>
    private float share, volume;

    protected override void OnCreate() => TimeSet.BindEvent(OnTime);

    protected override void OnDestroy() => TimeSet.UnBindEvent(OnTime);

    private void OnTime(bool isRun)
    {
        // Gathered anew at each change, since a player's body can have been replaced meanwhile.
        all.Clear();
        foreach (var part in Pale) part.Object.CollectBelow(all);
        foreach (var player in World.FindAll<Player>())
            if (!player.IsPlayerTeam) player.Object.CollectBelow(all);
        // Two fades at once would set share by turns.
        this.KillTweens();
        this.Count(share, isRun ? 0 : 1, Time, Show).RealTime();
        if (Music == null) return;
        // Read once, at the first stop: read again during a fade, it would take lowered music for
        // full. A volume of 0.5 falls to 0.15 and returns to 0.5.
        if (!isRun && volume == 0) volume = Music.Volume;
        Music.Fade(isRun ? volume : volume * MusicLeft, 0.3f);
    }

    private void Show(float value)
    {
        share = value;
        var tint = Color.Lerp(Color.White, Lilac, value);
        // The colour is asked of the material but the tint goes into the renderer's own values, so
        // the test is not upset by the tint. Parts of another colour stay as they are, and those
        // destroyed during the fade are passed over.
        foreach (var part in all)
            if (part is MeshRenderer { IsDestroyed: false, Material: { } look } && look.Color == Color.White) part.Values.Set("_Color", tint);
    }
}
