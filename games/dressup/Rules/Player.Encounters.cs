/*
 * Plays out what happens when something on the track touches the player. Bath, booth, mat and gate
 * each run a tween sequence made by Begin; a flag such as IsFoam marks her as taken for that time,
 * and the points count at the end. Brush and passers-by use delayed calls instead, while springs,
 * ladders and bends hand the movement to _playerMove and change only her pose or flags here.
 */
namespace ZaziZideZad;

// What the things on the track do with her. Where they take hold of her, a short sequence leads her through.
public sealed partial class Player
{
    private const float WaitingTurn = 166, TwirlTime = 0.5f, ToTarget = 0.5f;
    private const float BrushTime = 1.2f, BathTime = 1, CountTime = 2, BoothTime = 0.5f, MeetingTime = 1, RollTime = 3, HomeTime = 2;

    /// <summary>She lies across the mat, and her middle is over its middle.</summary>
    private const float LyingAside = -1.1f, LyingHeight = 0.55f, RollTurns = 3;

    /// <summary>
    /// One field for each kind, so that a new sequence finishes an older one of its own kind and
    /// leaves the others running.
    /// </summary>
    private Sequence? Sq_FoamDoor;
    private Sequence? Sq_Huanyi;
    private Sequence? Sq_JiaoBu;
    private Sequence? Sq_Finish;

    private static SoundManager Sounds => SoundManager.Instance!;

    /// <summary>A clothes brush goes over her.</summary>
    public void OnAddHp_Diandongdao(int hp)
    {
        Sounds.PlayBuff_common();
        OnAddHp(hp, BrushTime);
        Fx_Tixvdao.SetActive(true);
        // A second brush within 1.2 seconds starts the time anew; otherwise the first call would
        // hide the effect too soon.
        CancelCalls(nameof(Hide_Diandongdao));
        CallLater(nameof(Hide_Diandongdao), BrushTime);
    }

    public void Hide_Diandongdao() => Fx_Tixvdao.SetActive(false);

    public void OnAddHp_FoamDoor(int hp, FoamDoor door)
    {
        Sounds.PlayBuff_common();
        var bath = Begin(ref Sq_FoamDoor);
        // Set after Begin, because finishing an older bath runs its last step, which clears the
        // flag.
        IsFoam = true;
        // Half a second to the foam and one second of turning, so the points come 1.5 seconds
        // after the touch.
        bath.Append(Go(door.getFoamPos(), ToTarget)).Call(() => Turn(true, BathTime)).Wait(BathTime).Call(() =>
        {
            IsFoam = false;
            OnAddHp(hp, CountTime);
            door.FoamComplete();
            Blow(Fx_Foam, true);
        });
    }

    public void OnAddHp_Huanyi(int hp, HuanYi room)
    {
        var change = Begin(ref Sq_Huanyi);
        // As with the bath, this must follow Begin, or the end of an older change would clear it.
        IsHuanyi = true;
        change.Append(Go(room.Transform.Position, ToTarget)).Call(() => Turn(true, BoothTime)).Wait(BoothTime).Call(() =>
        {
            IsHuanyi = false;
            OnAddHp(hp, -1);
            room.HuanYiComplete();
            Blow(hp < 0 ? Fx_Cry : Fx_Drool, true);
            if (hp < 0) Sounds.PlayDebuff_locker_room();
            else Sounds.PlayBuff_locker_room();
        });
    }

    /// <summary>She rolls over a mat.</summary>
    public void OnJiaoBu(int hp, JiaoBuPart part)
    {
        IsJiaoBu = true;
        Rig.Velocity = default;
        // The tweens lead her now, so physics must not move her and her collider must not touch
        // anything. The last step gives both back.
        Rig.Kind = BodyKind.Kinematic;
        Get<CapsuleCollider>()!.Enabled = false;
        // The whole way takes 4.7 seconds: 0.5 to the mat, 0.2 to lie down, 3 to roll, 0.5 to get
        // up and 0.5 to leave. Model carries the shift to the side and Girl the lying and rolling,
        // so neither disturbs the path of her own Transform.
        Begin(ref Sq_JiaoBu)
            .Append(Model.LocalMoveTo(new(LyingAside, 0, 0), ToTarget)).Join(Go(part.getStartPos(), ToTarget))
            .Call(() =>
            {
                Show("laugh");
                Girl.LocalMoveTo(new(0, LyingHeight, 0), 0.2f);
                Girl.SpinTo(new(0, 0, -90), 0.2f);
            })
            .Wait(0.2f)
            .Call(() =>
            {
                if (hp < 1) Sounds.PlayDebuff_zhanmaotang();
                else Sounds.PlayBuff_common();
                // Three turns in 3 seconds, linear like the move along the mat, so that rolling
                // and travelling keep pace.
                Girl.SpinBy(new(0, 360 * RollTurns, 0), RollTime).Ease(Ease.Linear);
            })
            .Append(Go(part.getEndPos(), RollTime).Ease(Ease.Linear).OnUpdate(() => part.onFreshMao(Transform.Position)))
            .Call(() =>
            {
                // The roll must be stopped before she is set upright, or two tweens would work on
                // the same rotation.
                Girl.KillTweens();
                Girl.LocalMoveTo(default, ToTarget);
                Girl.SpinTo(default, ToTarget);
            })
            .Append(Model.LocalMoveTo(default, ToTarget)).Call(Ani_OnRuning)
            .Append(Go(part.getLeavePos(), ToTarget))
            .Call(() =>
            {
                IsJiaoBu = false;
                Rig.Kind = BodyKind.Dynamic;
                Get<CapsuleCollider>()!.Enabled = true;
                OnAddHp(hp, -1);
                part.JiaoBuComplete();
            });
    }

    public void OnHitMan(int hp, ManBuff man)
    {
        if (hp < 1) Sounds.PlayDebuff_dirty_man();
        else Sounds.PlayBuff_clean_man();
        IsHitMan = true;
        Show(hp < 0 ? "stumble" : "laugh");
        Blow(hp < 0 ? Fx_MinusMan : Fx_AddMan, true);
        // Somebody else may meet her meanwhile, and counts as well.
        CallLater(() =>
        {
            // She may have died during that second, and then the meeting no longer counts.
            IsHitMan = false;
            if (!IsDead) OnAddHp(hp, -1);
        }, MeetingTime);
    }

    /// <summary>At the gate it is seen whether she is lovely enough.</summary>
    public void OnFinish(Vector3 endPos, Finish finish)
    {
        IsFinish = true;
        ZaziZideZadEnter.Instance.IsWon = curHp >= curlevelSI!.m_winScore;
        Rig.Velocity = default;
        // The tween alone takes her to the gate; nothing here makes the body dynamic again.
        Rig.Kind = BodyKind.Kinematic;
        finish.Look();
        Begin(ref Sq_Finish).Append(Transform.MoveTo(endPos, HomeTime).Ease(Ease.QuadOut)).Call(() =>
        {
            FollowCamera.Instance!.GoDown();
            // It would lie over her face.
            CurLevelEnter.mHpBar.Object.SetActive(false);
            Girl.KillTweens();
            // The camera stays behind her, so she has to turn round to show her face.
            Girl.SpinTo(new(0, 180, 0), TwirlTime);
            // Read afresh after the 2 seconds of walking; this value decides the gate, her pose
            // and the settlement. Exactly m_winScore is enough.
            var isWin = curHp >= curlevelSI.m_winScore;
            finish.Judge(isWin);
            if (isWin) finish.playFx();
            Show(isWin ? "twirl" : "sad");
            Object.Feel(isWin ? Mood.Grin : Mood.Sad);
            // Reported only if the level is still in Playing.
            CurLevelEnter.Settlement(isWin, false);
        });
    }

    public void OnSpring()
    {
        Sounds.PlayTrigger_spring();
        _playerMove.Jump(this);
        Show("jump");
    }

    public void OnSpring_Over()
    {
        IsSpring = false;
        Ani_OnRuning();
    }

    /// <param name="isTi">On a ladder.</param>
    public void OnTizi(bool isTi)
    {
        IsTizi = isTi;
        if (isTi) Show("climb", 1.6f);
        else Ani_OnRuning();
    }

    public void OnTiziFly()
    {
        _playerMove.TiziFly(this);
        Show("jump");
    }

    public void OnTiziFlyOver()
    {
        IsTiziFly = false;
        Ani_OnRuning();
    }

    public void OnTurnAround(TurnAroundType turnType, Transform wandao) => _playerMove.OnTurnAround(this, turnType, wandao);

    public void OnTurnAroundOver() { }

    /// <summary>What is still at work of the same kind is over at once, and counts.</summary>
    private Sequence Begin(ref Sequence? move)
    {
        // Finishing, not just stopping, lets the older sequence's last steps run, so its flag is
        // cleared and its points are added.
        move?.Finish();
        return move = this.Sequence();
    }

    /// <summary>Over the ground.</summary>
    private Tween Go(Vector3 place, float seconds) => Transform.MoveTo(place with { Y = Transform.Position.Y }, seconds);

    /// <summary>Round on her toes, so that one sees her face; or only towards us.</summary>
    private void Turn(bool whole, float seconds = TwirlTime)
    {
        // A turn or roll broken off halfway would leave her askew, so each turn starts upright and
        // facing forwards.
        Girl.KillTweens();
        Girl.LocalPosition = default;
        Girl.LocalEuler = default;
        if (whole) Girl.SpinBy(new(0, 360, 0), seconds).OnDone(() => Girl.LocalEuler = default);
        else Girl.SpinTo(new(0, 180, 0), seconds);
    }

    private void Celebrate(bool isBetter)
    {
        if (isBetter)
        {
            // Turn stops Girl's tweens and sets her upright, which would spoil the roll on the mat
            // or the scene at the gate.
            if (!IsJiaoBu && !IsFinish) Turn(true);
            World.Effects.Play("stars", Transform.Position + Vector3.UnitY);
            World.Sounds.Play("evolve", 0.6f);
        }
        else
        {
            World.Effects.Play("pieces", Transform.Position + Vector3.UnitY);
            World.Sounds.Play("balloon pop", 0.7f);
        }
    }
}

/// <summary>Hangs on a part of her, whatever she wears.</summary>
public sealed class Clings : Component
{
    public string Bone = "head";
    public Vector3 Offset;

    private Transform? bone;

    protected override void OnLateUpdate()
    {
        // Looked up again once the bone's object is inactive, as when another model takes over. It
        // must hang below a Player; if no bone is found, it stays where it is.
        if (bone == null || !bone.Object.IsActive) bone = GetAbove<Player>()!.Animator_.Transform.FindDeep(Bone);
        if (bone != null) (Transform.Position, Transform.Rotation) = (bone.ToWorld(Offset), bone.Rotation);
    }
}

/// <summary>Falls to the ground, stays there for a moment, and is gone.</summary>
public sealed class Splats : Component
{
    protected override void OnStart()
    {
        // Up to 1 aside and 0.5 along the world's Z axis, so that several don't land on one spot.
        var way = new Vector3(World.Dice.Range(-1f, 1f), 0, World.Dice.Range(-0.5f, 0.5f));
        Transform.JumpTo((Transform.Position + way) with { Y = 0.1f }, 0.5f, 0.45f).OnDone(() =>
        {
            // Squashed to a quarter of its height and spread wide on landing, then removed after
            // 1.2 seconds.
            Transform.ScaleTo(new Vector3(1.6f, 0.25f, 1.6f), 0.08f);
            Object.Destroy(1.2f);
        });
    }
}
