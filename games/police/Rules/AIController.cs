namespace DuZhuTa;

/// <summary>The thief, the grandmother or the box.</summary>
public sealed class AIController : BaseController
{
    /// <summary>The thief is with it.</summary>
    public bool isTheifHide;

    /// <summary>Turns of the thief until he can use it again.</summary>
    public int intervalTime;

    public override void move(MovePoint point)
    {
        base.move(point);
        World.Sounds.Play("step wood", 1.8f);
    }

    public void GiveUp() => Show("isCaught");
}
