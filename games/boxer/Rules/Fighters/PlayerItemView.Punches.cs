namespace RazoRadidEnter;

// The drawn punch: the glove flies where the finger went, and the body goes after it.
public partial class PlayerItemView
{
    /// <summary>How fast his feet go after the glove.</summary>
    private const float RunSpeed = 6.5f;

    /// <summary>Blows push fully when he runs this fast.</summary>
    private const float FullSpeed = 0.7f;

    /// <summary>However fast he is, he throws nobody farther than this does.</summary>
    private const float StrongestBlow = 150;

    private const float AxeShare = 0.1f;

    private const float TurnShare = 0.75f;

    /// <summary>From here on a blow is a good one, and stops the time.</summary>
    private const float GoodBlow = 0.3f, MostSwell = 0.7f, SwellTime = 0.16f;

    /// <summary>Cosines of what a punch may miss the middle of somebody by: to strike him fully, and to strike him at all.</summary>
    private const float Clean = 0.94f, Grazing = 0.75f;

    /// <summary>What a blow that only grazes him is worth.</summary>
    private const float GrazeShare = 0.1f;

    /// <summary>A blow that was aimed so well gives him back some breath, in seconds.</summary>
    private const float GoodAim = 0.8f, BreathBack = 0.5f;

    /// <summary>What he loses of his balance when he strikes past somebody who is within reach, how far that is, and what a good blow gives back.</summary>
    private const float MissShare = 0.5f, MissReach = 2, SteadyShare = 0.3f;

    /// <summary>Cosine of the turn that makes a pull another punch.</summary>
    private const float SamePunch = 0.8f;

    private const int PunchSounds = 4;

    /// <summary>Where he stood when he was pulled.</summary>
    private Vector3 pulledAt;

    /// <summary>Somebody is there to be struck, and was not yet.</summary>
    private bool isMissing;

    /// <summary>Where his punch goes; 0 when there is none.</summary>
    public Vector3 PunchWay => controller!.GrabRight.Aim;

    protected Routine? CoMove;

    /// <summary>One pull of the finger.</summary>
    /// <param name="x">With <paramref name="y"/> a direction of length 1 on the screen, which is one of the arena.</param>
    public void MoveToTarget(float x, float y)
    {
        CoDelegator.StopCoroutineEx(CoMove);
        CoMove = CoDelegator.Coroutine(Once());

        System.Collections.IEnumerator Once()
        {
            BoxForce(x, y);
            yield return Wait.Seconds(0.1f);
            Send.SendMsg(SendType.PlayerMoveComplete);
            yield return Wait.Seconds(0.15f);
            PutDown();
        }
    }

    /// <summary>The finger is still down: a longer push.</summary>
    public void MoveContinus(float x, float y)
    {
        CoDelegator.StopCoroutineEx(CoMove);
        CoMove = CoDelegator.Coroutine(Longer());

        System.Collections.IEnumerator Longer()
        {
            for (var time = 0f; time <= 0.15f; time += World.Clock.Delta)
            {
                BoxForce(x, y);
                yield return null;
            }

            yield return Wait.Seconds(0.25f);
            PutDown();
        }
    }

    private void BoxForce(float x, float y)
    {
        if (State is RoleState.None or RoleState.Idle or RoleState.Die || !controller!.balanced) return;
        var way = new Vector3(x, 0, y);
        if (Vector3.Dot(PunchWay, way) < SamePunch)
        {
            EndPunch();
            isMissing = EnemyMgr.Instance.GetNearEnemy(BodyTR) is { } near && Vector3.Distance(near.Position, BodyTR.Position) < MissReach;
        }

        if (State != RoleState.DrawMove) SoundMgr.Instance.PlaySound("punch miss", 0.6f);
        State = RoleState.DrawMove;
        skillProxy.ShowBoxEffect();
        controller.PunchNotDown(PunchType.Right, true);
        controller.Rotate(way);
        controller.GrabRight.Aim = way;
        pulledAt = BodyTR.Position;
        // He goes where he is pulled now, not where he was going.
        var speed = bodyRB.Velocity with { Y = 0 };
        Slow(speed - way * Math.Max(0, Vector3.Dot(speed, way)), TurnShare);
        var isSafe = IsFloorAt(BodyTR.Position + way * 1.1f);
        controller.Move(isSafe ? 1 : 0, way, RunSpeed);
        // Over an edge he only reaches out: a glove that flies there draws him after it.
        if (isSafe) controller.Fling(way);
    }

    private void PutDown()
    {
        CoMove = null;
        EndPunch();
        controller!.PunchDown(PunchType.Right);
        controller.GrabRight.Aim = default;
        controller.Move(0, default, 0);
        skillProxy.HideBoxEffect();
        if (State is RoleState.DrawMove or RoleState.ATK) State = RoleState.Move;
    }

    /// <summary>Whoever strikes at nothing totters: his next blows are weak, and those who stand there strike back at once.</summary>
    private void EndPunch()
    {
        if (!isMissing) return;
        isMissing = false;
        controller!.Figure.Stagger(MissShare);
        EnemyMgr.Instance.StrikeBack(BodyTR.Position, MissReach);
    }

    /// <summary>A glove has met somebody.</summary>
    protected virtual void OnColliderStayEvent(Blow blow)
    {
        if (!isPunch || blow.Other.Body is not { IsDestroyed: false } body || !TakeForce(body)) return;
        var way = Toward(BodyTR.Position, blow.Point) with { Y = 0.12f };
        var speed = (bodyRB.Velocity with { Y = 0 }).Length();
        isMissing = false;
        var aim = AimAt(body) * controller!.Figure.Balance;
        var force = Math.Min(defaultForce * speed / FullSpeed, StrongestBlow) * aim * aim;
        if (EnemyMgr.Instance.FindShield(body.Object, BodyTR.Position) is { } shield)
        {
            shield.Bear(force);
            return;
        }

        if (EnemyMgr.Instance.GetEnemyItemView(body.Object, Math.Max(1, (int)MathF.Round(Damage * aim))) is not { } enemy) return;
        Push(body, way * force * (enemy.weaponType == EnemyWeaponType.DoubleAxe ? AxeShare : 1), blow.Point);
        if (aim > GoodAim) restedAt -= BreathBack;
        if (aim > GrazeShare) controller.Figure.Stagger(-SteadyShare * aim);
        Savour(enemy, blow.Point, force / StrongestBlow);
    }

    /// <summary>How well a blow was aimed at whom it meets: 1 is right at him.</summary>
    private float AimAt(Body body)
    {
        var aim = controller!.GrabRight.Aim;
        if (aim == default) return 1;
        var middle = body.Get<FigurePart>() is { } part ? part.Figure.Trunk.Transform.Position : body.Transform.Position;
        var share = (Vector3.Dot(Toward(pulledAt with { Y = 0 }, middle with { Y = 0 }), aim) - Grazing) / (Clean - Grazing);
        return Maths.Blend(GrazeShare, 1, share);
    }

    /// <summary>A blow is seen, heard and felt by its weight.</summary>
    /// <param name="strength">1 is the hardest.</param>
    private void Savour(EnemyItemView enemy, Vector3 point, float strength)
    {
        ParticleMgr.Instance.CreateParticle(ParticleType.Fx_hit, CameraMgr.Instance.Before(point), 0.5f + 0.7f * strength);
        SoundMgr.Instance.PlaySound($"punch {1 + (int)(strength * (PunchSounds - 0.01f))}", 0.7f + 0.3f * strength);
        CameraMgr.Instance.Feel(strength);
        Swell(strength);
        enemy.Squash(strength);
        if (strength < GoodBlow) return;
        World.Effects.Play("stars", CameraMgr.Instance.Before(point), 0.8f + 0.4f * strength);
        ParticleMgr.Instance.CreateParticle(ParticleType.Smoke, enemy.BodyTR.Position with { Y = 0.1f }, 0.5f + 0.5f * strength);
        EnemyMgr.Instance.StopShort(strength);
    }

    /// <summary>His head gives way and springs back.</summary>
    private void Squash(float strength)
    {
        if (controller == null) return;
        var head = controller.Figure.Head.Transform;
        head.KillTweens();
        head.LocalScale = Vector3.One;
        head.PunchScale(new Vector3(0.35f, -0.4f, 0.35f) * (0.35f + 0.65f * strength), 0.45f, 5);
    }

    /// <summary>For a moment the glove is as large as the blow.</summary>
    private void Swell(float strength)
    {
        boxsList[1].LocalScale = new(RightSize * (1 + MostSwell * strength));
        controller!.CallLater(Shrink, SwellTime, realTime: true);
    }

    private void Shrink()
    {
        if (State != RoleState.None) SetBox(1, RightSize);
    }
}
