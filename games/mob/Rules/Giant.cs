using zezoraridadadude.Script.GameCore.Level;

namespace zezoraridadadude.look;

/// <summary>Far behind the towers: a volcano, a whale, an idol. It has waited for them to fall just as we have.</summary>
public sealed class Giant : Component
{
    private const int Salvoes = 7, Balls = 3;
    private const float Rest = 0.16f, LeapSeconds = 0.5f;

    /// <summary>What it spits.</summary>
    public SceneObject Ball = null!;

    /// <summary>How fast that goes, upwards and at most aside.</summary>
    public Vector2 Speed = new(17, 34);

    /// <summary>What jumps for joy, and how high.</summary>
    public Transform? Body;

    public float Leap;

    /// <summary>Where it comes down again.</summary>
    public string Landing = "dust";

    public string Voice = "explosion 3";

    private int left;

    public void Rejoice()
    {
        left = Salvoes;
        World.Sounds.Play(Voice, 0.7f);
        CallLater(Spit, 0, Rest);
        if (Body == null) return;
        var rest = Body.LocalPosition.Y;
        this.Sequence().Append(Body.LocalMoveYTo(rest + Leap, LeapSeconds).Ease(Ease.QuadOut))
            .Append(Body.LocalMoveYTo(rest, LeapSeconds).Ease(Ease.QuadIn)).OnDone(Land);
    }

    private void Land()
    {
        for (var x = -6; x <= 6; x += 6) World.Effects.Play(Landing, Body!.Position + new Vector3(x, 4, -7), 8);
        if (Eye.Of(World) is { } eye) eye.Shake(0.8f);
    }

    private void Spit()
    {
        if (left-- <= 0)
        {
            CancelCalls();
            return;
        }

        var dice = World.Dice;
        var mouth = Transform.Position;
        for (var i = 0; i < Balls; i++)
        {
            var ball = World.Instantiate(Ball, mouth, Quaternion.Identity, RunLevel.Instance!.LevelRoot);
            ball.SetActive(true);
            ball.Transform.LocalScale *= dice.Range(0.8f, 1.7f);
            Tossed.Throw(ball.Transform, new(dice.Range(-Speed.X, Speed.X), dice.Range(0.65f, 1) * Speed.Y, -6), default);
        }

        World.Effects.Play("stars", mouth + new Vector3(dice.Range(-5f, 5), 5, 0), 9);
        if (left % 3 == 0) World.Effects.Play("confetti", mouth with { Z = RunLevel.Instance!.Ruin!.Position.Z + 28 } - new Vector3(0, 4, 0), 4);
    }
}
