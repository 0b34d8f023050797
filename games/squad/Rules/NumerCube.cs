/*
 * Blocks the lane with numbered cubes, and moves things from side to side. An enabled cube enters
 * the level's list, where drops find it through Covers and lower its number through Attacked,
 * while the running level has Player call Touch to test its members against it. A cube goes by
 * breaking or by melting behind the swarm, and both end in the level's Remove. Move and Wheel
 * share Wheel.Step.
 */
namespace DurOredOza;

/// <summary>In the way until one has shot its number down.</summary>
public sealed class NumerCube : Component
{
    public const float Half = 0.95f;

    private const int Nervous = 5;

    public int number = 50;
    public TextRenderer numText = null!;

    /// <summary>A gun that sticks in it. Nobody can take it before the cube is broken.</summary>
    public ColliderObject? showGun;

    /// <summary>Of what it is made.</summary>
    public Color Sugar = Color.White;

    /// <summary>
    /// A melting cube stays in the level's list until its tween is done, so Attacked and Touch must
    /// ignore it.
    /// </summary>
    private bool isBroken;
    private Tween? shake;

    public bool Covers(Vector3 place)
    {
        var away = place - Transform.Position;
        return MathF.Abs(away.X) <= Half + 0.05f && MathF.Abs(away.Z) <= Half;
    }

    public void Attacked(int atk)
    {
        if (isBroken) return;
        number -= atk;
        if (number < 1)
        {
            Break();
            return;
        }

        numText.Text = $"{number}";
        shake?.Kill();
        // A killed punch can leave the cube squashed, and the next would start from there.
        Transform.LocalScale = Vector3.One;
        shake = Transform.PunchScale(number <= Nervous ? new(0.12f, -0.1f, 0.12f) : new(0.05f, -0.05f, 0.05f), 0.2f);
    }

    /// <summary>Takes each of them that runs into it.</summary>
    public void Touch(Player swarm)
    {
        // Positive while the cube is in front; more than 2 behind, it melts.
        var ahead = Transform.Position.Z - swarm.Transform.Position.Z;
        if (isBroken || ahead > 3) return;
        if (ahead < -2)
        {
            Melt();
            return;
        }

        // Counts down because Meet can lead to Player.Lose, which takes the member out of this
        // list.
        for (var i = swarm.Members.Count - 1; i >= 0; i--)
        {
            var away = swarm.Members[i].Transform.Position - Transform.Position;
            if (MathF.Abs(away.X) < Half + Player.Side && MathF.Abs(away.Z) < Half + Player.Reach) Meet(swarm.Members[i]);
        }
    }

    protected override void OnEnable() => DurOredOzaLevelEnter.Ins.Enter(this);

    protected override void OnDisable()
    {
        // Remove has already called Leave when it destroys a cube; the second call finds nothing.
        if (DurOredOzaLevelEnter.IsInitialized) DurOredOzaLevelEnter.Ins.Leave(this);
    }

    protected override void OnStart()
    {
        numText.Text = $"{number}";
        if (showGun != null) showGun.Object.SetActive(true);
    }

    private void Meet(Gun member)
    {
        // Comes before the event, which can end the level, so that Left already holds this cube's
        // number.
        DurOredOzaLevelEnter.Ins.Stick(this);
        EventMgr.Send(EventEnum.ColliderOver, ColliderType.CUBE, member.Object);
    }

    /// <summary>What lies behind the swarm would stand before the camera.</summary>
    private void Melt()
    {
        isBroken = true;
        shake?.Kill();
        numText.Text = "";
        Transform.ScaleTo(new Vector3(1.1f, 0, 1.1f), 0.25f).OnDone(() => DurOredOzaLevelEnter.Ins.Remove(this));
    }

    private void Break()
    {
        isBroken = true;
        var level = DurOredOzaLevelEnter.Ins;
        var place = Transform.Position;
        level.InitCubeBreak(place.X, place.Y + 1, place.Z - 0.6f, Sugar);
        if (showGun != null) showGun.Free();
        // Neighbours tip by side: from a cube at X 0, one at X 2 gets -7, one at X -2 gets 7. The
        // loop must end before Remove changes the list.
        foreach (var other in level.Cubes)
            if (other != this && Vector3.Distance(other.Transform.Position, Transform.Position) < 2.2f)
                other.Transform.PunchTurn(new(0, 0, MathF.Sign(Transform.Position.X - other.Transform.Position.X) * 7), 0.4f, 4);
        level.Remove(this);
    }
}

/// <summary>Goes from side to side.</summary>
public sealed class Move : Component
{
    public float moveSpeed = 2, borderX = 2.4f;
    public bool flag = true, rightFlag = true;

    protected override void OnUpdate()
    {
        if (flag) Wheel.Step(Transform, moveSpeed * Clock.Delta, borderX, ref rightFlag);
    }
}

/// <summary>What lies on it rolls from side to side.</summary>
public sealed class Wheel : Component
{
    public float moveSpeed = 2.5f, borderX = 2.8f;
    public bool flag = true, rightFlag = true;

    public Transform moveObject => Transform[0];

    /// <summary>Turns back at the border.</summary>
    public static void Step(Transform thing, float way, float border, ref bool isRight)
    {
        var place = thing.LocalPosition;
        place.X += isRight ? way : -way;
        // Tests only the border it is heading for: at 2.43 with border 2.4 it turns once, and does
        // not flip again while still outside.
        if (isRight ? place.X >= border : place.X <= -border) isRight = !isRight;
        thing.LocalPosition = place;
    }

    protected override void OnUpdate()
    {
        if (!flag) return;
        Step(moveObject, moveSpeed * Clock.Delta, borderX, ref rightFlag);
        // Step may just have turned the direction, and the roll follows the new one.
        moveObject[0].Rotate(new(0, 0, (rightFlag ? -1 : 1) * moveSpeed * Clock.Delta * 57));
    }
}
